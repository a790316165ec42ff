#pragma once
#include "dialogs/Screen.hpp"
#include "hub/event/WallDefenseTargetData.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "records/protocol/quest.hpp"

namespace App
{

class QuestDetailParty;

// What waits in a quest, and who goes: a panel that a screen opens over itself. It checks that the quest can be
// entered; whoever opened it starts the quest. One object serves for every quest: quest/QuestDetail.json
//   _detail->Initialize({.QuestRecord = quest, .PlaceRecord = place, .OnTapToQuest = {this, &Map::OnTapToQuest}});
class QuestDetail final : public Screen
{
public:
    enum class Mode
    {
        Main,
        Escape,
        Rescue,
        WallDefense,
        WorldQuest,
        SeasonChallenge
    };
    enum class ButtonType
    {
        PartyList
    };

    struct Setting
    {
        std::string HeaderName;
        Mode DetailMode = Mode::Main;
        Ref<const MstQuestRecord> QuestRecord; // Main, WorldQuest
        Ref<const MstMapPlaceRecord> PlaceRecord; // Main
        Ref<const MstEscapeRecord> EscapeRecord;
        Ref<const MstEscapeDungeonSetRecord> EscapeDungeonSetRecord;
        Ref<const MstRescueRecord> RescueRecord;
        Ref<const MstRescueLayerRecord> RescueLayerRecord;
        Ref<const MstRescueLayerFloorRecord> RescueLayerFloorRecord;
        Ref<const MstWdRecord> WallDefenseRecord;
        Ref<App::WallDefenseTargetData> WallDefenseTargetData;
        Ref<const MstSeasonChallengeRecord> SeasonChallengeRecord;
        Ref<const MstSeasonChallengeBattleSettingRecord> SeasonChallengeBattleSetting;

        Callback<void()> OnTapBack;
        Callback<void()> OnTapLeft, OnTapRight; // to the neighbouring quest, which is shown by another Initialize
        Callback<void()> OnTapToQuest; // it may begin; the panel closes
        Callback<void()> OnOpenPartyEdit, OnClosePartyEdit;
        Callback<void(int64_t tickets)> OnSkipQuest; // then SetQuestSkipState, and Initialize when it is over

        Handle<SceneObject> Root; // the screen below, hidden while another one lies over it
        bool AchievedFirstClear = false; // Escape, Rescue: its reward was given
    };

    void Initialize(Setting setting);
    bool IsReady() const { return false; }
    bool IsIdle() const override { return false; } // and its party doesn't move
    bool IsClose() const { return true; }
    bool IsShowPartyEdit() const { return false; }
    void SetQuestSkipState() {} // until the next Initialize nothing can be touched
    void EndSkip() {}

    void ClearCurrentPartyNo() {} // the next Initialize shows the player's current party
    const Ref<ContributionBonus>& GetContributionBonus() const { return _contributionBonus; } // for the quest's entry
    QuestDetailParty* GetDetailParty() const { return nullptr; }
    void UpdateApInfo() {} // when the player's Breath has changed

    AppButton* GetTargetButton(ButtonType type) const;
    Routine FocusButton(ButtonType type, Callback<void()> onClick); // leaves only that one to be tapped

private:
    void Bind(SceneFields& fields) override;
    void OnTapBack() override {}

    Setting _setting;
    Ref<ContributionBonus> _contributionBonus; // none while no such event runs
};

} // namespace App
