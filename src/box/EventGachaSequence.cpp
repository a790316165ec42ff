/*
 * Runs the box screen from entry to exit, apart from the drawing itself. Start finds the open
 * boxes, checks the login, lets the pages show the first box and then clears the loading screen.
 * After that the buttons start tasks through DoToday, which puts a login check before each one.
 * _gacha and _tour are shared by all the tasks and change together in ShowGacha, whenever the
 * pages report another box. Watch looks for a needed login while the screen is idle.
 */
#include "box/EventGachaSequence.hpp"

#include "assets/AssetManager.hpp"
#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/event/EventGachas.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/Question.hpp"
#include "dialogs/Refusal.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/StoryTours.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "menus/home/HomeVisit.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "tour/StoryTourAssetPathGetter.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(EventGachaSequence)

namespace
{

constexpr float CheckReloginDuration = 5; // seconds

// Those of the events that run, the most important one first.
EventGachaPages::Gachas GetOpenGachas()
{
    const auto& master = Master();
    EventGachaPages::Gachas gachas;
    for (const auto& event : EventWindows::GetEventTimeInfoList(false).Infos)
        if (event.EventType == MstEventTypeEnum::StoryTour && event.IsPlayToRewardEnd())
            if (const auto gacha = master.Get<MstEventGachaRecord>().Get(
                    FieldOf(master.Get<MstStoryTourRecord>().Get(event.EventId), &MstStoryTourRecord::EventGachaId)))
                gachas.push_back(gacha);
    // Larger priorities come first and ties keep the order of the event list: 1, 5, 5 becomes 5,
    // 5, 1. The first one is what the screen opens on.
    const auto priorityOf = [&](const auto& gacha)
    { return FieldOf(master.Get<MstEventGachaDisplayRecord>().Get(gacha->Id), &MstEventGachaDisplayRecord::Priority); };
    std::ranges::stable_sort(gachas, std::greater(), priorityOf);
    return gachas;
}

// What only tells has a button that says "Close"; the rest is agreed to.
Routine Tell(MstMessageTypeEnum notice)
{
    const auto dialog = MakeRefusal("", Message::Get(notice));
    dialog->EnableButtonTextOkToClose =
        notice == MstMessageTypeEnum::MsgResetBoxResult || notice == MstMessageTypeEnum::WdEventPeriodEndMessage;
    return DialogManager::OpenModal(dialog);
}

} // namespace

void EventGachaSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _canvasOverlay, _eventGachaInfo, _eventGachaPages, _background, _commonMenu, _backButton,
        _checkBoxButton, _resetButton, _nullCutIn, _nullReward, _nullCanvas, _weaponWindow, _simpleWeaponInfo,
        _touchBlock));
}

void EventGachaSequence::WhenStarted()
{
    UIUtil::AddListener(_backButton, {this, &EventGachaSequence::OnTapBack});
    UIUtil::AddListener(_checkBoxButton, {this, [this] { DoToday({this, &EventGachaSequence::ShowBox}); }});
    UIUtil::AddListener(_resetButton, {this, [this] { DoToday({this, &EventGachaSequence::AskReset}); }});
    // Hiding the window is also what ends the wait in ShowWeapon.
    UIUtil::AddListener(_touchBlock, {this, [this] { UIUtil::SetDisplay(_weaponWindow, false); }});
    _eventGachaInfo->OnTapOpen = {
        this, [this](int64_t openNum) { DoToday({this, [this, openNum] { return Open(openNum); }}); }};
    // Both callbacks have to be in place before Start, because the pages call OnShow from within
    // their Initialize.
    _eventGachaPages->IsParentIdle = {this, [this] { return IsIdle(); }};
    _eventGachaPages->OnShow = {this, &EventGachaSequence::ShowGacha};
    _commonMenu->Initialize({.OpenCommonMenu = {this, [this]
                                 {
                                     if (IsIdle())
                                         _commonMenu->Show();
                                 }}});
    Do({this, &EventGachaSequence::Start});
}

void EventGachaSequence::EachFrame()
{
    Screen::EachFrame();
    _watch.Update();
}

void EventGachaSequence::OnTapBack()
{
    if (IsIdle())
        GoTo(SceneDefine::StaticScene::StoryTour);
}

Routine EventGachaSequence::Start()
{
    co_yield AssetUpkeep::CheckHovraAutoUnload();
    const auto gachas = GetOpenGachas();
    // LeaveClosed doesn't return, so front() below is not reached with an empty list.
    if (gachas.empty())
        co_yield LeaveClosed(MstMessageTypeEnum::WdEventPeriodEndMessage);
    // Set here ahead of ShowGacha, as the login check and the music need the tour before the pages
    // are filled.
    _tour = GetStoryTourRecord(gachas.front(), Master());
    if (Hub<EventWindows>()->IsEventNeedRelogin(MstEventTypeEnum::StoryTour, _tour->Id))
        co_yield HomeVisit::LoginAgain();
    co_yield HomeVisit::CheckReloginAndWait();
    AudioManager::PlayBgm(_tour->BgmId);
    // This calls ShowGacha, which sets _gacha and asks for the background, so the waits for
    // pictures below have to follow it.
    _eventGachaPages->Initialize(gachas);
    while (!_background->IsReady())
        co_yield Frame();
    co_yield AssetManager::Instance()->WaitForLoading();
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    // Comes after the loading screen has gone, since it may open a dialog, and before Watch, so
    // that an empty box is dealt with first.
    co_yield CheckBoxReset();
    _watch.Start(Watch());
}

