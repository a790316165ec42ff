/*
 * Clips touches to its rectangle and hands its picture to the looks that ask for it. Enter has to
 * come first, as it works out the matrix.
 */
#include "ui/effects/QelUIAlphaMask.hpp"

namespace App
{

HOVRA_COMPONENT(QelUIAlphaMask)

void QelUIAlphaMask::SetMaskTexture(std::string picture, Vector2 tiling, Vector2 offset)
{
    _maskTexture = std::move(picture);
    _tiling = tiling;
    _offset = offset;
}

void QelUIAlphaMask::Enter(CanvasState& state)
{
    const Rect& area = state.Area;
    // The unit square is laid onto the area and placed; the inverse leads back to shares of the
    // rectangle.
    _maskMatrix = (state.Place * Affine{area.Width, 0, 0, area.Height, area.X, area.Y}).Inverse();
    state.TouchClip = CanvasState::Within(state.TouchClip, state.OnScreen());
}

void QelUIAlphaMask::SetAlphaMaskParameter(PaintLook& look) const
{
    if (const auto picture = Pictures::Get(_maskTexture))
        look.Masked = {picture->Pixels.Page, picture->Pixels.Pixels, _maskMatrix, _tiling, _offset};
}

} // namespace App
