/*
 * Turns the outcome of a read scene into player data, works out which scenes that opens, and
 * answers how far a character's stories have come. An outcome takes one of two paths:
 * SendReadDrama stores flags and keywords and reports them at once, while KeepDramaResult also
 * stores the read mark and sends nothing. Changes go in through LiveUser() and questions are
 * answered from User(), so an outcome has to be stored before SetDramaResultUnlockDrama is asked
 * what it opens. The progress methods change nothing; they compare the scenes of the design data
 * with the player's scene records.
 */
#include "hub/drama/StoryProgress.hpp"

#include "core/Message.hpp"
#include "data/queries/drama/MstDramaChapterRecordExtensions.hpp"
#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/drama/CalcDramaUnlock.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/map/LayerOrder.hpp"
#include "data/rules/map/StoryMaps.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/user/DramaSceneDataExtensions.hpp"
#include "data/user/ItemSubParams.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/drama/DramaSetting.hpp"
#include "hub/HubHooks.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/map/Destinies.hpp"
#include "hub/TakeBack.hpp"
#include "records/master/destiny.hpp"
#include "records/master/drama.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/protocol/debug.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

namespace
{

using Scenes = List<Ref<const MstDramaSceneRecord>>;

int64_t ChapterOf(int64_t worldLayerId)
{
    return App::GetChapterId(Master().Get<MstDramaChapterRecord>(), worldLayerId);
}

// Whoever stands behind the door that wasn't taken is still there until the town has ended, and may be a guest of
// another one later. The first town takes nobody away for good.
bool IsBehindOtherDoor(int64_t charaId, int64_t worldLayerId)
{
    const auto question = GetDestinyRecord(Master(), worldLayerId);
    const auto answer = question ? GetDestinyData(&Hub()->User(), question->Id) : nullptr;
    // The tutorial layer is exempt only once an answer is stored; until then it is judged by the
    // temporary choice like other layers.
    if (!question || (answer && IsTutorial(Master().Get<MstWorldLayerRecord>(), worldLayerId)))
        return false;
    // A stored answer outranks the temporary route, which is asked for only while there is none.
    const auto taken = answer ? answer->SelectRouteType : Hub<Destinies>()->GetTemporarySelectedRoute(worldLayerId);
    // Invalid means that no door was chosen. Without this test the styles of both routes would
    // differ from it, and everybody would count as left behind. With A taken, a character whose
    // style in this layer belongs to B gives true.
    return taken != MstDestinyRouteTypeFlags::Invalid
        && std::ranges::any_of(GetDestinyStyleList(Master().Get<MstPlayerStyleRecord>(), worldLayerId),
            [&](const auto& style) { return style->CharaId == charaId && style->DestinyRouteType != taken; });
}

} // namespace

AnswerTo<ProtocolReadDramaRequest> StoryProgress::SendReadDrama(Ref<DramaResult> dramaResult, bool setSceneFlag)
{
    if (!dramaResult)
        return nullptr;
    // Both steps must come before the request is filled, because it takes the whole flag and
    // keyword lists from User(), not just what this story added.
    SetDramaResultFlags(*dramaResult);
    SetDramaResultKeyword(*dramaResult);

    ProtocolReadDramaRequest request;
    request.SceneFlag = setSceneFlag;
    request.DramaFlags = User().DramaFlags;
    request.Keywords = User().Keywords;
    request.DramaResultUnitData = dramaResult->CreateReport();
    return Ask(std::move(request), {.BeforeMerge = TakeBackIfRefused<ProtocolReadDramaResponse>()});
}

Routine StoryProgress::SendOpenDrama(int64_t dramaSceneId)
{
    // A record of any status ends the routine without a request, so a scene that was read isn't
    // set back to Unread.
    if (GetDramaSceneData(&User(), dramaSceneId))
        co_return;
    ProtocolDebugSyncUserDataRequest request;
    request.DramaScenes.push_back(MakeRef<DramaSceneData>(
        DramaSceneData{.DramaSceneId = dramaSceneId, .CurStatus = DramaSceneData::Status::Unread}));
    co_yield Ask(std::move(request));
}

