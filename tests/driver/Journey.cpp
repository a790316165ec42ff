#include "tests/driver/Journey.hpp"

#include "base/SafeFile.hpp"
#include "engine/camera/Camera.hpp"
#include "engine/Clock.hpp"
#include "engine/draw/Window.hpp"
#include "engine/ground/NavigationMesh.hpp"
#include "engine/Platform.hpp"
#include "engine/Program.hpp"
#include "engine/Scene.hpp"
#include "engine/sound/Mixer.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/EventSystem.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Selectable.hpp"
#include "tests/driver/Shown.hpp"
#include "tests/Frames.hpp"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <filesystem>
#include <iostream>
#include <sstream>

using namespace Engine;

namespace
{

auto LapStart = std::chrono::steady_clock::now();

// The first word, which leaves the rest.
std::string TakeWord(std::string& words)
{
    const size_t end = std::min(words.find(' '), words.size());
    std::string word = words.substr(0, end);
    words.erase(0, std::min(words.find_first_not_of(' ', end), words.size()));
    return word;
}

double TakeNumber(std::string& words, double otherwise)
{
    const std::string word = TakeWord(words);
    return word.empty() ? otherwise : std::stod(word);
}

// How long something may still take. While the game loads, its clock is the real one, and a busy machine gets ten times
// as long.
class Countdown
{
public:
    explicit Countdown(double seconds) : _left(seconds) {}
    bool IsOver() // ask once a frame
    {
        _left -= double(Clock::RealDeltaTime()) * (IsSomethingUnderWay() ? 0.1 : 1);
        return _left <= 0;
    }

private:
    double _left;
};

// The last of these names that a tap would reach, with the finger over it; else none.
const SceneObject* PointAtLast(std::string names)
{
    const SceneObject* found = nullptr;
    while (!names.empty())
        for (const SceneObject* object : Shown::Find(TakeWord(names)))
            if (Shown::WhyNotTap(object).empty())
                found = object;
    if (found)
        EventSystem::MoveTo(Shown::CentreOf(found));
    return found;
}

} // namespace

Journey::Journey(std::string name, const std::string& script, int takenLines)
    : _name(std::move(name)),
      _steps(ReadSteps(script))
{
    std::erase_if(_steps, [takenLines](const Step& step) { return step.Line <= takenLines; });
    _runner.Start(Play());
}

std::vector<Journey::Step> Journey::ReadSteps(const std::string& script)
{
    std::vector<Step> steps;
    std::istringstream lines(script);
    int number = 0;
    for (std::string line; std::getline(lines, line);)
    {
        ++number;
        line.erase(0, std::min(line.find_first_not_of(" \t"), line.size()));
        line.erase(line.find_last_not_of(" \t\r") + 1);
        if (line.empty() || line.front() == '#')
            continue;
        std::string words = line;
        std::string command = TakeWord(words);
        steps.push_back({number, std::move(command), std::move(words)});
    }
    return steps;
}

