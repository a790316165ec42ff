#include "records/user/save.hpp"
#include "storage/AppPrefs.hpp"
#include "tests/storage/TestFolder.hpp"

using namespace App;

class AppPrefsTest : public TestFolder
{
protected:
    void SetUp() override
    {
        TestFolder::SetUp();
        AppPrefs::AppLog().Reload(Folder() + "/Ap000");
    }
    static std::string Stored(const char* key) { return AppPrefs::AppLog().GetString(key); }
    bool IsSaved(const char* key) const { return QelPrefs(Folder() + "/Ap000").GetString(key) == Stored(key); }
};

TEST_F(AppPrefsTest, StandAtTheirDefaultsOnAFreshInstall)
{
    EXPECT_TRUE(AppPrefs::GetRecommendChangeUserName());
    EXPECT_TRUE(AppPrefs::GetDramaSkipAll());
    EXPECT_TRUE(AppPrefs::GetDramaOptionClosed());
    EXPECT_TRUE(AppPrefs::GetDramaFastForwardByLongTapScreen());
    EXPECT_EQ(AppPrefs::GetWorldMapPinchScale(), 2);
    EXPECT_EQ(AppPrefs::GetCurrentPartyNo(1), 1);
    EXPECT_EQ(AppPrefs::GetDeviceSpecSettingRequest(), std::nullopt);
    EXPECT_EQ(AppPrefs::GetSortType("ShopSortType"), std::pair(28, 0));
    EXPECT_EQ(AppPrefs::GetFilterType("ShopFilterType"), nullptr);
}

TEST_F(AppPrefsTest, KeepIdsEachOnce)
{
    AppPrefs::SetNewKeywordIds({5, 3, 5, 7});
    EXPECT_EQ(Stored("NewKeywordIds"), "5,3,7");
    EXPECT_TRUE(IsSaved("NewKeywordIds"));
    EXPECT_EQ(AppPrefs::GetNewKeywordIds(), (List<int64_t>{5, 3, 7}));
    AppPrefs::AppLog().SetString("NewKeywordIds", "1,x,2,,3y");
    EXPECT_EQ(AppPrefs::GetNewKeywordIds(), (List<int64_t>{1, 2}));

    AppPrefs::SetNewPlayableWorldQuest({4});
    AppPrefs::DeleteNewPlayableWorldQuest(4);
    EXPECT_FALSE(AppPrefs::AppLog().Has<Text>("NewPlayableWorldQuest"));

    ASSERT_TRUE(FileUtil::DeleteFile(Folder() + "/Ap000.save"));
    AppPrefs::SetNewPlayableWorldQuest({});
    EXPECT_FALSE(FileUtil::Exists(Folder() + "/Ap000.save")) << "nothing has changed, so nothing is written";

    AppPrefs::SetNewOpenCampDramas({2, 1});
    AppPrefs::SetNewOpenCampDramas({1, 3});
    EXPECT_EQ(Stored("NewOpenCampDramas"), "2,1,3");
}

TEST_F(AppPrefsTest, KeepPairs)
{
    AppPrefs::SetSortType("ShopSortType", 4, 4);
    EXPECT_EQ(Stored("ShopSortType"), "4,4");
    EXPECT_EQ(AppPrefs::GetSortType("ShopSortType"), std::pair(4, 4));
    AppPrefs::SetSortType("ShopFilterType", 4, 4);
    EXPECT_EQ(Stored("ShopFilterType"), "");

    AppPrefs::SetWdHighestRanking(-1, 3);
    EXPECT_EQ(Stored("WdHighestRanking"), "0,3");
    AppPrefs::AppLog().SetString("WdHighestRanking", "1,2,3");
    EXPECT_EQ(AppPrefs::GetWdHighestRanking(), AppPrefs::EventValue());

    AppPrefs::SetCheckedRarityBreakableStyleList({{7, 3}, {12, 4}});
    EXPECT_EQ(Stored("CheckedRarityBreakStyle"), "7_3,12_4");
    AppPrefs::AppLog().SetString("CheckedRarityBreakStyle", "7_3,8,1_2_3,x_1,12_4");
    EXPECT_EQ(AppPrefs::GetCheckedRarityBreakableStyle(), (List<AppPrefs::StyleRarity>{{7, 3}, {12, 4}}));
}

