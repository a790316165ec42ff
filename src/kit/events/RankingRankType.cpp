/*
 * Builds a class badge from layers, where each image takes the picture named after the class from
 * the container with the same index.
 */
#include "kit/events/RankingRankType.hpp"

#include "base/Enum.hpp"
#include "records/master/season_challenge.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RankingRankType)

void RankingRankType::Setup(MstSeasonChallengeRankTypeEnum rankType)
{
    const bool isNone = rankType == MstSeasonChallengeRankTypeEnum::None;
    // TryGetSprite fills the picture and its result decides the display, so a layer without a
    // picture for this class is hidden. For None it isn't called.
    for (size_t i = 0; i < _imgRank.size(); ++i)
        UIUtil::SetDisplay(_imgRank[i],
            !isNone && i < _spriteRankBaseContainer.size()
                && _spriteRankBaseContainer[i]->TryGetSprite(NameOf(rankType), _imgRank[i]->Picture));
}

} // namespace App
