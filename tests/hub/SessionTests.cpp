/*
 * Runs the hub's session commands against a test server and checks both the answers and what they
 * leave in the hub's user data. PutServer changes how the server behaves between steps, for
 * instance its clock, a ban or a refusal, and TakeRequests tells which paths were asked for since
 * the last look. Where a test goes step by step, Register comes before Login and Login before
 * fetching the user data. Fetch hands back a command's answer, while Finish is used where the
 * answer itself doesn't matter. Tests that provoke errors announce them with ExpectErrors and
 * collect them with TakeErrors.
 */
#include "base/SafeFile.hpp"
#include "core/define/EnvSettingConstant.hpp"
#include "core/SmartReporter.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/QueryContext.hpp"
#include "data/user/DramaSceneDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "net/protocol/ProtocolByteBuffer.hpp"
#include "records/master/settings.hpp"
#include "records/master/tutorial.hpp"
#include "records/protocol/player.hpp"
#include "records/user/mission.hpp"
#include "storage/ConfigDefine.hpp"
#include "tests/Frames.hpp"
#include "tests/hub/HubTest.hpp"

using namespace App;

namespace
{

using SessionTest = HubTest;

// Works on a copy, so the hub's own profile keeps the old name until the server's answer changes
// it. Otherwise the checks for the new name would pass without any server.
Ref<ProfileData> Renamed(const UserData& user, const char* name)
{
    auto profile = MakeRef<ProfileData>(*user.Profile);
    profile->UserName = name;
    return profile;
}

// The server's TimeOffset and the jumps of the local clock are both given in ticks.
constexpr int64_t Day = TicksPerDay;

} // namespace

TEST_F(SessionTest, APlayerComesInAndChangesWhatIsTheirs)
{
    Register();
    EXPECT_EQ(Login()->ResCode, 1);
    EXPECT_TRUE(_hub->IsLogin && _hub->IsMasterReceived);
    EXPECT_TRUE(Fetch());
    EXPECT_EQ(_hub->GetUserId(), NetworkManager::UserId);
    EXPECT_EQ(_hub->User().Maps.size(), 1u) << "the story begins on its first map";

    // The request carries two changes. The name is taken over, while level 99 is ignored and the
    // profile stays at 1.
    auto profile = Renamed(_hub->User(), "Tarry");
    profile->UserLv = 99;
    const auto saved = Fetch(_hub->SendSetProfileData(profile));
    EXPECT_EQ(saved->ResCode, 1);
    EXPECT_EQ(_hub->User().Profile->UserName, "Tarry");
    EXPECT_EQ(_hub->User().Profile->UserLv, 1) << "nobody gives themselves a level";

    ProtocolUpdatePrologueStepRequest step;
    step.Step = MstPrologueStepEnum::Finish;
    step.HeroName = "Ebb";
    EXPECT_EQ(Fetch(_hub->SendPrologueStep(step))->ResCode, 1);
    EXPECT_EQ(_hub->User().Profile->HeroName, "Ebb");
    // Finishing the prologue also marks this scene as read, without the scene itself being
    // reported.
    constexpr int64_t FirstStory = 1000001;
    EXPECT_TRUE(IsRead(GetDramaSceneData(&_hub->User(), FirstStory))) << "the book can tell it again";
    const auto seen = Fetch(_hub->SendGetProfileDisplayData(_hub->GetUserId()));
    EXPECT_EQ(seen->UserName, "Tarry") << "by others";
    // For a player who doesn't exist there is no answer object at all, so there is no ResCode to
    // look at.
    EXPECT_FALSE(Fetch(_hub->SendGetProfileDisplayData(5)));

    _hub->ClearWorkData();
    EXPECT_FALSE(_hub->IsLogin);
    // Empty and absent are different states of a list. After clearing, the list has to be there
    // with nothing in it.
    EXPECT_TRUE(_hub->User().Maps.empty() && !_hub->User().Maps.IsAbsent());
    EXPECT_FALSE(_hub->MasterVersion.empty()) << "the design data stay";
}

