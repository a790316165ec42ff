// journey SCRIPT [SERVER FOLDER] [--size WxH] [--language ja]: plays the whole app, headless, by a script. Pictures go
// to the present folder. With - as the script it takes the steps from the standard input, one at a time.
#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Platform.hpp"
#include "engine/Program.hpp"
#include "engine/Scene.hpp"
#include "engine/TextLanguage.hpp"
#include "server/game/GameServer.hpp"
#include "server/http/HttpServer.hpp"
#include "stage/Fight.hpp"
#include "tests/driver/Journey.hpp"
#include "tests/ServerClock.hpp"
#include "ui/UiHooks.hpp"

#include <algorithm>
#include <filesystem>
#include <iostream>
#include <mutex>
#include <random>
#include <unistd.h>

std::string NameEmptyHooks(); // generated: the questions between the game's folders that nobody answers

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

std::string TakeErrors()
{
    const std::lock_guard guard(Lock); // not for longer: a picture of the failure may log more
    return std::exchange(Errors, {});
}

// The usual day, on which the server's clock also goes on when the game begins anew.
Shared::Span OffsetOfJourney()
{
    constexpr const char* name = "HOVRA_JOURNEY_CLOCK";
    setenv(name, std::to_string(OffsetTo(UsualDay()).Ticks).c_str(), 0);
    return {std::atoll(std::getenv(name))};
}

// A game server for one journey, which hears what reaches it.
class Host
{
public:
    Host(Journey& journey, const std::string& builtIn, const std::string& state)
        : _journey(journey),
          _game({.StateFolder = state,
              .TablesFolder = builtIn + "/tables",
              .ContentFolder = builtIn + "/content/server",
              .AllowsFaults = true}),
          _server({.OnRequest = [this](const auto& request) { return Answer(request); }, .Folder = builtIn + "/assets"})
    {
        journey.DamageFile = [this](const std::string& path)
        { _server.SetFault({.What = HttpServer::Fault::Kind::BrokenBody, .Times = 1, .Path = "/" + path}); };
        journey.MakeTrouble = [this](int share)
        {
            const std::lock_guard guard(_lock);
            _trouble = share;
        };
        SetServer(R"({"HeroName": "Tarry"})"); // the prologue has journeys of its own
        journey.SetServer = [this](const std::string& fault) { return SetServer(fault); };
    }
    std::string Uri() const { return _server.Uri(); }

private:
    using HttpServer = Server::HttpServer;

    HttpServer::Answer Run(const std::string& path, const std::string& body, const std::string& headers = {})
    {
        const std::lock_guard guard(_lock);
        return _game.Run(path, body, headers);
    }
    bool SetServer(const std::string& fault) { return Run("Test/Fault", OnUsualDay(fault, _offset)).Status == 200; }
    std::optional<HttpServer::Answer> Answer(const HttpServer::Request& request)
    {
        _journey.AddRequest(request.Path.substr(1));
        std::optional<HttpServer::Answer> answer;
        if (Server::GameServer::IsForGame(request))
            answer = Run(request.Path, request.Body, request.Headers);
        PrepareTrouble();
        return answer;
    }

    // What the next request meets: a line that fails in any way, or a refusal of any kind.
    void PrepareTrouble()
    {
        using Kind = HttpServer::Fault::Kind;
        const std::lock_guard guard(_lock);
        if (int(_random() % 100) >= _trouble)
            return;
        constexpr Kind lines[] = {Kind::NoAnswer, Kind::SlowAnswer, Kind::BrokenBody, Kind::DroppedConnection};
        constexpr const char* codes[] = {"-1", "-3", "-7", "-10", "-1000", "2000"};
        const uint32_t kind = _random() % 20;
        if (kind < 10)
            _server.SetFault({.What = lines[kind ? 1 + kind % 3 : 0], .Times = 1});
        else
            _game.Run(
                "Test/Fault", OnUsualDay(std::string(R"({"Times": 1, "ResCode": )") + codes[kind % 6] + "}", _offset));
    }

    Journey& _journey;
    const Shared::Span _offset = OffsetOfJourney();
    std::mutex _lock;
    int _trouble = 0; // of a hundred requests
    std::mt19937 _random{1};
    Server::GameServer _game;
    HttpServer _server;
};

