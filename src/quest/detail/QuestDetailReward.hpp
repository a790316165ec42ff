#pragma once
#include "dialogs/Screen.hpp"
#include "kit/events/EscapeReward.hpp"
#include "kit/panels/SimpleWeaponInfo.hpp"
#include "kit/rewards/ClearRewards.hpp"
#include "kit/rewards/TreasureResultListItem.hpp"
#include "kit/Rows.hpp"

namespace App
{

// The three stars of a quest: what each asks for, and whether it is won.
class QuestMission final : public QelComponent
{
public:
    void Initialize(int32_t achievedStarMission, int64_t worldLayerId, MstQuestDifficultyEnum difficulty);

private:
    void Bind(SceneFields& fields) override;

    std::vector<Handle<SceneObject>> _iconOn; // a star each
    Handle<SceneObject> _star2TextDefault, _star2TextLoose; // the first town is milder
    Handle<SceneObject> _star3TextDefault, _star3TextLoose;
    Handle<SceneObject> _star3TextContinue; // nobody was woken for Pearls
};

// What a quest gives: for its stars, the first time, and by luck: quest/QuestDetailReward.json
class QuestDetailReward final : public Screen
{
public:
    struct Setting
    {
        Text TitleName;
        Ref<const MstQuestRecord> QuestRecord; // none at events
        List<Ref<ItemModel>> FirstClearReward;
        bool AchievedFirstClear = false;
        bool IsStarMission = false; // its dungeon has stars
        int64_t WorldLayerId = 0;
        int32_t AchievedStarMission = 0;
        List<Ref<ItemModel>> AllAchieveReward; // for all of them
        List<Ref<ItemModel>> DropItem;
        std::vector<EscapeGrade> EscapeReward; // of a cave
        MstEscapeClearRankTypeEnum EscapeClearRank{}; // the best one so far
        bool DispArrow = false; // ways to the neighbouring quests
    };

    Callback<void()> OnClose, OnTapLeft, OnTapRight;

    void Initialize(Setting setting);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override { OnClose(); }
    void ShowDrops();
    void ShowWeapon(int64_t weaponId);
    void ShowAbilities(List<Ref<const MstAbilityElementRecord>> elements);

    Handle<Label> _rewardTitleText;
    Handle<AppButton> _touchBlock, _closeButton, _leftArrowButton, _rightArrowButton, _infoCover;
    Handle<App::FirstClearReward> _firstClearReward;
    Handle<App::AllAchieveReward> _allAchieveReward;
    Handle<QuestMission> _questMission;
    Handle<App::EscapeReward> _escapeReward;
    Handle<SceneObject> _dropItemReward, _grid;
    Ref<const Template> _dropCell;
    Rows<TreasureResultListItem> _drops;
    Handle<SceneObject> _nullWindow; // of the weapon that is looked at
    Handle<SimpleWeaponInfo> _simpleWeaponInfo;

    Setting _setting;
};

} // namespace App
