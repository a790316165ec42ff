/*
 * Runs the top page of a season challenge on the frame that EventTopCanvas gives. Initialize
 * stores the setting and fills the page from it: title and background, medals, the day with its
 * target, and the quest detail. The footer, the ranking progress, the opening and the navigator's
 * words are steps of their own. All of them read the season and the day's battle from _setting, so
 * Initialize has to come first.
 */
#include "season/SeasonChallengeCanvas.hpp"

#include "core/Message.hpp"
#include "core/time/DateTimeOffsetExtensions.hpp"
#include "core/time/TimeUtil.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "hub/event/Rankings.hpp"
#include "hub/event/SeasonChallenges.hpp"
#include "hub/item/Belongings.hpp"
#include "kit/events/EventCommonReward.hpp"
#include "records/master/home.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/item.hpp"
#include "season/SeasonChallengeBestScoreDialogContent.hpp"
#include "season/SeasonChallengeBossInfoDialogContent.hpp"
#include "season/SeasonChallengeCutInOpening.hpp"
#include "season/SeasonChallengeResultRanking.hpp"
#include "shop/ShopManager.hpp"

namespace App
{

HOVRA_COMPONENT(SeasonChallengeCanvas)

using Says = MstMessageTypeEnum;

void SeasonChallengeCanvas::Bind(SceneFields& fields)
{
    // _root, _infoRoot and _eventCmnFooter are used in this class but not bound in its own list;
    // they depend on this call.
    EventTopCanvas::Bind(fields);
    fields.Bind(NAMED(_honorMedalNumText, _dayOfWeekText, _worldLayerText, _todaySigns, _seasonChallengeTarget,
        _commonGemInfo, _questDetail, _navigateCharacter));
}

void SeasonChallengeCanvas::WhenCreated()
{
    EventTopCanvas::WhenCreated();
    _commonGemInfo->OnTapChargeButton = Opens(&ShopManager::ShowGemShopDialog);
    _commonGemInfo->Initialize();
    // Reads _setting at the time of the tap, so it can be bound here before Initialize has filled
    // it.
    _seasonChallengeTarget->OnBossInfo =
        Opens({this, [this] { return SeasonChallengeBossInfoDialogContent::Show(_setting.BattleSetting); }});
}

void SeasonChallengeCanvas::EachFrame()
{
    EventTopCanvas::EachFrame();
    _commonGemInfo->UpdateGenNum();
}

// ---- what is shown

void SeasonChallengeCanvas::Initialize(Setting setting)
{
    // Stored before anything else, because ShowDay and ShowQuestDetail take the records from the
    // member. The reference below also points into it, as the parameter has been moved from.
    _setting = std::move(setting);
    const MstSeasonChallengeRecord& season = *_setting.SeasonChallengeRecord;
    // A season without a background of its own gets the first standard one; the path in front is
    // the same for both.
    ShowEvent({.Type = MstEventTypeEnum::SeasonChallenge,
        .Id = season.Id,
        .Title = season.Title,
        .Start = season.Start,
        .End = season.End,
        .Background = "2D/Event/SeasonChallenge/Background/Prefab/"
            + (season.Background.empty() ? "EventSeasonChallengeBG01" : std::string(season.Background)),
        .HelpWebUrl = season.HelpWebUrl});
    const auto medals = Hub<Belongings>()->GetBasicItem(MstBasicItemIdEnum::HonorMedal);
    UIUtil::SetText(_honorMedalNumText, StringExtensions::WithComma(FieldOf(medals, &BasicItemData::ItemCount)));
    ShowDay();
    ShowQuestDetail();
    _navigateCharacter->DispMessage(true);
    _navigateCharacter->Initialize(
        Master().Get<MstNavigatorRecord>().Get(season.NavigatorId), SpineManager::Type::Normal);
}

void SeasonChallengeCanvas::ShowDay()
{
    const MstDayOfWeekTypeEnum today = _setting.BattleSetting->DayOfWeekTypeId;
    // The offset of Japan in minutes, 9 hours being 540. The name of the day is therefore the
    // Japanese one: Sunday 16:00 UTC is Monday 01:00 there and shows as Monday.
    constexpr int16_t JstMinutes = SharedAppTimeUtil::JstOffset.Ticks / TicksPerMinute;
    UIUtil::SetText(
        _dayOfWeekText, GetDayofweekString(TimeUtil::ServerTime().At(JstMinutes)) + Message::Get(Says::DayOfWeek));
    // Lights the sign whose index is the day's enum value, so the signs have to follow the order
    // of the enum. This day comes from the battle setting, not from the clock.
    for (size_t i = 0; i < _todaySigns.size(); ++i)
        UIUtil::SetDisplay(_todaySigns[i], i == size_t(today));
    const auto layers = GetPlaceBonusLayerNames(Master(), _setting.BattleSetting->WeaponPlaceBonusSetId);
    UIUtil::SetText(_worldLayerText,
        layers.empty() ? Message::Get(Says::NoWorldLayerBonus)
                       : Message::Get(Says::WorldLayerBonus) + "：" + layers.back());
    _seasonChallengeTarget->Initialize(_setting.BattleSetting);
}

// Completes the footer that the base class has begun with the day, the numbers and the two dialogs
// of this event.
void SeasonChallengeCanvas::ShowFooter()
{
    const int64_t seasonId = _setting.SeasonChallengeRecord->Id;
    const MstDayOfWeekTypeEnum today = _setting.BattleSetting->DayOfWeekTypeId;
    EventCmnFooter::Setting footer = MakeFooter();
    // A ranking of 0 means that the base has none to show; the ranking and the score of today then
    // come from the hub. Both are replaced together, so that they belong to the same day. A
    // ranking of 42 from the base stays as it is, with its points.
    if (footer.RankingNum == 0)
    {
        const auto day = Hub<SeasonChallenges>()->GetSeasonChallengeWeekInfo(seasonId, today);
        footer.RankingNum = FieldOf(day, &SeasonChallengeWeekInfo::Ranking);
        footer.Point = FieldOf(day, &SeasonChallengeWeekInfo::LatestScore);
    }
    footer.DayOfWeek = today;
    footer.OnClickRewardCallback = Opens({this, &SeasonChallengeCanvas::ShowRewards});
    footer.OnClickBestScoreCallback =
        Opens({Always, [seasonId, today] { return SeasonChallengeBestScoreDialogContent::Show(seasonId, today); }});
    // Everything has to be set by now, as the footer is moved away here.
    _eventCmnFooter->Setup(std::move(footer));
}

void SeasonChallengeCanvas::ShowQuestDetail()
{
    _questDetail->ClearCurrentPartyNo(); // that of the day
    // Opening the party editor also turns off the navigator's message, which Initialize turns on.
    _questDetail->Initialize({.EventInfo = {.EventType = MstEventTypeEnum::SeasonChallenge,
                                  .SeasonChallengeRecord = _setting.SeasonChallengeRecord,
                                  .SeasonChallengeBattleSetting = _setting.BattleSetting},
        .OnTapBack = {this, &SeasonChallengeCanvas::OnTapBack},
        .OnTapToQuest = {this, [this] { OnEnterBattle(); }},
        .OnOpenPartyEdit = {this, [this] { _navigateCharacter->DispMessage(false); }},
        .Root = _root});
}

// ---- on the way in

Routine SeasonChallengeCanvas::UpdateShowRankingProgress()
{
    constexpr int32_t WholeSeason = -1;
    const auto& season = _setting.SeasonChallengeRecord;
    // Asked before the request, so that nothing is sent when the progress isn't due.
    if (!SeasonChallenges::CheckDisplaySeasonChallengeProgress(TimeUtil::ServerTime()))
        co_return;
    const auto page = co_await Hub<Rankings>()->SendGetRanking(
        MstEventTypeEnum::SeasonChallenge, season->Id, RankingTypeEnum::Top100, WholeSeason, true);
    // Without entries there is no board to show, and the loading screen is left as it is.
    if (page.DisplayDatas.empty())
        co_return;
    // Taken away just before the board opens, so that it doesn't cover it.
    NowLoading::Instance()->Hide();
    co_yield SeasonChallengeResultRanking::Show(_infoRoot,
        {.UpdateTime = page.AggregateTime, .RankingDisplayDatas = page.DisplayDatas, .SeasonName = season->Title});
}

void SeasonChallengeCanvas::PlayIn()
{
    EventTopCanvas::PlayIn();
    // Comes after the base call, so that the party's figures are opened again once the page is on
    // its way in.
    _questDetail->GetDetailParty()->ReOpenSpine(); // a story may have hidden them as they came in
}

Routine SeasonChallengeCanvas::PlayNewSeason() { return SeasonChallengeCutInOpening::Show(_infoRoot); }

// Coming from a battle goes before being tired. Otherwise the stamina decides: with a cost of 10,
// having 9 gives SeasonChallengeTop3 and having 10 gives SeasonChallengeTop1.
void SeasonChallengeCanvas::PlayNavigatorAnimation(bool isAfterBattle)
{
    using enum MstNavigatorTalkTypeEnum;
    const bool isTired =
        GetCurrentStamina(MstStaminaTypeEnum::SeasonChallenge) < _setting.SeasonChallengeRecord->UseStamina;
    _navigateCharacter->PlayMessageAnimation("Default",
        isAfterBattle ? SeasonChallengeTop2
            : isTired ? SeasonChallengeTop3
                      : SeasonChallengeTop1,
        true);
}

Routine SeasonChallengeCanvas::ShowRewards()
{
    const auto dialog =
        MakeRef<Dialog::Setting>(Message::Get(Says::TitleRewardCheck), "events/EventCommonRewardDialogContent");
    dialog->EnableButtonTextOkToClose = true;
    // The reward dialog is shared between events; only the season's record is filled in, and that
    // tells it whose rewards to list.
    dialog->InitializeContent<EventCommonRewardDialogContent>(
        EventCommonRewardDialogContent::Setting{.SeasonChallengeRecord = _setting.SeasonChallengeRecord});
    return DialogManager::OpenModal(dialog);
}

} // namespace App
