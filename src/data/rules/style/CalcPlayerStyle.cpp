/*
 * Picks the styles that a player can use, order to join or break in parts. Building a Setting
 * comes first: it refreshes the character status and king sign counts in the player's own style
 * records, and the party checks later read that status. The list functions then filter those
 * records and hand out copies, so that changes to the results do not reach the player's data.
 * Orderable styles come from the master data and get new records, which are appended to the
 * copies.
 */
#include "data/rules/style/CalcPlayerStyle.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/chara.hpp"
#include "records/master/destiny.hpp"
#include "records/master/player_style.hpp"
#include "records/user/progress.hpp"

namespace Shared::CalcPlayerStyle
{

namespace
{

constexpr int64_t LastPartBreakRarity = 4; // a style in parts goes from 4 to 5 stars

// Goes from the style to its character and then to the player's record of that character. If a
// link is missing, the status is Normal, so a style is not barred for want of a character record.
CharaData::CharaStatus StatusOfCharacter(const MasterdataAccessor& master, const UserData& user, int64_t styleId)
{
    const auto chara = GetCharaId(master.Get<MstPlayerStyleRecord>().Get(styleId), master);
    const auto owned = chara ? GetCharaData(&user, chara->Id) : nullptr;
    return owned ? owned->CurCharaStatus : CharaData::CharaStatus::Normal;
}

// Writes into the player's style records although the user is const, since they are reached
// through references.
void CountKingSigns(const MasterdataAccessor& master, const UserData& user)
{
    // Starting from zero keeps the counts right when a Setting is made more than once for the same
    // user.
    for (const auto& style : user.PlayerStyles)
        style->KingSignCnt = 0;
    for (const auto& sign : user.KingSigns)
    {
        // A sign names a style only through its id and route number together. Signs without such a
        // route, or whose style the player lacks, are not counted.
        const auto route = FindSingle(master.Get<MstKingSignRouteSettingRecord>(),
            [&](const auto& row) { return row.Id == sign->KingSignId && row.RouteNo == sign->RouteNo; });
        if (const auto style = route ? GetStyleData(&user, route->PlayerStyleId) : nullptr)
            ++style->KingSignCnt;
    }
}

template <class F>
List<Ref<PlayerStyleData>> CopyStyles(const Setting& setting, F&& isWanted)
{
    auto styles = List<Ref<PlayerStyleData>>::Empty();
    for (const auto& style : setting.User.PlayerStyles)
        if (isWanted(style))
            styles.push_back(MakeRef<PlayerStyleData>(*style));
    return styles;
}

bool IsPartyEditableStyle(const PlayerStyleData* style) { return Shared::IsPartyEditable(style); }

List<Ref<PlayerStyleData>> WithJoinOrderable(
    List<Ref<PlayerStyleData>> styles, const MasterdataAccessor& master, const Setting& setting)
{
    for (Ref<PlayerStyleData>& style : GetJoinOrderableStyleDatas(master, setting))
        styles.push_back(std::move(style));
    return styles;
}

} // namespace

// The user is kept by reference and must outlive the Setting.
Setting::Setting(const MasterdataAccessor& master, const UserData& user, Time now) : User(user), Now(now)
{
    for (const auto& style : user.PlayerStyles)
        style->CurCharaStatus = StatusOfCharacter(master, user, style->StyleId);
    CountKingSigns(master, user);
}

// A style qualifies when now lies in its order period, its quest is cleared and the player has no
// playable record of it. A temporary style counts as playable and is therefore left out.
List<int64_t> GetJoinOrderableStyleIds(const MasterdataAccessor& master, const Setting& setting)
{
    const SharedAppTimeUtil time(setting.Now);
    List<int64_t> ids = List<int64_t>::Empty();
    for (const MstPlayerStyleRecord& style : master.Get<MstPlayerStyleRecord>())
        if (style.Id > 0 && time.IsBetweenNow(style.JoinOrderStart, style.JoinOrderEnd)
            && !Shared::IsPlayable(GetStyleData(&setting.User, style.Id))
            && IsQuestCleared(&setting.User, style.JoinOrderQuestId))
            ids.push_back(style.Id);
    return ids;
}

List<Ref<PlayerStyleData>> GetJoinOrderableStyleDatas(const MasterdataAccessor& master, const Setting& setting)
{
    auto styles = List<Ref<PlayerStyleData>>::Empty();
    for (const int64_t id : GetJoinOrderableStyleIds(master, setting))
    {
        // The ids were just read from this same table, so the row is there.
        const auto row = master.Get<MstPlayerStyleRecord>().Get(id);
        styles.push_back(MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = id,
            .InitRarityWhenAcquisition = row->InitRarityId,
            .ImageId = GetDefaultImageId(row, master, row->InitRarityId),
            .CurCharaStatus = StatusOfCharacter(master, setting.User, id)}));
    }
    return styles;
}

List<Ref<PlayerStyleData>> GetJoindAndJoinOrderableStyleDatas(const MasterdataAccessor& master, const Setting& setting)
{
    return WithJoinOrderable(CopyStyles(setting, [](const PlayerStyleData*) { return true; }), master, setting);
}

// Party styles are permanent and thus playable, and playable styles are not orderable, so the two
// groups do not overlap.
List<Ref<PlayerStyleData>> GetPartyEditableAndJoinOrderbleStyleDatas(
    const MasterdataAccessor& master, const Setting& setting)
{
    return WithJoinOrderable(CopyStyles(setting, IsPartyEditableStyle), master, setting);
}

// Applies only to a style at 4 stars whose next break is not yet down to its last part. Without a
// master row, a player's style or a stars record there is nothing to break.
std::pair<bool, int32_t> GetPartRarityBreakableCnt(
    const MasterdataAccessor& master, const Setting& setting, int64_t styleId)
{
    constexpr std::pair No(false, 0);
    const auto row = master.Get<MstPlayerStyleRecord>().Get(styleId);
    const auto style = GetStyleData(&setting.User, styleId);
    const auto stars = GetStarOfFateData(&setting.User, styleId);
    if (!row || !style || !stars || style->PartRarityBreakCnt >= PartsOfRarityBreak - 1
        || CalcRarityId(style->InitRarityWhenAcquisition, style->RarityBreakCnt) != LastPartBreakRarity)
        return No;

    const auto wholeBreak = FindSingle(master.Get<MstStarOfFateSetRecord>(), [&](const auto& price)
        { return price.Id == row->StarOfFateSetId && price.RarityId == LastPartBreakRarity + 1; });
    // Who can pay for the whole break at once is not offered parts.
    if (!wholeBreak || stars->StarOfFateCount >= wholeBreak->NeedCount)
        return No;
    const int64_t part = wholeBreak->NeedCount / PartsOfRarityBreak;
    // Stars that stand for parts already done are taken off first. If the whole costs 100 in, say,
    // 5 parts, a part is 20, and 70 stars with 1 part done give (70 - 20) / 20 = 2. A price
    // smaller than the number of parts makes a part 0, which must not be divided by.
    const int64_t count = part == 0 ? 0 : (stars->StarOfFateCount - style->PartRarityBreakCnt * part) / part;
    return count > 0 ? std::pair(true, int32_t(count)) : No;
}

List<Ref<PlayerStyleData>> GetPartRarityBreakableStyleDatas(const MasterdataAccessor& master, const Setting& setting)
{
    return CopyStyles(setting, [&](const PlayerStyleData* style)
        { return IsPartyEditableStyle(style) && GetPartRarityBreakableCnt(master, setting, style->StyleId).first; });
}

} // namespace Shared::CalcPlayerStyle
