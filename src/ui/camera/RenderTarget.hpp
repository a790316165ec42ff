#pragma once
#include "core/App.hpp"
#include "engine/camera/Camera.hpp"

namespace App
{

// Gives cameras a picture of their own to draw into.
class RenderTarget : public Component
{
public:
    enum class AntiAliasing
    {
        None = 1,
        SampleX2 = 2,
        SampleX4 = 4,
        SampleX8 = 8
    };
    enum class FilterMode
    {
        Point,
        Bilinear
    };
    using Cameras = std::vector<Handle<Camera>>;

    std::shared_ptr<DrawTarget> RenderTexture; // none until it is made

    void CreateRenderTexture(int width, int height); // once, and not without a size
    virtual void ForceCreate();
    void ForceCreate(Cameras cameras); // a new one
    void ForceCreate(Cameras cameras, int width, int height); // the old one stays, if there is one
    void Capture(Camera* camera); // draws it once, now

protected:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override;
    void WhenDestroyed() override { RenderTexture = nullptr; }

    Cameras _cameras;
    AntiAliasing _antiAliasing = AntiAliasing::None;
    FilterMode _filterMode = FilterMode::Bilinear;
    int _width = 0, _height = 0; // pixels
    bool _autoCreate = true;
};

} // namespace App

ENUM_MEMBERS(App::RenderTarget::AntiAliasing, {"None", 1}, {"SampleX2", 2}, {"SampleX4", 4}, {"SampleX8", 8});
ENUM_MEMBERS(App::RenderTarget::FilterMode, {"Point", 0}, {"Bilinear", 1});
