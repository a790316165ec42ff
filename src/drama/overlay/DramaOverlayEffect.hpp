#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// Plain colour that covers everything: into the dark, out of it, a flash.
class DramaOverlayEffect final : public DramaPart
{
public:
    Routine SetOverlayEffect(Ref<const DramaCommandOverlayEffect> /*command*/, bool /*forceSkip*/) { return {}; }
    Routine SkipUiAnimation() { return {}; }
};

} // namespace App
