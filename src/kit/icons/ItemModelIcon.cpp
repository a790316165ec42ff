/*
 * Draws any kind of item by switching on the one child icon that fits it. Initialize hides
 * everything, offers the item to the common icon, and turns to ShowKind when that one refuses it.
 * ShowKind picks the child by item type, fills it and adds the frame or plate, the number and the
 * rarity ground around it. Each Initialize starts from the all-hidden state, so that one icon can
 * be used again for items of different kinds.
 */
#include "kit/icons/ItemModelIcon.hpp"

#include "art/sprites/AssetImage.hpp"
#include "art/sprites/PicturePaths.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/magic_stone.hpp"
#include "records/master/spirit.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ItemModelIcon)

namespace
{

// Gives 0 for the kinds that aren't listed, and ShowKind then leaves the rarity ground hidden.
int64_t RarityOf(const ItemModel& item)
{
    const MasterdataAccessor& master = Master();
    using enum MstItemTypeEnum;
    switch (item.ItemType)
    {
    case Spirit: return FieldOf(GetSpiritRecord(&item, master), &MstSpiritRecord::RarityId);
    case Weapon: return FieldOf(GetWeaponRecord(&item, master), &MstWeaponRecord::RarityId);
    case Accessory: return FieldOf(GetAccessoryRecord(&item, master), &MstAccessoryRecord::RarityId);
    case MagicStone: return FieldOf(master.Get<MstMagicStoneRecord>().Get(item.ItemId), &MstMagicStoneRecord::RarityId);
    default: return 0;
    }
}

} // namespace

void ItemModelIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_commonItemIcon, _charaIcon, _accessoryIcon, _weaponIcon, _spiritIcon, _starOfFateIcon,
        _panelPointIcon, _gachaTicketIcon, _monolithIcon, _magicStoneIcon, _storyTourPointIcon, _rarityBase));
    fields.BindOptional(NAMED(_objCmnBase, _objFrame, _objCheckMark, _objItemName, _objItemNum, _itemName, _itemNum));
}

void ItemModelIcon::WhenCreated()
{
    // Initialize may have run before creation; hiding everything then would wipe out the item
    // already shown.
    if (!_itemModel)
        HideAll();
}

void ItemModelIcon::HideAll()
{
    for (Component* icon :
        std::initializer_list<Component*>{_commonItemIcon, _charaIcon, _accessoryIcon, _weaponIcon, _spiritIcon,
            _starOfFateIcon, _panelPointIcon, _monolithIcon, _magicStoneIcon, _storyTourPointIcon, _rarityBase})
        UIUtil::SetDisplay(icon, false);
    // This one is a bare image, so it is hidden by its scene object, the same that ShowKind turns
    // on.
    UIUtil::SetDisplay(_gachaTicketIcon->GetSceneObject(), false);
    for (SceneObject* object : {_objCmnBase, _objFrame, _objCheckMark, _objItemName, _objItemNum})
        UIUtil::SetDisplay(object, false);
}

void ItemModelIcon::Initialize(const Ref<ItemModel>& item, bool dispNum, bool dispCheckMark, bool dispName)
{
    // Done before the null check, so that a null item leaves an empty icon and not the last one.
    HideAll();
    if (!item)
        return;
    // ShowKind reads the item from this field, so it must be set before that call.
    _itemModel = item;
    OverrideItemName(GetItemName(item, Master()));
    UIUtil::SetText(_itemNum, std::to_string(item->ItemCount));
    UIUtil::SetDisplay(_commonItemIcon, true);
    // The common icon judges for itself whether the item is its own. A Weapon, say, would be
    // refused here, and ShowKind then shows _weaponIcon with the frame.
    bool isShown = _commonItemIcon->SetItem(item);
    if (isShown)
        _commonItemIcon->SetDisplayNum(dispNum);
    else
    {
        UIUtil::SetDisplay(_commonItemIcon, false);
        isShown = ShowKind(dispNum);
    }
    // The name needs a picture beside it, while the check mark follows its flag alone, even for an
    // item that no icon can draw.
    UIUtil::SetDisplay(_objItemName, isShown && dispName);
    UIUtil::SetDisplay(_objCheckMark, dispCheckMark);
}

