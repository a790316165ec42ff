/*
 * Draws the common foot of the event screens from one Setting. Setup stores it and then goes
 * through buttons, score, party and bonus, each of which picks its content by event type. When the
 * player turns to another party, EventFooterParty calls OnChangeParty, which saves the number,
 * refreshes the bonus and then tells the screen. The stored Setting is shared by all these steps,
 * and the button listeners read their callbacks from it as well.
 */
#include "events/EventCmnFooter.hpp"

#include "core/Message.hpp"
#include "data/queries/event/MstSeasonChallengeRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/event/RescueFloors.hpp"
#include "data/rules/time/MstDayOfWeekRecordExtensions.hpp"
#include "hub/event/RescueEvents.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/party/PartyStore.hpp"
#include "records/master/escape.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/rescue.hpp"
#include "records/master/wall_defense.hpp"

namespace App
{

HOVRA_COMPONENT(EventCmnFooter)

namespace
{

// Kept has to stay first: its value is 0, so an empty Buttons leaves each button alone.
enum class Look
{
    Kept, // as the layout has it
    Shown,
    Hidden
};
using enum Look;

struct Buttons
{
    Look Trade, History, Log, Mission, Help, Report, Reward, Ranking;
};

// The values follow the order of the fields in Buttons, so a new field must be added to each row
// at the same place. For WallDefense the second, seventh and eighth are Hidden: History, Reward
// and Ranking.
Buttons GetButtons(MstEventTypeEnum eventType)
{
    using enum MstEventTypeEnum;
    switch (eventType)
    {
    case Escape: return {Kept, Hidden, Hidden, Kept, Kept, Hidden, Hidden, Hidden};
    case Rescue: return {Shown, Kept, Hidden, Kept, Kept, Hidden, Hidden, Hidden};
    case WallDefense: return {Shown, Hidden, Shown, Shown, Shown, Shown, Hidden, Hidden};
    case SeasonChallenge: return {Shown, Hidden, Hidden, Hidden, Shown, Hidden, Shown, Shown};
    case StoryTour: return {Hidden, Hidden, Hidden, Hidden, Shown, Hidden, Kept, Kept};
    default: return {};
    }
}

Ref<const MstSeasonChallengeBattleSettingRecord> GetBattle(
    const MstSeasonChallengeRecord* season, MstDayOfWeekTypeEnum dayOfWeek)
{
    // Both the season's setting id and the weekday pick the battle; without a season there is
    // none.
    return season ? GetSeasonChallengeBattleSettingRecord(
                        Master().Get<MstSeasonChallengeBattleSettingRecord>(), season->BattleSettingId, dayOfWeek)
                  : nullptr;
}

// All that the members carry, then the party's own.
template <class Members>
List<Ref<SpiritData>> GetSpirits(const Members& members, int64_t mainSpiritUniqueIdx)
{
    const auto belongings = Hub<Belongings>();
    auto spirits = List<Ref<SpiritData>>::Empty();
    // Empty places in the party are passed over. The spirits found aren't checked here, because
    // GetBlessing skips null ones.
    for (const auto& member : members)
        if (member)
            spirits.push_back(belongings->GetSpiritData(member->SpiritUniqueIdx));
    if (mainSpiritUniqueIdx > 0)
        spirits.push_back(belongings->GetSpiritData(mainSpiritUniqueIdx));
    return spirits;
}

} // namespace

void EventCmnFooter::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _btnTrade, _btnHistory, _btnLog, _btnMission, _btnHelp, _btnReport, _btnReward,
        _btnRanking, _rescueBlessingInfo, _spiritBuffInfo, _wdSpiritBuffInfo, _score, _seasonChallengeScoreRoot,
        _seasonChallengeScore));
    // A layout may come without a party, so _party can be null and is tested before use in
    // UpdateCurrentParty and ShowParty.
    fields.BindOptional(NAMED(_party, _enablePartyChange));
}

void EventCmnFooter::WhenCreated()
{
    // The listener keeps a pointer to the member, not the callback itself. It can therefore be
    // added before the first Setup, and each later Setup changes what the button does without
    // adding listeners again.
    const auto bind = [this](AppButton* button, Callback<void()> Setting::* callback)
    { UIUtil::AddListener(button, {this, [this, callback] { (_setting.*callback)(); }}); };
    bind(_btnTrade, &Setting::OnClickTradeCallback);
    bind(_btnHistory, &Setting::OnClickHistoryCallback);
    bind(_btnLog, &Setting::OnClickLogCallback);
    bind(_btnMission, &Setting::OnClickMissionCallback);
    bind(_btnHelp, &Setting::OnClickHelpCallback);
    bind(_btnReport, &Setting::OnClickReportCallback);
    bind(_btnReward, &Setting::OnClickRewardCallback);
    bind(_btnRanking, &Setting::OnClickRankingCallback);
}

