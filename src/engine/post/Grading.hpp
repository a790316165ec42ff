#pragma once
#include "engine/post/PostPass.hpp"

namespace Engine
{

struct GradingValues
{
    float Saturation = 1; // 0: grey
    Colour Tint{1, 1, 1, 1}; // what the light is like
    Colour Veil{0, 0, 0, 0}; // lies over everything, as thick as its alpha says
    Colour Edge{0, 0, 0, 0}; // the same towards the corners
    float EdgeWidth = 0.6f; // of the way from a corner to the middle

    bool IsActive() const { return Saturation != 1 || !(Tint == Colour{1, 1, 1, 1}) || Veil.A > 0 || Edge.A > 0; }
    static constexpr auto Parameters()
    {
        using V = GradingValues;
        return std::tuple(PostParameter{"_Saturation", &V::Saturation, 0, 2}, PostParameter{"_Tint", &V::Tint},
            PostParameter{"_Veil", &V::Veil}, PostParameter{"_Edge", &V::Edge},
            PostParameter{"_EdgeWidth", &V::EdgeWidth, 0, 1});
    }
};

// Everything is seen in another light. It stands beside a Volume.
class Grading final : public Component, public GradingValues
{
public:
    using Values = GradingValues;
    static const char* const Shader;

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(Saturation, Tint, Veil, Edge, EdgeWidth)); }
};

using GradingPass = PostPass<Grading>;

} // namespace Engine
