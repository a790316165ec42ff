/*
 * Answers questions about the player's styles from master and user data, and decides whether to
 * point out a star that has become available. Each such chance is a mark, a style id paired with a
 * number, and the marks already seen are kept in AppPrefs. CheckRarityBreakBadge gathers the
 * current marks through the two list methods and compares them with the stored ones. The Send
 * methods only pass a request to Ask and hand back its answer.
 */
#include "hub/style/Styles.hpp"

#include "core/time/TimeUtil.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/player_style.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

namespace
{

// Keeps both kinds of marks apart in one list: a smaller number is the rarity that a star leads
// to, one from here on counts breaks in parts.
constexpr int64_t PartBreakMark = 40; // above every rarity: the marks of breaks in parts begin here

bool Holds(const List<Styles::StyleRarity>& marks, const Styles::StyleRarity& mark)
{
    return std::ranges::find(marks, mark) != marks.end();
}

} // namespace

// Built anew for each question, so that it carries the server time of that moment.
CalcPlayerStyle::Setting Styles::StyleSetting() const { return {Master(), User(), TimeUtil::ServerTime()}; }

Ref<CharaData> Styles::GetCharaDataByStyleId(int64_t styleId) const
{
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(styleId);
    return style ? GetCharaData(&User(), style->CharaId) : nullptr;
}

List<Ref<PlayerStyleData>> Styles::GetCharaStyleList(int64_t charaId) const
{
    auto styles = List<Ref<PlayerStyleData>>::Empty();
    // Id 0 matches nothing, not even a style whose own CharaId reads as 0.
    std::ranges::copy_if(User().PlayerStyles, std::back_inserter(styles), [charaId](const auto& style)
        { return charaId && FieldOf(GetStyleRecord(style), &MstPlayerStyleRecord::CharaId) == charaId; });
    return styles;
}

Ref<PlayerStyleData> Styles::GetCharaStyleDataFirst(int64_t charaId) const
{
    const auto styles = GetCharaStyleList(charaId);
    return styles.empty() ? nullptr : styles.front();
}

int64_t Styles::GetStyleImageId(int64_t styleId) const
{
    const auto style = GetStyleData(&User(), styleId);
    return style ? style->ImageId : 0;
}

List<Styles::StyleRarity> Styles::GetCanRarityBreakStyleList() const
{
    auto styles = List<StyleRarity>::Empty();
    // The source also has styles that can be ordered to join, so a style in the result need not be
    // one the player owns.
    for (const auto& style : CalcPlayerStyle::GetJoindAndJoinOrderableStyleDatas(Master(), StyleSetting()))
    {
        const auto [need, target] = GetCurrentNeedStarOfFate(style);
        const int64_t held = GetCurrentStarOfFate(style->StyleId);
        // At least one star must be held even if the need is 0, and a target below 1 means that
        // there is no next rarity to mark.
        if (held >= 1 && held >= need && target >= 1)
            styles.push_back({style->StyleId, target});
    }
    return styles;
}

List<Ref<PlayerStyleData>> Styles::GetPartRarityBreakableStyleList() const
{
    return CalcPlayerStyle::GetPartRarityBreakableStyleDatas(Master(), StyleSetting());
}

std::pair<bool, int32_t> Styles::GetPartRarityBreakableCnt(int64_t styleId) const
{
    return CalcPlayerStyle::GetPartRarityBreakableCnt(Master(), StyleSetting(), styleId);
}

bool Styles::CheckRarityBreakBadge(bool saveList)
{
    const MasterdataAccessor& master = Master();
    auto marks = GetCanRarityBreakStyleList();
    for (const auto& style : GetPartRarityBreakableStyleList())
        if (const auto [isPossible, count] = GetPartRarityBreakableCnt(style->StyleId); isPossible)
        {
            const auto held = GetStyleData(&User(), style->StyleId);
            // Done and possible breaks are added up: 2 done and 1 possible give 43. When one more
            // becomes possible the mark turns into 44 and is new again, but a break that moves one
            // from possible to done leaves the sum as it was.
            marks.push_back({style->StyleId, PartBreakMark + (held ? held->PartRarityBreakCnt : 0) + count});
        }

    const List<StyleRarity> known = AppPrefs::GetCheckedRarityBreakableStyle();
    // Decided before anything is stored, so the call that saves the marks still reports them as
    // new.
    const bool isDue = std::ranges::any_of(marks, [&](const auto& mark) { return !Holds(known, mark); });
    if (!saveList)
        return isDue;

    auto kept = List<StyleRarity>::Empty();
    for (const auto& mark : known)
    {
        const auto style = master.Get<MstPlayerStyleRecord>().Get(mark.first);
        const int64_t rarity = GetStyleRarityId(mark.first);
        // A mark for rarity 5 stays while the style has 4 and goes once it has 5. A mark of breaks
        // in parts lies above every rarity, so for an owned style it stays until the highest
        // rarity is reached.
        const bool isStillDue = rarity < mark.second && rarity < GetMaxRarity(style, master);
        if (style && (isStillDue || !GetStyleData(&User(), mark.first))) // one to be ordered has its stars already
            kept.push_back(mark);
    }
    // Only marks not yet known are added, so those kept above don't come in twice.
    std::ranges::copy_if(marks, std::back_inserter(kept), [&](const auto& mark) { return !Holds(known, mark); });
    AppPrefs::SetCheckedRarityBreakableStyleList(kept);
    return isDue;
}

AnswerTo<ProtocolUseStarOfFateForRarityBreakRequest> Styles::SendUseStarOfFateForRarityBreak(
    int64_t styleId, int64_t rarityId)
{
    return Ask(ProtocolUseStarOfFateForRarityBreakRequest{.StyleId = styleId, .RarityId = rarityId});
}

AnswerTo<ProtocolPartRarityBreakRequest> Styles::SendPartRarityBreak(int64_t styleId)
{
    return Ask(ProtocolPartRarityBreakRequest{.StyleId = styleId});
}

AnswerTo<ProtocolReadTrialPlayResultRequest> Styles::SendReadTrialPlay(int64_t trialPlayId, int64_t step)
{
    return Ask(ProtocolReadTrialPlayResultRequest{.TrialPlayId = trialPlayId, .TrialPlayStep = step});
}

} // namespace App
