#include "pictures/Canvas.hpp"

#include <algorithm>
#include <cstdint>
#include <cstdlib>

#include <zlib.h>

// In the place of the writer's own: half the time, smaller files. The writer frees what it gets.
static unsigned char* Compress(unsigned char* bytes, int size, int* compressedSize, int)
{
    uLongf length = compressBound(uLong(size));
    auto* compressed = static_cast<unsigned char*>(malloc(length));
    compress2(compressed, &length, bytes, uLong(size), 4);
    *compressedSize = int(length);
    return compressed;
}

#define STBIW_ZLIB_COMPRESS Compress
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#define STBI_WRITE_NO_STDIO
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-function"
#include <stb/stb_image_write.h>
#pragma clang diagnostic pop

namespace Pictures
{

void Canvas::Fill(const Mask& mask, const Paint& paint)
{
    const Frame both = mask.Covered().Within(_frame);
    for (int y = both.Top; y < both.Bottom; ++y)
    {
        const float* cover = mask.Row(y) - mask.Covered().Left;
        const Colour level = paint.At(0, y);
        Colour* row = Row(y);
        for (int x = both.Left; x < both.Right; ++x)
            if (cover[x] > 1e-4f)
            {
                const Colour colour = (paint.IsLevel() ? level : paint.At(x, y)) * cover[x];
                row[x] = row[x] * (1 - colour.a) + colour;
            }
    }
}

void Canvas::Erase(const Mask& mask)
{
    const Frame both = mask.Covered().Within(_frame);
    for (int y = both.Top; y < both.Bottom; ++y)
        for (int x = both.Left; x < both.Right; ++x)
            Row(y)[x] *= 1 - mask.Row(y)[x - mask.Covered().Left];
}

void Canvas::Keep(const Mask& mask)
{
    for (int y = 0; y < _frame.Bottom; ++y)
        for (int x = 0; x < _frame.Right; ++x)
            Row(y)[x] *= mask.At(x, y);
}

void Canvas::Glow(const Matrix& circle, Colour light, const Mask* clip)
{
    const Matrix back = circle.Inverse();
    const float reachX = std::hypot(circle.XX, circle.XY), reachY = std::hypot(circle.YX, circle.YY);
    Frame lit =
        Frame{int(circle.X - reachX), int(circle.Y - reachY), int(circle.X + reachX) + 1, int(circle.Y + reachY) + 1}
            .Within(_frame);
    if (clip)
        lit = lit.Within(clip->Covered());
    light = Premultiplied(light);
    // A transparent picture can only cover what will lie below it, so its light is mixed with what that will be.
    const Colour behind = Colour{0.25f, 0.35f, 0.45f, 0} * (light.a - light);
    for (int y = lit.Top; y < lit.Bottom; ++y)
        for (int x = lit.Left; x < lit.Right; ++x)
        {
            const float away = (back * Point{float(x) + 0.5f, float(y) + 0.5f}).Length();
            if (away >= 1)
                continue;
            float strength = away < 0.35f ? 1 - 0.58f * away / 0.35f : 0.42f * (1 - away) / 0.65f;
            if (clip)
                strength *= clip->Row(y)[x - clip->Covered().Left];
            Colour& pixel = Row(y)[x];
            pixel += (light * (1 - pixel) + behind * (1 - pixel.a)) * strength;
        }
}

void Canvas::Draw(const Canvas& other, float alpha, const Mask* clip)
{
    const Frame both = clip ? _frame.Within(clip->Covered()) : _frame;
    for (int y = both.Top; y < both.Bottom; ++y)
        for (int x = both.Left; x < both.Right; ++x)
        {
            const float cover = clip ? alpha * clip->Row(y)[x - clip->Covered().Left] : alpha;
            const Colour colour = other.Row(y)[x] * cover;
            Colour& pixel = Row(y)[x];
            pixel = pixel * (1 - colour.a) + colour;
        }
}

Canvas Canvas::Cut(const Frame& frame) const
{
    Canvas cut(frame.Width(), frame.Height());
    for (int y = 0; y < frame.Height(); ++y)
        std::copy_n(Row(frame.Top + y) + frame.Left, frame.Width(), cut.Row(y));
    return cut;
}

std::string Canvas::ToPng() const
{
    const bool isOpaque = std::ranges::all_of(_pixels, [](Colour pixel) { return pixel.a > 0.998f; });
    const int channels = isOpaque ? 3 : 4;
    std::vector<uint8_t> bytes(_pixels.size() * size_t(channels));
    uint8_t* byte = bytes.data();
    for (const Colour pixel : _pixels)
    {
        const Colour straight = (pixel.a > 0 ? pixel / pixel.a : pixel) * 255 + 0.5f;
        for (int i = 0; i < 3; ++i)
            *byte++ = uint8_t(std::clamp(straight[i], 0.f, 255.f));
        if (!isOpaque)
            *byte++ = uint8_t(std::clamp(pixel.a, 0.f, 1.f) * 255 + 0.5f);
    }
    std::string png;
    const auto append = [](void* to, void* data, int size)
    { static_cast<std::string*>(to)->append(static_cast<const char*>(data), size_t(size)); };
    stbi_write_png_to_func(
        append, &png, _frame.Width(), _frame.Height(), channels, bytes.data(), _frame.Width() * channels);
    return png;
}

} // namespace Pictures
