#pragma once
#include "drama/portrait/DramaCharaAnimation.hpp"
#include "drama/stage/DramaPart.hpp"

namespace App
{

// The faces that were loaded for this story.
class DramaFaceVariant final : public DramaPart
{
public:
    DramaPrefabResource Resource{DramaResourceType::CharaFaceVariant};

    // False when there is no such face, or the portrait has it.
    bool AddFace(DramaCharaAnimation* chara, int64_t faceId, const Ref<const Template>& effect = {}) const
    {
        const auto face = Resource.Get(faceId);
        return faceId && chara && face && chara->AddFace(faceId, face, effect);
    }
};

} // namespace App
