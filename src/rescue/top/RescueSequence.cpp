/*
 * Runs the rescue event's top screen: checks that the event is open, asks the server for news, and
 * hands it to _floorSelect, whose callbacks start the routines here. Start, Retire and Refresh all
 * end in ShowFloors, which sets the floor screen up anew. _rescuer passes from ConfirmRescue to
 * ShowFloors and is used up there, while _appeals is asked for once in Start and kept. Enter
 * leaves the screen for the dungeon and unloads this scene.
 */
#include "rescue/top/RescueSequence.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/event/MstRescueRecordExtensions.hpp"
#include "data/queries/shop/MstShopExchangeRecordExtensions.hpp"
#include "data/rules/common/ResCodes.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dungeon/DungeonManager.hpp"
#include "events/OpeningStory.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/party/PartyStore.hpp"
#include "kit/coast/WorldMapEntry.hpp"
#include "menus/home/HomeVisit.hpp"
#include "menus/MissionEntry.hpp"
#include "menus/StoryTourEntry.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/shop.hpp"
#include "shop/ShopManager.hpp"

namespace App
{

HOVRA_COMPONENT(RescueSequence)

// ---- arriving

void RescueSequence::WhenStarted()
{
    // The callbacks must be in place before Start sets the floor screen up. Those that talk to the
    // server go through Do; the others just change the screen.
    _floorSelect->IsParentIdle = {this, &RescueSequence::IsIdle};
    _floorSelect->OnClose = {Always, [] { Screen::GoTo(Scene::Home); }};
    _floorSelect->OnTransCommonMenu = &Screen::GoTo;
    _floorSelect->OnTransMission = {Always, [] { Screen::GoTo(MissionEntry{.ReturnScene = Scene::Rescue}); }};
    _floorSelect->OnTransTradeShop = {this, &RescueSequence::GoToShop};
    _floorSelect->OnTransStory = {this, &RescueSequence::GoToStory};
    _floorSelect->OnEntry = {this, [this](int64_t layerId, int64_t floorIdx)
        { Do({this, [this, layerId, floorIdx] { return Enter(layerId, floorIdx); }}); }};
    _floorSelect->OnRetire = {this, [this] { Do({this, &RescueSequence::Retire}); }};
    _floorSelect->OnRefresh = {this, [this] { Do({this, &RescueSequence::Refresh}); }};
    _floorSelect->OnHistory = {this, [this] { Do({this, &RescueSequence::ShowHistory}); }};
    Do({this, &RescueSequence::Start});
}

// The order matters: first whether the event can be played, then whether the player has to log in
// again, and only then _rescue is set, which the routines below rely on. Whoever has come is asked
// for before the floors are shown, so that the first Setup can tell it.
Routine RescueSequence::Start()
{
    const auto rescue = Master().Get<MstRescueRecord>().Get(RescueEvents::GetCurrentRescueEventId());
    const auto lock = Hub<FunctionLocks>()->IsFunctionLock(MstLockFunctionEnum::PlayRescueEvent);
    const bool isPlayable = IsPlayable(rescue);
    // Neither routine ever ends, so the code below is reached only with a rescue that can be
    // played. An event that is over is told before a lock.
    if (!isPlayable || lock)
        co_yield isPlayable ? TellClosed("", lock.Message) : TellOver();
    if (Hub<EventWindows>()->IsEventNeedRelogin(MstEventTypeEnum::Rescue, rescue->Id))
    {
        // The loading view is hidden first, as the player may have to act on what comes now.
        NowLoading::Instance()->Hide();
        co_yield HomeVisit::LoginAgain();
    }
    _rescue = rescue;
    co_yield ConfirmRescue();
    co_yield AskForCalls();
    co_yield PlayOpeningStory(_rescue->FirstDramaScene, _root2D);
    AudioManager::PlayBgm(_rescue->BgmId);
    co_yield ShowFloors();
}

Routine RescueSequence::TellClosed(std::string title, std::string reason)
{
    NowLoading::Instance()->Hide();
    co_yield DialogManager::OpenNotice(title, reason);
    Screen::GoTo(Scene::Home);
    // Holding the caller here keeps it from going on with an event that is closed while the change
    // to Home is under way.
    for (;;) // nothing else leads anywhere any more
        co_yield Frame();
}

Routine RescueSequence::TellOver()
{
    return TellClosed(Message::Get(MstMessageTypeEnum::EventFinished), Message::Get(MstMessageTypeEnum::ReturnHome));
}

Routine RescueSequence::AskForCalls()
{
    // Made just for this question, after ConfirmRescue, so that it works from the data as it is
    // now.
    const RescueProgress progress(_rescue->Id);
    _appeals = co_await Hub<RescueEvents>()->SendRescueRequestAppeal(
        _rescue->Id, progress.OpenLayerId(), progress.GetCallingFloor());
}

Routine RescueSequence::ShowFloors()
{
    // Checked again each time, since the event can end while the player waits or reads the story.
    if (!IsPlayable(_rescue))
        co_yield TellOver();
    // Emptying _rescuer here means that an arrival is told once; a later Setup gets none unless
    // ConfirmRescue finds somebody.
    co_yield _floorSelect->Setup(
        {.RescueRecord = _rescue, .RescuerData = std::exchange(_rescuer, nullptr), .AppealUsers = _appeals});
}

// ---- down to a floor

Routine RescueSequence::Enter(int64_t layerId, int64_t floorIdx)
{
    co_yield HomeVisit::CheckReloginAndWait();
    const auto rescues = Hub<RescueEvents>();
    const auto floor = GetLayerFloorRecord(Master().Get<MstRescueLayerFloorRecord>(), layerId, floorIdx);
    const auto crew = rescues->CreateChallengeParty(); // none: a new way down, with the player's current party
    const int32_t partyNo =
        crew ? rescues->GetRescueChallengeInfo()->PartyCharaDatas.front()->PartyNo : PartyStore::GetCurrentPartyNo();
    const auto start = MakeRef<DungeonStartData>();
    start->SystemMode = DungeonDefine::SystemMode::Rescue;
    start->DungeonId = floor->DungeonId;
    start->EventId = _rescue->Id;
    start->RescueLayer = layerId;
    start->RescueFloor = floorIdx;
    start->PartyData = crew ? crew : Hub<ClientParties>()->GetClientPartyData();
    // These two are read before the entry is sent, so they describe the challenge as it was up to
    // now.
    start->IsNeedHpInitialized = rescues->IsNeedHpInitialized();
    start->IsInheritParty = !rescues->IsRescueFirstOrResetFirst();

    // The last argument is true for a new way down, that is when there is no crew yet.
    const auto [lotteryData, resCode] = co_await rescues->SendRescueEntry(partyNo, layerId, floorIdx, !crew);
    co_yield DialogManager::TellFailure(resCode);
    // Without lottery data nothing has been started or hidden, so the player is still on the floor
    // screen.
    if (!lotteryData)
        co_return;
    start->LotteryData = lotteryData;
    co_yield DungeonManager::Instance()->StartDungeon(start);
    // The 2D root goes only after the dungeon has been prepared, and the scene is unloaded last,
    // when nothing here is needed any more.
    UIUtil::SetDisplay(_root2D, false);
    DungeonManager::Instance()->Play();
    SequenceManager::Instance()->Unload(SceneDefine::GetName(Scene::Rescue)); // the run leads back
}

// ---- up again, and waiting for somebody

Routine RescueSequence::Retire()
{
    const auto answer = co_await Hub<RescueEvents>()->SendRescueReset();
    // Somebody may have come just before the player gave up. The server then answers with this
    // code, which isn't treated as a failure: the rescuer is fetched and shown instead.
    const bool isRescued = CodeOf(answer) == ResCodeAlreadyRescued;
    if (!IsSuccess(answer) && !isRescued)
    {
        co_yield DialogManager::TellFailure(answer);
        // On any other failure the request stays open and can be given up again.
        co_return;
    }
    if (isRescued)
        co_yield ConfirmRescue();
    co_yield _floorSelect->WaitRequestingClose();
    co_yield ShowFloors();
}

// Overwrites _rescuer with each answer; null means that nobody has come.
Routine RescueSequence::ConfirmRescue() { _rescuer = co_await Hub<RescueEvents>()->SendRescueConfirm(); }

Routine RescueSequence::Refresh()
{
    co_yield ConfirmRescue();
    if (!_rescuer)
    {
        // Starts the pause anew, so the next look has to wait again.
        _floorSelect->KeepRequesting();
        co_return;
    }
    // The waiting view has to be gone before the floors are set up with the rescuer.
    co_yield _floorSelect->WaitRequestingClose();
    co_yield ShowFloors();
}

Routine RescueSequence::ShowHistory()
{
    const auto history = co_await Hub<RescueEvents>()->SendRescueHistory();
    co_yield _floorSelect->ShowHistory(history);
}

// ---- to other screens

void RescueSequence::GoToShop()
{
    ShopManager::GotoShop({.DefaultExchangeId = GetExchangeId(
                               Master().Get<MstShopExchangeRecord>(), MstEventTypeEnum::Rescue, _rescue->Id),
        .BackScene = SceneDefine::GetName(Scene::Rescue)});
}

void RescueSequence::GoToStory(Scene scene, int64_t eventPlaceId)
{
    // Only StoryTour has an entry of its own; any other scene leads to the world map, opened at
    // the given place.
    if (scene == Scene::StoryTour)
        return Screen::GoTo(StoryTourEntry{.ReturnScene = Scene::Rescue});
    Screen::GoTo(WorldMapEntry{.ForceOpenEventPlaceId = eventPlaceId});
}

} // namespace App
