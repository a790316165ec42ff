#include "engine/draw/Font.hpp"

#include "base/Log.hpp"
#include "base/SafeFile.hpp"

#include <algorithm>
#include <filesystem>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H
#include <map>

namespace Engine
{

Font& Font::Instance()
{
    static Font font;
    return font;
}

Font& Font::Find(const std::string& name)
{
    static std::map<std::string, std::unique_ptr<Font>> others;
    std::unique_ptr<Font>& font = others[name];
    if (!font)
    {
        font.reset(new Font);
        const std::filesystem::path path = std::filesystem::path(Instance()._path).replace_filename(name + ".ttf");
        if (std::filesystem::exists(path))
            font->Load(path);
    }
    return font->IsLoaded() ? *font : Instance();
}

Font::~Font()
{
    FT_Stroker_Done(_stroker);
    FT_Done_Face(_face);
    FT_Done_FreeType(_library);
}

bool Font::Load(const std::string& path)
{
    if (!_library && FT_Init_FreeType(&_library))
        return false;
    const auto bytes = Shared::ReadWholeFile(path);
    if (!bytes)
    {
        Shared::Log::Error("engine", "no font ", path);
        return false;
    }
    if (_face)
        FT_Done_Face(_face);
    _face = nullptr;
    _path = path;
    _bytes = *bytes;
    if (FT_New_Memory_Face(
            _library, reinterpret_cast<const FT_Byte*>(_bytes.data()), FT_Long(_bytes.size()), 0, &_face))
        return false;
    if (!_stroker)
        FT_Stroker_New(_library, &_stroker);
    _ascent = float(_face->ascender) / float(_face->units_per_EM);
    _descent = -float(_face->descender) / float(_face->units_per_EM);
    _advances.clear();
    _glyphs.clear();
    return true;
}

bool Font::Has(char32_t character) const { return _face && FT_Get_Char_Index(_face, character) != 0; }

float Font::Advance(char32_t character)
{
    if (!_face)
        return character < 0x80 ? 0.5f : 1;
    const auto [found, isNew] = _advances.try_emplace(character);
    if (isNew && !FT_Load_Char(_face, character, FT_LOAD_NO_SCALE))
        found->second = float(_face->glyph->metrics.horiAdvance) / float(_face->units_per_EM);
    return found->second;
}

Font::Ink Font::InkOf(char32_t character) const
{
    if (!_face || FT_Load_Char(_face, character, FT_LOAD_NO_SCALE))
        return {0, 1};
    const auto& metrics = _face->glyph->metrics;
    const auto em = float(_face->units_per_EM);
    return {float(metrics.horiBearingX) / em, float(metrics.width) / em};
}

const Font::Glyph& Font::Get(char32_t character, float pixelSize, float grow)
{
    constexpr size_t MostGlyphs = 16384; // some pages full
    constexpr float Steps = 64; // FreeType counts in 64ths of a pixel
    constexpr float Most = Atlas::PageSize / 4; // a text may ask for any size; with its outline a glyph fits on a page
    pixelSize = std::min(std::max(0.0f, pixelSize), Most); // 0 for what is no number
    grow = std::min(std::max(0.0f, grow), Most);
    const auto size = uint64_t(pixelSize * 4 + 0.5f), outline = uint64_t(grow * Steps + 0.5f);
    const uint64_t key = uint64_t(character) | size << 24 | outline << 44;
    if (_glyphs.size() >= MostGlyphs && !_glyphs.contains(key))
        _glyphs.clear(); // texts that grow or shrink come in every size; those in sight are soon drawn again
    const auto [found, isNew] = _glyphs.try_emplace(key);
    Glyph& made = found->second;
    if (!isNew || !_face)
        return made;

    FT_Set_Char_Size(_face, 0, FT_F26Dot6(float(size) / 4 * Steps), 72, 72);
    FT_Glyph glyph = nullptr;
    if (FT_Load_Char(_face, character, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) || FT_Get_Glyph(_face->glyph, &glyph))
        return made;
    if (outline)
    {
        FT_Stroker_Set(_stroker, FT_Fixed(outline), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&glyph, _stroker, false, true);
    }
    if (!FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true))
    {
        const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
        const FT_Bitmap& coverage = drawn->bitmap;
        std::vector<uint8_t> pixels(size_t(coverage.width) * coverage.rows * 4);
        for (size_t y = 0; y < coverage.rows; ++y)
            for (size_t x = 0; x < coverage.width; ++x)
                for (size_t k = 0; k < 4; ++k)
                    pixels[(y * coverage.width + x) * 4 + k] = coverage.buffer[y * size_t(coverage.pitch) + x];
        made.Picture = Atlas::Instance().Add(int(coverage.width), int(coverage.rows), pixels.data());
        made.Offset = {float(drawn->left), float(drawn->top) - float(coverage.rows)};
    }
    FT_Done_Glyph(glyph);
    return made;
}

} // namespace Engine
