#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"
#include "ui/QelUICanvasGroupColor.hpp"

namespace App
{

// One of the large buttons. A cover over it takes the touches that it can't heed now.
class DungeonActionButtonIcon final : public QelComponent
{
public:
    Callback<void()> OnPointerUp, OnPointerDown, OnPointerEnter, OnPointerDownCover;

    void ChangeAttackEnable(bool isEnabled);
    void ForceDisable() { SetInteractable(false); }
    void ForceEnable() { SetInteractable(true); }
    void SetInvalidation(); // the cover stays
    void SetTimer(float remainTime);
    void SetDisplayTimer(bool isShown);
    void SetPointerExitKeepPress(bool keepsPress) { _button->PointerExitKeepPress = keepsPress; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDisabled() override { OnPointerUp(); } // no press outlasts it
    void SetInteractable(bool isInteractable);

    Handle<AppButton> _button, _coverButton;
    Handle<SceneObject> _cover;
    Handle<Label> _remainTime;
    Handle<QelUICanvasGroupColor> _canvasGroupColor;
};

} // namespace App
