/*
 * Runs a game server and its HTTP front inside the test process and hooks both to a Journey. A
 * request goes through Answer, which notes it for the script, lets the game reply if it is meant
 * for it, and then may prepare trouble for a later one. _lock keeps the game to one caller at a
 * time and is not recursive, so code that holds it calls _game itself instead of Run. JoinApp
 * points the app at a server and gives the journey its views into the app.
 */
#include "tests/journeys/JourneyServer.hpp"

#include "audio/AudioManager.hpp"
#include "audio/AudioPlayer.hpp"
#include "battle/hud/controls/BattleConfig.hpp"
#include "battle/productions/HitStopManager.hpp"
#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/Platform.hpp"
#include "engine/Scene.hpp"
#include "records/master/audio.hpp"
#include "records/master/message_ids.hpp"
#include "stage/Fight.hpp"
#include "tests/ServerClock.hpp"
#include "ui/UiHooks.hpp"

#include <cstdlib>

namespace
{

// The server's clock goes on when the game begins anew. Otherwise the player would have been in the future.
constexpr const char* KeptOffset = "HOVRA_JOURNEY_CLOCK";

Shared::Span FirstOffset()
{
    // Set by the destructor of the JourneyServer before a restart; in a first run it is missing
    // and the usual day counts.
    const char* kept = std::getenv(KeptOffset);
    return kept ? Shared::Span{std::atoll(kept)} : OffsetTo(UsualDay());
}

// What the server is told, as JSON, leaves its clock alone unless it names a time.
std::string AtTheSameTime(const std::string& fault, Shared::Span offset)
{
    // Without a brace find gives npos, and adding 1 wraps it to 0, which the check below takes as
    // no JSON object. With an offset of 50, {"Seed": 1} becomes {"TimeOffset": 50, "Seed": 1}.
    const size_t first = fault.find('{') + 1;
    const auto names = [&fault](const char* key) { return fault.find(key) != std::string::npos; };
    if (first == 0 || names("\"TimeOffset\"") || names("\"Today\""))
        return fault;
    // An empty object gets no comma, which would otherwise stand before the closing brace and
    // break the JSON.
    const bool isEmpty = fault.find_first_not_of(" \n", first) == fault.rfind('}');
    return "{\"TimeOffset\": " + std::to_string(offset.Ticks) + (isEmpty ? "" : ", ") + fault.substr(first);
}

} // namespace

// _server is the last member, so it is built after the lock and the game that its handler uses,
// and is gone before them.
JourneyServer::JourneyServer(Journey& journey, const std::string& builtIn, const std::string& state)
    : _journey(journey),
      _offset(FirstOffset()),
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
    // The offset is taken anew from the game's own time; otherwise the next fault text would put
    // the clock back.
    journey.PassTime = [this](Shared::Span time)
    {
        const std::lock_guard guard(_lock);
        _game.PassTime(time);
        _offset = OffsetTo(_game.Now());
    };
    // As this names no time, it also sets the game's clock to _offset for the first time.
    SetServer(R"({"HeroName": "Tarry", "Seed": 1})"); // the prologue has journeys of its own
    journey.SetServer = [this](const std::string& fault)
    {
        // With all else that it can be told the game goes well.
        for (const char* bad :
            {"\"ResCode\"", "\"Maintenance\"", "\"Redirect\"", "\"MasterVersionStep\"", "\"ServiceEnd\"", "\"Ban\""})
            if (fault.find(bad) != fault.npos)
                _journey.BearErrors();
        return SetServer(fault);
    };
}

// execv runs no destructors but passes the environment on, so the host has to be destroyed before
// the program starts itself again.
JourneyServer::~JourneyServer() { setenv(KeptOffset, std::to_string(_offset.Ticks).c_str(), 1); }

JourneyServer::HttpServer::Answer JourneyServer::Run(
    const std::string& path, const std::string& body, const std::string& headers)
{
    const std::lock_guard guard(_lock);
    return _game.Run(path, body, headers);
}

