#pragma once
#include "core/StateMachine.hpp"
#include "data/rules/settings/MstCommonSettingParamRecordExtensions.hpp"
#include "dialogs/Dialog.hpp"
#include "net/api/WebApi.hpp"
#include "records/protocol/account.hpp"
#include "records/user/profile.hpp"
#include "ui/BackKey.hpp"

namespace App
{

// The title screen, and the road from a tap to the game: version, terms, account, login, design data, player,
// downloads. Whatever fails on it leads back to its beginning. Beside the road lie a few menus, which need no login or
// one of their own, and the game's book, which stays when the service has ended.
class TitleSequence final : public QelComponent
{
public:
    // From anywhere. A message is shown on arrival; with autoLogin the player needn't tap.
    static void ReturnToTitle(bool autoLogin, std::string dialogTitle = {}, std::string dialogMsg = {});
    static inline bool IsBusyReturnTitle = false; // until the title has begun anew
    static void Rebuild(); // from the title itself, when its texts have changed

    static bool IsAccountEmpty();
    static Reply<bool> AskForRoom(); // for an account, until the player gives up
    static Routine ShowAccountNotFound();
    // What the device knows of the player; with All, the account as well. Every step is taken; false when one failed.
    static bool ClearAccountLog();
    static bool ClearAccountAll();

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
        SnsConfirm,
        DownloadAssetBundle,
        Refund,
        Recollection,
        BranchTransit,
        TransitPrologue,
        TransitHome,
        TransitQuest, // an interrupted one is being started
        TitleMenu,
        AppExit,
        ManualDownload,
        TransferMenu
    };
    enum class RecollectionError
    {
        None = 0,
        PrologueNotFinish = -900,
        UserDataNotFound = -901,
        MasterNotFound = -902,
        BundleNotFound = -903
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override { _backKey.Pop(this); }
    void EachFrame() override { _stateMachine.Update(); }

    // ---- the screen

    Routine UpdateInit();
    static void InitAssets(bool isOnline);
    Routine UpdatePrepare();
    Routine UpdateIdle();
    void SetServiceStatusUI(RefundPeriodStatus status);
    void ShowAccount();
    void OnClickGameStart();
    void GoAside(State state); // from a button of the title, if it is idle

    // ---- the account

    Routine UpdateVersionCheck();
    Routine UpdateTermsOfService();
    Routine UpdateLogin();
    Routine UpdateRegisterUser();

    // Whether it went well; the player has been told of a failure.
    Reply<bool> ExecVersionCheck();
    Reply<bool> ExecTermsOfService(); // those of the offline app
    Reply<bool> ExecLogin();
    Reply<bool> ExecGetUserData();
    static Reply<bool> AskForRoom(Callback<bool()> canSave);
    Routine AskStartAfresh(); // of a player whom the server doesn't know
    static void TellReporter(); // who plays, and where
    Routine AdjustClientTime(bool ignoreError);
    Routine ShowOperatorMessage();
    Routine ShowBan();
    bool FollowRedirect(const ProtocolVersionCheckResponse* answer); // to another server; false when there is none

    // ---- into the game

    Routine UpdateWaitMasterData();
    Routine UpdateWaitGetUser();
    Routine UpdateSnsConfirm();
    Routine UpdateDownloadAssetBundle();
    Routine UpdateBranchTransit();
    Routine UpdateTransitPrologue();
    Routine UpdateTransitHome();

    static void ApplyDeviceSettings(); // that the design data have for this device
    Reply<bool> SendGraphicSpec(OptionData::Graphic level);
    static Routine ShowGraphicSpecChange(OptionData::Graphic level);
    Reply<bool> CheckQuestRestart(); // offers to go on with an interrupted one; whether the player does

    // ---- beside the road

    Routine UpdateTitleMenu();
    Routine UpdateAppExit();
    Routine UpdateManualDownload();
    static Reply<bool> DownloadEverything(); // false when the player broke it off
    Routine UpdateTransferMenu();
    Routine UpdateRefund();
    Routine ShowRefund();

    Routine UpdateRecollection();
    Reply<std::optional<RecollectionError>> RefreshRecollectionData(); // none when the player has been told

    Routine Fail(int32_t code); // tells it and begins anew
    Routine Fail(std::string message);

    Handle<SceneObject> _uiRoot;
    Handle<AppButton> _gameStart, _menuButton, _downloadButton, _transferButton, _refundButton, _recollectionButton;
    Handle<SceneObject> _tapToStart;
    Handle<Label> _tapToStartText, _appVersion, _friendCode;
    Handle<SceneObject> _appendTop, _refundTop, _dlPeriodTop; // what remains after the service's end
    Handle<Label> _refundPeriod, _dlPeriod;

    BackKeyUtil _backKey;
    WebApi _webApi; // for what may fail in silence
    StateMachine<State> _stateMachine{State::Init};
    Text _responseTosVersion; // of the last version check
    std::optional<State> _versionCheckNextState; // where a button leads, once the server was asked whether it is there
    std::string _srcTapToStartText;

    static inline bool _autoLogIn = false;
    static inline std::string _autoDialogTitle, _autoDialogMsg;
};

} // namespace App
