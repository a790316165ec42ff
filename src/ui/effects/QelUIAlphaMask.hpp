#pragma once
#include "core/App.hpp"
#include "engine/draw/Pictures.hpp"
#include "engine/ui/CanvasElement.hpp"

namespace App
{

// Multiplies what lies below it by the opacity of a picture over its rectangle, which may be turned: those graphics
// whose decorator asks for it.
class QelUIAlphaMask final : public CanvasElement
{
public:
    void SetMaskTexture(std::string picture) { _maskTexture = std::move(picture); }
    void SetMaskTexture(std::string picture, Vector2 tiling, Vector2 offset);
    void SetTiling(Vector2 tiling) { _tiling = tiling; }

    void Enter(CanvasState& state) override;
    void SetAlphaMaskParameter(PaintLook& look) const;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_maskTexture, _tiling, _offset)); }

    std::string _maskTexture;
    Vector2 _tiling{1, 1}, _offset;
    Affine _maskMatrix;
};

} // namespace App
