#include "engine/ui/Label.hpp"

#include "engine/draw/Font.hpp"

#include <algorithm>
#include <cmath>

namespace Engine
{

HOVRA_COMPONENT(Label)

namespace
{

// The typeface has one weight: larger texts are thickened by an outline in their own colour, half of it outside.
float Thickness(float size, bool isBold)
{
    return (size >= 26 ? 0.35f : size >= 22 ? 0.175f : 0) + (isBold ? 0.5f : 0);
}

} // namespace

void Label::Bind(SceneFields& fields)
{
    Graphic::Bind(fields);
    fields.Bind(NAMED(Text, Size, LeastSize, LineSpacing, Align, Anchor, Wraps, IsRich, RimTint, Rim));
}

TextStyle Label::Style() const { return {Size, LeastSize, LineSpacing, Align, Anchor, Wraps, IsRich}; }

const TextLayout& Label::LayoutIn(Vector2 area) const
{
    const TextStyle style = Style();
    if (Text != _laidText || style != _laidStyle || area != _laidArea)
    {
        _layout = TextLayout(Text, style, area);
        _laidText = Text;
        _laidStyle = style;
        _laidArea = area;
    }
    return _layout;
}

const TextLayout& Label::Layout() const { return LayoutIn(GetRect()->GetRect().Size()); }

TextLayout Label::LayoutOf(std::string_view text) const
{
    return TextLayout(text, Style(), GetRect()->GetRect().Size());
}

Vector2 Label::PreferredSize() const { return Measure(Text); }
Vector2 Label::SizeInOneLine() const { return MeasureText(Text, Style()); }

Vector2 Label::Measure(std::string_view text) const
{
    return MeasureText(text, Style(), Wraps && GetRect()->GetRect().Width > 0 ? GetRect()->GetRect().Width : 1e9f);
}

void Label::Paint(Painter& painter, const CanvasState& state)
{
    if (Text.empty())
        return;
    const TextLayout& layout = LayoutIn(state.Area.Size());
    const Affine& place = state.Place;
    const float scale = std::sqrt(place.XX * place.XX + place.XY * place.XY);
    if (scale < 0.01f)
        return;
    const bool isLevel = place.XY == 0 && place.YX == 0;
    const Vector2 corner{state.Area.X, state.Area.Y + state.Area.Height};
    const ICharacterMover* const mover = Mover;
    const bool hasRims = Rim > 0
        || std::any_of(layout.Characters.begin(), layout.Characters.end(),
            [](const TextLayout::Character& character) { return character.Look && character.Look->Rim > 0; });

    const Colour shown = ShownTint();
    const auto paint = [&](bool isRim)
    {
        for (size_t i = 0; i < layout.Characters.size() && (VisibleCharacters < 0 || int(i) < VisibleCharacters); ++i)
        {
            const TextLayout::Character& character = layout.Characters[i];
            if (character.Code == ' ' || character.Code == 0x3000 || character.Code == 0xa0)
                continue;
            const float rim = !isRim ? 0 : character.Look ? character.Look->Rim : Rim;
            if (isRim && rim <= 0)
                continue;
            const float grow = Thickness(character.Size, character.IsBold) + rim;
            const Font::Glyph& glyph = character.Face->Get(character.Code, character.Size * scale, grow * scale);
            if (!glyph.Picture.Page)
                continue;
            const Colour own =
                character.HasOwnColour ? character.Tint.WithAlpha(character.Tint.A * shown.A) : character.Tint * shown;
            const Colour around = character.Look ? character.Look->RimTint : RimTint;
            Colour tint = (isRim ? around.WithAlpha(around.A * own.A) : own) * StateTint * state.Tint * state.GroupTint;
            Affine at;
            if (mover)
                mover->Arrange(i, character, at, tint);
            const Vector2 pen = corner + character.Pen;
            Affine glyphPlace = place * Affine{1, 0, 0, 1, pen.X, pen.Y} * at;
            if (isLevel) // whole pixels keep the strokes sharp
            {
                glyphPlace.X = std::round(glyphPlace.X);
                glyphPlace.Y = std::round(glyphPlace.Y);
            }
            const Rect& pixels = glyph.Picture.Pixels;
            painter.Letter = int(i);
            painter.IsRim = isRim;
            painter.Quad(glyph.Picture, pixels, glyphPlace,
                {glyph.Offset.X / scale, glyph.Offset.Y / scale, pixels.Width / scale, pixels.Height / scale}, tint);
        }
    };
    if (hasRims)
        paint(true);
    paint(false);
    painter.Letter = -1;
}

} // namespace Engine
