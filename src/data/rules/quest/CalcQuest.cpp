/*
 * Decides whether a player may start a quest, and lists the world quests that are open or can be
 * started. QuestPlayableCheck tests the open conditions, then the playable conditions, then the
 * map or area that goes with the quest's type, and the play counts last; the first step that fails
 * gives the result. CheckCondition reduces a condition set to the rows that fail, with Holds
 * judging each row by the player's records. The list functions put these checks to many quests at
 * the same moment.
 */
#include "data/rules/quest/CalcQuest.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/common.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/user/item.hpp"
#include "records/user/progress.hpp"

#include <algorithm>

namespace Shared::CalcQuest
{

namespace
{

using enum QuestPlayableCheckResultEnum;

bool IsCharacterAvailable(int64_t styleId, const MasterdataAccessor& master, const UserData& user)
{
    // The chain runs from the held style to its master row and on to the held character. A gap
    // anywhere in it, or a CharaId of 0, gives false.
    const auto style = GetStyleData(&user, styleId) ? master.Get<MstPlayerStyleRecord>().Get(styleId) : nullptr;
    const auto chara = style && style->CharaId != 0 ? GetCharaData(&user, style->CharaId) : nullptr;
    return chara && chara->CurCharaStatus != CharaData::CharaStatus::Suspend;
}

bool Holds(const MstQuestConditionRecord& condition, int64_t questId, const MasterdataAccessor& master,
    const UserData& user, Time now)
{
    // What the two numbers mean depends on the type: value is often the id to look up, and least
    // the threshold to reach, which counts as reached when equal. Some types use only one of them
    // or neither.
    const int64_t value = condition.QuestConditionValue, least = condition.AdditionalValue;
    switch (condition.QuestConditionType)
    {
    case MstQuestConditionTypeEnum::CharaLevel:
    {
        const auto chara = GetCharaData(&user, value);
        return chara && chara->Lv >= least;
    }
    case MstQuestConditionTypeEnum::GetStyle: return IsPlayable(GetStyleData(&user, value));
    case MstQuestConditionTypeEnum::ClearQuest:
    {
        const auto quest = GetQuestData(&user, value);
        return quest && quest->ClearCnt >= 1;
    }
    case MstQuestConditionTypeEnum::PayStarOfFate:
    {
        // Rarity is worked out from the one at acquisition and the stars used since, so a style
        // that came with a high rarity needs fewer stars or none.
        const auto style = GetStyleData(&user, value);
        return style && master.Get<MstPlayerStyleRecord>().Get(value)
            && CalcRarityId(style->InitRarityWhenAcquisition, style->UseStarOfFateCnt) >= least;
    }
    case MstQuestConditionTypeEnum::GetKeyword:
    {
        const auto keyword = GetKeywordData(&user, value);
        return keyword && keyword->Lv >= least;
    }
    case MstQuestConditionTypeEnum::DramaFlag: return IsAchievedDramaFlag(&user, value);
    case MstQuestConditionTypeEnum::CharaStateNotSuspend: return IsCharacterAvailable(value, master, user);
    case MstQuestConditionTypeEnum::Period:
    {
        const auto period = master.Get<MstPeriodRecord>().Get(value);
        return period && SharedAppTimeUtil(now).IsBetweenNow(period->Start, period->End);
    }
    case MstQuestConditionTypeEnum::BondCharaTotal: return GetCharaTotalBondPoint(&user, value) >= least;
    case MstQuestConditionTypeEnum::UseBookmark:
    {
        // The threshold is the constant, not the row's AdditionalValue: 1 bookmark used fails, 2
        // hold.
        const auto layer = GetWorldLayerData(&user, value);
        return layer && layer->UseBookmarkCnt >= SinQuestOpenBookmarkCnt;
    }
    // Here value is a LabelId, not the layer's Id, and is held against the layers of the player's
    // cleared Origin maps.
    case MstQuestConditionTypeEnum::WorldLayerOriginClear:
        return value >= 1
            && std::ranges::any_of(GetClearWorldLayerRecords(master, user),
                [value](const auto& layer) { return layer->LabelId == value; });
    // The ticket is matched with the quest being checked, not with value. This is why questId is
    // handed down through CheckCondition.
    case MstQuestConditionTypeEnum::HaveQuestTicket:
        return FindFirst(user.QuestTickets, [&](const auto& ticket) { return ticket.QuestTicketId == questId; });
    // A type without a case counts as met and blocks nothing.
    default: return true;
    }
}

QuestPlayableCheckResultEnum CheckStoryMap(const MstQuestRecord& quest, const QuestData* played,
    const MasterdataAccessor& master, const UserData& user, Time now)
{
    // A RuleError from this lookup isn't caught here and goes on to the caller of
    // QuestPlayableCheck.
    const auto [map, place] = GetMapMasterRecord(&quest, master);
    if (!map || !place)
        return MasterError;

    // A MapOpenCondition of 0 means that the map has no period of its own. One that is set but has
    // no row is an error, not an open map.
    if (map->MapOpenCondition > 0)
    {
        const auto period = GetMapOpenCondition(map, master);
        if (!period)
            return MasterError;
        if (!SharedAppTimeUtil(now).IsBetweenNow(period->OpenTime, period->CloseTime))
            return OverTime;
    }
    if (!GetMapData(&user, map->Id, quest.QuestDifficultyType))
        return MapOpenError;
    // Taking the difficulty from the map is the same as taking it from the quest, since
    // GetMapMasterRecord only picks a map of the quest's difficulty.
    if (!GetMapPlaceData(&user, map->Id, place->Id, map->QuestDifficultyType))
        return PlaceDataError;

    const bool hasLastDungeon = quest.QuestDifficultyType == MstQuestDifficultyEnum::Origin
        || quest.QuestDifficultyType == MstQuestDifficultyEnum::Another;
    // Bookmarks matter only for going back to a Goal place once its quest is cleared. The first
    // run needs none; after one clear, 1 bookmark used gives WorldLayerLastDungeonError and 2 give
    // Playable.
    if (!hasLastDungeon || !played || played->ClearCnt < 1 || place->PlaceType != MstMapPlaceTypeEnum::Goal)
        return Playable;
    const auto layer = GetWorldLayerData(&user, map->WorldLayerId);
    if (!layer)
        return MasterError;
    return layer->UseBookmarkCnt < SinQuestOpenBookmarkCnt ? WorldLayerLastDungeonError : Playable;
}

QuestPlayableCheckResultEnum CheckWorldMap(
    const MstQuestRecord& quest, const MasterdataAccessor& master, const UserData& user, Time now)
{
    if (!IsWorldMapAreaOpen(&quest, master, now))
        return NotWorldMapAreaRelease;
    const int64_t styleId = GetQuestTargetStyle(&quest, master).first;
    // Id 0 means that the quest aims at no style. A style that isn't held passes this step: its id
    // comes from the quest's open conditions, which QuestPlayableCheck has tested before.
    const auto style = styleId >= 1 ? GetStyleData(&user, styleId) : nullptr;
    return style && !IsPartyEditable(style) ? TargetStyleNotPartyEditable : Playable;
}

QuestPlayableCheckResultEnum CheckPlayCount(const MstQuestRecord& quest, const QuestData* played, Time now)
{
    if (!played)
        return Playable;
    // A PlayableNum below 1 means no limit. With 3, the quest closes after the third clear,
    // whatever the day.
    if (quest.PlayableNum >= 1 && played->ClearCnt >= quest.PlayableNum)
        return PlayCntLimit;
    // The daily count may be left over from an earlier day, so it only counts if the last entry
    // was today: 3 of 3 from yesterday don't block.
    const bool isLimitReached = quest.PlayableNumParDay >= 1 && played->ClearCntPerDay >= quest.PlayableNumParDay;
    return isLimitReached && SharedAppTimeUtil(now).IsTodayOrigin(played->LastEntryDateTime) ? PlayCntLimitParDay
                                                                                             : Playable;
}

// isWanted is called for world map quests only, so the costlier tests are spared for the rest of
// the table.
template <class F>
List<int64_t> WorldQuestIds(const MasterdataAccessor& master, F&& isWanted)
{
    List<int64_t> ids = List<int64_t>::Empty();
    for (const MstQuestRecord& quest : master.Get<MstQuestRecord>())
        if (IsWorldMapQuest(&quest, master) && isWanted(quest))
            ids.push_back(quest.Id);
    return ids;
}

bool IsOpened(const MstQuestRecord& quest, const MasterdataAccessor& master, const UserData& user, Time now)
{
    // Playable conditions, target style and play counts are left out, so QuestPlayableCheck may
    // still refuse a quest that is opened.
    return CheckCondition(master, quest.Id, quest.QuestOpenConditionSetId, user, now).empty()
        && IsWorldMapAreaOpen(&quest, master, now);
}

} // namespace

std::pair<QuestPlayableCheckResultEnum, List<Ref<const MstQuestConditionRecord>>> QuestPlayableCheck(
    const MasterdataAccessor& master, int64_t questId, const UserData& user, Time now)
{
    const auto quest = master.Get<MstQuestRecord>().Get(questId);
    if (!quest)
        return {MasterError, {}};
    // Failed open conditions hide failed playable ones: the list returned holds rows of one set,
    // never a mix.
    if (auto failed = CheckCondition(master, questId, quest->QuestOpenConditionSetId, user, now); !failed.empty())
        return {OpenConditionError, std::move(failed)};
    if (auto failed = CheckCondition(master, questId, quest->QuestPlayableConditionSetId, user, now); !failed.empty())
        return {PlayableConditionError, std::move(failed)};

    const auto played = GetQuestData(&user, questId);
    QuestPlayableCheckResultEnum result = Playable;
    // Quests of other types have no map or area to pass and go straight to the play counts.
    if (quest->QuestType == MstQuestTypeEnum::Main || quest->QuestType == MstQuestTypeEnum::Tutorial)
        result = CheckStoryMap(*quest, played, master, user, now);
    else if (IsWorldMapQuest(quest, master))
        result = CheckWorldMap(*quest, master, user, now);
    // A map or area error takes precedence over a used-up play count.
    return {result == Playable ? CheckPlayCount(*quest, played, now) : result, {}};
}

List<Ref<const MstQuestConditionRecord>> CheckCondition(
    const MasterdataAccessor& master, int64_t questId, int64_t questConditionSetId, const UserData& user, Time now)
{
    auto failed = List<Ref<const MstQuestConditionRecord>>::Empty();
    // Set 0 stands for no conditions, and the empty list reads as all met.
    if (questConditionSetId == 0)
        return failed;
    // The walk goes on after a failure, so that callers can show every unmet condition. A row
    // whose condition isn't found is passed over.
    for (const auto& row : master.Get<MstQuestConditionSetRecord>().Each(questConditionSetId))
        if (auto condition = GetQuestCondition(&row, master);
            condition && !Holds(*condition, questId, master, user, now))
            failed.push_back(std::move(condition));
    return failed;
}

List<Ref<const MstWorldLayerRecord>> GetClearWorldLayerRecords(const MasterdataAccessor& master, const UserData& user)
{
    auto layers = List<Ref<const MstWorldLayerRecord>>::Empty();
    for (const auto& map : user.Maps)
    {
        if (!map->Clear || map->Difficulty != MstQuestDifficultyEnum::Origin || map->MapId < 1)
            continue;
        // Id and difficulty form the key together, as in GetMapMasterRecord; the id alone wouldn't
        // tell the difficulties apart.
        const auto row = FindSingle(master.Get<MstMapRecord>(), [&](const MstMapRecord& one)
            { return one.Id == map->MapId && one.QuestDifficultyType == MstQuestDifficultyEnum::Origin; });
        if (auto layer = GetWorldLayerId(row, master))
            layers.push_back(std::move(layer));
    }
    return layers;
}

List<int64_t> CheckOpenConditionForWorldQuest(const MasterdataAccessor& master, const UserData& user, Time now)
{
    return WorldQuestIds(master, [&](const MstQuestRecord& quest) { return IsOpened(quest, master, user, now); });
}

List<int64_t> CheckOpenConditionForWorldQuestByQuestSet(
    const MasterdataAccessor& master, const UserData& user, Time now, int64_t questSetId)
{
    List<int64_t> ids = List<int64_t>::Empty();
    for (const MstQuestSetRecord& row : master.Get<MstQuestSetRecord>().Each(questSetId))
    {
        const auto quest = master.Get<MstQuestRecord>().Get(row.QuestId);
        // IsWorldMapQuest is false for null, so it has to come first: it drops rows whose quest
        // isn't found before quest is dereferenced.
        if (IsWorldMapQuest(quest, master) && IsOpened(*quest, master, user, now))
            ids.push_back(quest->Id);
    }
    return ids;
}

List<int64_t> CheckPlayableConditionForWorldQuest(const MasterdataAccessor& master, const UserData& user, Time now)
{
    // Runs the full check on each quest, so conditions, area, style and play counts have all
    // passed for the ids returned.
    return WorldQuestIds(master,
        [&](const MstQuestRecord& quest) { return QuestPlayableCheck(master, quest.Id, user, now).first == Playable; });
}

} // namespace Shared::CalcQuest
