#include "engine/ClipPlayer.hpp"

#include "engine/Clock.hpp"
#include "engine/ComponentLoop.hpp"
#include "engine/MakesObjects.hpp"
#include "engine/SceneFile.hpp"

#include <algorithm>
#include <cmath>

namespace Engine
{

using Shared::Json;

HOVRA_COMPONENT(ClipPlayer)

namespace
{

constexpr size_t None = size_t(-1);

} // namespace

void ClipPlayer::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_clips, _playsAutomatically, IgnoresTimeScale, Speed, OnEvent));
}

void ClipPlayer::Prepare()
{
    if (std::exchange(_isReady, true) || !_clips)
        return;
    if (const auto maker = Get<MakesObjects>())
        maker->Prepare();
    SceneFile::Try(
        [&]
        {
            const bool isSet = _clips->Is() == Json::Kind::Text;
            const std::shared_ptr<const Json> clips =
                isSet ? Clip::FindSet(Clip::Folder + _clips->Text() + ".json") : _clips;
            if (!clips)
                _clips->Fail("no clips are called " + _clips->Text());
            for (const Json& clip : clips->Expect(Json::Kind::Object).Items())
                AddClip(clip.Key(), Clip::Of(std::shared_ptr<const Json>(clips, &clip)));
        });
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
    size_t channel = None;
    SceneFile::Try(
        [&]
        {
            _channels.emplace_back(GetSceneObject(), track);
            channel = _channels.size() - 1;
        });
    return channel;
}

const ClipPlayer::State* ClipPlayer::Find(std::string_view name) const
{
    const auto found =
        std::find_if(_states.begin(), _states.end(), [name](const State& state) { return state.Name == name; });
    return found != _states.end() ? &*found : nullptr;
}

ClipPlayer::State* ClipPlayer::FindState(std::string_view name) { return const_cast<State*>(Find(name)); }

void ClipPlayer::Start(State& state, int layer, float fadeSeconds)
{
    const bool hasOthers = fadeSeconds > 0
        && std::any_of(_states.begin(), _states.end(),
            [layer](const State& other) { return other.Stands && other.Layer == layer; });
    if (!hasOthers)
        std::erase_if(_leaving, [layer](const State& other) { return other.Layer == layer; });
    for (State& other : _states)
        if (other.Stands && other.Layer == layer)
        {
            if (hasOthers)
                _leaving.push_back(other);
            other.IsPlaying = other.Stands = false;
        }
    ++state.Runs;
    state.Time = 0;
    state.NextEvent = 0;
    state.Layer = layer;
    state.Growth = hasOthers ? 0.0f : 1.0f;
    state.FadeSeconds = fadeSeconds;
    state.IsPaused = false;
    state.IsPlaying = state.IsFresh = state.Stands = true;
    _topLayer = std::max(_topLayer, layer);
}

void ClipPlayer::Play(std::string_view name, int layer) { CrossFade(name, 0, layer); }

void ClipPlayer::CrossFade(std::string_view name, float seconds, int layer)
{
    const State* state = Find(name);
    if (state && state->IsPlaying && !state->IsPaused && state->Layer == layer)
        ClearQueue(layer);
    else
        Restart(name, seconds, layer);
}

void ClipPlayer::Restart(std::string_view name, float fadeSeconds, int layer)
{
    State* state = FindState(name);
    if (!state || layer < 0)
        return;
    ClearQueue(layer);
    Start(*state, layer, fadeSeconds);
}

void ClipPlayer::ClearQueue(int layer)
{
    std::erase_if(_queue, [layer](const Queued& queued) { return queued.Layer == layer; });
}

void ClipPlayer::PlayQueued(std::string_view name, QueueMode mode, int layer, float fadeSeconds)
{
    if (mode == QueueMode::PlayNow || !IsPlaying(layer))
        CrossFade(name, fadeSeconds, layer);
    else if (Find(name))
        _queue.push_back({std::string(name), layer, fadeSeconds});
}

void ClipPlayer::Stop()
{
    _queue.clear();
    _leaving.clear();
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
    if (IsPlaying())
        return Show();
    for (State& state : _states)
        state.Stands = false;
    for (size_t i = 0; i < _channels.size(); ++i) // whoever is shown may add a clip, and channels with it
        _channels[i].ShowRest();
}

