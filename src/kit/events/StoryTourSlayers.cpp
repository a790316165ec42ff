/*
 * Picks the coats and Glims to be shown as earning more in an event. The mode and the event id are
 * first turned into two sets of bonus ids from the master data, then the parties are checked
 * against these sets, the player's party apart from the others. The matches are shuffled within
 * their group, joined and cut to size, so two calls with the same setting can differ in order and
 * in who is left out.
 */
#include "kit/events/StoryTourSlayers.hpp"

#include "core/util/RandomExtensions.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/escape.hpp"
#include "records/master/rescue.hpp"
#include "records/master/wall_defense.hpp"

#include <set>

namespace App
{

namespace
{

constexpr size_t MaxSlayerIconNum = 6;

struct SlayerIds
{
    std::set<int64_t> Styles, Spirits;
};

// A mode without a branch here, or an event id of 0 or less, gives empty sets, and then nobody
// matches.
SlayerIds GetSlayerIds(StoryTourPointResult::ResultMode mode, int64_t eventId)
{
    using enum StoryTourPointResult::ResultMode;
    const MasterdataAccessor& master = Master();
    SlayerIds ids;
    if (eventId <= 0)
        return ids;
    if (mode == EscapeDungeon)
        for (const auto& bonus : master.Get<MstEscapeSpiritBonusRecord>().Each(eventId))
            ids.Spirits.insert(bonus.SpiritId);
    if (mode == RescueDungeon)
    {
        for (const auto& bonus : master.Get<MstRescueSpiritBonusRecord>().Each(eventId))
            ids.Spirits.insert(bonus.SpiritId);
        for (const auto& bonus : master.Get<MstRescueStyleBonusRecord>().Each(eventId))
            if (bonus.BonusEventItemSettingId > 0)
                ids.Styles.insert(bonus.StyleId);
    }
    if (mode == WallDefenseBattle)
        for (const auto& bonus : master.Get<MstWdStyleBonusRecord>().Each(eventId))
            if (bonus.BonusEventItemSetteingId > 0)
                ids.Styles.insert(bonus.StyleId);
    return ids;
}

// Adds up to two entries for a unit, its style and its blessing spirit, and one for the party's
// main spirit. Duplicates are kept.
void AddSlayers(std::vector<SlayerUnit>& slayers, const ClientPartyData* party, const SlayerIds& ids)
{
    if (!party || party->Units.empty())
        return;
    const auto add = [&](const Ref<SpiritData>& spirit)
    {
        if (spirit && ids.Spirits.contains(spirit->SpiritId))
            slayers.push_back({.SpiritData = spirit});
    };
    for (const auto& [position, unit] : party->Units)
    {
        if (!unit || position == MstPartyUnitPositionEnum::Extra)
            continue;
        if (unit->Style && ids.Styles.contains(unit->Style->StyleId))
            slayers.push_back({.StyleData = unit->Style});
        add(unit->BlessingSpirit);
    }
    add(party->MainSpirit);
}

} // namespace

std::vector<SlayerUnit> GetSlayerUnitList(const StoryTourPointResult::Setting& setting)
{
    const SlayerIds ids = GetSlayerIds(setting.ResultMode, setting.EventId);
    std::vector<SlayerUnit> slayers, others;
    if (!setting.CurrentPartyData)
        return slayers;
    AddSlayers(slayers, setting.CurrentPartyData, ids);
    Shuffle(slayers);
    for (const auto& party : setting.OtherPartyDataList)
        AddSlayers(others, party, ids);
    Shuffle(others);
    // Shuffling the groups apart keeps the player's first: with 4 of theirs and 5 others, all 4
    // stay and 2 others fill the six.
    slayers.insert(slayers.end(), others.begin(), others.end());
    slayers.resize(std::min(slayers.size(), MaxSlayerIconNum));
    return slayers;
}

} // namespace App