TEST_F(AppPrefsTest, KeepFilters)
{
    const auto filter = MakeRef<FilterParam>();
    filter->RarityList = {3, 4};
    filter->IsEdit = true;
    AppPrefs::SetFilterType("MagicStoneFilterType", filter);
    EXPECT_NE(Stored("MagicStoneFilterType").find("\"_rarityList\":[3,4]"), std::string::npos);
    const Ref<FilterParam> read = AppPrefs::GetFilterType("MagicStoneFilterType");
    ASSERT_NE(read, nullptr);
    EXPECT_EQ(read->RarityList, filter->RarityList);
    EXPECT_TRUE(read->IsEdit);
}

TEST_F(AppPrefsTest, KeepTimesToTheTick)
{
    const Time time = MakeTime(2024, 1, 31, 23, 59, 0, 9 * 60) + Span{1234567};
    AppPrefs::SetHomeTalkLastLoginTime(time);
    EXPECT_EQ(Stored("HomeTalkLastLoginTime"), "2024-01-31T23:59:00.1234567+09:00");
    EXPECT_EQ(AppPrefs::GetHomeTalkLastLoginTime(), time);
    EXPECT_EQ(AppPrefs::GetHomeTalkLastLoginTime().OffsetMinutes, 540);
    for (const char* text : {"", "2024-02-30T23:59:00.0000000+09:00", "2024-01-31 23:59:00 +09:00", "yesterday"})
        EXPECT_EQ(AppPrefsUtil::GetTime(text), Time()) << text;
}

TEST_F(AppPrefsTest, IgnoreWhatMeansNothing)
{
    AppPrefs::SetFileOwnerFriendCode(11);
    AppPrefs::SetFileOwnerFriendCode(12);
    EXPECT_EQ(AppPrefs::AppLog().GetLong("FileOwnerFriendCode"), 11);
    AppPrefs::SetLatestHeroName("Quorra");
    AppPrefs::SetLatestHeroName("");
    EXPECT_EQ(AppPrefs::GetLatestHeroName(), "Quorra");
    AppPrefs::SetDungeonAutoMode(DungeonSystemMode::Prologue, 1);
    EXPECT_EQ(AppPrefs::GetDungeonAutoMode(DungeonSystemMode::Prologue), 0);
    AppPrefs::SetDungeonAutoMode(DungeonSystemMode::Rescue, 1);
    EXPECT_EQ(AppPrefs::AppLog().GetInt("DungeonRescueAutoMode"), 1);
    EXPECT_FALSE(QelPrefs(Folder() + "/Ap000").Has<int32_t>("DungeonRescueAutoMode")) << "waits for Save()";
}

TEST_F(AppPrefsTest, LowerTheGraphicLevelOncePerSetting)
{
    EXPECT_TRUE(AppPrefs::IsNeedDeviceSpecAdjust(0, 1, 5));
    EXPECT_FALSE(AppPrefs::IsNeedDeviceSpecAdjust(2, 1, 5));
    EXPECT_FALSE(AppPrefs::IsNeedDeviceSpecAdjust(0, 1, 0));
    AppPrefs::SetDeviceSpecAdjusted(5);
    EXPECT_FALSE(AppPrefs::IsNeedDeviceSpecAdjust(0, 1, 5));
    EXPECT_TRUE(AppPrefs::IsNeedDeviceSpecAdjust(0, 1, 6));
}

TEST_F(AppPrefsTest, RememberThePushServicesDevice)
{
    const auto info = AppPrefs::GetTamloInfo();
    EXPECT_EQ(info->DeviceId, "");
    info->DeviceId = "a phone";
    info->UnixTime = 7;
    AppPrefs::SetTamloInfo(info);
    EXPECT_TRUE(IsSaved("TamloInfoLatest"));
    EXPECT_EQ(AppPrefs::GetTamloInfo()->DeviceId, "a phone");
    EXPECT_EQ(AppPrefs::GetTamloInfo()->UnixTime, 7);
    AppPrefs::AppLog().SetString("TamloInfoLatest", "{what");
    EXPECT_EQ(AppPrefs::GetTamloInfo()->DeviceId, "");
}
