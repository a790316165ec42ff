/*
 * Settles after each frame which of the lent cameras is shown. The list keeps them in the order
 * they were lent, and Update shows the last one, or none if a camera outside the list draws. The
 * boot camera is dealt with second, because it depends on what Update left drawing.
 */
#include "ui/camera/CameraManager.hpp"

#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CameraManager)

namespace
{

std::vector<const Camera*> ScreenBaseCameras()
{
    std::vector<const Camera*> cameras;
    std::copy_if(Camera::All().begin(), Camera::All().end(), std::back_inserter(cameras),
        [](const Camera* camera) { return camera->DrawsToScreen(); });
    return cameras;
}

} // namespace

void CameraManager::ControlCamera::Add(Camera* cam)
{
    if (!cam || cam->IsOverlay)
        return;
    // Prevents a double entry, and makes a camera that is lent again the newest.
    Remove(cam);
    Datas.push_back({cam});
}

void CameraManager::ControlCamera::Remove(const Camera* cam)
{
    // Entries whose camera is gone are swept out on every call; Update passes null for just that.
    std::erase_if(Datas, [cam](const CameraData& data) { return !data.Cam || data.Cam == cam; });
}

void CameraManager::ControlCamera::Update(const Camera* initCamera)
{
    Remove(nullptr);
    if (Datas.empty())
        return;
    std::vector<const Camera*> drawing = ScreenBaseCameras();
    std::erase(drawing, initCamera);
    // One camera alone leaves nothing to settle. None at all goes on, which shows the newest
    // again.
    if (drawing.size() == 1)
        return;
    const bool hasStranger = std::any_of(drawing.begin(), drawing.end(),
        [this](const Camera* camera)
        {
            return std::none_of(Datas.begin(), Datas.end(), [&](const CameraData& data) { return data.Cam == camera; });
        });
    const std::vector<CameraData> datas = Datas; // whoever is hidden may take its camera back at once
    for (const CameraData& data : datas)
        UIUtil::SetDisplay(data.Cam, !hasStranger && data.Cam == datas.back().Cam);
}

void CameraManager::AddActiveControl(Camera* cam)
{
    if (const auto manager = Instance())
        manager->_controlCamera.Add(cam);
}

void CameraManager::RemoveActiveControl(const Camera* cam)
{
    if (const auto manager = Instance())
        manager->_controlCamera.Remove(cam);
}

void CameraManager::ClearActiveControl()
{
    if (const auto manager = Instance())
        manager->_controlCamera.Datas.clear();
}

void CameraManager::AfterFrame()
{
    _controlCamera.Update(_initCamera);
    UpdateInitCamera();
}

void CameraManager::UpdateInitCamera()
{
    if (!_initCamera)
        return;
    // Asked anew, since Update may have changed it. The boot camera goes on if nothing draws, goes
    // off if another does, and is left as it is if it draws alone.
    const std::vector<const Camera*> drawing = ScreenBaseCameras();
    if (drawing.size() != 1 || drawing.front() != _initCamera)
        UIUtil::SetDisplay(_initCamera, drawing.empty());
}

} // namespace App
