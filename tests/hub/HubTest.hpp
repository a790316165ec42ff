#pragma once
#include "base/Codec.hpp"
#include "base/SafeFile.hpp"
#include "core/time/TimeUtil.hpp"
#include "engine/Clock.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Platform.hpp"
#include "hub/DataManager.hpp"
#include "net/api/ApiHooks.hpp"
#include "net/api/ResCode.hpp"
#include "net/Http2Manager.hpp"
#include "net/NetworkManager.hpp"
#include "server/game/GameServer.hpp"
#include "server/http/HttpServer.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/ErrorAnswers.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/ServerClock.hpp"

#include <filesystem>
#include <mutex>

namespace App
{

// The hub without any screen, with the local game server behind a socket.
class HubTest : public testing::Test, public Tracked
{
protected:
    void SetUp() override
    {
        Clock::Start(true);
        Clock::SetNow(UsualDay());
        Folders::Start(_folder);
        AppPrefs::AppLog().Reload(_folder + "/Ap000"); // the device has never seen the game
        auto* object = new SceneObject("Managers");
        object->Add<ErrorManager>();
        _errors.Begin();
        object->Add<Http2Manager>()->Initialize({.RetryCount = 0});
        StartHub();
        ApiHooks::ReturnToTitle = {this, [this](std::string message) { _told += "title " + message; }};
        NetworkManager::SetServerUri(_server->Uri());
    }
    void TearDown() override
    {
        CheckAppTime::EnableFunction = false;
        Scene::Clear();
        WebApi::ForceBusyStatusClear();
        ForgetPlayer();
        TimeUtil::ServerTimeDiff = {};
        MasterdataAccessor::Instance().Set(MasterRows::FromJson(RecordOf<MstCommonSettingParamRecord>::Info, "[]"));
    }
    void StartHub() // anew, on what the last one has left on the device
    {
        if (_hub)
        {
            _hub->GetSceneObject()->Destroy();
            FrameLoop::RunFrame();
        }
        auto* object = new SceneObject("Hub");
        object->Add<MasterdataManager>();
        _hub = object->Add<DataManager>();
    }
    static void WaitForTables()
    {
        while (MasterdataManager::Instance()->IsBusy())
            FrameLoop::RunFrame();
    }

