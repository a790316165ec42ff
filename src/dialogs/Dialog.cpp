#include "dialogs/Dialog.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Tween.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(Dialog)

namespace
{

constexpr const char* BelowTitle = "BelowTitle"; // tags contents that leave room for a title

} // namespace

Dialog::Setting::Setting(std::string title, const std::string& content)
    : DialogType(Dialog::DialogType::App),
      Title(std::move(title)),
      CustomContent(Template::Find(content))
{
}

void Dialog::Setting::SetButtonText(ButtonType button, MstMessageTypeEnum text)
{
    ButtonInfos[button].Text = Message::Get(text);
}

void Dialog::Setting::SetYesNo(MstMessageTypeEnum yes, MstMessageTypeEnum no)
{
    ButtonSet = ButtonSetType::YesNo;
    SetButtonText(ButtonType::Yes, yes);
    SetButtonText(ButtonType::No, no);
}

void Dialog::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_canvas, _header, _customContentTop, _dialogRect, _title, _message, _animator, _block, _shield,
        _closeButton, _okButton, _nextButton, _yesButton, _noButton, _buttonRow, _defaultBodySize, _defaultButtonSize));
    fields.BindOperations(this,
        NAMED(&Dialog::OnClickClose, &Dialog::OnClickOk, &Dialog::OnClickNext, &Dialog::OnClickYes, &Dialog::OnClickNo,
            &Dialog::OnClickBlock));
}

void Dialog::WhenCreated()
{
    _stateMachine.Register(State::Layout, {this, &Dialog::UpdateLayout});
    _stateMachine.Register(State::Open, {this, &Dialog::UpdateOpen});
    _stateMachine.Register(State::Run, {this, &Dialog::UpdateRun});
    _stateMachine.Register(State::Close, {this, &Dialog::UpdateClose});
    _stateMachine.Register(State::Finish, {this, &Dialog::UpdateFinish});
    _stateMachine.Register(State::AutoDestroy, {this, &Dialog::UpdateAutoDestroy});
}

void Dialog::EachFrame()
{
    _stateMachine.Update();
    UIUtil::SetDisplay(_shield, !IsRun() || IsNeedClose());
}

// ---- setting up

void Dialog::Setup(int64_t id, Ref<Setting> setting)
{
    if (!setting || id == DialogManager::InvalidDialogId || _setting)
        return;
    _dialogId = id;
    _setting = setting;
    GetSceneObject()->Name = "Dialog_" + std::to_string(id);
    if (_canvas)
        _canvas->Order += int(id); // above those that were opened before
    _autoClose = setting->EnableAutoClose;

    SetupTexts();
    SetButtonSet(setting->ButtonSet);
    SetCloseButton(setting->EnableCloseButton);
    ApplyButtonInfo();
    SetupCustomContent();
    _stateMachine.Next(State::Layout);
}

void Dialog::SetupTexts()
{
    UIUtil::SetDisplay(_header, _setting->EnableHeader);
    SetTitle(_setting->Title);
    UIUtil::SetText(_okButton, Message::Get(MstMessageTypeEnum::Ok));
    UIUtil::SetText(_yesButton, Message::Get(MstMessageTypeEnum::Yes));
    UIUtil::SetText(_noButton, Message::Get(MstMessageTypeEnum::No));
    if (_message)
    {
        _message->Text = _setting->Message;
        _message->Align = _setting->MessageAlignment;
        _message->Anchor = _setting->MessageAnchor;
        _message->LineSpacing = _setting->SpacingOptions.Line.value_or(_message->LineSpacing);
    }
    if (_setting->EnableButtonTextOkToClose)
    {
        if (_setting->ButtonInfos[ButtonType::Ok].Text.empty())
            _setting->SetButtonText(ButtonType::Ok, MstMessageTypeEnum::Close);
        UIUtil::SetButtonSeType(_okButton, SeMap::SystemType::Tap);
        UIUtil::SetButtonSeMute(_okButton, false);
    }
}

