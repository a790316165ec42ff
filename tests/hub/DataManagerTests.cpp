/*
 * Drives the hub's data manager directly, with no server behind it: the tests hand it user data,
 * settings rows, files or a moved clock and read back what it makes of them. Rows go in through
 * the MasterdataAccessor singleton, which outlives a test, so whoever fills a table also empties
 * it again. What the manager does to the outside arrives in hook lambdas that append to _told,
 * which lets a test compare one text for what happened and in which order.
 */
#include "base/SafeFile.hpp"
#include "core/CoreHooks.hpp"
#include "core/define/EnvSettingConstant.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/Clock.hpp"
#include "engine/Platform.hpp"
#include "engine/Pointer.hpp"
#include "hub/DataManager.hpp"
#include "hub/HubHooks.hpp"
#include "net/api/ApiHooks.hpp"
#include "net/NetworkManager.hpp"
#include "records/master/player_style.hpp"
#include "records/master/tutorial.hpp"
#include "records/user/gear.hpp"
#include "storage/ConfigDefine.hpp"
#include "storage/FileUtil.hpp"
#include "storage/MasterdataManager.hpp"
#include "storage/StorageHooks.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"

#include <filesystem>

using namespace App;

namespace
{

class DataManagerTest : public testing::Test, public Tracked
{
protected:
    void SetUp() override
    {
        Clock::Start(true);
        Folders::Start(_folder);
        Start();
        ApiHooks::ReturnToTitle = {this, [this](std::string message) { _told += "title " + message; }};
    }
    // Stands apart from SetUp so that a test can build the managers a second time on the files and
    // preferences that the first ones have left.
    void Start()
    {
        auto* object = new SceneObject("Managers");
        object->Add<MasterdataManager>();
        _hub = object->Add<DataManager>();
    }
    // The scene goes first, so no manager is left when the settings vanish. Without the empty
    // table the rows of one test would still hold in the next.
    void TearDown() override
    {
        Scene::Clear();
        SetSettings("[]");
    }

    // Replaces the whole table and doesn't add to it, so a test passes all the rows it needs in
    // one call.
    static void SetSettings(const std::string& json)
    {
        MasterdataAccessor::Instance().Set(MasterRows::FromJson(RecordOf<MstCommonSettingParamRecord>::Info, json));
    }
    // An update that names weapons and nothing else. The list starts from Empty(), so it is set
    // even when no weapon is passed.
    static Ref<UserData> Weapons(std::vector<WeaponData> weapons)
    {
        const auto update = MakeRef<UserData>();
        update->Weapons = List<Ref<WeaponData>>::Empty();
        for (const WeaponData& weapon : weapons)
            update->Weapons.push_back(MakeRef<WeaponData>(weapon));
        return update;
    }

    const OwnFolder _folder;
    Handle<DataManager> _hub;
    // _cached is the path of the text table's cache file, which only the restart test fills.
    std::string _told, _cached;
};

} // namespace

TEST_F(DataManagerTest, FollowsWhatTheServerTells)
{
    _hub->CheckUpdateUserData(Weapons({{.StockIdx = 1, .UniqueIdx = 1}, {.StockIdx = 2, .UniqueIdx = 2}}));
    EXPECT_FALSE(_hub->User().PartyExtras.empty()) << "every party has its record";
    // An update holds only what changed. Weapon 1 isn't named here and has to stay, while weapon 2
    // goes because of its Delete mark.
    _hub->CheckUpdateUserData(Weapons({{.StockIdx = 2, .UniqueIdx = 2, .Delete = 1}}));
    EXPECT_TRUE(GetWeaponData(&_hub->User(), 1));
    EXPECT_FALSE(GetWeaponData(&_hub->User(), 2));
}

