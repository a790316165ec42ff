/*
 * Takes a snapshot of a style's board from the player's records: character, rarity, bond, points
 * left and the level of each panel. Asked and current levels start out equal, so a caller raises
 * CheckPanelLv on the panels it wants judged.
 */
#include "data/rules/common/Find.hpp"
#include "data/rules/panel/CalcAbilityPanelCondition.hpp"
#include "data/rules/panel/CalcAbilityPanelPoint.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/player_style.hpp"
#include "records/user/chara.hpp"
#include "records/user/progress.hpp"

#include <algorithm>

namespace Shared::CalcAbilityPanelCondition
{

// The setting keeps the address of `points`, so that table has to outlive it.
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

    // Rarity and level must be filled in before this, as the total depends on both. A total of 20
    // with 25 spent would leave -5, which becomes 0.
    setting.RemainPoint = std::max<int64_t>(
        CalcAbilityPanelPoint::GetRemainPoint(master, user, style, setting.RarityId, setting.CharaLv), 0);
    for (const MstAbilityPanelSetRecord& place : master.Get<MstAbilityPanelSetRecord>().Each(style.AbilityPanelSetId))
    {
        const auto* spent = FindFirst(panels, [&place](const AbilityPanelData& panel)
            { return panel.RarityId == place.PlayerRarityId && panel.PanelId == place.PanelId; });
        // The level is worked out from the points spent on the panel; without a record of it, the
        // level is 0.
        const int64_t level = spent ? GetPanelLevel(place, points.GetPointRecords(place.PointId), spent->UsedPoint) : 0;
        setting.PanelSettings.push_back({.RarityId = place.PlayerRarityId,
            .PanelId = place.PanelId,
            .CheckPanelLv = level,
            .CurrentPanelLv = level});
    }
    return setting;
}

} // namespace Shared::CalcAbilityPanelCondition
