#pragma once
#include "engine/ClipPlayer.hpp"
#include "kit/events/RankingNumber.hpp"
#include "kit/events/RankingScoreItem.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "kit/icons/ContributionRankIcon.hpp"

namespace App
{

// What the player has reached, in a ranking or in a contribution event: rankings/RankingResultMyRecord.json
class RankingResultMyRecord final : public QelComponent
{
public:
    struct Setting
    {
        MstEventTypeEnum EventType{};
        int64_t EventId = 0, Order = 0, Score = 0, RankPoint = 0;
        MstSeasonChallengeRankTypeEnum RankType{};

        bool IsContribution = false; // has a rank and points alone
        bool IsFirstContribution = false; // there are no points from before
        MstContributionRankEnum ContributionRank{};
    };

    void Play(const Setting& setting);
    void PlayOut();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<ClipPlayer> _animation; // "Default", "Loop", "Out"
    Handle<Label> _nameText, _pointText;
    Handle<RankingNumber> _rankingNumber;
    Handle<RankingScoreItem> _scoreItem;
    Handle<CharacterIcon> _characterIcon;
    Handle<ContributionRankIcon> _contributionRankIcon;
    Handle<ColorContainer> _nameColorContainer;
    Colour _nameColor;
};

} // namespace App
