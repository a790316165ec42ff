#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// Things that are held up.
class DramaProps final : public DramaPart
{
public:
    DramaPrefabResource Resource{DramaResourceType::Props};

    Routine SetProps(Ref<const DramaCommandProps> /*command*/, bool /*forceSkip*/) { return {}; }
};

} // namespace App
