#include "engine/space/SpacePainter.hpp"

#include "engine/draw/Shader.hpp"

#include <algorithm>
#include <cstddef>
#include <GLES3/gl3.h>

namespace Engine
{

namespace
{

constexpr const char* SpaceVertices = R"(#version 300 es
layout(location = 0) in vec4 place;
layout(location = 1) in vec4 tint;
uniform vec3 haze;
uniform vec2 hazeRange; // where it sets in, 1 / how far it grows
out vec4 colour;
void main()
{
    gl_Position = place;
    float share = clamp((place.w - hazeRange.x) * hazeRange.y, 0.0, 1.0);
    colour = vec4(mix(tint.rgb, haze, share) * tint.a, tint.a);
})";

constexpr const char* SpacePixels = R"(#version 300 es
precision mediump float;
in vec4 colour;
out vec4 result;
void main()
{
    result = colour;
})";

constexpr float ShadowLift = 0.015f; // over the ground, in metres
constexpr float SeamLift = 0.003f; // towards the eye
constexpr float ShortestSeam = 0.5f; // in pixels
constexpr float Nearest = 0.1f; // what comes nearer to the eye has no seams

// The corners of the smallest outline without dents around these points, anticlockwise.
void FindHull(std::vector<Vector2>& points, std::vector<Vector2>& hull)
{
    std::sort(points.begin(), points.end(), [](Vector2 a, Vector2 b) { return a.X != b.X ? a.X < b.X : a.Y < b.Y; });
    hull.clear();
    const auto add = [&hull](Vector2 point, size_t first)
    {
        while (hull.size() >= first + 2)
        {
            const Vector2 a = hull[hull.size() - 2], b = hull.back() - a, c = point - a;
            if (b.X * c.Y - b.Y * c.X > 0)
                break;
            hull.pop_back();
        }
        hull.push_back(point);
    };
    for (const Vector2 point : points)
        add(point, 0);
    const size_t upper = hull.size() - 1;
    for (auto point = points.rbegin() + 1; point != points.rend(); ++point)
        add(*point, upper);
    hull.pop_back(); // the first one again
}

} // namespace

SpacePainter::SpacePainter() : _program(MakeProgram(SpaceVertices, SpacePixels))
{
    _hazeAt = glGetUniformLocation(_program, "haze");
    _hazeRangeAt = glGetUniformLocation(_program, "hazeRange");
    glGenVertexArrays(1, &_array);
    glBindVertexArray(_array);
    glGenBuffers(1, &_buffer);
    glGenBuffers(1, &_indexes);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexes);
    glBindBuffer(GL_ARRAY_BUFFER, _buffer);
    glEnableVertexAttribArray(0);
    glVertexAttribPointer(0, 4, GL_FLOAT, GL_FALSE, sizeof(Vertex), nullptr);
    glEnableVertexAttribArray(1);
    glVertexAttribPointer(
        1, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), reinterpret_cast<const void*>(offsetof(Vertex, Tint)));
}

SpacePainter::~SpacePainter()
{
    glDeleteProgram(_program);
    glDeleteVertexArrays(1, &_array);
    glDeleteBuffers(1, &_buffer);
    glDeleteBuffers(1, &_indexes);
}

void SpacePainter::Begin(const Eye& eye, const Daylight& light)
{
    _vertices.clear();
    _seams.clear();
    _shadowSeams.clear();
    _batches = {{Pass::Solid, 0}};
    _eye = eye;
    _light = light;
    _toLight = light.ToLight.Normalized();
    LastCosts = {};
}

void SpacePainter::Next(Pass pass) { _batches.push_back({pass, _vertices.size() / 4}); }

Colour SpacePainter::Light(Colour tint, Vector3 normal, Vector3 toEye, const Material& paint, bool hasSheen) const
{
    const float light =
        std::min(0.18f + 0.82f * std::max(0.0f, Vector3::Dot(normal, _toLight)) + 0.12f * normal.Y, 1.0f);
    const Vector3 falls = Lerp(_light.Cool, _light.Warm, light);
    Colour lit = tint * Colour{falls.X, falls.Y, falls.Z} * paint.Shade;
    if (hasSheen)
    {
        const float away = 1 - std::min(Vector3::Dot(normal, toEye), 1.0f), rim = away * away * away;
        lit = lit + paint.RimTint * (rim * paint.Rim * paint.RimFactor + paint.RimAdded);
        if (paint.Select > 0)
            lit = lit + paint.SelectTint * (paint.Select * (0.3f + 0.7f * away));
    }
    return lit;
}

namespace
{

void Pack(Colour colour, float alpha, uint8_t (&bytes)[4])
{
    const auto byte = [](float share) { return uint8_t(std::clamp(share, 0.0f, 1.0f) * 255 + 0.5f); };
    bytes[0] = byte(colour.R);
    bytes[1] = byte(colour.G);
    bytes[2] = byte(colour.B);
    bytes[3] = byte(alpha);
}

} // namespace

