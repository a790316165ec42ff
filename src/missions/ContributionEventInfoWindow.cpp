/*
 * Runs the contribution event's window: ranks, next reward, next mission and a guide figure who
 * comments. Show instantiates it and waits until it is closed; WhenCreated hides the root and
 * starts Load, which fills the parts and reveals the root once the pictures are there. ShowRanks
 * sets _points, which ShowNextReward reads, so it has to run first. _guideStyleId, _messageIndex
 * and _lineIndex together name the line being spoken; taps, arrows and a received reward move them
 * and lead to ShowMessage. Leaving stores the chosen guide in AppPrefs.
 */
#include "missions/ContributionEventInfoWindow.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/time/TimeUtil.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/mission/MstMissionSetRecordExtensions.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "data/rules/event/ContributionPoints.hpp"
#include "data/rules/event/ContributionRanks.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/OpenWindow.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "hub/event/ContributionEvents.hpp"
#include "kit/rewards/ItemGetDialogContent.hpp"
#include "kit/rewards/ResultItemGet.hpp"
#include "menus/MissionEntry.hpp"
#include "missions/ContributionDialogs.hpp"
#include "missions/ContributionRankReward.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/model.hpp"
#include "records/master/player_style.hpp"
#include "records/master/web.hpp"
#include "records/protocol/event.hpp"
#include "records/user/mission.hpp"
#include "records/user/profile.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

HOVRA_COMPONENT(ContributionEventInfoWindow)

namespace
{

using Words = MstMessageTypeEnum;

constexpr int64_t BackgroundId = 1100001; // the coast, as its map has it

} // namespace

void ContributionEventInfoWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _navigatorRoot, _titleRoot, _messageCursor, _bonusValidObj, _rewardCompleteMark,
        _missionRoot, _missionCompleteMark, _headerText, _periodText, _navigatorNameText, _messageText));
    fields.Bind(NAMED(_currentPointText, _nextBorderText, _missionNameText, _missionProgressText, _missionBorderText,
        _charaTouchBlock, _rankBonusButton, _nextRankBonusButton, _rankRewardButton, _pointInfoButton, _backButton,
        _helpButton, _missionTranslateButton));
    fields.Bind(NAMED(_nextRewardIcon, _missionRewardIcon, _currentSeasonRankIcon, _temporaryRankIcon,
        _temporaryRankGauge, _missionGauge, _firstTitleIcon, _titleIcon, _styleArrow, _rankRewardBadge, _background));
}

void ContributionEventInfoWindow::WhenCreated()
{
    // Hidden until Load is through, so that no half-filled window is seen while the pictures load.
    UIUtil::SetDisplay(_root, false);
    UIUtil::AddListener(_backButton, {this, &ContributionEventInfoWindow::OnTapBack});
    OnTap(_rankBonusButton, {this, &ContributionEventInfoWindow::ShowBonus});
    OnTap(_nextRankBonusButton, {this, &ContributionEventInfoWindow::ShowNextBonus});
    OnTap(_pointInfoButton, {this, &ContributionEventInfoWindow::ShowPoints});
    OnTap(_helpButton, {this, &ContributionEventInfoWindow::ShowInfo});
    OnTap(_rankRewardButton, {this, &ContributionEventInfoWindow::ShowRankReward});
    UIUtil::AddListener(_missionTranslateButton, {this, &ContributionEventInfoWindow::GoToMissions});
    UIUtil::AddListener(_charaTouchBlock,
        {this, [this]
            {
                if (!IsIdle())
                    return;
                // Only the line moves on here; ShowMessage notices when it has run past the end of
                // the message and turns to another one.
                ++_lineIndex;
                ShowMessage();
            }});
    _styleArrow->OnTapLeft = {this, [this] { ChangeGuide(-1); }};
    _styleArrow->OnTapRight = {this, [this] { ChangeGuide(1); }};
    Do({this, &ContributionEventInfoWindow::Load});
}

void ContributionEventInfoWindow::WhenDestroyed() { _spineLoadInfo.Unload(); }

Routine ContributionEventInfoWindow::Show(Handle<SceneObject> parent)
{
    const auto window = Instantiate<ContributionEventInfoWindow>(Template::Find("missions/ContributionEvent"), parent);
    co_yield WaitUntilClosed(window);
}

void ContributionEventInfoWindow::OnTapBack()
{
    if (IsIdle())
        Leave();
}

void ContributionEventInfoWindow::Leave()
{
    AppPrefs::SetContributionEventNavigateStyle(_guideStyleId);
    GetSceneObject()->Destroy();
}

