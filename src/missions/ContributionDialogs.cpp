/*
 * Fills the contribution event's dialogs from master records and the player's points.
 * ContributionRankBonusList renders one rank's bonuses and serves two dialogs: alone for the rank
 * held, and as a template instantiated once per rank for the coming period. Another content sums
 * the points by source, and the last one describes a past event and is opened through its static
 * Show. GetContributionPeriodText also serves the event window.
 */
#include "missions/ContributionDialogs.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/util/StringDefine.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/event/MstContributionEventRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/event/ContributionPoints.hpp"
#include "data/rules/event/ContributionRanks.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/event/ContributionEvents.hpp"
#include "records/master/common.hpp"
#include "records/master/home.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(ContributionRankBonusList)
HOVRA_COMPONENT(ContributionRankBonusDialogContent)
HOVRA_COMPONENT(NextContributionRankBonusDialogContent)
HOVRA_COMPONENT(ContributionEventPointInfoDialogContent)
HOVRA_COMPONENT(ContributionHistoryDialogContent)

namespace
{

using Words = MstMessageTypeEnum;

std::string Points(int64_t points) { return StringExtensions::WithComma(points) + "pt"; }

// Collects one line for each bonus the rank setting grants, in a fixed order. A zero id, count or
// coefficient means that the bonus is absent, so the result can be empty.
std::vector<std::string> GetBonuses(const MstContributionRankSettingRecord& rung)
{
    // Coefficients are stored in ten-thousandths: 12000 becomes 1.2.
    const auto rate = [](int32_t coefficient) { return StringDefine::FormatFloat(float(coefficient) / 10000); };
    std::vector<std::string> bonuses;
    if (rung.CurrentPeriodLoginBonusId > 0)
        bonuses.push_back(FieldOf(
            Master().Get<MstLoginBonusRecord>().Get(rung.CurrentPeriodLoginBonusId), &MstLoginBonusRecord::Title));
    if (rung.FreeStaminaRecoverCount > 0)
        bonuses.push_back(Message::Get(Words::FreeStaminaRecover, {rung.FreeStaminaRecoverCount}));
    if (rung.KeycharaBonusSuccessRateCoef > 0)
        bonuses.push_back(Message::Get(Words::KeyCharaBonusSuccessRate, {rate(rung.KeycharaBonusSuccessRateCoef)}));
    if (rung.WeaponUpgradeSuccessRateCoef > 0)
        bonuses.push_back(Message::Get(Words::WeaponUpgradeSuccessRate, {rate(rung.WeaponUpgradeSuccessRateCoef)}));
    return bonuses;
}

} // namespace

std::string GetContributionPeriodText(int64_t contributionId)
{
    const auto [start, end] = ContributionEvents::GetContributionEventPeriod(contributionId);
    return AppTimeUtil::GetYmdString(start) + "～" + AppTimeUtil::GetYmdString(end);
}

std::string GetBorderText(int64_t points) { return Points(points) + "～"; }

// ---- what ranks bring

void ContributionRankBonusList::Initialize(int64_t borderPoint, const Ref<const MstContributionRankSettingRecord>& rung)
{
    // The rung may be null, carry the None rank or lack a parameter record; each case shows the
    // no-rank name and the empty-list item. The null test has to come first, as the others read
    // the rung.
    const bool isKnown = rung && rung->Rank != MstContributionRankEnum::None && GetParamRecord(rung->Rank);
    std::string name = isKnown ? GetDisplayName(rung->Rank) : Message::Get(Words::NoRank), text;
    // Zero is a real border and gets its note; a negative one such as NoBorder leaves it out.
    if (isKnown && borderPoint >= 0)
        name = StringDefine::WithNote(std::move(name), GetBorderText(borderPoint));
    if (isKnown)
        for (const std::string& bonus : GetBonuses(*rung))
            text += (text.empty() ? "・" : "\n・") + bonus;
    UIUtil::SetText(_rankText, name);
    UIUtil::SetText(_bonusText, text);
    UIUtil::SetDisplay(_bonusText, !text.empty());
    UIUtil::SetDisplay(_emptyListItem, text.empty());
}

void NextContributionRankBonusDialogContent::Initialize(
    const Ref<const MstContributionEventRecord>& current, const Ref<const MstContributionEventRecord>& next)
{
    // The borders come from the current event, whose points decide the next rank, while the
    // bonuses are those the next event sets for the same rank.
    auto ladder = GetRankLadder(current, Master());
    std::ranges::stable_sort(ladder, {}, [](const auto& rung) { return rung->Rank; });
    for (const auto& rung : ladder)
        if (rung->Rank != MstContributionRankEnum::None)
            Instantiate<ContributionRankBonusList>(_listTemplate, _parent)
                ->Initialize(rung->NextPeriodBorder, GetRankSettingRecordByRank(next, Master(), rung->Rank));
}

// ---- points

void ContributionEventPointInfoDialogContent::Initialize(const List<Ref<ContributionPointData>>& points)
{
    // Names and Events run in parallel: one index picks a row's caption, event type and labels. An
    // entry added to one needs its partner in the other, and the scene needs a label for it in
    // both _names and _points.
    constexpr std::array Names{Words::ContributionEventMission, Words::RescueEvent, Words::EscapeEvent,
        Words::WallDefenseEvent, Words::SeasonChallenge};
    constexpr std::array Events{MstEventTypeEnum::Normal, MstEventTypeEnum::Rescue, MstEventTypeEnum::Escape,
        MstEventTypeEnum::WallDefense, MstEventTypeEnum::SeasonChallenge};
    std::array<int64_t, Names.size()> sums{};
    int64_t total = 0;
    for (const auto& one : points)
    {
        const bool isMission = one->PointType == ContributionPointData::ContributionPointTypeEnum::Mission;
        // Mission points go to the first row whatever event type they carry. A type without a row
        // still counts in the total: 100 from missions, 50 from rescue and 30 from an unlisted
        // type show 100 and 50, but a total of 180.
        const auto row = std::ranges::find(Events, isMission ? MstEventTypeEnum::Normal : one->EventType);
        if (row != Events.end())
            sums[size_t(row - Events.begin())] += one->Point;
        total += one->Point;
    }
    for (size_t i = 0; i < Names.size(); ++i)
    {
        UIUtil::SetText(_names[i], Message::Get(Names[i]));
        UIUtil::SetText(_points[i], Points(sums[i]));
    }
    UIUtil::SetText(_totalText, Points(total));
}

Routine ContributionHistoryDialogContent::Show(int64_t contributionId, int64_t totalPoint)
{
    const auto dialog = MakeRef<Dialog::Setting>("", "missions/ContributionHistoryDialogContent");
    dialog->InitializeContent<ContributionHistoryDialogContent>(Setting{contributionId, totalPoint});
    return DialogManager::OpenModal(dialog);
}

void ContributionHistoryDialogContent::Initialize(const Setting& setting)
{
    const auto event = Master().Get<MstContributionEventRecord>().Get(setting.ContributionId);
    const auto rung = event ? GetRankSettingRecordByPoint(event, Master(), setting.TotalPoint) : nullptr;
    UIUtil::SetText(_seasonText, event ? event->Title : Text::Empty());
    UIUtil::SetText(_periodText, GetContributionPeriodText(setting.ContributionId));
    UIUtil::SetText(_totalText, Points(setting.TotalPoint));
    // If the event record is gone or no rung is found for the points, the icon falls back to
    // DRank.
    _rankIcon->Initialize(rung ? rung->Rank : MstContributionRankEnum::DRank);
}

} // namespace App
