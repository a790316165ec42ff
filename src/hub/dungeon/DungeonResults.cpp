/*
 * Closes a dungeon run: moves its state into the player's data, reports it to the server and
 * gathers what the result screens need. SendDungeonResult leads the way. It first stores the
 * dungeon record and flags, then opens scenes, and only then builds the request, because each step
 * reads what the one before has stored. Two hooks work on the answer: one takes local changes back
 * before the merge, the other passes the answer to Fill. The remaining methods sort reward items,
 * find newly opened camp scenes and choose the styles for the ending.
 */
#include "hub/dungeon/DungeonResults.hpp"

#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/queries/event/MstCommonEventRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/map/LayerOrder.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/user/Clone.hpp"
#include "data/user/DramaSceneDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/drama/StoryProgress.hpp"
#include "hub/map/Destinies.hpp"
#include "hub/map/StoryMaps.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "hub/party/PartyStore.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/destiny.hpp"
#include "records/master/drama.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "records/master/story_tour.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

namespace
{

bool HasEnding(int64_t questId)
{
    return std::ranges::any_of(GetQuestElements(Master().Get<MstQuestRecord>().Get(questId), Master()),
        [](const auto& element) { return element->ElementType == MstQuestElementTypeEnum::Ending; });
}

} // namespace

Reply<std::pair<Ref<DungeonResultData>, int32_t>> DungeonResults::SendDungeonResult(
    DungeonExploringResultType resultType, int64_t questElementSubId, int32_t exitDestNo,
    Ref<ClientPartyData> partyData, int32_t starMission)
{
    PlayingQuest& playing = *Hub<PlayingQuest>();
    // A Ref of its own keeps the run at hand after the wait for the server, when its quest, layer
    // and party number are read once more.
    const Ref<DungeonExploringData> run = playing.DungeonExploring;
    // The run must be valid before GetResultDungeonData, which dereferences it. Without a dungeon
    // record the method ends here: nothing is sent and the run isn't cleared.
    const Ref<DungeonData> dungeon = playing.IsValidDungeonExploring() ? GetResultDungeonData() : nullptr;
    if (!dungeon)
        co_return {nullptr, NoAnswer};
    const auto result = MakeRef<DungeonResultData>();
    result->ResultType = resultType;
    result->BondResult = MakeRef<CalcBond::Result>();
    // The larger value stays: 3 held and 2 reached leave 3. This is the object that
    // GetResultDungeonData has put into the player's list, so the record and the report agree.
    dungeon->StarMissionResult = std::max(dungeon->StarMissionResult, starMission);
    // Has to precede the unlocking, which judges by User(), and the request, which copies both
    // flag lists from there.
    ReportFlags(*run);
    result->NewUnlockDramaSceneIds = Hub<StoryProgress>()->SetDramaResultUnlockDrama(
        run->QuestId, run->WorldLayerId, run->DramaResultUnitData->DramaEventSets);
    QuestTotals& totals = *Hub<QuestTotals>();
    // Brings the counter up to date before the request takes it over.
    totals.UpdateQuestMissionCounter();

    using ResultTypeEnum = ProtocolQuestResultRequest::QuestResultTypeEnum;
    // Every outcome but Win is reported as Lose and without a place to go to; the exact type still
    // travels inside DungeonResult.
    const bool isWon = resultType == DungeonExploringResultType::Win;
    const auto guest = partyData ? partyData->GetExtraUnit() : nullptr;
    ProtocolQuestResultRequest request;
    request.QuestId = run->QuestId;
    request.QuestElementSubId = questElementSubId;
    request.ToPlaceId = isWon ? StoryMaps::GetNextPlaceId(run->DungeonId, exitDestNo) : 0;
    request.QuestResultType = isWon ? ResultTypeEnum::Win : ResultTypeEnum::Lose;
    request.DungeonResult = MakeRef<ElementDungeonResult>(ElementDungeonResult{.ExploringData = run,
        .ResultType = resultType,
        .DungeonData = dungeon,
        .DungeonEventFlags = User().DungeonEventFlags,
        .CampNpcStyleId = guest ? guest->Style->StyleId : 0});
    request.DramaFlags = User().DramaFlags;
    request.Keywords = User().Keywords;
    request.QuestMissionCounter = totals.QuestMissionCounter;

    // Runs before the answer is merged, so that what the server sends isn't taken back along with
    // the local changes. A run that wasn't won is undone even when the server accepts the report.
    const auto restore = [this, isWon](const Ref<ProtocolQuestResultResponse>& answer)
    {
        if (!isWon || !IsSuccess(answer->ResCode))
            RestoreUserData();
    };
    // The open scenes are noted now, before the answer can add any, but after
    // SetDramaResultUnlockDrama. The scenes which that call opened are therefore part of before
    // and don't enter the new ones a second time.
    const auto fill = [this, result, questId = run->QuestId, before = GetOpenScenes()](
                          const Ref<ProtocolQuestResultResponse>& answer)
    {
        if (IsSuccess(answer->ResCode))
            Fill(*result, *answer, questId, before);
    };
    const auto answer = co_await Ask(std::move(request), {.BeforeMerge = {this, restore}, .Store = {this, fill}});

    if (isWon && HasEnding(run->QuestId))
        SetLayerEndingStyleByPartyOrder(run->WorldLayerId, run->UsePartyNo);
    // The run and its totals go whatever the code says. After a refusal the result holds only what
    // was set before the request, so a caller has to look at the code.
    Hub<PlayingQuest>()->ClearDungeonExploring();
    totals.ClearQuestTotalizingData();
    co_return {result, CodeOf(answer)};
}

