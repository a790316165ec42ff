#pragma once
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Layout.hpp"
#include "records/master/message_ids_names.hpp"
#include "ui/AppButton.hpp"
#include "ui/BackKey.hpp"

#include <map>
#include <optional>

namespace App
{

// Every question, notice and error that a screen shows. Screens fill in a Setting and hand it to the DialogManager:
//   auto setting = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
//   setting->Message = Message::Get(MstMessageTypeEnum::MsgQuit);
//   setting->ButtonSet = Dialog::ButtonSetType::YesNo;
//   setting->OnClick = {this, &Menu::OnAnswer};
//   co_yield DialogManager::OpenModal(setting);
class Dialog final : public QelComponent
{
public:
    enum class DialogType
    {
        App,
        System // takes input before every other, and lies above them
    };
    enum class ButtonSetType
    {
        None,
        Ok,
        Next,
        YesNo
    };
    enum class ButtonType
    {
        None,
        Close,
        No,
        Yes,
        Ok,
        Next // the only one that never closes the dialog
    };
    enum class CancelOperationType // what the back key and a tap beside the dialog do
    {
        Default, // both press the button that declines
        IgnoreAll,
        IgnoreOutside
    };
    enum class State
    {
        Init,
        Layout,
        Open,
        Run,
        Close,
        Finish,
        AutoDestroy
    };

    static constexpr float BlockFadeTime = 0.3f;

    struct ButtonInfo
    {
        std::string Text;
        bool Mute = false; // no sound of its own, which only Ok has that closes; the dialog's stays
    };
    struct SpacingOptions
    {
        std::optional<float> Line; // sizes between two base lines
    };

    struct Setting
    {
        static constexpr Colour DefaultBlockColor{0, 0, 0, 0.6f};

        explicit Setting(Dialog::DialogType type) : DialogType(type) {}
        Setting(std::string title, const std::string& content); // around a template of the screen's own
        // Hands the content, a component of that template, what it shows.
        template <class Content, class... Args>
        void InitializeContent(Args... args)
        {
            OnSetupCustomContent = {
                Always, [args...](SceneObject* object) { object->Get<Content>()->Initialize(args...); }};
        }
        void SetButtonText(ButtonType button, MstMessageTypeEnum text);
        void SetYesNo(MstMessageTypeEnum yes, MstMessageTypeEnum no); // both buttons, named after what they do

        Dialog::DialogType DialogType;
        std::string Title, Message;
        TextAlign MessageAlignment = TextAlign::Centre;
        TextAnchor MessageAnchor = TextAnchor::Middle;
        Dialog::SpacingOptions SpacingOptions;
        ButtonSetType ButtonSet = ButtonSetType::Ok;
        bool EnableHeader = true;
        bool EnableButtonTextOkToClose = false;
        bool EnableCloseButton = false;
        bool EnableAutoClose = true; // any press but Next closes it
        Dialog::CancelOperationType CancelOperationType = Dialog::CancelOperationType::Default;
        Colour BlockColor = DefaultBlockColor;
        std::map<ButtonType, ButtonInfo> ButtonInfos;
        Ref<const Template> CustomContent; // takes the message's place; the dialog takes its size
        Callback<void(ButtonType)> OnClick;
        ButtonType Pressed = ButtonType::None; // the last one, once it is open
        Callback<void(SceneObject*)> OnSetupCustomContent; // only for one that is an IDialogContent
    };

    class IDialogContent
    {
    public:
        virtual ~IDialogContent() = default;
        virtual void Setup(Dialog* /* parentDialog */) {}
        virtual void Click(ButtonType /* type */) {} // before Setting::OnClick
        virtual void Close(ButtonType /* type */) {} // after it, when the press closes the dialog
    };

    // The manager's part.
    void Setup(int64_t id, Ref<Setting> setting);
    int64_t DialogId() const { return _dialogId; }
    DialogType CurDialogType() const { return _setting ? _setting->DialogType : DialogType::App; }

    State GetState() const { return _stateMachine.Current(); }
    bool IsRun() const { return GetState() == State::Run; }
    bool IsBusy() const { return GetState() < State::Finish; }
    bool IsNeedClose() const { return _requestForceClose || _lastPush != ButtonType::None; }
    bool IsAllowUserInput() const; // it runs, lies on top, and nothing was pressed that closes it
    Routine WaitAllowUserInput();
    Routine WaitForFinish();

    void ForceClose() { _requestForceClose = true; } // once it is open; tells nobody
    void SetAutoClose(bool isEnabled) { _autoClose = isEnabled; }
    void SetButtonSet(ButtonSetType buttonSet); // a press that was about to close the dialog no longer does
    float SetButtonInfo(ButtonType type, const ButtonInfo& info); // returns the width that the button asks for
    void SetButtonInteractable(ButtonType type, bool isInteractable);
    void SetCloseButton(bool isShown);
    void SetTitle(const std::string& title);
    std::string GetTitle() const { return _setting ? _setting->Title : ""; }
    std::string GetMessage() const { return _setting ? _setting->Message : ""; }
    std::string GetCustomContentName() const { return _customContentObj ? _customContentObj->Name : ""; }
    static SeMap::SystemType GetButtonSe(ButtonType type);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenEnabled() override { _backKey.Push(this, {this, &Dialog::OnTapBackKey}); }
    void WhenDisabled() override { _backKey.Pop(this); }
    void EachFrame() override;

    Routine UpdateLayout();
    Routine UpdateOpen();
    Routine UpdateRun();
    Routine UpdateClose();
    Routine UpdateFinish();
    Routine UpdateAutoDestroy();

    void OnClickClose() { Push(ButtonType::Close, true); }
    void OnClickOk() { Push(ButtonType::Ok, !_setting->EnableButtonTextOkToClose); }
    void OnClickNext() { Push(ButtonType::Next, true); }
    void OnClickYes() { Push(ButtonType::Yes, true); }
    void OnClickNo() { Push(ButtonType::No, true); }
    void OnClickBlock();
    void OnTapBackKey();
    void Cancel();
    void Push(ButtonType type, bool playSe);

    void SetupTexts();
    void SetupCustomContent();
    void ApplyButtonInfo();
    void UpdateDialogRect();
    void FadeBlockColor(bool isShown);
    AppButton* FindButton(ButtonType type) const;

    Handle<Canvas> _canvas;
    Handle<SceneObject> _header, _customContentTop, _dialogRect, _shield;
    Handle<Label> _title, _message;
    Handle<ClipPlayer> _animator; // "Begin" and "End"
    Handle<Image> _block;
    Handle<AppButton> _closeButton, _okButton, _nextButton, _yesButton, _noButton;
    Handle<LineLayout> _buttonRow;
    Vector2 _defaultBodySize{700, 210}, _defaultButtonSize{248, 60};

    int64_t _dialogId = -1;
    StateMachine<State> _stateMachine{State::Init};
    Ref<Setting> _setting;
    Handle<SceneObject> _customContentObj;
    Handle<IDialogContent> _customContent;
    BackKeyUtil _backKey;
    ButtonType _lastPush = ButtonType::None; // the one that closes the dialog
    bool _autoClose = false, _requestForceClose = false;
    float _buttonWidth = 0; // of those that were given a label
};

} // namespace App

ENUM_MEMBERS(App::Dialog::ButtonType, {"None", 0}, {"Close", 1}, {"No", 2}, {"Yes", 3}, {"Ok", 4}, {"Next", 5});
