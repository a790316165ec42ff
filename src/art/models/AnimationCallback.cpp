/*
 * Turns the events of a clip into effects, sounds and moves of the figure. CallbackAE reads an
 * event's text into a record, and the record's type picks the Execute that tells the owner;
 * effects, sounds and moves are then carried out, unless their type is set to callback only. Tag
 * numbers are looked up in what SetSkillTag and SetVoiceTag stored, and places in the table that
 * SetPos fills, so both must be set before the clip plays. EachFrame counts down the effects made
 * here until they are gone.
 */
#include "art/models/AnimationCallback.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "audio/AudioManager.hpp"
#include "base/Codec.hpp"
#include "data/queries/audio/MstAudioFileRecordExtensions.hpp"
#include "data/queries/motion/MstMotionRecordExtensions.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "engine/Clock.hpp"
#include "engine/space/ParticleSystem.hpp"
#include "engine/Tween.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(AnimationCallback)

using namespace AnimEvent;
using TagType = AnimEventInfo::TagType;

namespace
{

// Text that can't be parsed gives the empty variant, for which Execute does nothing and which
// GetEventInfo leaves out.
template <class Record>
AnimEventInfo::Data Read(const std::string& json)
{
    Ref<Record> record;
    return FromJson(json, record) && record ? AnimEventInfo::Data(*record) : AnimEventInfo::Data();
}

Vector3 ToVector(const Vec3& vector) { return {vector.X, vector.Y, vector.Z}; }

// The two enums are matched by name; an easing without a namesake keeps the default way.
TweenOptions WayOf(EasingType easing)
{
    TweenOptions options;
    if (const auto ease = Parse<Ease>(NameOf(easing)))
        options.Way = *ease;
    return options;
}

// The node of the figure that an effect starts from; empty for none.
std::string NodeNameOf(const EffectData& data)
{
    const auto& master = Master();
    switch (data.Node)
    {
    case NodeType::Chara: return GetNodeName(master.Get<MstModelNodeCharaRecord>(), data.NodeId);
    case NodeType::Weapon: return GetNodeName(master.Get<MstModelNodeWeaponRecord>(), data.NodeId);
    case NodeType::Name: return data.NodeName;
    default: return "";
    }
}

// LifeTime is added to the measured time: 0.5 with particles of 2 and 3 seconds gives 3.5. A
// negative one shortens it, but not below zero: -0.5 with 0.3 in event.Left gives 0.
std::optional<float> LifeOf(const SceneObject& effect, const ClipEvent& event, const EffectData& data)
{
    float life = data.LifeTime;
    switch (data.Life)
    {
    case EffectLifeType::FromParticle:
    {
        float longest = 0;
        for (const auto& particles : effect.GetAllInChildren<ParticleSystem>(true))
            longest = std::max(longest, particles->Duration);
        life += longest;
        break;
    }
    case EffectLifeType::FromTime: break;
    case EffectLifeType::FromAnim: life += event.Left; break;
    default: return std::nullopt;
    }
    return std::max(life, 0.0f);
}

} // namespace

void AnimationCallback::SetSelfObj(SceneObject* selfObj, SceneObject* attachTrans, SceneObject* offsetTrans)
{
    _selfObj = selfObj;
    _selfAttachTrans = attachTrans;
    _selfOffsetTrans = offsetTrans;
    // The cached nodes belong to the figure before.
    _selfNodeTransCache.Clear();
    if (selfObj)
        SetPos(MovePosType::Base, selfObj->GetTransform()->Position());
    if (offsetTrans)
    {
        // These two places are local: zero, and where the node stands at this very call. So the
        // call must come while the node is at its On place.
        SetPos(MovePosType::OffsetTransOff, {});
        SetPos(MovePosType::OffsetTransOn, offsetTrans->GetTransform()->LocalPosition());
    }
}

Vector3 AnimationCallback::GetPos(MovePosType type) const
{
    const auto found = _posTable.find(type);
    return found == _posTable.end() ? Vector3() : found->second;
}

void AnimationCallback::SetSkillTag(int64_t skillId)
{
    const auto& master = Master();
    const auto skill = master.Get<MstSkillRecord>().Get(skillId);
    // The voice tags stay, since they depend on the speaker and not on the skill.
    _tagInfo.Clear(TagType::Effect);
    _tagInfo.Clear(TagType::Se);
    for (const auto& [tagId, vfx] : GetVfxTagTable(skill, master))
        _tagInfo.AddTargetId(TagType::Effect, tagId, {.TargetId = vfx.VfxId, .Scale = vfx.Scale});
    for (const auto& [tagId, seId] : GetSeTagTable(skill, master))
        _tagInfo.AddTargetId(TagType::Se, tagId, {.TargetId = seId});
}

