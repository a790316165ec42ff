#pragma once
#include "engine/Maths.hpp"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine
{

enum class TextAlign
{
    Left,
    Centre,
    Right
};
enum class TextAnchor
{
    Top,
    Middle,
    Bottom
};

struct TextStyle
{
    float Size = 26;
    float LeastSize = 0; // above 0: shrinks down to this until it fits
    float LineSpacing = 1.5f; // sizes between two base lines
    TextAlign Align = TextAlign::Left;
    TextAnchor Anchor = TextAnchor::Top;
    bool Wraps = true;
    bool IsRich = true; // knows tags

    bool operator==(const TextStyle&) const = default;
};

// How letters look that a text puts between <material=Name> and </material>.
struct TextLook
{
    Colour Tint, RimTint;
    float Rim = 0; // its width

    bool operator==(const TextLook&) const = default;
};
inline std::function<std::optional<TextLook>(std::string_view name)> FindTextLook; // the game has them

class Font;

// A text set into an area: where every character stands. Tags: color, alpha, size, b, space, voffset, line-height,
// line-indent, margin-right, nobr, font, material; others are taken out.
class TextLayout
{
public:
    struct Character
    {
        char32_t Code;
        Vector2 Pen; // on the base line, from the area's upper left corner; y up, so below 0
        float Size;
        Colour Tint; // multiplies the label's colour
        bool HasOwnColour; // then Tint stands alone
        bool IsBold;
        Font* Face;
        std::optional<TextLook> Look; // its colour is in Tint
        int Line;
    };
    struct Line
    {
        float Left = 0, Width = 0, BaseLine = 0;
    };

    TextLayout() = default;
    TextLayout(std::string_view text, const TextStyle& style, Vector2 area);

    std::vector<Character> Characters; // spaces, too, also those that hang over a line's end
    std::vector<Line> Lines;
    Vector2 Size; // of the text itself
    float TextSize = 0; // after shrinking
};

// The size that the text asks for in an area of this width.
Vector2 MeasureText(std::string_view text, const TextStyle& style, float width = 1e9f);

} // namespace Engine
