/*
 * Gathers what a battle needs before it starts: the field's scene, models, motions, camera
 * animations and effects. Load is the entry: it loads the scene, then goes through the party, the
 * enemy sets and the common effects, asks the object pool for what they use, and waits for the
 * pool at the end. Enemies are followed into the sets that their skills summon or turn into, so
 * LoadFoe and LoadSet call each other and share a set of known ids that brings the recursion to an
 * end.
 */
#include "art/models/ActorModelUtil.hpp"
#include "battle/world/BattleCore.hpp"
#include "core/SequenceManager.hpp"
#include "data/queries/battle/MstBattleVfxRecordExtensions.hpp"
#include "data/queries/enemy/MstEnemyRecordExtensions.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "records/master/enemy.hpp"
#include "records/master/player_style.hpp"

#include <set>

namespace App
{

using namespace ActorModelUtil;

namespace
{

void LoadMotions(const MotionPaths& motions)
{
    for (const MotionPathData& motion : motions)
        ObjectPoolManager::Instance()->LoadCharaMotion(motion.Path);
}

void LoadSkills(const List<Ref<const MstSkillRecord>>& skills)
{
    for (const auto& skill : skills)
        if (!skill->CameraPath.empty())
            ObjectPoolManager::Instance()->LoadCameraAnimation(skill->CameraPath);
    for (const auto& skill : skills)
        for (const int64_t vfxId : GetVfxIds(skill, Master()))
            ObjectPoolManager::Instance()->LoadVfx(vfxId);
}

void LoadPlayer(const ClientPartyUnitData& unit)
{
    const auto pool = ObjectPoolManager::Instance();
    const auto& master = Master();
    const int64_t styleId = unit.Style->StyleId;
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    // A missing weapon and one with id 0 both fall back to the style's default, so a weapon is
    // asked for in either case.
    const int64_t weaponId =
        unit.Weapon && unit.Weapon->WeaponId != 0 ? unit.Weapon->WeaponId : GetDefaultWeaponId(style, master);
    // Worked out before the motions, because the common motions depend on the skills just as the
    // cameras and effects do.
    const auto skills = GetSkillList(style, unit.BlessingSpirit, unit.AbilityPanels, unit.DisableSpiritSkill);
    pool->LoadBattlePlayer(styleId);
    pool->LoadStyleSetting(styleId);
    pool->LoadWeapon(weaponId);
    LoadMotions(GetPlayerMainMotionPaths(styleId));
    LoadMotions(GetPlayerStyleMotionPaths(styleId));
    LoadMotions(GetPlayerExtraMotionPaths(styleId));
    LoadMotions(GetPlayerCommonMotionPaths(styleId, skills));
    LoadSkills(skills);
}

// Those who call each other are loaded once.
void LoadSet(const EnemySetData& set, std::set<int64_t>& known);

void LoadFoe(const EnemySetData::EnemyData& enemy, std::set<int64_t>& known)
{
    const auto pool = ObjectPoolManager::Instance();
    const auto& master = Master();
    const int64_t enemyId = enemy.GetEnemyId();
    pool->LoadBattleEnemy(enemyId);
    LoadMotions(GetEnemyMainMotionPaths(enemyId));
    LoadMotions(GetEnemyExtraMotionPaths(enemyId));
    const auto skills = GetSkillRecords(master.Get<MstEnemyRecord>().Get(enemyId), master);
    LoadSkills(skills);
    // Those who are summoned or transformed into enter in the middle of the fight, so their whole
    // sets are loaded ahead of it.
    for (const auto& skill : skills)
        for (const auto& element : GetSkillElements(skill, master))
            if (element->Effect == MstSkillEffectEnum::Summoning
                || element->Effect == MstSkillEffectEnum::Transformation)
                LoadSet(EnemySetData::CreateDummyBattle(element->EnemySetId), known);
    if (enemy.BattleEnemyData && enemy.BattleEnemyData->TreasureModelId > 0)
        pool->LoadBattleTreasure(enemy.BattleEnemyData->TreasureModelId);
}

void LoadSet(const EnemySetData& set, std::set<int64_t>& known)
{
    // The id is entered before the enemies are visited. If set 7 summons set 9 and 9 summons 7,
    // the second visit to 7 inserts nothing and the recursion stops; entering the id afterwards
    // would let the two call each other for ever.
    if (known.insert(set.EnemySetId).second)
        for (const auto& enemy : set.Enemys)
            LoadFoe(enemy, known);
}

template <class Record>
void LoadEffects()
{
    for (const int64_t vfxId : GetVfxIds(Master().Get<Record>()))
        if (vfxId > 0)
            ObjectPoolManager::Instance()->LoadVfx(vfxId);
}

} // namespace

void BattleCore::LoadPlayers(const ClientPartyData& party)
{
    // LoadPlayer reads the style without testing it, so empty places and units without a style are
    // left out here.
    for (const auto& [position, unit] : party.Units)
        if (unit && unit->Style && unit->Style->StyleId != 0)
            LoadPlayer(*unit);
}

void BattleCore::LoadEnemySet(const EnemySetData& set)
{
    std::set<int64_t> known;
    LoadSet(set, known);
}

void BattleCore::LoadEnemy(const EnemySetData::EnemyData& enemy)
{
    // Starts empty, as the enemy comes without its set. Should its skills call the set it belongs
    // to, that set is still gone through once.
    std::set<int64_t> known;
    LoadFoe(enemy, known);
}

void BattleCore::SetUpVfx()
{
    LoadEffects<MstBattleCommonVfxRecord>();
    LoadEffects<MstBattleHitVfxRecord>();
    LoadEffects<MstBattleCharaStatusVfxRecord>();
}

Routine BattleCore::Load()
{
    if (!_playerActor)
        co_return; // nobody would be seen
    co_yield SequenceManager::Instance()->LoadAdditiveAsync(Setting->GetFieldPath());
    if (Setting->PartyData)
        LoadPlayers(*Setting->PartyData);
    for (const EnemySetData& set : Setting->EnemySetDatas)
        LoadEnemySet(set);
    SetUpVfx();
    // Nothing asked of the pool above has been waited for yet; this one wait covers it all.
    co_yield ObjectPoolManager::Instance()->WaitForLoading();
}

} // namespace App
