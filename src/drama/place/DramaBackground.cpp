#include "drama/place/DramaBackground.hpp"

namespace App
{

HOVRA_COMPONENT(DramaBackground)

DramaInstanceResource& DramaBackground::EnvironmentPrefabResource()
{
    if (!_environments)
        _environments.emplace(DramaResourceType::EnvironmentEffect, _environmentParent);
    return *_environments;
}

} // namespace App
