#pragma once
#include "core/App.hpp"
#include "engine/camera/Camera.hpp"
#include "engine/ground/Bounds.hpp"

namespace App
{

// What a camera high above sees of the map's floors, and where on it something stands. It is drawn once after a change
// and then kept.
class MiniMapPicture
{
public:
    static constexpr int RenderWidth = 512, RenderHeight = 512; // pixels

    void Create(Handle<Camera> camera);
    void SetRange(
        const std::vector<Handle<SceneObject>>& roots); // all the floors below them are seen, however it turns
    std::shared_ptr<const Picture> Show() const { return _target ? _target->Show() : nullptr; }
    explicit operator bool() const { return _camera && _target; }

    void Renew() { _isOutdated = true; } // what it shows has changed
    void Update(); // once a frame; it waits while the map is hidden
    int Drawn() const { return _drawn; } // how often
    void SetRotationY(float degrees);
    float GetRotationY() const { return _rotationY; }

    Vector2 ToPixel(Vector3 world) const; // from the lower left
    Vector3 ToWorld(Vector2 pixel) const; // on the floor there
    float CalcUnitToPixelRate() const { return float(RenderHeight) / _camera->FlatHeight; } // pixels a metre

private:
    float GetMapPositionY(Vector3 place) const;

    Handle<Camera> _camera;
    std::shared_ptr<DrawTarget> _target;
    bool _isOutdated = false;
    int _drawn = 0;
    Quaternion _lookDown;
    float _rotationY = 0;
    std::vector<Handle<SceneObject>> _roots;
    std::vector<Bounds> _floors;
};

} // namespace App
