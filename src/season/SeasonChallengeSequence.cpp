/*
 * Leads the player through the season event, from the arrival to the fight, back, and away. Open
 * looks up the day, prepares the canvas and hands over to Arrive, which lifts the loading cover.
 * The canvas's enter callback leads to Enter, which asks the server, runs Fight if it agrees, and
 * comes back through Open. The season and the day's setting are shared through two members written
 * by FindToday alone, so the fight uses the day that was opened.
 */
#include "season/SeasonChallengeSequence.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "audio/AudioManager.hpp"
#include "battle/BattleNews.hpp"
#include "battle/flow/BattleManager.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/event/MstSeasonChallengeRecordExtensions.hpp"
#include "data/rules/time/MstDayOfWeekRecordExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "events/OpeningStory.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "hub/event/SeasonChallenges.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "hub/session/TemporaryData.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "menus/home/HomeVisit.hpp"
#include "menus/MissionEntry.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/shop.hpp"
#include "records/master/tutorial.hpp"
#include "season/SeasonChallengeBattleResult.hpp"
#include "shop/ShopManager.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

HOVRA_COMPONENT(SeasonChallengeSequence)

namespace
{

// Open and Arrive both call this; music that is already playing isn't started again.
void PlayTopBgm()
{
    if (!AudioManager::IsSamePlayBgm(BgmMap::GetId(BgmMap::BundleCue::Bgm_SeasonChallenge_TOP)))
        AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_SeasonChallenge_TOP);
}

// Sets the party number back to 0, at the start of the scene and when the day has changed during
// the stay. Coming back from a fight on the same day leaves it alone.
void ChooseTodaysParty() { Hub<TemporaryData>()->ClientTemporaryData.CurrentSeasonChallengePartyNo = 0; }

} // namespace

void SeasonChallengeSequence::WhenCreated()
{
    _seasonChallengeCanvas->IsParentIdle = {this, &SeasonChallengeSequence::IsIdle};
    _seasonChallengeCanvas->OnClose = {this, [this] { Leave(_entry.BackScene); }};
    _seasonChallengeCanvas->OnEnterBattle = {this, [this] { DoNext({this, &SeasonChallengeSequence::Enter}); }};
    _seasonChallengeCanvas->OnTransMission = {this, [this]
        {
            Leave(MissionEntry{.ReturnScene = SceneDefine::StaticScene::SeasonChallenge,
                .ActiveTabType = MissionEntry::TabType::Normal});
        }};
    _seasonChallengeCanvas->OnTransTradeShop = {this, &SeasonChallengeSequence::GotoShop};
    _seasonChallengeCanvas->OnTransCommonMenu = {this, &SeasonChallengeSequence::Leave};
}

void SeasonChallengeSequence::WhenStarted()
{
    _entry = Screen::WhatWasTold<SeasonChallengeEntry>();
    ChooseTodaysParty();
    Do({this, [this] { return Open(false); }});
}

// ---- the way in, also after every fight

Routine SeasonChallengeSequence::Open(bool isAfterBattle)
{
    co_yield AssetUpkeep::CheckHovraAutoUnload();
    AudioManager::StopVoiceAll();
    PlayTopBgm();
    // Kept before FindToday overwrites the member. It is empty on the first opening, so no change
    // of day is announced there.
    const auto before = _seasonChallengeBattleSetting;
    if (!FindToday())
    {
        Leave(_entry.BackScene);
        co_return;
    }
    co_yield HomeVisit::CheckReloginAndWait();
    const auto& today = *_seasonChallengeBattleSetting;
    // Whoever opened the scene on Sunday and returns from the fight on Monday gets the party
    // number reset and is told of the new day.
    if (before && (before->Id != today.Id || before->DayOfWeekTypeId != today.DayOfWeekTypeId))
    {
        ChooseTodaysParty();
        SimpleInformation::Tell(MstMessageTypeEnum::DayOfWeekChange);
    }
    // The old id is read before the new one is stored, as Arrive depends on the comparison. Below
    // 1 there is no earlier season to compare with: 0 and 4 bring no cut-in, 3 and 4 bring one, 4
    // and 4 none.
    const int64_t seasonId = _seasonChallengeRecord->Id, lastSeasonId = AppPrefs::GetSeasonChallengeLatestEventId();
    if (Hub<EventWindows>()->IsEventNeedRelogin(MstEventTypeEnum::SeasonChallenge, seasonId))
        co_yield HomeVisit::LoginAgain();
    AppPrefs::SetSeasonChallengeLatestEventId(seasonId);
    AppPrefs::Save();
    _seasonChallengeCanvas->Initialize({_seasonChallengeRecord, _seasonChallengeBattleSetting});
    // Arrive takes the loading cover away, so the canvas has to be complete before that.
    while (!_seasonChallengeCanvas->IsReady())
        co_yield Frame{};
    co_yield Arrive(lastSeasonId >= 1 && lastSeasonId != seasonId, isAfterBattle);
}

