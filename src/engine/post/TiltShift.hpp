#pragma once
#include "engine/post/PostPass.hpp"

namespace Engine
{

struct TiltShiftValues
{
    static constexpr int SampleMin = 2, SampleMax = 10;

    float BlurPower = 0; // 0 to 1
    int SampleCount = 5;
    Vector2 BlurCenter{0.5f, 0.5f}; // of what stays sharp, from the lower left, as a share of the picture
    float RadiusX = 0, RadiusY = 0; // of the same; 0 to 1
    float BlurSmoothness = 5; // 1 to 10: how slowly the blur grows outside

    bool IsActive() const { return BlurPower > 0 && SampleCount > 0; }
    static constexpr auto Parameters()
    {
        using V = TiltShiftValues;
        return std::tuple(PostParameter{"_BlurPower", &V::BlurPower, 0, 1},
            PostParameter{"_SampleCount", &V::SampleCount, SampleMin, SampleMax},
            PostParameter{"_BlurCenter", &V::BlurCenter}, PostParameter{"_RadiusX", &V::RadiusX, 0, 1},
            PostParameter{"_RadiusY", &V::RadiusY, 0, 1}, PostParameter{"_BlurSmoothness", &V::BlurSmoothness, 1, 10});
    }
};

// Only an ellipse is sharp: the world looks like a toy. It stands beside a Volume.
class TiltShift final : public Component, public TiltShiftValues
{
public:
    using Values = TiltShiftValues;
    static const char* const Shader;

private:
    void Bind(SceneFields& fields) override
    {
        fields.BindOptional(NAMED(BlurPower, SampleCount, BlurCenter, RadiusX, RadiusY, BlurSmoothness));
    }
};

using TiltShiftPass = PostPass<TiltShift>;

} // namespace Engine
