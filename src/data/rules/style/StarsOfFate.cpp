/*
 * Compares the stars of fate a player holds with what the next step of a style costs. A style that
 * is not playable yet is priced through the shop's join order, a playable one through the price
 * rows of its star set. Steps already paid are counted apart from the rarity breaks made, so the
 * rarity paid for and the rarity reached are separate values. GetCurrentNeedStarOfFate brings both
 * kinds of price together.
 */
#include "data/rules/style/StarsOfFate.hpp"

#include "data/rules/shop/MstShopExchangeExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/player_style.hpp"
#include "records/master/shop.hpp"
#include "records/user/chara.hpp"
#include "records/user/item_model.hpp"

namespace Shared
{

int64_t GetStyleRarityId(int64_t styleId, const QueryContext& context)
{
    const auto styles = context.Master.Get<MstPlayerStyleRecord>();
    const auto owned = GetStyleData(context.User(), styleId);
    return owned ? CalcRarityId(styles, owned) : FieldOf(styles.Get(styleId), &MstPlayerStyleRecord::InitRarityId);
}

Ref<const MstPlayerStyleRecord> GetStyleRecord(const PlayerStyleData* style, const MasterdataAccessor& master)
{
    return style ? master.Get<MstPlayerStyleRecord>().Get(style->StyleId) : nullptr;
}

int64_t GetCurrentStarOfFate(int64_t styleId, const QueryContext& context)
{
    return FieldOf(GetStarOfFateData(context.User(), styleId), &StarOfFateData::StarOfFateCount);
}

// Asks for the price of one exchange with none made before, as the price rises with earlier ones.
int64_t GetNeedJoinOrderStarOfFate(int64_t styleId, const QueryContext& context)
{
    const auto item = GetJoinOrderShopRecord(context, styleId, context.Now());
    return item ? GetNeedItemModel(*item, context, 0, 1)->ItemCount : 0;
}

// The shop record is checked on its own because the price is 0 when there is none, and any number
// of stars would cover that.
bool CanJoinOrder(const PlayerStyleData* style, const QueryContext& context)
{
    return style && GetJoinOrderShopRecord(context, style->StyleId, context.Now())
        && GetCurrentStarOfFate(style->StyleId, context) >= GetNeedJoinOrderStarOfFate(style->StyleId, context);
}

// Works from the paid steps, not from the breaks made. 0 means that the style is null or has no
// master record.
int64_t GetUseStarOfFateStepRarityId(const PlayerStyleData* style, const MasterdataAccessor& master)
{
    return GetStyleRecord(style, master) ? CalcRarityId(style->InitRarityWhenAcquisition, style->UseStarOfFateCnt) : 0;
}

// Price rows are found by set and by the rarity they lead to, not the one they start from.
int64_t GetNeedStarOfFate(const PlayerStyleData* style, const MasterdataAccessor& master, int64_t targetRarity)
{
    const int64_t setId = FieldOf(GetStyleRecord(style, master), &MstPlayerStyleRecord::StarOfFateSetId);
    const auto step = setId > 0 ? master.Get<MstStarOfFateSetRecord>().Find(
                                      [&](const auto& row) { return row.Id == setId && row.RarityId == targetRarity; })
                                : nullptr;
    return FieldOf(step, &MstStarOfFateSetRecord::NeedCount);
}

// False for a style that is not playable, whatever has been paid.
bool IsPayMaxStarOfFate(const PlayerStyleData* style, const MasterdataAccessor& master)
{
    const auto record = GetStyleRecord(style, master);
    return record && IsPlayable(style) && GetUseStarOfFateStepRarityId(style, master) >= GetMaxRarity(record, master);
}

// Needs a known rarity below the maximum, steps still to pay, and stars enough for the next of
// them. If payment has reached rarity 4, the price checked is that for 5.
bool CanUnlockRarityBreakQuest(const PlayerStyleData* style, const QueryContext& context)
{
    if (!style || IsPayMaxStarOfFate(style, context))
        return false;
    const int64_t rarity = GetStyleRarityId(style->StyleId, context);
    if (rarity <= 0 || rarity >= GetMaxRarity(GetStyleRecord(style, context), context))
        return false;
    const int64_t next = GetUseStarOfFateStepRarityId(style, context) + 1;
    return GetCurrentStarOfFate(style->StyleId, context) >= GetNeedStarOfFate(style, context, next);
}

StarOfFateStep GetCurrentNeedStarOfFate(const PlayerStyleData* style, const QueryContext& context)
{
    if (!style)
        return {};
    // Must be asked before the payment check, which treats such a style as not fully paid. The
    // target is the rarity with which the style joins.
    if (!IsPlayable(style))
        return {GetNeedJoinOrderStarOfFate(style->StyleId, context), style->InitRarityWhenAcquisition};
    // Both fields stay 0, as for a null style.
    if (IsPayMaxStarOfFate(style, context))
        return {};
    const int64_t next = GetUseStarOfFateStepRarityId(style, context) + 1;
    return {GetNeedStarOfFate(style, context, next), next};
}

} // namespace Shared
