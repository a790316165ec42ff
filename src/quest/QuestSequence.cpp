#include "quest/QuestSequence.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "audio/AudioManager.hpp"
#include "battle/flow/BattleManager.hpp"
#include "core/Message.hpp"
#include "core/SceneDefine.hpp"
#include "core/SmartReporter.hpp"
#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/Screen.hpp"
#include "drama/player/DramaManager.hpp"
#include "dungeon/DungeonManager.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/battle/QuestBattles.hpp"
#include "hub/drama/DramaSettings.hpp"
#include "hub/drama/StoryProgress.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/map/Destinies.hpp"
#include "hub/map/StoryMaps.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/quest/AbandonQuest.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "hub/quest/QuestResults.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "hub/session/TemporaryData.hpp"
#include "kit/coast/WorldMapEntry.hpp"
#include "kit/events/StoryTourPointResult.hpp"
#include "kit/rewards/ResultItemGet.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "quest/ending/WorldLayerResultSequence.hpp"
#include "quest/QuestHooks.hpp"
#include "quest/QuestManager.hpp"
#include "records/master/drama.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/keyword.hpp"
#include "records/master/map.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(QuestSequence)

using SceneDefine::StaticScene;

namespace
{

std::string SceneName() { return SceneDefine::GetName(StaticScene::Quest); }

} // namespace

bool QuestSequence::CanFollow(ElementType played, ElementType next)
{
    switch (next)
    {
    case ElementType::Drama:
    case ElementType::Treasure:
        return played == ElementType::Drama || played == ElementType::Dungeon || played == ElementType::Battle;
    case ElementType::Dungeon:
    case ElementType::Battle: return played == ElementType::Drama;
    case ElementType::Ending: return played == ElementType::Dungeon;
    default: return false;
    }
}

Routine QuestSequence::Play()
{
    _start = QuestManager::Instance()->QuestStartData;
    _quest = _start ? Master().Get<MstQuestRecord>().Get(_start->QuestId) : nullptr;
    if (_quest)
        Begin();
    bool isGoingOn = _quest && co_await Enter(), isCleared = false;
    while (isGoingOn)
    {
        const ElementType played = _element->ElementType;
        isGoingOn = co_await PlayElement();
        if (played == ElementType::Treasure && !CameraEnable)
        {
            IsFinished = true; // the screen below goes on
            co_return;
        }
        _element = GetNextElement(_quest, _element->ElementSubId, Master());
        isCleared = isGoingOn && (!_element || played == ElementType::Treasure || played == ElementType::Ending);
        isGoingOn = isGoingOn && _element && CanFollow(played, _element->ElementType);
        if (isGoingOn && played == ElementType::Dungeon)
            co_yield DungeonManager::Instance()->Unload(DungeonDefine::SystemMode::Default, SceneName());
    }
    if (!isCleared)
        co_yield AbandonQuest(); // unless it was lost, the server still waits for its next part
    co_yield Return(isCleared);
}

void QuestSequence::Begin()
{
    if (!_start->Restart)
    {
        Hub<PlayingQuest>()->ClearDungeonExploring();
        Hub<QuestTotals>()->InitQuestMissionCounter();
    }
    Hub<QuestTotals>()->ClearQuestTotalizingData();
    SmartReporter::SetData("LastQuestId", std::to_string(_quest->Id));
    _mapsBefore = Hub()->User().Maps; // changed ones are new records
    _element = GetNextElement(_quest, _start->QuestElementSubId, Master());

    if (!IsWorldMapQuest(_quest, Master()) || _start->ReturnSceneName != SceneDefine::GetName(StaticScene::WorldMap))
        return;
    auto& remembered = Hub<TemporaryData>()->ClientTemporaryData;
    remembered.ForceOpenQuestId = _quest->Id;
    constexpr int64_t RarityWithPresentation = 5;
    const auto [styleId, rarity] = GetQuestTargetStyle(_quest, Master());
    if (_quest->QuestType == MstQuestTypeEnum::RarityBreak && styleId > 0 && rarity == RarityWithPresentation)
    {
        const auto style = GetStyleData(&Hub()->User(), styleId);
        remembered.LastRarityBreakStyleDataClone = style ? MakeRef<PlayerStyleData>(*style) : nullptr;
    }
}

