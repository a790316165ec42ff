/*
 * Decides which maps a player newly gets and which places on them are open from the start.
 * CalcMapOpenExec filters the map table by the player's records and each map's open condition;
 * OpensWithMap then looks at the quests of a single place. Both only read, so storing new maps is
 * up to the caller.
 */
#include "data/rules/map/CalcMapOpen.hpp"

#include "data/rules/quest/CalcQuest.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/common.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "records/user/progress.hpp"

namespace Shared::CalcMapOpen
{

namespace
{

bool MeetsCondition(const MstMapRecord& map, const MasterdataAccessor& master, const UserData& user, Time now)
{
    if (map.MapOpenCondition <= 0)
        return true;
    const auto condition = GetMapOpenCondition(&map, master);
    // A condition that is named but not found keeps the map closed, while a map that names none
    // has already passed.
    if (!condition || !SharedAppTimeUtil(now).IsBetweenNow(condition->OpenTime, condition->CloseTime))
        return false;

    if (condition->ClearedMapId > 0 && condition->ClearedDifficultyType > MstQuestDifficultyEnum::Invalid)
    {
        const auto cleared = GetMapData(&user, condition->ClearedMapId, condition->ClearedDifficultyType);
        if (!cleared || !cleared->Clear)
            return false;
    }
    // The uses are counted on the layer of the map itself. With OpenBookmarkCnt 2 and one bookmark
    // used there, 1 >= 2 fails and the map stays closed.
    if (condition->OpenBookmarkCnt < 1)
        return true;
    const auto layer = GetWorldLayerData(&user, map.WorldLayerId);
    return layer && layer->UseBookmarkCnt >= condition->OpenBookmarkCnt;
}

} // namespace

List<Ref<const MstMapRecord>> CalcMapOpenExec(const MasterdataAccessor& master, const UserData& user, Time now)
{
    return master.Get<MstMapRecord>().FindAll(
        [&](const MstMapRecord& map)
        {
            return map.Id > 0 && GetWorldLayerId(&map, master) && !GetMapData(&user, map.Id, map.QuestDifficultyType)
                && MeetsCondition(map, master, user, now);
        });
}

bool OpensWithMap(const MstMapPlaceRecord& place, const MasterdataAccessor& master, const UserData& user, Time now)
{
    if (!place.DefaultTapableFlag)
        return false;
    // One quest for which the check returns a Period condition closes the whole place; other
    // condition types don't matter here. Rows whose quest isn't found are skipped, and a set
    // without quests leaves the place open.
    for (const auto& row : master.Get<MstQuestSetRecord>().Each(place.QuestSetId))
        if (const auto quest = master.Get<MstQuestRecord>().Get(row.QuestId); quest
            && FirstOfType(CalcQuest::CheckCondition(master, quest->Id, quest->QuestPlayableConditionSetId, user, now),
                MstQuestConditionTypeEnum::Period))
            return false;
    return true;
}

} // namespace Shared::CalcMapOpen