Journey::Action Journey::FindAction(const std::string& command)
{
    static const std::pair<const char*, Action> actions[] = {
        {"follow", &Journey::Follow},
        {"load-scene", &Journey::LoadScene},
        {"fight", &Journey::Fight},
        {"story", &Journey::Story},
        {"wait-scene", &Journey::WaitScene},
        {"tap", &Journey::Tap},
        {"tap-if-shown", &Journey::TapIfShown},
        {"tap-at", &Journey::TapAt},
        {"tap-towards", &Journey::TapTowards},
        {"hold", &Journey::Hold},
        {"drag", &Journey::Drag},
        {"swipe", &Journey::Swipe},
        {"pinch", &Journey::Pinch},
        {"steer", &Journey::Steer},
        {"lean", &Journey::Lean},
        {"let-go", &Journey::LetGo},
        {"press-key", &Journey::PressKey},
        {"walk-to", &Journey::WalkTo},
        {"monkey", &Journey::PlayMonkey},
        {"type", &Journey::Type},
        {"back", &Journey::Back},
        {"expect-shown", &Journey::ExpectShown},
        {"expect-hidden", &Journey::ExpectHidden},
        {"expect-off", &Journey::ExpectOff},
        {"expect-around", &Journey::ExpectAround},
        {"expect-sound", &Journey::ExpectSound},
        {"expect-music", &Journey::ExpectMusic},
        {"expect-text", &Journey::ExpectText},
        {"expect-request", &Journey::ExpectRequest},
        {"damage", &Journey::Damage},
        {"trouble", &Journey::Trouble},
        {"server", &Journey::PutServer},
        {"browser", &Journey::SetBrowser},
        {"away", &Journey::Away},
        {"later", &Journey::Later},
        {"restart", &Journey::Restart},
        {"who-shows", &Journey::WhoShows},
        {"lap", &Journey::Lap},
        {"keep", &Journey::Keep},
        {"frame", &Journey::RunFrames},
        {"capture", &Journey::Capture},
        {"record", &Journey::Record},
        {"watch", &Journey::Watch},
    };
    for (const auto& [name, action] : actions)
        if (command == name)
            return action;
    throw std::runtime_error("there is no such step");
}

bool Journey::HasStep()
{
    while (_step == _steps.size() && !_restartLine && NextLine)
    {
        const auto line = NextLine();
        if (!line)
            return false;
        for (Step& step : ReadSteps(*line))
        {
            step.Line = int(_steps.size()) + 1;
            _steps.push_back(std::move(step));
        }
    }
    return _step < _steps.size();
}

Routine Journey::Play()
{
    for (; HasStep(); ++_step)
    {
        const Step& step = _steps[_step];
        if (!NextLine)
            std::cout << _name << ":" << step.Line << ": " << step.Command << " " << step.Words
                      << std::endl; // outlives a crash
        co_yield (this->*FindAction(step.Command))(step.Words);
    }
}

void Journey::Update()
{
    if (IsOver())
        return;
    try
    {
        LookForErrors();
        LookForCutTexts();
        _runner.Update();
    }
    catch (const std::exception& error)
    {
        Fail(error.what());
    }
}

// The game may tell of one only where the script makes trouble, or comes to read it.
void Journey::LookForErrors()
{
    std::vector<std::string> error = TellError ? TellError() : std::vector<std::string>();
    if (error == _error)
        return;
    _error = std::move(error);
    if (_error.empty() || _bearsErrors || _monkey || !ReadsTexts)
        return;
    const auto isRead = [this](const Step& step)
    {
        return step.Command == "expect-text"
            && std::ranges::any_of(_error, [&step](const auto& text) { return step.Words.ends_with(" " + text); });
    };
    if (std::none_of(_steps.begin() + std::ptrdiff_t(_step), _steps.end(), isRead))
        throw std::runtime_error("the game tells of an error: " + _error.back());
}

// What comes from beyond the window's edge, or goes there, is on its way for less than a second.
void Journey::LookForCutTexts()
{
    if (Clock::RealTime() < _cutTime + 1 || _monkey)
        return;
    const std::string before = std::exchange(_cut, Shown::CutByEdge());
    _cutTime = Clock::RealTime();
    if (!_cut.empty() && _cut == before)
        throw std::runtime_error("the window's edge cuts through\n" + _cut);
}

void Journey::Fail(const std::string& what)
{
    _runner.Stop();
    std::ostringstream text;
    text << _name;
    if (_step < _steps.size())
        text << ":" << _steps[_step].Line << ": " << _steps[_step].Command << " " << _steps[_step].Words;
    text << ": " << what << "\nOn the screen stood:\n" << Shown::Describe();
    _fault = text.str();
}

void Journey::GoOn()
{
    _fault.clear();
    _monkey.reset();
    _step = std::min(_step + 1, _steps.size());
    _runner.Start(Play());
}