Reply<bool> QuestSequence::Enter()
{
    if (!_start->Restart)
    {
        const auto [lotteryData, result] =
            co_await Hub<QuestEntry>()->SendQuestEntry(_quest->Id, _start->ContributionBonus);
        if (result != QuestEntry::CheckResult::Playable)
            co_return false;
        _lotteryData = lotteryData;
        // The server knows how far the player has come.
        const auto& playing = Hub()->User().PlayingQuestData;
        if (!playing || !playing->Enable || playing->QuestId != _quest->Id)
            co_return false; // it was refused
        _element = GetNextElement(_quest, playing->ElementSubId, Master());
    }
    co_return bool(_element);
}

Reply<bool> QuestSequence::PlayElement()
{
    UIUtil::SetDisplay(_place, _element->ElementType == ElementType::Drama);
    switch (_element->ElementType)
    {
    case ElementType::Drama: co_return co_await PlayDrama();
    case ElementType::Dungeon: co_return co_await PlayDungeon();
    case ElementType::Battle: co_return co_await PlayBattle();
    case ElementType::Treasure: co_return co_await PlayTreasure();
    case ElementType::Ending: co_return co_await PlayEnding();
    default: co_return false;
    }
}

// ---- stories

Reply<bool> QuestSequence::PlayDrama()
{
    IsReady = true;
    const auto setting =
        Hub<DramaSettings>()->CreateDramaSetting(_start->WorldLayerId, GetPartyCharaIds(), _element->DramaSceneId);
    if (!setting)
        co_return true; // an unknown one is passed over
    setting->IsByNight = _quest->QuestDifficultyType == MstQuestDifficultyEnum::Another;
    const auto hide = [this](bool isShown)
    {
        if (!isShown) // the next part may have another place
            UIUtil::SetDisplay(_place, false);
    };
    const auto result = co_await DramaManager::Instance()->PlayToEnd(
        setting, {.ShowScreen = {this, hide}, .ReturnActiveSceneName = SceneName()});
    if (!result)
        co_return false; // nobody could read it
    StoryProgress& stories = *Hub<StoryProgress>();
    stories.KeepDramaResult(*result);
    stories.SetDramaResultUnlockDrama(_quest->Id, _start->WorldLayerId, result->GetDramaEventSets());
    KeepRewards(co_await Hub<QuestResults>()->SendQuestDramaResult(result, _quest->Id, _element->ElementSubId));
    co_yield ShowNewKeywords(result);
    co_return true;
}

void QuestSequence::KeepRewards(const List<Ref<ItemModel>>& items)
{
    std::ranges::copy_if(
        items, std::back_inserter(_rewards), [](const auto& item) { return item->Tag == EnumTagType::QuestClear; });
}

Routine QuestSequence::ShowNewKeywords(Ref<DramaResult> result)
{
    auto keywordIds = List<int64_t>::Empty();
    for (const auto& keyword : result->KeywordResults)
        keywordIds.push_back(keyword.KeywordId);
    if (keywordIds.empty())
        co_return;
    const auto scene = Master().Get<MstDramaSceneRecord>().Get(result->DramaSceneId);
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    co_yield QuestHooks::ShowNewKeywords(
        _start->WorldLayerId, FieldOf(scene, &MstDramaSceneRecord::ChapterId), keywordIds);
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
}

List<int64_t> QuestSequence::GetPartyCharaIds() const
{
    const auto party = Hub<ClientParties>()->CreateQuestClientPartyData(_quest, _element);
    return party ? party->GetCharaIds() : List<int64_t>::Empty();
}

// ---- dungeons