void Dialog::SetupCustomContent()
{
    if (!_setting->CustomContent || !_customContentTop)
        return;
    _customContentObj = Instantiate(_setting->CustomContent, _customContentTop);
    _customContent = _customContentObj->GetInChildren<IDialogContent>(true);
    if (!_customContent)
        return;
    _customContent->Setup(this);
    _setting->OnSetupCustomContent(_customContentObj);
}

void Dialog::ApplyButtonInfo()
{
    _buttonWidth = _defaultButtonSize.X;
    for (const auto& [type, info] : _setting->ButtonInfos)
        _buttonWidth = std::max(_buttonWidth, std::min(SetButtonInfo(type, info), Canvas::ReferenceSize.X));
    if (_buttonWidth <= _defaultButtonSize.X || !_buttonRow)
        return;
    for (const auto& [type, info] : _setting->ButtonInfos)
        if (const AppButton* button = FindButton(type); button && type != ButtonType::Close)
            button->GetRect()->SetWidth(_buttonWidth);
    const float count = float(_setting->ButtonInfos.size());
    float shown = -_buttonRow->Spacing.X;
    for (const AppButton* button : {_okButton, _nextButton, _yesButton, _noButton})
        if (button && button->GetSceneObject()->IsActive())
            shown += button->GetRect()->GetRect().Width + _buttonRow->Spacing.X;
    const float width = std::max(shown, _buttonWidth * count + _buttonRow->Spacing.X * (count - 1))
        + _buttonRow->PaddingLeft + _buttonRow->PaddingRight;
    RectTransform* row = _buttonRow->GetRect();
    row->SetWidth(std::max(width, row->GetRect().Width));
}

void Dialog::UpdateDialogRect()
{
    if (!_dialogRect)
        return;
    RectTransform* body = _dialogRect->GetRect();
    Vector2 size = body->GetRect().Size();
    const float rise = _header && !_header->IsActive() ? _title->GetRect()->Size.Y / 2 : 0; // to the free middle
    if (_customContentObj)
    {
        if (RectTransform* content = _customContentObj->GetRect())
        {
            size = content->GetRect().Size();
            if (_customContentObj->Tag == BelowTitle)
                content->AnchoredPosition.Y += rise;
        }
    }
    else if (_message)
    {
        const Vector2 text = _message->PreferredSize();
        size.X += std::max(0.0f, text.X - _defaultBodySize.X);
        size.Y += std::max(0.0f, text.Y - _defaultBodySize.Y);
        _message->GetRect()->AnchoredPosition.Y += rise;
    }
    if (_buttonWidth > _defaultButtonSize.X && _buttonRow)
        size.X = std::max(size.X, _buttonRow->GetRect()->GetRect().Width);
    body->SetWidth(size.X);
    body->SetHeight(std::min(size.Y, Canvas::ReferenceSize.Y));
}

// ---- from opening to the end

Routine Dialog::UpdateLayout()
{
    co_yield Frame{}; // texts and contents take their sizes
    UpdateDialogRect();
    _stateMachine.Next(State::Open);
}

Routine Dialog::UpdateOpen()
{
    FadeBlockColor(true);
    co_yield UIUtil::WaitForPlayAnimation(_animator, "Begin");
    co_yield Frame{};
    _stateMachine.Next(State::Run);
}

Routine Dialog::UpdateRun()
{
    while (!IsNeedClose())
        co_yield Frame{};
    _stateMachine.Next(State::Close);
}

Routine Dialog::UpdateClose()
{
    FadeBlockColor(false);
    co_yield UIUtil::WaitForPlayAnimation(_animator, "End");
    _stateMachine.Next(State::Finish);
}

Routine Dialog::UpdateFinish()
{
    _stateMachine.Next(State::AutoDestroy);
    co_return;
}

Routine Dialog::UpdateAutoDestroy()
{
    co_yield Frame{};
    if (DialogManager::Exists())
        DialogManager::ForceDestroy(this);
}

void Dialog::FadeBlockColor(bool isShown)
{
    if (_block)
        Tween::Go(_block->Tint, isShown ? _setting->BlockColor : Colour{0, 0, 0, 0}, BlockFadeTime,
            {_block, [block = _block](Colour colour) { block->Tint = colour; }}, {.IgnoresTimeScale = true});
}

