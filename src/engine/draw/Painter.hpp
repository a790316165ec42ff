#pragma once
#include "engine/draw/Affine.hpp"
#include "engine/draw/Atlas.hpp"
#include "engine/draw/PaintLook.hpp"

#include <optional>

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
    // `pixels` is the part of the texture, y from the top; the lower left corner of `area` gets its lower left one.
    void Quad(const std::shared_ptr<Texture>& texture, const Rect& pixels, const Affine& place, const Rect& area,
        Colour tint);
    void Corners(
        const std::shared_ptr<Texture>& texture, const Vector2 (&places)[4], const Vector2 (&pixels)[4], Colour tint);
    void SetClip(std::optional<Rect> clip); // pixels outside stay as they are
    void SetLook(const PaintLook& look);
    // For quads that lie in space, behind what is nearer; until the next Begin or Continue.
    void SetPlane(const Matrix& toScreen);
    void End();

    int DrawCalls() const { return _calls; }

private:
    struct Vertex
    {
        float X, Y, U, V;
        uint8_t Tint[4];
    };
    void Flush();
    void ApplyLook() const;

    std::vector<Vertex> _vertices;
    std::shared_ptr<Texture> _texture;
    std::optional<Rect> _clip;
    Vector2 _size;
    Matrix _plane;
    PaintLook _look;
    unsigned _program = 0, _lookProgram = 0, _array = 0, _buffer = 0, _indexes = 0;
    int _calls = 0;
};

} // namespace Engine
