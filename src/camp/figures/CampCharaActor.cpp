/*
 * Brings one figure to its place: loads model and motions, sets it into its stance and hangs icons
 * over its head. Setup starts Load, which awaits the pool, instantiates the model, lets TakeModel
 * collect clips, effects and head joint, and then fits the collider. Icons and model may come in
 * either order, as both ends call FollowHead. The figure owns the icons given to it and destroys
 * them when they are replaced or when it goes.
 */
#include "camp/figures/CampCharaActor.hpp"

#include "art/models/AnimationCallback.hpp"
#include "art/models/ObjectPoolManager.hpp"
#include "base/Log.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/motion/MstMotionRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CampCharaActor)

void CampCharaActor::OnAwake()
{
    Actor::OnAwake();
    _collider = Get<Collider>();
    // Cannot be tapped until SetDisplay turns it on; Load fits its size but does not enable it.
    _collider->SetEnabled(false);
}

void CampCharaActor::WhenEnabled()
{
    CampBaseActor::WhenEnabled();
    // Before loading is over there is no stance to return to; Load calls SetAnim itself.
    if (_setupFinished)
        SetAnim();
}

void CampCharaActor::WhenDestroyed()
{
    Replace(_talkIcon, {});
    Replace(_cookingIcon, {});
    CampBaseActor::WhenDestroyed();
}

void CampCharaActor::Setup(SetupData setupData)
{
    _setupData = std::move(setupData);
    _setupFinished = false;
    GetSceneObject()->Name = "CampCharaActor_" + std::to_string(_setupData.StyleId);
    // A second Setup while the first still loads must end that routine, or it would go on to add
    // its model and raise _setupFinished too early.
    StopRoutines();
    Run(Load());
}

MstCampFieldPositionEnum CampCharaActor::GetFieldPos() const
{
    return _setupData.CampFieldPosition ? _setupData.CampFieldPosition->GetPosType()
                                        : MstCampFieldPositionEnum::Invalid;
}

MstMotionActTypeEnum CampCharaActor::GetActType() const
{
    return _setupData.CampFieldPosition ? _setupData.CampFieldPosition->GetActType() : MstMotionActTypeEnum::CampStand;
}

// ---- the model

Routine CampCharaActor::Load()
{
    const auto pool = ObjectPoolManager::Instance();
    auto motions = ActorModelUtil::GetPlayerActMotionPaths(_setupData.StyleId);
    // Motions of other acts are dropped before loading, so a sitting figure loads no standing
    // clips.
    std::erase_if(motions, [this](const auto& motion) { return motion.ActType != GetActType(); });
    pool->LoadDungeonPlayer(_setupData.StyleId);
    for (const auto& motion : motions)
        pool->LoadCharaMotion(motion.Path);
    co_yield pool->WaitForLoading();

    if (const auto source = pool->GetDungeonPlayerPrefab(_setupData.StyleId))
    {
        const Handle<SceneObject> model = Instantiate(source, _modelRoot);
        co_yield Frame{}; // its joints must stand before motions find them
        TakeModel(model, motions);
        // Waits again, now for the effects that TakeModel has just asked for.
        co_yield pool->WaitForLoading();
        ActorModelUtil::SetSecondaryMotionGroundHeight(model, GetTransform()->Position().Y);
        SetAnim();
    }
    else
        Log::Warning("camp", "nobody sits there in coat ", _setupData.StyleId);
    if (_setupData.CampFieldPosition)
        _setupData.CampFieldPosition->AdjustCollider(_collider);
    // Raised without a model, too: it says that loading is over, not that somebody can be seen.
    _setupFinished = true;
}

void CampCharaActor::TakeModel(const Handle<SceneObject>& model, const ActorModelUtil::MotionPaths& motions)
{
    CharaMotionAssetData loaded;
    loaded.AddLoaded(motions);
    _shaderAnim = model->GetInChildren<CharaShaderAnimation>(true);
    _anim = model->GetInChildren<ClipPlayer>(true);
    if (_anim)
        for (const auto& motion : loaded.GetActs())
            _anim->AddClip(std::to_string(motion.SubId), motion.AnimClip);
    const auto stance = loaded.GetActFirst(GetActType());
    // Clips go by their SubId as text, so 3 is added and later played as "3". Without a motion for
    // the act the name stays empty, and SetAnim does nothing.
    _stanceClip = stance ? std::to_string(stance->SubId) : std::string();

    if (const auto events = model->GetInChildren<AnimationCallback>(true))
    {
        events->SetVoiceTag(MstAudioVoiceCategoryEnum::Style, _setupData.StyleId);
        for (const auto& motion : loaded.GetActs())
            for (const int64_t vfxId : events->GetEventInfo(motion.AnimClip.get()).GetUseVfxIds())
                ObjectPoolManager::Instance()->LoadVfx(vfxId);
    }
    _head = FindTransUtil::FindFirstByName(model, GetHeadEffectNodeName(Master().Get<MstModelNodeCharaRecord>()));
    FollowHead(_talkIcon);
    FollowHead(_cookingIcon);
}

void CampCharaActor::SetAnim()
{
    if (_anim && !_stanceClip.empty())
        _anim->CrossFade(_stanceClip, AnimCrossFadeTime);
}

void CampCharaActor::SetCharaBlink(bool onOff, Colour colour)
{
    if (_shaderAnim)
        _shaderAnim->SetRimBlink(onOff, {.Color = colour});
}

// ---- what hangs over it

void CampCharaActor::FollowHead(CampIconBase* icon) const
{
    if (icon && _head)
        icon->Follow(_head);
}

void CampCharaActor::SetIcon(const Handle<CampTalkIcon>& talkIcon)
{
    Replace(_talkIcon, talkIcon);
    FollowHead(_talkIcon);
}

void CampCharaActor::SetCookingIcon(const Handle<CampCookingIcon>& cookingIcon)
{
    Replace(_cookingIcon, cookingIcon);
    FollowHead(_cookingIcon);
}

void CampCharaActor::SetDisplay(bool onOff)
{
    UIUtil::SetDisplay(_modelRoot, onOff);
    if (_talkIcon)
        _talkIcon->SetDisplay(onOff);
    if (_cookingIcon)
        _cookingIcon->SetDisplay(onOff);
    // Goes with the picture, so a hidden figure takes no taps.
    _collider->SetEnabled(onOff);
}

} // namespace App
