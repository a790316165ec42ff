// The local game server: hovra-server [--port N] [--state FOLDER] [--faults]
#include "base/Log.hpp"
#include "server/game/GameServer.hpp"
#include "server/http/HttpServer.hpp"

#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <iostream>

namespace
{

std::string StateFolder()
{
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    return (data && *data ? std::string(data) : std::string(home ? home : ".") + "/.local/share") + "/hovra/server";
}

} // namespace

int main(int count, char** arguments)
{
    const std::string data = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "data";
    Server::GameServer::Setting setting{
        .StateFolder = StateFolder(), .TablesFolder = data + "/tables", .ContentFolder = data + "/content/server"};
    int port = 0;
    for (int i = 1; i < count; ++i)
    {
        const std::string_view name = arguments[i];
        if (name == "--faults")
            setting.AllowsFaults = true;
        else if (name == "--port" && i + 1 < count)
            port = std::atoi(arguments[++i]);
        else if (name == "--state" && i + 1 < count)
            setting.StateFolder = arguments[++i];
        else
        {
            std::cerr << "hovra-server [--port N] [--state FOLDER] [--faults]\n";
            return 2;
        }
    }

    sigset_t ends; // before the server's thread begins, which inherits it
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);
    try
    {
        Server::GameServer game(setting);
        const auto answer = [&game](
                                const Server::HttpServer::Request& request) -> std::optional<Server::HttpServer::Answer>
        {
            if (request.Method != "POST")
                return std::nullopt;
            return game.Run(request.Path, request.Body);
        };
        const Server::HttpServer server({.OnRequest = answer, .Folder = data + "/assets", .Port = port});
        std::cout << server.Uri() << std::endl; // whoever started it reads where it is
        int signal = 0;
        sigwait(&ends, &signal);
        return 0;
    }
    catch (const std::exception& error)
    {
        Shared::Log::Error("server", error.what());
        return 1;
    }
}
