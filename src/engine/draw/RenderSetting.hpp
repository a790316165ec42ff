#pragma once

namespace Engine
{

// What the renderer may spend on things that stand in space. The canvas always looks its best.
struct RenderSetting
{
    enum class Preset
    {
        Low,
        Medium,
        High,
        RecoLow // for looking at a single model
    };

    static inline Preset Quality = Preset::Medium;
    static inline float ShadowDistance = 60; // from the camera, in units of the world; 0: no shadows
};

} // namespace Engine
