#include "engine/sequence/Director.hpp"

#include "engine/Clock.hpp"
#include "engine/ComponentLoop.hpp"

#include <algorithm>

namespace Engine
{

HOVRA_COMPONENT(Director)

namespace
{

constexpr double ShortestLoop = 0.01; // a shorter one holds the sequence
constexpr double Stale = 0.5; // a sound that was due so long ago isn't played any more

template <class Tracks, class F>
void ForEachTrack(Tracks& tracks, F&& visit)
{
    for (auto& track : tracks)
        if (track.Tracks.empty())
            visit(track);
        else
            ForEachTrack(track.Tracks, visit);
}

} // namespace

void Director::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(_tracks, _playsOnWake, _length, IgnoresTimeScale, OnMark, OnSkip));
}

template <class F>
void Director::ForEach(F&& visit)
{
    ForEachTrack(_tracks, visit);
}

void Director::Prepare()
{
    if (std::exchange(_isReady, true))
        return;
    for (SequenceTrack& track : _tracks)
        track.Prepare();
    Measure();
    ForEach(
        [this](SequenceTrack& track)
        {
            for (size_t i = 0; i < track.Marks.size(); ++i)
                _points.push_back({track.Marks[i].Time, Point::Kind::Mark, &track, i});
            for (const float time : track.SoundTimes)
                _points.push_back({double(time), Point::Kind::Sound, &track});
            if (track.Skip)
                _points.push_back({track.Skip->End, Point::Kind::SkipEnd, &track});
            if (track.Loop)
                _points.push_back({track.Loop->End, Point::Kind::LoopEnd, &track});
        });
    std::stable_sort(_points.begin(), _points.end(),
        [](const Point& a, const Point& b) { return std::pair(a.Time, a.Is) < std::pair(b.Time, b.Is); });
}

void Director::Measure()
{
    _duration = double(_length);
    for (const SequenceTrack& track : _tracks)
        if (_length <= 0)
            _duration = std::max(_duration, track.End());
}

void Director::WhenEnabled()
{
    _running.push_back(this);
    if (_playsOnWake)
        Restart();
}

void Director::WhenDisabled()
{
    std::erase_if(_running, [this](const auto& director) { return !director || director == this; });
    _isPlaying = false;
    Rest();
}

void Director::Play()
{
    Prepare();
    if (_isPlaying)
        return;
    if (_time >= _duration)
        Stop();
    _isPlaying = _isFresh = true;
}

void Director::Restart()
{
    Prepare();
    Stop();
    Evaluate();
    Play();
}

void Director::Stop()
{
    _isPlaying = _areLoopsOver = false;
    ++_jumps;
    _time = 0;
    _next = 0;
    Rest();
    ForEach(
        [](SequenceTrack& track)
        {
            track.IsCutOff = false;
            if (track.Skip)
                track.Skip->Skip = track.Skip->IsOver = false;
        });
}

void Director::SetTime(double time)
{
    time = std::clamp(time, 0.0, _duration);
    if (time < _time || !_isPlaying)
        _next = FirstFrom(time);
    _time = time;
    ++_jumps;
}

void Director::Evaluate()
{
    Prepare();
    Show(0);
}

Routine Director::WaitForFinished(Handle<Director> director)
{
    while (director && director->IsActiveAndEnabled() && director->IsPlaying())
        co_yield Frame{};
}

SequenceTrack* Director::FindTrack(std::string_view name)
{
    SequenceTrack* found = nullptr;
    ForEach([&](SequenceTrack& known) { found = found || known.Name != name ? found : &known; });
    return found;
}

void Director::BindObject(std::string_view track, SceneObject* object)
{
    if (SequenceTrack* found = FindTrack(track))
        found->SetObject(object);
    Measure();
}

void Director::BindObjects(std::string_view track, SceneObject* object)
{
    ForEach(
        [&](SequenceTrack& known)
        {
            if (known.Name == track)
                known.SetObject(object);
        });
    Measure();
}

void Director::SetControlObject(std::string_view track, SceneObject* object)
{
    Prepare();
    if (SequenceTrack* found = FindTrack(track); found && found->IsEndless())
        found->SetObject(object);
}

void Director::SetRuntimeMute(std::string_view track)
{
    if (SequenceTrack* found = FindTrack(track))
        found->IsCutOff = true;
}

void Director::SetMute(std::string_view track, bool isMuted)
{
    ForEach([&](SequenceTrack& known) { known.IsMuted = known.Name == track ? isMuted : known.IsMuted; });
}

