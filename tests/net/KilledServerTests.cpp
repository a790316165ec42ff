/*
 * Registers many players with a server running as a separate process, and kills that process
 * during some of the calls. Register sends a call, runs frames until the client is no longer busy,
 * and may kill the server on the way; Revive brings it back on the same port with the same state
 * folder. At the end the friend codes received and the account files on disk are counted, so both
 * a lost registration and one carried out twice would show.
 */
#include "engine/FrameLoop.hpp"
#include "engine/Platform.hpp"
#include "net/api/WebApi.hpp"
#include "net/Http2Manager.hpp"
#include "net/NetworkManager.hpp"
#include "records/protocol/account.hpp"
#include "tests/ErrorAnswers.hpp"
#include "tests/KeptPort.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"

#include <csignal>
#include <cstdio>
#include <filesystem>
#include <random>
#include <set>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace App;

namespace
{

// Empty on purpose: a component is needed to run the routines of the calls.
class Caller final : public Component
{
};

// The local server as a program of its own, which is killed again and again while the client keeps asking.
class KilledServerTest : public testing::Test, public Tracked
{
public:
    void SetUp() override
    {
        Clock::Start(true);
        Folders::Start(_folder);
        auto* object = new SceneObject("Boot");
        object->Add<ErrorManager>();
        _errors.Begin();
        // Lost calls are to be retried, and Mend is given the means to start a dead server again.
        _errors.IsRetry = true;
        _errors.Mend = [this] { Revive(); };
        object->Add<Http2Manager>()->Initialize({.RetryCount = 0});
        _caller = object->Add<Caller>();
        // The server has to run first, because its output supplies the address set in the next
        // step.
        StartServer();
        NetworkManager::SetServerUri(_address);
    }
    void TearDown() override
    {
        Scene::Clear();
        KillServer();
        WebApi::ForceBusyStatusClear();
        NetworkManager::ClearIds();
    }

    void StartServer()
    {
        // The server program is looked for beside the running test program, so both must lie in
        // one folder.
        const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "hovra-server";
        const std::string state = _folder + "/server";
        const std::string port = std::to_string(_port.Number);
        // The list must end with a null pointer, and the strings behind the pointers have to live
        // until the spawn.
        const char* arguments[] = {program.c_str(), "--state", state.c_str(), "--port", port.c_str(), nullptr};
        int pipe[2];
        ASSERT_EQ(::pipe(pipe), 0);
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        // The child's standard output becomes the writing end of the pipe; the reading end is of
        // use to the parent alone.
        posix_spawn_file_actions_adddup2(&actions, pipe[1], 1);
        posix_spawn_file_actions_addclose(&actions, pipe[0]);
        ASSERT_EQ(
            posix_spawn(&_server, program.c_str(), &actions, nullptr, const_cast<char* const*>(arguments), environ), 0);
        posix_spawn_file_actions_destroy(&actions);
        ::close(pipe[1]);
        _address.clear();
        // Reading blocks until the server has printed its first line, which is its address, so
        // this also waits for the start. A server that ends early closes the pipe, and the loop
        // stops with what it has.
        for (char letter = 0; read(pipe[0], &letter, 1) == 1 && letter != '\n';)
            _address += letter;
        ::close(pipe[0]);
    }
    void KillServer()
    {
        if (!_server)
            return; // 0 would kill this program and whoever started it
        kill(_server, SIGKILL);
        // Waiting collects the dead process and makes sure that it is gone before another one
        // takes its port and state.
        waitpid(_server, nullptr, 0);
        _server = 0;
    }
    void Revive()
    {
        if (!_server)
            StartServer();
    }
    Ref<ProtocolRegisterUserV2Response> Register(Text confirm, int framesToLive)
    {
        ProtocolRegisterUserV2Request request;
        request.Confirm = std::move(confirm);
        // The callback writes into this local, so the loop below must run until the call is over.
        // Without an answer it stays null, which the test asserts against.
        Ref<ProtocolRegisterUserV2Response> answer;
        _caller->Run(
            _api.Post(request, {this, [&answer](Ref<ProtocolRegisterUserV2Response> response) { answer = response; }}));
        for (int frame = 0; WebApi::IsBusy(); ++frame)
        {
            // Frames count from 0, so 0 kills before the first frame and -1 lets the server live.
            if (frame == framesToLive)
                KillServer();
            FrameLoop::RunFrame();
        }
        Revive();
        return answer;
    }

    const OwnFolder _folder;
    const KeptPort _port;
    std::string _address;
    pid_t _server = 0; // none while it is dead
    ErrorAnswers _errors;
    Handle<Caller> _caller;
    WebApi _api;
};

} // namespace

TEST_F(KilledServerTest, NothingIsLostAndNothingCountsTwice)
{
    constexpr int players = 120, kills = 30;
    std::mt19937 random(7);
    std::set<int64_t> friendCodes;
    for (int i = 0; i < players; ++i)
    {
        // 120 / 30 is 4, so players 0, 4, 8 and so on meet a kill after 0 to 2 frames, possibly in
        // both of their calls. The fixed seed keeps the numbers the same in each run.
        const int framesToLive = i % (players / kills) ? -1 : int(random() % 3);
        // The first call brings a confirmation, and the second sends it back to receive the
        // account. A repeated second call must lead to the same account.
        const auto confirm = Register({}, framesToLive);
        ASSERT_TRUE(confirm);
        const auto account = Register(confirm->Confirm, framesToLive);
        ASSERT_TRUE(account);
        ASSERT_EQ(account->ResCode, 1);
        friendCodes.insert(account->FriendCode);
    }
    EXPECT_EQ(friendCodes.size(), size_t(players));
    int accounts = 0;
    // Each account is one .player file; more files than players would mean that a retry had
    // created a second one.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(_folder + "/server"))
        accounts += entry.path().extension() == ".player";
    EXPECT_EQ(accounts, players);
}
