#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// Pictures that several parts show.
class DramaResourceHolder final : public DramaPart
{
public:
    static constexpr int64_t HeroCharaId = 11010, BookPropsId = 2; // asked for by answers and words

    DramaSimpleResource CharaImageResource{DramaResourceType::CharaImage};
    DramaSimpleResource PropsImageResource{DramaResourceType::PropsImage};

    Ref<const Picture> GetCharaImage(int64_t charaId) const { return CharaImageResource.Get(charaId); }
    Ref<const Picture> GetPropsImage(int64_t propsId) const { return PropsImageResource.Get(propsId); }
};

} // namespace App
