#pragma once
#include "core/App.hpp"
#include "engine/Component.hpp"
#include "engine/SceneFields.hpp"
#include "engine/space/Daylight.hpp"

namespace App
{

// Shadow and haze of a place.
class BgMaterialSetting final : public Component
{
public:
    Colour ShadowColor{0, 0, 0, 1}; // what a shadow leaves of the ground
    float FogColorNear = 0, FogColorFar = 100; // from the eye, in metres
    float FogColorRValue = 0, FogColorGValue = 0, FogColorBValue = 0;

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(ShadowColor, FogColorNear, FogColorFar, FogColorRValue, FogColorGValue, FogColorBValue));
    }
};

// Gives the scene's light these, as long as it is shown.
class BgMaterialSetter final : public Component
{
private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_setting)); }
    void EachFrame() override; // the light may come after it
    void WhenDisabled() override;

    Handle<BgMaterialSetting> _setting;
    Daylight* _light = nullptr; // that was changed
    Daylight _before;
};

} // namespace App
