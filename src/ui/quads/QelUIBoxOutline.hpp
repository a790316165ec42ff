/*
 * Holds the number of copies to either side on each axis, from which Bend derives the spacing
 * within EffectSize.
 */
#pragma once
#include "ui/quads/ModifiedShadow.hpp"

#include <algorithm>

namespace App
{

// An outline of copies on a grid.
class QelUIBoxOutline final : public ModifiedShadow
{
public:
    // At 5 on both axes there are already 11 × 11 - 1 = 120 copies of each quad.
    static constexpr int MaxHalfSampleCount = 5;

    int HalfSampleCountX() const { return _halfSampleCountX; } // to either side
    int HalfSampleCountY() const { return _halfSampleCountY; }
    // At least 1, because Bend divides EffectSize by the count.
    void SetHalfSampleCountX(int count) { _halfSampleCountX = std::clamp(count, 1, MaxHalfSampleCount); }
    void SetHalfSampleCountY(int count) { _halfSampleCountY = std::clamp(count, 1, MaxHalfSampleCount); }

    // Bound values don't pass through the setters, so the counts are tested here as well.
    bool Bends() const override { return EffectColor.A > 0 && _halfSampleCountX > 0 && _halfSampleCountY > 0; }
    void Bend(std::vector<PaintQuad>& quads, const CanvasState& state) override;

private:
    void Bind(SceneFields& fields) override
    {
        ModifiedShadow::Bind(fields);
        fields.BindOptional(NAMED(_halfSampleCountX, _halfSampleCountY));
    }

    int _halfSampleCountX = 1, _halfSampleCountY = 1;
};

} // namespace App
