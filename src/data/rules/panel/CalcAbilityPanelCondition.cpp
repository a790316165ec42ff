/*
 * Judges whether each panel of a style can go from its current level to the one asked for, and
 * gives the first reason against it. CreateSetting describes the board as it stands, the caller
 * changes the levels asked for, and CalcPanelsCondition finds each panel's master row and
 * condition and passes them to CheckPanel. Panels are judged independently: neither points nor
 * levels asked for one count towards another.
 */
#include "data/rules/panel/CalcAbilityPanelCondition.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/panel/CalcAbilityPanelPoint.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/player_style.hpp"
#include "records/user/chara.hpp"
#include "records/user/progress.hpp"

#include <algorithm>
#include <optional>

namespace Shared::CalcAbilityPanelCondition
{

namespace
{

// Compares with the level the linked panel has now, not the one asked for it. If level 3 is needed
// and it stands at 2, it is too low even when the same setting asks to raise it to 4. Without a
// linked panel in the same rarity, nothing holds the panel back.
bool IsLinkPanelLow(const Setting& setting, const MstAbilityPanelSetRecord& panel)
{
    for (const PanelSetting& other : setting.PanelSettings)
        if (other.RarityId == panel.PlayerRarityId && other.PanelId == panel.LinkPanelId)
            return other.CurrentPanelLv < panel.LinkPanelLevel;
    return false;
}

EnumPanelNgReason CheckCondition(const Setting& setting, const MstAbilityPanelConditionRecord& condition)
{
    const auto reasonUnless = [](bool holds, EnumPanelNgReason reason)
    { return holds ? EnumPanelNgReason::None : reason; };

    switch (condition.CondType)
    {
    case MstAbilityPanelConditionTypeEnum::BondPoint:
        return reasonUnless(setting.TotalBond >= condition.Bond, EnumPanelNgReason::BondPoint);
    case MstAbilityPanelConditionTypeEnum::DramaSceneRead:
    {
        const auto& ids = setting.ReadDramaSceneIds;
        const bool isRead = std::find(ids.begin(), ids.end(), condition.DramaSceneId) != ids.end();
        return reasonUnless(isRead, EnumPanelNgReason::DramaSceneRead);
    }
    case MstAbilityPanelConditionTypeEnum::CharaLv:
        return reasonUnless(setting.CharaLv >= condition.Lv, EnumPanelNgReason::CharaLv);
    case MstAbilityPanelConditionTypeEnum::QuestClear:
    {
        const auto* quest = FindFirst(setting.QuestDatas,
            [&](const QuestData& one) { return one.QuestId == condition.QuestId && one.ClearCnt > 0; });
        return reasonUnless(quest, EnumPanelNgReason::QuestClear);
    }
    // Condition types that have no case above don't block the panel.
    default: return EnumPanelNgReason::None;
    }
}

EnumPanelNgReason CheckPanel(const Setting& setting, const PanelSetting& asked, const MstAbilityPanelSetRecord& panel,
    const MstAbilityPanelConditionRecord& condition, const PointTable& points)
{
    // Must stay first: an unchanged panel gets no reason, even if its rarity or condition wouldn't
    // allow a raise now.
    if (asked.CheckPanelLv == asked.CurrentPanelLv)
        return EnumPanelNgReason::None;
    if (asked.CheckPanelLv > panel.MaxLv)
        return EnumPanelNgReason::LvMax;
    if (setting.RarityId < panel.PlayerRarityId)
        return EnumPanelNgReason::Rarity;
    if (const auto reason = CheckCondition(setting, condition); reason != EnumPanelNgReason::None)
        return reason; // tells more than a low panel before it
    if (IsLinkPanelLow(setting, panel))
        return EnumPanelNgReason::LinkPanelLv;
    // Only the step between the two levels is paid. With 10 points left, two panels that need 6
    // each both pass, so a caller that raises several has to check their sum itself. A negative
    // need is refused as Point.
    const int64_t need =
        points.GetDiffNeedPoint(panel.PointId, int32_t(asked.CurrentPanelLv), int32_t(asked.CheckPanelLv));
    return need < 0 || need > setting.RemainPoint ? EnumPanelNgReason::Point : EnumPanelNgReason::None;
}

} // namespace

// `points` is kept by address in the setting and must live as long as the setting is used. Without
// a character record the level is 0, which makes the point setting invalid and leaves no points to
// spend.
Setting CreateSetting(const MasterdataAccessor& master, const UserData& user, const MstPlayerStyleRecord& style,
    const List<Ref<AbilityPanelData>>& panels, List<int64_t> readDramaSceneIds, const PointTable& points)
{
    const auto chara = GetCharaData(&user, style.CharaId);
    const auto held = GetStyleData(&user, style.Id);
    Setting setting{.CharaId = style.CharaId,
        .CharaLv = chara ? chara->Lv : 0,
        .StyleId = style.Id,
        .RarityId = held ? CalcRarityId(master.Get<MstPlayerStyleRecord>(), held) : style.InitRarityId,
        .ReadDramaSceneIds = std::move(readDramaSceneIds),
        .PanelSettings = List<PanelSetting>::Empty(),
        .QuestDatas = user.Quests,
        .TotalBond = GetCharaTotalBondPoint(&user, style.CharaId),
        .CachePointTable = &points};

    // The floor of 0 still lets a step through that costs nothing; with -5 left, even a need of 0
    // would be refused.
    setting.RemainPoint = std::max<int64_t>(
        CalcAbilityPanelPoint::GetRemainPoint(master, user, style, setting.RarityId, setting.CharaLv), 0);
    for (const MstAbilityPanelSetRecord& place : master.Get<MstAbilityPanelSetRecord>().Each(style.AbilityPanelSetId))
    {
        const auto* spent = FindFirst(panels, [&place](const AbilityPanelData& panel)
            { return panel.RarityId == place.PlayerRarityId && panel.PanelId == place.PanelId; });
        // The player's record gives spent points, and the point table turns them into a level.
        const int64_t level = spent ? GetPanelLevel(place, points.GetPointRecords(place.PointId), spent->UsedPoint) : 0;
        setting.PanelSettings.push_back({.RarityId = place.PlayerRarityId,
            .PanelId = place.PanelId,
            .CheckPanelLv = level,
            .CurrentPanelLv = level});
    }
    return setting;
}

List<PanelResult> CalcPanelsCondition(const MasterdataAccessor& master, const Setting& setting)
{
    List<PanelResult> results = List<PanelResult>::Empty();
    if (setting.StyleId <= 0 || setting.CharaId <= 0 || setting.RarityId <= 0)
        return results;
    const auto style = master.Get<MstPlayerStyleRecord>().Get(setting.StyleId);
    if (!style || style->AbilityPanelSetId <= 0)
        return results;

    // Declared outside the expression so that a table built here lives as long as the reference to
    // it, through the whole loop.
    std::optional<PointTable> ownPoints;
    const PointTable& points = setting.CachePointTable ? *setting.CachePointTable
                                                       : ownPoints.emplace(master.Get<MstAbilityPanelPointRecord>());
    const auto panels = master.Get<MstAbilityPanelSetRecord>().Each(style->AbilityPanelSetId);

    for (const PanelSetting& asked : setting.PanelSettings)
    {
        const MstAbilityPanelSetRecord* found = nullptr;
        for (const MstAbilityPanelSetRecord& panel : panels)
            if (!found && IsSameKey(panel, style->AbilityPanelSetId, asked.RarityId, asked.PanelId))
                found = &panel;
        // `found` is dereferenced below without a test of its own, so this relies on GetCondId
        // giving nothing for a null panel. The throw drops the results gathered so far, too.
        const auto condition = GetCondId(found, master);
        if (!condition)
            throw RuleError("no panel " + std::to_string(asked.PanelId) + " in set "
                + std::to_string(style->AbilityPanelSetId) + ", or no condition for it");
        results.push_back({asked, CheckPanel(setting, asked, *found, *condition, points)});
    }
    return results;
}

} // namespace Shared::CalcAbilityPanelCondition
