/*
 * Shows counters for what was found, and lets a picture fly from a point on the screen to its
 * counter. The panel passes calls on to its counters. A flight doesn't change the number:
 * OnCompleteTreasureGet tells of the arrival, and the number comes through SetNum. Food has no
 * flight and counts itself up.
 */
#include "dungeon/hud/DungeonInventoryInfo.hpp"

#include "audio/AudioManager.hpp"
#include "engine/Tween.hpp"
#include "engine/ui/Canvas.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonInventoryItem)
HOVRA_COMPONENT(DungeonInventoryInfo)

// ---- one counter

void DungeonInventoryItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_num));
    fields.BindOptional(NAMED(_button, _eff));
}

void DungeonInventoryItem::WhenCreated()
{
    if (_button)
        _button->AddListenerOnClick({this, [this] { OnClickTreasureItem(); }});
}

void DungeonInventoryItem::SetNum(int64_t num) { UIUtil::SetText(_num, std::to_string(num)); }

void DungeonInventoryItem::StartTreasureGet(Vector2 pixel, bool playSe)
{
    constexpr float seconds = 0.5f;
    // One flight at a time: the earlier picture has to go before _objEff takes the new one.
    ClearFlight();
    if (playSe)
        AudioManager::PlaySe(SeMap::BundleCue::Se_Get_Item);
    // With no picture to fly it has arrived at once.
    if (!_eff)
        return OnCompleteTreasureGet();
    _objEff = Instantiate(_eff, GetSceneObject());
    _objEff->GetTransform()->SetLocalPosition(Vector3(Canvas::ToLocal(GetSceneObject(), pixel)));
    const auto arrive = [this]
    {
        ClearFlight();
        OnCompleteTreasureGet();
    };
    // The target is zero in local space, the counter's own origin.
    Tween::Move(_objEff, {}, seconds, {.Way = Ease::InQuad, .OnComplete = {this, arrive}});
}

void DungeonInventoryItem::ClearFlight()
{
    if (_objEff)
        _objEff->Destroy();
    _objEff = nullptr;
}

// ---- all of them

void DungeonInventoryInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_treasureItem));
    fields.BindOptional(NAMED(_bondItem, _foodItem, _foodNumText, _foodAnim));
}

void DungeonInventoryInfo::WhenCreated()
{
    UIUtil::SetDisplay(_bondItem, false);
    UIUtil::SetDisplay(_foodItem, false);
    UIUtil::SetText(_foodNumText, "0");
}

void DungeonInventoryInfo::SetCompleteBondGet(const Callback<void()>& action)
{
    if (_bondItem)
        _bondItem->OnCompleteTreasureGet = action;
}

void DungeonInventoryInfo::SetBondNum(int64_t num)
{
    UIUtil::SetDisplay(_bondItem, num > 0);
    if (_bondItem)
        _bondItem->SetNum(num);
}

void DungeonInventoryInfo::StartBondGet(Vector2 pixel)
{
    if (!_bondItem)
        return;
    // The counter may still be hidden at 0, so it is shown before something flies to it.
    UIUtil::SetDisplay(_bondItem, true);
    _bondItem->StartTreasureGet(pixel, true);
}

void DungeonInventoryInfo::SetFoodNum(int64_t num)
{
    UIUtil::SetDisplay(_foodItem, num > 0);
    // Leaves before storing: after 3 and then 0 the count is still 3, and StartFoodGet shows 4.
    if (num <= 0)
        return;
    _foodNum = num;
    UIUtil::SetText(_foodNumText, std::to_string(num));
}

void DungeonInventoryInfo::StartFoodGet()
{
    SetFoodNum(_foodNum + 1);
    UIUtil::PlaySafe(_foodAnim, "Default");
}

} // namespace App
