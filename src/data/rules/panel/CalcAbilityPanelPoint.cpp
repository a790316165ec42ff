#include "data/rules/panel/CalcAbilityPanelPoint.hpp"

#include "data/rules/player/MstPlayerSystemTypeParamRecordExtensions.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "records/master/player.hpp"
#include "records/master/player_style.hpp"

namespace Shared::CalcAbilityPanelPoint
{

std::optional<int64_t> GetTotalPanelPoint(const MasterdataAccessor& master, const Setting& setting)
{
    if (!setting.IsValid())
        return std::nullopt;
    int64_t points = GetBasePanelPoint(master.Get<MstPlayerSystemTypeParamRecord>(), int32_t(setting.Level));
    const auto style = master.Get<MstPlayerStyleRecord>().Get(setting.StyleId);
    for (const auto& growth : GetRarityGrowthRecordList(style, master))
        if (growth->Rarity <= setting.RarityId)
            points += growth->AddPanelPoint;
    return points + setting.ItemPoint;
}

} // namespace Shared::CalcAbilityPanelPoint
