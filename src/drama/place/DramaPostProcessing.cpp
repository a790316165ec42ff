#include "drama/place/DramaPostProcessing.hpp"

namespace App
{

HOVRA_COMPONENT(DramaPostProcessing)

DramaInstanceResource& DramaPostProcessing::InstanceResource()
{
    if (!_volumes)
        _volumes.emplace(DramaResourceType::PostProcessing, _volumeParent);
    return *_volumes;
}

} // namespace App
