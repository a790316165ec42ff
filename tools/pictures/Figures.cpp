#include "pictures/Figures.hpp"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <stdexcept>

namespace Pictures
{

namespace
{

// Outlines of the game's typeface; one unit is the text size, y down from the base line.
class Typeface
{
public:
    Typeface()
    {
        if (FT_Init_FreeType(&_library) || FT_New_Face(_library, HOVRA_FONT, 0, &_face))
            throw std::runtime_error("no font " HOVRA_FONT);
    }
    Typeface(const Typeface&) = delete;
    ~Typeface()
    {
        FT_Done_Face(_face);
        FT_Done_FreeType(_library);
    }

    Path Outline(char32_t character) const
    {
        Path path;
        if (FT_Load_Char(_face, character, FT_LOAD_NO_SCALE))
            return path;
        const FT_Outline_Funcs steps{
            .move_to = [](const FT_Vector* to, void* out) { return static_cast<Path*>(out)->MoveTo(Of(to)), 0; },
            .line_to = [](const FT_Vector* to, void* out) { return static_cast<Path*>(out)->LineTo(Of(to)), 0; },
            .conic_to = [](const FT_Vector* bend, const FT_Vector* to, void* out)
            { return static_cast<Path*>(out)->BendTo(Of(bend), Of(to)), 0; },
            .cubic_to = [](const FT_Vector* bend1, const FT_Vector* bend2, const FT_Vector* to, void* out)
            { return static_cast<Path*>(out)->CurveTo(Of(bend1), Of(bend2), Of(to)), 0; },
            .shift = 0,
            .delta = 0};
        FT_Outline_Decompose(&_face->glyph->outline, &steps, &path);
        return path * Matrix::Scale(1 / float(_face->units_per_EM));
    }

private:
    static Point Of(const FT_Vector* point) { return {float(point->x), -float(point->y)}; }

    FT_Library _library = nullptr;
    FT_Face _face = nullptr;
};

} // namespace

void DrawFigures(Drawing& drawing)
{
    constexpr std::string_view Figures = "0123456789+-., 0";
    const Typeface typeface;
    const float width = drawing.Area.Right / 4, height = drawing.Area.Bottom / 4, size = height * 0.98f;
    for (size_t i = 0; i < Figures.size(); ++i)
    {
        const Path figure = typeface.Outline(char32_t(Figures[i]));
        if (figure.Lines().empty())
            continue;
        const Box box = figure.Bounds();
        const Matrix place = Matrix::Move(width * (float(i % 4) + 0.5f), height * (float(i / 4) + 0.86f))
            * Matrix::Scale(size) * Matrix::Move(-(box.Left + box.Right) / 2, 0);
        const float strength = i + 1 == Figures.size() ? 0.4f : 1;
        drawing.Line(figure * place, height / 9, WithAlpha(drawing.Named("ink"), strength));
        drawing.Fill(figure * place, WithAlpha(ParseColour("#FFFFFF"), strength));
    }
}

} // namespace Pictures
