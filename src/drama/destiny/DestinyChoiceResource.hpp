/*
 * Gives the flow of a choice scene one object through which it reaches the scene's parts, loads
 * their pictures and switches screens, cover, camera and texts. Handles to the parts come from the
 * scene fields through Bind, and the getters pass them on. PostLoadProcess needs a finished Load
 * before it, and Clear gives back what was loaded. The loader is a member, so what it holds is
 * shared by the slots, the menu and the monologue stage.
 */
#pragma once
#include "core/QelComponent.hpp"
#include "dialogs/TapScreen.hpp"
#include "drama/destiny/DestinyChoiceResourceLoader.hpp"
#include "drama/player/DramaScreenTap.hpp"
#include "engine/camera/Camera.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Reply.hpp"
#include "engine/ui/Image.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// Declared by name only, since the header needs no more than handles to them; the code that uses
// their members includes their headers.
class DestinyChoiceConclusion;
class DestinyChoiceIntroduction;
class DestinyChoiceKeyCharaControl;
class DestinyChoiceMakeDecision;
class DestinyChoiceMenuControl;
class DestinyChoiceMessageWindowControl;
class DestinyChoiceMonologue;
class DestinyChoiceMonologueStageControl;
class DestinyChoiceMonologueTextControl;
class DestinyChoiceOption;
class DestinyChoiceSpeechA;
class DestinyChoiceSpeechB;
class DramaMeatballMenu;
class DramaNospoilersIcon;

// All that stands in the Question's scene, and the pictures that it gets.
class DestinyChoiceResource final : public QelComponent
{
public:
    Handle<App::DramaScreenTap> DramaScreenTap;

    Handle<DestinyChoiceIntroduction> Introduction() const { return _destinyChoiceIntroduction; }
    Handle<DestinyChoiceSpeechA> SpeechA() const { return _destinyChoiceSpeechA; }
    Handle<DestinyChoiceMonologue> Monologue() const { return _destinyChoiceMonologue; }
    Handle<DestinyChoiceSpeechB> SpeechB() const { return _destinyChoiceSpeechB; }
    Handle<DestinyChoiceMakeDecision> MakeDecision() const { return _destinyChoiceMakeDecision; }
    Handle<DestinyChoiceConclusion> Conclusion() const { return _destinyChoiceConclusion; }
    Handle<DestinyChoiceMenuControl> MenuCtrl() const { return _destinyChoiceMenuCtrl; }
    Handle<DestinyChoiceMessageWindowControl> MessageWindowCtrl() const { return _destinyChoiceMessageWindowControl; }

    Routine Setup();
    // The reply is false when a picture of the scene has a type the loader doesn't know; then none
    // of its queued requests is started.
    Reply<bool> Load(Ref<const DestinyChoicePlayParameter> parameter);
    void PostLoadProcess(const DestinyChoicePlayParameter& parameter); // what was loaded goes where it is shown
    void Clear();

    void SetDisplayCanvasObjects(bool onOff);
    void SetMainCameraActive(bool onOff) { UIUtil::SetDisplay(_mainCamera, onOff); }
    void DisplayNoSpoilersIcon();
    void SetVisibleMenuButton(bool onOff);
    void SetVisibleSkipButton(bool onOff);
    void SetVisibleHideObjects(bool onOff); // what could be seen through the cover
    // A routine to wait on: true ends after a second of cover, false once "Out" has played.
    Routine SetVisibleBlackScreen(bool onOff);
    // Starts the same "Out" without waiting for it.
    void HideBlackScreen() { UIUtil::PlaySafe(_destinyChoiceComBlk, "Out"); }
    void ShowTapScreen(const TapScreen::Setting& setting);
    void HideTapScreen();
    void CloseMenu();

    void InitMonologueText();
    void StartMonologueText(const std::string& message, const Callback<void()>& callback);
    void SetMonologueBackground(int64_t backgroundId);
    void SetMonologueChara(int64_t charaId, int64_t bodyId);
    // Whether people stand where they look right beside others, or all alike.
    void SetKeyCharaOffset(MstDestinyRouteTypeFlags route);
    void ResetKeyCharaOffset(MstDestinyRouteTypeFlags route);

private:
    using KeyCharaCtrls = std::vector<Handle<DestinyChoiceKeyCharaControl>>;

    void Bind(SceneFields& fields) override;
    void OnClickSkipButton();
    void OnClickMeatballMenu();
    void SetKeyCharas(
        const KeyCharaCtrls& slots, const std::vector<DestinyChoicePlayParameter::KeyCharaSetting>& charas) const;
    const KeyCharaCtrls& KeyCharasOf(MstDestinyRouteTypeFlags route) const
    {
        // Every value other than A means route B here, Invalid too.
        return route == MstDestinyRouteTypeFlags::A ? _routeAKeyCharaCtrls : _routeBKeyCharaCtrls;
    }

    Handle<DestinyChoiceIntroduction> _destinyChoiceIntroduction;
    Handle<DestinyChoiceSpeechA> _destinyChoiceSpeechA;
    Handle<DestinyChoiceMonologue> _destinyChoiceMonologue;
    Handle<DestinyChoiceSpeechB> _destinyChoiceSpeechB;
    Handle<DestinyChoiceMakeDecision> _destinyChoiceMakeDecision;
    Handle<DestinyChoiceConclusion> _destinyChoiceConclusion;
    std::vector<Handle<Image>> _visionImages, _monologueBooks;
    // Their sizes set how many people can be seen per route, whatever the parameter holds.
    KeyCharaCtrls _routeAKeyCharaCtrls, _routeBKeyCharaCtrls;
    Handle<DestinyChoiceMonologueTextControl> _monologueTextCtrl;
    Handle<DestinyChoiceMonologueStageControl> _monologueStageCtrl;
    Handle<DestinyChoiceMenuControl> _destinyChoiceMenuCtrl;
    Handle<DestinyChoiceMessageWindowControl> _destinyChoiceMessageWindowControl;
    // Lent to the message window in Setup and not part of either route's slots.
    Handle<DestinyChoiceKeyCharaControl> _destinyChoiceMessageWindowCharaCtrl;
    std::vector<Handle<SceneObject>> _canvasObjects, _aspectedTops, _hideObjects;
    Ref<const Template> _tapScreenPrefab;
    // Null while no tap screen is up; ShowTapScreen fills it and HideTapScreen empties it.
    Handle<TapScreen> _tapScreen;
    Handle<Camera> _mainCamera;
    Handle<DramaNospoilersIcon> _noSpoilersIcon;
    Handle<DramaMeatballMenu> _meatballMenu;
    Handle<DestinyChoiceOption> _destinyChoiceOption;
    Handle<ClipPlayer> _destinyChoiceComBlk; // covers the screen
    // Has to keep its loads until Clear, as the parts show pictures that come from it.
    DestinyChoiceResourceLoader _resourceLoader;
};

} // namespace App
