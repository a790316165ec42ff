#pragma once
#include "core/App.hpp"
#include "engine/ui/Image.hpp"

namespace App
{

// An image that a second picture cuts out, or lies on. Both may slide, and begin again at their edges.
class QelUIMultiImage final : public Image
{
public:
    enum class ImageMultiMode
    {
        Mask,
        Decal,
        Debug // the second one alone
    };
    enum class ImageImage2UVType
    {
        Copy, // follows the first picture, with its margins
        Normalize // once over all of the image
    };

    PaintLook::Blend BlendType = PaintLook::Blend::Normal;
    std::string Image2; // a picture; without one it is white
    Colour Color2;
    ImageMultiMode MultiMode = ImageMultiMode::Mask;
    ImageImage2UVType Image2UVType = ImageImage2UVType::Copy;
    Rect UVScale{0, 0, 1, 1}, UV1Scale{0, 0, 1, 1}; // offset and scale of the first and the second one

    void CalculateWH(); // the second one keeps its size, and repeats

    void Decorate(PaintLook& look, const CanvasState& state) const override;
    bool Bends() const override { return true; }
    void Bend(std::vector<PaintQuad>& quads, const CanvasState& state) override;

private:
    void Bind(SceneFields& fields) override;
};

} // namespace App
