/*
 * Builds, moves and removes the capsule collider of a player's attack. CreateCapsule places it at
 * a base object, tags it by the kind of attack and links it to its actor through a label;
 * SetPosition then lets it follow. _collisionObj holds at most one capsule, since a new one
 * replaces the last.
 */
#include "dungeon/figures/DungeonActionCollision.hpp"

#include "core/define/LayerDefine.hpp"
#include "core/define/TagDefine.hpp"
#include "core/util/CommonUtil.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonCharaLabel.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"

namespace App
{

void DungeonActionCollision::CreateCapsule(DungeonPlayerActor* playerActor, SceneObject* root, const SceneObject* base)
{
    // Checked before Destroy, so a call with a missing argument leaves the earlier capsule
    // standing.
    if (!playerActor || !root || !base)
        return;
    Destroy();
    const auto assemble = [&]
    {
        auto* object = new SceneObject("ActionCollision", root);
        object->Layer = LayerDefine::Entity;
        // Settled once, here: a dash that begins or ends later does not change the tag.
        object->Tag = playerActor->IsDash() ? TagDefine::PlayerDashAttack : TagDefine::PlayerNormalAttack;
        object->GetTransform()->SetPosition(base->GetTransform()->Position());
        object->GetTransform()->SetRotation(base->GetTransform()->Rotation());
        auto* capsule = object->Add<Collider>();
        capsule->Shape = Collider::Form::Capsule;
        // Raised by half the height so that the capsule stands on the base's position; a height of
        // 2 puts the centre at 1.
        capsule->Centre = {0, _height * 0.5f, 0};
        capsule->Height = _height;
        const auto ways = Dungeon<FieldWays>();
        capsule->Radius = ways ? ways->GetActionParamValue(MstDungeonActionParamCategoryEnum::NormalAttack,
                                         MstDungeonActionParamTypeEnum::AttackRange)
                                     .ToSingle()
                               : 0;
        object->Add<DungeonCharaLabel>()->CharaActor = playerActor;
        return object;
    };
    _collisionObj = SceneObject::Assemble(assemble);
}

void DungeonActionCollision::SetPosition(const SceneObject* base)
{
    // Only the position follows; the rotation stays as it was on creation.
    if (_collisionObj && base)
        _collisionObj->GetTransform()->SetPosition(base->GetTransform()->Position());
}

void DungeonActionCollision::Destroy() { CommonUtil::SafeDestroy(_collisionObj); }

} // namespace App