void ContributionEventInfoWindow::GoToMissions()
{
    if (!IsIdle())
        return;
    // Stored here as well, since this way out does not pass through Leave.
    AppPrefs::SetContributionEventNavigateStyle(_guideStyleId);
    GoTo(MissionEntry{.ActiveTabType = MissionEntry::TabType::Contribution});
}

// ---- what it shows

Routine ContributionEventInfoWindow::Load()
{
    _event = GetCurrentContributionEventRecord();
    if (!_event)
    {
        SimpleInformation::Tell(Words::NotPlayableContributionEvent);
        Leave();
        co_return;
    }
    const auto standing = GetContributionData(&Hub()->User(), _event->Id);
    // The loop never ends, and ShowRanks below relies on that: it is given the dereferenced
    // standing, which may be null here.
    if (AppTimeUtil::CheckReloginDialog() || !standing)
        for (;;) // the title takes over: without a record the player has to log in anew, too
            co_yield Frame{};
    UIUtil::SetText(_headerText, _event->Title);
    UIUtil::SetText(_periodText, GetContributionPeriodText(_event->Id));
    UIUtil::SetDisplay(_helpButton, !_event->InfoWebUrl.empty());
    UIUtil::SetDisplay(
        _nextRankBonusButton, bool(GetNextContributionEventRecord(_event, Master().Get<MstContributionEventRecord>())));
    // Started here but awaited only at the end, so that the background and the guide's figure can
    // load while the rest is filled in.
    SpriteManager::SetWorldMapBackImage(_background, BackgroundId, _backLoadInfo);
    ShowRanks(*standing);
    ShowNextReward();
    ShowMission();
    const auto& titles = Hub()->User().Titles;
    _firstTitleIcon->SetTitle(titles.empty() ? 0 : titles.front()->TitleId);
    const int64_t titleId = Hub<ContributionEvents>()->GetContributionEventBestTitle();
    UIUtil::SetDisplay(_titleRoot, titleId > 0);
    _titleIcon->SetTitle(titleId);
    // SetupGuides has to come before ChooseGuide, which looks up _guideStyleId in _guides. It
    // appends to that list without clearing it, so it may run only once per window.
    SetupGuides();
    ChooseGuide();
    if (_backLoadInfo.LoadState)
        co_yield _backLoadInfo.LoadState;
    while (!_spineLoadInfo.IsDone())
        co_yield Frame{};
    UIUtil::SetDisplay(_root, true);
    // With a single guide the arrows would only lead back to the same one.
    if (_guides.size() > 1)
        _styleArrow->SetLoop();
}

// The rank is that of the last period; what the points are worth shows with the next one.
void ContributionEventInfoWindow::ShowRanks(const ContributionData& standing)
{
    const auto season = ContributionEvents::GetCurrentContributionRankSetting();
    // Kept in a member because ShowNextReward looks for the next rung with the same sum, also
    // after a reward has been received.
    _points = Hub<ContributionEvents>()->GetEnableContributionPointSum(_event->Id);
    // Either rung may come back null: without a reached one the icon shows the None rank, and
    // without a next one no points count as missing.
    const auto reached = GetRankSettingRecordByPoint(_event, Master(), _points);
    const auto next = GetNextBorderRank(_event, Master(), _points);
    _currentSeasonRankIcon->Initialize(standing.Rank);
    _temporaryRankIcon->Initialize(reached ? reached->Rank : MstContributionRankEnum::None);
    // The mark needs a rung that grants at least one of the four bonuses GetBonuses in
    // ContributionDialogs.cpp lists. A new kind of bonus has to be added in both places.
    UIUtil::SetDisplay(_bonusValidObj,
        season
            && (season->CurrentPeriodLoginBonusId > 0 || season->FreeStaminaRecoverCount > 0
                || season->KeycharaBonusSuccessRateCoef > 0 || season->WeaponUpgradeSuccessRateCoef > 0));
    // With a next border of 5000 and 3200 points this gives 1800, shown as 1,800pt. Without a next
    // rung it is 0, and a dash takes the place of the number.
    const int64_t missing = next ? next->NextPeriodBorder - _points : 0;
    UIUtil::SetText(_currentPointText, StringExtensions::WithComma(_points) + "pt");
    UIUtil::SetText(_nextBorderText, (missing < 1 ? "-" : StringExtensions::WithComma(missing)) + "pt");
    // SSPRank starts with a full gauge and any other rank with an empty one; the value stands
    // unless both rungs are known.
    float share = reached && reached->Rank == MstContributionRankEnum::SSPRank ? 1 : 0;
    if (reached && next)
    {
        const int64_t range = next->NextPeriodBorder - reached->NextPeriodBorder;
        // The gauge spans only the stretch between two borders: from 2000 to 5000, 3200 points
        // fill 1200 of 3000, which is 0.4. Equal borders would divide by zero, hence the check on
        // the range.
        share = range < 1 ? 0 : float(_points - reached->NextPeriodBorder) / float(range);
    }
    UIUtil::SetGaugeValue(_temporaryRankGauge, share);
}