TEST_F(DataManagerTest, AnAnswerThatFailsHalfWayChangesNothing)
{
    ExpectErrors();
    const auto whole = MakeRef<UserData>(_hub->User());
    whole->Weapons = Weapons({{.StockIdx = 1, .UniqueIdx = 1}})->Weapons;
    _hub->SetDirectUserData(whole, {});
    // If this were applied up to the null spirit, weapon 2 would be there and weapon 1 gone, so
    // looking for weapon 1 alone in the list finds any half-done change.
    const auto damaged = Weapons({{.StockIdx = 2, .UniqueIdx = 2}, {.StockIdx = 1, .UniqueIdx = 1, .Delete = 1}});
    damaged->Spirits = {nullptr};
    // Nothing is wrong with this one. Its option data is there to reach the ApplyVolume hook,
    // which throws when the new data is already in place.
    const auto wellMade = Weapons({{.StockIdx = 2, .UniqueIdx = 2}});
    wellMade->Profile = MakeRef<ProfileData>();
    wellMade->Profile->OptionData = MakeRef<OptionData>();

    for (const auto& update : {damaged, wellMade})
    {
        StorageHooks::ApplyVolume = {this, [](float, float, float, float) { throw std::runtime_error("after it"); }};
        _told.clear();
        _hub->CheckUpdateUserData(update, "api/item/lock");
        // Taken away before RestoreUserData, so that the check of the stored copy can't fail on
        // the same exception.
        StorageHooks::ApplyVolume = {};
        EXPECT_TRUE(_told.starts_with("title "));
        EXPECT_TRUE(_hub->User().Weapons.size() == 1 && GetWeaponData(&_hub->User(), 1));
        // Puts the stored copy in place of the live data. A failed update that had been stored
        // before the failure would show up here.
        _hub->RestoreUserData();
        EXPECT_TRUE(_hub->User().Weapons.size() == 1 && GetWeaponData(&_hub->User(), 1)) << "the stored copy";
    }
}

TEST_F(DataManagerTest, FetchesOnlyNewerDesignData)
{
    // Versions compare as numbers: 10 against 9 is not newer, though as text "9" would come after
    // "10". A server version that is no number, such as "abc", causes no fetch.
    const struct
    {
        const char *Own, *Server;
        bool IsNewer;
    } cases[] = {{"", "0", true}, {"5", "5", false}, {"5", "6", true}, {"10", "9", false}, {"5", "abc", false},
        {"", "-3", false}};
    for (const auto& [own, server, isNewer] : cases)
    {
        _hub->MasterVersion = Text(std::string(own));
        EXPECT_EQ(_hub->IsNeedUpdateMasterData(Text(std::string(server))), isNewer) << own << " " << server;
    }
}

TEST_F(DataManagerTest, TheOfflineCopyLeavesTheLiveDataAlone)
{
    MasterdataAccessor& master = MasterdataAccessor::Instance();
    // Style 11 starts at rarity 3, and the default image of that rarity is 70. Style 12 gets no
    // row on purpose.
    master.Set(MasterRows::FromJson(
        RecordOf<MstPlayerStyleRecord>::Info, R"([{"id": 11, "chara_id": 1, "init_rarity_id": 3}])"));
    master.Set(MasterRows::FromJson(
        RecordOf<MstPlayerImageRecord>::Info, R"([{"id": 70, "style_id": 11, "rarity_id": 3, "default_flag": 1}])"));
    const auto player = MakeRef<UserData>(_hub->User());
    player->Profile = MakeRef<ProfileData>();
    player->Profile->PrologueStep = MstPrologueStepEnum::Finish;
    player->PlayerStyles = {MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = 11, .ImageId = 71}),
        MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = 12, .ImageId = 72})};

    EXPECT_FALSE(_hub->LoadStorageUserDataSaveInfo());
    EXPECT_FALSE(_hub->SaveStorageUserDataSaveInfo(nullptr));
    ASSERT_TRUE(_hub->SaveStorageUserDataSaveInfo(player));
    // Saving swaps images in the stored copy only. The player passed in still wears 71, while the
    // loaded copy below has 70.
    EXPECT_EQ(player->PlayerStyles[0]->ImageId, 71);
    const auto copy = _hub->LoadStorageUserDataSaveInfo();
    ASSERT_TRUE(copy && DataManager::IsValidRecollectionUserData(copy->UserData));
    EXPECT_EQ(copy->UserData->PlayerStyles[0]->ImageId, 70) << "as the style looked when it came";
    EXPECT_EQ(copy->UserData->PlayerStyles[1]->ImageId, 72) << "nobody knows better";

    const std::string path = FileUtil::GetDocumentsPath() + "/Divaz000.save";
    std::string file = *ReadWholeFile(path);
    // Flipping one bit is enough to make the file unreadable for the hub, so a damaged copy is
    // refused and not half loaded.
    file[40] ^= 1;
    ASSERT_TRUE(WriteFileSafely(path, file));
    EXPECT_FALSE(_hub->LoadStorageUserDataSaveInfo());
    EXPECT_TRUE(_hub->DeleteStorageUserDataSaveInfo());
    EXPECT_FALSE(FileUtil::Exists(path));
    // TearDown empties only the settings table, so these two have to be emptied here.
    master.Set(MasterRows::FromJson(RecordOf<MstPlayerStyleRecord>::Info, "[]"));
    master.Set(MasterRows::FromJson(RecordOf<MstPlayerImageRecord>::Info, "[]"));
}