// A restart is a real one: the program begins anew, and goes on behind that line of the script.
constexpr const char *TakenLines = "HOVRA_JOURNEY_TAKEN_LINES", *KeptText = "HOVRA_JOURNEY_KEPT_TEXT";

// Leaves a device as it comes from the shop; the server, whose folder lies there, too, forgets nothing.
void EmptyDevice(const std::string& data)
{
    for (const auto& entry : std::filesystem::directory_iterator(data))
        if (entry.path().filename() != "server")
            std::filesystem::remove_all(entry);
}

// Says that all went well so far, and waits for what whoever plays wants next. The game stands still meanwhile.
std::optional<std::string> AskForLine()
{
    std::cout << "next?" << std::endl;
    std::string line;
    return std::getline(std::cin, line) ? std::optional(line) : std::nullopt;
}

} // namespace

int main(int count, char** arguments)
{
    char** const option = std::find_if(
        arguments + 1, arguments + count, [](const std::string_view word) { return word.starts_with("--"); });
    Engine::Program::Options options;
    if (const auto result = Engine::Program::Parse(int(arguments + count - option + 1), option - 1, options))
        return *result;
    count = int(option - arguments);
    const bool isGuest = count == 4;
    const char* taken = std::getenv(TakenLines);
    const bool isAsked = count > 1 && arguments[1] == std::string("-");
    const auto script = isAsked ? std::string() : Shared::ReadWholeFile(count > 1 ? arguments[1] : "");
    if (!script || (count != 2 && !isGuest))
    {
        std::cerr << "journey SCRIPT [SERVER FOLDER] [--size WxH] [--language ja]\n";
        return 2;
    }
    const std::filesystem::path path = isAsked ? "asked" : arguments[1];
    const std::string data = isGuest ? arguments[3] : "data-" + path.stem().string();
    if (!isGuest && !taken)
        std::filesystem::remove_all(data); // a new player each time
    Shared::Log::SetListener(&Watch);

    Journey journey(path.string(), *script, taken ? std::atoi(taken) : 0);
    if (const char* kept = std::getenv(KeptText))
        journey.Kept = kept;
    journey.ReadsTexts = Engine::TextLanguage == "en";
    if (isAsked)
        journey.NextLine = &AskForLine;
    const std::string builtIn = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "data";
    std::optional<Host> host;
    if (!isGuest)
        host.emplace(journey, builtIn, data + "/server");
    const std::string server = isGuest ? arguments[2] : host->Uri();
    setenv("HOVRA_GAME_SERVER", server.c_str(), 1);
    Engine::AddressOpener = [&journey, root = server](const std::string& address)
    {
        const std::string page = address.substr(0, address.find('?')); // whatever it is told of the player
        journey.AddRequest("page " + page.substr(page.starts_with(root) ? root.size() : 0));
        return journey.HasBrowser;
    };
    journey.IsBusy = [] { return App::UiHooks::IsBusy(); };
    journey.StartFight = [](std::string order)
    {
        App::Fight::Order = std::move(order);
        Engine::Scene::Load("stage/Fight");
    };
    const auto step = [&journey, &path, isAsked]
    {
        journey.Update();
        if (const std::string errors = TakeErrors(); !errors.empty() && journey.Fault().empty())
            journey.Fail("unexpected errors in the log:\n" + errors);
        if (const std::string names = NameEmptyHooks(); journey.IsOver() && journey.Fault().empty() && !names.empty())
            journey.Fail("nobody has filled" + names);
        if (isAsked && !journey.Fault().empty())
        {
            std::cout << journey.Fault();
            journey.GoOn();
        }
        if (!journey.IsOver())
            return;
        if (!journey.Fault().empty())
            Engine::Program::SaveFrame(path.stem().string() + "-failed.png");
        Engine::FrameLoop::Quit();
    };
    Engine::FrameLoop::AddStep(Engine::FrameLoop::Phase::End, {&journey, step});
    options.IsHeadless = true;
    options.DataFolder = data;
    const int result = Engine::Program::Run(options);
    journey.EndRun();
    std::cerr << journey.Fault();
    if (!journey.RestartLine())
        return journey.Fault().empty() ? result : 1;
    host.reset();
    if (journey.IsElsewhere())
        EmptyDevice(data);
    setenv(KeptText, journey.Kept.c_str(), 1);
    setenv(TakenLines, std::to_string(journey.RestartLine()).c_str(), 1);
    execv("/proc/self/exe", arguments);
    return 1;
}