Routine Journey::Wait(std::function<std::string()> reason, double seconds)
{
    Countdown left(seconds);
    for (std::string why = reason(); !why.empty(); why = reason())
    {
        if (left.IsOver())
            throw std::runtime_error(why);
        co_yield Frame{};
    }
}

// What comes while the game loads is lost more often than not, and how long that takes depends on the machine. Some
// things are there to be touched just then, so this ends in any case.
Routine Journey::WaitForQuiet()
{
    for (Countdown left(3); IsBusy && IsBusy() && !left.IsOver();)
        co_yield Frame{};
}

// The other file's steps come next; in a fault they stand for the line that named it.
Routine Journey::Follow(std::string words)
{
    const auto script = Shared::ReadWholeFile(std::filesystem::path(_name).parent_path() / words);
    if (!script)
        throw std::runtime_error("there is no such file");
    std::vector<Step> steps = ReadSteps(*script);
    for (Step& step : steps)
        step.Line = _steps[_step].Line;
    _steps.insert(_steps.begin() + std::ptrdiff_t(_step) + 1, steps.begin(), steps.end());
    co_return;
}

Routine Journey::LoadScene(std::string words)
{
    Scene::Load(words);
    return WaitScene(std::move(words));
}

Routine Journey::Fight(std::string words)
{
    StartFight(std::move(words));
    co_yield Wait([] { return Scene::Find("BattleSystem") ? "" : "no fight has begun"; }, Patience);
}

// The gallery has them all, in a list that is too long for one screen.
Routine Journey::Story(std::string words)
{
    const std::string button = "Story" + TakeWord(words);
    co_yield LoadScene("Gallery");
    co_yield Tap("StoriesTab");
    for (SceneObject* object : Shown::Find(button))
        object->SetSiblingIndex(0);
    co_yield Frame{}; // one that was in sight stands at its new place only now
    co_yield Tap(button);
    co_yield Wait([] { return Scene::Find("DramaSystem") ? "" : "no story has begun"; }, Patience);
}

Routine Journey::WaitScene(std::string words)
{
    const std::string scene = TakeWord(words);
    const double seconds = TakeNumber(words, Patience);
    co_yield Wait([scene] { return Scene::Find(scene) ? "" : "it didn't come"; }, seconds);
}

// Moves the finger over the first object of that name that a tap would reach; else says why there is none.
std::string Journey::PointAt(const std::string& path)
{
    std::string why = "nothing on the screen is called so";
    for (SceneObject* object : Shown::Find(path))
        if (why = Shown::WhyNotTap(object); why.empty() && !(IsDeaf && IsDeaf(object)))
        {
            EventSystem::MoveTo(Shown::CentreOf(object), _finger);
            _target = object;
            return {};
        }
    return why.empty() ? "it doesn't listen" : why;
}

// On something else, but so soon after the last tap, and there, that the game takes both for one.
bool Journey::IsDoubleTap() const
{
    return _target && _target != _tapped && Clock::RealTime() < _tapTime + 0.4
        && (Shown::CentreOf(_target) - _tapPlace).Length() < 40 * Canvas::Scale();
}

Routine Journey::Tap(std::string words)
{
    const std::string path = TakeWord(words);
    const double seconds = TakeNumber(words, Patience);
    for (bool isHeard = false; !isHeard;)
    {
        co_yield Wait([this, path] { return PointAt(path); }, seconds);
        co_yield WaitForQuiet();
        while (IsDoubleTap())
            co_yield Frame{};
        co_yield Wait([this, path] { return PointAt(path); }, seconds);
        EventSystem::Press(_finger);
        EventSystem::Release(_finger);
        _tapped = _target;
        _tapPlace = Shown::CentreOf(_target);
        _tapTime = Clock::RealTime();
        co_yield Frame{}; // the finger is down; in the next frame it leaves, and the tap counts
        isHeard = !IsDeaf || !_target || !IsDeaf(_target);
        co_yield RunFrames("2");
    }
}

