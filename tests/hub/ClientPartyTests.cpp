/*
 * Checks how a party is put together, rearranged when members fall, and rewarded after a battle.
 * The first tests build parties from short strings and compare them as text, without a hub. The
 * others start the hub through HubTest and work with its stored party, including a borrowed guest
 * and the results of a victory. Several of them make sure that the stored party stays as it was
 * when a copy or a calculation is made from it.
 */
#include "hub/party/ClientPartyBattleResult.hpp"
#include "records/master/battle.hpp"
#include "records/master/item.hpp"
#include "records/user/gear.hpp"
#include "records/user/party.hpp"
#include "tests/hub/HubTest.hpp"

using namespace App;

namespace
{

using Position = MstPartyUnitPositionEnum;

// "1010 | 01 G1": hit points by place, of the four in front, the two behind, and the guest; "." for nobody, "x" for
// somebody incomplete without hit points.
ClientPartyData Party(std::string_view places)
{
    // One character for each place, without separators and seven at most, since the index goes
    // straight into this table. The guest is written last but its position has the value 4, before
    // the two behind with 5 and 6, so the seventh character appears as "4:7".
    constexpr Position Order[] = {Position::Main1, Position::Main2, Position::Main3, Position::Main4, Position::Sub1,
        Position::Sub2, Position::Extra};
    ClientPartyData party;
    for (size_t i = 0; i < places.size(); ++i)
    {
        if (places[i] == '.')
            continue;
        const auto unit = MakeRef<ClientPartyUnitData>(ClientPartyUnitData{.Position = Order[i],
            .Chara =
                MakeRef<CharaData>(CharaData{.CharaId = places[i] == 'x' ? 0 : int64_t(i) + 1, .Lv = 10 + int32_t(i)}),
            .Status = MakeRef<CharaStatusData>(CharaStatusData{.Hp = places[i] == 'x' ? 0 : places[i] - '0'}),
            .Style = MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = int64_t(i) + 1}),
            .Weapon = MakeRef<WeaponData>(),
            .Accessory = MakeRef<AccessoryData>(),
            .BlessingSpirit = MakeRef<SpiritData>(),
            .AbilityPanels = List<Ref<AbilityPanelData>>::Empty()});
        party.Units[Order[i]] = unit;
    }
    return party;
}

std::string PlacesOf(const ClientPartyData& party) // who stands where
{
    std::string text;
    for (const auto& [position, unit] : party.Units)
    {
        // Moving a unit means changing both its key and its own Position; this notices when they
        // differ.
        EXPECT_EQ(unit->Position, position);
        text += (text.empty() ? "" : " ") + std::to_string(int(position)) + ":" + std::to_string(unit->Style->StyleId);
    }
    return text;
}

class ClientPartyTest : public HubTest
{
protected:
    void Enter(const std::string& player = "{}") { Begin(R"({"Player": )" + player + "}"); }
};

} // namespace

TEST(ClientPartyData, ThoseBehindStepInForTheFallen)
{
    // Style ids are the place in the string counted from 1. In "0101011" the first and third have
    // fallen, and of those behind only 6 can fight: 6 takes the first place and the third stays
    // empty in battle. After the swap 1 stands where 6 was, while 3 keeps its place. An incomplete
    // "x" does not count as fallen, but the swap drops it.
    const struct
    {
        const char* Party;
        const char *InBattle, *Swapped;
        bool HasFallen;
    } cases[] = {
        {"1111111", "0:1 1:2 2:3 3:4 4:7 5:5 6:6", "0:1 1:2 2:3 3:4 4:7 5:5 6:6", false},
        {"0101011", "0:6 1:2 3:4 4:7", "0:6 1:2 2:3 3:4 4:7 5:5 6:1", true},
        {"1011111", "0:1 1:5 2:3 3:4 4:7 6:6", "0:1 1:5 2:3 3:4 4:7 5:2 6:6", true},
        {"1...110", "0:1 5:5 6:6", "0:1 4:7 5:5 6:6", true}, // nobody steps in for a guest
        {"0...00.", "", "0:1 5:5 6:6", true},
        {".....1.", "6:6", "0:6", false}, // somebody has to stand in front
        {"x...1..", "0:1 5:5", "0:5", false},
    };
    for (const auto& one : cases)
    {
        auto party = Party(one.Party);
        // The copy for the battle is made first, because the swap changes the party itself.
        EXPECT_EQ(PlacesOf(*party.CloneBattlePartyData()), one.InBattle) << one.Party;
        EXPECT_EQ(DataManager::SwapClientPartyData(party), one.HasFallen) << one.Party;
        EXPECT_EQ(PlacesOf(party), one.Swapped) << one.Party;
    }
}

