#pragma once
#include "ui/effects/QelUIGlow.hpp"

namespace App
{

// Lets the graphic on its object burn away: first where mask and noise are dark, with embers along the edge.
class QelUIDissolve final : public CanvasElement
{
public:
    using Quality = QelUIGlow::Quality;

    void Decorate(PaintLook& look, const CanvasState& state) const override;
    bool Bends() const override { return _dissolveAmount > 0; }
    void Bend(std::vector<PaintQuad>& quads, const CanvasState& state) override;

private:
    void Bind(SceneFields& fields) override;

    std::string _maskTex, _noiseTex; // pictures
    Vector2 _maskTexOffset, _maskTexScale{1, 1}, _noiseTexOffset, _noiseTexScale{1, 1}, _noiseScroll; // a second
    float _dissolveAmount = 0; // 1: nothing is left
    Colour _dissolveColor{0, 0, 1, 1};
    float _dissolveColorWidth = 0.001f; // a share of the way from 0 to 1
    bool _dissolveRotationEnable = true; // the fire comes from one side
    float _dissolveRotation = 0; // degrees: 0 upwards, 90 to the right
    float _brightness = 10; // of the embers
    float _cutoff = 0.5f; // how bright the patterns are where they burn half way
    float _smoothness = 0.05f;
    float _blurSize = 1, _blurIntensive = 1; // of what burns next
    Quality _blurQuality = Quality::Low;
};

} // namespace App