// Needs HideAll to have run, since it only turns on what the item type calls for. False means that
// the type, or the event item's id, has no icon here, and then nothing has been turned on.
bool ItemModelIcon::ShowKind(bool dispNum)
{
    const int64_t id = _itemModel->ItemId, count = _itemModel->ItemCount;
    const Handle<SceneObject> parent = GetSceneObject();
    const auto show = [](const auto& icon)
    {
        UIUtil::SetDisplay(icon->GetSceneObject(), true);
        return icon;
    };
    // What has no number of its own takes that of the whole icon.
    const auto showOn = [&](SceneObject* ground) // the frame of gear and people, the plate of other things
    {
        UIUtil::SetDisplay(ground, true);
        UIUtil::SetDisplay(_objItemNum, dispNum);
    };
    using enum MstItemTypeEnum;
    switch (_itemModel->ItemType)
    {
    case Chara:
        show(_charaIcon)->InitializeByCharaId(parent, id);
        showOn(_objFrame);
        break;
    case Style:
        show(_charaIcon)->InitializeByStyleId(parent, id);
        showOn(_objFrame);
        break;
    case Spirit:
        show(_spiritIcon)->Initialize(id, dispNum, count);
        // The spirit icon was given the count itself, so showOn, which would put up a second
        // number, isn't used.
        UIUtil::SetDisplay(_objFrame, true);
        break;
    case Weapon:
        show(_weaponIcon)->Initialize(id);
        showOn(_objFrame);
        break;
    case Accessory:
        show(_accessoryIcon)->Initialize(id);
        showOn(_objFrame);
        break;
    case MagicStone:
        show(_magicStoneIcon)->Initialize(_itemModel);
        showOn(_objFrame);
        break;
    case StarOfFate:
        show(_starOfFateIcon)->Initialize(parent, id);
        _starOfFateIcon->SetBase(true);
        _starOfFateIcon->SetNum(dispNum, count);
        break;
    case PanelPointItem:
        show(_panelPointIcon)->InitializeByCharaId(parent, id);
        // InitializeByCharaId has just hidden the ground and the number, so these two calls must
        // come after it.
        _panelPointIcon->SetBase(true);
        _panelPointIcon->SetNum(dispNum, count);
        break;
    case Monolith: show(_monolithIcon)->Initialize(_itemModel, dispNum, false); break;
    case GachaTicket:
        ShowPicture(show(_gachaTicketIcon), GetPicturePath(_itemModel));
        showOn(_objCmnBase);
        break;
    case EventItem: // those of the timed events are plain pictures
        // The id of an event item holds the event type, and the event itself is told by EventId.
        if (id != int64_t(MstEventTypeEnum::StoryTour))
            return false;
        show(_storyTourPointIcon)->Initialize(_itemModel->EventId);
        showOn(_objCmnBase);
        break;
    default: return false;
    }
    // Reached only by kinds that were drawn. A rarity of 0 skips the ground, as for a Chara or a
    // GachaTicket.
    if (const int64_t rarity = RarityOf(*_itemModel))
        show(_rarityBase)->Initialize(rarity);
    return true;
}

void ItemModelIcon::OverrideItemName(const Text& name) { UIUtil::SetText(_itemName, name); }

// Call it after Initialize, which sets the plate and the grounds of the star and the panel point
// anew. It reaches the grounds of hidden children too, so it needn't know the kind shown.
void ItemModelIcon::SetIconBase(bool onOff)
{
    UIUtil::SetDisplay(_objCmnBase, onOff);
    _commonItemIcon->SetBase(onOff);
    _panelPointIcon->SetBase(onOff);
    _starOfFateIcon->SetBase(onOff);
    _monolithIcon->SetBase(onOff);
}

} // namespace App
