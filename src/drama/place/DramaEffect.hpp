#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// Sparks, steam and whatever else flies about.
class DramaEffect final : public DramaPart
{
public:
    DramaPrefabResource Resource{DramaResourceType::Effect};

    Routine SetEffect(int64_t /*effectId*/, bool /*forceSkip*/) { return {}; }
    Routine StopEffect(bool /*forceSkip*/) { return {}; }
};

} // namespace App
