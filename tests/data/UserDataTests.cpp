#include "data/user/Clone.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "data/user/ItemSubParams.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "data/user/UserDataMerge.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"
#include "records/user/mission.hpp"
#include "tests/Main.hpp"

using namespace Shared;

namespace
{

Ref<CharaData> Chara(int64_t id, int32_t level)
{
    auto chara = MakeRef<CharaData>();
    chara->CharaId = id;
    chara->Lv = level;
    return chara;
}

std::string Told(const List<Ref<CharaData>>& charas)
{
    std::string text;
    for (const auto& chara : charas)
        text += std::to_string(chara->CharaId) + ":" + std::to_string(chara->Lv) + " ";
    return text;
}

} // namespace

TEST(UserData, MergesListsByKey)
{
    UserData user, update;
    CreateBlank(user);
    user.Charas = {Chara(1, 1), Chara(2, 1)};
    const auto held = user.Charas[1];

    update.Charas = {Chara(2, 5), Chara(3, 1), Chara(3, 2)};
    MergeUserData(user, update);
    EXPECT_EQ(Told(user.Charas), "1:1 2:5 3:2 ");
    EXPECT_EQ(held->Lv, 1) << "a merge replaces records and edits none";

    MergeUserData(user, UserData());
    EXPECT_EQ(user.Charas.size(), 3u) << "an absent list changes nothing";

    UserData whole;
    CreateBlank(whole);
    MergeUserData(user, whole, true);
    EXPECT_TRUE(user.Charas.empty());
}

TEST(UserData, StaysWholeWhenAMergeFails)
{
    UserData user, update;
    CreateBlank(user);
    user.Charas = {Chara(1, 1)};
    update.Charas = {Chara(1, 9)};
    update.ContributionPointDatas = {nullptr, nullptr};
    EXPECT_ANY_THROW(MergeUserData(user, update));
    EXPECT_EQ(Told(user.Charas), "1:1 ");
}

TEST(UserData, TellsMissionsApartWhileTheyAreShown)
{
    const auto mission = [](int32_t subId, bool isShown)
    {
        auto data = MakeRef<MissionData>();
        data->EventId = 1;
        data->MissionId = 7;
        data->NowMissionSubId = subId;
        data->SetDisplay = isShown;
        return data;
    };
    for (const bool isShown : {false, true})
    {
        UserData user, update;
        user.Missions = {mission(1, isShown)};
        update.Missions = {mission(2, false)};
        MergeUserData(user, update);
        EXPECT_EQ(user.Missions.size(), isShown ? 2u : 1u);
    }
}

TEST(UserData, DropsWhatTheServerDeleted)
{
    UserData user;
    CreateBlank(user);
    for (int i = 0; i < 3; ++i)
    {
        user.Weapons.push_back(MakeRef<WeaponData>());
        user.Weapons.back()->StockIdx = i;
    }
    UserData update;
    update.Weapons = {MakeRef<WeaponData>()};
    update.Weapons[0]->StockIdx = 1;
    update.Weapons[0]->Delete = 1;
    MergeUserData(user, update);
    DeleteUserDataRecord(user);
    ASSERT_EQ(user.Weapons.size(), 2u);
    EXPECT_EQ(user.Weapons[1]->StockIdx, 2);
}

TEST(ItemModel, KeepsNumbersAsTexts)
{
    ItemModel item;
    EXPECT_TRUE(item.SubParamDic.IsAbsent());
    EXPECT_EQ(GetWeaponIdx(&item), 0);
    SetWeaponIdx(item, 7);
    EXPECT_EQ(GetWeaponIdx(&item), 7);
    item.SubParamDic[EnumSubParamType::WeaponIdx] = "seven";
    EXPECT_EQ(GetWeaponIdx(&item), 0) << "no number reads as 0";
    SetLottery(item, true);
    EXPECT_EQ(item.SubParamDic[EnumSubParamType::LotteryFlag], "True");
}

TEST(DungeonExploringData, ReadsAbsentListsAndSetsThemUp)
{
    const auto run = CreateExploringData(1, 2, 3, 4, nullptr, "key");
    run->WalkedAreaBits = {5};
    run->BattleInfo = nullptr;
    run->Valid = true;
    auto copy = Clone(run);
    ASSERT_NE(copy, nullptr);
    EXPECT_EQ(copy->BattleInfo, nullptr) << "what is missing reads as absent, not as a new record has it";
    Shared::Setup(*copy);
    EXPECT_NE(copy->BattleInfo, nullptr);
    EXPECT_EQ(copy->WalkedAreaBits.size(), 1u);

    for (const int64_t id : {30, 10, 20})
    {
        auto edit = MakeRef<DungeonOverridePartyEdit>();
        edit->MstPartyEditRecordId = id;
        AddOverridePartyEdit(*copy, edit);
    }
    EXPECT_EQ(copy->OverridePartyEdits[0]->MstPartyEditRecordId, 10);
    EXPECT_EQ(copy->OverridePartyEdits.size(), 3u);
}

TEST(DungeonExploringData, CarriesThePlayersDataOverARestart)
{
    UserData player;
    player.Charas = {Chara(1, 3)};
    DungeonExploringUserDataCache cache;
    SaveCache(cache, &player);
    player.Charas[0] = Chara(1, 4);
    SaveCache(cache, &player);

    UserData fresh;
    fresh.Charas = {Chara(2, 1), Chara(1, 1)};
    ApplyCache(cache, &fresh);
    EXPECT_EQ(Told(fresh.Charas), "2:1 1:4 ");
    EXPECT_FALSE(fresh.DramaFlags.IsAbsent());
}
