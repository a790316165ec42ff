#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/player_style_names.hpp"
#include "records/user/user_data_names.hpp"

#include <optional>

namespace Shared::CalcAbilityPanelPoint
{

struct Setting
{
    int64_t CharaId = 0;
    int64_t StyleId = 0;
    int64_t RarityId = 0;
    int64_t Level = 0; // of the character
    int64_t ItemPoint = 0; // from items

    bool IsValid() const { return CharaId >= 1 && StyleId >= 1 && Level >= 1 && ItemPoint >= 0; }
};

// The points that a style has for its panels in all: by level, by rarity and from items. Nothing for a setting that
// isn't valid.
std::optional<int64_t> GetTotalPanelPoint(const MasterdataAccessor& master, const Setting& setting);

// What the player's panels of that style leave of them. Below 0 when a rule has taken some away.
int64_t GetRemainPoint(const MasterdataAccessor& master, const UserData& user, const MstPlayerStyleRecord& style,
    int64_t rarityId, int64_t level);

} // namespace Shared::CalcAbilityPanelPoint
