#include "engine/space/SpringManager.hpp"

#include "engine/Clock.hpp"
#include "engine/space/MeshRenderer.hpp"

#include <algorithm>

namespace Engine
{

HOVRA_COMPONENT(SpringManager)

namespace
{

// Where the outlines of a joint end, seen from it: the next joint, or the point furthest away.
Vector3 EndOf(const Mesh& mesh, size_t joint)
{
    for (const Mesh::Joint& next : mesh.Joints)
        if (next.Parent == joint)
            return next.At;
    Vector3 end;
    for (const Mesh::Part& part : mesh.Parts)
        if (part.Joint == joint)
            for (const Vector3 point : part.Points)
                end = point.Length() > end.Length() ? point : end;
    return end;
}

Quaternion FromTo(Vector3 from, Vector3 to)
{
    const Vector3 a = from.Normalized(), b = to.Normalized(), axis = Vector3::Cross(a, b);
    const float angle = std::atan2(axis.Length(), Vector3::Dot(a, b));
    return Quaternion::AngleAxis(angle / DegreesToRadians, axis.Length() > 1e-5f ? axis.Normalized() : Up);
}

} // namespace

void SpringManager::WhenStarted()
{
    for (const auto& model : GetSceneObject()->GetAllInChildren<MeshRenderer>(true))
        if (const Mesh* mesh = model->GetMesh())
            for (size_t joint = 1; joint < mesh->Joints.size(); ++joint)
                if (mesh->Joints[joint].Swing > 0)
                    _springs.push_back({model, joint, EndOf(*mesh, joint), {}, {}});
}

void SpringManager::AfterFrame()
{
    for (Spring& spring : _springs)
        if (spring.Model && spring.Model->JointObject(spring.Joint))
            Move(spring, std::min(Clock::DeltaTime(), 1 / Clock::FramesPerSecond));
}

void SpringManager::Move(Spring& spring, float seconds) const
{
    constexpr float Damping = 0.5f; // 1: it comes back without swinging over
    constexpr float Least = 0.8f; // cosine of the widest swing
    constexpr float Jump = 2; // metres that nobody goes in a frame: the figure was put elsewhere

    Transform* joint = spring.Model->JointObject(spring.Joint)->GetTransform();
    joint->SetLocalRotation({});
    const Matrix world = joint->World();
    const Vector3 root = world.Position(), rest = world.Point(spring.End);
    const float length = (rest - root).Length();
    if (!spring.Place || (rest - *spring.Place).Length() > length * 2 + Jump)
        spring.Place = rest, spring.Speed = {};

    const float pull = 2 * Pi / spring.Model->GetMesh()->Joints[spring.Joint].Swing;
    spring.Speed += ((rest - *spring.Place) * (pull * pull) - spring.Speed * (2 * Damping * pull)) * seconds;
    Vector3 way = (*spring.Place + spring.Speed * seconds - root).Normalized();
    const Vector3 straight = (rest - root).Normalized();
    if (const float along = Vector3::Dot(way, straight); along < Least)
        way = straight * Least + (way - straight * along).Normalized() * std::sqrt(1 - Least * Least);
    Vector3 place = root + way * length;
    if (place.Y < GroundHeight)
    {
        // It lies down: as far away as before, but level.
        const float height = std::clamp(GroundHeight - root.Y, -length, length);
        const Vector3 level = Vector3(place.X - root.X, 0, place.Z - root.Z).Normalized();
        place = root + level * std::sqrt(length * length - height * height) + Up * height;
    }
    if (seconds > 0)
        spring.Speed = (place - *spring.Place) / seconds;
    spring.Place = place;
    joint->SetLocalRotation(FromTo(spring.End, world.Inverse().Point(place)));
}

} // namespace Engine
