#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A button that stays on. Whoever hears of its touch decides whether it does.
class DungeonActionToggleIcon final : public QelComponent
{
public:
    Callback<void()> OnPointerDownMain;
    bool ToggleFlag = false;

    void SetButtonName(const std::string& name);
    void SetButtonEnable(bool isEnabled) { _buttonMain->SetEnabled(isEnabled); }
    void PlayAnim(bool isOn);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override;

    Handle<AppButton> _buttonMain;
    Handle<Label> _textMainBtn, _textMainBtnOff;
    Handle<ClipPlayer> _anim; // "Default", "OffToOn", "OnLoop", "OnToOff"
    Handle<SceneObject> _objOn, _objOff;
};

} // namespace App
