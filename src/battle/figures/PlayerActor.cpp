/*
 * Builds a player's model from style and weapon: gathers the motions, creates the model from the
 * pool's prefab, then hangs weapon, effect and voice on it.
 */
#include "battle/figures/PlayerActor.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "records/master/audio.hpp"

namespace App
{

HOVRA_COMPONENT(PlayerActor)

SceneObject* PlayerActor::CreateModel(SceneObject* parent)
{
    using namespace ActorModelUtil;
    // Without the pool there are no prefabs to build from, and the caller gets null, just as when
    // creating the model fails.
    if (!ObjectPoolManager::Exists())
        return nullptr;
    const auto pool = ObjectPoolManager::Instance();
    const int64_t styleId = PlayerStatus()->GetStyleId(), weaponId = PlayerStatus()->GetWeaponId();
    // The full list must be ready before Create(), which takes the motions together with the
    // prefab. The main ones stay in front.
    MotionPaths motions = GetPlayerMainMotionPaths(styleId);
    for (const MotionPaths& some : {GetPlayerStyleMotionPaths(styleId), GetPlayerExtraMotionPaths(styleId),
             GetPlayerCommonMotionPaths(styleId, PlayerStatus()->GetSkillRecords())})
        motions.insert(motions.end(), some.begin(), some.end());
    SceneObject* model = _model.Create(parent, pool->GetBattlePlayerPrefab(styleId), motions);
    if (!model)
        return nullptr;
    AttachWeapon(weaponId, model, pool->GetWeaponPrefab(weaponId));
    SetWeaponModelEffect(IsMatchWeaponAttribute(styleId, weaponId), model);
    if (_model.Events())
        _model.Events()->SetVoiceTag(MstAudioVoiceCategoryEnum::Style, styleId);
    return model;
}

} // namespace App