TEST_F(SessionTest, WhatAFullServerCouldNotKeepCountsOnceThereIsRoom)
{
    Begin();
    const std::string file = _folder + "/server/players/" + std::to_string(_hub->GetUserId()) + ".player";
    std::filesystem::remove(file);
    // A folder that isn't empty stands where the player's file belongs, so the server can't write
    // it. For the same reason Mend needs remove_all: a plain remove fails on a folder with
    // content.
    std::filesystem::create_directories(file + "/in the way");
    _errors.IsRetry = true;
    _errors.Mend = [&file] { std::filesystem::remove_all(file); };
    ExpectErrors();
    // This one Fetch spans the failure, the mending and the retry. The errors taken afterwards
    // prove that the first attempt really failed.
    const auto saved = Fetch(_hub->SendSetProfileData(Renamed(_hub->User(), "Tarry")));
    EXPECT_NE(TakeErrors(), "");
    EXPECT_TRUE(IsSuccess(saved)) << _errors.Told;
    EXPECT_EQ(_told, "") << "nobody has to leave for the title";
    EXPECT_EQ(_hub->User().Profile->UserName, "Tarry");
}

TEST_F(SessionTest, NobodyGoesOnWithDataThatCanNotBeUsed)
{
    Begin();
    // Lets the real server answer, then puts a null into the list of spirits and wraps the data
    // again. The message stays well formed, and just its content can't be used. It reads every
    // answer as user data, so no other command may be sent while it is in place.
    const auto spoil = [this](const auto& request)
    {
        auto answer = Serve(request);
        const auto told = ProtocolByteBuffer::Unwrap(RecordOf<ProtocolUserPlayerDataResponse>::Info, answer->Body)
                              .template As<ProtocolUserPlayerDataResponse>();
        told->UserData->Spirits = {nullptr};
        answer->Body = *ProtocolByteBuffer::Wrap(RecordOf<ProtocolUserPlayerDataResponse>::Info, told.get());
        return answer;
    };
    // The new server replaces the old one, so the client has to be told its address again.
    _server.emplace(Server::HttpServer::Setting{.OnRequest = spoil});
    NetworkManager::SetServerUri(_server->Uri());
    ExpectErrors();
    EXPECT_FALSE(Fetch());
    EXPECT_NE(TakeErrors(), "");
}

TEST_F(SessionTest, WhoeverIsRefusedTheDesignDataGetsThemWithTheNextAnswer)
{
    // The refusal is bound to one path, so registering itself goes through and just the design
    // data are missing.
    PutServer(R"({"Path": "MasterData/MasterHash", "ResCode": 2000})");
    Register();
    EXPECT_FALSE(_hub->IsMasterReceived);
    EXPECT_TRUE(_hub->MasterVersion.empty());
    // With the refusal lifted, a plain Login is enough to bring the design data; the test doesn't
    // ask for them.
    PutServer("{}");
    Login();
    EXPECT_TRUE(_hub->IsMasterReceived);
}

TEST_F(SessionTest, AnAccountMovesToAnotherDevice)
{
    // The first call, with an empty confirm, yields the value that the second call needs to get
    // the account.
    const Text confirm = Register(Text())->Confirm;
    const auto account = Register(confirm);
    NetworkManager::SaveIds(account->AccountId, account->Uuid, account->TransferId, account->FriendCode);
    Login();
    // These are copies, because the ids in NetworkManager are changed further down while the test
    // still needs the old ones.
    const Text transferId = NetworkManager::TransferId, uuid = NetworkManager::Uuid;
    const auto move = [&](const char* password) { return Fetch(_hub->SendTransferRequest(transferId, password)); };
    // No password has been registered yet, so even the right word finds nothing.
    EXPECT_EQ(move("herring")->ResCode, int32_t(SystemResCode::TransferPasswordNoExist));
    EXPECT_EQ(Fetch(_hub->SendRegisterTransferPasswordRequest("herring"))->ResCode, 1);
    // A login that ends in a ban, and a normal one after it, must not use up the password; the
    // move below still needs it.
    PutServer(R"({"Ban": 1})");
    Login();
    PutServer("{}");
    Login();
    // Deletion takes both the right password and the right Uuid. Either one being wrong is
    // refused, and the account is still there to be moved afterwards.
    EXPECT_EQ(Fetch(_hub->SendAccountDeleteRequest("kipper"))->ResCode, Server::ResCodeRefused);
    NetworkManager::Uuid = "of another device";
    EXPECT_EQ(Fetch(_hub->SendAccountDeleteRequest("herring"))->ResCode, Server::ResCodeRefused);
    NetworkManager::Uuid = uuid;
    const auto moved = move("herring");
    EXPECT_EQ(moved->AccountId, NetworkManager::AccountId);
    EXPECT_NE(moved->Uuid, uuid) << "the old device knows an old one";
    // The move can be repeated as long as nobody has logged in with the new ids. The Login below
    // is what uses up the password, so the next move finds none.
    const auto again = move("herring");
    ASSERT_EQ(again->ResCode, 1) << "the answer may have got lost";
    NetworkManager::SaveIds(again->AccountId, again->Uuid, transferId, again->FriendCode);
    EXPECT_EQ(Login()->ResCode, 1);
    EXPECT_EQ(move("herring")->ResCode, int32_t(SystemResCode::TransferPasswordNoExist)) << "it was for once";
    // The old confirm value now leads to a new account, not to the one that moved away.
    EXPECT_NE(Register(confirm)->AccountId, account->AccountId) << "nor does the old device get it back";

    EXPECT_EQ(Fetch(_hub->SendRegisterTransferPasswordRequest("herring"))->ResCode, 1);
    // The password was registered at offset 0, so it is 366 days old when the move is tried.
    PutServer("{\"TimeOffset\": " + std::to_string(366 * Day) + "}");
    EXPECT_EQ(move("herring")->ResCode, 1) << "more than a year later";
}

