/*
 * Sends edited parties from the client's hub to the test server and checks what comes back, which
 * edits are turned down, and what the hub derives from the parties it holds. The sending tests
 * hand over their player as JSON through Begin, or start from a plain one, then edit clones and
 * compare the answer with the old state. The two tests at the end save no party: they put user
 * data straight into the hub with SetDirectUserData and read names, spirit counts and carriers
 * from it.
 */
#include "core/Message.hpp"
#include "data/rules/party/CalcPartyEdit.hpp"
#include "data/rules/QueryContext.hpp"
#include "data/user/Clone.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/mission.hpp"
#include "records/user/gear.hpp"
#include "records/user/mission.hpp"
#include "tests/hub/HubTest.hpp"

using namespace App;

namespace
{

using PartyStoreTest = HubTest;

} // namespace

TEST_F(PartyStoreTest, AnEditedPartyComesBackFromTheServer)
{
    // The ids 11 and 12 are what the units point to further down, so the accessory and the spirit
    // have to belong to the player before the party is sent.
    Begin(R"({"Player": {"Accessorys": [{"StockIdx": 11, "UniqueIdx": 11, "AccessoryId": 70001}],
        "Spirits": [{"StockIdx": 12, "UniqueIdx": 12, "SpiritId": 40001, "Lv": 1, "InitRarityWhenAcquisition": 2}]}})");
    ASSERT_EQ(_hub->Partys().size(), 6u);
    EXPECT_EQ(_hub->GetPartyData(2)->Units.size(), 7u) << "an empty one has its places, too";
    EXPECT_EQ(_hub->GetPartyData(2)->PartyName, Message::Get(MstMessageTypeEnum::DefaultPartyNameFormat, {2}))
        << "nobody has named it";

    // The edits go to a clone, so that before still holds the old order when the answer is
    // compared with it.
    const Ref<PartyData> before = _hub->GetCurrentPartyData(), party = Clone(before);
    // Swapping whole units also exchanges their positions.
    std::swap(*party->Units[0], *party->Units[1]);
    // Exchanging the positions a second time puts them back in order: with places 1 and 2, the
    // first swap gives 2 and 1, this one 1 and 2 again, while the people and their gear have
    // changed sides.
    std::swap(party->Units[0]->PositionIdx, party->Units[1]->PositionIdx);
    *party->Units[2] = PartyUnitData{.PositionIdx = party->Units[2]->PositionIdx};
    party->Units[0]->AccessoryUniqueIdx = 11;
    party->Units[0]->SpiritUniqueIdx = 12;
    party->Units[0]->DisableSpiritSkill = true;
    party->PartyName = "Low tide";
    EXPECT_TRUE(IsSuccess(Fetch(_hub->SendPartyData({party}))));
    const auto after = _hub->GetCurrentPartyData();
    EXPECT_EQ(after->PartyName, "Low tide");
    EXPECT_EQ(after->Units[0]->StyleId, before->Units[1]->StyleId);
    // Compared as JSON, so that accessory, spirit, the switched-off skill and the position are
    // covered in one go.
    EXPECT_EQ(ToJson(after->Units[0]), ToJson(party->Units[0])) << "with all that they carry";
    EXPECT_EQ(after->Units[2]->StyleId, 0);
    // The weapon moved along with its unit in the swap, so looking up its carrier has to lead to
    // whoever stands first now.
    EXPECT_EQ(_hub->GetStyleIdPartyEquipWeapon(after->Units[0]->WeaponUniqueIdx), after->Units[0]->StyleId);
    // The pointers are compared, not the contents: queries must share the hub's own object and not
    // see a copy that can grow old.
    EXPECT_EQ(QueryContext().Player->Partys()[0].get(), after.get()) << "as queries see it";

    // An empty list of parties brings no usable answer.
    EXPECT_FALSE(Fetch(_hub->SendPartyData({})));
}

