#include "engine/ClipPlayer.hpp"

#include "engine/Clock.hpp"
#include "engine/ComponentLoop.hpp"
#include "engine/ContentFiles.hpp"
#include "engine/SceneFile.hpp"

#include <algorithm>
#include <cmath>
#include <map>

namespace Engine
{

using Shared::Json;

HOVRA_COMPONENT(ClipPlayer)

namespace
{

constexpr size_t None = size_t(-1);

// The copies of a template share their clips.
Shared::Ref<const Clip> ClipOf(const std::shared_ptr<const Json>& source)
{
    static std::map<const Json*, std::weak_ptr<const Clip>> known; // a clip keeps its source, so no address comes twice
    auto& place = known[source.get()];
    Shared::Ref<const Clip> clip = place.lock();
    if (!clip)
        place = clip = Shared::MakeRef<const Clip>(source);
    return clip;
}

std::shared_ptr<const Json> FindClips(const Json& name)
{
    static std::map<std::string, std::shared_ptr<const Json>> known;
    const std::string path = "clips/" + name.Text() + ".json";
    auto& clips = known[path];
    if (!clips)
    {
        const auto text = ContentFiles::Read(path);
        if (!text)
            name.Fail(path + " is missing");
        clips = std::make_shared<const Json>(Json::Parse(*text, path));
    }
    return clips;
}

} // namespace

void ClipPlayer::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_clips, _playsAutomatically, IgnoresTimeScale, Speed, OnEvent));
}

void ClipPlayer::Prepare()
{
    if (std::exchange(_isReady, true) || !_clips)
        return;
    try
    {
        const std::shared_ptr<const Json> clips = _clips->Is() == Json::Kind::Text ? FindClips(*_clips) : _clips;
        for (const Json& clip : clips->Expect(Json::Kind::Object).Items())
            AddClip(clip.Key(), ClipOf(std::shared_ptr<const Json>(clips, &clip)));
    }
    catch (const std::exception& error)
    {
        SceneFile::Report(error.what());
    }
}

void ClipPlayer::AddClip(std::string name, Shared::Ref<const Clip> clip)
{
    State state;
    state.Name = std::move(name);
    state.Source = std::move(clip);
    for (const Clip::Track& track : state.Source->Tracks())
        state.Channels.push_back(ChannelOf(track));
    if (State* same = FindState(state.Name))
        *same = std::move(state);
    else
        _states.push_back(std::move(state));
}

void ClipPlayer::RemoveClip(std::string_view name)
{
    std::erase_if(_states, [name](const State& state) { return state.Name == name; });
}

size_t ClipPlayer::ChannelOf(const Clip::Track& track)
{
    const auto known =
        std::find_if(_channels.begin(), _channels.end(), [&track](const auto& channel) { return channel.IsOf(track); });
    if (known != _channels.end())
        return size_t(known - _channels.begin());
    try
    {
        _channels.emplace_back(GetSceneObject(), track);
        return _channels.size() - 1;
    }
    catch (const std::exception& error)
    {
        SceneFile::Report(error.what());
        return None;
    }
}

const ClipPlayer::State* ClipPlayer::Find(std::string_view name) const
{
    const auto found =
        std::find_if(_states.begin(), _states.end(), [name](const State& state) { return state.Name == name; });
    return found != _states.end() ? &*found : nullptr;
}

ClipPlayer::State* ClipPlayer::FindState(std::string_view name) { return const_cast<State*>(Find(name)); }

void ClipPlayer::Start(State& state)
{
    state.Time = 0;
    state.NextEvent = 0;
    state.IsPlaying = state.IsFresh = true;
}

void ClipPlayer::Play(std::string_view name)
{
    State* state = FindState(name);
    if (!state)
        return;
    _queue.clear();
    for (State& other : _states)
        other.IsPlaying &= &other == state;
    if (!state->IsPlaying)
        Start(*state);
}

void ClipPlayer::PlayQueued(std::string_view name, QueueMode mode)
{
    if (mode == QueueMode::PlayNow || !IsPlaying())
        Play(name);
    else if (Find(name))
        _queue.emplace_back(name);
}

void ClipPlayer::Stop()
{
    _queue.clear();
    for (State& state : _states)
        state.IsPlaying = false;
}

void ClipPlayer::Stop(std::string_view name)
{
    if (State* state = FindState(name))
        state->IsPlaying = false;
}

void ClipPlayer::Sample()
{
    if (!IsPlaying())
        for (ClipChannel& channel : _channels)
            channel.WriteRest();
    for (const State& state : _states)
        if (state.IsPlaying)
            Show(state);
}

