#include "server/game/Stories.hpp"

#include "data/rules/chara/CalcBond.hpp"
#include "data/rules/chara/CalcBondTarget.hpp"
#include "data/rules/drama/CalcDramaUnlock.hpp"
#include "data/rules/drama/DramaConditions.hpp"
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
#include "server/game/Missions.hpp"

#include <algorithm>

namespace Server
{

namespace
{

constexpr size_t MostBondTargets = 64; // of one scene; more than any has

bool MayBeRead(const Command& command, int64_t sceneId)
{
    const auto scene = command.Master().Get<MstDramaSceneRecord>().Get(sceneId);
    const auto held = GetDramaSceneData(&command.User(), sceneId);
    return scene && (scene->ConditionSetId <= 0 || (held && held->CurStatus != DramaSceneData::Status::Invalid));
}

} // namespace

void AddDramaFlags(Command& command, const List<Ref<DramaFlagData>>& flags, Ref<UserData>& update)
{
    const auto known = command.Master().Get<MstDramaFlagRecord>();
    for (const auto& flag : flags)
        if (flag && flag->Achieved && known.Get(flag->DramaFlagId)
            && !IsAchievedDramaFlag(&command.User(), flag->DramaFlagId))
            command.Change(&UserData::DramaFlags, flag, update);
}

void AddKeywords(Command& command, const List<Ref<KeywordData>>& keywords, Ref<UserData>& update)
{
    for (const auto& keyword : keywords)
    {
        int32_t highest = 0;
        for (const auto& element :
            command.Master().Get<MstKeywordElementRecord>().Each(keyword ? keyword->KeywordId : 0))
            highest = std::max(highest, element.Lv);
        const auto held = keyword ? GetKeywordData(&command.User(), keyword->KeywordId) : nullptr;
        const int32_t lv = keyword ? std::min(keyword->Lv, highest) : 0;
        if (lv <= (held ? held->Lv : 0))
            continue;
        command.Change(
            &UserData::Keywords, MakeRef<KeywordData>(KeywordData{.KeywordId = keyword->KeywordId, .Lv = lv}), update);
        CountMissions(command, MstMissionActionTypeEnum::GetKeyword, !held, update);
    }
}

List<int64_t> OpenStories(Command& command, int64_t worldLayerId, MstQuestDifficultyEnum difficulty,
    Ref<UserData>& update, const List<Ref<CalcDramaUnlock::DramaEventSet>>& events)
{
    auto setting = CalcDramaUnlock::CreateSetting(command.User());
    if (!events.IsAbsent())
        setting.DramaEventSets = events;
    if (const auto map = GetRecord(command.Master().Get<MstMapRecord>(), worldLayerId, difficulty))
        CalcDramaUnlock::AddMapPlaceIds(setting, map->Id, difficulty, command.User().MapPlaces);
    const int64_t chapterId = GetChapterId(command.Master().Get<MstDramaChapterRecord>(), worldLayerId);
    auto opened = List<int64_t>::Empty();
    for (const int64_t id : CalcDramaUnlock::Calc(command.Master(), setting, chapterId).NewUnlockDramaSceneIds)
    {
        const auto held = GetDramaSceneData(&command.User(), id);
        if (held && held->CurStatus != DramaSceneData::Status::Invalid)
            continue;
        command.Change(&UserData::DramaScenes,
            MakeRef<DramaSceneData>(DramaSceneData{.DramaSceneId = id, .CurStatus = DramaSceneData::Status::Unread}),
            update);
        opened.push_back(id);
    }
    return opened;
}

StoryGains ReadStories(Command& command, const DramaResultUnit* stories, Ref<UserData>& update, int64_t worldLayerId,
    MstQuestDifficultyEnum difficulty)
{
    StoryGains gains;
    if (!stories)
        return gains;
    CalcBondTarget::Setting bonds{
        .WorldLayerBonds = command.User().WorldLayerBonds, .CharaBonds = command.User().CharaBonds};
    for (const auto& story : stories->ReadDramaDatas)
    {
        if (!story || !MayBeRead(command, story->DramaSceneId) || story->ReadFlags.size() > ReadFlagsMaxLen)
            continue;
        const auto held = GetDramaSceneData(&command.User(), story->DramaSceneId);
        const bool isFirst = !held || held->CurStatus != DramaSceneData::Status::Read;
        CountMissions(command, MstMissionActionTypeEnum::WatchDrama, isFirst, update, story->DramaSceneId);
        command.Change(&UserData::DramaScenes,
            MakeRef<DramaSceneData>(DramaSceneData{.DramaSceneId = story->DramaSceneId,
                .CurStatus = DramaSceneData::Status::Read,
                .ReadFlags = story->ReadFlags}),
            update);
        for (const int64_t still : story->StillIds)
            if (!GetStillData(&command.User(), still))
            {
                Gifts gifts;
                Give(command,
                    ItemModel{.ItemType = MstItemTypeEnum::Still,
                        .ItemId = still,
                        .ItemCount = 1,
                        .Tag = EnumTagType::ReadDramaStill},
                    update, &gifts);
                std::ranges::copy(gifts, std::back_inserter(gains.Rewards));
            }
        if (!worldLayerId)
            worldLayerId =
                GetWorldLayerId(command.Master().Get<MstDramaSceneRecord>().Get(story->DramaSceneId), command.Master());
        if (!isFirst)
            continue;
        const auto set = std::ranges::find_if(stories->SceneSets, // of which a story has one
            [&story](const auto& one) { return one && one->DramaSceneId == story->DramaSceneId; });
        if (set != stories->SceneSets.end() && (*set)->DramaBondTargetIds.size() <= MostBondTargets)
            bonds.SceneSets.push_back(*set);
    }
    gains.Bonds = CalcBondTarget::Calc(command.Master(), bonds);
    for (const auto& gain : gains.Bonds.ResultWorldLayerBonds)
        command.Change(&UserData::WorldLayerBonds, gain->WorldLayerBondData, update);
    for (const auto& gain : gains.Bonds.ResultCharaBonds)
        command.Change(&UserData::CharaBonds, gain->CharaBondData, update);
    CountMissions(command, MstMissionActionTypeEnum::Bond, CalcBond::GetTotalRealAddPoint(gains.Bonds), update);
    gains.OpenedSceneIds = OpenStories(command, worldLayerId, difficulty, update, stories->DramaEventSets);
    return gains;
}

} // namespace Server
