/*
 * Plays the screen-wide clip and sound of a meeting, and puts a mark over one foe. StartEncount
 * picks the clip, and WaitFinish then waits on that same name. The 2D part is armed by Setup; the
 * first late camera update that finds both the camera and the foe's icon place puts the mark
 * there, once.
 */
#include "dungeon/hud/DungeonEncountEffect.hpp"

#include "audio/AudioManager.hpp"
#include "dungeon/foes/DungeonEnemyActor.hpp"
#include "dungeon/hud/PlaceOver.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonEncountEffect)
HOVRA_COMPONENT(DungeonEncountEffect2D)

void DungeonEncountEffect::SetDisplay(bool isShown) { UIUtil::SetDisplay(this, isShown); }

void DungeonEncountEffect::StartEncount(BattleConstants::EncountType type)
{
    using Type = BattleConstants::EncountType;
    if (type == Type::PreemptiveAttack)
        _currentAnimType = "Advantage";
    else
        _currentAnimType = type == Type::BackAttack || type == Type::SurroundingsAttack ? "Risk" : "Default";
    AudioManager::PlaySe(SeMap::BundleCue::Se_EnemyEncount);
    SetDisplay(true);
    UIUtil::Restart(_simpleAnim, _currentAnimType);
}

Routine DungeonEncountEffect::WaitFinish()
{
    // Without a clip player the wait ends at once.
    while (_simpleAnim && !_simpleAnim->IsFinished(_currentAnimType))
        co_yield Frame();
}

void DungeonEncountEffect2D::Setup(DungeonEnemyActor* enemyActor, Camera* mainCamera)
{
    _enemyActor = enemyActor;
    _mainCamera = mainCamera;
    _play = true;
    DungeonCharaActor::AddCameraLateUpdate({this, &DungeonEncountEffect2D::OnCameraLateUpdate});
}

void DungeonEncountEffect2D::SetDisplay(bool isShown)
{
    UIUtil::SetDisplay(_rect, isShown);
    // Hiding disarms the mark, and showing it can't arm it again: that takes another Setup.
    _play = _play && isShown;
}

void DungeonEncountEffect2D::OnCameraLateUpdate()
{
    const SceneObject* place = _enemyActor ? _enemyActor->GetStatusIconTrans() : nullptr;
    if (!_play || !_mainCamera || !place)
        return;
    // Disarmed before placing, so the mark stays where the foe was seen and doesn't follow it.
    _play = false;
    UIUtil::SetDisplay(_rect, true);
    PlaceOver(_rect, *_mainCamera, place->GetTransform()->Position());
}

} // namespace App
