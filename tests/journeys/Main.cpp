// journey SCRIPT: plays the whole app, headless, by a script. Pictures go to the present folder.
#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Platform.hpp"
#include "engine/Program.hpp"
#include "server/game/GameServer.hpp"
#include "server/http/HttpServer.hpp"
#include "tests/driver/Journey.hpp"

#include <filesystem>
#include <iostream>
#include <mutex>

namespace
{

std::mutex Lock;
std::string Errors;

void Watch(Shared::Log::Level level, std::string_view area, std::string_view text)
{
    if (level != Shared::Log::Level::Error)
        return;
    const std::lock_guard guard(Lock);
    Errors.append("  ").append(area).append(": ").append(text).append("\n");
}

} // namespace

int main(int count, char** arguments)
{
    const auto script = count == 2 ? Shared::ReadWholeFile(arguments[1]) : std::nullopt;
    if (!script)
    {
        std::cerr << "journey SCRIPT\n";
        return 2;
    }
    const std::filesystem::path path = arguments[1];
    const std::string data = "data-" + path.stem().string(); // a new player each time
    std::filesystem::remove_all(data);
    Shared::Log::SetListener(&Watch);

    Journey journey(path.string(), *script);
    const std::string builtIn = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "data";
    Server::GameServer game({.StateFolder = data + "/server",
        .TablesFolder = builtIn + "/tables",
        .ContentFolder = builtIn + "/content/server",
        .AllowsFaults = true});
    std::mutex gameLock;
    const auto ask = [&](const std::string& path, const std::string& body)
    {
        const std::lock_guard guard(gameLock);
        return game.Run(path, body);
    };
    const auto answer = [&](const Server::HttpServer::Request& request) -> std::optional<Server::HttpServer::Answer>
    {
        journey.AddRequest(request.Path.substr(1));
        if (request.Method != "POST")
            return std::nullopt;
        const auto answer = ask(request.Path, request.Body);
        return Server::HttpServer::Answer{
            .Body = answer.Body, .Status = answer.Status, .ContentType = answer.ContentType};
    };
    Server::HttpServer server({.OnRequest = answer, .Folder = builtIn + "/assets"});
    journey.DamageFile = [&server](const std::string& path)
    { server.SetFault({.What = Server::HttpServer::Fault::Kind::BrokenBody, .Times = 1, .Path = "/" + path}); };
    journey.SetServer = [&ask](const std::string& fault) { return ask("Test/Fault", fault).Status == 200; };
    setenv("HOVRA_GAME_SERVER", server.Uri().c_str(), 1);
    Engine::AddressOpener = [&journey, root = server.Uri()](const std::string& address)
    { journey.AddRequest("page " + address.substr(address.starts_with(root) ? root.size() : 0)); };
    const auto step = [&journey, &path]
    {
        journey.Update();
        const std::lock_guard guard(Lock);
        if (!Errors.empty() && journey.Fault().empty())
            journey.Fail("unexpected errors in the log:\n" + Errors);
        if (!journey.IsOver())
            return;
        if (!journey.Fault().empty())
            Engine::Program::SaveFrame(path.stem().string() + "-failed.png");
        Engine::FrameLoop::Quit();
    };
    Engine::FrameLoop::AddStep(Engine::FrameLoop::Phase::End, {&journey, step});
    const int result = Engine::Program::Run({.IsHeadless = true, .DataFolder = data});
    if (!journey.IsOver())
        journey.Fail("the game ended");
    std::cerr << journey.Fault();
    return journey.Fault().empty() ? result : 1;
}