TEST_F(DataManagerTest, KnowsWhereTheServiceStands)
{
    // The row of type 2011 stands last so that its date can be appended to the fixed text.
    const auto settings = [](const char* displayStart)
    {
        return std::string(R"([{"id": 1, "setting_type": 2000, "date_param1": "2030-01-01 00:00:00"},
            {"id": 2, "setting_type": 2010, "date_param1": "2030-02-01 00:00:00"},
            {"id": 4, "setting_type": 2012, "date_param1": "2030-03-01 00:00:00"},
            {"id": 5, "setting_type": 2013, "long_param1": 1000},
            {"id": 3, "setting_type": 2011, "date_param1": ")")
            + displayStart + "\"}]";
    };
    const Time end = MakeTime(2030, 3, 1);
    using Status = RefundPeriodStatus;
    // The times sit right on the borders. Each start date already belongs to the new period, and
    // the end date still belongs to the old one: Finish begins one tick later.
    const std::pair<Time, Status> cases[] = {{MakeTime(2029, 12, 31), Status::NotStartedServiceIn},
        {MakeTime(2030, 1, 1), Status::NotStartedServiceEnd}, {MakeTime(2030, 2, 1), Status::Available},
        {end, Status::Available}, {end + Span{1}, Status::Finish}};
    SetSettings(settings("2030-02-10 00:00:00"));
    for (const auto& [time, status] : cases)
        EXPECT_EQ(_hub->GetRefundPeriodStatus(time), status) << time.Ticks;
    // The 1000 in the row of type 2013 counts as milliseconds, so the end moves forward by one
    // second.
    EXPECT_EQ(_hub->AdjustMarginRefundableEndTime(end), end - Span{TicksPerSecond});

    // One tick after the end the clock alone would give Finish, as the last case above shows, so
    // Available can only come from the fixed status.
    _hub->SetFixedRefundPeriodStatus(Status::Available);
    EXPECT_EQ(_hub->GetRefundPeriodStatus(end + Span{1}), Status::Available) << "a flow of the title holds it";
    // The missing date outweighs even the status fixed above, which is still set at this point.
    SetSettings(settings("2000-01-01 00:00:00 +09:00"));
    EXPECT_EQ(_hub->GetRefundPeriodStatus(end + Span{1}), Status::NotStartedServiceIn) << "a date is missing";
}

TEST_F(DataManagerTest, ALongPauseEndsAtTheTitle)
{
    // With a setting of 60 the pause counts from minute 60 on, not at 59. A setting of 14 isn't
    // taken as 14 minutes: there the border lies at 1440, a whole day. Without a login, or already
    // on the way to the title, nothing happens.
    const struct
    {
        const char* Setting;
        int Minutes;
        bool IsLogin, IsOnTheWay, IsTitle;
    } cases[] = {{"60", 60, true, false, true}, {"60", 59, true, false, false}, {"60", 60, false, false, false},
        {"60", 60, true, true, false}, {"14", 1439, true, false, false}, {"14", 1440, true, false, true}};
    for (const auto& [setting, minutes, isLogin, isOnTheWay, isTitle] : cases)
    {
        SetSettings(std::string(R"([{"id": 31, "setting_type": 31, "long_param1": )") + setting + "}]");
        HubHooks::IsBusyReturnTitle = {this, [isOnTheWay] { return isOnTheWay; }};
        _hub->IsLogin = isLogin;
        _told.clear();
        Background::Set(true);
        // The clock moves between going to the background and coming back, since the pause is the
        // time between these two. It runs on from case to case and is never set back.
        Clock::SetNow(Clock::Now() + Span{minutes * TicksPerMinute});
        Background::Set(false);
        EXPECT_EQ(!_told.empty(), isTitle) << setting << " " << minutes;
    }
}

TEST_F(DataManagerTest, TheScreenStaysOnWhileSomebodyPlays)
{
    // 0.1 minutes are 6 seconds, or 180 frames at 30 a second. After 170 frames the screen is
    // still held, after 190 no longer.
    _hub->ScreenSleepThresholdMinutes = 0.1;
    RunFrames(170);
    EXPECT_TRUE(IsScreenKeptOn());
    RunFrames(20);
    EXPECT_FALSE(IsScreenKeptOn());
    // A single frame with the pointer down starts the wait anew.
    Pointer::IsDown = true;
    RunFrames(1);
    Pointer::IsDown = false;
    EXPECT_TRUE(IsScreenKeptOn());
    _hub->SetUpdateScreenSleep(false);
    // These 200 frames are longer than the threshold, so the screen would go dark if the counting
    // still ran.
    RunFrames(200);
    EXPECT_TRUE(IsScreenKeptOn());
}

TEST_F(DataManagerTest, UnusedAssetsGoOnceForAllWhoAskAndNeverDuringALoad)
{
    bool isLoading = true;
    HubHooks::IsLoadingAssets = {this, [&isLoading] { return isLoading; }};
    HubHooks::ReturnFreeMemory = {this, [this] { _told += "memory "; }};
    CoreHooks::UnloadUnusedAssets = {this, [this]
        {
            _told += "unload ";
            return Routine();
        }};
    SetSettings(R"([{"id": 60, "setting_type": 60, "long_param1": 1000}])");
    // Two requests, one that waits and one that doesn't, have to end in a single unload.
    DataManager::RequestUnloadUnusedAssets(false);
    Coroutine wait;
    wait.Start(DataManager::RequestAndWaitUnloadUnusedAssets(true));
    // The coroutine isn't run by the frame loop, so each round moves it by hand and then runs one
    // frame. The result tells whether it is still waiting.
    const auto waitOn = [&wait](int frames)
    {
        for (; frames > 0; --frames)
        {
            wait.Update();
            RunFrames(1);
        }
        return wait.IsRunning();
    };
    EXPECT_TRUE(waitOn(25));
    EXPECT_FALSE(waitOn(10)) << "it may take a second, and no more";
    // The waiting one has given up, but the unload itself is still held back by the load.
    EXPECT_EQ(_told, "");
    isLoading = false;
    RunFrames(3);
    // One "unload" for both requests, and the memory goes back only after it.
    EXPECT_EQ(_told, "unload memory ");
}

TEST_F(DataManagerTest, ANewAppBringsItsOwnTexts)
{
    // Finds the cache file of the text table by the name of its record, and gives an empty path if
    // no loader has it.
    const auto cached = []
    {
        for (const auto& loader : MasterdataManager::Instance()->GetLoaders())
            if (std::string_view(loader->Record.Name) == "MstMessageRecord")
                return MasterdataManager::Instance()->CachePath + "/" + loader->CacheFileName + ".save";
        return std::string();
    };
    // Plants a cache file, notes lastBuild as the build that ran before, starts the managers anew
    // and tells whether the file survived. What is written in it doesn't matter.
    const auto restart = [this](std::string_view lastBuild, bool isOlder = false)
    {
        EXPECT_TRUE(WriteFileSafely(_cached, "of the last run"));
        // A year back makes the file older than the app itself, which the build number alone
        // wouldn't reveal.
        if (isOlder)
            std::filesystem::last_write_time(
                _cached, std::filesystem::last_write_time(_cached) - std::chrono::years(1));
        Config::Prefs().SetString(ConfigDefine::BuildNumber, Text(std::string(lastBuild)));
        Scene::Clear();
        Start();
        return FileUtil::Exists(_cached);
    };
    _cached = cached();
    EXPECT_TRUE(restart(EnvSettingConstant::BuildNumber));
    EXPECT_FALSE(restart("1"));
    EXPECT_FALSE(restart(EnvSettingConstant::BuildNumber, true)) << "built anew under the old number";
}
