#pragma once
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/ui/Label.hpp"
#include "records/protocol/account.hpp"
#include "ui/AppButton.hpp"
#include "ui/BackKey.hpp"

namespace App
{

// The title screen, and the road from a tap to the game: version, terms, account, login, design data, player. Whatever
// fails on it leads back to its beginning.
class TitleSequence final : public QelComponent
{
public:
    // From anywhere. A message is shown on arrival; with autoLogin the player needn't tap.
    static void ReturnToTitle(bool autoLogin, std::string dialogTitle = {}, std::string dialogMsg = {});

    void RequestInit();
    bool IsIdle() const { return _stateMachine.IsState(State::Idle); }

private:
    enum class State
    {
        Init,
        Prepare,
        Idle,
        VersionCheck,
        TermsOfService,
        Login,
        RegisterUser,
        WaitMasterData,
        WaitGetUser,
        DownloadAssetBundle,
        TransitHome,
        TitleMenu,
        AppExit
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override { _backKey.Pop(this); }
    void EachFrame() override { _stateMachine.Update(); }

    Routine UpdateInit();
    Routine UpdatePrepare();
    Routine UpdateVersionCheck();
    Routine UpdateTermsOfService();
    Routine UpdateLogin();
    Routine UpdateRegisterUser();
    Routine UpdateWaitMasterData();
    Routine UpdateWaitGetUser();
    Routine UpdateDownloadAssetBundle();
    Routine UpdateTransitHome();
    Routine UpdateTitleMenu();
    Routine UpdateAppExit();

    void OnClickGameStart();
    void GoAside(State state); // from a button of the title, if it is idle
    static Routine AskAgreement(MstMessageTypeEnum title, const char* content, Callback<void(bool)> callback);
    void ShowAccount();
    Routine Fail(int32_t code); // tells it and begins anew
    Routine Fail(std::string message);
    Routine ShowBan();

    Handle<SceneObject> _uiRoot;
    Handle<AppButton> _gameStart, _menuButton;
    Handle<SceneObject> _tapToStart;
    Handle<Label> _appVersion, _friendCode;

    BackKeyUtil _backKey;
    StateMachine<State> _stateMachine{State::Init};
    Text _responseTosVersion; // of the last version check

    static inline bool _autoLogIn = false;
    static inline std::string _autoDialogTitle, _autoDialogMsg;
};

} // namespace App
