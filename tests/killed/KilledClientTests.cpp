/*
 * Starts the journey program as a child again and again against one server in this process, kills
 * it in the middle of a request, and checks that a last, undisturbed run succeeds and leaves a
 * single account. The server's state and the client's folder both outlast each kill.
 */
#include "engine/Platform.hpp"
#include "server/game/GameServer.hpp"
#include "server/http/HttpServer.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"

#include <csignal>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <random>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace
{

// The whole app as a program of its own, which dies when the server hears from it for the n-th time.
class KilledClientTest : public testing::Test
{
protected:
    void SetUp() override
    {
        std::ofstream(_script) << "tap-towards Home StartButton SkipButton Ok Yes\n";
        _game.Run("Test/Fault", R"({"HeroName": "Tarry"})"); // taps alone don't lead through the prologue
    }

    std::optional<Server::HttpServer::Answer> Answer(const Server::HttpServer::Request& request)
    {
        if (request.Method != "POST")
            return std::nullopt;
        const std::lock_guard guard(_lock);
        const auto answer = _game.Run(request.Path, request.Body); // the server has it, the client never hears of it
        // With 2, the first POST leaves 1 and the second kills. At 0 the count stays put, so a run
        // to the end is spared and no process is killed twice.
        if (_requestsToLive && !--_requestsToLive)
            kill(_client, SIGKILL);
        return answer;
    }
    int Play(int requestsToLive) // 0: to the end; the program's result
    {
        const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "journey";
        const std::string uri = _server.Uri(), data = _folder + "/client";
        // Given a server and a folder, the journey program plays as a guest and doesn't empty the
        // folder first, so each start finds what the killed one left.
        const char* arguments[] = {program.c_str(), _script.c_str(), uri.c_str(), data.c_str(), nullptr};
        {
            // Held until the child's id is written; otherwise its requests could reach Answer
            // while _client is still the old one.
            const std::lock_guard guard(_lock);
            _requestsToLive = requestsToLive;
            EXPECT_EQ(
                posix_spawn(&_client, program.c_str(), nullptr, nullptr, const_cast<char* const*>(arguments), environ),
                0);
        }
        int status = -1;
        waitpid(_client, &status, 0);
        // This is the raw status from waitpid: 0 only for a normal exit with code 0, and not 0
        // after a kill.
        return status;
    }

    const OwnFolder _folder;
    const std::string _script = _folder + "/home.txt";
    std::mutex _lock;
    pid_t _client = 0;
    int _requestsToLive = 0;
    Server::GameServer _game{Server::GameServer::Setting{.StateFolder = _folder + "/server",
        .TablesFolder = Engine::Folders::BuiltIn() + "/tables",
        .ContentFolder = "content/server",
        .AllowsFaults = true}};
    Server::HttpServer _server{
        Server::HttpServer::Setting{.OnRequest = [this](const auto& request) { return Answer(request); },
            .Folder = Engine::Folders::BuiltIn() + "/assets"}};
};

} // namespace

TEST_F(KilledClientTest, TheNextStartComesHomeWithOneAccount)
{
    // The fixed seed gives the same kills in each run, at the 2nd to the 7th POST.
    std::mt19937 random(11);
    for (int kills = 10; kills > 0; --kills)
        Play(2 + int(random() % 6));
    EXPECT_EQ(Play(0), 0);
    // A client that forgot its account when it was killed would have signed up again and left a
    // second .player file.
    int accounts = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(_folder + "/server"))
        accounts += entry.path().extension() == ".player";
    EXPECT_EQ(accounts, 1);
}
