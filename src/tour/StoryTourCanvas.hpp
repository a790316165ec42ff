#pragma once
#include "kit/events/EventTopPeriod.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "kit/marks/CommonBadge.hpp"
#include "records/master/story_tour.hpp"
#include "tour/StoryTourAssetPathGetter.hpp"
#include "tour/StoryTourTopGauge.hpp"
#include "tour/StoryTourTopPointBanner.hpp"
#include "tour/TransitionTargets.hpp"

namespace App
{

// What the player sees of a tour: how far they are, what comes next, and where more points are had.
class StoryTourCanvas final : public QelComponent
{
public:
    void Initialize(const Ref<const MstStoryTourRecord>& tour, const StoryTourAssetPathGetter& pictures,
        const Callback<void(TransitionTarget)>& onClickBanner);
    void Refresh(); // from the player's data, whenever these may have changed

private:
    void Bind(SceneFields& fields) override;

    void ShowPeriod();
    void ShowPoints();
    void ShowPickups();
    void ShowStories();
    std::string GetNextRewardText(const MstStoryTourPointRewardRecord* next) const;

    Handle<EventTopPeriod> _eventTopPeriod;
    Handle<Label> _eventTitleText, _eventPointText, _transitionBannerTitleText, _pointMenuBannerTitleText;
    std::vector<Handle<Image>> _eventPointImageList;

    Handle<QelUIGauge> _missionPointGauge; // towards the next reward
    Handle<Label> _missionPointText, _missionNextRewardText;
    Handle<SceneObject> _missionCleared;
    Handle<CommonBadge> _missionCommonBadge;

    Handle<Label> _gachaPointText;
    Handle<CommonBadge> _gachaCommonBadge;
    std::vector<Handle<ItemModelIcon>> _pickupItemIconList;

    Handle<Image> _eventStoryImage;
    Handle<AppButton> _buttonEventStory;
    Handle<SceneObject> _eventQuestLocked, _eventQuestCleared;
    Handle<StoryTourTopGauge> _storyTourTopGauge;
    std::vector<Handle<StoryTourTopPointBanner>> _pointBanners; // for one, two and three ways

    Ref<const MstStoryTourRecord> _tour;
    std::vector<TransitionTarget> _targets;
    Handle<StoryTourTopPointBanner> _currentPointBanner;
};

} // namespace App
