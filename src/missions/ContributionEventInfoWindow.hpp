#pragma once
#include "art/living/SpineCharaAnimation.hpp"
#include "art/living/SpineManager.hpp"
#include "art/sprites/SpriteManager.hpp"
#include "dialogs/Screen.hpp"
#include "home/HomeArrow.hpp"
#include "kit/icons/ContributionRankIcon.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "kit/marks/CommonBadge.hpp"
#include "kit/players/TitleIcon.hpp"
#include "records/master/event.hpp"
#include "records/user/ranking.hpp"

namespace App
{

// How much the player helps the harbour, what that brings now and next, and somebody who has an opinion about it:
// missions/ContributionEvent.json
class ContributionEventInfoWindow final : public Screen
{
public:
    static Routine Show(Handle<SceneObject> parent); // ends when it is closed

private:
    // Somebody who may comment, with what they say to people of the player's rank.
    struct Guide
    {
        int64_t StyleId = 0;
        List<Ref<const MstContributionNavigateMessageRecord>> Messages;
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;
    void OnTapBack() override;

    Routine Load();
    void ShowRanks(const ContributionData& standing);
    void ShowNextReward();
    void ShowMission();

    // ---- who comments

    void SetupGuides();
    const Guide* CurrentGuide() const;
    void ChooseGuide();
    void LoadGuide();
    void ShowMessage();
    void ChangeGuide(int step);

    // ---- what the buttons open

    Routine ShowBonus();
    Routine ShowNextBonus();
    Routine ShowPoints();
    Routine ShowInfo();
    Routine ShowRankReward();
    Routine SendRankReward();
    void GoToMissions();
    void Leave();

    Handle<SceneObject> _root, _navigatorRoot, _titleRoot, _messageCursor, _bonusValidObj, _rewardCompleteMark;
    Handle<SceneObject> _missionRoot, _missionCompleteMark;
    Handle<Label> _headerText, _periodText, _navigatorNameText, _messageText, _currentPointText, _nextBorderText;
    Handle<Label> _missionNameText, _missionProgressText, _missionBorderText;
    Handle<AppButton> _charaTouchBlock, _rankBonusButton, _nextRankBonusButton, _rankRewardButton, _pointInfoButton,
        _backButton, _helpButton, _missionTranslateButton;
    Handle<ItemModelIcon> _nextRewardIcon, _missionRewardIcon;
    Handle<ContributionRankIcon> _currentSeasonRankIcon, _temporaryRankIcon;
    Handle<QelUIGauge> _temporaryRankGauge, _missionGauge;
    Handle<TitleIcon> _firstTitleIcon, _titleIcon; // the first they were given, the best for helping
    Handle<HomeArrow> _styleArrow;
    Handle<CommonBadge> _rankRewardBadge;
    Handle<Image> _background;

    Ref<const MstContributionEventRecord> _event; // the one that runs
    int64_t _points = 0;
    std::vector<Guide> _guides;
    int64_t _guideStyleId = 0;
    size_t _messageIndex = 0, _lineIndex = 0;
    SpineManager::LoadInfo _spineLoadInfo;
    SpriteManager::LoadInfo _backLoadInfo;
    Handle<SceneObject> _person;
};

} // namespace App