Routine Journey::TapIfShown(std::string words)
{
    const std::string path = TakeWord(words);
    for (Countdown left(TakeNumber(words, 3)); !PointAt(path).empty() && !left.IsOver();)
        co_yield Frame{};
    if (PointAt(path).empty())
        co_yield Tap(path);
}

Routine Journey::TapAt(std::string words)
{
    const double x = TakeNumber(words, 0), y = TakeNumber(words, 0);
    co_yield WaitForQuiet();
    const Vector2 way = Vector2(float(x), float(y)) - Canvas::ReferenceSize / 2;
    EventSystem::MoveTo(Window::Size() / 2 + way * Canvas::Scale(), _finger);
    EventSystem::Press(_finger);
    EventSystem::Release(_finger);
    co_yield RunFrames("3");
}

Routine Journey::TapTowards(std::string words)
{
    const std::string goal = TakeWord(words);
    const double end = Clock::RealTime() + 120;
    while (!Scene::Find(goal) && Shown::Find(goal).empty())
    {
        if (Clock::RealTime() >= end)
            throw std::runtime_error("it didn't come");
        const SceneObject* found = PointAtLast(words);
        if (!found)
            EventSystem::MoveTo(Window::Size() / 2);
        const Handle<InputField> field = found ? found->Get<InputField>() : nullptr; // nobody has written into it yet
        EventSystem::Press();
        EventSystem::Release();
        co_yield RunFrames("5");
        if (field && field->Text().empty())
            EventSystem::Type("Tarry");
    }
}

Routine Journey::Hold(std::string words)
{
    const std::string path = TakeWord(words);
    const double seconds = TakeNumber(words, 1.2);
    co_yield WaitForQuiet();
    co_yield Wait([this, path] { return PointAt(path); });
    EventSystem::Press(_finger);
    co_yield Seconds{float(seconds)};
    EventSystem::Release(_finger);
    co_yield RunFrames("3");
}

Routine Journey::Drag(std::string words) { return Pull(std::move(words), 10); }
Routine Journey::Swipe(std::string words) { return Pull(std::move(words), 3); }

Routine Journey::Pull(std::string words, int frames)
{
    const std::string path = TakeWord(words);
    const double x = TakeNumber(words, 0), y = TakeNumber(words, 0);
    const auto reason = [path] { return Shown::Find(path).empty() ? "nothing on the screen is called so" : ""; };
    co_yield WaitForQuiet();
    co_yield Wait(reason);
    const Vector2 start = Shown::CentreOf(Shown::Find(path).front());
    const Vector2 way = Vector2(float(x), float(y)) * Canvas::Scale();
    EventSystem::MoveTo(start, _finger);
    EventSystem::Press(_finger);
    co_yield RunFrames("2");
    for (int i = 1; i <= frames; ++i)
    {
        EventSystem::MoveTo(start + way * (float(i) / float(frames)), _finger);
        co_yield RunFrames("1");
    }
    EventSystem::Release(_finger);
    co_yield RunFrames("2");
}

// Two fingers, at first 200 units apart, or as far as they are to come together.
Routine Journey::Pinch(std::string words)
{
    const std::string path = TakeWord(words);
    const float more = float(TakeNumber(words, 0)), apart = std::max(200.0f, 50 - more);
    co_yield Wait([path] { return Shown::Find(path).empty() ? "nothing on the screen is called so" : ""; });
    const Vector2 middle = Shown::CentreOf(Shown::Find(path).front());
    constexpr int frames = 10;
    for (int i = 0; i <= frames; ++i)
    {
        for (const int finger : {0, 1})
        {
            const float side = (apart + more * float(i) / frames) * (finger ? 0.5f : -0.5f);
            EventSystem::MoveTo(middle + Vector2{side, 0} * Canvas::Scale(), finger);
            if (i == 0)
                EventSystem::Press(finger);
        }
        co_yield RunFrames("1");
    }
    EventSystem::Release(0);
    EventSystem::Release(1);
    co_yield RunFrames("3");
}

