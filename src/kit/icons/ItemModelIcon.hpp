/*
 * Holds one child icon for each way of drawing an item, along with the frame, plate, name, number
 * and check mark they share. Initialize chooses among them and can be called again for another
 * item; the name and ground can then be changed separately.
 */
#pragma once
#include "kit/icons/AccessoryIcon.hpp"
#include "kit/icons/CommonItemIcon.hpp"
#include "kit/icons/MagicStoneIcon.hpp"
#include "kit/icons/MonolithIcon.hpp"
#include "kit/icons/PanelPointIcon.hpp"
#include "kit/icons/SpiritIcon.hpp"
#include "kit/icons/StarOfFateIcon.hpp"
#include "kit/icons/StoryTourPointIcon.hpp"
#include "kit/icons/WeaponIcon.hpp"
#include "kit/marks/CommonRarityBase.hpp"

namespace App
{

// Whatever can be given or paid, each kind by the icon that it has.
class ItemModelIcon final : public QelComponent
{
public:
    // With the defaults only the number is asked for. The item is kept by reference for as long as
    // the icon shows it.
    void Initialize(const Ref<ItemModel>& item, bool dispNum = true, bool dispCheckMark = false, bool dispName = false);

    const Handle<CommonItemIcon>& GetCommonItemIcon() const { return _commonItemIcon; }
    // Initialize writes the item's own name, so another one must be set after it.
    void OverrideItemName(const Text& name);
    void SetIconBase(bool onOff);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void HideAll();
    // True if an icon was found for the kind of _itemModel, which must not be null.
    bool ShowKind(bool dispNum);

    Handle<CommonItemIcon> _commonItemIcon;
    Handle<CharacterIcon> _charaIcon;
    Handle<AccessoryIcon> _accessoryIcon;
    Handle<WeaponIcon> _weaponIcon;
    Handle<SpiritIcon> _spiritIcon;
    Handle<StarOfFateIcon> _starOfFateIcon;
    Handle<PanelPointIcon> _panelPointIcon;
    Handle<MonolithIcon> _monolithIcon;
    Handle<MagicStoneIcon> _magicStoneIcon;
    Handle<Image> _gachaTicketIcon;
    Handle<StoryTourPointIcon> _storyTourPointIcon;
    Handle<CommonRarityBase> _rarityBase;
    Handle<SceneObject> _objCmnBase, _objFrame, _objCheckMark, _objItemName, _objItemNum;
    Handle<Label> _itemName, _itemNum;
    // While this is null at creation, the icon starts out hidden.
    Ref<ItemModel> _itemModel;
};

} // namespace App
