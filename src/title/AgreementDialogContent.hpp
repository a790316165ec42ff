#pragma once
#include "core/StateMachine.hpp"
#include "dialogs/Dialog.hpp"

namespace App
{

// Asks the player to agree to what stands on web pages, and opens them. It belongs into a dialog with Yes and No.
class AgreementDialogContent : public QelComponent, public Dialog::IDialogContent
{
public:
    struct Setting
    {
        Callback<void(bool isAgreed)> OnConfirmResult;
    };

    void Initialize(Setting setting);
    bool IsIdle() const { return _stateMachine.IsState(State::Idle); }

    void Setup(Dialog* parentDialog) override { _parentDialog = parentDialog; }
    void Click(Dialog::ButtonType type) override { _setting.OnConfirmResult(type == Dialog::ButtonType::Yes); }
    void Close(Dialog::ButtonType) override { _stateMachine.Next(State::Finish); }

protected:
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    void AddPage(AppButton* button, MstWebTypeEnum page);
    virtual std::string Question() const = 0;

    Handle<Label> _confirmText;

private:
    enum class State
    {
        Init,
        Wait,
        Idle,
        Page,
        Finish
    };

    Routine UpdateWait();
    Routine UpdatePage();

    Setting _setting;
    Handle<Dialog> _parentDialog;
    StateMachine<State> _stateMachine{State::Init};
    MstWebTypeEnum _page = {};
};

} // namespace App