// Both members are overwritten even if the answer is false, and may then be empty, so the caller
// has to leave without using them. A lock gives its own message.
bool SeasonChallengeSequence::FindToday()
{
    _seasonChallengeRecord = GetOpenSeasonChallengeRecord();
    _seasonChallengeBattleSetting = GetCurrentSeasonChallengeBattleRecord(_seasonChallengeRecord);
    const auto lock = Hub<FunctionLocks>()->IsFunctionLock(MstLockFunctionEnum::PlaySeasonChallengeEvent);
    if (lock)
        SimpleInformation::Tell(lock.Message);
    return _seasonChallengeBattleSetting && !lock;
}

Routine SeasonChallengeSequence::Arrive(bool isNewSeason, bool isAfterBattle)
{
    co_yield PlayOpeningStory(_seasonChallengeRecord->DramaSceneId, _root2D);
    // The opening story may have changed the music; if it hasn't, this does nothing.
    PlayTopBgm();
    co_yield _seasonChallengeCanvas->UpdateShowRankingProgress();
    NowLoading::Instance()->Hide();
    co_yield TutorialManager::ShowImageIfNeeded(
        MstTutorialSceneTypeEnum::SeasonChallenge, MstTutorialTypeEnum::SeasonChallengeIntroduction);
    _seasonChallengeCanvas->PlayIn();
    // PlayIn may overlap with the cover's fading, but the cut-in of a new season waits until the
    // cover is gone, or part of it would be missed.
    co_yield NowLoading::Instance()->WaitFinish();
    if (isNewSeason)
        co_yield _seasonChallengeCanvas->PlayNewSeason();
    _seasonChallengeCanvas->PlayNavigatorAnimation(isAfterBattle);
}

// ---- the fight

Routine SeasonChallengeSequence::Enter()
{
    // This refers to the record held by the member. Open replaces that member at the end, so day
    // must not be read after it.
    const auto& day = *_seasonChallengeBattleSetting;
    if (!GetSeasonChallengeBossRecord(&day, Master()))
    {
        Leave(_entry.BackScene);
        co_return;
    }
    co_yield HomeVisit::CheckReloginAndWait();
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    // Taken after the waits and used for both the check and the request, so the two can't disagree
    // about the day. If midnight has passed, nothing is sent, and Open then finds the new day.
    const Time now = TimeUtil::ServerTime();
    bool isFighting = GetDayOfWeek(now) == day.DayOfWeekTypeId; // else midnight has passed
    if (isFighting)
    {
        const auto answer = co_await Hub<SeasonChallenges>()->SendSeasonChallengeEntry(
            now, _seasonChallengeRecord->Id, day.DayOfWeekTypeId);
        isFighting = IsSuccess(answer);
        co_yield DialogManager::TellFailure(answer);
    }
    if (isFighting)
        co_yield Fight();
    // Open runs after a refusal too, since the loading cover raised above still has to be lifted.
    // Only an entry that was granted counts as a return from battle.
    co_yield Open(isFighting);
}

// Starts and ends behind the loading cover: Enter has raised it, it is lifted for the battle and
// raised again before the unloading. The 2D root is hidden for that time and shown again before
// Open continues.
Routine SeasonChallengeSequence::Fight()
{
    const auto battles = BattleManager::Instance();
    const auto loading = NowLoading::Instance();
    co_yield battles->StartBattle(Scene::Active()->Name(),
        Hub<SeasonChallenges>()->CreateSeasonChallengeBasicData(_seasonChallengeRecord, _seasonChallengeBattleSetting));
    BattleNews::OnResult.Add({this, [this] { Run(ShowResult(BattleNews::Hold(BattleNews::Show::Result))); }});
    UIUtil::SetDisplay(_root2D, false);
    co_yield battles->PlayBattle();
    co_yield loading->HideAndWaitFinish();
    co_yield battles->WaitForBattleFinished();
    co_yield loading->ShowAndWaitFinish();
    co_yield battles->Unload();
    // The pool gives up its references first, so that the following unload can find those assets
    // unused.
    ObjectPoolManager::Instance()->ReleaseRefAll();
    co_yield AssetUpkeep::RequestAndWaitUnloadUnusedAssets(true);
    UIUtil::SetDisplay(_root2D, true);
}

Routine SeasonChallengeSequence::ShowResult(BattleNews::Hold hold)
{
    // A local is destroyed when the routine's body ends, a parameter only with the coroutine's
    // frame. Moving the hold here ties it to the end of the result.
    const auto held = std::move(hold);
    co_yield SeasonChallengeBattleResult::Show();
}

// ---- and away

void SeasonChallengeSequence::Leave(Way way)
{
    _seasonChallengeCanvas->PlayOut();
    Screen::GoTo(std::move(way));
}

void SeasonChallengeSequence::GotoShop()
{
    // Looks for the season's exchange shelf that is tied to no particular event id, so the search
    // doesn't depend on which season is running.
    const auto shelf = Master().Get<MstShopExchangeRecord>().Find(
        [](const auto& exchange)
        {
            return exchange.ShopEventId == 0 && exchange.ShopEventType == MstEventTypeEnum::SeasonChallenge
                && exchange.ShopExchangeType == MstShopExchangeTypeEnum::Exchange;
        });
    ShopManager::GotoShop({.DefaultExchangeId = FieldOf(shelf, &MstShopExchangeRecord::Id),
        .BackScene = SceneDefine::GetName(SceneDefine::StaticScene::SeasonChallenge)});
}

} // namespace App
