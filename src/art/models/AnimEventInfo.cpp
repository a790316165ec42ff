/*
 * Keeps what tag numbers stand for, by type and number, and lists the effects that a clip's events
 * need. GetUseVfxIds resolves effects through Tag, so the tags must be filled in before it is
 * asked.
 */
#include "art/models/AnimEventInfo.hpp"

#include <algorithm>

namespace App
{

void AnimEventInfo::TagInfo::AddTargetId(TagType type, int64_t tagId, TagParam param)
{
    if (param.TargetId > 0)
        _params[{type, tagId}] = param;
}

AnimEventInfo::TagInfo::TagParam AnimEventInfo::TagInfo::Get(TagType type, int64_t tagId) const
{
    const auto found = _params.find({type, tagId});
    return found == _params.end() ? TagParam() : found->second;
}

void AnimEventInfo::TagInfo::Clear(TagType type)
{
    std::erase_if(_params, [type](const auto& param) { return param.first.first == type; });
}

std::vector<int64_t> AnimEventInfo::GetUseVfxIds() const
{
    std::vector<int64_t> ids;
    for (const EventData& event : Events)
        if (const auto* effect = std::get_if<AnimEvent::EffectData>(&event.What))
        {
            const int64_t id = Tag.Resolve(TagType::Effect, *effect);
            // A tag and a plain id may lead to the same effect, which is listed once.
            if (id > 0 && std::ranges::find(ids, id) == ids.end())
                ids.push_back(id);
        }
    return ids;
}

} // namespace App
