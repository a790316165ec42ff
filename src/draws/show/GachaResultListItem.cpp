#include "draws/show/GachaResultListItem.hpp"

#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "draws/GachaUtil.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(GachaResultListItem)

void GachaResultListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_style, _spirit, _styleImage, _spiritImage, _name, _attributionIcon, _rarityStars));
}

void GachaResultListItem::Initialize(const ItemModel& item)
{
    const bool isStyle = item.ItemType == MstItemTypeEnum::Style;
    UIUtil::SetDisplay(_style, isStyle);
    UIUtil::SetDisplay(_attributionIcon, isStyle);
    UIUtil::SetDisplay(_spirit, !isStyle);
    if (isStyle)
        ShowStyle(item.ItemId);
    else
        ShowSpirit(item.ItemId);
}

void GachaResultListItem::ShowStyle(int64_t styleId)
{
    const MasterdataAccessor& master = MasterdataAccessor::Instance();
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    if (!style)
        return;
    UIUtil::SetText(_name, style->DisplayName);
    _rarityStars->Initialize(style->InitRarityId, style->InitRarityId);
    _attributionIcon->Initialize(
        FieldOf(GetMagicAttribution(style.get(), master), &MstMagicAttributionRecord::Attribution));
    SpriteManager::SetStyleStrip(_styleImage, styleId, GachaUtil::GetImageIdFromStyleId(styleId, master), _loadInfo);
}

void GachaResultListItem::ShowSpirit(int64_t spiritId)
{
    const auto spirit = MasterdataAccessor::Instance().Get<MstSpiritRecord>().Get(spiritId);
    if (!spirit)
        return;
    UIUtil::SetText(_name, spirit->DisplayName);
    _rarityStars->Initialize(spirit->RarityId, spirit->RarityId);
    SpriteManager::SetSpiritFace(_spiritImage, spiritId, _loadInfo);
}

} // namespace App
