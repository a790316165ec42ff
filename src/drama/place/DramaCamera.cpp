#include "drama/place/DramaCamera.hpp"

namespace App
{

HOVRA_COMPONENT(DramaCamera)

DramaInstanceResource& DramaCamera::InstanceResource()
{
    if (!_cameras)
        _cameras.emplace(DramaResourceType::Camera, _cameraParent);
    return *_cameras;
}

} // namespace App
