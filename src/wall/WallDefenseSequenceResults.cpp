/*
 * Plays what the model holds as news for the wall defence screen: calls for help, victories and
 * wave ends, then the points gained and the report on weak foes. WaitForHelpNotifications leads
 * that path: it splits and sorts the news, hands each piece to ShowNotification, and empties the
 * model's lists once they are shown. The cut-ins share _isSkipCutIn, so one press passes over the
 * rest of a batch, while wave end data and MVP styles are still collected. The invasion cut-in and
 * the ranking ribbon are separate routines that hide the overlay canvas while they play.
 */
#include "dialogs/NowLoading.hpp"
#include "hub/event/StoryTours.hpp"
#include "kit/events/EventCmnResultRanking.hpp"
#include "kit/events/StoryTourPointResult.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/web.hpp"
#include "sns/SnsManager.hpp"
#include "storage/AppPrefs.hpp"
#include "wall/fight/WallDefenseTargetList.hpp"
#include "wall/show/WallDefenseCutinRelief.hpp"
#include "wall/show/WallDefenseCutinWin.hpp"
#include "wall/show/WallDefenseEliminationReport.hpp"
#include "wall/show/WallDefenseInvasionCutin.hpp"
#include "wall/show/WallDefenseMissionProgress.hpp"
#include "wall/WallDefenseSequence.hpp"

#include <algorithm>

