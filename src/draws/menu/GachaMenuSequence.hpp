#pragma once
#include "draws/GachaManager.hpp"
#include "draws/menu/GachaMenu.hpp"
#include "draws/menu/GachaScreen.hpp"
#include "menus/side/CommonMenuObject.hpp"

namespace App
{

// Lost Property, the scene: looks after what is on offer while the player looks at it, and draws.
class GachaMenuSequence final : public GachaScreen
{
public:
    struct GachaRequest
    {
        int64_t GachaId = 0;
        int64_t GachaSetId = 0; // to draw from
        int64_t ExchangeSubId = 0; // or what to give stamps for
    };

    bool IsIdle() const override { return GachaScreen::IsIdle() && !_isSliding && _commonMenu->IsClose(); }
    void ReserveShowDialog(Ref<Dialog::Setting> setting) { _reservedDialogSetting = std::move(setting); } // once idle
    void ShowGemShopDialog();
    void SetSlide(bool enable) { _isSliding = enable; }
    void SetDisplay(bool onOff) { UIUtil::SetDisplay(_root, onOff); }
    Handle<GachaMenu> GetGachaMenu() const { return _gachaMenu; }

    // For the buttons of a dialog: what follows it.
    void OpenGacha(GachaRequest request);
    void OpenSpiritCustom();
    void ShowTrialCanvas() { Do({this, &GachaMenuSequence::TryOn}); } // unless it is busy

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override;
    void EachFrame() override;
    void OnTapBack() override;

    Routine Begin();
    Routine Watch(); // over what ends and what is new
    Routine CheckNewGacha();
    Routine CheckCharacter(GachaRequest request);
    Routine DrawGacha(GachaRequest request);
    Routine Exchange(GachaRequest request);
    Routine Present(GachaManager::OpenSetting setting);
    Routine TryOn();
    void OnDisplay(bool isDisplayed);

    Handle<AppButton> _backButton;
    Handle<GachaMenu> _gachaMenu;
    Handle<SceneObject> _root, _canvasRoot; // the screen; what lies over it
    Handle<CommonMenuObject> _commonMenu;

    bool _isPrologue = false, _isSliding = false;
    Ref<Dialog::Setting> _reservedDialogSetting;
    Coroutine _watch;
};

} // namespace App