SpacePainter::Seen SpacePainter::See(Vector3 p) const
{
    const auto& m = _eye.ToScreen.M;
    const auto row = [&](size_t i) { return m[i] * p.X + m[i + 4] * p.Y + m[i + 8] * p.Z + m[i + 12]; };
    return {row(0), row(1), row(2), row(3)};
}

Vector2 SpacePainter::PixelOf(const Seen& place) const
{
    return Vector2{place.X, place.Y} / place.W * _eye.Pixels * 0.5f;
}

// Around what is seen of a part, and around its shadow, lies a seam one pixel wide that fades away: smooth edges
// without several samples a pixel.
void SpacePainter::AddSeam(const Vertex& from, const Vertex& to, Vector2 out, bool isShadow)
{
    const Vector2 step = out * Vector2{2 / _eye.Pixels.X, 2 / _eye.Pixels.Y};
    Vertex seam[4]{from, to, to, from};
    for (size_t i = 0; i < 4; ++i)
    {
        Seen& place = seam[i].Place;
        place.Z -= SeamLift * _eye.DepthStep / place.W; // before the neighbour that shares the edge
        if (i < 2)
            continue;
        place.X += step.X * place.W;
        place.Y += step.Y * place.W;
        if (isShadow)
            std::fill(std::begin(seam[i].Tint), std::end(seam[i].Tint), uint8_t(255));
        else
            seam[i].Tint[3] = 0;
    }
    std::vector<Vertex>& seams = isShadow ? _shadowSeams : _seams;
    seams.insert(seams.end(), seam, seam + 4);
}

void SpacePainter::AddSeams(const Vertex (&corners)[4], const Mesh::Face& face)
{
    Vector2 at[4];
    for (size_t i = 0; i < 4; ++i)
    {
        if (corners[i].Place.W < Nearest)
            return;
        at[i] = PixelOf(corners[i].Place);
    }
    const auto cross = [](Vector2 a, Vector2 b) { return a.X * b.Y - a.Y * b.X; };
    const float side = cross(at[2] - at[0], at[3] - at[1]) + cross(at[1] - at[0], at[2] - at[0]) < 0 ? 1.0f : -1.0f;
    for (size_t i = 0; i < 4; ++i)
    {
        const size_t next = (i + 1) % 4;
        if (face.Beside[i] >= 0 && _facing[size_t(face.Beside[i])] == _facing[size_t(&face - _faces)])
            continue; // a fold
        const Vector2 way = at[next] - at[i];
        const float length = way.Length();
        if (length > ShortestSeam)
            AddSeam(corners[i], corners[next], Vector2{-way.Y, way.X} * (side / length), false);
    }
}

void SpacePainter::Add(const MeshRenderer& renderer)
{
    const Material& paint = renderer.Paint;
    for (const Mesh::Part& part : renderer.GetMesh()->Parts)
    {
        const Matrix& place = renderer.Joints()[part.Joint];
        _points.clear();
        _seen.clear();
        for (const Vector3 point : part.Points)
        {
            _points.push_back(place.Direction(point) + place.Position());
            _seen.push_back(See(_points.back()));
        }
        _faces = part.Faces.data();
        _facing.clear();
        for (const Mesh::Face& face : part.Faces)
            _facing.push_back(Vector3::Dot(place.Direction(face.Normal), _eye.Place - _points[face.Corners[0]]) >= 0);
        for (const Mesh::Face& face : part.Faces)
        {
            const Vector3 way = _eye.Place - _points[face.Corners[0]];
            Vector3 normal = place.Direction(face.Normal);
            if (!_facing[size_t(&face - _faces)])
            {
                if (face.IsClosed)
                    continue;
                normal = -normal;
            }
            Vertex vertex{};
            const Colour tint = face.Tint * paint.Tint;
            if (face.IsGlowing)
                Pack(tint + paint.Emission, tint.A, vertex.Tint);
            else
                Pack(Light(tint, normal.Normalized(), way.Normalized(), paint, face.HasSheen) + paint.Emission, tint.A,
                    vertex.Tint);
            const float nearer = face.Front > 0 ? face.Front / way.Length() : 0;
            Vertex corners[4];
            for (size_t i = 0; i < 4; ++i)
            {
                const uint16_t corner = face.Corners[i];
                vertex.Place = nearer > 0 ? See(Lerp(_points[corner], _eye.Place, nearer)) : _seen[corner];
                corners[i] = vertex;
            }
            _vertices.insert(_vertices.end(), corners, corners + 4);
            if (_eye.HasSeams)
                AddSeams(corners, face);
            ++LastCosts.Faces;
        }
    }
}

