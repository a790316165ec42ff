#include "dungeon/things/DungeonTreasureObject.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonTreasureObject)

void DungeonTreasureObject::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(SymbolNo, _modelNode, _collider));
    fields.BindOptional(NAMED(IsAutoTarget, IsSearchTarget, AutoRunNo, IsExcludeStarMission, SummonList));
    fields.BindOperations(this, NAMED(&DungeonTreasureObject::OnEnter));
}

void DungeonTreasureObject::OnEnter(Collider* other)
{
    if (IsPlayer(other))
        OnTouch(this);
}

void DungeonTreasureObject::SetModel(const Ref<const Template>&) {} // to come
void DungeonTreasureObject::SetUpItemIcon(DungeonTreasureStatusIcon*, const Ref<ItemModel>&) {} // to come
void DungeonTreasureObject::StartGetEffect(bool) {} // to come
void DungeonTreasureObject::StartGetItem() {} // to come
void DungeonTreasureObject::StartGetRescueRecover() {} // to come
void DungeonTreasureObject::StartGetRescuePowerUp() {} // to come

} // namespace App
