/*
 * Shows one ability panel as a row with name, picture and info button, and reports taps on it.
 * Both buttons lead to the same handler, which passes on the panel set that Initialize stored
 * last.
 */
#include "kit/marks/RarityBreakResultAbility.hpp"

#include "data/queries/ability/MstAbilityPanelRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "kit/marks/PanelPicture.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability_panel.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RarityBreakResultAbility)

void RarityBreakResultAbility::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nameText, _panelIcon, _panelSprites, _infoButton, _button));
}

void RarityBreakResultAbility::WhenCreated()
{
    UIUtil::AddListener(_button, {this, &RarityBreakResultAbility::OnTapButton});
    UIUtil::AddListener(_infoButton, {this, &RarityBreakResultAbility::OnTapButton});
}

void RarityBreakResultAbility::Initialize(const Ref<const MstAbilityPanelSetRecord>& panelSet)
{
    _panelSet = panelSet;
    const auto panel = GetPanelId(panelSet);
    UIUtil::SetText(_nameText, GetInfoName(panel));
    ShowPanelPicture(_panelIcon, _panelSprites, panelSet);
    // A panel that isn't found or has the Invalid type has nothing to explain: the row stays
    // visible, but can't be tapped and loses its info button.
    const bool isExplained = panel && panel->PanelType != MstAbilityPanelTypeEnum::Invalid;
    UIUtil::SetButtonInteractable(_button, isExplained);
    UIUtil::SetDisplay(_infoButton, isExplained);
}

} // namespace App