// True if the server took the text. A text that names a time moves the clock, so the offset is
// read back for the calls that follow.
bool JourneyServer::SetServer(const std::string& fault)
{
    const bool isKnown = Run("Test/Fault", AtTheSameTime(fault, _offset)).Status == 200;
    const std::lock_guard guard(_lock);
    _offset = OffsetTo(_game.Now());
    return isKnown;
}

std::optional<JourneyServer::HttpServer::Answer> JourneyServer::Answer(const HttpServer::Request& request)
{
    // The script knows paths without their leading slash.
    _journey.AddRequest(request.Path.substr(1));
    std::optional<HttpServer::Answer> answer;
    if (Server::GameServer::IsForGame(request))
        answer = Run(request.Path, request.Body, request.Headers);
    // Comes after the game has answered, so that a refusal meets a later request and not this one.
    PrepareTrouble();
    return answer;
}

// What the next request meets: a line that fails in any way, or a refusal of any kind.
void JourneyServer::PrepareTrouble()
{
    using Kind = HttpServer::Fault::Kind;
    const std::lock_guard guard(_lock);
    // The draw is from 0 to 99: a share of 0 never makes trouble, 100 does so each time. The
    // generator has a fixed seed, so the same order of requests meets the same trouble.
    if (int(_random() % 100) >= _trouble)
        return;
    constexpr Kind lines[] = {Kind::NoAnswer, Kind::SlowAnswer, Kind::BrokenBody, Kind::DroppedConnection};
    constexpr const char* codes[] = {"-1", "-3", "-7", "-10", "-1000", "2000"};
    // Of twenty draws, 0 gives no answer, 1 to 9 give the other three line faults three times
    // each, and 10 to 19 give a refusal; 13, for one, picks codes[1], "-3".
    const uint32_t kind = _random() % 20;
    if (kind < 10)
        _server.SetFault({.What = lines[kind ? 1 + kind % 3 : 0], .Times = 1});
    else
        _game.Run("Test/Fault",
            AtTheSameTime(std::string(R"({"Times": 1, "ResCode": )") + codes[kind % 6] + "}", OffsetTo(_game.Now())));
}

void JoinApp(Journey& journey, const std::string& server)
{
    setenv("HOVRA_GAME_SERVER", server.c_str(), 1);
    // The opener outlives this call, so it holds a copy of the address but only a reference to the
    // journey, which must live as long as the app runs.
    Engine::AddressOpener = [&journey, server](const std::string& address)
    {
        const std::string page = address.substr(0, address.find('?')); // whatever it is told of the player
        // An address on this server loses its front, so that "/news?id=7" there is noted as "page
        // /news"; one elsewhere stays whole up to the question mark.
        journey.AddRequest("page " + page.substr(page.starts_with(server) ? server.size() : 0));
        return journey.HasBrowser;
    };
    journey.IsBusy = [] { return App::UiHooks::IsBusy(); };
    journey.TellError = []() -> std::vector<std::string>
    {
        const auto top = App::DialogManager::GetDialog(App::DialogManager::GetTopDialogId());
        const std::string title = top ? top->GetTitle() : "";
        // An empty title is turned away first, so no dialog, or one without a title, can pass for
        // an error. Behind this check top is surely there.
        if (title.empty() || title != App::Message::Get(Shared::MstMessageTypeEnum::TitleError))
            return {};
        return {title, top->GetMessage()};
    };
    App::AudioPlayer::OnBegun = {&journey, &Journey::AddSound};
    journey.NameMusic = []() -> std::string
    {
        const auto tune = App::Master().Get<Shared::MstAudioBgmRecord>().Find(
            [](const auto& row) { return App::AudioManager::IsSamePlayBgm(row.Id); });
        return tune ? std::string(tune->CueName) : "";
    };
    journey.IsDeaf = [](const Engine::SceneObject* button) // a blow with weight swallows what touches the bar
    {
        const auto hitStop = App::HitStopManager::Instance();
        return hitStop && !hitStop->IsIdle() && button->GetInParents<App::BattleConfig>();
    };
    journey.StartFight = [](std::string order)
    {
        // The order is in place before the scene is loaded, so that the fight can find it.
        App::Fight::Order = std::move(order);
        Engine::Scene::Load("stage/Fight");
    };
}