namespace
{

// A thumb on the stick. Its middle stays where the thumb has gone a good way; from there on it pushes.
class Thumb
{
public:
    static constexpr float Push = 150; // units, more than any stick's radius

    explicit Thumb(bool canWait = false) : _area(FindArea()) // for a stick, where it will be
    {
        if (!_area && !canWait)
            throw std::runtime_error("there is no stick");
    }
    void Press()
    {
        _isLeaning = false;
        _middle = _area ? Shown::CentreOf(_area) : Window::Size() / 2;
        EventSystem::MoveTo(_middle);
        EventSystem::Press();
    }
    void Lean(Vector2 way) // a length of 1 is all the way
    {
        way = way * (Push * Canvas::Scale());
        if (!_isLeaning)
            EventSystem::MoveTo(_middle = _middle + way);
        _isLeaning = true;
        EventSystem::MoveTo(_middle + way);
    }

private:
    static Handle<SceneObject> FindArea()
    {
        const ComponentClass* sticks[] = {
            ComponentClass::Find("ScreenJoystickInput"), ComponentClass::Find("InputManager")};
        Handle<SceneObject> area;
        Shown::ForEach(
            [&](SceneObject* object)
            {
                for (const Component* component : object->Components())
                    for (const ComponentClass* stick : sticks)
                        if (stick && typeid(*component) == stick->Type())
                            area = object;
            });
        return area;
    }

    Handle<SceneObject> _area;
    Vector2 _middle;
    bool _isLeaning = false;
};

} // namespace

Routine Journey::Steer(std::string words)
{
    std::string way = TakeWord(words);
    way += " " + TakeWord(words);
    const double seconds = TakeNumber(words, 1);
    Thumb(); // fails without a stick
    co_yield Lean(way);
    co_yield Seconds{float(seconds)};
    co_yield LetGo({});
}

Routine Journey::Lean(std::string words)
{
    const Vector2 way{float(TakeNumber(words, 0)), float(TakeNumber(words, 0))};
    Thumb thumb(true);
    thumb.Press();
    co_yield RunFrames("2");
    thumb.Lean(way / std::max(way.Length(), 1.0f));
    _finger = 1;
}

Routine Journey::LetGo(std::string)
{
    EventSystem::Release();
    _finger = 0;
    co_yield RunFrames("2");
}

Routine Journey::PressKey(std::string words)
{
    constexpr std::pair<std::string_view, Key> keys[] = {
        {"Left", Key::Left}, {"Right", Key::Right}, {"Up", Key::Up}, {"Down", Key::Down}};
    const std::string name = TakeWord(words);
    const double seconds = TakeNumber(words, 0);
    const auto* key =
        std::find_if(std::begin(keys), std::end(keys), [&name](const auto& known) { return known.first == name; });
    if (key == std::end(keys))
        throw std::runtime_error("there is no such key");
    EventSystem::PressKey(key->second);
    co_yield Seconds{float(seconds)};
    EventSystem::ReleaseKey(key->second);
    co_yield RunFrames("2");
}

