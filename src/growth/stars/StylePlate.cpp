/*
 * Fills a plate with a style's name, its character's name and the icons for attribution and weapon
 * category, all looked up in the master data from the style id alone.
 */
#include "growth/stars/StylePlate.hpp"

#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "records/master/battle.hpp"
#include "records/master/chara.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(StylePlate)

void StylePlate::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_styleNameText, _charaNameText, _attributionIcon, _weaponTypeIcon));
}

void StylePlate::Initialize(int64_t styleId)
{
    const auto& master = Master();
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    // An unknown id leaves the plate as it was, with the texts and icons of whatever it showed
    // before.
    if (!style)
        return;
    UIUtil::SetText(_styleNameText, style->DisplayName);
    UIUtil::SetText(_charaNameText, GetDisplayName(GetChara(master, styleId)));
    const auto attribution = GetMagicAttribution(style, master);
    _attributionIcon->Initialize(FieldOf(attribution, &MstMagicAttributionRecord::Attribution), {}, true);
    _weaponTypeIcon->Initialize(style->WeaponCategoryId);
}

} // namespace App
