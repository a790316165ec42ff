/*
 * Runs the result scene after a rescue, either for a cleared floor or for a defeat. StartResult
 * prepares the panels and starts PlayResult, which goes through title, first clear rewards, items,
 * score, new spirits, ranking and friend offer, each awaited before the next. StartGameOver shows
 * the defeat panel instead. Both ways end by setting _isFinished, and WaitFinish is how a caller
 * waits for the end of the scene's work.
 */
#include "rescue/result/RescueResultSequence.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/event/MstRescueRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/user/ItemSubParams.hpp"
#include "dialogs/TapScreen.hpp"
#include "draws/GachaManager.hpp"
#include "kit/events/EventResultGameOver.hpp"
#include "kit/rewards/ResultItemGet.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/rescue.hpp"
#include "rescue/result/RescueResultScore.hpp"
#include "results/QuestResultInfo.hpp"
#include "results/ResultScene.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RescueResultSequence)

namespace
{

bool IsNewSpirit(const Ref<ItemModel>& item) { return item->ItemType == MstItemTypeEnum::Spirit && IsNew(item); }

} // namespace

Routine RescueResultSequence::LoadScene() { return ResultScene::Load(SceneDefine::StaticScene::RescueResult); }

Routine RescueResultSequence::UnloadScene(std::string activeSceneName)
{
    return ResultScene::Unload(SceneDefine::StaticScene::RescueResult, std::move(activeSceneName));
}

void RescueResultSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _uiRoot, _nullWindow, _resultInfo, _resultScore, _gameOver, _tapScreen, _npcGreeting));
    // Bound as optional, so _mainCamera can be null and is tested before use.
    fields.BindOptional(NAMED(_mainCamera));
}

void RescueResultSequence::OnSingletonAwake()
{
    for (Component* part : std::initializer_list<Component*>{_tapScreen, _resultScore, _gameOver})
        UIUtil::SetDisplay(part, false);
}

Routine RescueResultSequence::WaitFinish()
{
    while (!IsFinish())
        co_yield Frame();
}

// ---- after a floor

void RescueResultSequence::StartResult(Ref<RescueResultData> resultData)
{
    if (!resultData)
        return;
    UIUtil::SetDisplay(_root, true);
    SetupResultInfo(*resultData);
    UIUtil::SetDisplay(_resultScore, true);
    // Setup comes before the title and the items are played, so the portrait can load meanwhile;
    // PlayScore waits for whatever is left of it.
    _resultScore->Setup(*resultData);
    // The routine takes over the reference, which keeps the result alive until the last step has
    // read it.
    Run(PlayResult(std::move(resultData)));
}

void RescueResultSequence::SetupResultInfo(const RescueResultData& result)
{
    const MasterdataAccessor& master = Master();
    const auto quest = MakeRef<QuestResultData>();
    // The info panel takes a quest result, so the rescue is dressed up as one with a single
    // dungeon element that holds its treasures and gold.
    quest->ElementResults = {{QuestElementResultDungeonData{
        .DungeonResult = MakeRef<DungeonResultData>(DungeonResultData{
            .Treasures = result.GetDungeonRewardItemList(), .FreeGold = result.GetDungeonRewardGold()})}}};
    _resultInfo->SetSetting({.UIRoot = _uiRoot,
        .QuestResult = quest,
        .EventType = MstEventTypeEnum::Rescue,
        .PlaceName = GetLayerAndFloorName(
            GetLayerFloorRecord(master.Get<MstRescueLayerFloorRecord>(), result.ClearLayerId, result.ClearFloorId),
            master)});
}

Routine RescueResultSequence::PlayResult(Ref<RescueResultData> result)
{
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_DungeonResult);
    co_yield _resultInfo->StartTitle();
    const auto rewards = result->GetItemList(EnumTagType::RescueFloorFirstClearReward);
    if (!rewards.empty())
        co_yield ResultItemGet::Show(
            ResultItemGet::GetPriorityList(rewards, false), // floor and layer may give the same
            ResultItemGet::DispMode::Normal, Message::Get(MstMessageTypeEnum::FirstClearReward));
    co_yield _resultInfo->StartItem();
    co_yield PlayScore();
    // Gets the first clear rewards alone, so a spirit among the ordinary dungeon items isn't
    // presented here.
    co_yield PlayNewSpirits(rewards);
    // The ranking is played only if it is permitted for this player's rescue and this result has
    // improved the best place.
    if (FieldOf(result->Info, &RescueInfo::RankingPermitted) && result->IsUpdateBestRanking)
        co_yield _resultScore->PlayRanking();
    co_yield PlayFriendOffer(result);
    _isFinished = true;
}

Routine RescueResultSequence::PlayScore()
{
    // The portrait is still loading until IsReady says otherwise, and the panel would come in
    // without it.
    while (!_resultScore->IsReady())
        co_yield Frame();
    co_yield _resultScore->PlayScore();
    UIUtil::SetDisplay(_tapScreen, true);
    _tapScreen->Show();
    co_yield _tapScreen->WaitForTap();
    _tapScreen->Dismiss(false);
}

Routine RescueResultSequence::PlayNewSpirits(List<Ref<ItemModel>> rewards)
{
    // Spirits that are not new and items of other types drop out; if nothing is left, the
    // presentation isn't opened.
    std::erase_if(rewards, [](const auto& item) { return !IsNewSpirit(item); });
    if (rewards.empty())
        co_return;
    // Switches the camera and both roots together, so that this scene can make way for the spirit
    // presentation and come back as a whole.
    const auto setDisplay = [this](bool isShown)
    {
        if (_mainCamera)
            _mainCamera->SetEnabled(isShown);
        UIUtil::SetDisplay(_uiRoot, isShown);
        UIUtil::SetDisplay(_root, isShown);
    };
    GachaManager::OpenSetting setting;
    setting.DisplayType = MstGachaDisplayTypeEnum::Spirit;
    setting.ItemModels = rewards;
    setting.AutoResumeHomeBgm = false;
    co_yield GachaManager::Open(setting, {this, setDisplay});
}

Routine RescueResultSequence::PlayFriendOffer(Ref<RescueResultData> result)
{
    const auto offer = CreateFriendOffer(*result, _npcGreeting);
    const auto isFriend = [&offer](const auto& person)
    { return std::ranges::find(offer.FriendIds, person->FriendId) != offer.FriendIds.end(); };
    // One person who isn't a friend yet is enough for the offer, and the friends are then listed
    // too. With nobody in the list all_of is true, so no offer is made.
    if (!std::ranges::all_of(offer.FriendDatas, isFriend))
        co_yield PlayerHooks::OfferFriends(_nullWindow, offer);
}

// ---- after a defeat

void RescueResultSequence::StartGameOver()
{
    UIUtil::SetDisplay(_root, true);
    UIUtil::SetDisplay(_resultInfo, false);
    UIUtil::SetDisplay(_gameOver, true);
    Run(PlayGameOver());
}

Routine RescueResultSequence::PlayGameOver()
{
    // Assigned before the panel comes in, so the handler is there by the time its buttons can be
    // tapped. OnClickTransitionButton therefore has to be set before StartGameOver.
    _gameOver->OnClick = OnClickTransitionButton;
    co_yield _gameOver->StartIn(MstEventTypeEnum::Rescue);
    _isFinished = true;
}

} // namespace App