TEST_F(PartyStoreTest, ChoresCountWhatIsHandedOutNotWhoMoves)
{
    using enum MstMissionActionTypeEnum;
    // A ClearCount of 9 is well above the single count that each mission reaches here, so neither
    // gets finished during the test.
    PutTables(std::vector<MstMissionRecord>{{.Id = 1, .ActionType = WeaponEquip}, {.Id = 2, .ActionType = SpiritEquip}},
        std::vector<MstMissionSetRecord>{
            {.Id = 1, .SubId = 1, .ClearCount = 9}, {.Id = 2, .SubId = 1, .ClearCount = 9}});
    Begin(R"({"Player": {"Weapons": [{"StockIdx": 11, "UniqueIdx": 11, "WeaponId": 1000, "Grade": 1}],
        "Spirits": [{"StockIdx": 12, "UniqueIdx": 12, "SpiritId": 40001, "Lv": 1, "InitRarityWhenAcquisition": 2}]}})");
    // Sends the party and then joins the mission counts in the order the user holds them, so "1 0
    // " means one weapon handed out and no spirit.
    const auto send = [this](const Ref<PartyData>& party)
    {
        EXPECT_TRUE(IsSuccess(Fetch(_hub->SendPartyData({party}))));
        std::string counts;
        for (const auto& chore : _hub->User().Missions)
            counts += std::to_string(chore->Count) + " ";
        return counts;
    };
    const Ref<PartyData> party = Clone(_hub->GetCurrentPartyData());
    // Two units trade places with everything they carry. Nobody receives anything new, so both
    // counts have to stay at 0.
    std::swap(*party->Units[0], *party->Units[1]);
    std::swap(party->Units[0]->PositionIdx, party->Units[1]->PositionIdx);
    EXPECT_EQ(send(party), "0 0 ");
    party->Units[1]->WeaponUniqueIdx = 11;
    EXPECT_EQ(send(party), "1 0 ");
    // The same party object goes out again with the weapon still in place, so the first count
    // stays at 1 and just the spirit's rises.
    party->Units[0]->SpiritUniqueIdx = 12;
    EXPECT_EQ(send(party), "1 1 ");
}

TEST_F(PartyStoreTest, TheServerKeepsOnlyPartiesThatCanBe)
{
    constexpr int32_t Refused = -10, BadWord = 1000;
    Begin();
    // The rows run in order against one server, and the order matters: the row for 1003 is
    // accepted, so when the row for 1001 comes, the same crew already stands in 1003.
    const struct
    {
        const char* What;
        // Lambdas without captures turn into plain function pointers, so a row can't refer to
        // anything but the party it is given.
        void (*Spoil)(PartyData& party);
        int32_t Code;
    } cases[] = {
        {"nothing is wrong", [](PartyData&) {}, 1},
        {"a weapon of nobody's", [](PartyData& party) { party.Units[0]->WeaponUniqueIdx = 99; }, Refused},
        {"somebody stands there twice",
            [](PartyData& party)
            {
                *party.Units[1] = *party.Units[0];
                // The copy brought the position over as well. Setting it to Main2 keeps the two
                // entries on different places, which leaves the doubled person as the reason to
                // refuse.
                party.Units[1]->PositionIdx = MstPartyUnitPositionEnum::Main2;
            },
            Refused},
        {"somebody is at an old place and at a new one",
            [](PartyData& party)
            {
                // Just one unit is sent, and at a new place. The places that are missing from the
                // list still count as the server has them, so this person would stand on two.
                party.Units = {party.Units[0]};
                party.Units[0]->PositionIdx = MstPartyUnitPositionEnum::Main2;
            },
            Refused},
        {"one weapon in four hands",
            [](PartyData& party) { party.Units[1]->WeaponUniqueIdx = party.Units[0]->WeaponUniqueIdx; }, Refused},
        {"a party that there isn't", [](PartyData& party) { party.PartyNo = 7; }, Refused},
        {"too long a name", [](PartyData& party) { party.PartyName = "Nine long"; }, BadWord},
        {"the right wing", [](PartyData& party) { party.PartyNo = 1003; }, 1},
        {"who is on the left as well", [](PartyData& party) { party.PartyNo = 1001; }, Refused},
    };
    for (const auto& [what, spoil, wanted] : cases)
    {
        // A fresh clone for each row keeps one row's damage out of the next.
        const Ref<PartyData> party = Clone(_hub->GetPartyData(1));
        spoil(*party);
        EXPECT_EQ(CodeOf(Fetch(_hub->SendPartyData({party}))), wanted) << what;
    }
}

