/*
 * Loads one character with a weapon and plays its motions one after another. Setup must come
 * first: it stores the data and moves to State::Load, where UpdateLoad fetches the motions and the
 * model and CollectMotions fills the list of names. In State::Execute, UpdateExecute keeps the
 * figure on the ground and returns it to standing when a motion ends. _animStateNames and
 * _curAnimIndex tie together ChangeAnim, which steps through the list, and CheckAnim, which
 * watches the current entry.
 */
#include "shore/people/RecoPlayerActor.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "engine/space/MeshRenderer.hpp"
#include "records/Lookups.hpp"
#include "records/master/player_style.hpp"
#include "records/master/weapon.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RecoPlayerActor)

void RecoPlayerActor::Setup(const SetupData& setupData)
{
    const auto& master = Master();
    _stateMachine.Next(State::Init);
    _setupData = setupData;
    // The default is written back into _setupData because UpdateLoad and SetWeaponOffset both read
    // the weapon from there.
    if (_setupData.WeaponId < 1)
        _setupData.WeaponId = GetDefaultWeaponId(master.Get<MstPlayerStyleRecord>().Get(_setupData.StyleId), master);
    GetSceneObject()->Name = "RecoPlayerActor_" + std::to_string(_setupData.StyleId);
    GetTransform()->SetLocalPosition(_setupData.StartPosition);
    OnSetup();
    // Without these parameters the state stays at Init, so IsLoading and IsReady are both false
    // and the viewer gives up.
    if (GetDungeonPlayerParam(master, _setupData.StyleId))
        _stateMachine.Next(State::Load);
}

Routine RecoPlayerActor::UpdateLoad()
{
    const auto own = ActorModelUtil::GetPlayerStyleMotionPaths(_setupData.StyleId);
    for (const auto& motion : own)
        ObjectPoolManager::Instance()->LoadCharaMotion(motion.Path);
    co_yield LoadStyleModel(_setupData.StyleId, _setupData.WeaponId);
    _motionAsset.AddLoaded(own);
    CollectMotions();
    PlayAnimIdle();
    // Without an animation component there is nothing to play, and going back to Init makes
    // IsReady say so.
    _stateMachine.Next(_simpleAnim ? State::Execute : State::Init);
}

void RecoPlayerActor::PrepareEvents(AnimationCallback& events) const
{
    events.SetVoiceTag(MstAudioVoiceCategoryEnum::Style, _setupData.StyleId);
}

void RecoPlayerActor::CollectMotions()
{
    _animStateNames.clear();
    // Index 0 is the standing motion, so whatever GetMains gives first and the ignore lists let
    // through becomes the idle one.
    _curAnimIndex = 0;
    if (!_simpleAnim)
        return;
    const auto add = [this](std::string name, const Ref<const Clip>& clip)
    {
        _simpleAnim->AddClip(name, clip);
        _animStateNames.push_back(std::move(name));
    };
    const auto contains = [](const auto& list, auto value) { return std::ranges::find(list, value) != list.end(); };
    // Either list is enough to drop a main motion; the style motions below are not filtered. The
    // prefixes M_ and S_ keep the two kinds apart when type name and SubId agree.
    for (const auto& motion : _motionAsset.GetMains())
        if (!contains(_setupData.IgnoreMotionMainTypes, motion.MainType)
            && !contains(_setupData.IgnoreMotionMainSudIds, motion.SubId))
            add("M_" + std::string(NameOf(motion.MainType)) + "_" + std::to_string(motion.SubId), motion.AnimClip);
    for (const auto& motion : _motionAsset.GetStyles())
        add("S_" + std::string(NameOf(motion.StyleType)) + "_" + std::to_string(motion.SubId), motion.AnimClip);
}

Routine RecoPlayerActor::UpdateExecute()
{
    while (true)
    {
        FollowGround();
        CheckAnim();
        co_yield Frame();
    }
}

void RecoPlayerActor::CheckAnim()
{
    // The standing motion at index 0 needs no watching, and an empty list ends here too.
    if (_curAnimIndex < 1 || _curAnimIndex >= int(_animStateNames.size()))
        return;
    const std::string& name = _animStateNames[size_t(_curAnimIndex)];
    const auto* state = _simpleAnim->Find(name);
    // A looping motion goes on until the next tap. _curAnimIndex is left alone, so after motion 1
    // has ended a tap goes on to 2.
    if (state && !state->Source->IsLooping() && _simpleAnim->IsFinished(name))
        PlayAnimIdle();
}

void RecoPlayerActor::PlayAnimIdle()
{
    if (_simpleAnim && !_animStateNames.empty())
        _simpleAnim->CrossFade(_animStateNames.front(), AnimCrossFadeTime);
}

void RecoPlayerActor::ChangeAnim()
{
    if (!_simpleAnim || _animStateNames.empty())
        return;
    // Wraps around: with three motions the taps give 1, 2, 0, and with a single one it starts
    // again.
    _curAnimIndex = (_curAnimIndex + 1) % int(_animStateNames.size());
    _simpleAnim->Restart(_animStateNames[size_t(_curAnimIndex)], AnimCrossFadeTime);
}

// Call it once the model is loaded, as it searches _modelRoot for the hands.
void RecoPlayerActor::SetWeaponOffset(const std::vector<RecoModelSettingWeapon>& weapons)
{
    const auto& master = Master();
    const auto category = GetCategory(master.Get<MstWeaponRecord>().Get(_setupData.WeaponId), master);
    for (const RecoModelSettingWeapon& weapon : weapons)
    {
        const auto node = weapon.Kind == RecoModelSettingWeapon::WeaponKind::Left ? GetLeftNodeId(category)
                                                                                  : GetRightNodeId(category);
        const SceneObject* hand =
            FindTransUtil::FindFirstByName(_modelRoot, FieldOf(node, &MstModelNodeCharaRecord::NodeName));
        if (!hand || hand->Children().empty())
            continue;
        // The last child of the hand's node is taken for the weapon, so anything attached there
        // later would be moved instead.
        Transform* const held = hand->Children().back()->GetTransform();
        held->SetLocalPosition(weapon.PosOffset);
        held->SetLocalEulerAngles(weapon.RotateOffset);
    }
}

void RecoPlayerActor::SetCastShadow(bool onOff)
{
    for (const auto& renderer : _modelRoot->GetAllInChildren<MeshRenderer>(true))
        renderer->CastsShadow = onOff;
}

} // namespace App
