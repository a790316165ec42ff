#pragma once
#include "art/models/AnimEventInfo.hpp"
#include "core/QelComponent.hpp"
#include "core/util/NodeTransCache.hpp"
#include "engine/Clip.hpp"
#include "engine/Ease.hpp"
#include "engine/SceneFields.hpp"
#include "engine/Template.hpp"

#include <set>

namespace App
{

// Stands beside the clip player of a figure and does what its clips tell: throws effects, plays sounds and voices,
// moves the figure. Hits and other news go to the owner alone, who hears of everything else, too, before it happens.
class AnimationCallback final : public QelComponent
{
public:
    template <class Data>
    using OnEvent = Event<const ClipEvent&, const Data&>;
    OnEvent<AnimEvent::EffectData> OnPlayEffect;
    OnEvent<AnimEvent::AudioData> OnPlayAudio;
    OnEvent<AnimEvent::HitData> OnHit;
    OnEvent<AnimEvent::MovePosData> OnMovePos;
    OnEvent<AnimEvent::InfoData> OnInfo;

    // Who it is: the one that moves about, the model's root, and the node between them that steps aside.
    void SetSelfObj(SceneObject* selfObj, SceneObject* attachTrans, SceneObject* offsetTrans);
    void SetPos(AnimEvent::MovePosType type, Vector3 position) { _posTable[type] = position; } // in the world
    Vector3 GetPos(AnimEvent::MovePosType type) const;

    // What the numbers in shared motions stand for.
    void SetSkillTag(int64_t skillId);
    void SetVoiceTag(MstAudioVoiceCategoryEnum category, int64_t targetId);

    // Only the owner is told.
    void SetCallbackOnly(bool isOn);
    void SetCallbackOnly(AnimEvent::EventType type, bool isOn);
    bool IsCallbackOnly(AnimEvent::EventType type) const { return _callbackOnlys.contains(type); }

    AnimEventInfo GetEventInfo(const Clip* clip) const; // what it would do now
    static AnimEventInfo::Data GetEvent(const ClipEvent& event);

    void CallbackAE(const ClipEvent& event); // clips call it
    void RequestMovePos(const AnimEvent::MovePosData& data);
    void ClearEffect(); // takes away what still flies
    void Clear(); // and forgets the numbers

private:
    struct EffectInfo
    {
        Handle<SceneObject> Obj;
        std::optional<float> RemainLifeTime; // none: until it ends by itself
    };

    void Bind(SceneFields& fields) override { fields.BindOperations(this, NAMED(&AnimationCallback::CallbackAE)); }
    void EachFrame() override;
    void WhenDestroyed() override;

    void Execute(const ClipEvent&, std::monostate) {}
    void Execute(const ClipEvent& event, const AnimEvent::EffectData& data);
    void Execute(const ClipEvent& event, const AnimEvent::AudioData& data);
    void Execute(const ClipEvent& event, const AnimEvent::HitData& data) { OnHit(event, data); }
    void Execute(const ClipEvent& event, const AnimEvent::MovePosData& data);
    void Execute(const ClipEvent& event, const AnimEvent::InfoData& data) { OnInfo(event, data); }

    SceneObject* CreateEffect(const AnimEvent::EffectData& data, const Ref<const Template>& prefab, float scale);
    void SendOff(SceneObject* effect, const AnimEvent::EffectData& data);

    Handle<SceneObject> _selfObj, _selfAttachTrans, _selfOffsetTrans;
    NodeTransCache _selfNodeTransCache;
    std::map<AnimEvent::MovePosType, Vector3> _posTable;
    AnimEventInfo::TagInfo _tagInfo;
    std::vector<EffectInfo> _effectInfos;
    std::set<AnimEvent::EventType> _callbackOnlys;
};

} // namespace App
