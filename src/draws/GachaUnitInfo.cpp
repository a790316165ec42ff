/*
 * Fills the labels, icons and marks beside one unit of a draw. Initialize sets what styles and
 * spirits have in common and then splits: ShowStyle handles a style, the rest of Initialize a
 * spirit. Both ways write to the same labels and icons, so each has to set all that it shares with
 * the other.
 */
#include "draws/GachaUnitInfo.hpp"

#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "kit/panels/SpiritTarget.hpp"
#include "records/master/battle.hpp"
#include "records/master/chara.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(GachaUnitInfo)

void GachaUnitInfo::Bind(SceneFields& fields)
{
    // Only the stars must be there. Direct calls on the other handles need a check first, as in
    // ShowStyle.
    fields.Bind(NAMED(_stars));
    fields.BindOptional(NAMED(_title, _name, _emblemIcon, _spiritEmblem, _weaponTypeIcon, _attributionIcon, _new,
        _keyCharacter, _keyCharacterWorldLayerText, _showsTarget));
}

void GachaUnitInfo::Initialize(const GachaOpenData& unit)
{
    const int64_t rarity = unit.GetRarity();
    // The same number twice: the rarity is passed for both arguments.
    _stars->Initialize(rarity, rarity);
    UIUtil::SetDisplay(_new, unit.IsNew);
    UIUtil::SetDisplay(_keyCharacter, unit.IsKeyCharacter);
    UIUtil::SetText(_keyCharacterWorldLayerText, unit.WorldLayerName);
    UIUtil::SetDisplay(_emblemIcon, unit.IsStyle());
    UIUtil::SetDisplay(_spiritEmblem, !unit.IsStyle());
    if (unit.IsStyle())
    {
        ShowStyle(unit);
        return;
    }
    UIUtil::SetText(_title, unit.SpiritRecord->AnotherName);
    UIUtil::SetText(_name, unit.SpiritRecord->DisplayName);
    // The blessing is looked up only where the place shows targets. Otherwise, or if there is no
    // such record, ShowTarget gets the default ids that FieldOf yields for null.
    const auto blessing =
        _showsTarget ? Master().Get<MstSpiritBlessingRecord>().Get(unit.SpiritRecord->BlessingId) : nullptr;
    ShowTarget(_weaponTypeIcon, _attributionIcon, FieldOf(blessing, &MstSpiritBlessingRecord::TargetWeaponCategoryId),
        FieldOf(blessing, &MstSpiritBlessingRecord::TargetMagicAttributionId));
}

void GachaUnitInfo::ShowStyle(const GachaOpenData& unit)
{
    const auto& master = Master();
    const auto& style = unit.StyleRecord;
    UIUtil::SetText(_title, style->DisplayName);
    UIUtil::SetText(_name, FieldOf(master.Get<MstCharaRecord>().Get(style->CharaId), &MstCharaRecord::DisplayName));
    if (_emblemIcon)
        _emblemIcon->Initialize(style->EmblemId);
    // Switched on explicitly, because the spirit's way hands these same two icons to ShowTarget.
    UIUtil::SetDisplay(_weaponTypeIcon, true);
    UIUtil::SetDisplay(_attributionIcon, true);
    if (_weaponTypeIcon)
        _weaponTypeIcon->Initialize(style->WeaponCategoryId);
    if (_attributionIcon)
        _attributionIcon->Initialize(
            FieldOf(GetMagicAttribution(style.get(), master), &MstMagicAttributionRecord::Attribution));
}

} // namespace App
