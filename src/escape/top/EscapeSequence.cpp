/*
 * Runs the event's top scene: Open checks that the event is on and unlocked, prepares the canvas
 * and plays what comes before it, then the canvas's callbacks choose the way on. Enter asks the
 * server for a run and starts the dungeon only when it gets one; the other callbacks lead to
 * another scene. All of them rely on the _escapeRecord that Open stores first.
 */
#include "escape/top/EscapeSequence.hpp"

#include "assets/AssetManager.hpp"
#include "audio/AudioManager.hpp"
#include "core/SequenceManager.hpp"
#include "data/queries/event/MstCommonEventRecordExtensions.hpp"
#include "data/queries/event/MstEscapeRecordExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "dungeon/DungeonManager.hpp"
#include "events/OpeningStory.hpp"
#include "hub/event/EscapeEvents.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "kit/coast/WorldMapEntry.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "menus/home/HomeVisit.hpp"
#include "menus/MissionEntry.hpp"
#include "menus/StoryTourEntry.hpp"
#include "net/api/ResCode.hpp"
#include "shop/ShopManager.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(EscapeSequence)

using StaticScene = SceneDefine::StaticScene;

void EscapeSequence::WhenCreated()
{
    _escapeCanvas->IsParentIdle = {this, &EscapeSequence::IsIdle};
    _escapeCanvas->OnClose = {this, [this] { Leave(StaticScene::Home); }};
    // Entering takes several frames and waits for the server, so it is started as a routine
    // through Do, while the ways out are plain calls.
    _escapeCanvas->OnEnterQuest = {
        this, [this](int64_t dungeonId) { Do({this, [this, dungeonId] { return Enter(dungeonId); }}); }};
    _escapeCanvas->OnTransMission = {this, [this] { Leave(MissionEntry{.ReturnScene = StaticScene::Escape}); }};
    _escapeCanvas->OnTransTradeShop = {this, &EscapeSequence::GotoShop};
    _escapeCanvas->OnTransCommonMenu = {this, &EscapeSequence::Leave};
    _escapeCanvas->OnCallbackBanner = {this, &EscapeSequence::GotoEventPlace};
}

Routine EscapeSequence::Open()
{
    _escapeRecord = GetOpenEscapeRecord();
    const auto lock = Hub<FunctionLocks>()->IsFunctionLock(MstEventTypeEnum::Escape);
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Escape_TOP);
    // Without an open record there is nothing to show, and the player is sent home silently; the
    // lock's message is told only when the event is on but locked.
    if (!_escapeRecord || lock)
    {
        if (_escapeRecord)
            SimpleInformation::Tell(lock.Message);
        Leave(StaticScene::Home);
        co_return;
    }
    co_yield HomeVisit::CheckReloginAndWait();
    // This check is about this very event's window, apart from the general one above, and so needs
    // the record's id.
    if (Hub<EventWindows>()->IsEventNeedRelogin(MstEventTypeEnum::Escape, _escapeRecord->Id))
        co_yield HomeVisit::LoginAgain();
    _escapeCanvas->Initialize(_escapeRecord);
    // The canvas is polled once a frame, so neither the story nor the hiding of the loading screen
    // comes before it is ready.
    while (!_escapeCanvas->IsReady())
        co_yield Frame{};

    co_yield PlayOpeningStory(_escapeRecord->DramaSceneId, _root2D);
    // The story may have left other music playing. The cue is started again only then, so that it
    // doesn't jump back to its beginning.
    if (!AudioManager::IsSamePlayBgm(BgmMap::GetId(BgmMap::BundleCue::Bgm_Escape_TOP)))
        AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Escape_TOP);
    NowLoading::Instance()->Hide();
    co_yield TutorialManager::ShowImageIfNeeded(
        MstTutorialSceneTypeEnum::Escape, MstTutorialTypeEnum::EscapeIntroduction);
    _escapeCanvas->PlayIn();
    co_yield ShowAllClear();
    co_yield NowLoading::Instance()->WaitFinish();
}

Routine EscapeSequence::ShowAllClear()
{
    const auto ended = AppPrefs::GetAllClearEscapeQuest(_escapeRecord->Id);
    if (std::ranges::find(ended, _escapeRecord->Id) == ended.end())
        co_return;
    // The mark is deleted after the pages, so if the routine is cut short while they are up, they
    // come again on the next visit.
    co_yield TutorialManager::ShowPages("2D/Event/Escape/Prefab/AllClearSprite");
    AppPrefs::DeleteAllClearEscapeQuest(_escapeRecord->Id);
}

// ---- into a cave

Routine EscapeSequence::Enter(int64_t dungeonId)
{
    co_yield HomeVisit::CheckReloginAndWait();
    _escapeCanvas->PlayOut();
    // The loading screen covers the scene before the old run and its counters are cleared and the
    // request goes out.
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    Hub<PlayingQuest>()->ClearDungeonExploring();
    Hub<QuestTotals>()->InitQuestMissionCounter();
    Hub<QuestTotals>()->ClearQuestTotalizingData();
    const auto entry = co_await Hub<EscapeEvents>()->SendEscapeEntryBase(_escapeRecord->Id, dungeonId);
    const auto& response = std::get<0>(entry);
    // The run is null both when the request fails and when a successful answer carries no
    // exploring data; either way no dungeon is started.
    const Ref<DungeonExploringData> run = IsSuccess(response) ? response->DungeonExploring : nullptr;
    if (!run)
    {
        // The canvas comes back and the loading screen is gone before the dialog opens, so the
        // player reads it over a usable screen.
        _escapeCanvas->PlayIn();
        co_yield NowLoading::Instance()->HideAndWaitFinish();
        co_yield DialogManager::TellFailure(response);
        co_return;
    }
    Hub<PlayingQuest>()->BeginDungeonExploring(run);
    const auto start = MakeRef<DungeonStartData>();
    start->SystemMode = DungeonDefine::SystemMode::Escape;
    start->EventId = _escapeRecord->Id;
    start->DungeonId = dungeonId;
    start->PartyData = Hub<ClientParties>()->GetClientPartyData();
    start->LotteryData = run->LotteryData;
    const auto dungeons = DungeonManager::Instance();
    co_yield dungeons->StartDungeon(start);
    // The 2D root is hidden only once the dungeon has been started, just before it plays. The
    // scene is unloaded last, as this routine belongs to it.
    UIUtil::SetDisplay(_root2D, false);
    dungeons->Play();
    co_yield SequenceManager::Instance()->UnloadAsync(SceneDefine::GetName(StaticScene::Escape));
}

// ---- and away

void EscapeSequence::Leave(Way way)
{
    _escapeCanvas->PlayOut();
    Screen::GoTo(std::move(way));
}

void EscapeSequence::GotoShop()
{
    ShopManager::GotoShop(
        {.DefaultExchangeId = _escapeRecord->ShopId, .BackScene = SceneDefine::GetName(StaticScene::Escape)});
}

void EscapeSequence::GotoEventPlace()
{
    // A story tour found here goes before the map, which otherwise opens at the event's own place.
    if (GetAcquiredPointStoryTourRecord())
        return Leave(StoryTourEntry{.ReturnScene = StaticScene::Escape});
    Leave(WorldMapEntry{.ForceOpenEventPlaceId = _escapeRecord->WorldMapEventPlaceId});
}

} // namespace App
