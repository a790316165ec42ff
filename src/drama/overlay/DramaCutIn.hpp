#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// Panels that slide in.
class DramaCutIn final : public DramaPart
{
public:
    DramaPrefabResource PrefabResource{DramaResourceType::CutInPrefab};
    DramaSimpleResource TextureResource{DramaResourceType::CutInImage};

    Routine UpdateDramaCutIn(Ref<const DramaCommandCutIn> /*command*/, bool /*forceSkip*/) { return {}; }
};

} // namespace App