// Does the same as SendReadDrama for flags and keywords, but adds the read mark, since no answer
// to a request of its own will follow.
void StoryProgress::KeepDramaResult(const DramaResult& dramaResult)
{
    SetDramaResultFlags(dramaResult);
    SetDramaResultKeyword(dramaResult);
    SetDramaResultRead(dramaResult);
}

void StoryProgress::SetDramaResultRead(const DramaResult& dramaResult)
{
    // The record is built anew, with the choices of this reading alone as its ReadFlags.
    SetDramaSceneData(LiveUser(),
        MakeRef<DramaSceneData>(DramaSceneData{.DramaSceneId = dramaResult.DramaSceneId,
            .CurStatus = DramaSceneData::Status::Read,
            .ReadFlags = dramaResult.ChoiceReadData}));
}

void StoryProgress::SetDramaResultFlags(const DramaResult& dramaResult)
{
    // An id of 0 stands for no flag and is passed over.
    for (const int64_t id : dramaResult.DramaFlags)
        if (id)
            SetDramaFlagData(LiveUser(), MakeRef<DramaFlagData>(DramaFlagData{.DramaFlagId = id, .Achieved = true}));
}

void StoryProgress::SetDramaResultKeyword(const DramaResult& dramaResult)
{
    // An absent list leaves the stored list of new keywords untouched as well.
    if (dramaResult.KeywordResults.IsAbsent())
        return;
    List<int64_t> newIds = AppPrefs::GetNewKeywordIds();
    for (const auto& result : dramaResult.KeywordResults)
    {
        // The level is changed on a copy, so the object that CreateKeywordData hands back stays as
        // it was, and SetKeywordData puts in the finished one.
        const auto keyword = MakeRef<KeywordData>(*CreateKeywordData(LiveUser(), result.KeywordId));
        // Recognition leaves the level alone. Other results can only raise it: a keyword at level
        // 3 stays there for a CurrentLevel of 2 and goes to 4 for a CurrentLevel of 4.
        if (result.Type != DramaResult::KeywordResultData::ResultType::Recognition)
            keyword->Lv = std::max(keyword->Lv, result.CurrentLevel);
        SetKeywordData(LiveUser(), keyword);
        newIds.push_back(result.KeywordId);
    }
    AppPrefs::SetNewKeywordIds(newIds);
}

List<int64_t> StoryProgress::SetDramaResultUnlockDrama(
    int64_t questId, int64_t worldLayerId, const List<Ref<CalcDramaUnlock::DramaEventSet>>& dramaEventSets)
{
    // The setting reflects User() at this moment. Whatever a run has raised must be stored there
    // before the call, as SendDungeonResult does with ReportFlags.
    auto setting = CalcDramaUnlock::CreateSetting(User());
    // An absent list, the default, keeps the event sets that CreateSetting made; a list that is
    // present but empty replaces them.
    if (!dramaEventSets.IsAbsent())
        setting.DramaEventSets = dramaEventSets;
    auto opened = List<int64_t>::Empty();
    const auto quest = Master().Get<MstQuestRecord>().Get(questId);
    // A world map quest needs no places. For other quests, and for an id that isn't in the design
    // data, the places of the layer's map at that difficulty join the setting; without such a map
    // nothing is opened at all.
    if (!quest || !IsWorldMapQuest(quest, Master()))
    {
        const auto difficulty = FieldOf(quest, &MstQuestRecord::QuestDifficultyType);
        const auto map = GetRecord(Master().Get<MstMapRecord>(), worldLayerId, difficulty);
        if (!map)
            return opened;
        CalcDramaUnlock::AddMapPlaceIds(setting, map->Id, difficulty, User().MapPlaces);
    }
    for (const int64_t id : CalcDramaUnlock::Calc(Master(), setting, ChapterOf(worldLayerId)).NewUnlockDramaSceneIds)
    {
        // Scenes that are unlocked already are left out, so that their records aren't overwritten
        // with Unread and the caller doesn't announce them again.
        if (IsUnlock(GetDramaSceneData(&User(), id)))
            continue;
        SetDramaSceneData(LiveUser(),
            MakeRef<DramaSceneData>(DramaSceneData{.DramaSceneId = id, .CurStatus = DramaSceneData::Status::Unread}));
        opened.push_back(id);
    }
    return opened;
}

