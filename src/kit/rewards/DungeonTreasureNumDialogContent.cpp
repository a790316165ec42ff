/*
 * Shows what a run holds, as plain information or as a warning before turning back. Both dialog
 * makers pass through Initialize, which filters the treasure, hands it to the list and then sets
 * the rows for gold, materials and the rest by the kind of run. The list groups and sorts its
 * entries first and keeps them in _infos, from which the grid's callback fills each cell on
 * request. Cells therefore depend on _infos being set before the grid is updated.
 */
#include "kit/rewards/DungeonTreasureNumDialogContent.hpp"

#include "core/Message.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>
#include <limits>

namespace App
{

HOVRA_COMPONENT(TreasureNumListItem)
HOVRA_COMPONENT(TreasureNumList)
HOVRA_COMPONENT(DungeonTreasureNumDialogContent)

using TreasureNumInfo = DungeonRewardInfo::TreasureNumInfo;

namespace
{

constexpr const char* TreasureDialog = "kit/DungeonTreasureNumDialogContent";

std::string WithSeparators(int64_t num) { return Format("{0:#,##0}", {num}); }

bool IsListed(const TreasureNumInfo& info) // the others have a row of their own, or are no find
{
    using enum MstItemTypeEnum;
    constexpr int64_t shownDungeonItem = 1;
    // Of the DungeonItem type only id 1 passes; the other types named here are dropped whatever
    // their id.
    return info.ItemType != BasicItem && info.ItemType != SpiritMaterial && info.ItemType != EventItem
        && (info.ItemType != DungeonItem || info.ItemId == shownDungeonItem);
}

} // namespace

// ---- one kind

void TreasureNumListItem::Show(const TreasureNumInfo& info)
{
    const bool isWeapon = info.ItemType == MstItemTypeEnum::Weapon;
    // A weapon is known by its chest's model and anything else by its item id, so the id that must
    // be above 0 depends on the type. An entry that fails hides the whole cell, and its old
    // contents stay untouched.
    const bool isShown = info.Num > 0 && (isWeapon ? info.TreasureModelId : info.ItemId) > 0
        && info.ItemType != MstItemTypeEnum::Invalid;
    UIUtil::SetDisplay(this, isShown);
    if (!isShown)
        return;
    UIUtil::SetDisplay(_itemIcon, !isWeapon);
    _treasureIcon->SetIcon(isWeapon, info.TreasureModelId, false);
    if (!isWeapon)
        _itemIcon->Initialize(
            MakeRef<ItemModel>(ItemModel{.ItemType = info.ItemType, .ItemId = info.ItemId, .ItemCount = info.Num}),
            false);
    UIUtil::SetText(_num, std::to_string(info.Num));
}

// ---- all of them

TreasureNumList::Infos TreasureNumList::Group(const Infos& infos, const MasterdataAccessor& master)
{
    Infos groups = Infos::Empty();
    for (const auto& info : infos)
    {
        // A weapon's ItemId is ignored: two weapon entries of model 3 with Num 2 and 1 become one
        // entry with Num 3, even if their ItemIds differ. For other types the ItemId must match as
        // well as the model.
        const auto same = std::ranges::find_if(groups,
            [&](const auto& other)
            {
                return other.TreasureModelId == info.TreasureModelId && other.ItemType == info.ItemType
                    && (info.ItemType == MstItemTypeEnum::Weapon || other.ItemId == info.ItemId);
            });
        if (same == groups.end())
            groups.push_back(info);
        else
            same->Num += info.Num;
    }
    // false sorts before true, which puts weapons behind the rest; within each half DisplayOrder
    // decides. A model that isn't in the master data gets the greatest value and goes to the end
    // of its half. Entries with equal keys keep the order in which they were first met.
    std::ranges::stable_sort(groups, {},
        [&](const auto& info)
        {
            const auto model = master.Get<MstTreasureModelRecord>().Get(info.TreasureModelId);
            return std::pair(info.ItemType == MstItemTypeEnum::Weapon,
                model ? int64_t(model->DisplayOrder) : std::numeric_limits<int64_t>::max());
        });
    return groups;
}

void TreasureNumList::Setup(const Infos& infos)
{
    // This must come before the grid is touched, as ShowItem reads _infos and the item count is
    // taken from it.
    _infos = Group(infos);
    UIUtil::SetDisplay(_noItem, _infos.empty());
    // Without this a second Setup would add the listener again and fill each cell twice.
    _grid->OnUpdateItem().Clear();
    _grid->OnUpdateItem().AddListener({this, &TreasureNumList::ShowItem});
    _grid->SetMaxItemCount(int(_infos.size()));
    _grid->ForceUpdateItems();
}

void TreasureNumList::ShowItem(int index, SceneObject* cell) const
{
    // A negative index turns into a huge size_t, so the one comparison rejects it too.
    if (const auto item = cell->Get<TreasureNumListItem>(); item && size_t(index) < _infos.size())
        item->Show(_infos[size_t(index)]);
}

// ---- the dialogs

Ref<Dialog::Setting> DungeonTreasureNumDialogContent::MakeInfoDialog(const RetreatInfo& held)
{
    const auto dialog =
        MakeRef<Dialog::Setting>(Dialog::Setting(Message::Get(MstMessageTypeEnum::TitleGetList), TreasureDialog));
    // Normal with isRetreat false shows the spirit material row and hides those for bond, food,
    // event items and caution.
    dialog->InitializeContent<DungeonTreasureNumDialogContent>(held, DungeonType::Normal, false);
    return dialog;
}

std::string DungeonTreasureNumDialogContent::GetRetreatTitle()
{
    return "<color=#ff0000>" + Message::Get(MstMessageTypeEnum::TitleCaution) + "</color>";
}

Ref<Dialog::Setting> DungeonTreasureNumDialogContent::MakeRetreatDialog(const RetreatInfo& held, DungeonType type)
{
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::Setting(GetRetreatTitle(), TreasureDialog));
    dialog->SetYesNo(MstMessageTypeEnum::Retreat, MstMessageTypeEnum::Cancel);
    dialog->InitializeContent<DungeonTreasureNumDialogContent>(held, type, true);
    return dialog;
}

