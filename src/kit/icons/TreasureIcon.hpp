#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Image.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A closed chest: ui/TreasureIcon.json
class TreasureIcon final : public QelComponent
{
public:
    Callback<void()> OnClick;

    void SetIcon(bool onOff, int64_t treasureModelId, bool buttonOnOff); // a model without a row keeps the last picture
    void SetInteractable(bool onOff);
    void StartIn();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_simpleAnim, _icon, _button)); }
    void WhenCreated() override;

    Handle<ClipPlayer> _simpleAnim; // "Default" drops it in
    Handle<Image> _icon;
    Handle<AppButton> _button;
};

} // namespace App