void Director::SetMuteTrackGroup(std::string_view group, bool isMuted)
{
    for (SequenceTrack& track : _tracks)
        if (track.Name == group)
        {
            track.IsMuted = isMuted;
            for (SequenceTrack& below : track.Tracks)
                below.IsMuted = isMuted;
        }
}

void Director::SetMuteTrackGroupAll(bool isMuted)
{
    for (const SequenceTrack& track : _tracks)
        SetMuteTrackGroup(track.Name, isMuted);
}

void Director::SetMuteTrackGroupFromPath(std::string_view path, bool isMuted)
{
    std::vector<SequenceTrack>* tracks = &_tracks;
    for (SequenceTrack* found = nullptr;; tracks = &found->Tracks)
    {
        const size_t slash = path.find('/');
        const auto track = std::find_if(tracks->begin(), tracks->end(),
            [name = path.substr(0, slash)](const SequenceTrack& known) { return known.Name == name; });
        if (track == tracks->end())
            return;
        found = &*track;
        if (slash == path.npos)
        {
            found->IsMuted = isMuted;
            return;
        }
        path.remove_prefix(slash + 1);
    }
}

void Director::SetAnimationClip(std::string_view track, std::string_view name, const Shared::Ref<const Clip>& clip)
{
    Prepare();
    if (SequenceTrack* found = FindTrack(track))
        found->SetClip(name, clip);
    Measure();
}

size_t Director::FirstFrom(double time) const
{
    const auto first =
        std::find_if(_points.begin(), _points.end(), [time](const Point& point) { return point.Time >= time; });
    return size_t(first - _points.begin());
}

void Director::UpdateAll()
{
    for (size_t i = 0; i < _running.size(); ++i) // a handler may show or hide some
        if (const Handle<Director> director = _running[i]; director && director->_isPlaying)
            ComponentLoop::Guard("sequences", *director, [&director] { director->Update(); });
}

void Director::Update()
{
    const Handle<Director> self = this;
    const float seconds = IgnoresTimeScale ? Clock::RealDeltaTime() : Clock::DeltaTime();
    MoveOn(std::exchange(_isFresh, false) ? 0 : double(seconds));
    if (self && _isPlaying)
        AskSkips();
    if (!self || !_isPlaying)
        return;
    Show(seconds);
    if (_time >= _duration && (_next >= _points.size() || _points[_next].Time > _duration))
    {
        _isPlaying = false;
        Rest();
    }
}

// Walks from one thing to the next, so that a long frame leaves none out.
void Director::MoveOn(double seconds)
{
    const Handle<Director> self = this;
    double goal = _time + seconds;
    while (_next < _points.size() && _points[_next].Time <= std::min(goal, _duration))
    {
        const size_t next = _next++;
        const int jumps = _jumps;
        const bool goesOn = Pass(_points[next], goal);
        if (!self || !_isPlaying)
            return;
        if (jumps != _jumps)
            goal = _time; // somebody has set the time: the frame ends there
        else if (!goesOn)
        {
            _next = next;
            return;
        }
    }
    _time = std::min(goal, _duration);
}

// False when it waits there.
bool Director::Pass(const Point& point, double& goal)
{
    const bool isJumpedOver = point.Time < _time;
    _time = std::max(_time, point.Time);
    SequenceTrack& track = *point.Track;
    if (track.IsSilent())
        return true;
    switch (point.Is)
    {
    case Point::Kind::Mark: OnMark(track.Marks[point.Index]); return true;
    case Point::Kind::Sound:
        if (track.Sound && !isJumpedOver && goal - point.Time < Stale)
            OnSound(*track.Sound);
        return true;
    case Point::Kind::SkipEnd: track.Skip->IsOver = true; return isJumpedOver || !track.Skip->Waits;
    case Point::Kind::LoopEnd: break;
    }
    if (isJumpedOver || _areLoopsOver)
        return true;
    const auto [start, end] = *track.Loop;
    if (end - start < ShortestLoop)
        return false;
    goal -= end - start;
    _time = start;
    _next = FirstFrom(start);
    return true;
}

void Director::AskSkips()
{
    ForEach(
        [this](SequenceTrack& track)
        {
            if (!track.Skip || track.IsSilent() || !_isPlaying || _time < track.Skip->Start || _time > track.Skip->End)
                return;
            OnSkip(*track.Skip);
            if (track.Skip->Skip && !std::exchange(track.Skip->IsOver, true))
                SetTime(track.Skip->End);
        });
    MoveOn(0);
}

void Director::Show(float seconds)
{
    ForEach([&](SequenceTrack& track) { track.Show(_time, seconds, _isPlaying); });
}

void Director::Rest()
{
    ForEach([](SequenceTrack& track) { track.Rest(); });
}

} // namespace Engine
