/*
 * Hangs a flat camera above the map's floors, has it draw into a target only after a change, and
 * converts between world places and pixels of that picture. SetRange keeps one box for each floor
 * face; together they frame the camera, and singly they give ToWorld its height. Renew sets a flag
 * that Update spends once a root is shown. Create comes first, since the camera is framed, drawn
 * and asked for places only if there is one.
 */
#include "dungeon/minimap/MiniMapPicture.hpp"

#include "core/define/LayerDefine.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/draw/Window.hpp"
#include "engine/space/MeshRenderer.hpp"

#include <algorithm>

namespace App
{

namespace
{

// A box around each of its faces: a floor's renderer draws many pieces of it.
void AddBounds(const MeshRenderer& floor, std::vector<Bounds>& all)
{
    const Matrix place = floor.GetTransform()->World();
    for (const Mesh::Part& part : floor.GetMesh()->Parts)
        for (const Mesh::Face& face : part.Faces)
        {
            // The corners are added in world space, so the box of a turned face is wider than the
            // face.
            Bounds box;
            for (const uint16_t corner : face.Corners)
                box.Add(place.Point(part.Points[corner]));
            all.push_back(box);
        }
}

} // namespace

void MiniMapPicture::Create(Handle<Camera> camera)
{
    _camera = camera;
    _target = std::make_shared<DrawTarget>(RenderWidth, RenderHeight);
    if (_camera)
    {
        _camera->Target = _target;
        // Takes out the turn already applied, so that SetRotationY can put any angle in front
        // without adding to the last one.
        _lookDown = Quaternion::AngleAxis(-_rotationY, Up) * _camera->GetTransform()->LocalRotation();
    }
    Renew();
}

void MiniMapPicture::SetRange(const std::vector<Handle<SceneObject>>& roots)
{
    constexpr float margin = 5, lift = 20; // metres
    _floors.clear();
    _roots = roots;
    for (SceneObject* root : roots)
        for (const SceneObject* floor : FindTransUtil::FindAllByLayer(root, LayerDefine::DungeonMiniMapParts))
            if (const auto renderer = floor->Get<MeshRenderer>(); renderer && renderer->GetMesh())
                AddBounds(*renderer, _floors);
    if (!_camera)
        return;
    Bounds all;
    for (const Bounds& floor : _floors)
        all.Add(floor);
    if (all.IsEmpty())
        all = {{}, {}};
    all.Min -= One * margin;
    const Vector3 size = all.Size(), centre = all.Centre();
    // The camera stands 20 above the highest point and sees down to the lowest: with heights from
    // -5 to 3 it is at 23, and Far is 28.
    _camera->GetTransform()->SetPosition({centre.X, all.Max.Y + lift, centre.Z});
    _camera->Far = size.Y + lift;
    // The diagonal of the ground fits at every angle: 30 by 40 metres need 50.
    _camera->FlatHeight = Vector2{size.X, size.Z}.Length();
}

// ---- drawn once

void MiniMapPicture::Update()
{
    const auto isShown = [](const SceneObject* root) { return root && root->IsActiveInTree(); };
    if (!_camera || !_target)
        return;
    // While all roots are hidden the flag stays set, so the change is drawn later and not lost.
    bool isDue = _isOutdated && std::ranges::any_of(_roots, isShown);
    if (isDue && Window::IsOpen())
    {
        _camera->DrawNow();
        ++_drawn;
        isDue = _isOutdated = false;
    }
    _camera->SetEnabled(isDue); // whoever opens a window for one picture only has the map on it, too
}

void MiniMapPicture::SetRotationY(float degrees)
{
    constexpr float unseen = 0.05f;
    // Measured from the last angle applied, so slow turns add up: two steps of 0.03 pass at the
    // second.
    if (!_camera || std::abs(degrees - _rotationY) < unseen)
        return;
    _rotationY = degrees;
    _camera->GetTransform()->SetLocalRotation(Quaternion::AngleAxis(degrees, Up) * _lookDown);
    Renew();
}

// ---- where something stands

Vector2 MiniMapPicture::ToPixel(Vector3 world) const { return _camera ? Vector2(_camera->ToScreen(world)) : Vector2(); }

Vector3 MiniMapPicture::ToWorld(Vector2 pixel) const
{
    if (!_camera)
        return {};
    Vector3 place = _camera->ToWorld(pixel);
    // A pixel has no depth of its own, so the height comes from the floor under it.
    place.Y = GetMapPositionY(place);
    return place;
}

float MiniMapPicture::GetMapPositionY(Vector3 place) const
{
    // The first box that holds X and Z wins, edges included; a slope from 0 to 2 gives 1
    // throughout, and beside the floors it is 0.
    const auto floor = std::ranges::find_if(_floors, [place](const Bounds& box)
        { return place.X >= box.Min.X && place.X <= box.Max.X && place.Z >= box.Min.Z && place.Z <= box.Max.Z; });
    return floor == _floors.end() ? 0 : floor->Centre().Y;
}

} // namespace App
