#include "engine/sequence/SequenceTrack.hpp"

#include "engine/ClipPlayer.hpp"
#include "engine/SceneFile.hpp"
#include "engine/sequence/Director.hpp"
#include "engine/space/ParticleSystem.hpp"

#include <algorithm>
#include <cmath>

namespace Engine
{

using Shared::Json;

namespace
{

SequenceTrack::Span ReadSpan(const Json& source)
{
    const auto& items = source.Expect(Json::Kind::List).Items();
    if (items.size() != 2 || items[0].Number() < 0 || items[1].Number() < items[0].Number())
        source.Fail("a start and an end were expected");
    return {items[0].Number(), items[1].Number()};
}

// The items of a list, each with its time first, in the order of their times.
template <class F>
void ReadTimes(const Json& source, size_t most, F&& add)
{
    double before = 0;
    for (const Json& item : source.Expect(Json::Kind::List).Items())
        SceneFile::Try(
            [&]
            {
                const auto& parts = item.Expect(Json::Kind::List).Items();
                if (parts.size() < 2 || parts.size() > most)
                    item.Fail("2 to " + std::to_string(most) + " values were expected");
                if (parts[0].Number() < before)
                    item.Fail("they stand in the order of their times, from 0 on");
                before = parts[0].Number();
                add(before, parts);
            });
}

} // namespace

void SequenceTrack::Bind(SceneFields& fields)
{
    fields.BindOptional("name, object, tracks, muted, at", Name, Object, Tracks, IsMuted, SoundTimes);
    fields.BindOptional(NAMED(_clips, _fade, _marks, _loop, _skip, _number, _waits, _endless, _clip, _music, _ambience,
        _sound, _voice, _category));
}

void SequenceTrack::Prepare(SequenceTrack* group)
{
    _group = group;
    for (SequenceTrack& track : Tracks)
        track.Prepare(this);
    const auto read = [](const Shared::Ref<const Json>& source, auto&& reader)
    {
        if (source)
            SceneFile::Try([&] { reader(*source); });
    };
    read(_marks,
        [this](const Json& source)
        {
            ReadTimes(source, 3,
                [this](double time, const auto& parts)
                {
                    Marks.push_back({time, int(parts[1].Number()), parts.size() > 2 ? parts[2].Text() : std::string()});
                });
        });
    read(_loop, [this](const Json& source) { Loop = ReadSpan(source); });
    read(_endless, [this](const Json& source) { _running = ReadSpan(source); });
    read(_skip,
        [this](const Json& source)
        {
            const Span span = ReadSpan(source);
            Skip = {.Start = span.Start, .End = span.End, .Number = _number, .Waits = _waits};
        });
    const Shared::Ref<const Json>* const sounds[] = {&_music, &_ambience, &_sound, &_voice};
    for (size_t i = 0; i < std::size(sounds); ++i)
        read(*sounds[i],
            [&](const Json& source) { Sound = {SequenceSound::Kind(i), int64_t(source.Number()), _category}; });
    read(_clips, [this](const Json&) { ReadClips(); });
}

void SequenceTrack::ReadClips()
{
    const std::shared_ptr<const Json> clips = _clips;
    ReadTimes(*clips, 2,
        [&](double time, const auto& parts)
        {
            if (parts[1].Is() == Json::Kind::Text)
                _entries.push_back({time, parts[1].Text(), {}});
            else
                _entries.push_back(
                    {time, {}, Shared::MakeRef<const Clip>(std::shared_ptr<const Json>(clips, &parts[1]))});
        });
    if (ClipPlayer* player = Player())
    {
        player->Prepare();
        for (const Entry& entry : _entries)
            if (!entry.Own && !player->Find(entry.Name))
                clips->Fail(Object->Name + " has no clip " + entry.Name);
    }
    FindChannels();
}

ClipPlayer* SequenceTrack::Player() const
{
    return Object ? static_cast<ClipPlayer*>(Object->Get<ClipPlayer>()) : nullptr;
}

void SequenceTrack::FindChannels()
{
    _channels.clear();
    for (const Entry& entry : _entries)
        for (size_t i = 0; Object && entry.Own && i < entry.Own->Tracks().size(); ++i)
            SceneFile::Try(
                [&]
                {
                    const Clip::Track& keys = entry.Own->Tracks()[i];
                    auto channel = std::find_if(_channels.begin(), _channels.end(),
                        [&keys](const Channel& known) { return known.Property.IsOf(keys); });
                    if (channel == _channels.end())
                        channel = _channels.insert(channel, {ClipChannel(Object, keys), {}, false});
                    channel->Uses.push_back({entry.Start, entry.Own.get(), &keys});
                });
}

void SequenceTrack::SetObject(SceneObject* object)
{
    Rest();
    Object = object;
    if (ClipPlayer* player = Player())
        player->Prepare();
    FindChannels();
}

void SequenceTrack::SetClip(std::string_view name, const Shared::Ref<const Clip>& clip)
{
    const auto entry =
        std::find_if(_entries.begin(), _entries.end(), [name](const Entry& known) { return known.Name == name; });
    ClipPlayer* player = Player();
    if (entry == _entries.end() || !player || !clip)
        return;
    // Under a name of its own: the player's clip stays for everybody else.
    player->AddClip(Name + "/" + std::string(name), clip);
    entry->Name = Name + "/" + std::string(name);
}

double SequenceTrack::End() const
{
    double end = Marks.empty() ? 0 : Marks.back().Time;
    if (Loop)
        end = std::max(end, Loop->End);
    if (Skip)
        end = std::max(end, Skip->End);
    if (_running)
        end = std::max(end, _running->End);
    for (const float time : SoundTimes)
        end = std::max(end, double(time));
    for (const Entry& entry : _entries)
    {
        const ClipPlayer* player = Player();
        const ClipPlayer::State* state = player ? player->Find(entry.Name) : nullptr;
        const Clip* clip = entry.Own ? entry.Own.get() : state ? state->Source.get() : nullptr;
        end = std::max(end, entry.Start + (clip && !clip->IsLooping() ? double(clip->Length()) : 0));
    }
    for (const SequenceTrack& track : Tracks)
        end = std::max(end, track.End());
    return end;
}

void SequenceTrack::Show(double time, float seconds, bool isPlaying)
{
    const bool isSilent = IsSilent();
    const Entry* now = nullptr;
    for (const Entry& entry : _entries)
        if (!entry.Own && entry.Start <= time)
            now = &entry;
    if (ClipPlayer* player = now && !isSilent ? Player() : nullptr)
        player->Lead(now->Name, time - now->Start, _fade, seconds);

    for (Channel& channel : _channels)
    {
        const Channel::Use* use = nullptr;
        for (const Channel::Use& candidate : channel.Uses)
            if (candidate.Start <= time && !isSilent)
                use = &candidate;
        if (use)
        {
            double moment = time - use->Start;
            if (use->Source->IsLooping() && use->Source->Length() > 0)
                moment = std::fmod(moment, double(use->Source->Length()));
            channel.Property.Show(*use->Keys, float(moment));
        }
        else if (channel.IsMoved)
            channel.Property.ShowRest();
        channel.IsMoved = use;
    }
    if (_running)
        SetRunning(isPlaying && !isSilent && _running->Has(time));
}

void SequenceTrack::Rest() { SetRunning(false); }

void SequenceTrack::SetRunning(bool isRunning)
{
    if (std::exchange(_isRunning, isRunning) == isRunning || !Object)
        return;
    if (const auto paper = Object->Get<ParticleSystem>())
    {
        paper->Stop();
        paper->Clear();
        if (isRunning)
            paper->Play();
    }
    if (const auto director = Object->Get<Director>())
        isRunning ? director->Restart() : director->Stop();
    if (ClipPlayer* player = _clip.empty() ? nullptr : Player())
        isRunning ? player->CrossFade(_clip, _fade) : player->Stop(_clip);
}

} // namespace Engine
