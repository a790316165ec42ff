/*
 * Runs the tour's top screen from arrival to departure. WhenStarted wires the buttons and begins
 * Start, which finds the open tour, handles relogin and the opening story, waits for the asset
 * folders, and has ShowScreen build the view. After that the story, reward, gacha, help and point
 * banner taps pass through Opens and Open, which check the reward period before and after the way
 * taken. _tour is the shared state: it is empty until ShowScreen sets it, and those ways read it.
 */
#include "tour/StoryTourTopSequence.hpp"

#include "assets/AssetManager.hpp"
#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "events/OpeningStory.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "hub/event/StoryTours.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "kit/coast/WorldMapEntry.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "menus/home/HomeVisit.hpp"
#include "menus/StoryTourEntry.hpp"
#include "records/master/message_ids.hpp"
#include "shop/ShopManager.hpp"
#include "storage/AppPrefs.hpp"
#include "tour/StoryTourPointRewardDialogContent.hpp"

namespace App
{

HOVRA_COMPONENT(StoryTourTopSequence)

using StaticScene = SceneDefine::StaticScene;

namespace
{

StaticScene GetScene(TransitionTarget target)
{
    // The last case is meant for MainStory. EventLayer would land there too, but Follow sends it
    // to ShowStories instead.
    return target == TransitionTarget::Rescue     ? StaticScene::Rescue
        : target == TransitionTarget::Escape      ? StaticScene::Escape
        : target == TransitionTarget::WallDefense ? StaticScene::WallDefense
                                                  : StaticScene::DungeonSelectMap;
}

} // namespace

void StoryTourTopSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root2D, _background, _storyTourCanvas, _eventCmnFooter, _commonMainApInfo, _commonMenu,
        _buttonBack, _buttonEventStory, _buttonMission, _buttonGacha));
}

void StoryTourTopSequence::WhenStarted()
{
    // Back goes straight to OnTapBack and not through Opens, so it needs neither an open tour nor
    // _tour.
    UIUtil::AddListener(_buttonBack, {this, &StoryTourTopSequence::OnTapBack});
    UIUtil::AddListener(_buttonEventStory, Opens({this, &StoryTourTopSequence::ShowStories}));
    UIUtil::AddListener(_buttonMission, Opens({this, &StoryTourTopSequence::ShowRewards}));
    UIUtil::AddListener(_buttonGacha, Opens({this, [] { return Leave(StaticScene::EventGacha); }}));
    _commonMainApInfo->OnTapChargeButton = {this, [this] { Do(&ShopManager::ShowMainApRecoverDialog); }};
    _commonMenu->Initialize({.OpenCommonMenu = {this, [this]
                                 {
                                     if (IsIdle())
                                         _commonMenu->Show();
                                 }}});
    Do({this, &StoryTourTopSequence::Start});
}

void StoryTourTopSequence::EachFrame()
{
    Screen::EachFrame();
    // ShowScreen sets _tour only after it has initialized _commonMainApInfo, so this check also
    // keeps UpdateAp from running too early.
    if (_tour)
        _commonMainApInfo->UpdateAp();
}

void StoryTourTopSequence::OnTapBack()
{
    if (IsIdle())
        GoTo(_backScene);
}

// ---- the arrival

Routine StoryTourTopSequence::Start()
{
    // Read before anything else, because the early exit for a closed tour already needs it.
    _backScene = WhatWasTold<StoryTourEntry>().ReturnScene;
    co_yield AssetUpkeep::CheckHovraAutoUnload();
    const auto tour = StoryTours::GetOpenStoryTour();
    if (!tour)
    {
        co_yield LeaveClosed(_backScene);
        co_return;
    }
    AppTimeUtil::EnableCheckRelogin = true;
    co_yield HomeVisit::CheckReloginAndWait();
    co_yield PlayOpeningStory(tour->FirstDramaScene, _root2D);
    if (Hub<EventWindows>()->IsEventNeedRelogin(MstEventTypeEnum::StoryTour, tour->Id))
        co_yield HomeVisit::LoginAgain();

    const Answer<StoryTourAssetFolderPathList> folders;
    Hub<StoryTours>()->GetStoryTourAssetFolderPath(tour->Id, folders);
    // The answer is filled in later, so its event id is the sign that the paths have arrived and
    // belong to this tour.
    while (folders->StoryTourEventId != tour->Id)
        co_yield Frame();
    co_yield ShowScreen(tour, StoryTourAssetPathGetter(*folders));
    if (AppPrefs::GetStoryTourHelpShownEventId() == tour->Id)
        co_return;
    // Only the latest tour id is remembered: after tour 7, tour 8 shows its help once and replaces
    // the 7. It is saved before the pages open, so leaving halfway doesn't bring them up again.
    AppPrefs::SetStoryTourHelpShownEventId(tour->Id);
    AppPrefs::Save();
    co_yield TutorialManager::ShowPages(_helpPath);
}

