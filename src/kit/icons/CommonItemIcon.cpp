/*
 * Shows items that are drawn as a plain picture with a number, and turns down those that need
 * another kind of icon. SetItem and SetReward both lead to SetType, which decides by the item's
 * type, shows or hides the root and fills in picture and count. Its result tells the caller
 * whether this icon could show the item. SetItem also keeps a copy of the model, which the tap and
 * long press handlers pass on.
 */
#include "kit/icons/CommonItemIcon.hpp"

#include "art/sprites/AssetImage.hpp"
#include "art/sprites/PicturePaths.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/MstEventTypeEnumExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonItemIcon)

namespace
{

bool IsPicture(const ItemModel& item) // and no face, no gear, nothing with an icon of its own
{
    using enum MstItemTypeEnum;
    switch (item.ItemType)
    {
    case BasicItem:
    case SpiritMaterial:
    case SpiritAddMaxLvMaterial:
    case WeaponMaterial:
    case DungeonItem:
    case Food:
    case MagicStoneMaterial:
    case Ap:
    case Title:
    case QuestTicket:
    case ContributionPoint:
    case WeaponUpgradeSupport:
    case WeaponLimitBreakItem:
    case Still: return true;
    // For an event item the item id holds the event type, and only serial types have a picture
    // here.
    case EventItem: return IsSerial(MstEventTypeEnum(item.ItemId));
    case Bookmark: return item.ItemId >= 1;
    default: return false;
    }
}

bool IsLarge(MstItemTypeEnum itemType) // its picture leaves room at the sides
{
    return itemType == MstItemTypeEnum::Title || itemType == MstItemTypeEnum::QuestTicket
        || itemType == MstItemTypeEnum::ContributionPoint;
}

} // namespace

void CommonItemIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_iconRoot, _image, _num));
    fields.BindOptional(NAMED(_button, _base, _numRoot));
}

void CommonItemIcon::WhenCreated()
{
    // The handlers read the stored model when the tap comes, so they are attached once and still
    // follow each later SetItem.
    UIUtil::AddListener(_button, {this, [this] { OnClick(_itemModel); }});
    UIUtil::AddListenerLongPress(_button, {this, [this] { OnLongPress(_itemModel); }});
}

bool CommonItemIcon::SetItem(const ItemModel* item)
{
    if (!item)
    {
        SetRoot(false);
        return false;
    }
    // The icon keeps its own copy, so the caller's item needn't outlive the call.
    _itemModel = MakeRef<ItemModel>(*item);
    // SetType only ever enlarges the image, so without this a reused icon would keep the 1.2 of a
    // title for the next item.
    _image->GetTransform()->SetLocalScale({1, 1, 1});
    return SetType(item->ItemType, item->ItemId, item->ItemCount);
}

bool CommonItemIcon::SetType(MstItemTypeEnum itemType, int64_t itemId, int64_t num)
{
    const ItemModel item{.ItemType = itemType, .ItemId = itemId, .ItemCount = num};
    const bool isShown = IsPicture(item);
    SetRoot(isShown);
    UIUtil::SetDisplay(_image, isShown);
    // Each SetType switches the button off, so SetButtonEnable(true) has to follow it.
    UIUtil::SetButtonInteractable(_button, false);
    if (!isShown)
        return false;
    // With an empty path the image keeps the picture it had, though the item still counts as
    // shown.
    if (const std::string picture = GetPicturePath(&item); !picture.empty())
        ShowPicture(_image, picture);
    if (IsLarge(itemType))
        _image->GetTransform()->SetLocalScale({1.2f, 1.2f, 1});
    UIUtil::SetText(_num, std::to_string(num));
    return true;
}

// An unknown reward id leaves the icon as it is; a known reward of an unsuited type hides it.
void CommonItemIcon::SetReward(int64_t rewardId)
{
    if (const auto reward = Master().Get<MstRewardRecord>().Get(rewardId))
        SetType(reward->ItemType, reward->ItemId, reward->ItemCnt);
}

// Changes only the picture, and only for serial event types; the count, the root and the stored
// model stay as they were.
void CommonItemIcon::SetEventItem(MstEventTypeEnum eventType)
{
    const ItemModel item{.ItemType = MstItemTypeEnum::EventItem, .ItemId = int64_t(eventType)};
    const std::string picture = IsSerial(eventType) ? GetPicturePath(&item) : "";
    if (!picture.empty())
        ShowPicture(_image, picture);
}

void CommonItemIcon::SetDisplayNum(bool onOff) { UIUtil::SetDisplay(_numRoot, onOff); }
void CommonItemIcon::SetBase(bool onOff) { UIUtil::SetDisplay(_base, onOff); }
void CommonItemIcon::SetRoot(bool onOff) { UIUtil::SetDisplay(_iconRoot, onOff); }

void CommonItemIcon::SetButtonEnable(bool onOff)
{
    UIUtil::SetButtonInteractable(_button, onOff);
    // The image's own touch flag goes along with the button, so both agree on whether the icon
    // takes touches.
    _image->IsTouchable = onOff;
}

} // namespace App