TEST_F(SessionTest, ADeletedAccountIsGoneOnItsDayUnlessThePlayerComesBack)
{
    // The days count from the real present, not from the previous call: 13, then 30, means 17 days
    // between the two logins.
    const auto loginAfter = [this](int64_t days)
    {
        PutServer("{\"TimeOffset\": " + std::to_string(days * Day) + "}");
        return Login()->ResCode;
    };
    // A password is registered each time because the deletion request has to name it.
    const auto askForDeletion = [this]
    {
        Finish(_hub->SendRegisterTransferPasswordRequest("herring"));
        EXPECT_EQ(Fetch(_hub->SendAccountDeleteRequest("herring"))->ResCode, 1);
    };
    Register();
    Login();
    const int64_t userId = NetworkManager::UserId;
    askForDeletion();
    // Logging in on day 13 calls the deletion off; otherwise the account would be gone by day 30.
    EXPECT_EQ(loginAfter(13), 1);
    EXPECT_EQ(loginAfter(30), 1) << "it was called off";
    askForDeletion();
    // The second request was made on day 30, so 16 days have passed without a login. Together with
    // the 13 days above, this puts the end of the waiting time between 13 and 16 days.
    EXPECT_EQ(loginAfter(46), int32_t(SystemResCode::PlayerUnknown));

    // The old game has to be gone before the new one starts; in a single assignment the new one
    // would be made while the old still exists. The user id must grow even across this restart, so
    // the number of the deleted player isn't handed out again.
    _game = nullptr;
    _game = StartGame();
    Register();
    Login();
    EXPECT_GT(NetworkManager::UserId, userId) << "nobody is taken for the one who has left";
}

TEST_F(SessionTest, SecretsStayOutOfLogsAndCrashReports)
{
    // Collects everything a crash report would carry: user id, keys with their values, and log
    // lines.
    struct Reporter final : SmartReporter::IService
    {
        std::string Heard;
        void SetUserId(const std::string& id) override { Heard += id + "\n"; }
        void SetCustomKey(const std::string& key, const std::string& value) override { Heard += key + value + "\n"; }
        void AddLog(const std::string& line) override { Heard += line + "\n"; }
        bool IsCollecting() const override { return true; }
    } reporter;
    SmartReporter::SetService(&reporter);
    std::mutex lock; // the server has a thread of its own
    std::string log;
    // The listener returned here is the one that was set before. It has to be put back before log
    // and lock go out of scope, since the lambda refers to both.
    const auto before = Log::SetListener(
        [&](Log::Level, std::string_view, std::string_view text)
        {
            const std::lock_guard guard(lock);
            log.append(text).append("\n");
        });
    Register();
    Login();
    // The server is taken down at the end of the first round, so the second one covers what is
    // written when requests fail.
    for (int round = 0; round < 2; ++round) // the second time nobody answers
    {
        Finish(_hub->SendRegisterTransferPasswordRequest("herring"));
        Finish(_hub->SendAccountDeleteRequest("herring"));
        Finish(_hub->SendTransferRequest(NetworkManager::TransferId, "herring"));
        Login();
        _server.reset();
    }
    Log::SetListener(before);
    SmartReporter::SetService(nullptr);
    // An id that is empty fails as well, so the check can't pass just because a secret was never
    // set. The server is gone and the listener removed by now, so log is read without the lock.
    for (const Text& secret : {NetworkManager::AccountId, NetworkManager::Uuid, NetworkManager::TransferId,
             NetworkManager::SessionId, Text("herring")})
        EXPECT_TRUE(!secret.empty() && (log + reporter.Heard).find(secret) == std::string::npos) << secret;
}