void AnimationCallback::SetVoiceTag(MstAudioVoiceCategoryEnum category, int64_t targetId)
{
    // Cleared before the category is looked at, so an unknown one leaves no voice tags.
    _tagInfo.Clear(TagType::Voice);
    const auto add = [&](const auto& table)
    {
        for (const auto& [tagId, voice] : GetVoiceTagTable(table, targetId))
            _tagInfo.AddTargetId(TagType::Voice, tagId, {.TargetId = voice->Id, .VoiceCategory = category});
    };
    const auto& master = Master();
    switch (category)
    {
    case MstAudioVoiceCategoryEnum::Chara: return add(master.Get<MstAudioVoiceCharaRecord>());
    case MstAudioVoiceCategoryEnum::Style: return add(master.Get<MstAudioVoiceStyleRecord>());
    case MstAudioVoiceCategoryEnum::Enemy: return add(master.Get<MstAudioVoiceEnemyRecord>());
    default: return;
    }
}

void AnimationCallback::SetCallbackOnly(bool isOn)
{
    for (const auto& type : ValuesOf<EventType>())
        SetCallbackOnly(EventType(type.Value), isOn);
}

void AnimationCallback::SetCallbackOnly(EventType type, bool isOn)
{
    if (isOn)
        _callbackOnlys.insert(type);
    else
        _callbackOnlys.erase(type);
}

AnimEventInfo AnimationCallback::GetEventInfo(const Clip* clip) const
{
    AnimEventInfo info;
    if (!clip)
        return info;
    // A copy, so tags set later don't change an info already handed out.
    info.Tag = _tagInfo;
    for (const ClipEvent& event : clip->Events())
        if (auto data = GetEvent(event); data.index() > 0)
            info.Events.push_back({event.Time, std::move(data)});
    return info;
}

AnimEventInfo::Data AnimationCallback::GetEvent(const ClipEvent& event)
{
    switch (EventType(event.Number))
    {
    case EventType::PlayEffect: return Read<EffectData>(event.Text);
    case EventType::PlayAudio: return Read<AudioData>(event.Text);
    case EventType::Hit: return Read<HitData>(event.Text);
    case EventType::MovePos: return Read<MovePosData>(event.Text);
    case EventType::Info: return Read<InfoData>(event.Text);
    default: return {};
    }
}

void AnimationCallback::CallbackAE(const ClipEvent& event)
{
    std::visit([&](const auto& data) { Execute(event, data); }, GetEvent(event));
}

void AnimationCallback::Execute(const ClipEvent& event, const EffectData& data)
{
    // The owner hears of it even without a figure, and may still set places or tags that the steps
    // below use.
    OnPlayEffect(event, data);
    if (IsCallbackOnly(EventType::PlayEffect) || !_selfObj)
        return;
    const auto prefab = ObjectPoolManager::Instance()->GetVfxPrefab(_tagInfo.Resolve(TagType::Effect, data));
    const float scale = _tagInfo.Get(TagType::Effect, data.Id).Scale; // also for an effect with a tag's number
    // A scale of 0, as for an unknown tag, means unscaled.
    SceneObject* effect = prefab ? CreateEffect(data, prefab, scale > 0 ? scale : 1) : nullptr;
    if (!effect)
        return;
    SendOff(effect, data);
    _effectInfos.push_back({effect, LifeOf(*effect, event, data)});
}

// It stands where it belongs before it wakes, and so before it throws anything.
SceneObject* AnimationCallback::CreateEffect(const EffectData& data, const Ref<const Template>& prefab, float scale)
{
    if (data.Target == EffectTargetType::None)
        return nullptr;
    const bool isSelf = data.Target == EffectTargetType::Self;
    // For Self without a node the attach object is the parent; other targets have none and take
    // their place from the table.
    SceneObject* parent = isSelf ? _selfAttachTrans : nullptr;
    // A node that was asked for but isn't found means no effect, rather than one in the wrong
    // place.
    if (data.Node != NodeType::None && !(parent = _selfNodeTransCache.GetTrans(parent, NodeNameOf(data))))
        return nullptr;

    return SceneObject::Assemble(
        [&]
        {
            SceneObject* effect = Instantiate(prefab, parent);
            Transform* at = effect->GetTransform();
            const Vector3 pos = data.Pos ? ToVector(*data.Pos) : Vector3();
            // A child keeps its parent and follows it; Pos replaces the template's own local
            // place, which stays if there is no Pos.
            if (parent && data.Attach == EffectAttachType::Child)
                at->SetLocalPosition(data.Pos ? pos : at->LocalPosition());
            else
            {
                // Any other effect starts at its parent, or at a place in the world, is shifted by
                // Pos and then let go, so that it doesn't follow the figure. The shift comes
                // before the letting go, since Pos is measured along the parent's axes.
                if (!parent)
                    at->SetPosition(isSelf
                            ? _selfObj->GetTransform()->Position()
                            : GetPos(data.Target == EffectTargetType::PosCenter ? MovePosType::PosCenter
                                                                                : MovePosType::PosLimit));
                at->SetLocalPosition(at->LocalPosition() + pos);
                effect->SetParent(nullptr);
            }
            if (data.Rot)
                at->SetLocalEulerAngles(ToVector(*data.Rot));
            // A Scale of 2 in the event and a tag's scale of 1.5 make 3; without a Scale the
            // template's own is multiplied.
            at->SetLocalScale((data.Scale ? ToVector(*data.Scale) : at->LocalScale()) * scale);
            effect->SetActive(true);
            return effect;
        });
}

