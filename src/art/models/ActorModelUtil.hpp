#pragma once
#include "art/models/WeaponAssetData.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "engine/space/SpringManager.hpp"
#include "records/master/common.hpp"
#include "records/master/model.hpp"
#include "records/master/skill_names.hpp"

#include <vector>

// What makes a figure of a model: its weapons, and which motions it has. No model is left alone.
namespace App::ActorModelUtil
{

// ---- models

void AttachWeapon(int64_t weaponId, SceneObject* target, const WeaponAssetData& weapons); // where its category says
void AttachWeapon(SceneObject* target, std::string_view nodeName, const Ref<const Template>& weapon);
bool IsMatchWeaponAttribute(int64_t styleId, int64_t weaponId); // whose coat suits the weapon's element
void SetWeaponModelEffect(bool isOn, SceneObject* target); // which such a weapon shows

Handle<SpringManager> GetSecondaryMotion(SceneObject* target); // of scarves and ribbons
void SetSecondaryMotionGroundHeight(SceneObject* target, float height);
void SetRendererEnable(SceneObject* target, bool isEnabled); // it goes on moving unseen

// ---- motions

enum class MotionGroup
{
    Main,
    Style,
    Act,
    Extra,
    Common // shared by skills
};

struct MotionPathData
{
    MotionGroup Group{};
    MstMotionMainTypeEnum MainType{}; // of these four only the group's own is set
    MstMotionStyleTypeEnum StyleType{};
    MstMotionActTypeEnum ActType{};
    int64_t ExtraCategoryId = 0;
    int64_t SubId = 0; // the variant; of a common motion its id
    std::string Path; // for ObjectPoolManager::LoadCharaMotion
};
using MotionPaths = std::vector<MotionPathData>;

MotionPaths GetPlayerMainMotionPaths(int64_t styleId);
MotionPaths GetPlayerStyleMotionPaths(int64_t styleId);
MotionPaths GetPlayerActMotionPaths(int64_t styleId);
MotionPaths GetPlayerExtraMotionPaths(int64_t styleId);
MotionPaths GetPlayerCommonMotionPaths(int64_t styleId, const List<Ref<const MstSkillRecord>>& skills);
MotionPaths GetEnemyMainMotionPaths(int64_t enemyId);
MotionPaths GetEnemyExtraMotionPaths(int64_t enemyId);

} // namespace App::ActorModelUtil
