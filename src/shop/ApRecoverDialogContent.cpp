/*
 * Lets the player choose how many refill steps of a stamina to take, shows what they cost and
 * leave over, and sends the refill. Initialize() stores the status of one step; from then on a
 * change of the slider leads to UpdateValue(), which prices the chosen count and redraws the
 * labels. Click() acts on the status left in _step: it sends, asks for the gem shop or just
 * closes. Send() works the status out anew before it asks the server. The second component shows
 * gems and stamina before and after a refill that went through.
 */
#include "shop/ApRecoverDialogContent.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "data/rules/event/ContributionRanks.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/event/ContributionEvents.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/item/Belongings.hpp"
#include "kit/results/CommonContributionRankBonus.hpp"
#include "net/api/ResCode.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player.hpp"
#include "records/master/web.hpp"
#include "records/protocol/quest.hpp"
#include "records/user/item.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(ApRecoverDialogContent)
HOVRA_COMPONENT(ApRecoverResultDialogContent)

using Status = ShopUtil::ApRecoverStatus::Status;

namespace
{

constexpr int32_t NothingSent = 0; // in place of the server's code: what it costs has changed

} // namespace

void ApRecoverDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_beforeGemText, _afterGemText, _beforeApText, _afterApText, _needGemText, _messageText,
        _recoverTimeText, _remainText, _purchasePeriodText, _cautionMessage, _changeNeedGemCautionText,
        _currentRecoverText, _limitRecoverText, _freeRecoverCountText));
    fields.Bind(NAMED(_lawDialogButton, _nullPlus, _nullFreeCount, _icon, _enough, _tooFew));
    // These four may be missing from a layout. Without _slider the count is fixed at 1, so _slider
    // has to be tested before each use.
    fields.BindOptional(NAMED(_slider, _plusButton, _minusButton, _comContributionRankBonus));
}

void ApRecoverDialogContent::WhenCreated()
{
    if (_slider)
    {
        // With whole values only, the cast to int32_t in SliderValue() drops nothing, and a value
        // is a number of steps.
        _slider->IsWhole = true;
        // Dragging and the two buttons both arrive here: Step() only moves the slider and leaves
        // the redrawing to this listener.
        _slider->OnValueChanged.Add({this, [this](float) { UpdateValue(); }});
    }
    UIUtil::AddListener(_plusButton, {this, [this] { Step(1); }});
    UIUtil::AddListener(_minusButton, {this, [this] { Step(-1); }});
    OnTap(_lawDialogButton,
        {Always, [] { return WebViewManager::Open(MstWebTypeEnum::SpecifiedCommercialTransactionsAct_12_6_Ap); }});
}

// Expects the status of a single step, because RecoverAp is multiplied by the chosen count
// wherever an amount is shown. With an unknown stamina it stops early and _row stays empty, which
// also keeps EachFrame() from drawing.
void ApRecoverDialogContent::Initialize(ShopUtil::ApRecoverStatus status, int64_t requireAp)
{
    _step = status;
    _requireAp = requireAp;
    _icon->Initialize(status.StaminaType);
    _row = GetRecord(Master().Get<MstStaminaRecord>(), status.StaminaType);
    if (!_row)
        return;
    // Only a free refill during a current contribution event gets a bonus. It is shown by
    // ShowPrice() and goes to the server with Send().
    if (const auto event = GetCurrentContributionEventRecord(); event && _step.IsFree)
        _contributionBonus = Hub<ContributionEvents>()->CreateContributionBonus(event->Id);
    // Reads _step, so the status has to be stored first. The limit is taken once here and isn't
    // renewed while the dialog is open.
    _maxRecoverNum = GetMaxRecoverNum(*_row);
    UIUtil::SetText(_limitRecoverText, "/" + std::to_string(_row->RecoverPoint * _maxRecoverNum));
    UIUtil::SetText(_beforeGemText, std::to_string(Hub<Belongings>()->GetGemSum()));
    ShowPurchasePeriod();
    if (_slider)
    {
        const int64_t step = _step.RecoverAp;
        // Rounds up, so that the first choice covers the whole need: with 25 lacking and 10 a
        // step, (25 + 9) / 10 gives 3 steps. Without a need it starts at 1. The limit below may
        // still cut this down.
        const int64_t wanted = requireAp > 0 && step > 0 ? (requireAp + step - 1) / step : 1;
        _slider->Least = 1;
        _slider->Most = float(_maxRecoverNum);
        _slider->SetValue(float(std::min(wanted, _maxRecoverNum)), false);
    }
    UpdateValue();
}

