#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "dialogs/Screen.hpp"
#include "engine/Reply.hpp"
#include "kit/events/EventCmnAp.hpp"
#include "kit/marks/MissionIconList.hpp"
#include "kit/results/CommonContributionRankBonus.hpp"
#include "menus/side/CommonMainApInfo.hpp"
#include "quest/detail/ConditionCheckCautionContent.hpp"
#include "quest/detail/QuestDetailEnemyInfo.hpp"
#include "quest/detail/QuestDetailEscape.hpp"
#include "quest/detail/QuestDetailGoal.hpp"
#include "quest/detail/QuestDetailMainStory.hpp"
#include "quest/detail/QuestDetailParty.hpp"
#include "quest/detail/QuestDetailReward.hpp"
#include "quest/detail/QuestDetailWallDefense.hpp"
#include "records/master/map.hpp"
#include "records/protocol/quest.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

// What waits in a quest, or at an event, and who goes: a panel that a screen opens over itself. It checks that the
// quest can be entered; whoever opened it starts the quest. One object serves for every quest: quest/QuestDetail.json
//   _detail->Initialize({.QuestRecord = quest, .PlaceRecord = place, .OnTapToQuest = {this, &Map::OnTapToQuest}});
class QuestDetail final : public Screen
{
public:
    enum class Mode
    {
        Main, // a place of the story map
        WorldQuest
    };
    enum class ButtonType
    {
        PartyList
    };

    struct Setting
    {
        std::string HeaderName;
        Mode DetailMode = Mode::Main;
        Ref<const MstQuestRecord> QuestRecord; // of a story map one that is fought
        Ref<const MstMapPlaceRecord> PlaceRecord; // Main
        PartyEditQuestInfo EventInfo; // in place of mode and quest: the floor, cave, foe or day of an event
        bool AchievedFirstClear = false; // of an event

        Callback<void()> OnTapBack;
        Callback<void()> OnTapLeft, OnTapRight; // to the neighbouring quest, which is shown by another Initialize
        Callback<void()> OnTapToQuest; // it may begin; the panel closes
        Callback<void()> OnOpenPartyEdit, OnClosePartyEdit;
        Callback<void(int64_t tickets)> OnSkipQuest; // then SetQuestSkipState, and Initialize when it is over

        Handle<SceneObject> Root; // the screen below, hidden while another one lies over it
    };

    static bool IsFought(const MstQuestRecord* quest); // in a dungeon or without one; others have nothing to show
    void Initialize(Setting setting);
    bool IsReady() const { return !IsClose() && !_isSkipping && Screen::IsIdle(); }
    bool IsIdle() const override { return IsReady() && !_questDetailParty->IsMoving(); }
    void Close() { GetSceneObject()->SetActive(false); }
    bool IsClose() const { return !GetSceneObject()->IsActive(); }
    bool IsShowPartyEdit() const { return _isEditingParty; }
    void SetQuestSkipState() { _isSkipping = true; } // until the next Initialize nothing can be touched
    void EndSkip() { _isSkipping = false; }

    void ClearCurrentPartyNo() { _questDetailParty->ClearCurrentParty(); } // the next Initialize shows the current one
    const Ref<ContributionBonus>& GetContributionBonus() const { return _contributionBonus; } // for the quest's entry
    QuestDetailParty* GetDetailParty() const { return _questDetailParty; }
    void UpdateApInfo(); // when the player's stamina has changed

    AppButton* GetTargetButton(ButtonType type);
    Routine FocusButton(ButtonType type, Callback<void()> onClick); // leaves only that one to be tapped

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void OnTapBack() override;
    bool IsEvent() const { return _setting.EventInfo.IsValid(); }
    bool IsEvent(MstEventTypeEnum type) const { return IsEvent() && _setting.EventInfo.EventType == type; }
    bool IsMain() const { return !IsEvent() && _setting.DetailMode == Mode::Main; }
    bool IsToldBelow() const; // by the screen that it lies over: the panel shows nothing but the party
    bool IsPartyOnItsWay() const; // and can't be changed any more
    MstStaminaTypeEnum GetStaminaType() const // alike
    {
        return MstStaminaTypeEnum(IsEvent() ? _setting.EventInfo.EventType : MstEventTypeEnum::Normal);
    }
    int64_t WorldLayerId() const { return _worldLayer ? _worldLayer->Id : 0; }

