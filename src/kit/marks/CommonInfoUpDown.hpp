#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// By how much a number has just changed, such as a party's might. It comes and goes.
class CommonInfoUpDown final : public QelComponent
{
public:
    void SetUp(bool isUp, int64_t value);
    Routine PlayAnimation();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<SceneObject> _upRoot, _downRoot;
    Handle<Label> _upNumText, _upNumEffectText, _downNumText, _downNumEffectText;
    Handle<ClipPlayer> _upAnimation, _downAnimation;
    bool _isSetUp = false, _isUp = true;
};

} // namespace App
