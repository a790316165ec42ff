// Whether the panels of a style can be raised, and why not.
#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/panel/PointTable.hpp"
#include "records/master/player_style_names.hpp"
#include "records/user/chara_names.hpp"
#include "records/user/progress_names.hpp"
#include "records/user/user_data_names.hpp"

namespace Shared::CalcAbilityPanelCondition
{

enum class EnumPanelNgReason : int32_t
{
    None = 0,
    LinkPanelLv = 1, // the panel before it is too low
    BondPoint = 2,
    DramaSceneRead = 3,
    QuestClear = 4,
    CharaLv = 5,
    Rarity = 6,
    Point = 900,
    LvMax = 950,
    Error = 999 // for the screens; no rule here gives it
};

struct PanelSetting
{
    int64_t RarityId = 0; // names the panel, together with the next
    int64_t PanelId = 0;
    int64_t CheckPanelLv = 0; // asked for
    int64_t CurrentPanelLv = 0;
};

struct Setting
{
    int64_t CharaId = 0;
    int64_t CharaLv = 0;
    int64_t StyleId = 0;
    int64_t RarityId = 0;
    List<int64_t> ReadDramaSceneIds;
    List<PanelSetting> PanelSettings;
    List<Ref<QuestData>> QuestDatas;
    int64_t TotalBond = 0;
    int64_t RemainPoint = 0; // for each panel by itself
    const PointTable* CachePointTable = nullptr; // built anew without one
};

// The board of a style as it stands for its player, with nothing asked for. `panels` are the player's records of it;
// its points are what they leave, or 0 when they have taken too much.
Setting CreateSetting(const MasterdataAccessor& master, const UserData& user, const MstPlayerStyleRecord& style,
    const List<Ref<AbilityPanelData>>& panels, List<int64_t> readDramaSceneIds, const PointTable& points);

struct PanelResult
{
    PanelSetting Panel;
    EnumPanelNgReason NgReason{};
};

// One result for each panel, in their order; none at all for an incomplete setting. Throws for a panel that the style
// doesn't have.
List<PanelResult> CalcPanelsCondition(const MasterdataAccessor& master, const Setting& setting);

} // namespace Shared::CalcAbilityPanelCondition

namespace Shared
{

constexpr bool IsSameKey(const MstAbilityPanelSetRecord& panel, int64_t setId, int64_t playerRarityId, int64_t panelId)
{
    return panel.Id == setId && panel.PlayerRarityId == playerRarityId && panel.PanelId == panelId;
}

} // namespace Shared
