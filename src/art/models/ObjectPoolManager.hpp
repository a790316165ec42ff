#pragma once
#include "art/models/AssetPool.hpp"
#include "art/models/StyleSetting.hpp"
#include "art/models/WeaponAssetData.hpp"
#include "core/actor/PersistentSingletonActor.hpp"
#include "engine/Clip.hpp"
#include "records/master/weapon_names.hpp"

#include <array>

namespace App
{

// Whatever stands or moves in space, by the ids of the design data: figures, weapons, motions, effects.
//   pool->LoadBattlePlayer(styleId); pool->LoadWeapon(weaponId);
//   co_yield pool->WaitForLoading();
//   Instantiate(pool->GetBattlePlayerPrefab(styleId), parent);
// Each is loaded once and stays until its kind is released. Get gives none for what isn't there: unknown, still
// loading, or failed and given up by the player. Copies belong to whoever makes them.
class ObjectPoolManager final : public PersistentSingletonActor<ObjectPoolManager>
{
public:
    ObjectPoolManager() : PersistentSingletonActor(ActorGroup::System) {}
    void Initialize() {} // start-up makes it early

    bool IsLoadFinished() const;
    Routine WaitForLoading();
    void ReleaseRefAll(); // when a mode of the game ends; a forced clear of all assets does it, too

    // ---- people, by their coat; the setting is what else a battle shows of it

    void LoadBattlePlayer(int64_t styleId);
    void LoadDungeonPlayer(int64_t styleId);
    void LoadStyleSetting(int64_t styleId);
    Ref<const Template> GetBattlePlayerPrefab(int64_t styleId) const { return _battlePlayerAssets.Get(styleId); }
    Ref<const Template> GetDungeonPlayerPrefab(int64_t styleId) const { return _dungeonPlayerAssets.Get(styleId); }
    Ref<const StyleSetting> GetStyleSetting(int64_t styleId) const;

    // ---- foes, chests, what lies in dungeons

    void LoadBattleEnemy(int64_t enemyId);
    void LoadDungeonEnemy(int64_t enemyId);
    void LoadBattleTreasure(int64_t treasureModelId);
    void LoadDungeonTreasure(int64_t treasureModelId);
    void LoadItemObject(int64_t itemKindId);
    Ref<const Template> GetBattleEnemyPrefab(int64_t enemyId) const { return _battleEnemyAssets.Get(enemyId); }
    Ref<const Template> GetDungeonEnemyPrefab(int64_t enemyId) const { return _dungeonEnemyAssets.Get(enemyId); }
    Ref<const Template> GetBattleTreasurePrefab(int64_t modelId) const { return _battleTreasureAssets.Get(modelId); }
    Ref<const Template> GetDungeonTreasurePrefab(int64_t modelId) const { return _dungeonTreasureAssets.Get(modelId); }
    Ref<const Template> GetItemObject(int64_t itemKindId) const { return _itemObjectAssets.Get(itemKindId); }

    // ---- weapons, both hands' models

    void LoadWeapon(int64_t weaponId);
    void LoadWeaponModel(const MstWeaponModelRecord* model);
    WeaponAssetData GetWeaponPrefab(int64_t weaponId) const;

    // ---- motions, and what belongs to skills, by the paths that the design data names; effects by their ids

    void LoadCharaMotion(const std::string& path);
    void LoadCameraAnimation(const std::string& path);
    void LoadSkillDamageCollision(const std::string& path);
    void LoadVfx(int64_t vfxId);
    Ref<const Clip> GetCharaMotionAnim(const std::string& path) const { return _charaMotionAssets.Get(path); }
    Ref<const Clip> GetCameraAnimation(const std::string& path) const { return _cameraAnimationAssets.Get(path); }
    Ref<const Template> GetSkillDamageCollision(const std::string& path) const
    {
        return _skillDamageCollisionAssets.Get(path);
    }
    Ref<const Template> GetVfxPrefab(int64_t vfxId) const { return _vfxAssets.Get(vfxId); }

    // ---- one kind at a time

    void ReleaseRefVfxPrefab() { _vfxAssets.Release(); }
    void ReleaseRefDungeonPlayerPrefab() { _dungeonPlayerAssets.Release(); }
    void ReleaseRefDungeonEnemyPrefab() { _dungeonEnemyAssets.Release(); }
    void ReleaseRefDungeonTreasurePrefab() { _dungeonTreasureAssets.Release(); }
    void ReleaseRefBattlePlayerPrefab() { _battlePlayerAssets.Release(); }
    void ReleaseRefBattleEnemyPrefab() { _battleEnemyAssets.Release(); }
    void ReleaseRefBattleTreasurePrefab() { _battleTreasureAssets.Release(); }
    void ReleaseRefStyleSetting() { _styleSettingAssets.Release(); }
    void ReleaseRefWeaponPrefab() { _weaponAssets.Release(); }
    void ReleaseRefCharaMotionAnim() { _charaMotionAssets.Release(); }
    void ReleaseRefCameraAnimation() { _cameraAnimationAssets.Release(); }
    void ReleaseRefSkillCollision() { _skillDamageCollisionAssets.Release(); }
    void ReleaseRefItemObject() { _itemObjectAssets.Release(); }

    // ---- templates that the app brings along, which are always there

    template <class T>
    static Handle<T> CreateResourcesComponent(const std::string& path, SceneObject* parent)
    {
        const auto source = Template::Find(path);
        return source ? Instantiate<T>(source, parent) : nullptr;
    }

private:
    void OnAwake() override;
    void OnStart() override;
    void UpdateOwn();
    void OnClearAssets(bool excludeStatic, bool isForced);

    template <class T>
    using ById = AssetPool<int64_t, T>;
    template <class T>
    using ByPath = AssetPool<std::string, T>;

    ById<Template> _vfxAssets;
    ById<Template> _dungeonPlayerAssets, _dungeonEnemyAssets, _dungeonTreasureAssets;
    ById<Template> _battlePlayerAssets, _battleEnemyAssets, _battleTreasureAssets;
    ById<Template> _styleSettingAssets; // their faces
    ById<Template> _weaponAssets; // by the model
    ByPath<Clip> _charaMotionAssets, _cameraAnimationAssets;
    ByPath<Template> _skillDamageCollisionAssets;
    ById<Template> _itemObjectAssets;
    const std::array<IAssetPool*, 13> _all{&_vfxAssets, &_dungeonPlayerAssets, &_dungeonEnemyAssets,
        &_dungeonTreasureAssets, &_battlePlayerAssets, &_battleEnemyAssets, &_battleTreasureAssets,
        &_styleSettingAssets, &_weaponAssets, &_charaMotionAssets, &_cameraAnimationAssets,
        &_skillDamageCollisionAssets, &_itemObjectAssets};
};

} // namespace App
