// journey SCRIPT [SERVER FOLDER] [--size WxH] [--language ja]: plays the whole app, headless, by a script. Pictures go
// to the present folder. With - as the script it takes the steps from the standard input, one at a time.
#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "battle/flow/BattleManager.hpp"
#include "core/util/Lottery.hpp"
#include "data/queries/LotterySource.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Program.hpp"
#include "engine/TextLanguage.hpp"
#include "tests/journeys/JourneyServer.hpp"

#include <algorithm>
#include <filesystem>
#include <iostream>
#include <mutex>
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

// The frames that go by, which are never as many in two plays, cost no draw.
class SameLuck final : public Shared::IRand
{
public:
    int32_t NextInt() override { return 0; }
    int32_t NextInt(int32_t max) override { return _luck.NextInt(max); }
    int32_t NextInt(int32_t min, int32_t max) override { return _luck.NextInt(min, max); }
    double NextDouble() override { return _luck.NextDouble(); }

    void BeginAnew() { _luck = Shared::RandUtil(1); }

private:
    Shared::RandUtil _luck{1};
};

// The game draws its luck from the clock. Here it is the same in every play and each fight, so that a fight that was
// won stays won, whatever came before it.
void FixLuck()
{
    static SameLuck luck;
    static App::Ref<App::BattleBasicData> fight;
    if (App::BattleManager::Exists() && App::BattleManager::Instance()->Setting() != fight)
    {
        fight = App::BattleManager::Instance()->Setting();
        luck.BeginAnew();
    }
    if (std::exchange(Shared::LotteryUtil::ClientRand, &luck) == &luck)
        return;
    Shared::RandUtil::Seeds.seed(1);
    App::Lottery::SetSeed(1);
}

// A restart is a real one: the program begins anew, and goes on behind that line of the script.
constexpr const char *TakenLines = "HOVRA_JOURNEY_TAKEN_LINES", *KeptText = "HOVRA_JOURNEY_KEPT_TEXT";
constexpr const char* KeepsData = "HOVRA_JOURNEY_KEEPS_DATA"; // also of a play in which all went well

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

int Explain()
{
    std::cerr << "journey SCRIPT [SERVER FOLDER] [--size WxH] [--language ja]\n"
                 "SCRIPT is - for steps from the standard input; tests/journeys/README.md lists them.\n";
    return 2;
}

} // namespace

int main(int count, char** arguments)
{
    if (count < 2 || arguments[1] == std::string("--help"))
        return Explain();
    char** const option = std::find_if(
        arguments + 1, arguments + count, [](const std::string_view word) { return word.starts_with("--"); });
    Engine::Program::Options options;
    if (const auto result = Engine::Program::Parse(int(arguments + count - option + 1), option - 1, options))
        return *result;
    count = int(option - arguments);
    const bool isGuest = count == 4;
    const char* taken = std::getenv(TakenLines);
    const bool isAsked = arguments[1] == std::string("-");
    const auto script = isAsked ? std::string() : Shared::ReadWholeFile(arguments[1]);
    if (!script || (count != 2 && !isGuest))
        return Explain();
    const std::string builtIn = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "data";
    // Steps that are asked for stand, as it were, beside the others, and follow the same roads.
    const std::filesystem::path path =
        isAsked ? std::filesystem::relative(builtIn + "/content/../tests/journeys/asked") : arguments[1];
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
    std::optional<JourneyServer> host;
    if (!isGuest)
        host.emplace(journey, builtIn, data + "/server");
    JoinApp(journey, isGuest ? arguments[2] : host->Uri());
    const auto step = [&journey, &path, isAsked]
    {
        FixLuck();
        journey.Update();
        if (const std::string errors = TakeErrors(); !errors.empty() && journey.Fault().empty())
            journey.Fail("unexpected errors in the log:\n" + errors);
        if (journey.IsOver() && !journey.RestartLine() && journey.Fault().empty())
            if (const std::string names = NameEmptyHooks(); !names.empty())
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
    host.reset();
    const bool isSound = journey.Fault().empty() && !result;
    if (!journey.RestartLine() || !isSound)
    {
        if (isSound && !isGuest && !std::getenv(KeepsData))
            std::filesystem::remove_all(data); // a hundred megabytes that only a fault makes worth a look
        return isSound ? 0 : std::max(result, 1);
    }
    if (journey.IsElsewhere())
        EmptyDevice(data);
    setenv(KeptText, journey.Kept.c_str(), 1);
    setenv(TakenLines, std::to_string(journey.RestartLine()).c_str(), 1);
    execv("/proc/self/exe", arguments);
    return 1;
}