Reply<bool> QuestSequence::PlayDungeon()
{
    const auto start = MakeRef<DungeonStartData>();
    if (const auto run = std::exchange(_start->InterruptedExploringData, nullptr))
    {
        start->Restart = !run->CharaStatusDatas.empty(); // else it ended before the crew stood there
        _lotteryData = run->LotteryData;
        if (start->Restart) // what it holds of the player is older than a story on the way there
            Hub<PlayingQuest>()->ApplyDungeonExploringCache();
    }
    if (!_lotteryData)
        co_return false;
    start->QuestId = _quest->Id;
    start->WorldLayerId = _start->WorldLayerId;
    start->MapPlaceId = _start->MapPlaceId;
    start->DungeonId = _element->DungeonId;
    start->QuestElementSubId = _element->ElementSubId;
    start->DungeonDepth = _start->DungeonDepth;
    start->LotteryData = _lotteryData;
    start->PartyData = Hub<ClientParties>()->CreateQuestClientPartyData(_quest, _element);
    start->OnClickTransitionScene = {
        this, [this](const std::string& sceneName) { _start->ReturnSceneName = sceneName; }};

    const auto manager = DungeonManager::Instance();
    co_yield manager->StartDungeon(start);
    manager->Play();
    IsReady = true;
    while (!manager->IsFinished())
        co_yield Frame();
    if (manager->GetResultType() == DungeonExploringResultType::Lose)
        HintAtWeapons();
    co_return manager->GetResultType() == DungeonExploringResultType::Win;
}

// The home's menu points at the workshop until the first town has its answer.
void QuestSequence::HintAtWeapons() const
{
    const auto map = GetPlayableFirstMap();
    const auto layer = map ? Master().Get<MstWorldLayerRecord>().Get(map->WorldLayerId) : nullptr;
    if (layer && !Hub<StoryMaps>()->IsAchievedWorldLayer(layer->Id))
        AppPrefs::SetWeaponCustomBalloon(true);
}

// ---- fights

Reply<bool> QuestSequence::PlayBattle()
{
    const auto battles = GetQuestBattleSetRecords(_element, Master());
    if (battles.empty())
        co_return false;
    const auto setting = Hub<QuestBattles>()->CreateQuestBattleBasicData(
        _start->WorldLayerId, battles.front()->BattleId, _quest, _element);
    if (!setting->PartyData)
        co_return false;
    const auto manager = BattleManager::Instance();
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    co_yield manager->StartBattle(SceneName(), setting);
    IsReady = true;
    co_yield manager->PlayBattle();
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    co_yield manager->WaitForBattleFinished();
    const BattleResultData result = manager->GetResult();
    const bool isWon = result.BattleResultEnum == BattleConstants::BattleResultEnum::Win;
    if (isWon)
        Hub<QuestTotals>()->AddBattleTotalizingData(result.BattleTotalizingData);

    const List<Ref<EventItemData>> eventItems = Hub()->User().EventItems; // the answer replaces them, as does the next
    const List<Ref<StoryTourInfo>> storyTours = Hub()->User().StoryTourInfos;
    const auto rewards = co_await Hub<QuestResults>()->SendQuestBattleResult(
        _quest->Id, _element->ElementSubId, List<int64_t>::Empty(), result.BattleResultEnum);
    KeepRewards(rewards);
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    co_yield manager->Unload();
    ObjectPoolManager::Instance()->ReleaseRefAll();
    co_yield Hub<AssetUpkeep>()->RequestAndWaitUnloadUnusedAssets(false);
    co_yield StoryTourPointResult::Show(GetSceneObject(),
        {.ResultMode = StoryTourPointResult::ResultMode::WorldQuestBattle,
            .CurrentPartyData = setting->PartyData,
            .RewardList = rewards,
            .EventItemDataList = eventItems,
            .StoryTourInfoList = storyTours});
    AudioManager::StopAll();
    co_return isWon;
}

// ---- what is given, and how a town ends

Reply<bool> QuestSequence::PlayTreasure()
{
    const auto [result, items] =
        co_await Hub<QuestResults>()->SendQuestRewardResult(_quest->Id, _element->ElementSubId);
    if (result != QuestEntry::CheckResult::Playable)
        co_return false;
    if (NowLoading::Instance()->IsShow())
        co_yield NowLoading::Instance()->HideAndWaitFinish();
    co_yield ResultItemGet::ShowGiven(items, ResultItemGet::DispMode::TreasureBox, "");
    co_return true;
}