// Free refills are limited by how many are left, paid ones by the stamina itself: the smaller of
// the batch limit and the room below the overflow limit, in whole steps. With a batch limit of
// 100, an overflow limit of 200, 150 held and 20 a step, the room is 50 and the answer 2.
int64_t ApRecoverDialogContent::GetMaxRecoverNum(const MstStaminaRecord& row) const
{
    if (_step.IsFree)
        return RemainingFreeRecoveries();
    const int64_t room =
        std::min<int64_t>(row.StaminaBatchRecoverMax, row.StaminaOverflowMax - GetCurrentStamina(_step.StaminaType));
    // The test keeps a row with no recover point from dividing by zero.
    return row.RecoverPoint > 0 ? room / row.RecoverPoint : 0;
}

// Only the staminas in the table belong to an event with a period. For others, or when no such
// event is playable, the text is set to empty, which clears what the layout had in it.
void ApRecoverDialogContent::ShowPurchasePeriod()
{
    using enum MstStaminaTypeEnum;
    constexpr std::pair<MstStaminaTypeEnum, MstEventTypeEnum> Events[] = {{Rescue, MstEventTypeEnum::Rescue},
        {Escape, MstEventTypeEnum::Escape}, {WallDefense, MstEventTypeEnum::WallDefense},
        {SeasonChallenge, MstEventTypeEnum::SeasonChallenge}};
    std::string period;
    for (const auto& [stamina, type] : Events)
        if (stamina == _step.StaminaType)
        {
            const auto events = EventWindows::GetEventTimeInfoList(false);
            if (const EventTimeInfo* event = events.GetPlayable(type))
                period = Message::Get(MstMessageTypeEnum::PurchasePeriod) + ":"
                    + AppTimeUtil::GetYmdHmString(event->StartTime) + "～"
                    + AppTimeUtil::GetYmdHmString(event->EndTime);
        }
    UIUtil::SetText(_purchasePeriodText, period);
}

// ---- how much

void ApRecoverDialogContent::Step(int way)
{
    // The clamp keeps the buttons within the range that Initialize() gave the slider.
    if (IsIdle() && _slider)
        _slider->SetValue(std::clamp(_slider->Value() + float(way), _slider->Least, _slider->Most));
}

// Recomputes all that depends on the chosen count. It needs the row found by Initialize(), since
// ShowRemainCount() reads it without a test.
void ApRecoverDialogContent::UpdateValue()
{
    const int32_t count = SliderValue();
    _useGem = GetUseGemAmount(_step.StaminaType, count);
    // A negative amount means there is no valid price, so the dialog closes before anything is
    // drawn from it.
    if (_useGem < 0)
    {
        _parentDialog->ForceClose();
        return;
    }
    // The order matters: ShowPrice() sets CheckStatus afresh, and ShowRemainCount() may then
    // replace it with CountLimit, which the Yes button below depends on. The other way round the
    // day's limit would be lost.
    ShowPrice();
    ShowRemainCount();
    ShowStamina();
    UIUtil::SetText(_currentRecoverText, std::to_string(_step.RecoverAp * count));
    UIUtil::SetButtonInteractable(_minusButton, count > 1);
    UIUtil::SetButtonInteractable(_plusButton, count < _maxRecoverNum);
    _parentDialog->SetButtonInteractable(Dialog::ButtonType::Yes, _step.CheckStatus != Status::CountLimit);
}

