/*
 * Takes in what a client reports about stories and keeps only what the game's data allows for that
 * player. Flags and keyword levels are held against the stories within reach, and the stills,
 * events and bond targets of a story are passed through the game's story index before use.
 * ReadStories is the main path: it marks stories as read, gives stills, works out bonds for the
 * whole report at once and then calls OpenStories to unlock what follows. OpenStories can also be
 * called alone, as is done for a cleared tutorial map.
 */
#include "server/game/Stories.hpp"

#include "data/rules/chara/CalcBond.hpp"
#include "data/rules/chara/CalcBondTarget.hpp"
#include "data/rules/drama/CalcDramaUnlock.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "data/rules/map/LayerOrder.hpp"
#include "data/rules/map/StoryMaps.hpp"
#include "data/user/DramaSceneDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/drama.hpp"
#include "records/master/keyword.hpp"
#include "records/master/map.hpp"
#include "records/user/chara.hpp"
#include "records/user/item_model.hpp"
#include "records/user/progress.hpp"
#include "server/game/Items.hpp"
#include "server/game/Maps.hpp"
#include "server/game/Missions.hpp"

#include <algorithm>

namespace Server
{

namespace
{

// A story without a condition set can be read at any time, one with a condition set only once it
// has been unlocked. Unknown ids are refused.
bool MayBeRead(const Command& command, int64_t sceneId)
{
    const auto scene = command.Master().Get<MstDramaSceneRecord>().Get(sceneId);
    return scene && (scene->ConditionSetId <= 0 || IsUnlock(GetDramaSceneData(&command.User(), sceneId)));
}

// The stories that a player can have been told by now: whatever has opened, and what needs no more than its town.
auto IsWithinReach(const Command& command)
{
    // The returned test holds a reference to the command and must not outlive it. A story that
    // belongs to no world layer needs no town and counts as soon as it may be read.
    return [&command](int64_t sceneId)
    {
        const int64_t layerId =
            GetWorldLayerId(command.Master().Get<MstDramaSceneRecord>().Get(sceneId), command.Master());
        return IsUnlock(GetDramaSceneData(&command.User(), sceneId))
            || (MayBeRead(command, sceneId) && (!layerId || GetWorldLayerData(&command.User(), layerId)));
    };
}

} // namespace

void AddDramaFlags(Command& command, const List<Ref<DramaFlagData>>& flags)
{
    // Flags reported as not achieved are skipped and not cleared, and those already held aren't
    // written again. The rest need a story within reach that gives them.
    for (const auto& flag : flags)
        if (flag && flag->Achieved && !IsAchievedDramaFlag(&command.User(), flag->DramaFlagId)
            && command.Game.Stories().IsFlagGiven(flag->DramaFlagId, IsWithinReach(command)))
            command.Change(&UserData::DramaFlags, flag);
}

void AddKeywords(Command& command, const List<Ref<KeywordData>>& keywords)
{
    for (const auto& keyword : keywords)
    {
        const auto held = keyword ? GetKeywordData(&command.User(), keyword->KeywordId) : nullptr;
        // A level can only rise. With level 1 held, 5 reported and 3 the highest within reach, the
        // player gets 3. If the highest were 1, the second test would skip the word.
        const int32_t before = FieldOf(held, &KeywordData::Lv);
        if (!keyword || keyword->Lv <= before)
            continue;
        const int32_t highest = command.Game.Stories().GetWordLevel(keyword->KeywordId, IsWithinReach(command));
        const int32_t lv = std::min(keyword->Lv, highest);
        if (lv <= before)
            continue;
        command.Change(
            &UserData::Keywords, MakeRef<KeywordData>(KeywordData{.KeywordId = keyword->KeywordId, .Lv = lv}));
        // `!held` counts 1 for a new word and 0 for a higher level of a known one.
        CountMissions(command, MstMissionActionTypeEnum::GetKeyword, !held);
    }
    // Once after the loop, when all new words are in place.
    LetPeopleGrow(command);
}

List<int64_t> OpenStories(Command& command, int64_t worldLayerId, MstQuestDifficultyEnum difficulty,
    const List<Ref<CalcDramaUnlock::DramaEventSet>>& events)
{
    // An absent list leaves the event sets as CreateSetting made them. A list that is there, even
    // an empty one, replaces them with the reported ones, each cut down by GetEvents to what its
    // story allows.
    auto setting = CalcDramaUnlock::CreateSetting(command.User());
    if (!events.IsAbsent())
        setting.DramaEventSets = List<Ref<CalcDramaUnlock::DramaEventSet>>::Empty();
    for (const auto& set : events)
        if (set)
            setting.DramaEventSets.push_back(MakeRef<CalcDramaUnlock::DramaEventSet>(
                CalcDramaUnlock::DramaEventSet{.DramaSceneId = set->DramaSceneId,
                    .DramaEventIds = command.Game.Stories().GetEvents(set->DramaSceneId, set->DramaEventIds)}));
    // Places count only if the layer has a map at this difficulty. Without one, as with a layer of
    // 0 for stories outside of quests, the calculation goes on without them.
    if (const auto map = GetRecord(command.Master().Get<MstMapRecord>(), worldLayerId, difficulty))
        CalcDramaUnlock::AddMapPlaceIds(setting, map->Id, difficulty, command.User().MapPlaces);
    const int64_t chapterId = GetChapterId(command.Master().Get<MstDramaChapterRecord>(), worldLayerId);
    auto opened = List<int64_t>::Empty();
    for (const int64_t id : CalcDramaUnlock::Calc(command.Master(), setting, chapterId).NewUnlockDramaSceneIds)
    {
        // Stories already open are passed over, or one that was read would fall back to Unread.
        // The list returned therefore names new ones only.
        if (IsUnlock(GetDramaSceneData(&command.User(), id)))
            continue;
        command.Change(&UserData::DramaScenes,
            MakeRef<DramaSceneData>(DramaSceneData{.DramaSceneId = id, .CurStatus = DramaSceneData::Status::Unread}));
        opened.push_back(id);
    }
    return opened;
}

void OpenStoryLeftBehind(Command& command)
{
    const MasterdataAccessor& master = command.Master();
    // Only a cleared map of a tutorial layer counts. Running this at every call does no harm,
    // since OpenStories skips what is open.
    for (const auto& held : List<Ref<MapData>>(command.User().Maps))
        if (const auto map = GetRecord(master.Get<MstMapRecord>(), held);
            map && held->Clear && IsTutorial(master.Get<MstWorldLayerRecord>(), map->WorldLayerId))
            OpenStories(command, map->WorldLayerId, held->Difficulty);
}

// A missing report gives empty gains and opens nothing. Stories that fail a check are skipped one
// by one and don't spoil the rest of the report.
StoryGains ReadStories(Command& command, const DramaResultUnit* stories, const std::set<int64_t>& again,
    int64_t worldLayerId, MstQuestDifficultyEnum difficulty)
{
    StoryGains gains;
    if (!stories)
        return gains;
    // Starts from the bonds held before the report. The loop only collects scene sets in it, and
    // the result is worked out once at the end.
    CalcBondTarget::Setting bonds{
        .WorldLayerBonds = command.User().WorldLayerBonds, .CharaBonds = command.User().CharaBonds};
    std::set<int64_t> told;
    for (const auto& story : stories->ReadDramaDatas)
    {
        // Too many read flags drop the whole story. They aren't cut to length, so it isn't marked
        // as read either.
        if (!story || !MayBeRead(command, story->DramaSceneId) || story->ReadFlags.size() > ReadFlagsMaxLen)
            continue;
        const auto held = GetDramaSceneData(&command.User(), story->DramaSceneId);
        // Has to be asked before the status below is set to Read, or no story would ever be a
        // first one.
        const bool isFirst = !held || held->CurStatus != DramaSceneData::Status::Read;
        CountMissions(command, MstMissionActionTypeEnum::WatchDrama, isFirst, story->DramaSceneId);
        command.Change(&UserData::DramaScenes,
            MakeRef<DramaSceneData>(DramaSceneData{.DramaSceneId = story->DramaSceneId,
                .CurStatus = DramaSceneData::Status::Read,
                .ReadFlags = story->ReadFlags}));
        // A still is given only if the player lacks it, so reading a story again brings no second
        // one.
        for (const int64_t still : command.Game.Stories().GetStills(story->DramaSceneId, story->StillIds))
            if (!GetStillData(&command.User(), still))
            {
                Gifts gifts;
                Give(command,
                    ItemModel{.ItemType = MstItemTypeEnum::Still,
                        .ItemId = still,
                        .ItemCount = 1,
                        .Tag = EnumTagType::ReadDramaStill},
                    &gifts);
                std::ranges::copy(gifts, std::back_inserter(gains.Rewards));
            }
        // Without a layer from the caller, the first story read that belongs to one decides whose
        // places count for what opens next. Later stories don't change it.
        if (!worldLayerId)
            worldLayerId =
                GetWorldLayerId(command.Master().Get<MstDramaSceneRecord>().Get(story->DramaSceneId), command.Master());
        // `isFirst` is false already when a story comes up a second time, but one in `again` would
        // pass and tie its knots twice. `told` prevents that.
        if (!told.insert(story->DramaSceneId).second || !(isFirst || again.contains(story->DramaSceneId)))
            continue; // a report may name it twice
        // The choices come from the client, so GetKnots gets the story's id along with them. A
        // story without a scene set is still marked as read but ties nothing.
        const auto set = std::ranges::find_if(stories->SceneSets, // of which a story has one
            [&story](const auto& one) { return one && one->DramaSceneId == story->DramaSceneId; });
        if (set != stories->SceneSets.end())
            bonds.SceneSets.push_back(
                MakeRef<CalcBondTarget::SceneSet>(CalcBondTarget::SceneSet{.DramaSceneId = story->DramaSceneId,
                    .DramaBondTargetIds =
                        command.Game.Stories().GetKnots(story->DramaSceneId, (*set)->DramaBondTargetIds)}));
    }
    // The results are written back before OpenStories is called, because it builds its setting
    // from the player's data and would otherwise judge by the old bonds.
    gains.Bonds = CalcBondTarget::Calc(command.Master(), bonds);
    for (const auto& gain : gains.Bonds.ResultWorldLayerBonds)
        command.Change(&UserData::WorldLayerBonds, gain->WorldLayerBondData);
    for (const auto& gain : gains.Bonds.ResultCharaBonds)
        command.Change(&UserData::CharaBonds, gain->CharaBondData);
    CountMissions(command, MstMissionActionTypeEnum::Bond, CalcBond::GetTotalRealAddPoint(gains.Bonds));
    gains.OpenedSceneIds = OpenStories(command, worldLayerId, difficulty, stories->DramaEventSets);
    return gains;
}

void KeepAsRead(Command& command, int64_t sceneId)
{
    const auto held = GetDramaSceneData(&command.User(), sceneId);
    // A story already read is left as it is, because the new record has no read flags and would
    // wipe those held. Ids of 0 or less are ignored, so callers may pass on an empty field.
    if (sceneId > 0 && (!held || held->CurStatus != DramaSceneData::Status::Read))
        command.Change(&UserData::DramaScenes,
            MakeRef<DramaSceneData>(
                DramaSceneData{.DramaSceneId = sceneId, .CurStatus = DramaSceneData::Status::Read}));
}

} // namespace Server