void DungeonTreasureNumDialogContent::Initialize(const RetreatInfo& held, DungeonType type, bool isRetreat)
{
    const DungeonRewardInfo& reward = held.DungeonRewardInfo;
    auto listed = TreasureNumList::Infos::Empty();
    // SpiritMaterial and EventItem are filtered out here because they are counted in rows below.
    std::ranges::copy_if(reward.Treasure.NumInfos, std::back_inserter(listed), IsListed);
    _treasureNumList->Setup(listed);

    // Materials come from two sources that must be added: 30 from the treasure and picked up
    // stacks of 5 and 10 give 45.
    int64_t materials = reward.Treasure.GetNum(MstItemTypeEnum::SpiritMaterial);
    for (const auto& [symbol, item] : held.PicItemModels)
        if (item && item->ItemType == MstItemTypeEnum::SpiritMaterial)
            materials += item->ItemCount;
    const auto showRow = [](SceneObject* row, Label* label, bool isShown, const std::string& text)
    {
        UIUtil::SetDisplay(row, isShown);
        UIUtil::SetText(label, text);
    };
    using enum DungeonType;
    UIUtil::SetText(_textGoldNum, WithSeparators(reward.FreeGold));
    // A normal run shows this row even at 0, an escape run only when there is something to show,
    // and the other kinds not at all.
    showRow(_objSpirit, _textSpiritMaterialNum, type == Normal || (type == Escape && materials > 0),
        WithSeparators(materials));
    showRow(_objBond, _textBondNum, isRetreat && type == Normal, std::to_string(held.BondNum));
    showRow(_objFood, _textFoodNum, isRetreat && type == Normal, std::to_string(held.FoodNum));
    showRow(_objEventItem, _textEventItemNum, isRetreat && type == Escape, WithSeparators(reward.EventItemNum));
    if (type == Escape && _eventItemIcon)
        _eventItemIcon->SetEventItem(MstEventTypeEnum::Escape);
    // The text is chosen even when the row stays hidden. None has no case of its own and falls
    // through to the last message.
    showRow(_objCaution, _textCaution, isRetreat,
        Message::Get(type == Rescue ? MstMessageTypeEnum::RetreatCautionNoExpWithNoAp
                : type == Escape    ? MstMessageTypeEnum::RetreatCautionNoExpWithAp
                : type == Normal    ? MstMessageTypeEnum::RetreatCautionWithAp
                                    : MstMessageTypeEnum::RetreatCaution));
}

void DungeonTreasureNumDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_treasureNumList, _textGoldNum, _textSpiritMaterialNum, _textBondNum, _textFoodNum,
        _textEventItemNum, _textCaution, _objCaution, _objSpirit, _objBond, _objFood, _objEventItem));
    // A layout may lack this icon, which is why Initialize tests it before use.
    fields.BindOptional(NAMED(_eventItemIcon));
}

} // namespace App