void SpacePainter::AddShadow(const MeshRenderer& renderer, float ground)
{
    Vertex vertex{};
    Pack({_light.Shadow.X, _light.Shadow.Y, _light.Shadow.Z}, 1, vertex.Tint);
    const auto fall = [&](Vector3 point)
    {
        const float height = std::max(point.Y - ground, 0.0f);
        return Vector2{point.X + _light.ShadowWay.X * height, point.Z + _light.ShadowWay.Y * height};
    };
    std::vector<Vertex> outline;
    for (const Mesh::Part& part : renderer.GetMesh()->Parts)
    {
        const Matrix& place = renderer.Joints()[part.Joint];
        for (const auto& piece : part.Pieces)
        {
            _flat.clear();
            for (const uint16_t point : piece)
                _flat.push_back(fall(place.Direction(part.Points[point]) + place.Position()));
            FindHull(_flat, _hull);
            if (_hull.size() < 3)
                continue;
            outline.clear();
            for (const Vector2 point : _hull)
            {
                vertex.Place = See({point.X, ground + ShadowLift, point.Y});
                outline.push_back(vertex);
            }
            const size_t count = outline.size();
            for (size_t i = 1; i + 1 < count; i += 2)
                for (const size_t corner : {size_t(0), i, i + 1, std::min(i + 2, count - 1)})
                    _vertices.push_back(outline[corner]);
            LastCosts.Shadows += (count - 1) / 2;
            if (!_eye.HasSeams
                || std::any_of(outline.begin(), outline.end(), [](const Vertex& v) { return v.Place.W < Nearest; }))
                continue;
            for (size_t i = 0; i < count; ++i)
            {
                const Vertex &from = outline[i], &to = outline[(i + 1) % count];
                const Vector2 way = PixelOf(to.Place) - PixelOf(from.Place);
                const float length = way.Length();
                if (length > ShortestSeam) // seen from above the outline runs anticlockwise
                    AddSeam(from, to, Vector2{way.Y, -way.X} / length, true);
            }
        }
    }
}

void SpacePainter::AddFace(const Vector3 (&corners)[4], Vector3 normal, Colour tint, bool isGlowing)
{
    static const Material plain;
    const Vector3 way = _eye.Place - corners[0];
    if (Vector3::Dot(normal, way) < 0)
        normal = -normal;
    Vertex vertex{};
    Pack(isGlowing ? tint : Light(tint, normal, way.Normalized(), plain, true), tint.A, vertex.Tint);
    for (const Vector3 corner : corners)
    {
        vertex.Place = See(corner);
        _vertices.push_back(vertex);
    }
    ++LastCosts.Faces;
}

void SpacePainter::Draw(const Batch& batch, size_t end)
{
    if (batch.First == end)
        return;
    const bool isSolid = batch.How == Pass::Solid, isShadow = batch.How == Pass::Shadow;
    glDepthMask(isSolid);
    if (isSolid)
        glDisable(GL_BLEND);
    else
        glEnable(GL_BLEND);
    if (isShadow)
    {
        glBlendFunc(GL_ZERO, GL_SRC_COLOR);
        glEnable(GL_STENCIL_TEST);
        glStencilFunc(GL_EQUAL, 0, 0xFF);
        glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
        glUniform3f(_hazeAt, 1, 1, 1); // it fades away in the haze
    }
    glDrawElements(GL_TRIANGLES, GLsizei((end - batch.First) * 6), GL_UNSIGNED_INT,
        reinterpret_cast<const void*>(batch.First * 6 * sizeof(uint32_t)));
    if (isShadow)
    {
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        glDisable(GL_STENCIL_TEST);
        glUniform3f(_hazeAt, _light.Haze.R, _light.Haze.G, _light.Haze.B);
    }
}

void SpacePainter::End()
{
    for (const auto& [pass, seams] : {std::pair(Pass::Shadow, &_shadowSeams), std::pair(Pass::Blend, &_seams)})
    {
        Next(pass);
        _vertices.insert(_vertices.end(), seams->begin(), seams->end());
    }
    const size_t quads = _vertices.size() / 4;
    glBindVertexArray(_array);
    if (quads > _indexed)
    {
        _indexed = quads + quads / 2;
        std::vector<uint32_t> indexes;
        for (size_t quad = 0; quad < _indexed; ++quad)
            for (const size_t corner : {0, 1, 2, 0, 2, 3})
                indexes.push_back(uint32_t(quad * 4 + corner));
        glBufferData(
            GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indexes.size() * sizeof(uint32_t)), indexes.data(), GL_STATIC_DRAW);
    }
    glBindBuffer(GL_ARRAY_BUFFER, _buffer);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(_vertices.size() * sizeof(Vertex)), _vertices.data(), GL_STREAM_DRAW);
    glUseProgram(_program);
    glUniform3f(_hazeAt, _light.Haze.R, _light.Haze.G, _light.Haze.B);
    const Vector2 range = _light.HazeRange;
    glUniform2f(_hazeRangeAt, range.X, 1 / std::max(range.Y - range.X, 0.01f));
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    for (size_t i = 0; i < _batches.size(); ++i)
        Draw(_batches[i], i + 1 < _batches.size() ? _batches[i + 1].First : quads);
    glDepthMask(GL_TRUE);
    glDisable(GL_DEPTH_TEST);
    glEnable(GL_BLEND);
}

} // namespace Engine
