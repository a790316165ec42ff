#pragma once
#include "core/App.hpp"
#include "engine/ui/CanvasElement.hpp"

namespace App
{

// Light around the image on its object. One with margins, or filled in part, glows only as far as its picture reaches.
class QelUIGlow final : public CanvasElement
{
public:
    enum class Quality // rings of samples, the more the smoother; they also carry the light farther
    {
        Low = 3,
        Medium = 5,
        High = 7
    };

    float GlowSize = 2;
    Colour GlowColor;
    float GlowIntensive = 1;
    Quality GlowQuality = Quality::Low;
    PaintLook::Blend BlendControl = PaintLook::Blend::Normal;

    void Decorate(PaintLook& look, const CanvasState& state) const override;
    bool Bends() const override { return IsLit(); }
    void Bend(std::vector<PaintQuad>& quads, const CanvasState& state) override;

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(GlowSize, GlowColor, GlowIntensive, GlowQuality, BlendControl));
    }
    bool IsLit() const { return GlowColor.A > 0 && GlowIntensive > 0; }
    float Reach() const { return GlowSize + 2 * float(GlowQuality); } // in pixels of the picture
};

} // namespace App
