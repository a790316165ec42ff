/*
 * Shows one spirit in a small panel that reacts to taps on its icon and on the equip button.
 * Initialize sets the parts from the spirit it is given, and a null spirit is also how SetEmpty
 * clears them. The ability is reached from spirit to blessing to ability record, and a gap at any
 * step hides the ability list.
 */
#include "kit/panels/CharaEditSpiritInfo.hpp"

#include "data/queries/gear/MstSpiritRecordExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "records/master/ability.hpp"
#include "records/master/spirit.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CharaEditSpiritInfo)

void CharaEditSpiritInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullInfo, _nullEmpty, _spiritIcon, _spiritParamText, _spiritName, _abilityItem));
    fields.BindOptional(NAMED(_nullParameter, _nullAbilityList, _nullButton, _limitBreakIconList, _equipButton));
}

void CharaEditSpiritInfo::WhenCreated()
{
    UIUtil::AddListener(_equipButton,
        {this, [this]
            {
                if (_spiritData)
                    OnEquip(_spiritData);
            }});
    _spiritIcon->OnTap = {this, [this](SpiritListItem*) { OnShowInfo(_spiritData); }};
    // Initialize may have run before creation, and a spirit set by then must not be wiped.
    if (!_spiritData)
        SetEmpty();
}

void CharaEditSpiritInfo::Initialize(const Ref<SpiritData>& spirit, Mode mode)
{
    _spiritData = spirit;
    UIUtil::SetDisplay(_nullEmpty, !spirit);
    UIUtil::SetDisplay(_spiritIcon, bool(spirit));
    UIUtil::SetDisplay(_nullInfo, bool(spirit));
    UIUtil::SetDisplay(_nullParameter, bool(spirit));
    UIUtil::SetDisplay(_nullButton, spirit && mode == Mode::EquipNext);

    const auto& master = Master();
    const auto record = GetSpiritRecord(spirit);
    const auto blessing = record ? master.Get<MstSpiritBlessingRecord>().Get(record->BlessingId) : nullptr;
    const auto ability = blessing ? master.Get<MstAbilityRecord>().Get(blessing->AbilityId) : nullptr;
    UIUtil::SetText(_spiritName, GetSpiritName(spirit, master));
    // This runs for a null spirit too, which sends each row to its own SetEmpty.
    ShowStatusUps(_spiritParamText, GetStatusUpRecord(record, master), spirit);
    UIUtil::SetDisplay(_nullAbilityList, bool(ability));
    if (ability)
        _abilityItem->Initialize(GetSceneObject(), ability);
    // The icon and the limit break list keep their former content here; the icon was already
    // hidden above.
    if (!spirit)
        return;
    _spiritIcon->Initialize({.Spirit = spirit, .DispParam = SpiritListItem::DispParam::None, .IsEdit = true});
    if (_limitBreakIconList)
        _limitBreakIconList->Initialize({.Mode = LimitBreakSetting::Mode::Spirit, .Spirit = spirit});
}

} // namespace App
