#include "engine/space/MeshRenderer.hpp"

#include <algorithm>

namespace Engine
{

void MeshRenderer::SetMesh(Shared::Ref<const Mesh> mesh)
{
    _mesh = std::move(mesh);
    _places.resize(_mesh ? _mesh->Joints.size() : 1);
    _triangles = {};
}

void MeshRenderer::WhenEnabled()
{
    _all.push_back(this);
    _groundVersion += Stands == Kind::Ground;
    for (SceneObject* object = GetSceneObject(); object; object = object->Parent())
        if (const auto renderer = object->Get<MeshRenderer>(); renderer && renderer->Stands == Kind::Solid)
            _carrier = object;
}

void MeshRenderer::WhenDisabled()
{
    std::erase(_all, this);
    _groundVersion += Stands == Kind::Ground;
}

std::optional<float> MeshRenderer::HeightAt(Vector3 point) const
{
    constexpr float Step = 0.3f; // feet may be that deep in it
    const Vector3 away = point - Middle();
    if (!_mesh || away.X * away.X + away.Z * away.Z > Radius() * Radius())
        return std::nullopt;
    const Vector3 from = _places.front().Inverse().Point(point + Up * Step);
    std::optional<float> highest;
    for (const Mesh::Part& part : _mesh->Parts)
        for (const Mesh::Face& face : part.Faces)
            for (const size_t last : {2, 3})
            {
                const Vector3 a = part.Points[face.Corners[0]] - from, b = part.Points[face.Corners[last - 1]] - from,
                              c = part.Points[face.Corners[last]] - from;
                const auto cross = [](Vector3 v, Vector3 w) { return v.X * w.Z - v.Z * w.X; };
                const float ab = cross(a, b), bc = cross(b, c), ca = cross(c, a), whole = ab + bc + ca;
                if (whole == 0 || ab * whole < 0 || bc * whole < 0 || ca * whole < 0)
                    continue;
                const float height = (a.Y * bc + b.Y * ca + c.Y * ab) / whole;
                if (height <= 0 && height > highest.value_or(-1e9f))
                    highest = height;
            }
    if (highest)
        highest = _places.front().Point(from + Up * *highest).Y;
    return highest;
}

float MeshRenderer::GroundHeight() const
{
    if (!_carrier)
        return 0;
    const Vector3 feet = _carrier->GetTransform()->Position();
    if (feet == _feet && _version == _groundVersion)
        return _ground;
    std::optional<float> highest;
    for (const MeshRenderer* ground : _all)
        if (ground->Stands == Kind::Ground)
            if (const auto height = ground->HeightAt(feet))
                highest = std::max(highest.value_or(*height), *height);
    _feet = feet;
    _version = _groundVersion;
    return _ground = highest.value_or(feet.Y);
}

const Triangles& MeshRenderer::GetTriangles() const
{
    if (!_mesh || !_triangles.Points.empty())
        return _triangles;
    std::vector<Vector3> joints(_mesh->Joints.size());
    for (size_t i = 1; i < joints.size(); ++i)
        joints[i] = joints[_mesh->Joints[i].Parent] + _mesh->Joints[i].At;
    for (const Mesh::Part& part : _mesh->Parts)
    {
        const int first = int(_triangles.Points.size());
        for (const Vector3 point : part.Points)
            _triangles.Points.push_back(point + joints[part.Joint]);
        for (const Mesh::Face& face : part.Faces)
            for (const size_t last : {2, 3})
                if (last == 2 || face.Corners[2] != face.Corners[3])
                    for (const size_t corner : {size_t(0), last - 1, last})
                        _triangles.Corners.push_back(first + face.Corners[corner]);
    }
    return _triangles;
}

void MeshRenderer::Place()
{
    const Matrix& root = _places.front() = GetTransform()->World();
    const Vector3 x = root.Direction(Right), y = root.Direction(Up), z = root.Direction(Forward);
    _scale = std::sqrt(std::max({Vector3::Dot(x, x), Vector3::Dot(y, y), Vector3::Dot(z, z)}));
    for (size_t i = 1; i < _joints.size(); ++i)
        if (const SceneObject* joint = _joints[i])
            _places[i] = _places[_mesh->Joints[i].Parent] * joint->GetTransform()->Local();
}

} // namespace Engine
