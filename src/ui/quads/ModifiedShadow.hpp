#pragma once
#include "core/App.hpp"
#include "engine/ui/CanvasElement.hpp"

namespace App
{

// Repeats the graphic on its object in one colour behind itself; each class below has its own places for the copies.
class ModifiedShadow : public CanvasElement
{
public:
    Colour EffectColor{0, 0, 0, 0.5f};
    Vector2 EffectDistance{1, -1}; // of all copies
    bool UseGraphicAlpha = true;
    Vector2 EffectSize; // how far they reach, in canvas units

protected:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(EffectColor, EffectSize));
        fields.BindOptional(NAMED(EffectDistance, UseGraphicAlpha));
    }
    // The graphic's own quads are always the last `count`, on top of all copies.
    void AddCopy(std::vector<PaintQuad>& quads, size_t count, Vector2 offset) const
    {
        for (size_t i = quads.size() - count, end = quads.size(); i < end; ++i)
        {
            quads.emplace_back(quads[i]);
            for (PaintQuad::Corner& corner : quads[i].Corners)
            {
                corner.Place += EffectDistance + offset;
                corner.Tint = EffectColor.WithAlpha(EffectColor.A * (UseGraphicAlpha ? corner.Tint.A : 1));
            }
        }
    }
};

} // namespace App