Routine StoryProgress::NoticeDramaResultInfo(Ref<UnlockDramaResult> result)
{
    if (!result)
        co_return;
    // Characters who have had their dialog. If scenes 11 and 12 both belong to character 5, one
    // dialog opens, with scene 11.
    std::vector<int64_t> told;
    for (const int64_t sceneId : result->UnlockDramaSceneIds)
    {
        const auto scene = Master().Get<MstDramaSceneRecord>().Get(sceneId);
        if (!scene || scene->SceneType == MstDramaSceneTypeEnum::Varnel)
            continue;
        const auto charaIds = GetConditionCharaIds(scene, Master());
        const auto chara = charaIds.size() == 1 ? GetCharaData(&User(), charaIds[0]) : nullptr;
        // A character whom the player has no data for doesn't count as away, so the dialog still
        // opens.
        const bool isAway = chara
            && (chara->CurCharaStatus == CharaData::CharaStatus::Suspend
                || IsBehindOtherDoor(chara->CharaId, GetWorldLayerId(scene, Master())));
        // The size has to be tested first, because charaIds[0] is read further on. A scene with no
        // character or with several gets no dialog. Somebody who is away isn't put into told, so a
        // later scene of another layer may still announce them.
        if (charaIds.size() != 1 || isAway || std::ranges::find(told, charaIds[0]) != told.end())
            continue;
        told.push_back(charaIds[0]);
        co_yield HubHooks::OpenUnlockDramaDialog(charaIds[0], sceneId);
    }
    // Experience is told after the last of the dialogs, with one notice for each such item.
    for (const auto& item : result->RewardModels)
        if (IsExp(item))
            co_yield HubHooks::OpenNotice(Message::Get(MstMessageTypeEnum::MsgDramaRewardExp,
                {Hub<Belongings>()->GetCharacterName(GetTargetCharaId(item), 0), item->ItemCount}));
}

// ---- how far the player has come

bool StoryProgress::IsRead(int64_t dramaSceneId) const
{
    // A scene without a record counts as not read, the same as one that is merely unlocked.
    const auto scene = GetDramaSceneData(&User(), dramaSceneId);
    return scene && scene->CurStatus == DramaSceneData::Status::Read;
}

// The qualifier is needed: the bare name would find this member instead of the shared function.
List<int64_t> StoryProgress::GetReadDramaSceneIds() const { return Shared::GetReadDramaSceneIds(&User()); }

Ref<const MstDramaSceneConditionBondStepRecord> StoryProgress::GetNextBondStepRecord(int64_t worldLayerId) const
{
    return CalcDramaUnlock::GetVarnelNextBondStepRecord(Master(), CalcDramaUnlock::CreateSetting(User()), worldLayerId);
}

bool StoryProgress::IsExistReadDrama(MstDramaSceneTypeEnum sceneType, int64_t worldLayerId) const
{
    return std::ranges::any_of(GetSceneTypeList(Master().Get<MstDramaSceneRecord>(), sceneType),
        [&](const auto& scene)
        {
            // A scene of forced replay counts for whatever layer is asked. For the others a record
            // of any status is enough, and only they are narrowed down by the layer.
            return scene->Id >= 1
                && (IsForceReplay(scene, Master())
                    || (GetDramaSceneData(&User(), scene->Id)
                        && (!worldLayerId || GetWorldLayerId(scene, Master()) == worldLayerId)));
        });
}

