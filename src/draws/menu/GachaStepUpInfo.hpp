#pragma once
#include "draws/GachaUtil.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// How far the player has come in a draw with steps, and the way to what each of them brings.
class GachaStepUpInfo final : public QelComponent
{
public:
    void Initialize(const GachaUtil::StepUpInfo& info, const Callback<void()>& onClickDetailButton);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_loopTop, _loopCountText, _detailButton)); }

    Handle<SceneObject> _loopTop;
    Handle<Label> _loopCountText;
    Handle<AppButton> _detailButton;
};

} // namespace App