Routine Journey::WalkTo(std::string words)
{
    const std::string path = TakeWord(words);
    const double end = Clock::RealTime() + TakeNumber(words, 60);
    co_yield Wait([path] { return Shown::Find(path).empty() ? "nothing on the screen is called so" : ""; });
    const Handle<SceneObject> goal = Shown::Find(path).front();
    Handle<SceneObject> walker;
    Shown::ForEach(
        [&walker](SceneObject* object)
        {
            if (object->Tag == "Player")
                walker = object;
        });
    if (!walker)
        throw std::runtime_error("nobody is tagged \"Player\"");
    constexpr float near = 0.3f; // metres
    Thumb thumb;
    bool isPressed = false;
    while (goal && walker)
    {
        if (Clock::RealTime() >= end)
            throw std::runtime_error("it wasn't reached");
        if (!goal->IsActiveInTree()) // a foe has come sooner
        {
            if (words.empty())
                break;
            if (std::exchange(isPressed, false))
                EventSystem::Release();
            if (PointAtLast(words))
            {
                EventSystem::Press();
                EventSystem::Release();
            }
            co_yield RunFrames("30");
            continue;
        }
        if (!std::exchange(isPressed, true))
        {
            thumb.Press();
            co_yield RunFrames("2");
            continue;
        }
        const Vector3 here = walker->GetTransform()->Position();
        const NavigationPath way = NavigationMesh::FindPath(here, goal->GetTransform()->Position());
        if (way.Status == NavigationPath::State::Invalid)
            throw std::runtime_error("no way leads there");
        const auto next = std::find_if(way.Corners.begin(), way.Corners.end(),
            [here](Vector3 corner) { return Vector2(corner.X - here.X, corner.Z - here.Z).Length() > near; });
        if (next == way.Corners.end())
        {
            constexpr float Reach = 5;
            if (way.Status == NavigationPath::State::Complete
                || (goal->GetTransform()->Position() - here).Length() < Reach)
                break;
            if (std::exchange(isPressed, false)) // before a gate that is shut: it opens by the clock
                EventSystem::Release();
            co_yield RunFrames("10");
            continue;
        }
        // Up on the stick is where the camera looks.
        const Camera* camera = Camera::Main();
        const Vector3 ahead = camera ? camera->GetTransform()->ForwardDirection() : Forward, step = *next - here;
        const Vector2 up = Vector2(ahead.X, ahead.Z) / Vector2(ahead.X, ahead.Z).Length();
        const Vector2 push{step.X * up.Y - step.Z * up.X, step.X * up.X + step.Z * up.Y};
        thumb.Lean(push / push.Length());
        co_yield Frame{};
    }
    if (isPressed)
        EventSystem::Release();
    co_yield RunFrames("2");
}

// It may also leave the game by the title's own way; then the script goes on in a new run.
Routine Journey::PlayMonkey(std::string words)
{
    const double acts = TakeNumber(words, 1000);
    const auto seed = uint32_t(TakeNumber(words, 1));
    _monkey.emplace(seed, std::filesystem::path(_name).stem().string() + "-monkey.log",
        [this](int minutes) { PassMinutes(minutes); });
    for (double left = acts; left > 0; --left)
    {
        co_yield _monkey->Act();
        if (_monkey->IsStuck())
            throw std::runtime_error("nothing changes any more, whatever is tapped");
    }
    _monkey.reset();
}

Routine Journey::Type(std::string words)
{
    EventSystem::Type(words == "$" ? Kept : words);
    co_yield RunFrames("2");
}

Routine Journey::Back(std::string)
{
    co_yield Wait([this] { return IsBusy && IsBusy() ? "the game is busy" : ""; });
    EventSystem::PressBack();
    co_yield RunFrames("2");
}

Routine Journey::ExpectShown(std::string words)
{
    const std::string path = TakeWord(words);
    const double seconds = TakeNumber(words, Patience);
    co_yield Wait([path] { return Shown::Find(path).empty() ? "nothing on the screen is called so" : ""; }, seconds);
}

Routine Journey::ExpectHidden(std::string words)
{
    const std::string path = TakeWord(words);
    const double seconds = TakeNumber(words, Patience);
    co_yield Wait([path] { return Shown::Find(path).empty() ? "" : "it is still there"; }, seconds);
}

