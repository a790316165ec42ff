#pragma once
#include "engine/draw/PaintLook.hpp"
#include "engine/draw/PaintQuad.hpp"

#include <optional>
#include <vector>

namespace Engine
{

// Draws textured, tinted quads; neighbours with one texture go out together. Places are in pixels from the lower left.
class Painter
{
public:
    Painter();
    Painter(const Painter&) = delete;
    ~Painter();

    void Begin(Vector2 size, Colour background);
    void Continue(Vector2 size); // over what is drawn already, after somebody else drew
    Vector2 Size() const { return _size; }
    // `pixels` is the part of the picture's page that is shown, y from the top; the lower left corner of `area` gets
    // its lower left one.
    void Quad(const Spot& picture, const Rect& pixels, const Affine& place, const Rect& area, Colour tint);
    void Corners(const Spot& picture, const Vector2 (&places)[4], const Vector2 (&pixels)[4], Colour tint);
    void Add(const PaintQuad& quad);

    // While there is a list, quads are kept there in place of being drawn. A label tells which letters they are.
    void KeepIn(std::vector<PaintQuad>* list) { _kept = list; }
    int Letter = -1;
    bool IsRim = false;

    void SetClip(std::optional<Rect> clip); // pixels outside stay as they are
    void SetLook(const PaintLook& look);
    // For quads that lie in space, behind what is nearer; until the next Begin or Continue.
    void SetPlane(const Matrix& toScreen);
    void End();

    int DrawCalls() const { return _calls; }

private:
    struct Packed // multiplied by its opacity
    {
        uint8_t R, G, B, A;
        explicit Packed(Colour tint);
    };
    struct Vertex
    {
        Vector2 Place, Texel;
        Packed Tint;
    };
    struct Detail // what only looks need
    {
        Vector2 Share;
        Rect Part;
    };
    void MakeRoom(const std::shared_ptr<Texture>& page);
    void Flush();

    std::vector<Vertex> _vertices;
    std::vector<Detail> _details; // as many, unless the look is plain
    std::vector<PaintQuad>* _kept = nullptr;
    std::shared_ptr<Texture> _texture;
    std::optional<Rect> _clip;
    Vector2 _size;
    Matrix _plane;
    PaintLook _look;
    bool _isPlain = true;
    unsigned _program = 0, _array = 0, _buffer = 0, _detailBuffer = 0, _indexes = 0;
    int _calls = 0;
};

} // namespace Engine
