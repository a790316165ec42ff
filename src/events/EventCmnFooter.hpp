#pragma once
#include "events/EventFooterParty.hpp"
#include "events/EventFooterScore.hpp"
#include "kit/events/EscapeSpiritBuff.hpp"
#include "kit/events/RescueBlessingInfo.hpp"
#include "kit/events/WallDefenseSpiritBuff.hpp"
#include "records/master/common.hpp"
#include "records/master/season_challenge.hpp"
#include "records/user/party.hpp"

namespace App
{

// The foot of every event's screen: ways out, the player's place, what helps, and the party that goes next. It shows
// what that event has: events/Footer.json
//   _footer->UpdateCurrentParty();
//   _footer->Setup({.EventType = MstEventTypeEnum::Escape, .EventId = event->Id, …});
class EventCmnFooter final : public QelComponent
{
public:
    struct Setting
    {
        MstEventTypeEnum EventType{};
        int64_t EventId = 0;
        int64_t RankingNum = 0; // the player's place; 0 for none
        int64_t Point = 0; // the score; of a season that day's
        List<Ref<PartyCharaData>> PartyCharaDatas; // a rescue under way: who is on it
        Span Time; // an escape: the best one
        MstDayOfWeekTypeEnum DayOfWeek = MstDayOfWeekTypeEnum::MONDAY; // of a season
        Callback<void(bool canChange)> OnClickPartyCallback;
        Callback<void()> OnChangeParty; // the player has turned to another one
        // Buttons; what an event lacks is hidden.
        Callback<void()> OnClickTradeCallback, OnClickHistoryCallback, OnClickLogCallback, OnClickMissionCallback,
            OnClickHelpCallback, OnClickReportCallback, OnClickRewardCallback, OnClickRankingCallback;
        Callback<void()> OnClickBestScoreCallback; // of a season
        Callback<void()> OnClickEventBuffCallback; // the Glims that help on an escape, or on the wall
        Callback<void(float rate)> OnClickSpiritInfoCallback; // on a rescue
    };

    void Setup(Setting setting); // any number of times
    void UpdateCurrentParty(); // before Setup: the party that counts is shown
    void UpdateRankingOrder(MstEventTypeEnum eventType, int64_t order, int64_t score);

    struct Blessing
    {
        float Rate = 1;
        int32_t SpiritNum = 0; // with their copies
    };
    static Blessing GetBlessing(const MstRescueRecord* rescue, const List<Ref<SpiritData>>& spirits);

private:
    using enum MstEventTypeEnum;

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    void ShowButtons();
    void ShowScore();
    void ShowBonus();
    void ShowParty();
    EventFooterParty::Setting MakePartySetting();
    void AddRescueParty(EventFooterParty::Setting& party) const;
    void ShowBlessing(int32_t partyNo); // of that party, unless one is on its way
    void OnClickParty();
    void OnChangeParty(int32_t partyNo);

    Handle<SceneObject> _root, _seasonChallengeScoreRoot;
    Handle<AppButton> _btnTrade, _btnHistory, _btnLog, _btnMission, _btnHelp, _btnReport, _btnReward, _btnRanking;
    Handle<RescueBlessingInfo> _rescueBlessingInfo;
    Handle<EscapeBuffInfo> _spiritBuffInfo;
    Handle<WallDefenseSpiritBuffInfo> _wdSpiritBuffInfo;
    Handle<EventFooterScore> _score, _seasonChallengeScore;
    Handle<EventFooterParty> _party;
    Setting _setting;
    bool _enablePartyChange = true;
};

} // namespace App
