/*
 * Collects the names of the bundle filters that apply to a download step for this player at this
 * time. The reachable world layers and the event times are gathered once, then the filter rows are
 * tested for each step in turn. Rows tied to an event get the id of a running one written into
 * their name. The names keep the order in which they were found, without repeats.
 */
#include "data/queries/assets/MstBundleDownloadFilterRecordExtensions.hpp"

#include "core/util/StringExtensions.hpp"
#include "data/queries/event/EventTimeInfoList.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/map/CalcMapOpen.hpp"
#include "data/rules/map/LayerOrder.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/map.hpp"
#include "records/master/settings.hpp"

#include <algorithm>
#include <set>

namespace App
{

namespace
{

constexpr std::string_view EventIdMark = "__eventId__";

std::vector<MstBundleDownloadTypeEnum> WithEarlierSteps(MstBundleDownloadTypeEnum downloadType)
{
    using enum MstBundleDownloadTypeEnum;
    // The requested step comes first and the earlier ones follow, which also sets the order of the
    // names.
    switch (downloadType)
    {
    case Prologue03: return {Prologue03, Prologue01, Prologue02};
    case Prologue02: return {Prologue02, Prologue01};
    default: return {downloadType};
    }
}

// Layers of which the player has a map, or gets one now.
std::set<int64_t> ReachableWorldLayers(const QueryContext& context)
{
    std::set<int64_t> layers;
    // Without a login or master data no layer is reachable. Filters bound to a layer then drop
    // out, and those without one can still apply.
    if (!context.Player->IsLogin() || !context.Player->IsMasterReceived())
        return layers;
    // Stands in when there is no user data. It must be a local of this function, as the reference
    // below may be bound to it until the end.
    const UserData blank;
    const UserData& user = context.User() ? *context.User() : blank;
    const auto opening = CalcMapOpen::CalcMapOpenExec(context, user, context.Now());
    const auto opens = [&](int64_t mapId)
    { return std::any_of(opening.begin(), opening.end(), [&](const auto& map) { return map->Id == mapId; }); };

    for (const MstMapRecord& map : context.Master.Get<MstMapRecord>())
    {
        const auto layer = map.Id > 0 && map.WorldLayerId > 0 ? GetWorldLayerId(&map, context) : nullptr;
        // One reason is enough: a tutorial layer, a map that opens now, or a map the player
        // already has at that difficulty.
        if (layer && (IsTutorial(layer) || opens(map.Id) || GetMapData(&user, map.Id, map.QuestDifficultyType)))
            layers.insert(layer->Id);
    }
    return layers;
}

} // namespace

std::vector<std::string> GetFilterNames(MstBundleDownloadTypeEnum downloadType, const QueryContext& context)
{
    const auto layers = ReachableWorldLayers(context);
    const auto events = GetEventTimeInfoList(context);
    std::vector<std::string> names;
    for (const auto type : WithEarlierSteps(downloadType))
    {
        for (const auto& filter : context.Master.Get<MstBundleDownloadFilterRecord>())
        {
            // A TargetWorldLayerId of 0 or less binds the filter to no layer.
            if (filter.DownloadType != type || filter.FilterName.IsAbsent()
                || (filter.TargetWorldLayerId > 0 && !layers.contains(filter.TargetWorldLayerId))
                || !context.IsWithinPeriod(filter.StartDate, filter.EndDate))
                continue;
            std::string name = filter.FilterName;
            if (filter.OpenEventType != MstEventTypeEnum::Invalid)
            {
                // With no event of this type in the list, the row is left out, as there is no id
                // for its name. Otherwise the first one counts: id 12 turns "a/__eventId__" into
                // "a/12".
                const auto running = events.GetInfoToRewardEndList(filter.OpenEventType, context);
                if (running.empty())
                    continue;
                name = StringExtensions::ReplaceAll(name, EventIdMark, std::to_string(running.front().EventId));
            }
            // Compared only after the id is filled in, so different rows that end in the same name
            // count once.
            if (std::find(names.begin(), names.end(), name) == names.end())
                names.push_back(std::move(name));
        }
    }
    return names;
}

} // namespace App
