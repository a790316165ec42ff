/*
 * Asks how many skip tickets to use and shows what that costs in stamina and tickets. The slider
 * bar holds the number, keeps it in its range and reports changes through OnValueChanged; the
 * dialog content answers each change by writing its labels and the Yes button anew. Ask opens the
 * dialog and shares an Answer with the content, which fills it in when the player accepts a number
 * that the stamina covers.
 */
#include "quest/detail/SkipTicketDialogContent.hpp"

#include "core/Message.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "data/rules/player/StockDef.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/item/Belongings.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player.hpp"
#include "records/user/item.hpp"
#include "shop/ShopManager.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(QuestDetailSliderBar)
HOVRA_COMPONENT(SkipTicketDialogContent)

// ---- how many

void QuestDetailSliderBar::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_useNumText, _slider, _leftButton, _rightButton));
    fields.BindOptional(NAMED(_havingNumText));
}

void QuestDetailSliderBar::WhenCreated()
{
    // A click moves the number by one. A hold does the same and also sets _held, from which
    // EachFrame carries on until the button is let go and _held is 0 again.
    const auto bind = [this](AppButton* button, int way)
    {
        UIUtil::AddListener(button, {this, [this, way] { Set(_useNum + way); }});
        UIUtil::AddListenerHold(button,
            {this, [this, way]
                {
                    _held = way;
                    Set(_useNum + way);
                }});
        UIUtil::AddListenerUp(button, {this, [this] { _held = 0; }});
    };
    bind(_leftButton, -1);
    bind(_rightButton, 1);
    // The slider's fraction is cut off, so 3.7 counts as 3; if 3 is already chosen, Set ends
    // without a report.
    _slider->OnValueChanged.Add({this, [this](float value) { Set(int64_t(value)); }});
}

void QuestDetailSliderBar::Initialize(Setting setting)
{
    _minNum = setting.MinNum;
    // With 5 tickets and a limit of 10 the top is 5; with 30 tickets it is 10.
    _canUseMaxNum = std::min(setting.HaveNum, setting.MaxNum);
    _useNum = setting.InitNum;
    UIUtil::SetText(_havingNumText, std::to_string(setting.HaveNum));
    _slider->Least = float(_minNum);
    _slider->Most = float(_canUseMaxNum);
    Show();
}

void QuestDetailSliderBar::EachFrame()
{
    if (_held)
        Set(_useNum + _held);
}

void QuestDetailSliderBar::Set(int64_t useNum)
{
    // std::clamp needs its upper bound to be no less than the lower one. With no tickets the top
    // is 0 and the least is 1, so the larger of the two is taken and the range becomes 1 to 1.
    useNum = std::clamp(useNum, _minNum, std::max(_canUseMaxNum, _minNum));
    if (useNum == _useNum)
        return;
    _useNum = useNum;
    Show();
    // Reported after the bar's own display is up to date. Initialize doesn't come through here,
    // which is why the dialog calls SetText itself after setting the bar up.
    OnValueChanged(_useNum);
}

void QuestDetailSliderBar::Show()
{
    _slider->SetValue(float(_useNum), false);
    UIUtil::SetText(_useNumText, std::to_string(_useNum));
    UIUtil::SetButtonInteractable(_leftButton, _useNum > _minNum);
    UIUtil::SetButtonInteractable(_rightButton, _useNum < _canUseMaxNum);
}

// ---- the dialog

Reply<int64_t> SkipTicketDialogContent::Ask(int32_t useApBySkip)
{
    const Answer<int64_t> useCount;
    const auto dialog =
        MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::QuestSkip), "quest/SkipTicketDialogContent");
    dialog->SetYesNo(MstMessageTypeEnum::Ok, MstMessageTypeEnum::Cancel);
    // Click decides when the dialog goes away, because Yes with too little stamina must leave it
    // open.
    dialog->EnableAutoClose = false;
    dialog->InitializeContent<SkipTicketDialogContent>(useApBySkip, useCount);
    co_yield DialogManager::OpenModal(dialog);
    co_return *useCount;
}

void SkipTicketDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(
        _questDetailSlider, _currentApText, _afterApText, _currentTicketText, _afterTicketText, _enough, _tooFew));
}

void SkipTicketDialogContent::Initialize(int32_t useApBySkip, const Answer<int64_t>& useCount)
{
    _useApBySkip = useApBySkip;
    _useCount = useCount;
    _haveTicketNum =
        FieldOf(Hub<Belongings>()->GetBasicItem(MstBasicItemIdEnum::SkipTicket), &BasicItemData::ItemCount);
    _questDetailSlider->OnValueChanged = {this, [this](int64_t) { SetText(); }};
    _questDetailSlider->Initialize({.HaveNum = _haveTicketNum, .MaxNum = StockDef::GetSkipTicketUseMaxNum(Master())});
    SetText();
}

int64_t SkipTicketDialogContent::GetAfterAp() const
{
    // Below zero means too little: with 50 stamina, 3 skips at 20 each leave -10.
    return GetCurrentStamina(MstStaminaTypeEnum::Main) - _questDetailSlider->GetUseNum() * _useApBySkip;
}

void SkipTicketDialogContent::SetText()
{
    const int64_t after = GetAfterAp();
    UIUtil::SetText(_currentApText, std::to_string(GetCurrentStamina(MstStaminaTypeEnum::Main)));
    UIUtil::SetText(_afterApText, std::to_string(after));
    UIUtil::SetColor(_afterApText, after < 0 ? _tooFew : _enough);
    UIUtil::SetText(_currentTicketText, std::to_string(_haveTicketNum));
    UIUtil::SetText(_afterTicketText, std::to_string(_haveTicketNum - _questDetailSlider->GetUseNum()));
    // When the stamina falls short, the Yes button is labelled for recovery, in step with what
    // Click then does.
    if (_parentDialog)
        _parentDialog->SetButtonInfo(Dialog::ButtonType::Yes,
            {.Text = Message::Get(after < 0 ? MstMessageTypeEnum::APRecoverTitle : MstMessageTypeEnum::Ok)});
}

void SkipTicketDialogContent::Click(Dialog::ButtonType type)
{
    // While Recover is still running, presses are ignored, so a second recovery dialog isn't
    // opened on top of the first.
    if (!TaskComponent::IsIdle())
        return;
    if (type == Dialog::ButtonType::Yes && GetAfterAp() < 0)
    {
        Do({this, &SkipTicketDialogContent::Recover});
        return;
    }
    // Cancel closes without touching the answer, and Ask then returns what it held from the start.
    if (type == Dialog::ButtonType::Yes)
        *_useCount = _questDetailSlider->GetUseNum();
    _parentDialog->ForceClose();
}

Routine SkipTicketDialogContent::Recover()
{
    // The shortfall is handed over as a positive number: -10 left asks for 10. Afterwards the
    // labels are worked out from the new stamina, and the player has to press Yes again to skip.
    co_yield ShopManager::ShowApRecoverDialog(MstStaminaTypeEnum::Main, {}, -GetAfterAp());
    SetText();
}

} // namespace App