Routine Journey::ExpectOff(std::string words)
{
    const std::string path = TakeWord(words);
    const double seconds = TakeNumber(words, Patience);
    const auto whyNot = [path]
    {
        const auto found = Shown::Find(path);
        const auto control = found.empty() ? nullptr : found.front()->GetInParents<Selectable>();
        return !control ? "no such control is shown" : control->IsInteractable() ? "it can be tapped" : "";
    };
    co_yield Wait(whyNot, seconds);
}

// As a lesson's frame lies round what it explains: no edge is far from the other one's.
Routine Journey::ExpectAround(std::string words)
{
    const std::string frame = TakeWord(words), path = TakeWord(words);
    const auto reason = [frame, path]
    {
        constexpr float Near = 20; // units
        const auto frames = Shown::Find(frame), found = Shown::Find(path);
        if (frames.empty() || found.empty())
            return "one of them isn't shown";
        const Rect outer = Shown::AreaOf(frames.front()), inner = Shown::AreaOf(found.front());
        const Vector2 low = Vector2(outer.X, outer.Y) - Vector2(inner.X, inner.Y),
                      high = low + outer.Size() - inner.Size();
        const float most = std::max({std::abs(low.X), std::abs(low.Y), std::abs(high.X), std::abs(high.Y)});
        return most < Near * Canvas::Scale() ? "" : "it doesn't lie closely round it";
    };
    co_yield Wait(reason);
}

// With a name the next one called so, after those that earlier steps have heard.
Routine Journey::ExpectSound(std::string words)
{
    const std::string name = TakeWord(words);
    const auto reason = [this, name]() -> std::string
    {
        if (name.empty())
            return Mixer::Instance().Peak() > 0.01f ? "" : "nothing is heard";
        const auto found = std::find(_sounds.begin(), _sounds.end(), name);
        if (found == _sounds.end())
            return _sounds.empty() ? "nothing was heard" : "what was heard last is " + _sounds.back();
        _sounds.erase(_sounds.begin(), found + 1);
        return "";
    };
    co_yield Wait(reason, TakeNumber(words, Patience));
}

Routine Journey::ExpectMusic(std::string words)
{
    const auto reason = [this, words]
    {
        const std::string tune = NameMusic();
        return tune == words ? std::string() : "what plays is " + (tune.empty() ? "nothing" : tune);
    };
    co_yield Wait(reason);
}

Routine Journey::ExpectText(std::string words)
{
    if (!ReadsTexts)
        co_yield RunFrames("30"); // what the text would have waited for
    const std::string path = TakeWord(words);
    const auto reason = [this, path, words]
    {
        std::string why = "no text on the screen is called so";
        for (const SceneObject* object : Shown::Find(path))
            if (const auto label = object->GetInChildren<Label>())
            {
                std::string text = label->Text; // what people say in stories ends with a new line
                for (size_t at = 0; (at = text.find("\u00a0", at)) != text.npos;)
                    text.replace(at, 2, " "); // a blank that keeps words together reads as any other
                if (text.substr(0, text.find_last_not_of('\n') + 1) == words || !ReadsTexts)
                    return std::string();
                why = "it says \"" + text + "\"";
            }
        return why;
    };
    co_yield Wait(reason);
}

void Journey::AddRequest(std::string path)
{
    const std::lock_guard guard(_lock);
    _requests.push_back(std::move(path));
}

// The next one of that name, after those that earlier steps have seen; "none": there is no other.
Routine Journey::ExpectRequest(std::string words)
{
    const auto reason = [this, words]
    {
        const std::lock_guard guard(_lock);
        const auto found = std::find(_requests.begin(), _requests.end(), words);
        constexpr size_t Told = 12; // the last ones; there may be hundreds of downloads
        std::string sent = _requests.size() > Told ? " …" : "";
        for (size_t i = _requests.size() - std::min(_requests.size(), Told); i < _requests.size(); ++i)
            sent += " " + _requests[i];
        if (words == "none")
            return sent.empty() ? "" : "these were sent:" + sent;
        if (found == _requests.end())
            return sent.empty() ? "nothing was sent" : "only these were sent:" + sent;
        _requests.erase(_requests.begin(), found + 1);
        return std::string();
    };
    co_yield Wait(reason);
}

