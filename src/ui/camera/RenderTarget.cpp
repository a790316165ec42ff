/*
 * Makes one texture and sets it as the target of the listed cameras. It does nothing while a
 * texture exists, so whoever wants a new one has to drop the old one first.
 */
#include "ui/camera/RenderTarget.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RenderTarget)

void RenderTarget::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(_cameras, _antiAliasing, _filterMode, _width, _height, _autoCreate));
}

void RenderTarget::WhenStarted()
{
    if (_autoCreate)
        CreateRenderTexture(_width, _height);
}

void RenderTarget::CreateRenderTexture(int width, int height)
{
    if (RenderTexture || width <= 0 || height <= 0)
        return;
    // One camera that allows several samples is enough: SampleX4 then gives 4, otherwise it is 1.
    const bool hasSamples = std::any_of(_cameras.begin(), _cameras.end(),
        [](const Handle<Camera>& camera) { return camera && camera->AllowsMultiSampling; });
    const int samples = hasSamples ? std::max(1, int(_antiAliasing)) : 1;
    RenderTexture = std::make_shared<DrawTarget>(width, height, samples, _filterMode == FilterMode::Bilinear);
    for (const auto& camera : _cameras)
        if (camera)
            camera->Target = RenderTexture;
}

void RenderTarget::ForceCreate() { CreateRenderTexture(_width, _height); }

void RenderTarget::ForceCreate(Cameras cameras)
{
    _cameras = std::move(cameras);
    RenderTexture = nullptr;
    // Virtual, so a derived class decides the size here.
    ForceCreate();
}

void RenderTarget::ForceCreate(Cameras cameras, int width, int height)
{
    _cameras = std::move(cameras);
    _width = width;
    _height = height;
    ForceCreate();
}

void RenderTarget::Capture(Camera* camera)
{
    if (!camera || !RenderTexture)
        return;
    camera->Target = RenderTexture;
    camera->DrawNow();
    // Leaves the camera without a target, even if it had one before the call.
    camera->Target = nullptr;
}

} // namespace App
