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
    // Of what stands in space: how many pixels wide it is drawn at most, and samples for each of them. It fills the
    // screen all the same.
    static inline float MostWidth = 1440;
    static inline int Samples = 1;
    static inline bool HasSoftEdges = true; // drawn as such, where one sample a pixel has to do
    static inline float ShadowDistance = 60; // from the camera, in units of the world; 0: no shadows
};

} // namespace Engine