void EventCmnFooter::Setup(Setting setting)
{
    _setting = std::move(setting);
    UIUtil::SetDisplay(_root, true);
    // For other event types the root is shown and the rest stays as it was.
    if (_setting.EventType != Rescue && _setting.EventType != Escape && _setting.EventType != WallDefense
        && _setting.EventType != StoryTour && _setting.EventType != SeasonChallenge)
        return;
    ShowButtons();
    ShowScore();
    ShowParty();
    ShowBonus();
}

void EventCmnFooter::UpdateCurrentParty()
{
    if (_party)
        _party->UpdateCurrentParty();
}

void EventCmnFooter::UpdateRankingOrder(MstEventTypeEnum eventType, int64_t order, int64_t score)
{
    _score->UpdateRankingOrder(eventType, order, score);
}

// ---- what each event has

void EventCmnFooter::ShowButtons()
{
    const Buttons looks = GetButtons(_setting.EventType);
    const auto show = [](AppButton* button, Look look)
    {
        // Kept doesn't touch the button, so it stays as the layout or an earlier Setup left it.
        if (look != Kept)
            UIUtil::SetDisplay(button, look == Shown);
    };
    show(_btnTrade, looks.Trade);
    show(_btnHistory, looks.History);
    show(_btnLog, looks.Log);
    show(_btnMission, looks.Mission);
    show(_btnHelp, looks.Help);
    show(_btnReport, looks.Report);
    show(_btnReward, looks.Reward);
    show(_btnRanking, looks.Ranking);
}

void EventCmnFooter::ShowScore()
{
    const MstEventTypeEnum event = _setting.EventType;
    const auto& onClick = _setting.OnClickRankingCallback;
    // The season has a score panel of its own, so at most one of the two is on; a story tour has
    // neither.
    UIUtil::SetDisplay(_score, event == Escape || event == Rescue || event == WallDefense);
    UIUtil::SetDisplay(_seasonChallengeScoreRoot, event == SeasonChallenge);
    if (event == Escape)
        _score->ShowTime(_setting.RankingNum, _setting.Time, onClick);
    else if (event == Rescue)
        _score->ShowPoint(_setting.RankingNum, _setting.Point, onClick, "pt");
    else if (event == WallDefense)
        _score->ShowPoint(
            _setting.RankingNum, _setting.Point, onClick, "", Message::Get(MstMessageTypeEnum::DamageMvpNum));
    else if (event == SeasonChallenge)
        _seasonChallengeScore->ShowPoint(_setting.RankingNum, _setting.Point, _setting.OnClickBestScoreCallback, "pt",
            GetDisplayName(_setting.DayOfWeek));
}

void EventCmnFooter::ShowBonus()
{
    UIUtil::SetDisplay(_rescueBlessingInfo, _setting.EventType == Rescue);
    UIUtil::SetDisplay(_spiritBuffInfo, _setting.EventType == Escape);
    UIUtil::SetDisplay(_wdSpiritBuffInfo, _setting.EventType == WallDefense);
    // Setup has no party number at hand and takes the stored one, while OnChangeParty passes the
    // number just turned to.
    if (_setting.EventType == Rescue)
        ShowBlessing(PartyStore::GetCurrentPartyNo());
    else if (_setting.EventType == Escape)
        _spiritBuffInfo->Setup(_setting.EventId, _setting.OnClickEventBuffCallback);
    else if (_setting.EventType == WallDefense)
        _wdSpiritBuffInfo->Initialize(_setting.EventId, _setting.OnClickEventBuffCallback);
}

// ---- the party

void EventCmnFooter::ShowParty()
{
    if (!_party)
        return;
    // A story tour has no party to send, so its party is hidden and never initialised.
    UIUtil::SetDisplay(_party, _setting.EventType != StoryTour);
    if (_setting.EventType != StoryTour)
        _party->Initialize(MakePartySetting());
}

EventFooterParty::Setting EventCmnFooter::MakePartySetting()
{
    EventFooterParty::Setting party{.QuestInfo = {.EventType = _setting.EventType},
        .OnChangeParty = {this, &EventCmnFooter::OnChangeParty},
        .OnTapPartyList = {this, &EventCmnFooter::OnClickParty}};
    PartyEditQuestInfo& event = party.QuestInfo;
    if (_setting.EventType == Escape)
        event.EscapeRecord = Master().Get<MstEscapeRecord>().Get(_setting.EventId);
    else if (_setting.EventType == WallDefense)
        event.WallDefenseRecord = Master().Get<MstWdRecord>().Get(_setting.EventId);
    else if (_setting.EventType == SeasonChallenge)
    {
        event.SeasonChallengeRecord = Master().Get<MstSeasonChallengeRecord>().Get(_setting.EventId);
        event.SeasonChallengeBattleSetting = GetBattle(event.SeasonChallengeRecord, _setting.DayOfWeek);
    }
    else
    {
        // Only a rescue gets here: ShowParty leaves out the story tour, and Setup lets no other
        // types through.
        event.RescueRecord = Master().Get<MstRescueRecord>().Get(_setting.EventId);
        AddRescueParty(party);
    }
    return party;
}

