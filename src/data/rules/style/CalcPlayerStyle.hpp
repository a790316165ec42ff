// Which of the player's styles can play, join, or be broken further.
#pragma once
#include "base/Time.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/user/chara.hpp"
#include "records/user/user_data.hpp"

#include <utility>

namespace Shared::CalcPlayerStyle
{

constexpr int64_t PanelPointExchangeableRarity = 5; // from here on stars of fate buy panel points

// The player's side. Making one also brings the player's style records up to date: the status of their characters and
// the number of king signs that name them.
struct Setting
{
    Setting(const MasterdataAccessor& master, const UserData& user, Time now);

    const UserData& User;
    Time Now;
};

constexpr bool IsPlayable(PlayerStyleData::JoinStatus join)
{
    return join == PlayerStyleData::JoinStatus::Temporary || join == PlayerStyleData::JoinStatus::Permanent;
}
constexpr bool IsPartyEditable(PlayerStyleData::JoinStatus join, CharaData::CharaStatus chara)
{
    return join == PlayerStyleData::JoinStatus::Permanent && chara == CharaData::CharaStatus::Normal;
}
constexpr bool IsJoined(PlayerStyleData::JoinStatus join) { return join == PlayerStyleData::JoinStatus::Permanent; }
constexpr bool IsGuest(PlayerStyleData::JoinStatus join, CharaData::CharaStatus chara)
{
    return join == PlayerStyleData::JoinStatus::Temporary && chara == CharaData::CharaStatus::Normal;
}

// Styles that the player doesn't have and can order to join now. All records returned are new or copies.
List<int64_t> GetJoinOrderableStyleIds(const MasterdataAccessor& master, const Setting& setting);
List<Ref<PlayerStyleData>> GetJoinOrderableStyleDatas(const MasterdataAccessor& master, const Setting& setting);
List<Ref<PlayerStyleData>> GetJoindAndJoinOrderableStyleDatas(const MasterdataAccessor& master, const Setting& setting);
List<Ref<PlayerStyleData>> GetPartyEditableAndJoinOrderbleStyleDatas(
    const MasterdataAccessor& master, const Setting& setting);

// Breaks in parts, for who hasn't stars enough for the last whole one: whether there is one now, and how many.
std::pair<bool, int32_t> GetPartRarityBreakableCnt(
    const MasterdataAccessor& master, const Setting& setting, int64_t styleId);
List<Ref<PlayerStyleData>> GetPartRarityBreakableStyleDatas(const MasterdataAccessor& master, const Setting& setting);

} // namespace Shared::CalcPlayerStyle

namespace Shared
{

inline bool IsPlayable(const PlayerStyleData* style)
{
    return style && CalcPlayerStyle::IsPlayable(style->CurJoinStatus);
}
inline bool IsPartyEditable(const PlayerStyleData* style)
{
    return style && CalcPlayerStyle::IsPartyEditable(style->CurJoinStatus, style->CurCharaStatus);
}
inline bool IsJoined(const PlayerStyleData* style) { return style && CalcPlayerStyle::IsJoined(style->CurJoinStatus); }
inline bool IsGuest(const PlayerStyleData* style)
{
    return style && CalcPlayerStyle::IsGuest(style->CurJoinStatus, style->CurCharaStatus);
}

} // namespace Shared
