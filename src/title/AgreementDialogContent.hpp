#pragma once
#include "core/StateMachine.hpp"
#include "dialogs/Dialog.hpp"

namespace App
{

// Asks the player to agree to what stands on web pages, and opens them. It belongs into a dialog with Yes and No.
class AgreementDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    struct Setting
    {
        Callback<void(bool isAgreed)> OnConfirmResult;
    };

    void Initialize(Setting setting) { _setting = std::move(setting); }
    bool IsIdle() const { return _stateMachine.IsState(State::Idle); }

    void Setup(Dialog* parentDialog) override { _parentDialog = parentDialog; }
    void Click(Dialog::ButtonType type) override { _setting.OnConfirmResult(type == Dialog::ButtonType::Yes); }
    void Close(Dialog::ButtonType) override { _stateMachine.Next(State::Finish); }

private:
    enum class State
    {
        Wait,
        Idle,
        ShowPage,
        Finish
    };
    struct Page
    {
        Handle<AppButton> Button;
        MstWebTypeEnum Type{};
        void Bind(SceneFields& fields);
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    Routine UpdateWait();
    Routine UpdateShowPage();

    std::vector<Page> _pages;
    Setting _setting;
    Handle<Dialog> _parentDialog;
    StateMachine<State> _stateMachine{State::Wait};
    MstWebTypeEnum _page{};
};

} // namespace App
