/*
 * Shows the items from making or recycling stones in a window that stays until it is tapped away.
 * The base class runs the sequence, and each subclass only fills in its items through ShowItems.
 * Initialize must come before WaitForFinish, which polls the flag that OnTapOk sets, plays the
 * closing clip and hides the window.
 */
#include "workshop/stones/MagicStoneCutIn.hpp"

#include "data/rules/item/ItemModelExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/item/Belongings.hpp"
#include "workshop/stones/MagicStoneInfoDialogContent.hpp"
#include "workshop/stones/StoneTexts.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(MagicStoneGenerateCutIn)
HOVRA_COMPONENT(MagicStoneRecycleRewardItem)
HOVRA_COMPONENT(MagicStoneRecycleCutIn)

namespace
{

MagicStoneListItem::Setting GetCell(const ItemModel& stone)
{
    return {.MagicStone = Hub<Belongings>()->GetMagicStoneData(stone.ItemId),
        .DispParam = MagicStoneListItem::DispParam::Rarity};
}

} // namespace

Ref<ItemModel> FindItem(const List<Ref<ItemModel>>& items, MstItemTypeEnum type)
{
    const auto found = std::ranges::find_if(items, [type](const auto& item) { return item && item->ItemType == type; });
    return found == items.end() ? nullptr : *found;
}

// ---- both

void MagicStoneCutIn::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_animation, _recourceList));
    fields.BindOperations(this, NAMED(&MagicStoneCutIn::OnTapOk));
}

void MagicStoneCutIn::Initialize(const List<Ref<ItemModel>>& items)
{
    // Reset for each showing; left over from the last one, it would end the polling in
    // WaitForFinish at once.
    _isFinish = false;
    UIUtil::SetDisplay(this, true);
    _recourceList->Initialize();
    ShowItems(items);
    UIUtil::Restart(_animation, "Default");
}

void MagicStoneCutIn::OnTapOk()
{
    // Taps before the opening clip has ended are ignored, so the items are not dismissed unseen.
    if (_animation->IsFinished("Default"))
        _isFinish = true;
}

Routine MagicStoneCutIn::WaitForFinish()
{
    while (!_isFinish)
        co_yield Frame();
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
    UIUtil::SetDisplay(this, false);
}

// ---- out of materials

void MagicStoneGenerateCutIn::Bind(SceneFields& fields)
{
    // The override replaces the base version, so the shared fields have to be bound from here.
    MagicStoneCutIn::Bind(fields);
    fields.Bind(NAMED(_grid, _cell));
}

void MagicStoneGenerateCutIn::ShowItems(const List<Ref<ItemModel>>& items)
{
    _cells.Show(_cell, _grid, items,
        [this](MagicStoneListItem* cell, const auto& item)
        {
            cell->OnTap = cell->OnPress = {this, &MagicStoneGenerateCutIn::OnPressItem};
            auto setting = GetCell(*item);
            setting.IsDisplayNum = true;
            cell->Initialize(setting);
        });
}

void MagicStoneGenerateCutIn::OnPressItem(MagicStoneListItem* cell)
{
    // Read now, so the routine carries the id and does not depend on the cell.
    const int64_t stone = cell->GetMagicStoneData()->MagicStoneId;
    Do({this, [stone]
        { return DialogManager::OpenModal(MagicStoneInfoDialogContent::MakeSetting({.MagicStoneId = stone})); }});
}

// ---- out of other stones

void MagicStoneRecycleRewardItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_magicStoneIcon, _additionalItem, _magicStoneName, _magicStoneEffect, _magicStoneValue));
}

void MagicStoneRecycleRewardItem::Initialize(const Ref<ItemModel>& item)
{
    UIUtil::SetDisplay(this, bool(item));
    if (!item)
        return;
    const bool isStone = item->ItemType == MstItemTypeEnum::MagicStone;
    UIUtil::SetDisplay(_magicStoneIcon, isStone);
    UIUtil::SetDisplay(_additionalItem, !isStone);
    // Called with 0 for anything but a stone. The item's own name is written afterwards, as the
    // same label is handed over here and could be overwritten the other way round.
    ShowStoneTexts(
        isStone ? item->ItemId : 0, {.Name = _magicStoneName, .Ability = _magicStoneEffect, .Value = _magicStoneValue});
    if (isStone)
        return _magicStoneIcon->Initialize(GetCell(*item));
    UIUtil::SetText(_magicStoneName, GetItemName(item, Master()));
    _additionalItem->Initialize(item);
}

void MagicStoneRecycleCutIn::Bind(SceneFields& fields)
{
    MagicStoneCutIn::Bind(fields);
    fields.Bind(NAMED(_magicStoneIcon, _additionalItem));
}

void MagicStoneRecycleCutIn::ShowItems(const List<Ref<ItemModel>>& items)
{
    const auto show = [&items](MagicStoneRecycleRewardItem* place, MstItemTypeEnum type)
    {
        const auto item = FindItem(items, type);
        // An entry without an id counts as missing and hides its place, so a result with a stone
        // alone shows one place, not two.
        place->Initialize(item && item->ItemId > 0 ? item : nullptr);
    };
    show(_magicStoneIcon, MstItemTypeEnum::MagicStone);
    show(_additionalItem, MstItemTypeEnum::MagicStoneMaterial);
}

} // namespace App
