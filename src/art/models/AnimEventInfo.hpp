#pragma once
#include "core/App.hpp"
#include "records/art/anim_event.hpp"
#include "records/master/audio.hpp"

#include <map>
#include <variant>
#include <vector>

namespace App
{

// What a clip makes happen, and when.
struct AnimEventInfo
{
    // A motion that many share names its effects and sounds by small numbers; what they stand for differs from skill to
    // skill and from voice to voice.
    enum class TagType
    {
        Effect,
        Se,
        Voice
    };
    class TagInfo
    {
    public:
        struct TagParam
        {
            int64_t TargetId = 0;
            MstAudioVoiceCategoryEnum VoiceCategory{};
            float Scale = 0; // of an effect
        };

        void AddTargetId(TagType type, int64_t tagId, TagParam param); // nothing without a target
        TagParam Get(TagType type, int64_t tagId) const; // zeros for an unknown one
        template <class Event>
        int64_t Resolve(TagType type, const Event& event) const; // the effect or sound that it means; 0 for none
        void Clear() { _params.clear(); }
        void Clear(TagType type);

    private:
        std::map<std::pair<TagType, int64_t>, TagParam> _params;
    };

    using Data = std::variant<std::monostate, AnimEvent::EffectData, AnimEvent::AudioData, AnimEvent::HitData,
        AnimEvent::MovePosData, AnimEvent::InfoData>;
    struct EventData
    {
        float Time = 0; // seconds
        Data What; // nothing when it can't be read
    };

    TagInfo Tag;
    std::vector<EventData> Events;

    std::vector<int64_t> GetUseVfxIds() const; // to be loaded before it plays
};

template <class Event>
int64_t AnimEventInfo::TagInfo::Resolve(TagType type, const Event& event) const
{
    switch (event.Assign)
    {
    case AnimEvent::AssignType::Unique: return event.Id;
    case AnimEvent::AssignType::Tag: return Get(type, event.Id).TargetId;
    default: return 0;
    }
}

} // namespace App