void ApRecoverDialogContent::ShowPrice()
{
    UIUtil::SetDisplay(_nullFreeCount, _step.IsFree);
    UIUtil::SetDisplay(_nullPlus, !_step.IsFree);
    // May go below zero, which marks the shortage: 30 gems held and a cost of 50 leave -20. Yes is
    // then labelled as a purchase of gems, and Click() takes that way.
    const int64_t left = Hub<Belongings>()->GetGemSum() - _useGem;
    _step.CheckStatus = left < 0 ? Status::ShortageGem : Status::Available;
    if (_step.IsFree)
    {
        UIUtil::SetDisplay(_comContributionRankBonus, bool(_contributionBonus));
        if (_comContributionRankBonus && _contributionBonus)
            _comContributionRankBonus->Initialize(
                _contributionBonus->Id, CommonContributionRankBonus::BonusInfoType::None);
        // The first number is what would be left after this refill: with 3 free ones remaining and
        // 2 chosen it is 1, the second stays 3.
        UIUtil::SetText(_freeRecoverCountText,
            Message::Get(MstMessageTypeEnum::RemainingCountOverMax,
                {RemainingFreeRecoveries() - SliderValue(), RemainingFreeRecoveries()}));
        return;
    }
    _parentDialog->SetButtonInfo(Dialog::ButtonType::Yes,
        {.Text = Message::Get(left < 0 ? MstMessageTypeEnum::PurchaseGem : MstMessageTypeEnum::Ok)});
    UIUtil::SetText(_afterGemText, std::to_string(left));
    UIUtil::SetColor(_afterGemText, left < 0 ? _tooFew : _enough);
    UIUtil::SetText(_needGemText, _useGem > 0 ? "(-" + std::to_string(_useGem) + ")" : "");
    UIUtil::SetText(_cautionMessage,
        Message::Get(left < 0 ? MstMessageTypeEnum::GemShortSupply : MstMessageTypeEnum::FreeGemPriorUse));
    UIUtil::SetText(_changeNeedGemCautionText, Message::Get(MstMessageTypeEnum::ChangeNeedGemCautionMessage));
    UIUtil::SetDisplay(_changeNeedGemCautionText, left >= 0);
}

void ApRecoverDialogContent::ShowRemainCount()
{
    using enum MstMessageTypeEnum;
    if (_row->StaminaRecoverCountPerDay < 0) // as often as the player likes
    {
        UIUtil::SetText(_remainText, "");
        UIUtil::SetText(_messageText,
            (_requireAp > 0 ? Message::Get(ApRecoverShortMessage, {_requireAp}) + "\n" : "")
                + Message::Get(APRecoverMessage));
        return;
    }
    // Never shown below zero. At zero the count turns red and the status becomes CountLimit,
    // whatever ShowPrice() has found about the gems.
    const int64_t left = std::max<int64_t>(GetRecoverRemainCount(_step.StaminaType), 0);
    std::string count = std::to_string(left) + "/" + std::to_string(_row->StaminaRecoverCountPerDay);
    if (!left)
    {
        count = "<color=red>" + count + "</color>";
        _step.CheckStatus = Status::CountLimit;
    }
    UIUtil::SetText(_remainText, Message::Get(RemainStaminaRecover, {count}));
    UIUtil::SetText(_messageText, Message::Get(left ? APRecoverSimpleMessage : APRecoverImpossibleCount));
}

void ApRecoverDialogContent::ShowStamina()
{
    const int64_t current = GetCurrentStamina(_step.StaminaType);
    UIUtil::SetText(_beforeApText, std::to_string(current));
    UIUtil::SetText(_afterApText, std::to_string(current + _step.RecoverAp * SliderValue()));
    // Ticks become whole seconds, then minutes and seconds: 125 seconds are passed on as 2 and 5.
    // The label is hidden when there is nothing to wait for.
    const int64_t wait = GetOneRecoverTime(_step.StaminaType).Ticks / TicksPerSecond;
    UIUtil::SetDisplay(_recoverTimeText, wait > 0);
    UIUtil::SetText(_recoverTimeText,
        Message::Get(MstMessageTypeEnum::Remaining) + Message::Get(MstMessageTypeEnum::TimeMs, {wait / 60, wait % 60}));
}