// Both parameters are taken by value, because the routine goes on over many frames and needs its
// own copies.
Routine StoryTourTopSequence::ShowScreen(Ref<const MstStoryTourRecord> tour, StoryTourAssetPathGetter pictures)
{
    _background->Show(pictures.GetBackgroundPrefabPath());
    _helpPath = pictures.GetTutorialPrefabPath();
    // A tapped banner builds a guarded callback with Opens and calls it at once, since the target
    // is known only at the tap.
    _storyTourCanvas->Initialize(tour, pictures,
        {this, [this](TransitionTarget target) { Opens({this, [this, target] { return Follow(target); }})(); }});
    _eventCmnFooter->Setup({.EventType = MstEventTypeEnum::StoryTour,
        .EventId = tour->Id,
        .OnClickHelpCallback = Opens({this, [this] { return TutorialManager::ShowPages(_helpPath); }})});
    _commonMainApInfo->Initialize();
    _tour = tour;
    // The loading cover goes away last, after the background and the other assets are ready, so
    // the player doesn't see the screen half filled.
    while (!_background->IsReady())
        co_yield Frame();
    co_yield AssetManager::Instance()->WaitForLoading();
    AudioManager::StopAll();
    AudioManager::PlayBgm(tour->BgmId);
    co_yield NowLoading::Instance()->HideAndWaitFinish();
}

// ---- ways on

Callback<void()> StoryTourTopSequence::Opens(const Callback<Routine()>& way)
{
    // Wraps a way so that a tap runs it through Open. The way is captured by value, as the button
    // keeps the callback after this call returns.
    return {this, [this, way] { Do({this, [this, way] { return Open(way); }}); }};
}

Routine StoryTourTopSequence::Open(Callback<Routine()> way)
{
    // Goes by RewardEnd, not End. With End on day 10 and RewardEnd on day 14, the buttons still
    // work on day 12, though Follow then refuses to lead to more points.
    const auto isOpen = [this] { return AppTimeUtil::IsWithinPeriod(_tour->Start, _tour->RewardEnd); };
    if (isOpen())
        co_yield way();
    // Asked again because a way such as the reward dialog can stay open past the end. If the tour
    // is still open, Refresh picks up points and rewards that the way has changed.
    if (isOpen())
        _storyTourCanvas->Refresh();
    else
        co_yield LeaveClosed(StaticScene::Home);
}

Routine StoryTourTopSequence::LeaveClosed(StaticScene scene)
{
    SimpleInformation::Tell(MstMessageTypeEnum::EventFinished);
    // Gives the notice its full display time before the scene changes.
    co_yield Seconds{SimpleInformation::DefaultDispTime};
    GoTo(scene);
}

Routine StoryTourTopSequence::Leave(Way way)
{
    // This is a plain function, not a coroutine: the scene change is requested during the call,
    // and the empty Routine only satisfies Open, which expects something to wait for.
    GoTo(std::move(way));
    return {};
}

Routine StoryTourTopSequence::ShowStories()
{
    if (const auto lock = Hub<FunctionLocks>()->IsFunctionLock(MstLockFunctionEnum::PlayWorldQuest))
    {
        SimpleInformation::Tell(lock.Message);
        return {};
    }
    return Leave(WorldMapEntry{.ForceOpenEventPlaceId = _tour->WorldMapEventPlaceId});
}

Routine StoryTourTopSequence::Follow(TransitionTarget target)
{
    const bool isOver = !AppTimeUtil::IsWithinPeriod(_tour->Start, _tour->End);
    // The end of the point period goes before a target's own reason, since it holds for all
    // banners alike.
    const std::string notice =
        isOver ? Message::Get(MstMessageTypeEnum::StoryTourPointGetPeriodEnd) : GetClosedMessage(target);
    if (!notice.empty())
    {
        SimpleInformation::Tell(notice);
        return {};
    }
    return target == TransitionTarget::EventLayer ? ShowStories() : Leave(GetScene(target));
}

Routine StoryTourTopSequence::ShowRewards()
{
    const int64_t questId = co_await StoryTourPointRewardDialogContent::Show(_tour);
    // 0 means there is no quest to go to, and the player stays on this screen, which Open then
    // refreshes.
    if (questId > 0)
        GoTo(WorldMapEntry{.ForceOpenQuestId = questId});
}

} // namespace App
