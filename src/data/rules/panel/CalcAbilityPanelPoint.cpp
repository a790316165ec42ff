/*
 * Adds up the panel points of a style and subtracts what its panels have used. GetRemainPoint
 * builds the setting from the player's records and lets GetTotalPanelPoint check it and do the
 * sum.
 */
#include "data/rules/panel/CalcAbilityPanelPoint.hpp"

#include "data/rules/common/FieldOf.hpp"
#include "data/rules/player/MstPlayerSystemTypeParamRecordExtensions.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/player.hpp"
#include "records/master/player_style.hpp"
#include "records/user/chara.hpp"
#include "records/user/item.hpp"
#include "records/user/user_data.hpp"

namespace Shared::CalcAbilityPanelPoint
{

std::optional<int64_t> GetTotalPanelPoint(const MasterdataAccessor& master, const Setting& setting)
{
    if (!setting.IsValid())
        return std::nullopt;
    int64_t points = GetBasePanelPoint(master.Get<MstPlayerSystemTypeParamRecord>(), int32_t(setting.Level));
    const auto style = master.Get<MstPlayerStyleRecord>().Get(setting.StyleId);
    // Growth adds up over the rarities reached: at rarity 2 the rows for 1 and 2 both count, and
    // the row for 3 doesn't.
    for (const auto& growth : GetRarityGrowthRecordList(style, master))
        if (growth->Rarity <= setting.RarityId)
            points += growth->AddPanelPoint;
    return points + setting.ItemPoint;
}

int64_t GetRemainPoint(const MasterdataAccessor& master, const UserData& user, const MstPlayerStyleRecord& style,
    int64_t rarityId, int64_t level)
{
    const auto total = GetTotalPanelPoint(master,
        {.CharaId = style.CharaId,
            .StyleId = style.Id,
            .RarityId = rarityId,
            .Level = level,
            .ItemPoint =
                FieldOf(GetPanelPointItemData(&user, style.CharaId), &PanelPointItemData::PanelPointItemCount)});
    // An invalid setting, such as level 0, gives 0 before the used points are looked at.
    if (!total)
        return 0;
    // Item points belong to the character but use is counted by style, so points spent on one
    // style leave the others of that character untouched.
    int64_t used = 0;
    for (const auto& panel : user.AbilityPanels)
        if (panel->StyleId == style.Id)
            used += panel->UsedPoint;
    return *total - used;
}

} // namespace Shared::CalcAbilityPanelPoint