void DungeonResults::ReportFlags(const DungeonExploringData& run)
{
    // Until now the flags lay only in the run's temporary user; from here on User() has them too.
    for (const auto& flag : run.TmpUser->Cache->DungeonEventFlags)
        SetDungeonEventFlagData(LiveUser(), flag);
    for (const auto& flag : run.TmpUser->Cache->DramaFlags)
        SetDramaFlagData(LiveUser(), flag);
}

void DungeonResults::Fill(DungeonResultData& result, const ProtocolQuestResultResponse& answer, int64_t questId,
    const List<Ref<DramaSceneData>>& before) const
{
    FillGains(result, answer.ItemModels);
    result.Treasures = ExtractTreasures(answer.ItemModels);
    result.Exp = answer.UserExp;
    result.BondResult = answer.BondResult;
    // The result gets its own copy, so later changes to the player's camp don't reach the result
    // screens. There may be no camp, hence the test below.
    result.Camp = Clone(User().Camp);
    result.TotalUnlockDramaSceneIds = List<int64_t>::Empty();
    // Scenes that the camp itself lists go into the total. Only without such a list are the open
    // scenes compared with before, and the finds are appended to those that
    // SetDramaResultUnlockDrama had already put into the new ones.
    if (result.Camp && !result.Camp->UnlockDramaSceneIds.empty())
        std::ranges::copy(result.Camp->UnlockDramaSceneIds, std::back_inserter(result.TotalUnlockDramaSceneIds));
    else
        std::ranges::copy(
            ExtractUnlockDramas(questId, result.Camp, before), std::back_inserter(result.NewUnlockDramaSceneIds));
    // Just the first of the opened places is saved.
    if (!answer.OpenPlaceIds.empty())
        Hub<StoryMaps>()->SaveOpenPlaceId(answer.OpenPlaceIds.front());
}

Ref<DungeonData> DungeonResults::GetResultDungeonData()
{
    const DungeonExploringData& run = *Hub<PlayingQuest>()->DungeonExploring;
    const auto held = GetDungeonData(&User(), run.DungeonId);
    if (!held || !Master().Get<MstDungeonRecord>().Get(run.DungeonId))
        return nullptr;
    // The changes go into a copy, so the object held so far keeps the state from before the run.
    const auto dungeon = MakeRef<DungeonData>(*held);
    // An empty list is turned into an absent one.
    dungeon->DisableTreasureBits = run.DisableTreasureBits.empty() ? List<int64_t>() : run.DisableTreasureBits;
    dungeon->WalkedAreaBits = run.WalkedAreaBits;
    dungeon->GimmickSwitchBit = run.GimmickSwitchBit;
    dungeon->WaledAreaRate = run.WaledAreaRate;
    // Swaps the record in its place, which keeps the order of the list. Calling this method
    // therefore changes the player's data, even though its name sounds like a mere query.
    std::ranges::replace(LiveUser().Dungeons, held, dungeon);
    return dungeon;
}

void DungeonResults::FillGains(DungeonResultData& result, const List<Ref<ItemModel>>& items)
{
    // Returns before touching the result, whose fields stay as they were.
    if (items.IsAbsent())
        return;
    // Both tags form one group, so these items keep the order in which they came.
    result.Enemys = ExtractByTags(items, {{EnumTagType::AddBattleReward, EnumTagType::AddEnemyDrop}});
    result.StoryTourPoints = List<Ref<ItemModel>>::Empty();
    std::ranges::copy_if(items, std::back_inserter(result.StoryTourPoints),
        [](const auto& item) { return IsEventItem(item, MstEventTypeEnum::StoryTour, GetHoldStoryTourEventId()); });
    result.FreeGold = GetGold(items);
}

