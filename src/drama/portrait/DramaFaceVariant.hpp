#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// The faces that were loaded for this story.
class DramaFaceVariant final : public DramaPart
{
public:
    DramaPrefabResource Resource{DramaResourceType::CharaFaceVariant};
};

} // namespace App