    // ---- what is shown
    void ShowQuest();
    void ShowRecommendation();
    void ShowStars();
    void ShowSkipTicket();
    void ShowParty();
    void ShowWay(); // what is on it, beside the party
    void ShowDismantle();
    void ShowContributionBonus();
    Ref<ClientPartyData> CreateFixedParty() const; // that the quest prescribes; none: the player chooses
    Ref<ClientPartyUnitData> CreateGuest() const;
    PartyEditQuestInfo CreateQuestInfo() const;
    QuestDetailReward::Setting CreateRewardSetting() const;
    void AddGrades(QuestDetailReward::Setting& setting) const; // of a cave
    int64_t GetStars() const; // that the player has won

    // ---- windows over it
    void TurnTo(const Callback<void()>& neighbour);
    Routine EditParty();
    Routine ShowCharacter(int64_t styleId, bool isExtra);
    Routine ShowRewards();
    Routine ShowDismantleOption();

    // ---- the way in: QuestDetailEntry.cpp
    Routine TapToQuest();
    Routine TapSkipTicket();
    Reply<bool> CheckEntry();
    Reply<bool> CheckCautions();
    Reply<bool> AskSeasonChallenge();
    Routine TellNotPlayable();
    Routine AskToMakeRoom(MstItemTypeEnum full);
    Routine AskToEdit();
    Reply<bool> AskCaution(ConditionCheckCautionContent::Setting caution);
    Reply<bool> AskLastDungeon();
    bool EndsTown() const;
    bool IsLastDungeon() const; // it closes afterwards

    Handle<Label> _questTitleText, _headerText, _recommendMightText, _recommendLevelText, _useNumText, _afterApText,
        _afterApNoChangeText, _toQuestText, _haveSkipTicketText, _weaponDismantleText, _weaponDismantleWorldLayerText;
    Handle<MissionIconList> _missionIconList;
    Handle<AttributionIcon> _magicAttributionIcon;
    Handle<WeaponTypeIcon> _weaponTypeIcon1, _weaponTypeIcon2;
    Handle<SceneObject> _emptyAttribution, _noEnemyInfo, _arrow, _playableApRoot;
    Handle<Image> _townImage;
    SpriteManager::LoadInfo _townLoad;
    Handle<AppButton> _rewardButton, _toQuestButton, _skipTicketButton, _touchBlock, _leftArrowButton,
        _rightArrowButton, _backButton, _weaponDismantleButton, _enemyInfoButton;
    Handle<QuestDetailParty> _questDetailParty;
    Handle<QuestDetailEnemyInfo> _questDetailEnemyInfo;
    Handle<QuestDetailMainStory> _questDetailMainStory;
    Handle<QuestDetailEscape> _questDetailEscape;
    Handle<QuestDetailWallDefense> _questDetailWallDefense;
    Handle<CommonContributionRankBonus> _contributionRankBonusSkip, _contributionRankBonusToQuest; // at both ways in
    Handle<CommonMainApInfo> _comApInfo;
    Handle<EventCmnAp> _eventApInfo; // in its place
    Handle<StaminaIcon> _costIcon;
    std::vector<Handle<SceneObject>> _ownPage; // all that isn't the party
    Handle<CaptureScreenButton> _captureButton;
    Colour _enough, _tooFew; // of what is left after the price

    Setting _setting;
    QuestDetailGoal _goal;
    Ref<const MstWorldLayerRecord> _worldLayer; // none for a quest of the coast, and at events
    Ref<ClientPartyUnitData> _guestUnitData;
    std::vector<QuestDetailEnemyInfoData> _enemies;
    Ref<ContributionBonus> _contributionBonus; // none while no such event runs
    Handle<QuestDetailReward> _questDetailReward; // while it is open
    bool _isPlayableQuest = true, _isSkipping = false, _isEditingParty = false;
    int64_t _currentAp = 0;
};

} // namespace App
