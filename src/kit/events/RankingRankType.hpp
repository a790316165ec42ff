#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "records/master/season_challenge_names.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// The class that somebody has reached in a season, put together from several pictures: events/RankingRankType.json
class RankingRankType final : public QelComponent
{
public:
    void Setup(MstSeasonChallengeRankTypeEnum rankType); // empty for None

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_imgRank, _spriteRankBaseContainer)); }

    std::vector<Handle<Image>> _imgRank;
    std::vector<Handle<SpriteContainer>> _spriteRankBaseContainer; // of each image, by the names of the classes
};

} // namespace App
