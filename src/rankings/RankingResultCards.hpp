#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "kit/events/RankingNumber.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "kit/players/TitleIcon.hpp"
#include "rankings/RankingResultCard.hpp"
#include "ui/text/QelUITextCountUp.hpp"

namespace App
{

// The event that is over, by its picture and its time.
class RankingResultEvent final : public QelComponent
{
public:
    void Setup(MstEventTypeEnum eventType, int64_t eventId);
    void SetupContribution(int64_t eventId);
    bool IsLoaded() const;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_bannerImage, _nameText, _startText, _endText)); }
    void SetTexts(const std::string& name, Time start, Time end);

    Handle<Image> _bannerImage;
    Handle<Label> _nameText, _startText, _endText;
    SpriteManager::LoadInfo _loadInfo;
};

// What has been counted.
class RankingResultTitle final : public RankingResultCard
{
public:
    Routine Setup(MstEventTypeEnum eventType, int64_t eventId); // ends when its picture is there
    Routine SetupContribution(int64_t eventId); // the same
    Routine Play();

private:
    void Bind(SceneFields& fields) override;
    Routine WaitForPicture();

    Handle<RankingResultEvent> _event;
};

// The player's place.
class RankingResultHonor final : public RankingResultCard
{
public:
    struct Setting
    {
        MstEventTypeEnum EventType{};
        int64_t EventId = 0, RankingOrder = 0;
        MstSeasonChallengeRankTypeEnum RankType{};
    };
    Routine Play(Setting setting);

private:
    void Bind(SceneFields& fields) override;

    Handle<RankingResultEvent> _event;
    Handle<RankingNumber> _rankingNumber;
};

// What the player may be called from now on.
class RankingResultRewardTitle final : public RankingResultCard
{
public:
    Routine Play(int64_t titleId);

private:
    void Bind(SceneFields& fields) override;

    Handle<TitleIcon> _titleIcon;
};

// What was given besides. It stays: whoever plays it takes it away.
class RankingResultRewardItem final : public RankingResultCard
{
public:
    Routine Play(List<Ref<ItemModel>> items);

private:
    void Bind(SceneFields& fields) override;

    std::vector<Handle<ItemModelIcon>> _itemIcons;
};

// How much it has helped the harbour. It stays, too.
class RankingResultRewardContributionPoint final : public RankingResultCard
{
public:
    Routine PlayIn(int64_t points); // ends when OK can be tapped

private:
    void Bind(SceneFields& fields) override;
    void StartLoop() override;

    Handle<QelUITextCountUp> _pointText;
    int64_t _points = 0;
};

} // namespace App
