// The local game server: hovra-server [--port N] [--state FOLDER] [--faults]
#include "base/FolderLock.hpp"
#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "server/game/GameServer.hpp"
#include "server/http/HttpServer.hpp"

#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <optional>

namespace
{

std::string StateFolder()
{
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    return (data && *data ? std::string(data) : std::string(home ? home : ".") + "/.local/share") + "/hovra/server";
}

// One server at a time keeps a folder. Another one names the first to whoever started it, and stands by: when the first
// ends it goes on in its place, under the address that it has told. None when it isn't needed any more.
std::optional<std::string> StandBy(Shared::FolderLock& lock, const std::string& addressFile, const sigset_t& ends)
{
    std::string told;
    const timespec tick{.tv_sec = 0, .tv_nsec = 100'000'000};
    while (!lock.Take())
    {
        if (told.empty())
            std::cout << (told = Shared::ReadWholeFile(addressFile).value_or("")) << std::flush;
        if (sigtimedwait(&ends, nullptr, &tick) > 0)
            return std::nullopt;
    }
    std::error_code ignored; // the new address can't be written either, then
    std::filesystem::remove(addressFile, ignored);
    return told;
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
    sigaddset(&ends, SIGHUP);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);
    try
    {
        const std::string addressFile = setting.StateFolder + "/address";
        Shared::FolderLock lock(setting.StateFolder);
        const auto told = StandBy(lock, addressFile, ends);
        if (!told)
            return 0;
        if (!told->empty())
            port = std::atoi(told->c_str() + told->rfind(':') + 1);
        Shared::ClearUnfinishedFiles(setting.StateFolder);
        Server::GameServer game(setting);
        const auto answer = [&game](
                                const Server::HttpServer::Request& request) -> std::optional<Server::HttpServer::Answer>
        {
            if (!Server::GameServer::IsForGame(request))
                return std::nullopt;
            return game.Run(request.Path, request.Body, request.Headers);
        };
        const Server::HttpServer server({.OnRequest = answer, .Folder = data + "/assets", .Port = port});
        const std::string address = server.Uri() + "\n";
        if (!Shared::WriteFileSafely(addressFile, address))
            throw std::runtime_error("can't write into " + setting.StateFolder);
        if (told->empty())
            std::cout << address << std::flush; // whoever started it reads where it is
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