void ContributionEventInfoWindow::ShowNextReward()
{
    // A reward that can be received now takes precedence over the one still ahead, and only the
    // former lights the badge.
    const auto receivable = CanReceiveRankReward(_event);
    const auto rung = receivable ? GetRankSettingRecordByRank(_event, Master(), *receivable)
                                 : GetNextBorderRank(_event, Master(), _points);
    Ref<ItemModel> reward;
    // Only the first row of the reward set is shown. If the rung, its set or the rows are missing,
    // reward stays null and the complete mark takes the icon's place.
    if (rung && rung->RankRewardSetId > 0 && rung->Rank != MstContributionRankEnum::None)
        if (const auto rows = Master().Get<MstContributionRewardSetRecord>().GetSet(rung->RankRewardSetId);
            !rows.empty())
            reward = CreateItemModel(Master().Get<MstRewardRecord>().Get(rows.front()->RewardId));
    _rankRewardBadge->SetSimpleBadge(receivable.has_value());
    UIUtil::SetDisplay(_nextRewardIcon, bool(reward));
    UIUtil::SetDisplay(_rewardCompleteMark, !reward);
    if (reward)
        _nextRewardIcon->Initialize(reward);
}

// The next thing to do for it.
void ContributionEventInfoWindow::ShowMission()
{
    Ref<const MstCommonEventMissionSetRecord> first;
    int64_t count = 0;
    // Keeps the mission step with the highest Priority; on a tie the earlier one stays, so
    // priorities of 10, 30 and 30 choose the second.
    for (const auto& mission : Hub()->User().CommonEventMissions)
    {
        const auto event = Master().Get<MstCommonEventRecord>().Get(mission->EventId);
        const auto [step, row] = GetMissionTuple(Master().Get<MstCommonEventMissionSetRecord>(), Master(),
            mission->EventId, mission->MissionId, mission->NowMissionSubId);
        // The order of the tests matters: step, row and event are checked for null before their
        // fields are read. Missions in another state, of another tab or outside their event's
        // period drop out.
        if (mission->State != MissionState::AWAKING || !step || !row
            || row->ForceViewTab != MstMissionTabEnum::ContributionEvent || !event
            || !AppTimeUtil::IsWithinPeriod(event->Start, event->End) || (first && first->Priority >= step->Priority))
            continue;
        first = step;
        // Capped at the goal: a count of 12 for a goal of 10 shows as 10/10 with a full gauge.
        count = std::clamp<int64_t>(mission->Count, 0, step->ClearCount);
    }
    UIUtil::SetDisplay(_missionRoot, bool(first));
    UIUtil::SetDisplay(_missionCompleteMark, !first);
    if (!first)
        return;
    UIUtil::SetText(_missionNameText, Format(first->Text, {StringExtensions::WithComma(first->ClearCount)}));
    UIUtil::SetText(_missionProgressText, std::to_string(count));
    UIUtil::SetText(_missionBorderText, "/" + std::to_string(first->ClearCount));
    UIUtil::SetGaugeValue(_missionGauge, float(count) / float(first->ClearCount));
    const auto rewards = GetRewardRecords(first, Master());
    UIUtil::SetDisplay(_missionRewardIcon, !rewards.empty());
    if (!rewards.empty())
        _missionRewardIcon->Initialize(CreateItemModel(rewards.front()));
}

// ---- who comments

void ContributionEventInfoWindow::SetupGuides()
{
    const auto reached = GetRank(_event);
    const auto rank = reached ? reached->Rank : MstContributionRankEnum::None;
    for (const auto& row : Master().Get<MstContributionNavigateRecord>().GetSet(_event->Navigate))
    {
        Guide guide{row->StyleId, Master().Get<MstContributionNavigateMessageRecord>().GetSet(row->NavigateMessageId)};
        std::erase_if(guide.Messages, [rank](const auto& message) { return !IsHigher(message->Rank, rank); });
        // A reward is commented on with the first one, which the best rank has.
        std::ranges::sort(guide.Messages, {}, [](const auto& message)
            { return std::tuple(message->Rank == MstContributionRankEnum::None, message->Rank, message->SubId); });
        _guides.push_back(std::move(guide));
    }
    _guideStyleId = ContributionEvents::GetContributionNavigateStyle(_event->Id);
}

