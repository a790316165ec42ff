/*
 * Fills one card of the result page from a unit, which is either a style or a spirit: IsStyle
 * decides which half is shown, which record gives the name and which picture is loaded. A tap is
 * passed on to OnTap, which the page sets for each card.
 */
#include "draws/show/GachaResultListItem.hpp"

#include "draws/GachaUtil.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(GachaResultListItem)

void GachaResultListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_button, _info, _name, _style, _spirit, _styleImage, _spiritImage, _rarities, _pickUpLightEffect,
        _duplicateIcon));
}

void GachaResultListItem::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { OnTap(); }});
}

void GachaResultListItem::Initialize(const GachaOpenData& unit)
{
    _info->Initialize(unit);
    UIUtil::SetText(_name, unit.IsStyle() ? unit.StyleRecord->DisplayName : unit.SpiritRecord->DisplayName);
    UIUtil::SetDisplay(_style, unit.IsStyle());
    UIUtil::SetDisplay(_spirit, !unit.IsStyle());
    UIUtil::SetDisplay(_pickUpLightEffect, unit.IsPickup);
    // The rank is the index of the frame, so at most one is lit: rank 1 shows the second, and a
    // rank beyond the list shows none.
    for (size_t i = 0; i < _rarities.size(); ++i)
        UIUtil::SetDisplay(_rarities[i], int(i) == unit.GetRank());
    // Only a style the player already had can show a replacement, and only its first item; front()
    // relies on the list not being empty.
    const bool hasOther = unit.IsStyle() && !unit.IsNew && !unit.DuplicateItemModels.empty();
    UIUtil::SetDisplay(_duplicateIcon, hasOther);
    if (hasOther)
        _duplicateIcon->ShowReward(unit.DuplicateItemModels.front());
    if (unit.IsStyle())
        SpriteManager::SetStyleStrip(
            _styleImage, unit.StyleId, GachaUtil::GetImageIdFromStyleId(unit.StyleId, Master()), _loadInfo);
    else
        SpriteManager::SetSpiritFace(_spiritImage, unit.SpiritId, _loadInfo);
}

} // namespace App