Routine Journey::Damage(std::string words)
{
    BearErrors();
    DamageFile(words);
    co_return;
}

Routine Journey::Trouble(std::string words)
{
    BearErrors();
    MakeTrouble(int(TakeNumber(words, 0)));
    co_return;
}

Routine Journey::SetBrowser(std::string words)
{
    BearErrors();
    HasBrowser = words == "on";
    co_return;
}

Routine Journey::PutServer(std::string words)
{
    if (words.ends_with(".json"))
        words = Shared::ReadWholeFile(std::filesystem::path(_name).parent_path() / words).value_or(words);
    if (!SetServer(words))
        throw std::runtime_error("the server knows no such state");
    co_return;
}

Routine Journey::Away(std::string words)
{
    Background::Set(true);
    PassMinutes(int64_t(TakeNumber(words, 0)));
    Background::Set(false);
    co_yield Frame{};
}

void Journey::PassMinutes(int64_t minutes)
{
    const Shared::Span time{minutes * Shared::TicksPerMinute};
    Clock::SetNow(Clock::Now() + time);
    if (PassTime)
        PassTime(time);
}

Routine Journey::Later(std::string words)
{
    Clock::SetNow(Clock::Now() + Shared::Span{int64_t(TakeNumber(words, 0)) * Shared::TicksPerMinute});
    co_return;
}

// For people, too: where to look for it in the code.
Routine Journey::WhoShows(std::string words)
{
    const std::string found = Shown::WhoShows(words);
    std::cout << (found.empty() ? "  nothing on the screen says that\n" : found) << std::flush;
    co_return;
}

// By the wall clock, since the last lap or the program's start. For people; nothing depends on it.
Routine Journey::Lap(std::string words)
{
    const auto now = std::chrono::steady_clock::now();
    const double seconds = std::chrono::duration<double>(now - std::exchange(LapStart, now)).count();
    std::cout << _name << ": " << words << ": " << std::round(seconds * 100) / 100 << " s" << std::endl;
    co_return;
}

Routine Journey::Keep(std::string words)
{
    for (const SceneObject* object : Shown::Find(words))
        if (const auto label = object->GetInChildren<Label>())
            Kept = label->Text;
    co_return;
}

Routine Journey::Restart(std::string words)
{
    _isElsewhere = words == "elsewhere";
    _restartLine = _steps[_step].Line;
    _step = _steps.size() - 1;
    co_return;
}

void Journey::EndRun()
{
    if (IsOver())
        return;
    if (!_monkey)
        Fail("the game ended");
    else if (_step + 1 < _steps.size()) // whoever is clumsy may leave; the next step begins the game anew
        _restartLine = _steps[_step].Line;
}

// While something loads, the clock is the real one, and many frames fit into the time of one. Every finger waits that
// out, too: it is as quick then as at any other time.
Routine Journey::RunFrames(std::string words)
{
    const double frames = TakeNumber(words, 1), end = Clock::RealTime() + (frames - 0.1) / 30;
    for (double left = frames; left > 0 || Clock::RealTime() < end; --left)
        co_yield Frame{};
}

Routine Journey::Capture(std::string words)
{
    if (!Program::SaveFrame(words))
        throw std::runtime_error("the picture can't be drawn or written");
    co_return;
}

Routine Journey::Record(std::string words)
{
    if (_recording)
        std::cout << _name << ": recorded " << _recording->Describe() << std::endl;
    _recording.reset();
    if (!words.empty())
        _recording.emplace(words);
    co_return;
}

Routine Journey::Watch(std::string words)
{
    _flashes.reset();
    if (!words.empty())
        _flashes.emplace(words);
    co_return;
}
