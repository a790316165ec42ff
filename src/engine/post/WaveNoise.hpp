#pragma once
#include "engine/post/PostPass.hpp"

namespace Engine
{

struct WaveNoiseValues
{
    // Two waves. The first line of each: how many lie across the picture, to the right and up; how many pass in a
    // second; where it starts, as a share of one. The second: how far a crest pushes the picture to the right and up,
    // as shares of its size; how ragged it is, from 0 to 1; in how many pieces, from top to bottom.
    Rect WaveA1, WaveA2, WaveB1, WaveB2;
    Colour AddColor{0, 0, 0, 0};

    bool IsActive() const;
    static constexpr auto Parameters()
    {
        using V = WaveNoiseValues;
        return std::tuple(PostParameter{"_WaveA1", &V::WaveA1}, PostParameter{"_WaveA2", &V::WaveA2},
            PostParameter{"_WaveB1", &V::WaveB1}, PostParameter{"_WaveB2", &V::WaveB2},
            PostParameter{"_AddColor", &V::AddColor});
    }
};

// The picture sways as if seen through water, or through a bad line. It stands beside a Volume.
class WaveNoise final : public Component, public WaveNoiseValues
{
public:
    using Values = WaveNoiseValues;
    static const char* const Shader;

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(WaveA1, WaveA2, WaveB1, WaveB2, AddColor)); }
};

using WaveNoisePass = PostPass<WaveNoise>;

} // namespace Engine
