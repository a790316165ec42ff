/*
 * Sends calls through WebApi to the game server's code behind a real local socket and checks what
 * the player and the caller get to see. Post queues a call, Finish runs frames until the client is
 * idle or has gone to the title, and whatever happened on the way is added to _told in order. A
 * test can therefore compare one short text such as "lost 1 ": a lost connection, then an answer
 * with code 1. Enter must come first for calls that need a session, since it registers, logs in
 * and stores the session.
 */
#include "core/ErrorManager.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Platform.hpp"
#include "net/api/ApiHooks.hpp"
#include "net/api/WebApi.hpp"
#include "net/Http2Manager.hpp"
#include "net/NetworkManager.hpp"
#include "net/protocol/SecureId.hpp"
#include "records/master/common.hpp"
#include "records/master/text.hpp"
#include "records/protocol/account.hpp"
#include "records/protocol/gear.hpp"
#include "records/protocol/player.hpp"
#include "records/user/item_model.hpp"
#include "server/game/GameServer.hpp"
#include "server/http/HttpServer.hpp"
#include "tests/KeptPort.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"

#include <mutex>

using namespace App;
using Server::HttpServer;

namespace
{

// Gives the calls' routines an owner that a test can stop without touching the API object or the
// callbacks.
class Caller final : public Component
{
};

// The client's front against the local game server, over a socket.
class WebApiTest : public testing::Test, public Tracked
{
public:
    void SetUp() override
    {
        Clock::Start(true);
        Folders::Start(_folder);
        auto* object = new SceneObject("Boot");
        object->Add<ErrorManager>()->SetCallback({this, &WebApiTest::Decide});
        object->Add<Http2Manager>()->Initialize({.RetryCount = 0});
        _caller = object->Add<Caller>();
        NetworkManager::SetServerUri(_server->Uri());
        ApiHooks::OpenDialog = {this, [this](std::string, std::string message)
            {
                _told += "[" + message + "] ";
                // The next fault is set while the dialog is being opened, before the call is sent
                // again. The exchange empties the text, so it happens once.
                if (!_faultAfterDialog.empty())
                    MakeFault(std::exchange(_faultAfterDialog, {}));
                return Routine();
            }};
        ApiHooks::ReturnToTitle = {this, [this](std::string) { _told += "title "; }};
        // Code -7 opens a dialog, -3 opens one and then leads to the title, and -100 has a message
        // but neither flag.
        MasterdataAccessor::Instance().Set(MasterRows::FromJson(RecordOf<MstResCodeMessageRecord>::Info,
            R"([{"id": 1, "res_code": -7, "auto_dialog_flag": 1, "ja": "locked"},
                {"id": 2, "res_code": -100, "ja": "closed"},
                {"id": 3, "res_code": -3, "auto_dialog_flag": 1, "auto_title_flag": 1, "ja": "session"}])"));
    }
    void TearDown() override
    {
        Scene::Clear();
        // The busy state and the ids are static and would otherwise reach into the next test.
        WebApi::ForceBusyStatusClear();
        NetworkManager::ClearIds();
        NetworkManager::SessionId = {};
        NetworkManager::UserId = 0;
    }

    std::optional<HttpServer::Answer> Answer(const HttpServer::Request& request)
    {
        // The same lock guards MakeFault, so a fault isn't set in the middle of a call to the
        // game.
        const std::lock_guard guard(_lock);
        // Bodies are kept as they came, so that repeated sendings can be compared byte by byte.
        _bodies.push_back(request.Body);
        return _game.Run(request.Path, request.Body);
    }
    Routine Decide(ErrorManager::Controller controller)
    {
        _told += "lost ";
        if (_isRetry)
        {
            // The server must listen again before the retry, or the call would be lost once more.
            Listen();
            controller.RetryAll();
        }
        else
            controller.AbortAll();
        co_return;
    }
    void Listen()
    {
        // Does nothing while a server is running; otherwise a new one takes the same port and
        // handler, with the game's state unchanged.
        if (!_server)
            _server.emplace(HttpServer::Setting{.OnRequest = _answer, .Port = _port.Number});
    }

