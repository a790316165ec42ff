/*
 * Shows the character of one style: a Spine figure that is put in place by a load callback, and
 * beside it the level, names, attribute, weapon type and rarity. Initialize clears the former
 * figure before it asks for the next, so the same component can serve one style after another.
 */
#include "growth/panels/AbilityPanelEditChara.hpp"

#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/HubBase.hpp"
#include "records/master/battle.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(AbilityPanelEditChara)

void AbilityPanelEditChara::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullSpineChara, _levelText, _styleNameText, _charaNameText, _attributionIcon, _weaponTypeIcon,
        _rarityIconList));
}

void AbilityPanelEditChara::Initialize(int64_t styleId)
{
    // The next load reuses _loadInfo and its callback overwrites _spineObj, so the old figure has
    // to go before that.
    Clear();
    SpineManager::LoadSpineByUserDataStyle(styleId, SpineManager::Type::Normal, _loadInfo,
        {this, [this](const SpineManager::Load& load)
            {
                // A load without a result leaves the place empty and doesn't touch the labels.
                if (load && load->Result())
                    _spineObj = Instantiate(load->Result(), _nullSpineChara);
            }});

    const auto& master = Master();
    const auto held = GetStyleData(&Hub()->User(), styleId);
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    if (!held || !style)
        return;
    UIUtil::SetText(_levelText, GetCharaLevelText(held));
    UIUtil::SetText(_styleNameText, style->DisplayName);
    UIUtil::SetText(_charaNameText, GetDisplayName(GetChara(master, styleId)));
    _attributionIcon->Initialize(FieldOf(GetMagicAttribution(style, master), &MstMagicAttributionRecord::Attribution),
        AttributionIcon::StatusType::None, true);
    _weaponTypeIcon->Initialize(style->WeaponCategoryId);
    _rarityIconList->Initialize(held);
}

void AbilityPanelEditChara::Clear()
{
    // The figure is destroyed before the load that it was made from is released.
    if (_spineObj)
        _spineObj->Destroy();
    _loadInfo.Unload();
}

} // namespace App