void ClipPlayer::SetNormalizedTime(std::string_view name, float time)
{
    State* state = FindState(name);
    if (!state)
        return;
    state->Time = double(std::max(time, 0.0f) * state->Length());
    const auto& events = state->Source->Events();
    const double round = state->Source->IsLooping() ? std::floor(std::max(time, 0.0f)) : 0;
    const double inRound = state->Time - round * double(state->Length());
    const auto next = std::find_if(
        events.begin(), events.end(), [inRound](const ClipEvent& event) { return double(event.Time) >= inRound; });
    state->NextEvent = size_t(round) * events.size() + size_t(next - events.begin());
}

bool ClipPlayer::IsPlaying() const
{
    return std::any_of(_states.begin(), _states.end(), [](const State& state) { return state.IsPlaying; });
}

bool ClipPlayer::IsFinished(std::string_view name) const
{
    const State* state = Find(name);
    return !_isReady || !IsActiveAndEnabled() || !state || !state->IsPlaying || state->Source->IsLooping()
        || state->Length() <= 0 || state->NormalizedTime() >= 1;
}

void ClipPlayer::WhenEnabled()
{
    _running.push_back(this);
    if (_playsAutomatically && !IsPlaying() && !_states.empty())
        Play(_states.front().Name);
}

void ClipPlayer::WhenDisabled()
{
    std::erase_if(_running, [this](const auto& player) { return !player || player == this; });
    Stop();
}

void ClipPlayer::UpdateAll()
{
    for (const auto& player : std::vector(_running)) // an event's handler may hide some
        if (player && player->IsActiveAndEnabled())
            ComponentLoop::Guard("clips", *player, [&player] { player->Update(); });
}

void ClipPlayer::Update()
{
    const double seconds = double((IgnoresTimeScale ? Clock::RealDeltaTime() : Clock::DeltaTime()) * Speed);
    std::vector<ClipEvent> events;
    for (size_t i = 0; i < _states.size(); ++i)
        if (_states[i].IsPlaying)
            for (ClipEvent& event : Advance(_states[i], seconds))
                events.push_back(std::move(event));
    if (!_queue.empty() && !IsPlaying())
    {
        if (State* next = FindState(_queue.front()))
        {
            Start(*next);
            for (ClipEvent& event : Advance(*next, 0))
                events.push_back(std::move(event));
        }
        _queue.pop_front();
    }
    const Handle<ClipPlayer> self = this;
    for (const ClipEvent& event : events)
        if (self)
            Fire(event);
}

std::vector<ClipEvent> ClipPlayer::Advance(State& state, double seconds)
{
    const double length = double(state.Length());
    const double before = state.Time;
    if (!std::exchange(state.IsFresh, false))
        state.Time += seconds;
    if (!state.Source->IsLooping() || length <= 0)
        state.IsPlaying = state.Time < length;
    else if (const double end = (std::floor(before / length) + 1) * length; !_queue.empty() && state.Time >= end)
    {
        state.IsPlaying = false;
        state.Time = end;
    }
    if (!state.IsPlaying && !state.Source->IsLooping())
        state.Time = length;
    Show(state);

    std::vector<ClipEvent> passed;
    const auto& events = state.Source->Events();
    while (!events.empty() && (state.NextEvent < events.size() || (state.Source->IsLooping() && length > 0)))
    {
        const ClipEvent& event = events[state.NextEvent % events.size()];
        if (double(state.NextEvent / events.size()) * length + double(event.Time) > state.Time)
            break;
        passed.push_back(event);
        ++state.NextEvent;
    }
    return passed;
}

void ClipPlayer::Show(const State& state)
{
    const double length = double(state.Length());
    double time = state.Time;
    if (state.Source->IsLooping() && state.IsPlaying && length > 0)
        time = std::fmod(time, length);
    const auto& tracks = state.Source->Tracks();
    for (size_t i = 0; i < tracks.size(); ++i)
        if (state.Channels[i] != None)
            _channels[state.Channels[i]].Write(tracks[i], float(std::min(time, length)));
}

void ClipPlayer::Fire(const ClipEvent& event)
{
    std::vector<Callback<void(const ClipEvent&)>> calls;
    for (Component* component : GetSceneObject()->Components())
        if (const auto call = FitOperation<const ClipEvent&>(SceneFields::Of(*component).FindOperation(event.Name)))
            calls.push_back(*call);
    OnEvent(event);
    for (const auto& call : calls)
        call(event);
}

} // namespace Engine