    template <class Request>
    void Post(Request request)
    {
        _caller->Run(_api.Post(std::move(request),
            {this, [this](Ref<ResponseOf<Request>> answer)
                {
                    _told += std::to_string(answer->ResCode) + " ";
                    _answerRecord = answer;
                }}));
    }
    std::string Finish()
    {
        // On the way to the title the client stays busy, so waiting for idleness alone would not
        // end.
        while (WebApi::IsBusy() && _told.find("title") == _told.npos)
            FrameLoop::RunFrame();
        // Handing the text over also empties it, so each Finish tells just what came after the one
        // before.
        return std::exchange(_told, {});
    }
    template <class T>
    Ref<T> Last() const
    {
        // The cast isn't checked: T must be the type of the answer that arrived last.
        return Ref<T>(std::static_pointer_cast<T>(_answerRecord));
    }
    void Enter()
    {
        ProtocolRegisterUserV2Request registration;
        // The request is passed by value, so the same object can be sent again with the
        // confirmation filled in.
        Post(registration);
        EXPECT_EQ(Finish(), "1 ");
        registration.Confirm = Last<ProtocolRegisterUserV2Response>()->Confirm;
        Post(registration);
        // The text is dropped here, which keeps the second registration out of the login's result.
        Finish();
        const auto account = Last<ProtocolRegisterUserV2Response>();
        ProtocolCmdLoginRequest login;
        login.AccountId = account->AccountId;
        login.Uuid = account->Uuid;
        login.SecureId = ComputeSecureId(account->AccountId);
        Post(login);
        EXPECT_EQ(Finish(), "1 ");
        // Later calls need both values; without them the server would not know the session.
        NetworkManager::UserId = Last<ProtocolCmdLoginResponse>()->UserId;
        NetworkManager::SessionId = Last<ProtocolCmdLoginResponse>()->SessionId;
    }
    static ProtocolLockRequest LockOf(int weapon)
    {
        ProtocolLockRequest request;
        request.Lock = true;
        request.LockItems = {MakeRef<ItemModel>()};
        request.LockItems[0]->ItemType = MstItemTypeEnum::Weapon;
        request.LockItems[0]->SubParamDic[EnumSubParamType::WeaponIdx] = std::to_string(weapon);
        return request;
    }
    void MakeFault(const std::string& json)
    {
        const std::lock_guard guard(_lock);
        // The fault goes straight to the game, past the socket, so it adds nothing to _bodies and
        // uses up no token.
        _game.Run("Test/Fault", json);
    }

    const OwnFolder _folder;
    // Built from _folder, which therefore has to be declared earlier. Faults have to be allowed
    // for MakeFault to work.
    Server::GameServer _game{Server::GameServer::Setting{.StateFolder = _folder + "/server",
        .TablesFolder = Folders::BuiltIn() + "/tables",
        .ContentFolder = "content/server",
        .AllowsFaults = true}};
    const HttpServer::Handler _answer = [this](const HttpServer::Request& request) { return Answer(request); };
    const KeptPort _port;
    std::optional<HttpServer> _server{std::in_place, HttpServer::Setting{.OnRequest = _answer, .Port = _port.Number}};
    std::mutex _lock;
    std::vector<std::string> _bodies;
    Handle<Caller> _caller;
    WebApi _api;
    // Holds an answer of whatever type came last; Last turns it back into that type.
    std::shared_ptr<void> _answerRecord;
    bool _isRetry = true;
    std::string _told, _faultAfterDialog;
};

} // namespace

TEST_F(WebApiTest, CallsGoOutOneByOneWithTheTokenOfTheLastAnswer)
{
    Enter();
    _bodies.clear();
    // No frame runs between the three, so they wait together in the queue.
    Post(LockOf(1));
    Post(LockOf(2));
    Post(LockOf(3));
    EXPECT_TRUE(WebApi::IsBusy());
    EXPECT_EQ(Finish(), "1 1 1 ") << "the server refuses a call without the last token";
    EXPECT_EQ(_bodies.size(), 3u);
}

TEST_F(WebApiTest, ThePlayerSendsTheSameBytesAgain)
{
    Enter();
    _bodies.clear();
    _server.reset();
    Post(LockOf(1));
    // The first sending found no server, so this call left one body in _bodies.
    EXPECT_EQ(Finish(), "lost 1 ");

    MakeFault(R"({"ResCode": -7, "Times": 2})");
    Post(LockOf(2));
    EXPECT_EQ(Finish(), "[locked (-7)] [locked (-7)] 1 ");
    // One body from the call before and three from this one, which was refused twice: places 1 to
    // 3 must be equal, token included.
    ASSERT_EQ(_bodies.size(), 4u);
    EXPECT_EQ(_bodies[1], _bodies[2]);
    EXPECT_EQ(_bodies[1], _bodies[3]);
}

