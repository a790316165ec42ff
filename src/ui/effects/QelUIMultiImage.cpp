/*
 * Draws an image whose corners also carry a place in a second picture. Decorate hands that
 * picture, its colour and the mode to the look, while Bend sets for each corner where it is
 * sampled. The first picture's own pixels move only when UVScale differs from the whole picture.
 */
#include "ui/effects/QelUIMultiImage.hpp"

#include "ui/effects/PatternOf.hpp"
#include "ui/quads/QuadArea.hpp"

namespace App
{

HOVRA_COMPONENT(QelUIMultiImage)

void QelUIMultiImage::Bind(SceneFields& fields)
{
    Image::Bind(fields);
    fields.Bind(NAMED(Image2, MultiMode));
    fields.BindOptional(NAMED(BlendType, Color2, Image2UVType, UVScale, UV1Scale));
}

void QelUIMultiImage::CalculateWH()
{
    const auto second = Image2.empty() ? nullptr : Pictures::Get(Image2);
    if (!second)
        return;
    const Vector2 size = GetRect()->GetRect().Size();
    // A rectangle 300 wide over a picture 100 wide gives 3. The offsets stay as they were, and
    // without a second picture nothing changes.
    UV1Scale.Width = size.X / second->Size.X;
    UV1Scale.Height = size.Y / second->Size.Y;
}

void QelUIMultiImage::Decorate(PaintLook& look, const CanvasState&) const
{
    look.MeetBy(BlendType);
    look.Repeats = UVScale != Rect{0, 0, 1, 1};
    look.Effect = PaintLook::SecondPicture{PatternOf(Image2), Color2, PaintLook::SecondPicture::Way(MultiMode)};
}

void QelUIMultiImage::Bend(std::vector<PaintQuad>& quads, const CanvasState&)
{
    // Scale first, then offset: a share of 0.5 with scale 2 and offset 0.25 becomes 1.25.
    const auto place = [](const Rect& scale, Vector2 share)
    { return Vector2{share.X * scale.Width + scale.X, share.Y * scale.Height + scale.Y}; };
    const Rect area = AreaOf(quads);
    for (PaintQuad& quad : quads)
        for (PaintQuad::Corner& corner : quad.Corners)
        {
            const Vector2 first = quad.ShareOf(corner);
            corner.Share =
                place(UV1Scale, Image2UVType == ImageImage2UVType::Copy ? first : ShareIn(area, corner.Place));
            if (UVScale != Rect{0, 0, 1, 1})
                corner.Pixel = quad.PixelAt(place(UVScale, first));
        }
}

} // namespace App
