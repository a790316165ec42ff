/*
 * Makes a button for each entity of the Object group when BattleNews::OnStart fires; those that
 * join later get none. A tap passes the item's object through OnTapAction to the battle system,
 * which takes it as the lock-on target.
 */
#include "battle/hud/controls/BattleObjectList.hpp"

#include "battle/flow/NormalBattleSystem.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BattleObjectList)
HOVRA_COMPONENT(BattleObjectListItem)

void BattleObjectListItem::WhenCreated()
{
    // OnTapAction is looked up at the tap, since the list sets it only after it has made the item.
    UIUtil::AddListener(_button, {this, [this] { OnTapAction(_objectActor); }});
}

void BattleObjectList::WhenCreated() { BattleNews::OnStart.Add({this, &BattleObjectList::Initialize}); }

void BattleObjectList::Initialize()
{
    for (const auto& entity : BattleCore::Instance()->Entities())
    {
        if (entity->Group != ActorGroup::Object)
            continue;
        const auto item = Instantiate<BattleObjectListItem>(_prefabItem, _layoutGroup);
        item->Initialize(entity);
        item->OnTapAction = {
            Always, [](EntityActor* object) { NormalBattleSystem::Instance()->SetLockOnTarget(object); }};
    }
}

} // namespace App
