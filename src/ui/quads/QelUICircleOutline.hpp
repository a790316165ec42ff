#pragma once
#include "ui/quads/ModifiedShadow.hpp"

#include <algorithm>

namespace App
{

// An outline of copies on rings.
class QelUICircleOutline final : public ModifiedShadow
{
public:
    void SetCircleCount(int count) { _circleCount = std::max(count, 1); }
    void SetFirstSample(int count) { _firstSample = std::max(count, 2); } // on the inner ring
    void SetSampleIncrement(int count) { _sampleIncrement = std::max(count, 1); } // from ring to ring

    bool Bends() const override { return EffectColor.A > 0 && _circleCount > 0; }
    void Bend(std::vector<PaintQuad>& quads, const CanvasState& state) override;

private:
    void Bind(SceneFields& fields) override
    {
        ModifiedShadow::Bind(fields);
        fields.BindOptional(NAMED(_circleCount, _firstSample, _sampleIncrement));
    }

    int _circleCount = 2, _firstSample = 4, _sampleIncrement = 2;
};

} // namespace App