// One that is on its way stays as it is, with whoever came along. Who waits for help has nobody left standing.
void EventCmnFooter::AddRescueParty(EventFooterParty::Setting& party) const
{
    party.CautionText = Message::Get(MstMessageTypeEnum::MsgFloorSearching);
    party.ExtraUnitText = Message::Get(MstMessageTypeEnum::RescuePartyExtraTag);
    party.DisplayExtraBlank = true;
    party.ExtraUnit = Hub<RescueEvents>()->CreateRentalUnit();
    // A null challenge party means that none is on its way, and the player can still choose.
    // Otherwise it becomes the fixed party, and its tap handler is emptied so that OnClickParty
    // isn't reached from it.
    const auto& fixed = party.FixedPartyData = Hub<RescueEvents>()->CreateChallengeParty();
    if (fixed)
        party.OnTapPartyList = {};
    // The playing data is read only when there is a fixed party, so the order of the two tests
    // matters.
    if (!fixed || !Hub()->User().RescuePlayingData->RescueRequested)
        return;
    // The health shown is set to 0 for the whole party, and below for the rented unit if it has a
    // status.
    for (const auto& unit : fixed->ValidUnits())
        unit->Status->Hp = 0;
    if (party.ExtraUnit && party.ExtraUnit->Status)
        party.ExtraUnit->Status->Hp = 0;
}

// Bonuses are added up as whole percents on top of 100 and divided once at the end. Spirits with
// bonuses of 20 and 5 and limit breaks of 4 and 0 give 125 percent, so a rate of 1.25, and a count
// of 5 + 1 = 6. Null spirits and those without a bonus add to neither; an empty list gives 1 and
// 0.
EventCmnFooter::Blessing EventCmnFooter::GetBlessing(
    const MstRescueRecord* rescue, const List<Ref<SpiritData>>& spirits)
{
    int64_t percent = 100;
    int32_t count = 0;
    for (const auto& spirit : spirits)
        if (const int64_t bonus =
                spirit ? GetSpiritBonus(rescue, Master(), spirit->SpiritId, spirit->LimitBreakCnt) : 0;
            bonus > 0)
        {
            percent += bonus;
            count += spirit->LimitBreakCnt + 1;
        }
    return {float(percent) / 100, count};
}

void EventCmnFooter::ShowBlessing(int32_t partyNo)
{
    const auto rescue = Master().Get<MstRescueRecord>().Get(_setting.EventId);
    auto spirits = List<Ref<SpiritData>>::Empty();
    // Before a rescue starts the chosen party counts. Once one is under way partyNo is ignored,
    // and the members in the Setting count with the main spirit of the challenge. If no members
    // were given, the list stays empty and the rate is 1.
    if (Hub<RescueEvents>()->IsRescueFirstOrResetFirst())
    {
        if (const auto party = Hub<PartyStore>()->GetPartyData(partyNo))
            spirits = GetSpirits(party->Units, party->MainSpiritUniqueIdx);
    }
    else if (!_setting.PartyCharaDatas.empty())
        spirits = GetSpirits(_setting.PartyCharaDatas,
            FieldOf(Hub<RescueEvents>()->GetRescueChallengeInfo()->PartyExtraData, &PartyExtraData::SpiritUniqueIdx));
    const Blessing blessing = GetBlessing(rescue, spirits);
    const auto bonuses = Master().Get<MstRescueSpiritBonusRecord>().GetSet(_setting.EventId);
    // The first spirit of the event's bonus set is handed on for display, or 0 if the set is
    // empty.
    _rescueBlessingInfo->Setup({.SpiritId = bonuses.empty() ? 0 : bonuses.front()->SpiritId,
        .SpiritTotalNum = blessing.SpiritNum,
        .BonusRate = blessing.Rate,
        .OnClickInfoCallback = _setting.OnClickSpiritInfoCallback});
}

void EventCmnFooter::OnClickParty()
{
    // Without a callback the tap does nothing, and the party number isn't saved either.
    if (!_setting.OnClickPartyCallback)
        return;
    // Saved before the callback, so that whatever it opens finds the party on show as the current
    // one. No null test is needed, since this handler is only handed out when _party exists.
    if (_enablePartyChange)
        _party->SaveCurrentPartyNo();
    _setting.OnClickPartyCallback(_enablePartyChange);
}

void EventCmnFooter::OnChangeParty(int32_t partyNo)
{
    if (_enablePartyChange)
        _party->SaveCurrentPartyNo();
    // The bonus depends on who goes, so it is worked out again from the number passed in before
    // the screen hears of the change.
    if (_setting.EventType == Escape)
        _spiritBuffInfo->UpdateSpiritBuff(partyNo);
    else if (_setting.EventType == Rescue)
        ShowBlessing(partyNo);
    _setting.OnChangeParty();
}

} // namespace App
