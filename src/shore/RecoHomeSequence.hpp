#pragma once
#include "dialogs/Screen.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Gestures.hpp"
#include "home/HomeArrow.hpp"
#include "menus/home/HomeButton.hpp"
#include "shore/RecoHomeCharacter.hpp"

namespace App
{

// The Quiet Shore: what stays when the service has ended. Nobody is asked for anything; all of it lies on the device.
class RecoHomeSequence final : public Screen
{
private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override;
    void OnTapBack() override { Leave(SceneDefine::StaticScene::Title); }

    Routine Open();
    Routine ShowAlbum();
    void Leave(SceneDefine::StaticScene scene);
    void OnTapLeave(AppButton* button, SceneDefine::StaticScene scene);
    void OnSwipe(const Swipe& swipe);
    void Turn(void (HomeCharacter::*way)()); // to whoever stands beside them
    void SetBackgroundObj(const Ref<const Template>& background);

    Handle<SceneObject> _nullBackground, _nullWindow, _backgroundObject;
    Handle<ClipPlayer> _rootAnimation; // "In"
    Handle<RecoHomeCharacter> _homeCharacter;
    Handle<HomeArrow> _homeArrow;
    Handle<Gestures> _quickSwipe;
    Handle<HomeButton> _varnelButton; // glows as it did at home
    Handle<AppButton> _charaButton, _albumButton, _musicButton, _backButton;
};

} // namespace App