TEST_F(SessionTest, ACommandOutlivesTheGameDay)
{
    Begin();
    EXPECT_FALSE(AppTimeUtil::CheckRelogin());
    // The server is a day ahead before the command is sent. The command still goes through, and
    // the need for a new login shows only afterwards.
    PutServer("{\"TimeOffset\": " + std::to_string(Day) + "}");
    Finish(_hub->SendSetProfileData(Renamed(_hub->User(), "Tarry")));
    EXPECT_EQ(_hub->User().Profile->UserName, "Tarry");
    EXPECT_TRUE(AppTimeUtil::CheckRelogin()) << "the next screen asks for it";
    Login();
    EXPECT_FALSE(AppTimeUtil::CheckRelogin());
}

TEST_F(SessionTest, WhoIsBannedHearsWhyAndStaysOutside)
{
    Register();
    // Of the two messages for the ban one has no text and is dropped, which leaves a list of one.
    PutServer(R"({"Ban": 1, "Messages": [{"MessageType": 1, "Message": "No."}, {"MessageType": 1},
        {"MessageType": 2, "Message": "News", "MessageId": 7}]})");
    EXPECT_EQ(Login()->Ban, 1);
    EXPECT_FALSE(_hub->IsLogin);
    EXPECT_TRUE(NetworkManager::SessionId.empty());
    ASSERT_EQ(_hub->GetLoginMessageInfoList(UserMessageTypeEnum::Ban).size(), 1u) << "without the empty one";

    // These settings replace the former ones, ban included. The next login must therefore also
    // clear the ban message that the hub had kept.
    PutServer(R"({"Messages": [{"MessageType": 2, "Message": "News", "MessageId": 7}]})");
    Login();
    Finish(_hub->SendUserReadLoginMessage(_hub->GetLoginMessageInfoList(UserMessageTypeEnum::Gm)));
    // The list is asked for again, so the flag is checked on what the hub itself holds.
    EXPECT_TRUE(_hub->GetLoginMessageInfoList(UserMessageTypeEnum::Gm)[0]->IsRead);
    EXPECT_TRUE(_hub->GetLoginMessageInfoList(UserMessageTypeEnum::Ban).empty());
}

TEST_F(SessionTest, WithoutAnAnswerCommandsHandBackNone)
{
    // Commands still have to finish when nobody answers. Each Fetch returns, with nothing in it.
    _server.reset();
    EXPECT_FALSE(Fetch(_hub->SendVersionCheck()));
    EXPECT_FALSE(Fetch(_hub->SendLogin()));
    EXPECT_FALSE(Fetch(_hub->SendGetUserData()));
    EXPECT_FALSE(Fetch(_hub->SendGetServerTime()));
    EXPECT_FALSE(Fetch(_hub->SendGetServerTime(nullptr)));
}

TEST_F(SessionTest, TheServicesEndComesWithTheDesignData)
{
    Begin();
    EXPECT_FALSE(_hub->IsServiceEnd());
    // Pairs the server's setting with the status the hub should report. The last case goes back to
    // 0, so an end that was announced can be taken back.
    const struct
    {
        int Server;
        RefundPeriodStatus Status;
    } cases[] = {{1, RefundPeriodStatus::NotStartedServiceEnd}, {2, RefundPeriodStatus::Available},
        {3, RefundPeriodStatus::Finish}, {0, RefundPeriodStatus::NotStartedServiceIn}};
    for (const auto& [server, status] : cases)
    {
        PutServer("{\"ServiceEnd\": " + std::to_string(server) + "}");
        TakeRequests();
        Finish(_hub->SendSetProfileData(Renamed(_hub->User(), "Tarry")));
        // A single command is enough: its answer makes the client ask for the hash and then for
        // the changed design data, and the new status comes with them.
        EXPECT_EQ(TakeRequests(), "api/user/SetProfile MasterData/MasterHash MasterData/MasterData ");
        EXPECT_EQ(_hub->GetRefundPeriodStatus(), status);
    }
}

