#pragma once
#include "engine/post/PostPass.hpp"

namespace Engine
{

struct RadialBlurValues
{
    static constexpr int SampleMin = 2, SampleMax = 10;

    float BlurPower = 0; // 0 to 1: how much of its way to the centre each pixel is drawn out
    int SampleCount = 5;
    Vector2 BlurCenter{0.5f, 0.5f}; // from the lower left, as a share of the picture

    bool IsActive() const { return BlurPower > 0 && SampleCount > 0; }
    static constexpr auto Parameters()
    {
        using V = RadialBlurValues;
        return std::tuple(PostParameter{"_BlurPower", &V::BlurPower, 0, 1},
            PostParameter{"_SampleCount", &V::SampleCount, SampleMin, SampleMax},
            PostParameter{"_BlurCenter", &V::BlurCenter});
    }
};

// Everything rushes away from a point. It stands beside a Volume.
class RadialBlur final : public Component, public RadialBlurValues
{
public:
    using Values = RadialBlurValues;
    static const char* const Shader;

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(BlurPower, SampleCount, BlurCenter)); }
};

using RadialBlurPass = PostPass<RadialBlur>;

} // namespace Engine