const ClipPlayer::State* ClipPlayer::FindShown(std::string_view name) const
{
    const State* state = Find(name);
    if (state && state->Stands)
        return state;
    const auto leaving =
        std::find_if(_leaving.rbegin(), _leaving.rend(), [name](const State& other) { return other.Name == name; });
    return leaving != _leaving.rend() ? &*leaving : nullptr;
}

float ClipPlayer::GetWeight(std::string_view name) const
{
    const State* state = FindShown(name);
    if (!state)
        return 0;
    float weight = state->Weight * state->Growth;
    for (const State& other : _states) // a leaving one is a copy
        if (state != Find(name) && other.Stands && other.Layer == state->Layer)
            weight *= 1 - other.Growth;
    return weight;
}

void ClipPlayer::SetSpeed(std::string_view name, float speed)
{
    if (State* state = FindState(name))
        state->Speed = speed;
}

void ClipPlayer::SetPaused(std::string_view name, bool isPaused)
{
    if (State* state = FindState(name))
        state->IsPaused = isPaused;
}

void ClipPlayer::SetWeight(std::string_view name, float weight)
{
    if (State* state = FindState(name))
        state->Weight = std::clamp(weight, 0.0f, 1.0f);
}

void ClipPlayer::SetNormalizedTime(std::string_view name, float time)
{
    if (State* state = FindState(name))
        GoTo(*state, double(std::max(time, 0.0f) * state->Length()));
}

void ClipPlayer::GoTo(State& state, double time)
{
    state.Time = time;
    const auto& events = state.Source->Events();
    const double length = double(state.Length());
    const double round = state.Source->IsLooping() && length > 0 ? std::floor(time / length) : 0;
    const double inRound = time - round * length;
    const auto next = std::find_if(
        events.begin(), events.end(), [inRound](const ClipEvent& event) { return double(event.Time) >= inRound; });
    state.NextEvent = size_t(round) * events.size() + size_t(next - events.begin());
}

bool ClipPlayer::IsPlaying(int layer) const
{
    return std::any_of(_states.begin(), _states.end(),
        [layer](const State& state) { return state.IsPlaying && !state.IsPaused && state.Layer == layer; });
}

bool ClipPlayer::IsPlaying() const
{
    return std::any_of(_states.begin(), _states.end(), [](const State& state) { return state.IsPlaying; });
}

bool ClipPlayer::IsQueued(std::string_view name) const
{
    return std::any_of(_queue.begin(), _queue.end(), [name](const Queued& queued) { return queued.Name == name; });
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
    if (StopsWhenHidden)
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
    if (!IsPaused && Clock::FrameCount() > _ledUntil)
        MoveOn(double((IgnoresTimeScale ? Clock::RealDeltaTime() : Clock::DeltaTime()) * Speed));
}

void ClipPlayer::MoveOn(double seconds)
{
    if (!IsPlaying() && _leaving.empty() && _queue.empty())
        return;
    for (State& state : _states)
        if (state.IsPlaying && !state.IsPaused)
            Advance(state, seconds);
    for (size_t i = 0; i < _queue.size();)
        if (IsPlaying(_queue[i].Layer))
            ++i;
        else
        {
            const Queued next = _queue[i];
            _queue.erase(_queue.begin() + ptrdiff_t(i));
            if (State* state = FindState(next.Name))
            {
                Start(*state, next.Layer, next.FadeSeconds);
                Advance(*state, 0);
            }
        }
    Fade(float(seconds));
    Show();
    Fire();
}

void ClipPlayer::Advance(State& state, double seconds)
{
    const double length = double(state.Length());
    const double before = state.Time;
    const bool isLooping = state.Source->IsLooping() && length > 0;
    if (!std::exchange(state.IsFresh, false))
        state.Time += seconds * double(state.Speed);
    const bool isAwaited = std::any_of(
        _queue.begin(), _queue.end(), [&state](const Queued& queued) { return queued.Layer == state.Layer; });
    if (!isLooping)
    {
        state.IsPlaying = state.Time < length;
        if (!state.IsPlaying)
            state.Time = length;
    }
    else if (const double end = (std::floor(before / length) + 1) * length; isAwaited && state.Time >= end)
    {
        state.IsPlaying = false;
        state.Time = end;
    }
    Pass(state);
}

