#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// What people can have about them: beads of sweat, sparks, sleep.
class DramaCharaEffect final : public DramaPart
{
public:
    DramaPrefabResource FaceResource{DramaResourceType::CharaFaceEffect};
    DramaPrefabResource BodyResource{DramaResourceType::CharaBodyEffect};

    Ref<const Template> GetFaceEffect(int64_t faceId) const { return FaceResource.Get(faceId); }
    Ref<const Template> GetBodyEffect(int64_t bodyId) const { return BodyResource.Get(bodyId); }
};

} // namespace App