TEST_F(PartyStoreTest, EveryPartyHasItsName)
{
    Register();
    Login();
    // Works on a copy of the user, whose party records are replaced by a single one for 1002 that
    // has no name. The other parties have no record and need their default names.
    const auto user = MakeRef<UserData>(_hub->User());
    user->PartyExtras = {MakeRef<PartyExtraData>(PartyExtraData{.PartyNo = 1002})};
    _hub->SetDirectUserData(user, {});
    const std::pair<int, MstMessageTypeEnum> cases[] = {{1001, MstMessageTypeEnum::LeftDefaultPartyName},
        {1003, MstMessageTypeEnum::RightDefaultPartyName}, {2001, MstMessageTypeEnum::MondayParty},
        {2007, MstMessageTypeEnum::SundayParty}};
    for (const auto& [partyNo, name] : cases)
        EXPECT_EQ(_hub->GetPartyData(partyNo)->PartyName, Message::Get(name)) << partyNo;
    const WordCheckUtil words(MasterdataAccessor::Instance());
    // Default names are turned into the records that would be saved and go through the same name
    // check as typed ones. A default that failed here would block saving a party that nobody has
    // renamed.
    for (const auto* partys : {&_hub->Partys(), &_hub->WallDefensePartys(), &_hub->SeasonChallengePartys()})
        for (const auto& extra : _hub->CreateDataFromPartyData(*partys).second)
            EXPECT_TRUE(CalcPartyEdit::IsValidPartyName(words, extra)) << extra->PartyName << " can't be saved";
    // A record without a name gives an empty name; the default stands in just where there is no
    // record.
    EXPECT_EQ(_hub->GetPartyData(1002)->PartyName, "") << "its record has none";
    EXPECT_EQ(_hub->GetPartyData(1)->PartyName, Message::Get(MstMessageTypeEnum::DefaultPartyNameFormat, {1}));
    // There are six ordinary parties, so 7 yields null and not an empty party.
    EXPECT_FALSE(_hub->GetPartyData(7));
}

TEST_F(PartyStoreTest, SpiritsCountByTheirLimitsAndWhereTheyAre)
{
    const auto user = MakeRef<UserData>(_hub->User());
    // Spirits 1 and 2 are two copies of the same SpiritId 5, one with two limit breaks and one
    // with none; spirit 3 is of another kind.
    user->Spirits = {MakeRef<SpiritData>(SpiritData{.UniqueIdx = 1, .SpiritId = 5, .LimitBreakCnt = 2}),
        MakeRef<SpiritData>(SpiritData{.UniqueIdx = 2, .SpiritId = 5}),
        MakeRef<SpiritData>(SpiritData{.UniqueIdx = 3, .SpiritId = 6})};
    _hub->SetDirectUserData(user, {});
    // Character and style ids are the spirit's number plus 10 and plus 20, so an expected value
    // tells whose it is: 23 is the carrier of spirit 3.
    const auto unit = [](int64_t spirit)
    {
        return MakeRef<PartyUnitData>(
            PartyUnitData{.SpiritUniqueIdx = spirit, .CharaId = spirit + 10, .StyleId = spirit + 20});
    };
    const auto party = MakeRef<PartyData>(PartyData{.Units = {unit(2), unit(3)}, .MainSpiritUniqueIdx = 1});
    // Each copy counts as its limit breaks plus one: the main spirit gives 2 + 1 and the one on
    // the first unit 0 + 1, together 4. With true the main spirit is left out and 1 remains.
    EXPECT_EQ(_hub->GetPartySpiritLimitBreakCount(5, party, false), 4);
    EXPECT_EQ(_hub->GetPartySpiritLimitBreakCount(5, party, true), 1);
    EXPECT_EQ(_hub->GetSpiritProtection(party)->UniqueIdx, 1);
    EXPECT_EQ(_hub->GetStyleIdPartyEquipSpirit(3, party), 23);
    // Spirit 1 belongs to the party as a whole, so no unit's style is found for it.
    EXPECT_EQ(_hub->GetStyleIdPartyEquipSpirit(1, party), 0);
    // Here the main spirit does count as being in the party, unlike in the search for a carrier
    // above.
    for (const auto& [spirit, count] : {std::pair(1, 1u), {3, 1u}, {4, 0u}})
        EXPECT_EQ(DataManager::GetPartyDatasBySpiritIndex({party}, spirit).size(), count) << spirit;
    EXPECT_EQ(DataManager::GetPartyDatasByCharaId({party}, 12).size(), 1u);
    EXPECT_TRUE(DataManager::GetPartyDatasByCharaId({party}, 11).IsAbsent());

    DataManager::SetCurrentPartyNo(3);
    // Numbers from outside their own range are ignored: 7 leaves the 3 in place, and the 1 below
    // leaves 1003.
    DataManager::SetCurrentPartyNo(7);
    DataManager::SetCurrentWdPartyNo(1003);
    DataManager::SetCurrentWdPartyNo(1);
    EXPECT_EQ(DataManager::GetCurrentPartyNo(), 3);
    EXPECT_EQ(DataManager::GetCurrentWdPartyNo(), 1003);
    DataManager::ClearCurrentPartyNo();
    EXPECT_EQ(DataManager::GetCurrentPartyNo(), 1);
}