void EventGachaSequence::ShowGacha(const Ref<const MstEventGachaRecord>& gacha)
{
    _gacha = gacha;
    _tour = GetStoryTourRecord(gacha, Master());
    // The lambda holds its own reference to the gacha, so it doesn't depend on the caller's
    // argument when the folders arrive.
    const auto show = [this, gacha](const StoryTourAssetFolderPathList& folders)
    {
        const StoryTourAssetPathGetter pictures(folders);
        _background->Show(pictures.GetBackgroundPrefabPath());
        _eventGachaInfo->Initialize(gacha, pictures.GetSmallPointSpritePath());
    };
    Hub<StoryTours>()->GetStoryTourAssetFolderPath(_tour->Id, {this, show});
}

Routine EventGachaSequence::Watch()
{
    // CheckRelogin is asked only when the screen is idle, so it doesn't cut into a draw, a slide
    // or the open menu. The loop ends at the first check that says yes.
    while (!IsIdle() || !HomeVisit::CheckRelogin())
        co_yield Seconds{CheckReloginDuration};
}

void EventGachaSequence::DoToday(const Callback<Routine()>& task)
{
    Do({this, [this, task] { return RunToday(task); }});
}

// The task is taken by value so that it lives in the coroutine's frame while the login check is
// being waited for.
Routine EventGachaSequence::RunToday(Callback<Routine()> task)
{
    co_yield HomeVisit::CheckReloginAndWait();
    co_yield task();
}

Routine EventGachaSequence::LeaveClosed(MstMessageTypeEnum reason)
{
    co_yield Tell(reason);
    GoTo(SceneDefine::StaticScene::StoryTour);
    // Keeps the caller waiting while the scene changes; its remaining steps count on an open event
    // or a box to show.
    for (;;)
        co_yield Frame();
}

// ---- one box after the other

Routine EventGachaSequence::CheckBoxReset()
{
    // The period comes first, so no reset is sent for a tour whose reward time is over.
    if (!AppTimeUtil::IsWithinPeriod(_tour->Start, _tour->RewardEnd))
        co_yield LeaveClosed(MstMessageTypeEnum::EventFinished);
    // No data at all is not the same as an empty box: only data without any BoxStates leads to a
    // reset.
    if (const auto box = GetEventGachaData(&Hub()->User(), _gacha->Id); box && box->BoxStates.empty())
        co_yield ResetBox(MstMessageTypeEnum::MsgResetBoxComplete);
}

Routine EventGachaSequence::AskReset()
{
    const auto prizes = GetRemainLotSetRewards(_gacha);
    std::string message = Message::Get(MstMessageTypeEnum::MsgResetBoxCaution);
    // The second warning is added only if a pickup prize would be given up by the reset.
    if (std::ranges::any_of(prizes, [](const auto& prize) { return prize.first->PickupFlag == 1; }))
        message += "\n\n" + Message::Get(MstMessageTypeEnum::MsgRemainPickUpCaution);
    if (co_await DialogManager::Ask(MakeQuestion(MstMessageTypeEnum::TitleConfirmReset, message))
        == Dialog::ButtonType::Yes)
        co_yield ResetBox(MstMessageTypeEnum::MsgResetBoxResult);
}

Routine EventGachaSequence::ResetBox(MstMessageTypeEnum done)
{
    const auto answer = co_await Hub<StoryTours>()->SendEventGachaBoxReset(_gacha->Id);
    co_yield DialogManager::TellFailure(answer);
    // TellFailure is given good and bad answers alike, so a failed reset has to be stopped here,
    // before the message of success.
    if (!IsSuccess(answer))
        co_return;
    // The message doubles as a sign of the caller: AskReset passes MsgResetBoxResult and sees the
    // new box behind the message, CheckBoxReset passes MsgResetBoxComplete.
    const bool isAskedFor = done == MstMessageTypeEnum::MsgResetBoxResult;
    if (isAskedFor)
        _eventGachaInfo->Refresh();
    co_yield Tell(done);
    if (!isAskedFor) // the empty box stays in sight until then
        _eventGachaInfo->Refresh();
}

Routine EventGachaSequence::ShowBox()
{
    // Starts without a prize. Each choice is handed back to the next Show, and closing the list
    // without a choice leaves Prize empty and ends the loop.
    EventGachaBoxDialogContent::FocusData focus;
    do
    {
        focus = co_await EventGachaBoxDialogContent::Show(_gacha, focus);
        if (focus.Prize)
            co_yield ShowWeapon(focus.Prize);
    } while (focus.Prize); // back to the list, where it was left
}

Routine EventGachaSequence::ShowWeapon(Ref<const MstEventGachaLotSetRecord> prize)
{
    const auto reward = Master().Get<MstRewardRecord>().Get(prize->RewardId);
    // The player need not own this weapon, so its data is made up from the reward's ItemId.
    _simpleWeaponInfo->InitializeMapSelect(
        CreateDummyWeaponData(reward->ItemId, false, 0, 0), prize->DropWeaponGradeMax);
    UIUtil::SetDisplay(_weaponWindow, true);
    _simpleWeaponInfo->ResetAbilityListGridLayout();
    while (_weaponWindow->IsActive())
        co_yield Frame();
}

} // namespace App