bool StoryProgress::IsExistCharaBondDrama(MstDramaSceneTypeEnum sceneType, int64_t charaId)
{
    // Asks the design data alone, so a scene counts even if the player hasn't opened it.
    return std::ranges::any_of(GetSceneTypeList(Master().Get<MstDramaSceneRecord>(), sceneType),
        [charaId](const auto& scene)
        { return scene->Id > 0 && (!charaId || GetBondCharaId(scene, Master()) == charaId); });
}

int64_t StoryProgress::GetUnreadBondDramaSceneNum(
    MstQuestDifficultyEnum difficulty, int64_t chapterId, int64_t charaId) const
{
    // Scenes that aren't open yet are counted too, since IsRead is false without a record.
    return std::ranges::count_if(GetCharaBondDramaList(Master(), difficulty, chapterId, charaId),
        [this](const auto& scene) { return !IsRead(scene->Id); });
}

Scenes StoryProgress::GetKeyCharaDramaList(MstQuestDifficultyEnum difficulty, int64_t worldLayerId, int64_t charaId)
{
    // The layer only serves to find the chapter, so layers of one chapter share the same list.
    return GetCharaBondDramaList(Master(), difficulty, ChapterOf(worldLayerId), charaId);
}

bool StoryProgress::CheckKeyCharaDramaReadComplete(
    MstQuestDifficultyEnum difficulty, int64_t worldLayerId, int64_t charaId) const
{
    // True for an empty list: a character without stories here counts as complete.
    return std::ranges::all_of(GetKeyCharaDramaList(difficulty, worldLayerId, charaId),
        [this](const auto& scene) { return IsRead(scene->Id); });
}

void StoryProgress::AddOpenedAnotherCharaDrama(Scenes& scenes, int64_t chapterId, int64_t charaId) const
{
    for (const auto& other : GetCharaBondDramaList(Master(), MstQuestDifficultyEnum::Another, chapterId, charaId))
    {
        // Only scenes that the player has unlocked are added, and none twice, so the step count
        // doesn't give away stories still closed.
        if (IsUnlock(GetDramaSceneData(&User(), other->Id))
            && std::ranges::none_of(scenes, [&other](const auto& scene) { return scene->Id == other->Id; }))
            scenes.push_back(other);
    }
}

StoryProgress::BondStoryProgressData StoryProgress::CreateStoryProgressData(
    MstQuestDifficultyEnum difficulty, int64_t worldLayerId, int64_t charaId) const
{
    Scenes scenes = GetKeyCharaDramaList(difficulty, worldLayerId, charaId);
    if (difficulty == MstQuestDifficultyEnum::Origin)
        AddOpenedAnotherCharaDrama(scenes, ChapterOf(worldLayerId), charaId);

    BondStoryProgressData progress;
    // Runs from the back, so NeedCharaDatas starts with the last scenes, which at Origin are the
    // ones just added from Another.
    for (auto scene = scenes.rbegin(); scene != scenes.rend(); ++scene)
    {
        if (!CheckNeedKeyCharaDrama(*scene, charaId))
        {
            ++progress.StepNumMax;
            // Adds 1 for a read scene and 0 otherwise. Three scenes of the character's own, two of
            // them read, give StepNo 2 of StepNumMax 3.
            progress.StepNo += IsRead((*scene)->Id);
            continue;
        }
        // A scene that depends on somebody else adds no step. It gives one entry for each required
        // scene that names a character, and only the first character of that scene is kept. Readed
        // speaks of the dependent scene, not of the required one.
        for (const auto& condition : GetConditionRecords(*scene, Master()))
        {
            const auto needed = condition->ConditionType == MstDramaSceneConditionTypeEnum::ReadDramaScene
                ? Master().Get<MstDramaSceneRecord>().Get(condition->DramaSceneId)
                : nullptr;
            const auto charaIds = GetConditionCharaIds(needed, Master());
            if (!charaIds.empty())
                progress.NeedCharaDatas.push_back({.OwnDramaId = (*scene)->Id,
                    .CharaId = charaIds[0],
                    .ConditionDramaId = condition->DramaSceneId,
                    .Readed = IsRead((*scene)->Id)});
        }
    }
    return progress;
}

} // namespace App
