#pragma once
#include "dialogs/Screen.hpp"
#include "kit/marks/CommonBadge.hpp"
#include "menus/side/CommonMenuObject.hpp"
#include "records/master/web_names.hpp"

namespace App
{

// Everything about the player, the people they know, and the game itself.
class SystemMenu final : public Screen
{
public:
    Callback<void()> OnClose;
    Callback<void(Way way)> OnTranslation; // its owner leaves

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override;
    void EachFrame() override;
    void OnTapBack() override { OnClose(); }

    void OnTapWindow(AppButton* button, const Callback<Routine(SceneObject* parent)>& window);
    Routine ShowWindow(Callback<Routine(SceneObject* parent)> window);
    Handle<Screen> GetWindow() const { return _nullWindow->GetInChildren<Screen>(); }
    Routine LeaveWindow(Way way); // which keeps what was changed there
    void ShowFriendBadge(); // somebody asks
    void OnTapPage(AppButton* button, MstWebTypeEnum page);
    void OnTapLeave(AppButton* button, SceneDefine::StaticScene scene);

    Handle<SceneObject> _nullWindow;
    Handle<AppButton> _backButton, _toTitleButton;
    Handle<AppButton> _profileButton, _titleButton, _albumButton, _musicButton, _rankingButton;
    Handle<AppButton> _friendButton, _messageButton, _gemButton, _optionButton, _accountButton;
    Handle<AppButton> _helpButton, _supportButton, _contactButton, _webButton;
    Handle<CommonBadge> _friendBadge;
    Handle<CommonMenuObject> _sideMenu; // over a window that waits for the player
};

} // namespace App
