/*
 * Prepares and runs one overdrive sequence. Initialize picks the long or the short director, puts
 * the weapon into the character's hand, lays the name over the battle and starts playing. From
 * then on the caller follows the progress through WaitForState, which polls the receiver beside
 * the director. A skip moves the director's time to the damage mark. Most of the methods need
 * Initialize to have chosen the director first.
 */
#include "battle/productions/overdrive/OverDriveSetting.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "battle/rules/attack/BuildAttackData.hpp"
#include "battle/world/BattleCore.hpp"
#include "core/define/LayerDefine.hpp"
#include "core/util/SceneObjectExtensions.hpp"

namespace App
{

HOVRA_COMPONENT(OverDriveSetting)

void OverDriveSetting::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullCharacter, _camera, _uiRoot, _director, _directorSkip));
    fields.BindOptional(NAMED(_theatre, _animationClip));
}

void OverDriveSetting::WhenCreated()
{
    SetTheatreEnable(false);
    _overDriveSkillName = _uiRoot ? _uiRoot->GetInChildren<OverDriveSkillName>(true) : nullptr;
    SetSceneObjectActive(_overDriveSkillName, false);
}

void OverDriveSetting::WhenDestroyed()
{
    // The UI was laid over the battle by Initialize and doesn't hang under this object any more,
    // so it has to be destroyed separately.
    if (_uiRoot)
        _uiRoot->Destroy();
}

void OverDriveSetting::Initialize(const CharacterActor& characterActor, bool isShort)
{
    _currentDirector = isShort ? _directorSkip : _director;
    SceneObject* stage = _currentDirector->GetSceneObject();
    _battleCutSceneReceiver = stage->Get<BattleCutSceneReceiver>();
    // The receiver has to be there before Play below, or it could miss the first marks.
    if (!_battleCutSceneReceiver)
        _battleCutSceneReceiver = stage->Add<BattleCutSceneReceiver>();

    const auto core = BattleCore::Instance();
    const int64_t weaponId = characterActor.Status->GetWeaponId();
    if (ObjectPoolManager::Exists())
        ActorModelUtil::AttachWeapon(
            weaponId, _nullCharacter, ObjectPoolManager::Instance()->GetWeaponPrefab(weaponId));
    ActorModelUtil::SetWeaponModelEffect(IsMatchWeaponAttribute(characterActor.Status.get()), _nullCharacter);
    ActorModelUtil::SetSecondaryMotionGroundHeight(_nullCharacter, core->Offset().Y);

    core->LayOver(_uiRoot);
    SetSceneObjectActive(_overDriveSkillName, true);
    if (_overDriveSkillName)
        _overDriveSkillName->Initialize(characterActor.InvokeSkillRecord());
    // This comes after the weapon was attached, so that the weapon is moved to the cutscene layer
    // too.
    SetLayerRecursively(_nullCharacter, LayerDefine::CutScene);
    _currentDirector->Play();
}

Routine OverDriveSetting::WaitForState(BattleCutSceneReceiver::State state)
{
    // Waits for the given state to be left, not to be reached: with Ready it returns once the
    // CutScene mark has come. It also ends when the sequence stops, so a missing mark can't block
    // the caller. Without a receiver it lasts as long as the sequence plays.
    while (_currentDirector && _currentDirector->IsPlaying()
        && (!_battleCutSceneReceiver || _battleCutSceneReceiver->GetState() == state))
        co_yield Frame();
}

namespace
{

// Searches depth first, a track's own marks before those of its nested tracks. The result is the
// first match in track order, which needn't be the earliest in time, and it points into the given
// tracks.
const SequenceMark* FindMark(const std::vector<SequenceTrack>& tracks, int tag)
{
    for (const SequenceTrack& track : tracks)
    {
        for (const SequenceMark& mark : track.Marks)
            if (mark.Tag == tag)
                return &mark;
        if (const SequenceMark* mark = FindMark(track.Tracks, tag))
            return mark;
    }
    return nullptr;
}

} // namespace

double OverDriveSetting::GetSkipTime() const
{
    const SequenceMark* blow = FindMark(_currentDirector->Tracks(), BattleCutSceneReceiver::DamageTag);
    // Without a damage mark the current time is returned, so that a skip stays where it is.
    return blow ? blow->Time : _currentDirector->Time();
}

void OverDriveSetting::OnTapSkip()
{
    if (_currentDirector)
        _currentDirector->SetTime(GetSkipTime());
}

void OverDriveSetting::SetUiEnable(bool isShown) { SetSceneObjectActive(_uiRoot, isShown); }
void OverDriveSetting::SetTheatreEnable(bool isShown) { SetSceneObjectActive(_theatre, isShown); }

Ref<const Clip> OverDriveSetting::AnimationClip() const
{
    const auto player = _nullCharacter->GetInChildren<ClipPlayer>(true);
    // No clip player or no clip of that name gives null, which callers take as no special motion.
    const auto* motion = player ? player->Find(_animationClip) : nullptr;
    return motion ? motion->Source : nullptr;
}

} // namespace App
