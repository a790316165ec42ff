#pragma once
#include "engine/draw/Atlas.hpp"

#include <string>
#include <unordered_map>

struct FT_FaceRec_;
struct FT_LibraryRec_;
struct FT_StrokerRec_;

namespace Engine
{

// A typeface: the game's own, or another that a text asks for. Measuring works without a window; glyphs are drawn into
// the atlas when first painted.
class Font
{
public:
    static Font& Instance(); // the game's own
    ~Font();
    static Font& Find(const std::string& name); // the file of that name beside it; itself where there is none

    bool Load(const std::string& path);
    bool IsLoaded() const { return _face != nullptr; }

    bool Has(char32_t character) const; // whether it can be drawn
    // In shares of the text size.
    float Advance(char32_t character);
    struct Ink
    {
        float Left = 0, Width = 0;
    };
    Ink InkOf(char32_t character) const; // what is seen of it, from the pen
    float Ascent() const { return _ascent; }
    float Descent() const { return _descent; } // above 0

    struct Glyph
    {
        Spot Picture;
        Vector2 Offset; // from the pen to the picture's lower left corner, in pixels
    };
    // `grow` widens the outline by that many pixels on every side.
    const Glyph& Get(char32_t character, float pixelSize, float grow);

private:
    Font() = default;

    FT_FaceRec_* _face = nullptr;
    FT_LibraryRec_* _library = nullptr;
    FT_StrokerRec_* _stroker = nullptr;
    std::string _path, _bytes; // the face reads from them
    float _ascent = 0.88f, _descent = 0.12f;
    std::unordered_map<char32_t, float> _advances;
    std::unordered_map<uint64_t, Glyph> _glyphs;
};

} // namespace Engine
