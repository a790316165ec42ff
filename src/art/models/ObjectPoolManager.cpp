/*
 * Turns ids of the design data into folder and path, and hands them to one pool for each kind of
 * asset. A Load method looks up the row and starts the load under a key; the matching getter later
 * asks the same pool with the same key. Waiting, releasing and forgetting failures go over all
 * pools through the list _all. Callers ask for what they need first, then await WaitForLoading,
 * then get.
 */
#include "art/models/ObjectPoolManager.hpp"

#include "data/queries/enemy/MstEnemyRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/enemy.hpp"
#include "records/master/model.hpp"
#include "records/master/player_style.hpp"
#include "records/master/weapon.hpp"

namespace App
{

namespace
{

// A field of a row; empty when there is no such row.
template <class T>
std::string PathOf(int64_t id, Text T::* path)
{
    return FieldOf(Master().Get<T>().Get(id), path);
}

Ref<const MstPlayerStyleRecord> StyleOf(int64_t styleId) { return Master().Get<MstPlayerStyleRecord>().Get(styleId); }

Ref<const MstWeaponRecord> WeaponOf(int64_t weaponId) { return Master().Get<MstWeaponRecord>().Get(weaponId); }

} // namespace

void ObjectPoolManager::OnAwake()
{
    PersistentSingletonActor::OnAwake();
    OnUpdate.Add({this, &ObjectPoolManager::UpdateOwn});
}

void ObjectPoolManager::OnStart()
{
    if (const auto assets = AssetManager::Instance())
        assets->OnClear.AddOnce({this, &ObjectPoolManager::OnClearAssets});
}

// Like the wait and the full release, this reaches only pools listed in _all. A new pool must be
// entered there and the array's size raised with it: a size without an entry would leave a null
// pointer that these loops follow.
void ObjectPoolManager::UpdateOwn()
{
    for (IAssetPool* pool : _all)
        pool->ForgetFailed();
}

// Only a forced clear empties the pools; after an ordinary one they keep what they hold. The first
// flag makes no difference here.
void ObjectPoolManager::OnClearAssets(bool, bool isForced)
{
    if (isForced)
        ReleaseRefAll();
}

// True also when nothing was asked for. It looks at all kinds, so one caller's wait lasts until
// other callers' loads are done, too.
bool ObjectPoolManager::IsLoadFinished() const
{
    return std::none_of(_all.begin(), _all.end(), [](const IAssetPool* pool) { return pool->IsLoading(); });
}

// Checks before it first yields, so it costs no frame when everything is there.
Routine ObjectPoolManager::WaitForLoading()
{
    while (!IsLoadFinished())
        co_yield Frame{};
}

void ObjectPoolManager::ReleaseRefAll()
{
    for (IAssetPool* pool : _all)
        pool->Release();
}

// The style's id is the key here and in the dungeon and setting pools. They don't clash, since
// each kind has its own pool.
void ObjectPoolManager::LoadBattlePlayer(int64_t styleId)
{
    _battlePlayerAssets.Load(styleId, "3D/Chara/Prefab/Battle/Player/", GetBattlePrefabPath(StyleOf(styleId)));
}

void ObjectPoolManager::LoadDungeonPlayer(int64_t styleId)
{
    _dungeonPlayerAssets.Load(styleId, "3D/Chara/Prefab/Dungeon/Player/", GetDungeonPrefabPath(StyleOf(styleId)));
}

void ObjectPoolManager::LoadStyleSetting(int64_t styleId)
{
    _styleSettingAssets.Load(styleId, "3D/Chara/StyleSetting/", GetStyleSettingPath(StyleOf(styleId)));
}

// The pool holds only the face; each call wraps it in a new StyleSetting. Two results for one
// style are therefore different objects.
Ref<const StyleSetting> ObjectPoolManager::GetStyleSetting(int64_t styleId) const
{
    const auto face = _styleSettingAssets.Get(styleId);
    return face ? MakeRef<const StyleSetting>(face) : nullptr;
}

void ObjectPoolManager::LoadBattleEnemy(int64_t enemyId)
{
    _battleEnemyAssets.Load(
        enemyId, "3D/Chara/Prefab/Battle/Enemy/", PathOf(enemyId, &MstEnemyRecord::BattlePrefabPath));
}

void ObjectPoolManager::LoadDungeonEnemy(int64_t enemyId)
{
    _dungeonEnemyAssets.Load(
        enemyId, "3D/Chara/Prefab/Dungeon/Enemy/", PathOf(enemyId, &MstEnemyRecord::DungeonPrefabPath));
}

// Battle and dungeon chests take the same path from the same row; only the folder tells them
// apart. Foes have a path of their own for each.
void ObjectPoolManager::LoadBattleTreasure(int64_t treasureModelId)
{
    _battleTreasureAssets.Load(
        treasureModelId, "3D/Treasure/Prefab/Battle/", PathOf(treasureModelId, &MstTreasureModelRecord::PrefabPath));
}

void ObjectPoolManager::LoadDungeonTreasure(int64_t treasureModelId)
{
    _dungeonTreasureAssets.Load(
        treasureModelId, "3D/Treasure/Prefab/Dungeon/", PathOf(treasureModelId, &MstTreasureModelRecord::PrefabPath));
}

void ObjectPoolManager::LoadItemObject(int64_t itemKindId)
{
    _itemObjectAssets.Load(itemKindId, "3D/Dungeon/Prefab/", PathOf(itemKindId, &MstDungeonItemKindParamRecord::Path));
}

void ObjectPoolManager::LoadWeapon(int64_t weaponId)
{
    const auto weapon = WeaponOf(weaponId);
    LoadWeaponModel(GetWeaponModel(weapon, Master()));
    LoadWeaponModel(GetSubWeaponModel(weapon, Master()));
}

// The key is the model's id, not the weapon's, so weapons that share a model share its entry. A
// null model is a hand that has none.
void ObjectPoolManager::LoadWeaponModel(const MstWeaponModelRecord* model)
{
    if (model)
        _weaponAssets.Load(model->Id, "3D/Weapon/Prefab/", model->Path);
}

// Finds the two models in the same way as LoadWeapon, so the keys agree. Either half can be none
// while the other is there.
WeaponAssetData ObjectPoolManager::GetWeaponPrefab(int64_t weaponId) const
{
    const auto weapon = WeaponOf(weaponId);
    const auto modelOf = [this](const MstWeaponModelRecord* model)
    { return model ? _weaponAssets.Get(model->Id) : nullptr; };
    return {modelOf(GetWeaponModel(weapon, Master())), modelOf(GetSubWeaponModel(weapon, Master()))};
}

// The path is both key and file name: the getter needs the very same string, without the folder.
// Camera animations and skill collisions work alike.
void ObjectPoolManager::LoadCharaMotion(const std::string& path)
{
    _charaMotionAssets.Load(path, "3D/Motion/Animation/", path);
}

void ObjectPoolManager::LoadCameraAnimation(const std::string& path)
{
    _cameraAnimationAssets.Load(path, "3D/Camera/Animation/Skill/", path);
}

void ObjectPoolManager::LoadSkillDamageCollision(const std::string& path)
{
    _skillDamageCollisionAssets.Load(path, "3D/Skill/SkillDamageCollision/", path);
}

void ObjectPoolManager::LoadVfx(int64_t vfxId)
{
    _vfxAssets.Load(vfxId, "Effect/Prefab/", PathOf(vfxId, &MstVfxRecord::Path));
}

} // namespace App
