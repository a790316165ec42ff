#pragma once
#include "core/App.hpp"
#include "engine/ui/CanvasElement.hpp"

namespace App
{

// Shows the graphic on its object as a bad lamp would: torn rows, colours apart, lines.
class QelUIGlitch final : public CanvasElement
{
public:
    void Decorate(PaintLook& look, const CanvasState& state) const override;

private:
    void Bind(SceneFields& fields) override;

    PaintLook::Blend _blendControl = PaintLook::Blend::Normal;
    Vector2 _textureOffsetUV; // a share of the picture, as the next ones
    float _glitchIntensity = 0; // how far rows are torn
    float _glitchSpeed = 0.1f; // 1: a hundred times a second
    float _glitchDir = 1; // below 0: the other way
    float _glitchRotation = 0; // degrees
    float _colorPhaseIntensity = 0;
    Vector2 _colorPhaseDir;
    bool _scanlineOn = true;
    float _scanlineRange = 400; // lines in the picture
    float _scanlineBrightness = 0.25f; // what each takes away
    float _scanlineSpeed = 100; // lines a second
    float _pixelCountU = 1024, _pixelCountV = 1024; // that the picture has left
};

} // namespace App
