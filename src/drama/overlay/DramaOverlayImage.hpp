#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// Pictures that fill the screen.
class DramaOverlayImage final : public DramaPart
{
public:
    DramaPrefabResource Resource{DramaResourceType::OverlayImage};

    Routine SetOverlayImage(Ref<const DramaCommandOverlayImage> /*command*/, bool /*forceSkip*/) { return {}; }
};

} // namespace App
