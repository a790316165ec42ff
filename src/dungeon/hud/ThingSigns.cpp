/*
 * Shows small signs over points of the field: a countdown at doors and blocks, an item at chests.
 * A sign starts hidden, and ShowOver places its root for the main camera before displaying it. The
 * derived classes fill in the contents apart from that, and their Bind and WhenCreated call the
 * base's first, as the base binds and hides the root.
 */
#include "dungeon/hud/ThingSigns.hpp"

#include "core/Message.hpp"
#include "dungeon/core/FieldEscape.hpp"
#include "dungeon/core/FieldViews.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/hud/PlaceOver.hpp"
#include "kit/icons/CommonItemIcon.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonDoorStatusIcon)
HOVRA_COMPONENT(DungeonBlockStatusIcon)
HOVRA_COMPONENT(DungeonTreasureStatusIcon)

// ---- where it hangs

void ThingSign::SetDisplay(bool isShown) { UIUtil::SetDisplay(_rootTrans, isShown); }

void ThingSign::ShowOver(Vector3 point, const std::string& name)
{
    const auto views = Dungeon<FieldViews>();
    const Camera* camera = views ? views->GetMainCamera() : nullptr;
    // Without a camera or a root the sign keeps its place and stays as shown or hidden as it was.
    if (!camera || !_rootTrans)
        return;
    GetSceneObject()->Name = name;
    PlaceOver(_rootTrans, *camera, point);
    SetDisplay(true);
}

// ---- doors and blocks

void CountdownSign::Bind(SceneFields& fields)
{
    ThingSign::Bind(fields);
    fields.Bind(NAMED(_timeRoot, _timeText));
}

bool CountdownSign::ShowTimeUntil(float time)
{
    const auto escape = Dungeon<FieldEscape>();
    // The cast drops the fraction: a time of 90 at 88.5 on the clock shows 1, and at 89.2 the
    // result is 0 and the countdown hides. A time of 0 or no running escape gives 0 too.
    const auto left = escape && time > 0 ? int32_t(time - escape->GetEscapeTime()) : 0;
    UIUtil::SetDisplay(_timeRoot, left > 0);
    UIUtil::SetText(_timeText, std::to_string(left));
    return left > 0;
}

void DungeonDoorStatusIcon::Bind(SceneFields& fields)
{
    CountdownSign::Bind(fields);
    fields.Bind(NAMED(_titleText));
}

void DungeonDoorStatusIcon::EachFrame()
{
    using enum MstMessageTypeEnum;
    // The title is written while the countdown runs and keeps its last text afterwards.
    if (ShowTimeUntil(_timeSetting.TimeCondition))
        UIUtil::SetText(_titleText, Message::Get(_timeSetting.IsOpen ? TimeDoorOpenWait : TimeDoorCloseWait));
}

// ---- chests

void DungeonTreasureStatusIcon::Bind(SceneFields& fields)
{
    ThingSign::Bind(fields);
    fields.Bind(NAMED(_getRoot, _itemIcon));
    fields.BindOptional(NAMED(_animation));
}

void DungeonTreasureStatusIcon::WhenCreated()
{
    // The item part is hidden separately from the root, so that a later ShowOver does not bring it
    // up before an item is set or the animation starts.
    ThingSign::WhenCreated();
    EndGetAnimation();
}

void DungeonTreasureStatusIcon::SetItemIcon(const Ref<ItemModel>& item)
{
    // No item leaves the former icon as it is.
    if (!item)
        return;
    _itemIcon->SetItem(item);
    _itemIcon->SetDisplayNum(false);
    _itemIcon->SetButtonEnable(false);
    UIUtil::SetDisplay(_getRoot, true);
}

void DungeonTreasureStatusIcon::StartGetAnimation()
{
    UIUtil::SetDisplay(_getRoot, true);
    UIUtil::PlaySafe(_animation, "Default");
}

void DungeonTreasureStatusIcon::EndGetAnimation() { UIUtil::SetDisplay(_getRoot, false); }

} // namespace App