List<Ref<ItemModel>> DungeonResults::ExtractByTags(const List<Ref<ItemModel>>& items, const std::vector<Tags>& groups)
{
    if (items.IsAbsent())
        return {};
    auto found = List<Ref<ItemModel>>::Empty();
    // The order of the groups decides first, then that of the items. A tag that stood in two
    // groups would bring its items twice.
    for (const Tags& tags : groups)
        std::ranges::copy_if(items, std::back_inserter(found),
            [&tags](const auto& item) { return std::ranges::find(tags, item->Tag) != tags.end(); });
    return found;
}

List<Ref<ItemModel>> DungeonResults::ExtractTreasures(const List<Ref<ItemModel>>& items)
{
    using enum EnumTagType;
    // Items tagged AddDungeonPickedItem, AddTreasure, AddTreasure come out with the two treasures
    // first. The clear and star rewards share a group and so stay mixed as they came.
    return ExtractByTags(items,
        {{AddTreasure}, {AddDungeonPickedItem}, {QuestClear, StarMission1, StarMission2, StarMission3},
            {AutoDismantleAddItem}});
}

List<Ref<DramaSceneData>> DungeonResults::GetOpenScenes() const
{
    auto scenes = List<Ref<DramaSceneData>>::Empty();
    std::ranges::copy_if(
        User().DramaScenes, std::back_inserter(scenes), [](const auto& scene) { return IsUnlock(scene.get()); });
    return scenes;
}

List<int64_t> DungeonResults::ExtractUnlockDramas(
    int64_t entryQuestId, const CampData* campData, const List<Ref<DramaSceneData>>& before) const
{
    auto ids = List<int64_t>::Empty();
    // A camp counts only if it belongs to this quest and isn't under a temporary ban.
    const bool isCampThere =
        campData && campData->QuestId == entryQuestId && campData->State != MstCampControlTypeEnum::TemporaryBan;
    const auto dungeon = GetDungeonRecord(Master().Get<MstQuestRecord>().Get(entryQuestId), Master());
    const auto quest = GetQuestData(&User(), entryQuestId);
    // The quest's own data must show exactly one clear: after the first one the count is 1 and
    // scenes are looked for, after the second it is 2 and the list stays empty.
    if (isCampThere || !dungeon || dungeon->CampControlType != MstCampControlTypeEnum::TemporaryBan || !quest
        || quest->ClearCnt != 1)
        return ids;
    // New is what is open now and has no entry of the same id in before; of these only camp scenes
    // are taken.
    for (const auto& scene : GetOpenScenes())
        if (!FindFirst(before, [&](const DramaSceneData& one) { return one.DramaSceneId == scene->DramaSceneId; })
            && IsCampDrama(Master().Get<MstDramaSceneRecord>().Get(scene->DramaSceneId)))
            ids.push_back(scene->DramaSceneId);
    return ids;
}

void DungeonResults::SetLayerEndingStyleByPartyOrder(int64_t worldLayerId, int32_t entryPartyNo) const
{
    // The guests of both routes are barred from the picture, whichever route was taken.
    const int64_t guests[] = {Destinies::GetSelectedRouteNpcStyleId(worldLayerId, MstDestinyRouteTypeFlags::A),
        Destinies::GetSelectedRouteNpcStyleId(worldLayerId, MstDestinyRouteTypeFlags::B)};
    std::vector<int64_t> styleIds;
    // Goes by position, not by the order of Units, and relies on the positions from Main1 to Sub2
    // having consecutive values. Without a party the list stays empty.
    if (const auto party = Hub<PartyStore>()->GetPartyData(entryPartyNo))
        for (auto position = MstPartyUnitPositionEnum::Main1; position <= MstPartyUnitPositionEnum::Sub2;
            position = MstPartyUnitPositionEnum(int32_t(position) + 1))
        {
            const PartyUnitData* unit =
                FindFirst(party->Units, [position](const PartyUnitData& one) { return one.PositionIdx == position; });
            if (unit && unit->StyleId >= 1 && std::ranges::find(guests, unit->StyleId) == std::end(guests))
                styleIds.push_back(unit->StyleId);
        }
    // The first two styles are kept and 0 fills a gap. Positions holding nobody, style 7, a guest
    // and style 9 give 7 and 9; style 7 alone gives 7 and 0.
    AppPrefs::SetLayerEndingStyle(styleIds.empty() ? 0 : styleIds[0], styleIds.size() < 2 ? 0 : styleIds[1]);
}

int64_t DungeonResults::GetHoldStoryTourEventId()
{
    return FieldOf(GetAcquiredPointStoryTourRecord(), &MstStoryTourRecord::Id);
}

bool DungeonResults::IsStarMissionLooseCondition(int64_t worldLayerId)
{
    return IsTutorial(Master().Get<MstWorldLayerRecord>(), worldLayerId);
}

} // namespace App
