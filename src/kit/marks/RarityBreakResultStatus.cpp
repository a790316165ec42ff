/*
 * Shows what a rise in rarity gives a style: panel points, raised status values and opened panels.
 * Initialize adds up the points first, then compares the status before and after, and last lists
 * the panels. PlayIn animates what Initialize has filled in, and PlayPanelPtLoopAnim later sets
 * the point display to its loop.
 */
#include "kit/marks/RarityBreakResultStatus.hpp"

#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/ability/MstAbilityPanelSetRecordExtensions.hpp"
#include "data/queries/style/PlayerStyleStatusParam.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/player_style.hpp"
#include "records/user/chara.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RarityBreakResultStatus)

void RarityBreakResultStatus::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_statusAnimation, _panelPtAnimation, _comLevelUpParamLayout, _comLevelUpParamItem,
        _resultAbilityLayout, _resultAbilityItem, _abilityTitle, _addPanelPointText, _totalPanelPointText,
        _totalPanelPointEffText, _panelPointIcon));
}

void RarityBreakResultStatus::Initialize(
    int64_t styleId, int64_t beforeRarityId, int64_t afterRarityId, int beforePartRarityBreakCnt, bool isBroke)
{
    const auto& master = Master();
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    int64_t gained = 0;
    bool isRaised = false;
    // The old rarity is left out and the new one counted: from 3 to 5, the records for 4 and 5 are
    // added up.
    for (const auto& growth : GetRarityGrowthRecordList(style, master))
        if (growth->Rarity > beforeRarityId && growth->Rarity <= afterRarityId)
        {
            gained += growth->AddPanelPoint;
            isRaised = true;
        }
    // Tracked apart from the sum, because a step may add no points and still raise the status.
    // Without a step the display stays as it was.
    if (!isRaised)
        return;
    ShowPanelPoints(styleId, gained, isBroke);

    const auto chara = GetCharaDataByStyleId(styleId);
    const auto held = GetStyleData(QueryContext().User(), styleId);
    // The status needs the character's level and the rarity the style was acquired with, so
    // without either only the points are shown.
    if (!chara || !held)
        return;
    const auto paramAt = [&](int64_t rarityId, int partCount)
    {
        // The status calculation takes the number of breaks, not the rarity: a style acquired at 3
        // has had 2 breaks at rarity 5.
        const int64_t initRarity = held->InitRarityWhenAcquisition;
        return CreatePlayerStyleStatusParam(styleId, chara->Lv, initRarity, int32_t(rarityId - initRarity), partCount);
    };
    // Parts paid for before count towards the old status only. The new rarity starts with none, so
    // the rows show just what is still gained beyond those parts.
    _params.Show(_comLevelUpParamItem, _comLevelUpParamLayout,
        GetRisenValues(paramAt(beforeRarityId, beforePartRarityBreakCnt), paramAt(afterRarityId, 0)),
        [](CommonLevelUpParamListItem* row, const RisenValue& value) { row->Initialize(value); });
    ShowAbilities(*style, afterRarityId);
}

void RarityBreakResultStatus::ShowPanelPoints(int64_t styleId, int64_t gained, bool isBroke)
{
    _panelPointIcon->InitializeByStyleId(GetSceneObject(), styleId);
    UIUtil::SetText(_addPanelPointText, "+" + std::to_string(gained));
    // Once the star is broken the remaining points already contain the gain. With 10 remaining and
    // 5 gained, the total is 10 if broken, and 15 if not.
    const std::string total = std::to_string(AbilityPanelUtil::GetRemainPoint(styleId) + (isBroke ? 0 : gained));
    UIUtil::SetText(_totalPanelPointText, total);
    UIUtil::SetText(_totalPanelPointEffText, total);
}

void RarityBreakResultStatus::ShowAbilities(const MstPlayerStyleRecord& style, int64_t rarityId)
{
    auto panels = GetAbilityPanelSetRecords(Master().Get<MstAbilityPanelSetRecord>(), style.AbilityPanelSetId);
    // Keeps the panels of exactly this rarity that have neither a condition nor a link to another
    // panel.
    std::erase_if(panels, [rarityId](const auto& panel)
        { return panel->PlayerRarityId != rarityId || panel->CondId != 0 || panel->LinkPanelId != 0; });
    UIUtil::SetDisplay(_abilityTitle, !panels.empty());
    // Sorting has to come before the cut, so that the panels kept are the first eight by LayoutId.
    panels = Sorted(std::move(panels), &MstAbilityPanelSetRecord::LayoutId);
    if (panels.size() > MaxPanelCount)
        panels.resize(MaxPanelCount);
    _abilities.Show(_resultAbilityItem, _resultAbilityLayout, panels,
        [this](RarityBreakResultAbility* entry, const auto& panel)
        {
            entry->OnTap = OnTapAbilityItem;
            entry->Initialize(panel);
        });
}

Routine RarityBreakResultStatus::PlayIn()
{
    UIUtil::PlaySafe(_panelPtAnimation, "In");
    // Only the status clip is waited for; the points start along with it and go over to "Appeal"
    // when it ends.
    co_yield UIUtil::WaitForPlayAnimation(_statusAnimation, "In");
    UIUtil::PlaySafe(_panelPtAnimation, "Appeal");
    UIUtil::PlaySafe(_statusAnimation, "Loop");
}

void RarityBreakResultStatus::PlayPanelPtLoopAnim() { UIUtil::PlaySafe(_panelPtAnimation, "Loop"); }

} // namespace App
