#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// How many gems the player has, free and paid ones.
class CommonGemInfo final : public QelComponent
{
public:
    Callback<void()> OnTapChargeButton;

    void Initialize();
    void UpdateGenNum(); // its owner calls it each frame

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_gemNumText, _gemChargeButton)); }

    Handle<Label> _gemNumText;
    Handle<AppButton> _gemChargeButton;
};

} // namespace App
