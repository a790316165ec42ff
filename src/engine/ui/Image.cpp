#include "engine/ui/Image.hpp"

#include "engine/draw/Texture.hpp"

#include <algorithm>
#include <array>
#include <cmath>

namespace Engine
{

HOVRA_COMPONENT(Image)

namespace
{

Rect Outer(const Rect& area, const Picture& picture, Vector2 scale = {1, 1}) // with shadow and halo
{
    const Picture::Sides& around = picture.Around;
    return {area.X - around.Left * scale.X, area.Y - around.Bottom * scale.Y,
        area.Width + (around.Left + around.Right) * scale.X, area.Height + (around.Top + around.Bottom) * scale.Y};
}

Vector2 OwnSize(const Picture& picture)
{
    const Picture::Sides& around = picture.Around;
    return picture.Size - Vector2{around.Left + around.Right, around.Top + around.Bottom};
}

// What a picture is stretched by to fill the area. Its shadow is, too, else it would lose its shape.
Vector2 Stretch(const Rect& area, const Picture& picture)
{
    const Vector2 own = OwnSize(picture);
    return own.X > 0 && own.Y > 0 ? Vector2{area.Width / own.X, area.Height / own.Y} : Vector2{1, 1};
}

// In the middle of the area, in its own shape.
Rect Centred(const Rect& area, const Picture& picture, float scale)
{
    const Vector2 size = OwnSize(picture) * scale, centre = area.Centre();
    return Outer({centre.X - size.X / 2, centre.Y - size.Y / 2, size.X, size.Y}, picture, {scale, scale});
}

// As large as the area allows; the shadow reaches beyond.
Rect Fit(const Rect& area, const Picture& picture)
{
    const Vector2 stretch = Stretch(area, picture);
    return Centred(area, picture, std::min(stretch.X, stretch.Y));
}

// Grown until the place that it shows fills the area. A layer of it may be empty towards one side, and grows like the
// others: the opposite side tells how far the place reaches.
Rect Cover(const Rect& area, const Picture& picture)
{
    const Picture::Sides& around = picture.Around;
    const Vector2 whole =
        OwnSize(picture) + Vector2{std::max(around.Left, around.Right), std::max(around.Top, around.Bottom)} * 2;
    return Centred(area, picture, std::max({1.0f, area.Width / whole.X, area.Height / whole.Y}));
}

} // namespace

void Image::Bind(SceneFields& fields)
{
    Graphic::Bind(fields);
    fields.Bind(NAMED(Picture, Fill, FillAmount, KeepsAspect, Covers));
}

void Image::SetPicture(std::shared_ptr<const Engine::Picture> picture)
{
    _given = std::move(picture);
    Picture.clear();
}

std::shared_ptr<const Engine::Picture> Image::GetPicture() const
{
    if (Picture.empty())
        return _given;
    if (Picture != _namedAs)
    {
        _named = Pictures::Get(_state.empty() ? Picture : NameIn(_state));
        _namedAs = Picture;
    }
    return _named;
}

std::string Image::NameIn(std::string_view state) const { return Picture + "_" + std::string(state); }

bool Image::ShowState(std::string_view state)
{
    if (!state.empty() && !Pictures::Exists(NameIn(state)))
        state = {};
    if (_state != state)
        _namedAs.clear(); // to be looked up again
    _state = state;
    return !state.empty();
}

Vector2 Image::PreferredSize() const
{
    const auto picture = GetPicture();
    return picture ? OwnSize(*picture) : Vector2();
}

void Image::SetNativeSize()
{
    GetRect()->SetWidth(PreferredSize().X);
    GetRect()->SetHeight(PreferredSize().Y);
}

void Image::Paint(Painter& painter, const CanvasState& state)
{
    const Colour tint = ShownTint() * StateTint * state.Tint * state.GroupTint;
    const auto picture = GetPicture();
    if (!picture && !Picture.empty())
        return; // nothing rather than a white block
    static const Engine::Picture plain{.Pixels = {Texture::White(), {1, 1, 2, 2}}, .Size = {1, 1}};
    const Engine::Picture& shown = picture ? *picture : plain;
    if (shown.HasMargins() && Fill == FillWay::Whole)
        return PaintSlices(painter, state, shown, tint);

    const bool hasSize = shown.Size.X > 0 && shown.Size.Y > 0;
    Rect pixels = shown.Pixels.Pixels;
    Rect area = Covers && hasSize ? Cover(state.Area, shown)
        : KeepsAspect && hasSize  ? Fit(state.Area, shown)
        : shown.HasMargins()      ? Outer(state.Area, shown)
                                  : Outer(state.Area, shown, Stretch(state.Area, shown));
    const float amount = std::clamp(FillAmount, 0.0f, 1.0f), rest = 1 - amount;
    switch (Fill)
    {
    case FillWay::Whole: break;
    case FillWay::Left:
        area.Width *= amount;
        pixels.Width *= amount;
        break;
    case FillWay::Right:
        area.X += area.Width * rest;
        pixels.X += pixels.Width * rest;
        area.Width *= amount;
        pixels.Width *= amount;
        break;
    case FillWay::Bottom:
        pixels.Y += pixels.Height * rest;
        area.Height *= amount;
        pixels.Height *= amount;
        break;
    case FillWay::Top:
        area.Y += area.Height * rest;
        area.Height *= amount;
        pixels.Height *= amount;
        break;
    case FillWay::Radial:
        if (amount < 1)
            return PaintRadial(painter, state, shown.Pixels, area, tint);
        break;
    }
    if (area.Width > 0 && area.Height > 0)
        painter.Quad(shown.Pixels, pixels, state.Place, area, tint);
}

void Image::PaintSlices(Painter& painter, const CanvasState& state, const Engine::Picture& picture, Colour tint) const
{
    const Rect &area = Outer(state.Area, picture), &pixels = picture.Pixels.Pixels;
    const Vector2 scale{pixels.Width / picture.Size.X, pixels.Height / picture.Size.Y};
    // A rectangle smaller than its margins squeezes them.
    const float squeezeX = std::min(1.0f, area.Width / std::max(1.0f, picture.Margins.Left + picture.Margins.Right));
    const float squeezeY = std::min(1.0f, area.Height / std::max(1.0f, picture.Margins.Top + picture.Margins.Bottom));
    const std::array<float, 4> x{
        0, picture.Margins.Left * squeezeX, area.Width - picture.Margins.Right * squeezeX, area.Width};
    const std::array<float, 4> y{
        0, picture.Margins.Top * squeezeY, area.Height - picture.Margins.Bottom * squeezeY, area.Height};
    const std::array<float, 4> u{
        0, picture.Margins.Left * scale.X, pixels.Width - picture.Margins.Right * scale.X, pixels.Width};
    const std::array<float, 4> v{
        0, picture.Margins.Top * scale.Y, pixels.Height - picture.Margins.Bottom * scale.Y, pixels.Height};
    for (size_t row = 0; row < 3; ++row)
        for (size_t column = 0; column < 3; ++column)
        {
            const float width = x[column + 1] - x[column], height = y[row + 1] - y[row];
            if (width > 0 && height > 0)
                painter.Quad(picture.Pixels,
                    {pixels.X + u[column], pixels.Y + v[row], u[column + 1] - u[column], v[row + 1] - v[row]},
                    state.Place, {area.X + x[column], area.Y + area.Height - y[row + 1], width, height}, tint);
        }
}

void Image::PaintRadial(
    Painter& painter, const CanvasState& state, const Spot& spot, const Rect& area, Colour tint) const
{
    // Eight wedges between the middle, the corners and the edges' middles; the last one is cut.
    static constexpr std::array<Vector2, 9> Around{
        {{0.5f, 1}, {1, 1}, {1, 0.5f}, {1, 0}, {0.5f, 0}, {0, 0}, {0, 0.5f}, {0, 1}, {0.5f, 1}}};
    const float eighths = std::clamp(FillAmount, 0.0f, 1.0f) * 8;
    for (size_t i = 0; float(i) < eighths; ++i)
    {
        const float part = std::min(1.0f, eighths - float(i));
        // Along an edge the angle and the way differ: the tangent makes them agree.
        const float way = i % 2 ? 1 - std::tan((1 - part) * Pi / 4) : std::tan(part * Pi / 4);
        const Vector2 shares[4]{{0.5f, 0.5f}, Around[i], Lerp(Around[i], Around[i + 1], way), {0.5f, 0.5f}};
        Vector2 places[4], pixels[4];
        for (int k = 0; k < 4; ++k)
        {
            places[k] = state.Place * (Vector2{area.X, area.Y} + shares[k] * area.Size());
            pixels[k] = {spot.Pixels.X + shares[k].X * spot.Pixels.Width,
                spot.Pixels.Y + (1 - shares[k].Y) * spot.Pixels.Height};
        }
        painter.Corners(spot, places, pixels, tint);
    }
}

} // namespace Engine