// Looks the guide up by its style and treats one without messages as missing, so that callers can
// index Messages once the result is not null. The pointer leads into _guides and holds only while
// that list is left unchanged.
const ContributionEventInfoWindow::Guide* ContributionEventInfoWindow::CurrentGuide() const
{
    const auto guide = std::ranges::find(_guides, _guideStyleId, &Guide::StyleId);
    return guide == _guides.end() || guide->Messages.empty() ? nullptr : &*guide;
}

// Starts the guide at the first line of a random message. The indices are set before LoadGuide
// because the finished load calls ShowMessage, which reads them.
void ContributionEventInfoWindow::ChooseGuide()
{
    const Guide* guide = CurrentGuide();
    if (!guide)
        return;
    _messageIndex = size_t(RandUtil().NextInt(int32_t(guide->Messages.size())));
    _lineIndex = 0;
    LoadGuide();
}

void ContributionEventInfoWindow::ChangeGuide(int step)
{
    // Searched here rather than through CurrentGuide, which reports a guide without messages as
    // missing; the player could then not turn away from it.
    const auto guide = std::ranges::find(_guides, _guideStyleId, &Guide::StyleId);
    if (!IsIdle() || guide == _guides.end())
        return;
    const auto count = std::ssize(_guides);
    // The step wraps around at both ends. Adding count keeps the left side of % from going
    // negative: with three guides, a step of -1 from index 0 gives (0 - 1 + 3) % 3 = 2.
    _guideStyleId = _guides[size_t((guide - _guides.begin() + step + count) % count)].StyleId;
    ChooseGuide();
}

// Swaps the figure. The old one goes and a load still under way is cancelled before the new one
// starts; name and text are emptied meanwhile, so that the former guide's words do not stand
// beside the new figure.
void ContributionEventInfoWindow::LoadGuide()
{
    if (_person)
        _person->Destroy();
    _spineLoadInfo.Cancel();
    UIUtil::SetText(_navigatorNameText, Text::Empty());
    UIUtil::SetText(_messageText, Text::Empty());
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(_guideStyleId);
    if (!style)
        return;
    // Takes over when the load has finished. Without a result it returns early, and the place, the
    // name and the text stay empty.
    const auto show = [this, style](const SpineManager::Load& load)
    {
        if (!load || !load->Result())
            return;
        _person = Instantiate(load->Result(), _navigatorRoot);
        UIUtil::SetText(_navigatorNameText, GetDisplayName(Master().Get<MstCharaRecord>().Get(style->CharaId)));
        // Counts the lines of all the guide's messages together, since a tap also leads from one
        // message to the next: messages of 1 and 3 lines make 4. With a single line in total there
        // is nothing to turn to, so cursor and tap are switched off.
        size_t lines = 0;
        for (const auto& message : CurrentGuide()->Messages)
            lines +=
                Master().Get<MstContributionNavigateMessageElementRecord>().GetSet(message->MessageElementId).size();
        UIUtil::SetDisplay(_messageCursor, lines > 1);
        UIUtil::SetButtonInteractable(_charaTouchBlock, lines > 1);
        // Comes after the figure is instantiated, because the line's face is played on it.
        ShowMessage();
    };
    SpineManager::LoadSpineByImageId(GetDefaultImageId(style, Master(), style->InitRarityId),
        SpineManager::Type::Normal, _spineLoadInfo, {this, show});
}

// Behind the last line of a message another message begins.
void ContributionEventInfoWindow::ShowMessage()
{
    const Guide* guide = CurrentGuide();
    if (!guide)
        return;
    const auto linesOf = [guide](size_t message)
    {
        return Master().Get<MstContributionNavigateMessageElementRecord>().GetSet(
            guide->Messages[message]->MessageElementId);
    };
    auto lines = linesOf(_messageIndex);
    // Also true at once for a message without lines, as 0 >= 0. Only one further message is tried;
    // if that is empty too, the text stays blank.
    if (_lineIndex >= lines.size())
    {
        const auto count = int32_t(guide->Messages.size());
        // Picks any message but the current one: with 4 messages at index 2, a draw of 0, 1 or 2
        // leads to 3, 0 or 1. A single message simply starts over.
        if (count > 1)
            _messageIndex = (_messageIndex + 1 + size_t(RandUtil().NextInt(count - 1))) % size_t(count);
        _lineIndex = 0;
        lines = linesOf(_messageIndex);
    }
    UIUtil::SetText(_messageText, lines.empty() ? Text::Empty() : lines[_lineIndex]->Message);
    // The text does not depend on the figure; only the face does. A line whose face has no record
    // gets the default one.
    const auto living = _person ? _person->Get<SpineCharaAnimation>() : nullptr;
    if (!living || lines.empty())
        return;
    const auto face = Master().Get<MstSpineFaceAnimationNameRecord>().Get(lines[_lineIndex]->SpineFaceId);
    living->PlayFaceAnim(face ? face->FaceType : MstDramaCharaFaceTypeEnum::Default, false);
}