TEST_F(SessionTest, TheNextStartFetchesOnlyTheTableThatWasDamaged)
{
    // Stores this build's own number, so that the starts below count as starts of the same build.
    Config::Prefs().SetString(ConfigDefine::BuildNumber, Text(std::string(EnvSettingConstant::BuildNumber)));
    Register();
    Login();
    WaitForTables();
    // Starts the hub anew, loads the tables from the cache and returns those whose hashes differ
    // from the server's. The tables have to be loaded before they are compared, hence the wait in
    // between.
    const auto missing = [this]
    {
        StartHub();
        _hub->LoadMasterCache();
        WaitForTables();
        return MasterdataManager::Instance()->CheckUpdate(_game->Design().Hashes("en"));
    };
    EXPECT_TRUE(missing().empty());
    TakeRequests();
    Login();
    // With a complete cache the hash is all that is asked for; MasterData isn't fetched.
    EXPECT_EQ(TakeRequests(), "Account/Login MasterData/MasterHash ");

    const auto manager = MasterdataManager::Instance();
    const auto& table = *manager->GetLoaders()[7];
    const std::string path = manager->CachePath + "/" + table.CacheFileName + ".save";
    std::string file = *ReadWholeFile(path);
    // Flips one bit in the middle. The size stays the same, so the damage can be noticed only by
    // the content.
    file[file.size() / 2] ^= 1;
    ASSERT_TRUE(WriteFileSafely(path, file));
    const std::string name(table.Record.Name);
    const List<Text> damaged = missing();
    EXPECT_TRUE(damaged.size() == 1 && damaged[0] == name);
    Login();
    WaitForTables();
    EXPECT_TRUE(missing().empty()) << "it has come anew";
}

TEST_F(SessionTest, AJumpOfTheClockIsAnsweredByAskingTheServer)
{
    Register();
    Login();
    // With a setting of 60 minutes, 59 is tolerated and 61 is not, in either direction, and
    // nothing is asked without a login. A setting of 10 isn't taken at its word: 61 minutes pass,
    // while 1441, a day and a minute, do not.
    const struct
    {
        int Setting, Jump;
        bool IsLoggedIn, IsAsked;
    } cases[] = {{60, 59, true, false}, {60, 61, true, true}, {60, -61, true, true}, {60, 61, false, false},
        {10, 61, true, false}, {10, 1441, true, true}};
    for (const auto& [setting, jump, isLoggedIn, isAsked] : cases)
    {
        MasterdataAccessor::Instance().Set(MasterRows::FromJson(RecordOf<MstCommonSettingParamRecord>::Info,
            "[{\"id\": 30, \"setting_type\": 30, \"long_param1\": " + std::to_string(setting) + "}]"));
        CheckAppTime::EnableFunction = isLoggedIn;
        // Lets the check run with the new setting before the clock jumps, and throws away what was
        // requested until then. The clock isn't set back between cases, so each jump is measured
        // from where the last one ended.
        RunFrames(2);
        TakeRequests();
        Clock::SetNow(Clock::Now() + Span{jump * TicksPerMinute});
        RunFrames(2);
        while (WebApi::IsBusy())
            FrameLoop::RunFrame();
        EXPECT_EQ(TakeRequests(), isAsked ? "Account/GetServerTime " : "") << setting << " " << jump;
    }
}

TEST_F(SessionTest, AClockCheckThatTheTitleCutOffIsForgotten)
{
    Register();
    Login();
    const auto jump = [this]
    {
        CheckAppTime::EnableFunction = true;
        RunFrames(2);
        TakeRequests();
        Clock::SetNow(Clock::Now() + Span{2 * Day});
        RunFrames(2);
        // Stops at the title's message too, since the cut off request can leave WebApi busy and
        // the loop would then never end.
        while (WebApi::IsBusy() && _told.empty())
            FrameLoop::RunFrame();
        return TakeRequests();
    };
    PutServer(R"({"ResCode": -3})");
    EXPECT_EQ(jump(), "Account/GetServerTime ");
    EXPECT_TRUE(_told.starts_with("title"));

    PutServer("{}");
    // Does by hand what leaving for the title does. If the interrupted check still counted as
    // running, the second jump would send no request.
    CheckAppTime::EnableFunction = false; // as the title does
    WebApi::ForceBusyStatusClear();
    _told.clear();
    Login();
    EXPECT_EQ(jump(), "Account/GetServerTime ");
}

