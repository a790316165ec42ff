/*
 * Lists small ability messages, with items from a pool. Each new one pushes all the others a step
 * along and runs its own InOut, which at the end calls OnFinish; that brings it to RemoveItem and
 * back to the pool. As items are used again, Initialize has to clear what the last use left: the
 * move, the place and the picture.
 */
#include "battle/hud/info/BattleInfoAbility.hpp"

#include "battle/hud/FighterPicture.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BattleInfoAbility)
HOVRA_COMPONENT(BattleInfoAbilityItem)

bool BattleInfoAbility::CreateItem(const AbilityTriggerInfoData& data)
{
    // FitPlace turns the root off with the last item, so it has to be on before a new one starts
    // its clip.
    _nullRoot->SetActive(true);
    const auto item = _objectPool.Rent(true);
    if (!item)
        return false;
    item->OnFinish = {this, &BattleInfoAbility::RemoveItem};
    item->Initialize(data);
    _items.push_back(item);
    // The new item is among them and moves to the first step, the one before it to the second.
    for (const auto& each : _items)
        each->SlideUp();
    FitPlace();
    return true;
}

void BattleInfoAbility::RemoveItem(BattleInfoAbilityItem* item)
{
    std::erase(_items, item);
    _objectPool.Return(item);
    FitPlace();
}

// The names of foes keep clear of it while something is told there.
void BattleInfoAbility::FitPlace()
{
    _nullRoot->SetActive(!_items.empty());
    // Two items take three steps of height.
    _nullRoot->GetRect()->SetHeight(
        BattleInfoAbilityItem::Step * float(_items.size() + 1)); // the newest one slides down, too
}

void BattleInfoAbilityItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_clipPlayer, _textMessage, _uiImage, _abilityCategoryIcon));
}

void BattleInfoAbilityItem::Initialize(const AbilityTriggerInfoData& data)
{
    UIUtil::SetText(_textMessage, data.Text);
    UIUtil::SetDisplay(_abilityCategoryIcon, bool(data.Category));
    _abilityCategoryIcon->Initialize(data.Category);
    // A move left from the last use would drag the item away from its start.
    if (_tweener)
        _tweener->Kill();
    _slide = 0;
    _clipPlayer->GetSceneObject()->GetRect()->AnchoredPosition = {};
    _life.Start(InOut(data.EntityActor));
}

void BattleInfoAbilityItem::SlideUp()
{
    if (_tweener)
        _tweener->Kill();
    // The goal comes from the count and not from the present place, so a move cut short loses
    // nothing: the third call always aims at three steps.
    _tweener = Tween::Move(_clipPlayer->GetSceneObject(), {0, -Step * float(++_slide), 0}, 0.2f);
}

Routine BattleInfoAbilityItem::InOut(Handle<EntityStatus> owner)
{
    _clipPlayer->StopsWhenHidden = false;
    UIUtil::Restart(_clipPlayer, "Default");
    UIUtil::SetDisplay(_uiImage, false);
    _loadInfo.Unload();
    SetFace(_uiImage, owner, _loadInfo);
    // The wait for the clip begins only after the face has loaded.
    if (_loadInfo.LoadState)
        co_yield _loadInfo.LoadState;
    co_yield UIUtil::WaitForNormalizedTime(_clipPlayer, "Default");
    // Has to be the last step, since the item may be rented again from here on.
    OnFinish(this);
}

} // namespace App