// ---- what the buttons open

Routine ContributionEventInfoWindow::ShowBonus()
{
    const auto setting = MakeRef<Dialog::Setting>("", "missions/RankBonusDialogContent");
    setting->InitializeContent<ContributionRankBonusDialogContent>(
        ContributionEvents::GetCurrentContributionRankSetting());
    return DialogManager::OpenModal(setting);
}

Routine ContributionEventInfoWindow::ShowNextBonus()
{
    const auto setting = MakeRef<Dialog::Setting>("", "missions/NextRankBonusDialogContent");
    // Pairs this event, which gives the borders, with the one after it, which gives the bonuses.
    // Load shows the button only if such an event exists.
    setting->InitializeContent<NextContributionRankBonusDialogContent>(
        _event, GetNextContributionEventRecord(_event, Master().Get<MstContributionEventRecord>()));
    return DialogManager::OpenModal(setting);
}

Routine ContributionEventInfoWindow::ShowPoints()
{
    const auto setting = MakeRef<Dialog::Setting>("", "missions/PointInfoDialogContent");
    setting->EnableButtonTextOkToClose = true;
    setting->InitializeContent<ContributionEventPointInfoDialogContent>(
        Hub<ContributionEvents>()->GetEnableContributionPointDatas(_event->Id, TimeUtil::ServerTime()));
    return DialogManager::OpenModal(setting);
}

// The address is the base for event help with the event's own part appended; Load hides the button
// when that part is empty.
Routine ContributionEventInfoWindow::ShowInfo()
{
    return WebViewManager::Open(Message::Get(Words::Information),
        {.Uri = WebViewManager::GetUri(MstWebTypeEnum::EventHelp) + _event->InfoWebUrl, .EnableRetryCancel = true});
}

// The dialog stays until its rewards have been seen to go.
Routine ContributionEventInfoWindow::ShowRankReward()
{
    // A slot shared by this routine and the setup callback: the callback fills it when the
    // dialog's content is set up, and the routine uses it once a button has been pressed.
    const Answer<Handle<ContributionRankRewardDialogContent>> content;
    const auto setting = MakeRef<Dialog::Setting>("", "missions/RankRewardDialogContent");
    setting->SetYesNo(Words::AllGet, Words::Cancel);
    // With automatic closing the dialog would be gone on the press, before the animations below
    // could play in it.
    setting->EnableAutoClose = false;
    setting->OnSetupCustomContent = {Always, [content, event = _event](SceneObject* object)
        {
            *content = object->Get<ContributionRankRewardDialogContent>();
            (*content)->Initialize(event);
        }};
    DialogManager::OpenModeless(setting);
    // Waits frame by frame for a button. The dialog is closed by hand after either answer; Yes
    // plays the animations before that and sends the request afterwards.
    while (setting->Pressed == Dialog::ButtonType::None)
        co_yield Frame{};
    const bool isYes = setting->Pressed == Dialog::ButtonType::Yes;
    if (isYes)
        co_yield (*content)->PlayReceivedItemAnimations();
    (*content)->CloseDialog();
    if (isYes)
        co_yield SendRankReward();
}

// Requests the rewards and, on success, shows them and refreshes the window. A failure is told to
// the player and leaves the window as it was.
Routine ContributionEventInfoWindow::SendRankReward()
{
    const auto answer = co_await Hub<ContributionEvents>()->SendReceiveContributionRankReward(_event->Id);
    if (!IsSuccess(answer))
    {
        co_yield DialogManager::TellFailure(answer);
        co_return;
    }
    // Coppers alone are shown nowhere.
    const auto items = answer->GetItemList;
    if (!ResultItemGet::GetPriorityList(items, true).empty())
        co_yield ResultItemGet::Tell(items, Message::Get(Words::ReceiveReward));
    // Receiving changes which reward is next and whether the badge is lit, so both are worked out
    // again.
    ShowNextReward();
    // Index 0 is where SetupGuides sorts the message of the best rank, so the guide comments on
    // the reward with that one from its first line.
    _messageIndex = _lineIndex = 0;
    ShowMessage();
}

} // namespace App
