/*
 * Hangs weapons on a figure's nodes, switches its effects and renderers, and gathers the paths of
 * the motions that a player style or an enemy can use. Most motion getters share one way: an id
 * leads to a row, the row to a motion key, the key to a list of records, and these become
 * MotionPathData. Common motions come from skills instead of a key. Motions without a path are
 * left out of the results.
 */
#include "art/models/ActorModelUtil.hpp"

#include "art/models/WeaponModelController.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/queries/motion/MstMotionRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "engine/space/MeshRenderer.hpp"
#include "engine/space/ParticleSystem.hpp"
#include "records/Lookups.hpp"
#include "records/master/battle.hpp"
#include "records/master/enemy.hpp"
#include "records/master/skill.hpp"
#include "records/master/weapon.hpp"

#include <algorithm>

namespace App::ActorModelUtil
{

namespace
{

template <class T>
Ref<const T> RowOf(int64_t id)
{
    return Master().Get<T>().Get(id);
}

// The group is chosen at compile time by the field that the record type has: one with StyleType
// gives MotionGroup::Style and fills that field alone. A type with none of the three is taken for
// an extra motion and must have a CategoryId, or it won't compile.
template <class Motion>
MotionPathData Describe(const Motion& motion)
{
    MotionPathData data{.SubId = motion.SubId};
    if constexpr (requires { motion.MainType; })
        data.Group = MotionGroup::Main, data.MainType = motion.MainType;
    else if constexpr (requires { motion.StyleType; })
        data.Group = MotionGroup::Style, data.StyleType = motion.StyleType;
    else if constexpr (requires { motion.ActType; })
        data.Group = MotionGroup::Act, data.ActType = motion.ActType;
    else
        data.Group = MotionGroup::Extra, data.ExtraCategoryId = motion.CategoryId;
    // Records without a Path leave it empty here; PlayerPaths fills it in for those with a path
    // per body.
    if constexpr (requires { motion.Path; })
        data.Path = motion.Path;
    return data;
}

// What `list` finds for the key of a style's motions.
template <class Motion>
MotionPaths PlayerPaths(
    int64_t styleId, List<Ref<const Motion>> (*list)(const MstMotionPlayerKeyRecord&, const MasterdataAccessor&))
{
    MotionPaths paths;
    const auto style = RowOf<MstPlayerStyleRecord>(styleId);
    // A style without a key has no motions, and the result is empty.
    if (const auto key = GetMotionKeyId(style))
        for (const auto& motion : list(*key, Master()))
        {
            paths.push_back(Describe(*motion));
            if constexpr (requires { motion->Kid01Path; })
                paths.back().Path = GetPath(*motion, style->Body);
        }
    // This waits until the body's path is filled in; sooner, it would drop the motions that
    // Describe left without one.
    std::erase_if(paths, [](const MotionPathData& motion) { return motion.Path.empty(); });
    return paths;
}

// No body is involved here, so the record's own path can be checked before it is described.
template <class Motion>
MotionPaths EnemyPaths(
    int64_t enemyId, List<Ref<const Motion>> (*list)(const MstMotionEnemyKeyRecord&, const MasterdataAccessor&))
{
    MotionPaths paths;
    if (const auto key = GetMotionKeyId(RowOf<MstEnemyRecord>(enemyId)))
        for (const auto& motion : list(*key, Master()))
            if (!motion->Path.empty())
                paths.push_back(Describe(*motion));
    return paths;
}

} // namespace

void AttachWeapon(int64_t weaponId, SceneObject* target, const WeaponAssetData& weapons)
{
    // The weapon's category names a node for the right and one for the left; a side without a node
    // or a template gets nothing.
    const auto category = GetCategory(RowOf<MstWeaponRecord>(weaponId), Master());
    AttachWeapon(target, FieldOf(GetRightNodeId(category), &MstModelNodeCharaRecord::NodeName), weapons.Right);
    AttachWeapon(target, FieldOf(GetLeftNodeId(category), &MstModelNodeCharaRecord::NodeName), weapons.Left);
}

void AttachWeapon(SceneObject* target, std::string_view nodeName, const Ref<const Template>& weapon)
{
    SceneObject* node = FindTransUtil::FindFirstByName(target, nodeName);
    if (node && weapon)
        Instantiate(weapon, node);
}

bool IsMatchWeaponAttribute(int64_t styleId, int64_t weaponId)
{
    // A weapon without an attribute, or with None, suits no style, even if None were among those
    // of the style.
    const auto own = GetAttribution(RowOf<MstWeaponRecord>(weaponId));
    if (!own || own->Attribution == MstAttributionEnum::None)
        return false;
    const auto suiting = GetMagicAttributions(RowOf<MstPlayerStyleRecord>(styleId), Master());
    return std::any_of(suiting.begin(), suiting.end(),
        [&own](const auto& attribution) { return attribution && attribution->Attribution == own->Attribution; });
}

void SetWeaponModelEffect(bool isOn, SceneObject* target)
{
    if (target)
        for (const auto& weapon : target->GetAllInChildren<WeaponModelController>(true))
            weapon->SetHighEffectEnable(isOn);
}

Handle<SpringManager> GetSecondaryMotion(SceneObject* target)
{
    return target ? target->GetInChildren<SpringManager>(true) : nullptr;
}

void SetSecondaryMotionGroundHeight(SceneObject* target, float height)
{
    if (const auto springs = GetSecondaryMotion(target))
        springs->GroundHeight = height;
}

void SetRendererEnable(SceneObject* target, bool isEnabled)
{
    if (!target)
        return;
    for (const auto& renderer : target->GetAllInChildren<MeshRenderer>())
        renderer->SetEnabled(isEnabled);
    for (const auto& particles : target->GetAllInChildren<ParticleSystem>(true))
        particles->IsDrawn = isEnabled; // a disabled one would begin anew
}

// The list function passed in settles the record type, and so the group that Describe sets.
MotionPaths GetPlayerMainMotionPaths(int64_t styleId) { return PlayerPaths(styleId, &GetMotionPlayerMainRecords); }
MotionPaths GetPlayerStyleMotionPaths(int64_t styleId) { return PlayerPaths(styleId, &GetMotionPlayerStyleRecords); }
MotionPaths GetPlayerActMotionPaths(int64_t styleId) { return PlayerPaths(styleId, &GetMotionPlayerActRecords); }
MotionPaths GetPlayerExtraMotionPaths(int64_t styleId) { return PlayerPaths(styleId, &GetMotionPlayerExtraRecords); }
MotionPaths GetEnemyMainMotionPaths(int64_t enemyId) { return EnemyPaths(enemyId, &GetMotionEnemyMainRecords); }
MotionPaths GetEnemyExtraMotionPaths(int64_t enemyId) { return EnemyPaths(enemyId, &GetMotionEnemyExtraRecords); }

MotionPaths GetPlayerCommonMotionPaths(int64_t styleId, const List<Ref<const MstSkillRecord>>& skills)
{
    MotionPaths paths;
    const MstBodyEnum body = FieldOf(RowOf<MstPlayerStyleRecord>(styleId), &MstPlayerStyleRecord::Body);
    // A skill is passed over when it has no common motion or there is no path for this body. Two
    // skills with the same motion give two entries with the same SubId.
    for (const auto& skill : skills)
        if (const auto motion = GetMotionPlayerCommon(skill))
            if (std::string path = GetPath(*motion, body); !path.empty())
                paths.push_back({.Group = MotionGroup::Common, .SubId = motion->Id, .Path = std::move(path)});
    return paths;
}

} // namespace App::ActorModelUtil
