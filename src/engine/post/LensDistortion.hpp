#pragma once
#include "engine/post/PostPass.hpp"

namespace Engine
{

struct LensDistortionValues
{
    float Intensity = 0; // above 0 the middle swells, below 0 it draws back; -1 to 1
    float XMultiplier = 1, YMultiplier = 1; // of that, in each direction
    Vector2 Center{0.5f, 0.5f}; // from the lower left, as a share of the picture
    float Scale = 1; // of the whole picture

    bool IsActive() const { return (Intensity != 0 && (XMultiplier != 0 || YMultiplier != 0)) || Scale != 1; }
    static constexpr auto Parameters()
    {
        using V = LensDistortionValues;
        return std::tuple(PostParameter{"_Intensity", &V::Intensity, -1, 1},
            PostParameter{"_XMultiplier", &V::XMultiplier, 0, 1}, PostParameter{"_YMultiplier", &V::YMultiplier, 0, 1},
            PostParameter{"_Center", &V::Center}, PostParameter{"_Scale", &V::Scale, 0.01f, 5});
    }
};

// Seen through a drop of water. It stands beside a Volume.
class LensDistortion final : public Component, public LensDistortionValues
{
public:
    using Values = LensDistortionValues;
    static const char* const Shader;

private:
    void Bind(SceneFields& fields) override
    {
        fields.BindOptional(NAMED(Intensity, XMultiplier, YMultiplier, Center, Scale));
    }
};

using LensDistortionPass = PostPass<LensDistortion>;

} // namespace Engine