Reply<bool> QuestSequence::PlayEnding()
{
    const WorldLayerResultData data = MakeEnding();
    if (data.CurrentRoute == MstDestinyRouteTypeFlags::Invalid) // nobody could read the Question on the way
    {
        UIUtil::SetDisplay(_place, true);
        co_yield NowLoading::Instance()->HideAndWaitFinish();
        co_yield DialogManager::OpenNotice(_noAnswerTitle, _noAnswerMessage);
        co_return false;
    }
    NowLoading::Instance()->Show();
    co_yield WorldLayerResultSequence::LoadScene();
    const auto ending = WorldLayerResultSequence::Instance();
    if (!ending)
        co_return false;
    ending->StartResult(data);
    co_return co_await ending->WaitFinish();
}

WorldLayerResultData QuestSequence::MakeEnding() const
{
    const int64_t layer = _start->WorldLayerId;
    const auto route = Hub<Destinies>()->GetTemporarySelectedRoute(layer);
    const auto keyCharas = Destinies::GetWorldLayerKeyCharacterList(layer);
    const auto isRead = [&](int64_t charaId)
    { return Hub<StoryProgress>()->CheckKeyCharaDramaReadComplete(_quest->QuestDifficultyType, layer, charaId); };
    return {.WorldLayerId = layer,
        .QuestId = _quest->Id,
        .QuestElementSubId = _element->ElementSubId,
        .DramaSceneId = Destinies::GetSelectedRouteDramaSceneId(_quest->Id, route),
        .GetStyleId = Destinies::GetSelectedRouteNpcStyleId(layer, route),
        .PartyCharaIds = GetPartyCharaIds(),
        .RouteCompleted = Hub<Destinies>()->CheckWorldLayerDestinyRouteComplete(layer, route),
        .CurrentRoute = route,
        .KeyCharaDramaCompleted = std::ranges::all_of(keyCharas, isRead),
        .AllDestinyWordEvolution = Hub<Belongings>()->AreDestinyWordsWhole(layer),
        .KeyCharaIds = keyCharas};
}

// ---- the way back

StaticScene QuestSequence::GetReturnScene(bool isCleared) const
{
    const auto chosen = Parse<StaticScene>(_start ? _start->ReturnSceneName : "").value_or(StaticScene::Home);
    const auto opened = isCleared
        ? StoryMaps::GetNewOpenMap(_mapsBefore, Hub()->User().Maps, _start->MapPlaceId, _quest->QuestDifficultyType)
        : List<Ref<const MstMapRecord>>();
    if (opened.empty())
        return chosen;
    const auto layer = Master().Get<MstWorldLayerRecord>().Get(_start->WorldLayerId);
    if (layer && !layer->TutorialFlag)
        AppPrefs::SetWorldQuestInfoBalloon(true);
    AppPrefs::SetLastSelectMapId(opened.front()->Id);
    return StaticScene::Home;
}

Routine QuestSequence::Return(bool isCleared)
{
    Way way = GetReturnScene(isCleared);
    if (isCleared)
    {
        if (way.Scene == StaticScene::WorldMap && IsWorldMapQuest(_quest, Master()))
        {
            way = WorldMapEntry{.ClearQuestId = _quest->Id, .Rewards = _rewards};
            Hub<TemporaryData>()->ClientTemporaryData.ForceOpenQuestId = 0;
        }
        if (way.Scene == StaticScene::DungeonSelectMap)
            TutorialManager::Instance()->ReserveTemporaryTutorial(MstTutorialSceneTypeEnum::QuestClear, _quest->Id);
        AppPrefs::SetWeaponCustomBalloon(false);
    }
    AudioManager::StopAll();
    if (!NowLoading::Instance()->IsShow())
        co_yield NowLoading::Instance()->ShowAndWaitFinish();
    Screen::GoTo(std::move(way));
    IsFinished = true;
}

} // namespace App