void ApRecoverDialogContent::EachFrame()
{
    DialogContent::EachFrame();
    const int64_t second = QueryContext().Now().Ticks / TicksPerSecond;
    // Redraws at most once per second of the server's time, so that the countdown and stamina
    // regained meanwhile stay current. _sec is only stored when it draws, so a second passed over
    // while busy is caught up with afterwards.
    if (!_row || !IsIdle() || second == _sec)
        return;
    _sec = second;
    ShowStamina();
}

// ---- the answer

void ApRecoverDialogContent::Click(Dialog::ButtonType type)
{
    if (!IsIdle())
        return;
    const bool isYes = type == Dialog::ButtonType::Yes;
    // Send() closes the dialog itself when it is through, hence the return. For a shortage the
    // caller is told first and the dialog closed after, so the wish is known by the time the
    // caller goes on.
    if (isYes && _step.CheckStatus != Status::ShortageGem)
        return Do({this, &ApRecoverDialogContent::Send});
    if (isYes)
        OnPurchaseGem();
    _parentDialog->ForceClose();
}

Routine ApRecoverDialogContent::Send()
{
    if (!AppTimeUtil::CheckReloginDialog())
    {
        // Time has gone by: a point may have come by itself, or another day begun.
        const int32_t count = SliderValue();
        // Asks again for the chosen count, not for one step, so that RecoverAp and UseGem here are
        // totals.
        const auto status = ShopUtil::GetApRecoverStatus(_step.StaminaType, count);
        // The player agreed to the price on display. If the cost, or its being free, has changed
        // since, nothing is sent.
        const bool isAsShown = status && status->CheckStatus == Status::Available && status->UseGem == _useGem
            && status->IsFree == _step.IsFree;
        // Overflow has a message of its own and is tested first, because isAsShown is false for it
        // too.
        if (status && status->CheckStatus == Status::StaminaOverflow)
            co_yield DialogManager::OpenErrorModal(Message::Get(MstMessageTypeEnum::MsgError));
        else if (!isAsShown)
            co_yield DialogManager::TellFailure(NothingSent);
        else
        {
            const auto answer = co_await Hub<Belongings>()->SendStaminaRecover(
                _step.StaminaType, status->RecoverAp, _useGem, count, _contributionBonus);
            co_yield DialogManager::TellFailure(answer);
            // Hands on the status from before the request, whose totals InitializeResult() needs
            // to work back to the old amounts.
            if (IsSuccess(answer))
                OnCompleteSend(*status, answer->ResCode);
        }
    }
    _parentDialog->ForceClose();
}

// ---- what came of it

void ApRecoverResultDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_beforeGemText, _afterGemText, _beforeApText, _afterApText, _messageText, _useGemInfoText,
        _recoverInfoText, _icon));
}

// Works backwards from what the player holds now, so it must run after the refill has reached the
// player's data. With 90 gems now and 10 used it shows 100 and 90; stamina is reckoned the same
// way with RecoverAp subtracted.
void ApRecoverResultDialogContent::InitializeResult(ShopUtil::ApRecoverStatus status)
{
    const int64_t gems = Hub<Belongings>()->GetGemSum(), current = GetCurrentStamina(status.StaminaType);
    _icon->Initialize(status.StaminaType);
    UIUtil::SetText(_messageText, Message::Get(MstMessageTypeEnum::APRecoverResult));
    UIUtil::SetText(_useGemInfoText, Message::Get(MstMessageTypeEnum::GemInfo));
    UIUtil::SetText(_recoverInfoText, Message::Get(MstMessageTypeEnum::Ap));
    UIUtil::SetText(_beforeGemText, std::to_string(gems + status.UseGem));
    UIUtil::SetText(_afterGemText, std::to_string(gems));
    UIUtil::SetText(_beforeApText, std::to_string(current - status.RecoverAp));
    UIUtil::SetText(_afterApText, std::to_string(current));
}

} // namespace App
