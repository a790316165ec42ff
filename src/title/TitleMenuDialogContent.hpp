#pragma once
#include "core/StateMachine.hpp"
#include "dialogs/Dialog.hpp"
#include "net/api/WebApi.hpp"

namespace App
{

// The title's menu: news, help, legal pages, the cache and the picture quality. It needs no login.
class TitleMenuDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    void Setup(Dialog* parentDialog) override;
    void Click(Dialog::ButtonType) override { _closeRequest = true; }
    void Close(Dialog::ButtonType) override { _closeRequest = true; }
    bool IsIdle() const { return _stateMachine.IsState(State::Idle); }

private:
    enum class State
    {
        Init,
        Wait,
        Idle,
        ShowInfo,
        ShowPage,
        CacheClear,
        Setting,
        Finish
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }

    Routine UpdateWait();
    Routine UpdateIdle();
    Routine UpdateShowInfo();
    Routine UpdateShowPage();
    Routine UpdateCacheClear();
    Routine UpdateSetting();
    Routine UpdateFinish();

    void AddEntry(AppButton* button, State state, MstWebTypeEnum page = {});
    bool ClearCaches(); // all of them, whatever happens to one; false when something is left

    Handle<AppButton> _infoButton, _contactButton, _tosButton, _privacyPolicyButton, _cacheClearButton, _settingButton,
        _paymentServicesActButton, _disclaimerButton, _copyrightNoticeButton;

    Handle<Dialog> _parentDialog;
    StateMachine<State> _stateMachine{State::Init};
    WebApi _webApi; // a failure here is not worth a question
    MstWebTypeEnum _page = {};
    bool _closeRequest = false;
};

} // namespace App
