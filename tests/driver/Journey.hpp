#pragma once
#include "base/Time.hpp"
#include "engine/Coroutine.hpp"
#include "engine/SceneObject.hpp"
#include "tests/driver/Flashes.hpp"
#include "tests/driver/Monkey.hpp"
#include "tests/driver/Recording.hpp"

#include <deque>
#include <functional>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

// Plays the running app by a script, one step a line, and says where it went wrong. tests/journeys/README.md lists the
// steps.
class Journey final : public Engine::Tracked
{
public:
    // `name` is told with a fault: "title.txt:7". Steps up to the given line were taken by an earlier run.
    Journey(std::string name, const std::string& script, int takenLines = 0);

    void Update(); // once a frame, after everything else
    bool IsOver() const { return !_runner.IsRunning(); }
    const std::string& Fault() const { return _fault; } // empty when all went well
    int RestartLine() const { return _restartLine; } // when it ended to go on behind that line in a new run; else 0
    bool IsElsewhere() const { return _isElsewhere; } // and that run is on another device, which knows nobody
    void EndRun(); // the program is about to end: a fault, unless a step wants or bears that
    void Fail(const std::string& what); // ends it: the step, what went wrong, what stood on the screen
    void GoOn(); // behind the step that failed

    std::string Kept; // the text that a step has remembered

    // Asked for a line whenever no step is left; nothing ends it.
    std::function<std::optional<std::string>()> NextLine;

    // Whoever runs the server tells what reached it, "login/login"; from any thread.
    void AddRequest(std::string path);
    std::function<void(std::string path)> DamageFile; // makes the server send that file with a wrong byte, once
    std::function<void(Shared::Span time)> PassTime; // where the server is
    std::function<void(int share)> MakeTrouble; // so many of a hundred requests meet some
    bool HasBrowser = true;
    bool ReadsTexts = true; // else the game speaks another language than the script
    std::function<std::vector<std::string>()> TellError; // what a window says that tells of one
    void BearErrors() { _bearsErrors = true; } // somebody makes them on purpose
    std::function<void(std::string order)> StartFight;
    std::function<bool()> IsBusy; // the game hears no back key now
    void AddSound(std::string name) { _sounds.push_back(std::move(name)); } // the game has begun to play it
    std::function<std::string()> NameMusic; // the tune that plays; none for silence
    std::function<bool(const Engine::SceneObject* button)> IsDeaf; // a tap there is lost now
    std::function<bool(std::string fault)> SetServer; // into a state for tests; false for an unknown one

private:
    static constexpr double Patience = 20; // seconds of a step; long enough for a film that nobody skips

    struct Step
    {
        int Line;
        std::string Command, Words;
    };
    using Action = Engine::Routine (Journey::*)(std::string words);
    static Action FindAction(const std::string& command);
    static std::vector<Step> ReadSteps(const std::string& script);

    bool HasStep();
    Engine::Routine Play();
    // Waits until there is no reason left not to go on; after that time the reason is the fault.
    Engine::Routine Wait(std::function<std::string()> reason, double seconds = Patience);

    void LookForErrors();
    void LookForCutTexts();
    Engine::Routine WaitForQuiet();
    void PassMinutes(int64_t minutes); // everywhere
    std::string PointAt(const std::string& path);
    Engine::Routine Pull(std::string words, int frames);
    bool IsDoubleTap() const;

    Engine::Routine Follow(std::string words);
    Engine::Routine LoadScene(std::string words);
    Engine::Routine Fight(std::string words);
    Engine::Routine Story(std::string words);
    Engine::Routine WaitScene(std::string words);
    Engine::Routine Tap(std::string words);
    Engine::Routine TapIfShown(std::string words);
    Engine::Routine TapAt(std::string words);
    Engine::Routine TapTowards(std::string words);
    Engine::Routine Hold(std::string words);
    Engine::Routine Drag(std::string words);
    Engine::Routine Swipe(std::string words);
    Engine::Routine Pinch(std::string words);
    Engine::Routine Steer(std::string words);
    Engine::Routine Lean(std::string words);
    Engine::Routine LetGo(std::string words);
    Engine::Routine PressKey(std::string words);
    Engine::Routine WalkTo(std::string words);
    Engine::Routine PlayMonkey(std::string words);
    Engine::Routine Type(std::string words);
    Engine::Routine Back(std::string words);
    Engine::Routine ExpectShown(std::string words);
    Engine::Routine ExpectHidden(std::string words);
    Engine::Routine ExpectOff(std::string words);
    Engine::Routine ExpectAround(std::string words);
    Engine::Routine ExpectSound(std::string words);
    Engine::Routine ExpectMusic(std::string words);
    Engine::Routine ExpectText(std::string words);
    Engine::Routine ExpectRequest(std::string words);
    Engine::Routine Damage(std::string words);
    Engine::Routine Trouble(std::string words);
    Engine::Routine PutServer(std::string words);
    Engine::Routine SetBrowser(std::string words);
    Engine::Routine Away(std::string words);
    Engine::Routine Later(std::string words);
    Engine::Routine Restart(std::string words);
    Engine::Routine WhoShows(std::string words);
    Engine::Routine Lap(std::string words);
    Engine::Routine Keep(std::string words);
    Engine::Routine RunFrames(std::string words);
    Engine::Routine Capture(std::string words);
    Engine::Routine Record(std::string words);
    Engine::Routine Watch(std::string words);

    std::string _name;
    std::vector<Step> _steps;
    size_t _step = 0;
    std::mutex _lock;
    int _restartLine = 0;
    bool _isElsewhere = false;
    int _finger = 0; // that takes the next step; another one may lie on the stick
    Engine::Handle<Engine::SceneObject> _target; // that it was moved to last
    Engine::Handle<Engine::SceneObject> _tapped; // there and then
    Engine::Vector2 _tapPlace{};
    double _tapTime = 0;
    std::vector<std::string> _error; // as the game has told it
    bool _bearsErrors = false;
    std::string _cut; // by the window's edge, when it was looked at last
    double _cutTime = 0;
    std::deque<std::string> _requests, _sounds; // that no step has seen yet
    std::optional<Monkey> _monkey; // while it plays
    std::optional<Recording> _recording;
    std::optional<Flashes> _flashes;
    Engine::Coroutine _runner;
    std::string _fault;
};