    void Finish(Routine command)
    {
        _hub->Run(std::move(command));
        do
            FrameLoop::RunFrame();
        while (WebApi::IsBusy() && _told.empty()); // the way to the title ends no command
        FrameLoop::RunFrame(); // whoever waited for the call goes on
    }
    // What the command hands back; none when there was no answer.
    template <class T>
    T Fetch(Reply<T> command)
    {
        const Answer<T> answer;
        Finish(Await(std::move(command), answer));
        return *answer;
    }
    template <class T>
    Routine Await(Reply<T> command, Answer<T> answer)
    {
        *answer = co_await std::move(command);
    }
    Ref<ProtocolRegisterUserV2Response> Register(Text confirm) { return Fetch(_hub->RegisterUserV2(confirm)); }
    void Register()
    {
        const auto account = Register(Register(Text())->Confirm);
        NetworkManager::SaveIds(account->AccountId, account->Uuid, account->TransferId, account->FriendCode);
    }
    Ref<ProtocolCmdLoginResponse> Login() { return Fetch(_hub->SendLogin()); }
    bool Fetch() { return Fetch(_hub->SendGetUserData()); }
    // Somebody new, whom the server gives what PutServer takes.
    void Begin(const std::string& fault = {})
    {
        _hub->ClearWorkData();
        ForgetPlayer();
        if (!fault.empty())
            PutServer(fault); // first: nobody's Breath may be full only later
        Register();
        ComeBack();
    }
    void ComeBack() // the same player
    {
        EXPECT_TRUE(IsSuccess(Login()));
        WaitForTables();
        EXPECT_TRUE(Fetch());
    }
    // Several players on one server: who is here now, to be come back as.
    struct Player
    {
        Text AccountId, Uuid, TransferId;
        int64_t FriendCode = 0, UserId = 0;
    };
    static Player WhoPlays()
    {
        return {NetworkManager::AccountId, NetworkManager::Uuid, NetworkManager::TransferId, NetworkManager::FriendCode,
            NetworkManager::UserId};
    }
    void ComeBack(const Player& player)
    {
        _hub->ClearWorkData();
        NetworkManager::SaveIds(player.AccountId, player.Uuid, player.TransferId, player.FriendCode);
        ComeBack();
    }
    static void ForgetPlayer()
    {
        NetworkManager::ClearIds();
        NetworkManager::SessionId = {};
        NetworkManager::UserId = 0;
    }
    void PutServer(const std::string& fault)
    {
        const std::lock_guard guard(_lock);
        EXPECT_EQ(_game->Run("Test/Fault", fault).Status, 200);
    }
    std::optional<Server::HttpServer::Answer> Serve(const Server::HttpServer::Request& request)
    {
        const std::lock_guard guard(_lock);
        _requests += request.Path.substr(1) + " ";
        _lastAnswer = _game->Run(request.Path, request.Body);
        return _lastAnswer;
    }
    std::unique_ptr<Server::GameServer> StartGame() const // on what its last run has left on the disk
    {
        return std::make_unique<Server::GameServer>(Server::GameServer::Setting{.StateFolder = _folder + "/server",
            .TablesFolder = _tables,
            .ContentFolder = _content,
            .AllowsFaults = true,
            .ClockOffset = _toUsualDay});
    }
    // Both sides know these rows in place of the game's own.
    template <class... Row>
    void PutTables(std::vector<Row>... tables)
    {
        if (const std::string own = _folder + "/tables"; _tables != own)
            std::filesystem::copy(std::exchange(_tables, own), own, std::filesystem::copy_options::recursive);
        (PutTable(std::move(tables)), ...);
        const std::lock_guard guard(_lock);
        _game = nullptr;
        _game = StartGame();
    }
    template <class Row>
    void PutTable(std::vector<Row> rows)
    {
        const std::string_view record = RecordOf<Row>::Info.Name; // "MstRescueRecord" lies in "MstRescue"
        const std::string name(record.substr(0, record.size() - std::string_view("Record").size()));
        EXPECT_TRUE(WriteFileSafely(_tables + "/en/" + name + ".pack", Compress(Pack(Records(rows)))));
        ::Put(MasterdataAccessor::Instance(), std::move(rows));
    }
    std::string MakeContent() const // a new player of these tests has Pearls to spend
    {
        const std::string folder = _folder + "/content", file = folder + "/new_player.json";
        std::filesystem::create_directories(folder);
        std::filesystem::copy("content/server", folder, std::filesystem::copy_options::recursive);
        std::string player = ReadWholeFile(file).value();
        player.insert(player.find('{') + 1, R"("FreeGem": 300, )");
        EXPECT_TRUE(WriteFileSafely(file, player));
        return folder;
    }
    std::string TakeRequests()
    {
        const std::lock_guard guard(_lock);
        return std::exchange(_requests, {});
    }

    const OwnFolder _folder;
    const Span _toUsualDay = OffsetTo(UsualDay()); // for the server; the device is there, too
    const std::string _content = MakeContent();
    std::string _tables = Folders::BuiltIn() + "/tables";
    std::mutex _lock;
    std::string _requests; // the paths that reached the server
    Server::HttpServer::Answer _lastAnswer;
    std::unique_ptr<Server::GameServer> _game = StartGame();
    std::optional<Server::HttpServer> _server{std::in_place,
        Server::HttpServer::Setting{.OnRequest = [this](const auto& request) { return Serve(request); }}};
    ErrorAnswers _errors;
    Handle<DataManager> _hub;
    std::string _told;
};

} // namespace App