void ClipPlayer::Pass(State& state)
{
    const double length = double(state.Length());
    const auto& events = state.Source->Events();
    while (!events.empty() && (state.NextEvent < events.size() || (state.Source->IsLooping() && length > 0)))
    {
        const ClipEvent& event = events[state.NextEvent % events.size()];
        if (double(state.NextEvent / events.size()) * length + double(event.Time) > state.Time)
            break;
        ClipEvent& passed = _passed.emplace_back(event);
        passed.Clip = state.Name;
        passed.Left = state.Length() - event.Time;
        ++state.NextEvent;
    }
}

void ClipPlayer::Lead(std::string_view name, double time, float fadeSeconds, float seconds)
{
    State* state = FindState(name);
    if (!state)
        return;
    if (!state->Stands || state->Layer != 0)
        Start(*state, 0, fadeSeconds);
    if (time < state->Time)
        GoTo(*state, time);
    state->Time = time;
    state->IsFresh = false;
    state->IsPlaying = state->Source->IsLooping() || time < double(state->Length());
    Pass(*state);
    _ledUntil = Clock::FrameCount() + 1;
    Fade(seconds);
    Show();
    Fire();
}

// Clips that grow, and those that they grow out of, which no longer tell anything.
void ClipPlayer::Fade(float seconds)
{
    if (_leaving.empty())
        return;
    for (State& state : _leaving)
        if (state.IsPlaying)
            state.Time += double(seconds * state.Speed);
    for (State& state : _states)
        if (state.Stands && state.Growth < 1 && !state.IsPaused)
            state.Growth = std::min(state.Growth + seconds / state.FadeSeconds, 1.0f);
}

void ClipPlayer::Show()
{
    for (ClipChannel& channel : _channels)
        channel.Begin();
    for (int layer = 0; layer <= _topLayer; ++layer)
    {
        bool isGrown = true;
        for (const State& state : _leaving)
            if (state.Layer == layer)
                Mix(state);
        for (const State& state : _states)
            if (state.Layer == layer && state.Stands)
            {
                Mix(state);
                isGrown &= state.Growth >= 1;
            }
        if (isGrown && !_leaving.empty())
            std::erase_if(_leaving, [layer](const State& state) { return state.Layer == layer; });
    }
    for (size_t i = 0; i < _channels.size(); ++i) // as in Sample()
        _channels[i].Finish();
}

void ClipPlayer::Mix(const State& state)
{
    const double length = double(state.Length());
    double time = std::min(state.Time, length);
    if (state.Source->IsLooping() && length > 0 && (state.IsPlaying || state.Time < length))
        time = std::fmod(state.Time, length);
    const ClipChannel::Share share{state.Layer, state.Weight, state.Growth};
    const auto& tracks = state.Source->Tracks();
    for (size_t i = 0; i < tracks.size(); ++i)
        if (state.Channels[i] != None)
            _channels[state.Channels[i]].Mix(tracks[i], float(time), share);
    if (!_leaving.empty())
        for (size_t i = 0; i < _channels.size(); ++i)
            if (_channels[i].IsIn(state.Layer)
                && std::find(state.Channels.begin(), state.Channels.end(), i) == state.Channels.end())
                _channels[i].MixNothing(share);
}

void ClipPlayer::Fire()
{
    const Handle<ClipPlayer> self = this;
    for (const ClipEvent& event : std::exchange(_passed, {}))
    {
        std::vector<Callback<void(const ClipEvent&)>> calls;
        for (Component* component : GetSceneObject()->Components())
            if (const auto call = FitOperation<const ClipEvent&>(SceneFields::Of(*component).FindOperation(event.Name)))
                calls.push_back(*call);
        OnEvent(event);
        for (const auto& call : calls)
            call(event);
        if (!self)
            return;
    }
}

} // namespace Engine
