#pragma once
#include "dialogs/Screen.hpp"
#include "engine/Reply.hpp"
#include "friends/profile/PlayerProfileDestiny.hpp"
#include "friends/profile/PlayerProfilePrivate.hpp"
#include "friends/profile/PlayerProfilePublic.hpp"
#include "friends/profile/PlayerProfileSns.hpp"
#include "rankings/RankingHistoryList.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

// A player's harbour pass: the player's own, where they can change what it says, or that of somebody else, who can be
// made a friend here: profile/PlayerProfileWindow.json
class PlayerProfileWindow final : public Screen
{
public:
    using Mode = ProfileMode;
    using FriendStatus = PlayerProfilePublic::FriendStatus;

    Callback<void()> OnClose; // the opener takes it away

    void Initialize(Mode mode, const Ref<ProfileDisplayData>& profile, bool isNpc = false); // whom nobody plays
    static Routine Show(Handle<SceneObject> parent, Mode mode, Ref<ProfileDisplayData> profile,
        bool isNpc = false); // until it is closed

private:
    enum class Page
    {
        Public,
        Private,
        Event,
        Destiny,
        None // not everything is known yet
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override { Do({this, &PlayerProfileWindow::Leave}); }

    Routine Load();
    Reply<PlayerProfileDestiny::Results> LoadDestinies();
    Routine LoadFriendStatus();
    void Refresh(); // after a change
    void OnTapTab(Page page);
    void UpdateUi();
    bool CanShare() const { return _mode == Mode::Self && (_page == Page::Public || _page == Page::Destiny); }
    Routine Leave();
    Routine SaveTwitterOption();

    void SetFriendStatus(FriendStatus status);
    Routine ChangeFriendship();
    Reply<int32_t> SendFriendship();
    Routine AskToBookmark();

    Handle<AppButton> _backButton;
    std::vector<Handle<AppButtonTab>> _tabs; // by Page
    std::vector<Handle<SceneObject>> _pages;
    Handle<SceneObject> _destinyTabLockIcon;
    Handle<SceneObject> _nullWindow; // where others open
    Handle<CaptureScreenButton> _captureScreenButton;
    Handle<PlayerProfilePublic> _playerProfilePublic;
    Handle<PlayerProfileSns> _playerProfileSns;
    Handle<PlayerProfilePrivate> _playerProfilePrivate;
    Handle<PlayerProfileDestiny> _playerProfileDestiny;
    Handle<RankingHistoryList> _rankingHistory;

    Mode _mode{};
    Ref<ProfileDisplayData> _profile;
    bool _isNpc = false, _isOpenDestinyTab = false;
    FriendStatus _friendStatus{};
    Page _page = Page::None;
};

} // namespace App
