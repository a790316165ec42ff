/*
 * Works out what a player can do with bookmarks, and with a change of destiny, in one layer of the
 * main story. CreateSetting gathers the player's records, and CalcBookmarkCheck holds them against
 * the master tables: first the guards, then the bookmark to use, then a status for each choice. A
 * null result means that the layer doesn't qualify or can't be judged, so callers have to test for
 * it. Nothing is spent or changed here.
 */
#include "data/rules/map/CalcBookmark.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/map/DestinyEndings.hpp"
#include "data/rules/map/LayerOrder.hpp"
#include "data/rules/map/StoryMaps.hpp"
#include "data/rules/quest/CalcQuest.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "records/user/user_data.hpp"

#include <algorithm>
#include <optional>

namespace Shared::CalcBookmark
{

namespace
{

using enum MstQuestDifficultyEnum;

bool IsCleared(const MstMapRecord* map, const Setting& setting)
{
    // Map id and difficulty pick the player's record together, since a clear at one difficulty
    // says nothing about another. A null map, or one without a record, counts as not cleared.
    const MapData* owned = !map ? nullptr
                                : FindSingle(setting.MapData, [&](const auto& one)
                                      { return one.MapId == map->Id && one.Difficulty == map->QuestDifficultyType; });
    return owned && owned->Clear;
}

bool AreSinQuestsCleared(const MasterdataAccessor& master, int64_t worldLayerId, const Setting& setting)
{
    const auto quests = GetSinQuestRecords(master, worldLayerId);
    const auto isCleared = [&](const auto& quest)
    {
        return FindFirst(setting.QuestDatas,
            [&](const QuestData& played) { return played.QuestId == quest->Id && played.ClearCnt > 0; });
    };
    // all_of holds for an empty list, so without the first test a layer that has no Sin quests
    // would show them as cleared.
    return !quests.empty() && std::all_of(quests.begin(), quests.end(), isCleared);
}

// The layer in which the bookmark to use was earned: the first one that reaches this layer, 0 for none. There is no
// telling when one that is held comes from a layer that isn't there.
std::optional<int64_t> UsableBookmark(
    const MasterdataAccessor& master, const MstWorldLayerRecord& layer, const Setting& setting)
{
    auto held = setting.BookmarkDatas;
    // Lowest layer first, so that the bookmark with the shortest reach is used before one that
    // serves more layers. With main story bookmarks from layers 3, 5 and 8, layer 4 gets the one
    // from 5: 3 doesn't reach it, and 8 is kept.
    std::ranges::stable_sort(held, {}, [](const auto& bookmark) { return bookmark->WorldLayerId; });
    for (const auto& bookmark : held)
    {
        if (bookmark->CurrentCnt < 1)
            continue;
        const auto earnedIn = master.Get<MstWorldLayerRecord>().Get(bookmark->WorldLayerId);
        // Comes after the count test, so a used-up bookmark of an unknown layer is passed over.
        // One that is held ends the search, but only if no lower layer has matched before it.
        if (!earnedIn)
            return std::nullopt;
        if (IsBookmarkTarget(earnedIn, &layer))
            return bookmark->WorldLayerId;
    }
    return 0;
}

CalcResult::UseBookmarkStatusEnum UseStatus(int64_t useCnt, bool hasBookmark, bool isAnotherCleared)
{
    // The order decides which status shows: a layer that has taken all its bookmarks says Used
    // even when none is held. The first use needs only a bookmark; after it, the next waits until
    // Another is cleared.
    if (useCnt >= CalcQuest::SinQuestOpenBookmarkCnt)
        return CalcResult::UseBookmarkStatusEnum::Used;
    if (!hasBookmark)
        return CalcResult::UseBookmarkStatusEnum::NotEnoughBookMark;
    return useCnt <= 0 || isAnotherCleared ? CalcResult::UseBookmarkStatusEnum::Usable
                                           : CalcResult::UseBookmarkStatusEnum::NotClearedAnother;
}

CalcResult::ChangeDestinyStatusEnum ChangeStatus(
    const MasterdataAccessor& master, const DestinyData* destiny, const Setting& setting)
{
    // Unfinished routes are reported first, whatever the state of the condition layer. If no layer
    // carries the condition flag, the answer stays NotClearedConditionWorldLayer.
    if (!destiny || !IsRouteComplete(destiny->AchievedRouteType))
        return CalcResult::ChangeDestinyStatusEnum::DestinyRouteNotComplete;
    const auto layer = GetChangeDestinyConditionWorldLayerRecord(master.Get<MstWorldLayerRecord>());
    const bool isChangeable = layer && IsCleared(GetRecord(master.Get<MstMapRecord>(), layer->Id, Origin), setting);
    return isChangeable ? CalcResult::ChangeDestinyStatusEnum::Changeable
                        : CalcResult::ChangeDestinyStatusEnum::NotClearedConditionWorldLayer;
}

CalcResult::MapStatusEnum MapStatus(bool isOpen, bool isCleared)
{
    if (!isOpen)
        return CalcResult::MapStatusEnum::Lock;
    return isCleared ? CalcResult::MapStatusEnum::Clear : CalcResult::MapStatusEnum::Unlock;
}

} // namespace

Setting CreateSetting(const UserData& user, Time now)
{
    return {.QuestDatas = user.Quests,
        .DestinyDatas = user.Destinys,
        .MapData = user.Maps,
        .WorldLayerDatas = user.WorldLayers,
        .BookmarkDatas = user.Bookmarks,
        .Now = now};
}

Ref<CalcResult> CalcBookmarkCheck(const MasterdataAccessor& master, int64_t worldLayerId, const Setting& setting)
{
    const WorldLayerData* owned =
        FindSingle(setting.WorldLayerDatas, [&](const auto& one) { return one.WorldLayerId == worldLayerId; });
    // Stays null for a layer that the player doesn't have. IsMainStory refuses null, so `owned`
    // can be read without a test after this return.
    const auto layer = owned ? master.Get<MstWorldLayerRecord>().Get(worldLayerId) : nullptr;
    if (!IsMainStory(layer) || IsTutorial(layer))
        return nullptr;
    const auto maps = master.Get<MstMapRecord>();
    if (!IsCleared(GetRecord(maps, worldLayerId, Origin), setting))
        return nullptr;

    const auto usable = UsableBookmark(master, *layer, setting);
    if (!usable)
        return nullptr;
    const int64_t useCnt = owned->UseBookmarkCnt;
    const bool isAnotherCleared = IsCleared(GetRecord(maps, worldLayerId, Another), setting);
    const DestinyData* destiny =
        FindSingle(setting.DestinyDatas, [&](const auto& one) { return one.DestinyId == layer->DestinyId; });

    const auto result = MakeRef<CalcResult>();
    result->WorldLayerId = worldLayerId;
    // 0 stands for no bookmark and is still a valid result; only the empty optional has ended the
    // check above.
    result->UsableBookmarkId = *usable;
    result->UseBookmarkStatus = UseStatus(useCnt, result->UsableBookmarkId != 0, isAnotherCleared);
    result->ChangeDestinyStatus = ChangeStatus(master, destiny, setting);
    // A fixed value, because an Origin map that isn't cleared has already returned null.
    result->Origin = CalcResult::MapStatusEnum::Clear;
    result->Another = MapStatus(useCnt >= 1, isAnotherCleared);
    result->Sin =
        MapStatus(useCnt >= CalcQuest::SinQuestOpenBookmarkCnt, AreSinQuestsCleared(master, worldLayerId, setting));
    if (destiny)
    {
        result->SelectRouteType = destiny->SelectRouteType;
        result->FirstSelectRouteType = destiny->FirstSelectRouteType;
    }
    return result;
}

} // namespace Shared::CalcBookmark