TEST_F(SessionTest, TheStoryOpensEvents)
{
    Begin();
    // A lock tells which conditions are unmet and carries a text for the player. An invalid
    // function has no such text.
    const auto lock = _hub->IsFunctionLock(MstEventTypeEnum::WallDefense);
    EXPECT_TRUE(lock && lock.Unmet.size() == 1 && !lock.Message.empty());
    EXPECT_TRUE(_hub->IsFunctionLock(MstLockFunctionEnum::Invalid).Message.empty());

    PutServer(R"({"Player": {"Quests": [{"QuestId": 1000051, "ClearCnt": 1}]}})");
    ComeBack();
    EXPECT_FALSE(_hub->IsFunctionLock(MstEventTypeEnum::WallDefense));
    EXPECT_TRUE(_hub->IsFunctionLock(MstEventTypeEnum::Escape)) << "that comes later";
    // The rules see the player through their own context and have to agree with the hub.
    EXPECT_FALSE(QueryContext().Player->IsFunctionLocked(MstEventTypeEnum::WallDefense));
}

TEST_F(SessionTest, WhatWasPutIntoATownLaterIsThereForWhoeverWasThereBefore)
{
    // The pit has the higher id but comes before the house on the way, so having reached the house
    // has to open the pit as well.
    constexpr int64_t house = 100205, pit = 100207; // the stop right before it
    const auto isOpen = [](int64_t place)
    { return bool(GetMapPlaceData(&Hub()->User(), 1002, place, MstQuestDifficultyEnum::Origin)); };
    Begin(R"({"Player": {"MapPlaces": [{"MapId": 1002, "Difficulty": 1, "PlaceId": 100204}],
        "Destinys": [{"DestinyId": 1000, "SelectRouteType": 2}, {"DestinyId": 1001, "SelectRouteType": 1}]}})");
    EXPECT_FALSE(isOpen(pit));
    EXPECT_TRUE(_hub->User().KingSigns.empty()) << "two answers are too few";

    // Names just what is new. The two earlier answers have to survive, or there wouldn't be three
    // to count: routes 2, 1 and 1, so route 1 wins by two to one.
    PutServer(R"({"Player": {"MapPlaces": [{"MapId": 1002, "Difficulty": 1, "PlaceId": 100205}],
        "Destinys": [{"DestinyId": 1002, "SelectRouteType": 1}]}})");
    ComeBack();
    EXPECT_TRUE(isOpen(house) && isOpen(pit));
    ASSERT_EQ(_hub->User().KingSigns.size(), 1u);
    EXPECT_TRUE(GetStyleData(&_hub->User(), 1101100)->KingSignCnt) << "two doors of three were blue: Gorm leads";
}

TEST_F(SessionTest, WhatATestGivesAPlayerIsGivenOnce)
{
    Register();
    // The setting stays in force for the second login as well. If it were applied again there, the
    // mission would fall back to sub id 1 and not stand at 2.
    PutServer(
        R"({"Player": {"Missions": [{"EventTypeEnum": 1, "MissionId": 92000100, "NowMissionSubId": 1, "Count": 120, "State": 1}]}})");
    const auto comeBack = [this]
    {
        Login();
        Fetch();
        return GetMissionData(&_hub->User(), 92000100);
    };
    const auto mission = comeBack();
    Finish(_hub->SendGetMissionReward({mission}));
    EXPECT_EQ(comeBack()->NowMissionSubId, mission->NowMissionSubId + 1) << "what was received stays so";
}

TEST_F(SessionTest, BoardsGoByTheDesignDataOfNow)
{
    Begin();
    // Asks once before the rows change, so the hub has read its table already and the new row
    // shows up only because it is read again.
    EXPECT_TRUE(_hub->GetPanelPointTable().GetPointRecords(77).empty());
    const auto& points = RecordOf<MstAbilityPanelPointRecord>::Info;
    const auto before = MasterdataAccessor::Instance().Rows(points);
    MasterdataAccessor::Instance().Set(MasterRows::FromJson(points, R"([{"id": 77, "lv": 1, "need_point": 3}])"));
    _hub->ChangeLanguage(LanguageType::English); // reads its tables anew
    EXPECT_EQ(_hub->GetPanelPointTable().GetPointRecords(77).size(), 1u);
    // The accessor is shared by all tests, so the former rows are put back.
    MasterdataAccessor::Instance().Set(before);

    TakeRequests();
    // No board and an empty list of upgrades: both commands finish without sending anything.
    Finish(_hub->SendAbilityPanelReset(0));
    Finish(_hub->SendAbilityPanelUpgrade({}));
    EXPECT_EQ(TakeRequests(), "") << "there is nothing to ask for";
}