Routine Dialog::WaitAllowUserInput()
{
    while (!IsAllowUserInput())
        co_yield Frame{};
}

Routine Dialog::WaitForFinish()
{
    while (IsBusy())
        co_yield Frame{};
}

// ---- presses

bool Dialog::IsAllowUserInput() const { return IsRun() && !IsNeedClose() && DialogManager::IsTopDialog(_dialogId); }

void Dialog::Push(ButtonType type, bool playSe)
{
    if (!IsAllowUserInput())
        return;
    if (playSe)
        AppButton::PlaySe(GetButtonSe(type));
    const bool isClosing = type != ButtonType::Next && _autoClose;
    if (isClosing)
        _lastPush = type;
    if (_customContent)
        _customContent->Click(type);
    _setting->Pressed = type;
    _setting->OnClick(type);
    if (isClosing && _customContent)
        _customContent->Close(type);
}

void Dialog::OnClickBlock()
{
    if (_setting->CancelOperationType == CancelOperationType::Default)
        Cancel();
}

void Dialog::OnTapBackKey()
{
    if (_setting && _setting->CancelOperationType != CancelOperationType::IgnoreAll)
        Cancel();
}

void Dialog::Cancel()
{
    switch (_setting->ButtonSet)
    {
    case ButtonSetType::None: return Push(ButtonType::Close, false);
    case ButtonSetType::Ok: return Push(ButtonType::Ok, false);
    case ButtonSetType::Next: return Push(ButtonType::Next, false);
    case ButtonSetType::YesNo: return Push(ButtonType::No, false);
    }
}

SeMap::SystemType Dialog::GetButtonSe(ButtonType type)
{
    switch (type)
    {
    case ButtonType::Close:
    case ButtonType::No: return SeMap::SystemType::Close;
    case ButtonType::Yes:
    case ButtonType::Ok: return SeMap::SystemType::Fix;
    default: return SeMap::SystemType::Tap;
    }
}

// ---- changes while it is open

AppButton* Dialog::FindButton(ButtonType type) const
{
    switch (type)
    {
    case ButtonType::Close: return _closeButton;
    case ButtonType::No: return _noButton;
    case ButtonType::Yes: return _yesButton;
    case ButtonType::Ok: return _okButton;
    case ButtonType::Next: return _nextButton;
    default: return nullptr;
    }
}

void Dialog::SetButtonSet(ButtonSetType buttonSet)
{
    _lastPush = ButtonType::None;
    _setting->ButtonSet = buttonSet;
    UIUtil::SetDisplay(_okButton, buttonSet == ButtonSetType::Ok);
    UIUtil::SetDisplay(_nextButton, buttonSet == ButtonSetType::Next);
    UIUtil::SetDisplay(_yesButton, buttonSet == ButtonSetType::YesNo);
    UIUtil::SetDisplay(_noButton, buttonSet == ButtonSetType::YesNo);
}

float Dialog::SetButtonInfo(ButtonType type, const ButtonInfo& info)
{
    AppButton* button = FindButton(type);
    if (!button || type == ButtonType::Close)
        return 0;
    UIUtil::SetText(button, info.Text);
    button->Mute = button->Mute || info.Mute;
    const auto label = button->GetSceneObject()->GetInChildren<Label>(true);
    return label ? label->PreferredSize().X - label->GetRect()->Size.X : 0; // it is stretched: that's its margins
}

void Dialog::SetButtonInteractable(ButtonType type, bool isInteractable)
{
    UIUtil::SetButtonInteractable(FindButton(type), isInteractable);
}

void Dialog::SetCloseButton(bool isShown)
{
    _setting->EnableCloseButton = isShown;
    UIUtil::SetDisplay(_closeButton, isShown);
}

void Dialog::SetTitle(const std::string& title)
{
    _setting->Title = title;
    UIUtil::SetText(_title, title);
    constexpr float Rim = 4;
    if (_title) // the header is made for light letters: others are read by their light rim
        _title->Rim = title.starts_with("<color=") ? Rim : 0;
}

} // namespace App