TEST_F(WebApiTest, NobodyHearsOfAnAnswerThatCannotBeRead)
{
    Enter();
    // The game carries out the call, but its answer arrives unreadable, so no callback runs and
    // the client misses the new token.
    _server->SetFault({.What = HttpServer::Fault::Kind::BrokenBody, .Times = 1});
    Post(LockOf(1));
    EXPECT_EQ(Finish(), "");
    Post(LockOf(2));
    EXPECT_EQ(Finish(), "[session (-3)] title ") << "the next token was in it";
}

TEST_F(WebApiTest, WhoGivesUpIsNotInTheWayOfTheNext)
{
    Enter();
    _server.reset();
    // Giving up ends the call without an answer, hence "lost " and no code after it.
    _isRetry = false;
    Post(LockOf(1));
    EXPECT_EQ(Finish(), "lost ");
    Listen();
    Post(LockOf(1));
    EXPECT_EQ(Finish(), "1 ");
}

TEST_F(WebApiTest, AnAnswerCountsAlsoWhenWhoeverAskedIsGone)
{
    Enter();
    Post(LockOf(1));
    // Stops the routine that was started by the call. The callback belongs to the fixture, so it
    // still reports the answer.
    _caller->StopRoutines();
    EXPECT_EQ(Finish(), "1 ");
    Post(LockOf(2));
    EXPECT_EQ(Finish(), "1 ") << "the token of the first answer is missing";
}

TEST_F(WebApiTest, AnErrorWhileAnAnswerIsJudgedIsNotInTheWayOfTheNext)
{
    Enter();
    ExpectErrors();
    // The hook throws while the answer is being handled; the busy state has to be released all the
    // same.
    ApiHooks::IsNeedUpdateMasterData = {Always, [](Text) -> bool { throw std::runtime_error("judged badly"); }};
    Post(LockOf(1));
    Finish();
    // Taken out before the next call, which would otherwise fail in the same way.
    ApiHooks::IsNeedUpdateMasterData = {};
    EXPECT_FALSE(WebApi::IsBusy());
    Post(LockOf(2));
    EXPECT_EQ(Finish(), "1 ");
    EXPECT_NE(TakeErrors().find("judged badly"), std::string::npos);
}

TEST_F(WebApiTest, TheGameCanBeClosed)
{
    Enter();
    MakeFault(R"({"ResCode": -7, "Times": 1})");
    _faultAfterDialog = R"({"Maintenance": true, "Times": 1})";
    Post(LockOf(1));
    const std::string told = Finish();
    // The maintenance message itself isn't fixed here, just that a second dialog follows and then
    // the title.
    EXPECT_TRUE(told.starts_with("[locked (-7)] [") && told.ends_with("title ")) << told;
    EXPECT_TRUE(_api.LatestMaintenanceFlag);
    EXPECT_TRUE(WebApi::IsBusy()) << "the title clears this";
    WebApi::ForceBusyStatusClear();
    Post(LockOf(1));
    EXPECT_EQ(Finish(), "1 ");

    // A foreign session is answered with -3, whose row asks for both dialog and title.
    NetworkManager::SessionId = "another one";
    Post(LockOf(1));
    EXPECT_EQ(Finish(), "[session (-3)] title ");
}

TEST_F(WebApiTest, NewDesignDataComeBeforeTheAnswer)
{
    ApiHooks::MasterVersion = {Always, [] { return Text("0"); }};
    // True until the update has been noted in _told, so the update is asked for once.
    ApiHooks::IsNeedUpdateMasterData = {this, [this](Text) { return _told.find("update") == _told.npos; }};
    ApiHooks::UpdateMaster = {this, [this](Text)
        {
            _told += "update ";
            // The first call is still open at this point, so the request for the hashes goes
            // beside the queue instead of waiting in it.
            return _api.PostParallel(ProtocolCmdMasterHashRequest(),
                {this, [this](Ref<ProtocolCmdMasterHashResponse> answer)
                    { _told += std::to_string(answer->MasterHashList.size()) + " "; }});
        }};
    ProtocolRegisterUserV2Request registration;
    Post(registration);
    // The order is the point: the update and its 472 hashes come first, and only then does the
    // caller hear of its own answer.
    EXPECT_EQ(Finish(), "update 472 1 ");
    ApiHooks::MasterVersion = {};
    ApiHooks::IsNeedUpdateMasterData = {};
}
