#pragma once
#include "core/SingletonComponent.hpp"
#include "engine/camera/Camera.hpp"

namespace App
{

// Screens lend their cameras; of those that would draw to the screen at once only the newest stays shown, and none
// where somebody else draws. A boot camera draws as long as nobody does.
class CameraManager final : public SingletonComponent<CameraManager>
{
public:
    struct CameraData
    {
        Handle<Camera> Cam;
    };
    struct ControlCamera
    {
        std::vector<CameraData> Datas; // the newest comes last

        void Add(Camera* cam); // overlays don't count
        void Remove(const Camera* cam);
        void Update(const Camera* initCamera);
    };

    // Without a manager these do nothing.
    static void AddActiveControl(Camera* cam);
    static void RemoveActiveControl(const Camera* cam);
    static void ClearActiveControl();

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_initCamera)); }
    void OnSingletonAwake() override { Scene::KeepForever(GetSceneObject()); }
    void AfterFrame() override;
    void UpdateInitCamera();

    Handle<Camera> _initCamera;
    ControlCamera _controlCamera;
};

} // namespace App