void AnimationCallback::SendOff(SceneObject* effect, const EffectData& data)
{
    Vector3 target;
    const Vector3 from = effect->GetTransform()->Position();
    // Effects attached in another way stay where they were put. MovePosLimitXZ takes over the
    // height of the start, so the flight is level: from height 1 towards a limit at height 0 it
    // stays at 1.
    switch (data.Attach)
    {
    case EffectAttachType::MovePosCenter: target = GetPos(MovePosType::PosCenter); break;
    case EffectAttachType::MovePosLimit: target = GetPos(MovePosType::PosLimit); break;
    case EffectAttachType::MovePosLimitXZ:
        target = GetPos(MovePosType::PosLimit);
        target.Y = from.Y;
        break;
    default: return;
    }
    // This replaces the rotation that CreateEffect took from Rot.
    effect->GetTransform()->SetRotation(Quaternion::LookAt(target - from));
    Tween::Move(effect, target, data.MoveTime, WayOf(data.Easing));
}

void AnimationCallback::Execute(const ClipEvent& event, const AudioData& data)
{
    OnPlayAudio(event, data);
    if (IsCallbackOnly(EventType::PlayAudio))
        return;
    if (data.Audio == AudioType::Se)
    {
        if (const int64_t id = _tagInfo.Resolve(TagType::Se, data); id > 0)
            AudioManager::PlaySe(id);
    }
    else if (data.Audio == AudioType::Voice)
    {
        // A tag brings the voice category that SetVoiceTag stored with it; a plain id goes with
        // the category in the event.
        const bool isTag = data.Assign == AssignType::Tag;
        if (const int64_t id = _tagInfo.Resolve(TagType::Voice, data); id > 0)
            AudioManager::PlayVoice(
                isTag ? _tagInfo.Get(TagType::Voice, data.Id).VoiceCategory : data.VoiceCategory, id);
    }
}

void AnimationCallback::Execute(const ClipEvent& event, const MovePosData& data)
{
    OnMovePos(event, data);
    RequestMovePos(data);
}

void AnimationCallback::RequestMovePos(const MovePosData& data)
{
    if (IsCallbackOnly(EventType::MovePos) || !_selfObj || data.Pos == MovePosType::None)
        return;
    Vector3 target = GetPos(data.Pos);
    if (data.Pos == MovePosType::OffsetTransOff || data.Pos == MovePosType::OffsetTransOn)
    {
        if (_selfOffsetTrans)
            Tween::Move(_selfOffsetTrans, target, data.MoveTime, WayOf(data.Easing));
        return;
    }
    // The figure keeps its height: from (0, 1, 0) towards a place at (3, 0, 4) it goes to (3, 1,
    // 4). The handle is copied into the callback, so a later SetSelfObj doesn't turn a running
    // move onto another figure.
    const Vector3 from = _selfObj->GetTransform()->Position();
    target.Y = from.Y;
    Tween::Go(from, target, data.MoveTime,
        {this, [self = _selfObj](Vector3 place) { self->GetTransform()->SetPosition(place); }}, WayOf(data.Easing));
}

void AnimationCallback::EachFrame()
{
    std::erase_if(_effectInfos,
        [](EffectInfo& effect)
        {
            if (effect.RemainLifeTime)
                *effect.RemainLifeTime -= Clock::DeltaTime();
            // Without a lifetime the 1 stands in, so the effect is left alone, and its entry goes
            // once the object has gone by itself.
            if (effect.Obj && effect.RemainLifeTime.value_or(1) <= 0)
                effect.Obj->Destroy();
            return !effect.Obj;
        });
}

void AnimationCallback::ClearEffect()
{
    for (const EffectInfo& effect : std::exchange(_effectInfos, {}))
        if (effect.Obj)
            effect.Obj->Destroy();
}

void AnimationCallback::Clear()
{
    // Places, the figure and the callback-only types stay as they were.
    ClearEffect();
    _tagInfo.Clear();
}

// Effects that were let go of their parent wouldn't go with the figure.
void AnimationCallback::WhenDestroyed() { ClearEffect(); }

} // namespace App
