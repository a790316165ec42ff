#include "engine/Clip.hpp"

#include "base/Enum.hpp"
#include "engine/ContentFiles.hpp"
#include "engine/FieldValue.hpp"
#include "engine/Palette.hpp"

#include <algorithm>
#include <map>

namespace Engine
{

using Shared::Json;

namespace
{

const std::vector<Json>& ItemsOf(const Json& list, size_t least, size_t most)
{
    const auto& items = list.Expect(Json::Kind::List).Items();
    if (items.size() < least || items.size() > most)
        list.Fail("a list of " + std::to_string(least) + " to " + std::to_string(most) + " values was expected");
    return items;
}

Clip::Key ReadKey(const Json& source)
{
    const auto& items = ItemsOf(source, 2, 3);
    Clip::Key key{.Time = float(items[0].Number()), .Value = &items[1]};
    switch (items[1].Is())
    {
    case Json::Kind::Flag: key.Numbers = {items[1].Flag() ? 1.0f : 0.0f}; break;
    case Json::Kind::Number: key.Numbers = {float(items[1].Number())}; break;
    case Json::Kind::Text:
        if (const auto colour = ParseColour(items[1].Text()))
            key.Numbers = {colour->R, colour->G, colour->B, colour->A};
        break;
    default: key.Numbers = ReadFloats(items[1], 1, 4);
    }
    if (items.size() > 2)
    {
        const auto ease = Shared::Parse<Ease>(items[2].Text());
        if (!ease)
            items[2].Fail("no ease is called " + items[2].Text());
        key.Way = *ease;
    }
    return key;
}

Clip::Track ReadTrack(const std::string& object, const Json& source)
{
    Clip::Track track{object, source.Key(), &source, {}};
    for (const Json& item : source.Expect(Json::Kind::List).Items())
    {
        track.Keys.push_back(ReadKey(item));
        if (track.Keys.size() > 1 && track.Keys.back().Time < track.Keys[track.Keys.size() - 2].Time)
            item.Fail("the keys stand in the order of their times");
    }
    if (track.Keys.empty())
        source.Fail("a track needs a key");
    return track;
}

ClipEvent ReadEvent(const Json& source)
{
    const auto& items = ItemsOf(source, 2, 4);
    ClipEvent event{.Time = float(items[0].Number()), .Name = items[1].Text()};
    if (items.size() > 2)
        event.Number = int(items[2].Number());
    if (items.size() > 3)
        event.Text = items[3].Is() == Json::Kind::Object ? items[3].Write() : items[3].Text();
    return event;
}

} // namespace

Shared::Ref<const Clip> Clip::Of(const std::shared_ptr<const Json>& source)
{
    static std::map<const Json*, std::weak_ptr<const Clip>> known; // a clip keeps its source, so no address comes twice
    auto& place = known[source.get()];
    Shared::Ref<const Clip> clip = place.lock();
    if (!clip)
        place = clip = Shared::MakeRef<const Clip>(source);
    return clip;
}

std::shared_ptr<const Json> Clip::FindSet(const std::string& file)
{
    static std::map<std::string, std::weak_ptr<const Json>> known; // as long as somebody has a clip of it
    auto& place = known[file];
    std::shared_ptr<const Json> set = place.lock();
    if (!set)
        if (const auto text = ContentFiles::Read(file))
            place = set = std::make_shared<const Json>(Json::Parse(*text, file));
    return set;
}

Shared::Ref<const Clip> Clip::Find(const std::string& file)
{
    const size_t mark = file.find('#');
    const auto set = FindSet(file.substr(0, mark));
    const Json* clip = set && mark != std::string::npos ? set->Find(file.substr(mark + 1)) : nullptr;
    return clip ? Of(std::shared_ptr<const Json>(set, clip)) : nullptr;
}

Clip::Clip(std::shared_ptr<const Json> source) : _source(std::move(source))
{
    const Json* length = nullptr;
    for (const Json& member : _source->Expect(Json::Kind::Object).Items())
        if (member.Key() == "length")
            length = &member;
        else if (member.Key() == "loop")
            _isLooping = member.Flag();
        else if (member.Key() == "events")
            for (const Json& event : member.Expect(Json::Kind::List).Items())
                _events.push_back(ReadEvent(event));
        else
            for (const Json& track : member.Expect(Json::Kind::Object).Items())
                _tracks.push_back(ReadTrack(member.Key(), track));

    std::stable_sort(_events.begin(), _events.end(), [](const auto& a, const auto& b) { return a.Time < b.Time; });
    if (!_events.empty())
        _length = _events.back().Time;
    for (const Track& track : _tracks)
        _length = std::max(_length, track.Keys.back().Time);
    if (length)
        _length = float(length->Number());
}

} // namespace Engine