TEST(ClientPartyData, OnlyCompleteMembersCount)
{
    // The levels are 10 plus the index, so the complete members have 11, 13 and 16, on average 13.
    // The "x" counts nowhere: looking for 1 gives Max, which stands for no position.
    const auto party = Party("x1.1..1");
    EXPECT_EQ(party.GetFirstMainUnit()->Style->StyleId, 2);
    EXPECT_EQ(party.GetPartyLv(), (11 + 13 + 16) / 3);
    EXPECT_EQ(party.GetUnitPos(0, 4), Position::Main4);
    EXPECT_EQ(party.GetUnitPos(0, 1), Position::Max);
    EXPECT_EQ(Party("......1").GetFirstMainUnit()->Style->StyleId, 7) << "a guest alone";
    EXPECT_TRUE(Party("x......").IsEmpty());
}

TEST_F(ClientPartyTest, AStoredPartyIsPutTogether)
{
    Begin();
    const auto party = _hub->GetClientPartyData();
    ASSERT_TRUE(party && party->GetFirstMainUnit());
    const auto member = party->GetFirstMainUnit();
    EXPECT_TRUE(member->IsOwner());
    EXPECT_GT(member->Status->Hp, 0);
    EXPECT_EQ(member->Status->Hp, DataManager::CalcMaxHp(*member));
    EXPECT_FALSE(member->ClientSkillData.ClientSkillRecords.empty());
    // Changes the level in the party that was handed out; the next one asked for must not show it.
    member->Chara->Lv = 99;
    EXPECT_NE(_hub->GetClientPartyData()->GetFirstMainUnit()->Chara->Lv, 99) << "copies all the way";

    const auto might = _hub->GetPartyMight(0, nullptr, false);
    EXPECT_GT(might.Might, 0);
    EXPECT_EQ(might.Might, DataManager::GetClientPartyMight(_hub->GetClientPartyData().get(), nullptr, false).Might);

    // A member of the player's own is turned into a borrowed one and given another UserId. Coming
    // back as a guest it stands at Extra, and its weapon has the index -1.
    const auto lent = member->CreateRentalPartyUnitData();
    lent->UserId = 77;
    const auto guest = _hub->GetClientPartyUnitData(lent.get(), nullptr);
    EXPECT_EQ(guest->Position, Position::Extra);
    EXPECT_TRUE(guest->IsRental());
    EXPECT_EQ(guest->Weapon->UniqueIdx, -1);
}

TEST_F(ClientPartyTest, AVictoryBringsWhatTheEnemiesCarry)
{
    Begin();
    const auto item = [](MstItemTypeEnum type, int64_t id, int64_t count)
    { return MakeRef<ItemModel>(ItemModel{.ItemType = type, .ItemId = id, .ItemCount = count}); };
    const auto weapon = item(MstItemTypeEnum::Weapon, 6001, 1);
    const auto enemy = MakeRef<BattleEnemyData>(BattleEnemyData{.DropItemModel = weapon});
    enemy->GainItemModelList = {
        item(MstItemTypeEnum::BasicItem, int64_t(MstBasicItemIdEnum::Gold), 30), item(MstItemTypeEnum::Exp, 0, 400)};
    const auto group = MakeRef<EnemyData>();
    // The same enemy stands here twice, so its gains count twice: 60 gold and 800 experience. The
    // weapon drops twice and is a reward of the group as well, which makes 3 under a single entry.
    // Dungeon items are counted apart from the treasures.
    group->BattleEnemyDataList = {enemy, enemy};
    group->BattleRewardList = {weapon, item(MstItemTypeEnum::DungeonItem, 5, 1)};

    const auto party = _hub->GetClientPartyData();
    QuestBattles::CalcBattleResultSetting setting{.PartyData = party, .EnemyDatas = {group}};
    const int64_t charaId = party->GetFirstMainUnit()->Chara->CharaId;
    setting.FixedCharaBonusExpTable[charaId] = 100;
    const auto result = DataManager::CalcBattleResult(setting);
    EXPECT_EQ(result->AddGold, 60);
    ASSERT_EQ(result->TreasureModelIds.size(), 1u);
    EXPECT_EQ(result->TreasureModelIds.begin()->second, 3);
    EXPECT_EQ(result->DungeonItemIds.at(5), 1);
    EXPECT_EQ(result->GetCharaBonusExp(charaId), 100);
    // The 800 from the enemies and the fixed bonus of 100 for this chara.
    EXPECT_EQ(result->GetUnitResultByOwnerCharaId(charaId)->CharaAfterLvData.RequestAddExp, 900);
    EXPECT_EQ(result->GetCharaBaseExp(), 800);
    EXPECT_TRUE(result->GetUnitResultByOwnerCharaId(charaId)->IsCharaLvUp());

    // Fixed values replace what the enemies would bring, so 1 and 7 stand instead of 800 and 60.
    setting.FixedExp = 1;
    setting.FixedGold = 7;
    EXPECT_EQ(DataManager::CalcBattleResult(setting)->AddGold, 7);
    EXPECT_EQ(DataManager::CalcBattleResult(setting)->GetCharaBaseExp(), 1);
    EXPECT_EQ(_hub->GetClientPartyData()->GetFirstMainUnit()->Chara->Lv, 1) << "nobody has learned anything yet";
}
