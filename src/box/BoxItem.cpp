/*
 * Lists the prizes of a box with the number left of each, and finds which kind of box the player
 * is at. Both forms of GetBoxItems share MakeItems and differ in how they count what remains: from
 * the player's own record, or from the pattern alone.
 */
#include "box/BoxItem.hpp"

#include "core/Message.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/event/EventGachas.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

namespace
{

template <class Remain>
std::vector<BoxItem> MakeItems(const MstEventGachaRecord* gacha, int64_t boxCount, Remain remainOf)
{
    std::vector<BoxItem> items;
    for (const auto& prize : GetGachaLotSetRewards(gacha, Master(), boxCount))
        if (const auto item = CreateItemModel(Master().Get<MstRewardRecord>().Get(prize->RewardId)))
            items.push_back({prize, item, remainOf(*prize)});
    return items;
}

} // namespace

std::vector<BoxItem> GetBoxItems(const MstEventGachaRecord* gacha, const EventGachaData& player)
{
    return MakeItems(gacha, player.BoxCount,
        [&](const MstEventGachaLotSetRecord& prize)
        {
            const BoxStates* state =
                FindFirst(player.BoxStates, [&](const auto& line) { return line.BoxSubId == prize.SubId; });
            return int64_t(FieldOf(state, &BoxStates::RemainLotCount));
        });
}

std::vector<BoxItem> GetBoxItems(
    const MstEventGachaRecord* gacha, const EventGachaData& player, const MstEventGachaBoxPatternRecord& pattern)
{
    const auto [patterns, current] = GetBoxPatterns(gacha, player.BoxCount);
    // The current kind must be handled before the comparison below. With patterns from 1, 2 and 5
    // and the player at box 3, the kind from 2 is current and uses the player's counts, though 2 <
    // 3 would make it past; the kind from 1 has 0 left, the one from 5 its full LotCount.
    if (current < patterns.size() && patterns[current]->Count == pattern.Count)
        return GetBoxItems(gacha, player);
    const bool isPast = pattern.Count < player.BoxCount;
    return MakeItems(gacha, pattern.Count,
        [isPast](const MstEventGachaLotSetRecord& prize) { return isPast ? 0 : int64_t(prize.LotCount); });
}

std::string GetCurrentCountText(const EventGachaData& player)
{
    constexpr int64_t most = 999; // that are counted
    // 999 is written as it is, 1000 as "999+".
    return Message::Get(MstMessageTypeEnum::CurrentBoxCount,
        {player.BoxCount > most ? std::to_string(most) + "+" : std::to_string(player.BoxCount)});
}

BoxPatterns GetBoxPatterns(const MstEventGachaRecord* gacha, int64_t boxCount)
{
    BoxPatterns boxes{Sorted(Master().Get<MstEventGachaBoxPatternRecord>().GetSet(gacha->GachaPattern),
        &MstEventGachaBoxPatternRecord::Count)};
    boxes.Current = boxes.Patterns.size();
    // Relies on the order by Count: the last pattern that does not start after boxCount wins. If
    // even the first starts later, or there are none, Current stays at the size, which callers
    // must test before indexing.
    for (size_t i = 0; i < boxes.Patterns.size() && boxes.Patterns[i]->Count <= boxCount; ++i)
        boxes.Current = i;
    return boxes;
}

} // namespace App