namespace App
{

using enum WalldefenseHelpNotificationType;

namespace
{

bool IsApostle(const WalldefenseHelpNotification& news) { return news.EnemyType == MstWdEnemyTypeEnum::Apostle; }

Routine SendGood(int64_t userId) // the answer doesn't matter
{
    // Ids below 1 stand for no player, so nothing is sent for them.
    if (userId < 1)
        return {};
    return Hub<StoryTours>()->SendSnsTrigger(MstSnsPointFromEnum::GoodDefense, MstSnsMessageEnum::Invalid, {userId});
}

} // namespace

WallDefenseSystem::Notifications WallDefenseSequence::ExtractHelpNotification(
    const WallDefenseSystem::Notifications& notifications, HelpNotifyExtractOption option)
{
    auto shown = WallDefenseSystem::Notifications::Empty();
    const auto isMeant = [option](const auto& news)
    {
        // Comparing the two booleans lets one test serve both batches. A WaveEnd gives false ==
        // false under ExcludeSuccess and is kept, but false == true under OnlySuccess and is
        // dropped.
        return news->NotificationType != Invalid
            && (news->NotificationType == Success) == (option == HelpNotifyExtractOption::OnlySuccess);
    };
    std::ranges::copy_if(notifications, std::back_inserter(shown), isMeant);
    // Victories over an Apostle get key 0 and other victories 1, while the remaining kinds sort by
    // their enum value. The two sorts of key never meet, as a batch holds either victories or
    // none. Equal keys keep the order they arrived in.
    std::ranges::stable_sort(shown, {}, [](const auto& news)
        { return news->NotificationType == Success ? int(!IsApostle(*news)) : int(news->NotificationType); });
    return shown;
}

Routine WallDefenseSequence::WaitForHelpNotifications(Handle<SceneObject> root, Handle<SceneObject> rootProfile)
{
    const auto model = WallDefenseSystem::Instance();
    // Victories come first as a batch of their own, then everything else.
    for (const auto option : {HelpNotifyExtractOption::OnlySuccess, HelpNotifyExtractOption::ExcludeSuccess})
    {
        const auto news = ExtractHelpNotification(model->HelpNotifications, option);
        if (!news.empty())
        {
            // A batch with news starts unskipped, so skipping the victories doesn't also swallow
            // the calls for help after them.
            _isSkipCutIn = false;
            UIUtil::SetDisplay(_buttonCutInSkip, true);
        }
        for (const auto& one : news)
            co_yield ShowNotification(one, root, rootProfile);
    }
    UIUtil::SetDisplay(_buttonCutInSkip, false);
    // The flag still tells what the player did in the last batch that had news. If that was
    // skipped, the points window is left out too.
    if (!_isSkipCutIn)
    {
        co_yield StoryTourPointResult::Show(_nullWindowMainOverlay,
            {.ResultMode = StoryTourPointResult::ResultMode::WallDefenseBattle,
                .EventId = model->GetEventId(),
                .RewardList = model->AddItemList,
                .EventItemDataList = _eventItemDataList,
                .StoryTourInfoList = _storyTourInfoList});
        co_yield NowLoading::Instance()->HideAndWaitFinish();
    }
    // Emptied only now, because the points window above reads AddItemList. Left filled, the same
    // news would play again on the next call.
    model->HelpNotifications.clear();
    model->AddItemList.clear();
    co_yield OpenEliminationReport(root, false);
    // A skip must not outlive this call: a later one without news wouldn't reset the flag and
    // would leave out its points window.
    _isSkipCutIn = false;
}

Routine WallDefenseSequence::ShowNotification(
    Ref<WalldefenseHelpNotification> news, Handle<SceneObject> root, Handle<SceneObject> rootProfile)
{
    switch (news->NotificationType)
    {
    case Request: co_yield ShowRelief(news, root, rootProfile); break;
    case Success:
        SwitchDisplayOverlayObjects(false);
        // An ordinary foe that the player finished gets no win cut-in, only the mission progress.
        // An Apostle goes to ShowWin whoever struck last.
        if (news->FinisherUserId != Hub()->GetUserId() || IsApostle(*news))
            co_yield ShowWin(news, root);
        co_yield ShowMissionProgress(news, root);
        SwitchDisplayOverlayObjects(true);
        break;
    case WaveEnd:
        // Nothing is shown here. WaitForGaugeUpEffect reads the flag, and PlayWaveEndCutIns reads
        // the time and the count.
        _isWaveEnd = true;
        _waveEndTime = news->NotificateionDateTime;
        _waveEndApostleCount = news->AttackedApostleCount;
        break;
    case WaveBadEnd:
        co_yield ShowMessage(MstMessageTypeEnum::WaveEndLose);
        _isToHome = true;
        break;
    default: break;
    }
}

// Returns when the cut-in has finished or the player skips, whichever is first. The callers then
// destroy the object, which ends a skipped cut-in midway.
Routine WallDefenseSequence::WaitForCutIn(Handle<WallDefenseCutin> cutIn)
{
    while (!cutIn->IsFinish() && !_isSkipCutIn)
        co_yield Frame();
}

Routine WallDefenseSequence::ShowRelief(
    Ref<WalldefenseHelpNotification> call, Handle<SceneObject> root, Handle<SceneObject> rootProfile)
{
    // Checked before anything is built, so a skipped call leaves the overlay as it is.
    if (_isSkipCutIn)
        co_return;
    SwitchDisplayOverlayObjects(false);
    const auto cutIn = Instantiate<WallDefenseCutinRelief>(Template::Find("wall/CutinRelief"), root);
    cutIn->Initialize(call, rootProfile);
    co_yield WaitForCutIn(cutIn);
    // The like has to be read before the cut-in is destroyed. It is sent even if the player gave
    // it and then skipped.
    if (cutIn->IsLike())
        co_yield SendGood(call->DisplayUserId);
    cutIn->GetSceneObject()->Destroy();
    SwitchDisplayOverlayObjects(true);
}

Routine WallDefenseSequence::ShowWin(Ref<WalldefenseHelpNotification> victory, Handle<SceneObject> root)
{
    // The list comes ranked with the MVP in front, or the one with the highest damage if nobody is
    // marked, so front() is the fighter to honour.
    const auto fighters = WallDefenseSystem::GetDamageInfoList(victory);
    if (fighters.empty())
        co_return;
    // Stands before the skip check on purpose: WaitForGaugeUpEffect needs the style even when the
    // cut-in isn't shown.
    if (IsApostle(*victory) && fighters.front()->StyleId > 0)
        _mvpStyleList.push_back(fighters.front()->StyleId);
    if (_isSkipCutIn)
        co_return;
    const auto cutIn = Instantiate<WallDefenseCutinWin>(
        Template::Find(IsApostle(*victory) ? "wall/CutinWin02" : "wall/CutinWin01"), root);
    cutIn->Initialize(victory);
    co_yield WaitForCutIn(cutIn);
    if (cutIn->IsLike())
        co_yield SendGood(cutIn->GetMvpUserId());
    cutIn->GetSceneObject()->Destroy();
}

Routine WallDefenseSequence::ShowMissionProgress(Ref<WalldefenseHelpNotification> victory, Handle<SceneObject> root)
{
    const NotificationParam deeds(victory);
    if (_isSkipCutIn || IsEventOver() // then no chore counts any more
        || WallDefenseMissionProgressTargetItem::IsMissionComplete(deeds.EnemyType))
        co_return;
    const auto panel = Instantiate<WallDefenseMissionProgress>(Template::Find("wall/MissionProgress"), root);
    panel->Initialize(WallDefenseSystem::Instance()->GetEventId(), deeds);
    // The panel is waited for like a cut-in, so the skip button ends it as well.
    co_yield WaitForCutIn(panel);
    panel->GetSceneObject()->Destroy();
}

Routine WallDefenseSequence::WaitForInvasionCutIn(int64_t enemyId)
{
    // The exchange uses up the request, so one request plays the cut-in once and further calls
    // return at once.
    if (!std::exchange(_invasionCutin, false))
        co_return;
    // Back key, transitions and overlay are held for the whole cut-in and given back in reverse
    // order, the back key last.
    _backKey.SetAcceptable(false);
    SetEnableTransition(false);
    SetDisplayOverlayCanvas(false);
    const auto cutIn = Instantiate<WallDefenseInvasionCutin>(Template::Find("wall/InvasionCutin"), _cutInRoot);
    cutIn->Initialize(enemyId);
    // Waits for the cut-in's own end; _isSkipCutIn has no say here.
    co_yield cutIn->WaitForFinish();
    cutIn->GetSceneObject()->Destroy();
    SetDisplayOverlayCanvas(true);
    _targetList->In(); // its clips have stopped
    SetEnableTransition(true);
    _backKey.SetAcceptable(true);
}

// ---- the player's place

bool WallDefenseSequence::CheckUpdateHighestRanking()
{
    // Tells whether the player has reached a better place than the one stored for this event, and
    // stores it if so.
    const auto info = WallDefenseSystem::Instance()->GetInfo();
    const int64_t place = FieldOf(info, &WalldefenseInfo::Ranking);
    if (place == 0)
        return false;
    const auto [eventId, best] = AppPrefs::GetWdHighestRanking();
    // A smaller number is a better place. With 50 stored, places 50 and 80 return false, while 30
    // is stored and returns true. A stored place from another event doesn't count.
    if (eventId == info->EventId && best > 0 && (place < 1 || place >= best))
        return false;
    AppPrefs::SetWdHighestRanking(info->EventId, place);
    return true;
}

Routine WallDefenseSequence::WaitForResultRanking()
{
    SetDisplayOverlayCanvas(false);
    const auto info = WallDefenseSystem::Instance()->GetInfo();
    const int64_t place = FieldOf(info, &WalldefenseInfo::Ranking);
    const auto ribbon =
        Instantiate<EventCmnResultRanking>(Template::Find("events/SharedResultRanking"), _nullResultRanking);
    // Place and event id are captured by value, so what is shared matches the ribbon even if the
    // info changes meanwhile.
    const auto share = [place, eventId = FieldOf(info, &WalldefenseInfo::EventId)]
    { return SnsContents::GetEventRankingNow(MstEventTypeEnum::WallDefense, eventId, place); };
    SnsManager::ShareFrom(ribbon->GetSceneObject()->GetInChildren<CaptureScreenButton>(true), ribbon, {ribbon, share});
    co_yield ribbon->Play(place, {});
    ribbon->GetSceneObject()->Destroy();
    SetDisplayOverlayCanvas(true);
}

// ---- how far the storm was driven back

Routine WallDefenseSequence::OpenEliminationReport(Handle<SceneObject> root, bool force)
{
    // Opens the report when the weak foes' level has risen since the last one, or at once when
    // forced.
    const auto model = WallDefenseSystem::Instance();
    const auto [eventId, reported] = AppPrefs::GetProgressWeakLevel();
    // A level stored for another event counts as 0, so a new event starts from the beginning.
    const int64_t before = eventId == model->GetEventId() ? reported : 0;
    const int64_t current = FieldOf(model->GetInfo(), &WalldefenseInfo::WeakDestroyLv);
    const auto bosses = WallDefenses::GetWallDefenseWeakSpecialBossRecords(model->GetEventId());
    // With 3 stored, 5 reached and the last boss at level 10, the report opens. With 5 stored
    // there is nothing new, and with 10 stored the last boss has already been reported.
    if (force || (!bosses.empty() && before < bosses.back()->AppearLv && before < current))
    {
        SetDisplayOverlayCanvas(false);
        const auto report = Instantiate<WallDefenseEliminationReport>(Template::Find("wall/EliminationReport"), root);
        report->Initialize(model->WdRecord(), before, current);
        while (!report->IsFinish())
            co_yield Frame();
        report->GetSceneObject()->Destroy();
        SetDisplayOverlayCanvas(true);
    }
    // Stored whether or not the report was opened, so the next unforced call compares with today's
    // level and doesn't repeat it.
    AppPrefs::SetWdProgressWeakLevel(model->GetEventId(), current);
}

} // namespace App
