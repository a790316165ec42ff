#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "kit/events/RankingNumber.hpp"
#include "kit/icons/ContributionRankIcon.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// What came of an event that is over, or of a contribution event: rankings/RankingHistoryListItem.json
class RankingHistoryListItem final : public QelComponent
{
public:
    struct Setting
    {
        bool IsContribution = false;
        int64_t EventId = 0;
        MstEventTypeEnum EventType{}; // of a ranking, with the place or the class
        int64_t Order = 0;
        MstSeasonChallengeRankTypeEnum ScRankType{};
        MstContributionRankEnum ContributionRankType{}; // of a contribution event, with the points
        int64_t ContributionPoint = 0;
    };

    void Setup(const Setting& setting, const Callback<void()>& onClick); // without one it can't be tapped

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<Image> _bannerImage;
    Handle<AppButton> _button;
    Handle<SceneObject> _escapeMark, _rescueMark, _wallDefenseMark, _seasonChallengeMark, _contributionMark;
    Handle<Label> _titleText, _periodText;
    Handle<RankingNumber> _rankingNumber;
    Handle<ContributionRankIcon> _contributionRankIcon;
    SpriteManager::LoadInfo _loadInfo;
    Callback<void()> _onClick;
};

} // namespace App
