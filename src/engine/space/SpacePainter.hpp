#pragma once
#include "engine/space/Daylight.hpp"
#include "engine/space/MeshRenderer.hpp"

namespace Engine
{

// Draws flat coloured faces for one camera. Light, folds and shadows are worked out face by face before anything goes
// to the renderer, which then only fills.
class SpacePainter
{
public:
    struct Eye
    {
        Matrix ToScreen; // to −1 … 1
        Vector3 Place;
        Vector2 Pixels; // of the picture
        float DepthStep; // what a metre nearer means for the depth, at one metre
        bool HasSeams; // soft edges out of one sample a pixel
    };
    enum class Pass
    {
        Solid,
        Blend, // see-through, hides nothing behind it
        Shadow // darkens each pixel once
    };

    SpacePainter();
    SpacePainter(const SpacePainter&) = delete;
    ~SpacePainter();

    void Begin(const Eye& eye, const Daylight& light);
    void Next(Pass pass); // for what is added from here on
    void Add(const MeshRenderer& renderer);
    void AddShadow(const MeshRenderer& renderer, float ground);
    void AddFace(const Vector3 (&corners)[4], Vector3 normal, Colour tint, bool isGlowing); // a leaf of paper
    void End();

    struct Costs
    {
        size_t Faces = 0, Shadows = 0;
    };
    Costs LastCosts;

private:
    struct Seen // a point as the renderer takes it
    {
        float X, Y, Z, W;
    };
    struct Vertex
    {
        Seen Place;
        uint8_t Tint[4];
    };
    struct Batch
    {
        Pass How;
        size_t First; // quad
    };
    Colour Light(Colour tint, Vector3 normal, Vector3 toEye, const Material& paint, bool hasSheen) const;
    Seen See(Vector3 point) const;
    void AddSeams(const Vertex (&corners)[4], const Mesh::Face& face);
    void AddSeam(const Vertex& from, const Vertex& to, Vector2 out, bool isShadow);
    Vector2 PixelOf(const Seen& place) const;
    void Draw(const Batch& batch, size_t end);

    std::vector<Vertex> _vertices, _seams, _shadowSeams;
    std::vector<Batch> _batches;
    std::vector<Vector3> _points; // of the part at hand
    std::vector<Seen> _seen; // the same
    const Mesh::Face* _faces = nullptr;
    std::vector<Vector2> _flat, _hull; // of a shadow
    std::vector<bool> _facing; // which of its faces turn their outside here
    Eye _eye;
    Daylight _light;
    Vector3 _toLight;
    unsigned _program = 0, _array = 0, _buffer = 0, _indexes = 0;
    int _hazeAt = 0, _hazeRangeAt = 0;
    size_t _indexed = 0; // quads
};

} // namespace Engine
