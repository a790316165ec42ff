/*
 * Answers questions about rescue and escape events: which floors and layers exist or are open,
 * what level they suggest, and what spirits and clear times bring. Opening a layer combines the
 * player's clears of the easier layer with a quest condition. The two spirit bonuses count limit
 * breaks differently: the rescue one looks at a single spirit, the escape one adds up all copies
 * held in a list. Apart from AddGift, which changes the list it is given, the functions only read.
 */
#include "data/rules/event/RescueFloors.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/user/CompareRecords.hpp"
#include "records/master/escape.hpp"
#include "records/master/event.hpp"
#include "records/master/rescue.hpp"
#include "records/user/gear.hpp"
#include "records/user/rescue.hpp"
#include "records/user/user_data.hpp"

namespace Shared
{

List<Ref<const MstRescueLayerFloorRecord>> GetLayerFloorSet(
    const MstRescueRecord* rescue, const MasterdataAccessor& master)
{
    auto floors = List<Ref<const MstRescueLayerFloorRecord>>::Empty();
    if (!rescue)
        return floors;
    for (const auto& layer : master.Get<MstRescueLayerRecord>())
        if (layer.RescueId == rescue->Id)
            for (const auto& floor : master.Get<MstRescueLayerFloorRecord>().GetSet(layer.Id))
                floors.push_back(floor);
    return floors;
}

int32_t GetRecommendLevel(const MstRescueLayerFloorRecord* floor, const MasterdataAccessor& master)
{
    return floor ? GetBossLevel(floor->DungeonId, master) : 0;
}

int32_t GetRecommendLevel(const MstEscapeDungeonSetRecord* course, const MasterdataAccessor& master)
{
    return course ? GetBossLevel(course->DungeonId, master) : 0;
}

bool IsEntryOpen(int64_t conditionId, const UserData& user, const MasterdataAccessor& master)
{
    const auto condition = conditionId > 0 ? master.Get<MstEventEntryConditionRecord>().Get(conditionId) : nullptr;
    // No condition id, or an id without a record, means open.
    return !condition || IsQuestCleared(&user, condition->ClearQuestId);
}

// Every floor of the layer one LayerType below, within the same rescue, must be won before the
// entry condition is even asked. The lowest layer has no easier one, so only its condition counts.
bool IsLayerOpen(const MstRescueLayerRecord& layer, const UserData& user, const MasterdataAccessor& master)
{
    for (const MstRescueLayerRecord& easier : master.Get<MstRescueLayerRecord>())
        if (easier.RescueId == layer.RescueId && int32_t(easier.LayerType) + 1 == int32_t(layer.LayerType))
            for (const MstRescueLayerFloorRecord& floor : master.Get<MstRescueLayerFloorRecord>().Each(easier.Id))
            {
                // The floor's Id is that of its layer, as floors are grouped by layer; FloorIdx
                // tells them apart. A clear marked INVALID counts as not won.
                const auto won =
                    FindSame(user.RescueClears, RescueClearData{.LayerId = floor.Id, .FloorId = floor.FloorIdx});
                if (!won || won->FloorClearState == RescueFloorClearState::INVALID)
                    return false;
            }
    return IsEntryOpen(layer.EntryCondition, user, master);
}

// Keeps one entry per RescueItemId: a held 2 and a gift of 3 become a single entry of 5, with the
// percentages added likewise. A new item is stored as a copy, so later additions leave the
// caller's gift unchanged.
void AddGift(List<Ref<RescueItemModel>>& gifts, const RescueItemModel& gift)
{
    if (RescueItemModel* same =
            FindFirst(gifts, [&gift](const auto& held) { return held.RescueItemId == gift.RescueItemId; }))
    {
        same->Count += gift.Count;
        same->PercentSum += gift.PercentSum;
    }
    else
        gifts.push_back(MakeRef<RescueItemModel>(gift));
}

int64_t GetSpiritBonus(
    const MstRescueRecord* rescue, const MasterdataAccessor& master, int64_t spiritId, int32_t limitBreakCnt)
{
    if (!rescue)
        return 0;
    for (const auto& bonus : master.Get<MstRescueSpiritBonusRecord>().Each(rescue->Id))
    {
        if (bonus.SpiritId != spiritId)
            continue;
        // The settings count from 1 and the limit breaks from 0, so a spirit without any uses the
        // row of 1.
        for (const auto& setting : master.Get<MstRescueSpiritBonusSettingRecord>().Each(bonus.BonusSettingId))
            if (setting.LimitBreak == limitBreakCnt + 1)
                return setting.PointUpPercent;
        return 0;
    }
    return 0;
}

// Each copy counts once for itself and once per limit break: copies with 0 and 2 limit breaks make
// 1 + 3 = 4. Empty slots are skipped.
int32_t CountWithLimitBreaks(const List<Ref<SpiritData>>& spirits, int64_t spiritId)
{
    int32_t count = 0;
    for (const auto& spirit : spirits)
        if (spirit && spirit->SpiritId == spiritId)
            count += int32_t(spirit->LimitBreakCnt) + 1;
    return count;
}

EscapeSpiritBonus GetEscapeSpiritBonus(
    int64_t eventId, const List<Ref<SpiritData>>& spirits, const MasterdataAccessor& master)
{
    EscapeSpiritBonus sum{.Crystals = 0};
    // A spirit that isn't in the list counts 0 and is skipped. Otherwise the step must equal the
    // count exactly, and the bonuses of different spirits add up.
    for (const auto& bonus : master.Get<MstEscapeSpiritBonusRecord>().Each(eventId))
        if (const int32_t count = CountWithLimitBreaks(spirits, bonus.SpiritId))
            for (const auto& step : master.Get<MstEscapeSpiritBonusSettingRecord>().Each(bonus.BonusSettingId))
                if (step.LimitBreak == count)
                {
                    sum.Crystals += step.PointUpPercent;
                    sum.Stamina += step.StaminaUpPercent;
                }
    // Crystals is a full percentage, not an extra: without a bonus it becomes 100, while steps of
    // 120 and 130 give 250. This has to wait until the sum is complete.
    if (sum.Crystals < 1)
        sum.Crystals = 100;
    return sum;
}

MstEscapeClearRankTypeEnum GetEscapeClearRank(const MstEscapeDungeonSetRecord& course, int64_t clearTime)
{
    using enum MstEscapeClearRankTypeEnum;
    // Ordered from the best grade down, because the first limit that is met wins.
    const std::pair<int32_t, MstEscapeClearRankTypeEnum> grades[] = {{course.S3RankTime, S3rank},
        {course.S2RankTime, S2rank}, {course.S1RankTime, S1rank}, {course.SRankTime, Srank}, {course.ARankTime, Arank}};
    // The limits are in seconds and clearTime in milliseconds. A limit of 300 still admits 300000
    // but not 300001. Widening before the multiplication keeps large limits from overflowing 32
    // bits.
    for (const auto& [seconds, rank] : grades)
        if (clearTime <= int64_t(seconds) * 1000)
            return rank;
    return Brank;
}

} // namespace Shared
