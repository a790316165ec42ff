/*
 * Puts a fighter with its default weapon opposite a foe and lets it go through the listed skills
 * without end. Load has to finish before the first Strike, since it fills the motions, both clip
 * players and the event callback that Strike and OnHit use. Strike only starts a motion and waits;
 * the hits come from the events inside the motion and reach OnHit, which moves the foe and pushes
 * the camera.
 */
#include "stage/Bout.hpp"

#include "art/models/CharaShaderAnimation.hpp"
#include "art/models/ObjectPoolManager.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "records/master/player_style.hpp"
#include "records/master/skill.hpp"

namespace App
{

HOVRA_COMPONENT(Bout)

using namespace ActorModelUtil;

void Bout::Bind(SceneFields& fields) { fields.Bind(NAMED(_styleId, _enemyId, _skillIds, _fighter, _foe, _rig)); }

Routine Bout::Fight()
{
    co_yield Load();
    for (;;)
        for (const int64_t skillId : _skillIds)
            co_yield Strike(Master().Get<MstSkillRecord>().Get(skillId));
}

Routine Bout::Load()
{
    const auto pool = ObjectPoolManager::Instance();
    const auto& master = Master();
    const int64_t weaponId = GetDefaultWeaponId(master.Get<MstPlayerStyleRecord>().Get(_styleId), master);
    // The order matters further down: 0 and 1 are the fighter's main and extra motions, 2 is the
    // foe's.
    const MotionPaths paths[]{
        GetPlayerMainMotionPaths(_styleId), GetPlayerExtraMotionPaths(_styleId), GetEnemyMainMotionPaths(_enemyId)};
    pool->LoadBattlePlayer(_styleId);
    pool->LoadWeapon(weaponId);
    pool->LoadBattleEnemy(_enemyId);
    for (const MotionPaths& some : paths)
        for (const MotionPathData& motion : some)
            pool->LoadCharaMotion(motion.Path);
    // So far things were only requested; prefabs and clips can be taken from the pool after this
    // wait.
    co_yield pool->WaitForLoading();

    SceneObject* fighter = Instantiate(pool->GetBattlePlayerPrefab(_styleId), _fighter);
    AttachWeapon(weaponId, fighter, pool->GetWeaponPrefab(weaponId));
    SetWeaponModelEffect(IsMatchWeaponAttribute(_styleId, weaponId), fighter);
    _events = fighter->Get<AnimationCallback>();
    _events->SetSelfObj(_fighter, fighter, nullptr);
    _events->SetVoiceTag(MstAudioVoiceCategoryEnum::Style, _styleId);
    // Measured from the place where the foe stands, because the foe's model is made only further
    // down.
    _events->SetPos(AnimEvent::MovePosType::PosCenter, _foe->GetTransform()->Position() + Up);
    _events->OnHit.Add({this, &Bout::OnHit});

    _fighterPlayer = fighter->Get<ClipPlayer>();
    _foePlayer = Instantiate<ClipPlayer>(pool->GetBattleEnemyPrefab(_enemyId), _foe);
    _motions.AddLoaded(paths[0]);
    _motions.AddLoaded(paths[1]);
    CharaMotionAssetData ofFoe;
    ofFoe.AddLoaded(paths[2]);
    // Both get their clips under the same names but from their own motions, so Strike and OnHit
    // can call for "Idle" and "KnockBack" alike.
    for (const auto type : {MstMotionMainTypeEnum::Idle, MstMotionMainTypeEnum::KnockBack})
    {
        _fighterPlayer->AddClip(std::string(NameOf(type)), _motions.GetMainFirst(type)->AnimClip);
        _foePlayer->AddClip(std::string(NameOf(type)), ofFoe.GetMainFirst(type)->AnimClip);
    }
    _foePlayer->Play("Idle");
    fighter->Get<CharaShaderAnimation>()->SetRimBlink(true); // whose turn it is
}

Routine Bout::Strike(Ref<const MstSkillRecord> skill)
{
    const auto motion = _motions.GetExtraFirst(skill->MotionExtraCategoryId);
    _events->SetSkillTag(skill->Id);
    // The events of the motion name the effects it uses. They are loaded before the clip starts,
    // so that they are there when their events come.
    for (const int64_t vfxId : _events->GetEventInfo(motion->AnimClip).GetUseVfxIds())
        ObjectPoolManager::Instance()->LoadVfx(vfxId);
    co_yield ObjectPoolManager::Instance()->WaitForLoading();

    _fighterPlayer->AddClip("Skill", motion->AnimClip);
    _fighterPlayer->CrossFade("Skill", 0.07f);
    _fighterPlayer->PlayQueued("Idle", ClipPlayer::QueueMode::CompleteOthers, 0, 0.15f);
    // The second on top leaves time for the return to "Idle": after a motion of 2.5 seconds the
    // next skill starts at 3.5.
    co_yield Seconds{motion->AnimClip->Length() + 1};
}

void Bout::OnHit(const ClipEvent&, const AnimEvent::HitData&)
{
    _foePlayer->CrossFade("KnockBack", 0.03f);
    _foePlayer->PlayQueued("Idle", ClipPlayer::QueueMode::CompleteOthers);
    _rig->Push({0.6f, 0.4f, 0}, 0.4f);
}

} // namespace App
