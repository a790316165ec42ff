/*
 * Gives each icon a picture by its index: with achieveCount 2 and three icons, the first two look
 * achieved.
 */
#include "kit/marks/MissionIconList.hpp"

#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(MissionIconList)

void MissionIconList::Initialize(int64_t achieveCount)
{
    for (size_t i = 0; i < _iconImages.size(); ++i)
        _iconImages[i]->Picture = _iconSprites[size_t(int64_t(i) < achieveCount ? Status::Achieve : Status::NoAchieve)];
}

} // namespace App
