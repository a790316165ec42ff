/*
 * Gives the gifts for a day's login and turns the titles that lie with them into the language
 * asked for. GiveLoginBonuses runs at most once a day: it marks the day on the account, may choose
 * a sheet for somebody who stayed away, serves the packs, and then stamps the sheets that are due.
 * The stamps lie on the account, one for each sheet, and the last one decides the next day's
 * reward. A sheet of rank is passed over here until BeginSheetOfRank has set its first stamp.
 */
#include "server/game/LoginBonuses.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/event/ContributionRanks.hpp"
#include "data/rules/player/NewCast.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/escape.hpp"
#include "records/master/event.hpp"
#include "records/master/home.hpp"
#include "records/master/item.hpp"
#include "records/master/rescue.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/shop.hpp"
#include "records/master/story_tour.hpp"
#include "records/master/wall_defense.hpp"
#include "records/protocol/present.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"
#include "server/game/Items.hpp"

#include <algorithm>

namespace Server
{

namespace
{

bool IsMeant(const Command& command, const MstLoginBonusRecord& bonus)
{
    // The count starts at the later of the two times, so a prologue finished long after the
    // account was made takes no days away.
    const Time ashore = std::max(command.Account->CreateTime, command.User().Profile->PrologueStepUpdateTime);
    switch (bonus.TargetType)
    {
    case MstLoginBonusTargetTypeEnum::All: return true;
    case MstLoginBonusTargetTypeEnum::Beginner: // there is enough to see on the first evening
        if (SharedAppTimeUtil(command.Now()).IsTodayOrigin(ashore))
            return false;
        // From the second day on a beginner has the same time limit as a newcomer.
        [[fallthrough]];
    case MstLoginBonusTargetTypeEnum::NewComer:
        // This is elapsed time, not calendar days: with a TargetValue of 7 the sheet ends exactly
        // 168 hours after the start. Below 1 there is no limit.
        return bonus.TargetValue < 1 || (command.Now() - ashore).Ticks < bonus.TargetValue * TicksPerDay;
    default: return false;
    }
}

// Whoever stayed away finds a sheet that somebody of the crew has kept. 0 for everybody else.
int64_t ChooseWelcome(const Command& command, Time lastDay)
{
    std::vector<int64_t> welcomes;
    for (const auto& bonus : command.Master().Get<MstLoginBonusRecord>())
    {
        // An account without an earlier login day has not been away, so it gets no such sheet.
        // With a TargetValue of 14, at least 14 full days must have passed since lastDay.
        if (bonus.TargetType != MstLoginBonusTargetTypeEnum::Comeback || lastDay == Time()
            || (command.Now() - lastDay).Ticks < bonus.TargetValue * TicksPerDay
            || !command.Context().IsWithinPeriod(bonus.StartTime, bonus.EndTime))
            continue;
        const auto greeting = command.Master().Get<MstLoginBonusMessageSetRecord>().Get(bonus.MessageSetId);
        // The one who greets must have joined the crew, or the sheet is left out of the draw.
        if (HasJoined(command.User(), command.Master(), FieldOf(greeting, &MstLoginBonusMessageSetRecord::CharaId)))
            welcomes.push_back(bonus.Id);
    }
    return welcomes.empty() ? 0 : welcomes[size_t(command.Game.Rand().NextInt(int32_t(welcomes.size())))];
}

// The sheet's next day, or none when it is full.
int32_t NextDay(const LoginBonusData* last, int32_t days, bool isLooping)
{
    // On a sheet of 7 days, Idx 6 leads to 7; after 7 comes 1 if it loops and 0 if not. Without a
    // stamp it begins at 1, and a sheet without days gives 0.
    const int32_t next = last ? last->Idx + 1 : 1;
    return next <= days ? next : isLooping && days > 0 ? 1 : 0;
}

const LoginBonusData* LastStamp(const Command& command, const MstLoginBonusRecord& bonus)
{
    return FindFirst(command.Account->LoginBonuses, [&bonus](const auto& it) { return it.Id == bonus.Id; });
}

// The next stamp; none when the sheet is full.
Ref<LoginBonusData> Stamp(Command& command, const MstLoginBonusRecord& bonus)
{
    const auto rewards = command.Master().Get<MstLoginBonusRewardSetRecord>().GetSet(bonus.LoginBonusRewardSetId);
    const int32_t day = NextDay(LastStamp(command, bonus), int32_t(rewards.size()), bonus.LoopFlag == 1);
    const auto reward = FindFirst(rewards, [day](const auto& row) { return row.Idx == day; });
    // Without a row for the day nothing is sent, and the old stamp stays as it was.
    if (!reward)
        return nullptr;
    SendReward(command, reward->RewardId, bonus.Title);
    const auto stamp = MakeRef<LoginBonusData>(LoginBonusData{.Id = bonus.Id, .Idx = day});
    // The new stamp takes the place of the old one, so LastStamp finds just one for each sheet.
    // The day has to be worked out before this, as it comes from the old stamp.
    std::erase_if(command.Account->LoginBonuses, [&bonus](const auto& old) { return old->Id == bonus.Id; });
    command.Account->LoginBonuses.push_back(stamp);
    return stamp;
}

// The sheet of the player's rank begins with the season, and goes on from then on.
bool IsOfRank(const Command& command, const MstLoginBonusRecord& bonus)
{
    const auto rung = GetCurrentContributionRankSetting(command.Context());
    // The stamp asked for here comes from BeginSheetOfRank. Without it the daily round would begin
    // the sheet by itself.
    return rung && rung->CurrentPeriodLoginBonusId == bonus.Id && LastStamp(command, bonus);
}

// One that was kept for somebody goes on once it is begun.
bool IsDue(const Command& command, const MstLoginBonusRecord& bonus, int64_t welcome)
{
    // The period was checked when the sheet was chosen and is not looked at again, so one that has
    // been begun can go on after its EndTime.
    if (bonus.TargetType == MstLoginBonusTargetTypeEnum::Comeback)
        return bonus.Id == welcome || LastStamp(command, bonus);
    return bonus.Id > 0 && command.Context().IsWithinPeriod(bonus.StartTime, bonus.EndTime)
        && (bonus.LoginBonusType == MstLoginBonusTypeEnum::Contribution ? IsOfRank(command, bonus)
                                                                        : IsMeant(command, bonus));
}

// A text that stands in a table, in the language that is asked for; any other one as it is.
template <class Row>
Text Translate(const GameServer& game, const Text& text, Text Row::* column)
{
    const auto source = game.Design().Master().Get<Row>().Find([&](const auto& row) { return row.*column == text; });
    if (!source)
        return text;
    // The Id joins the two readings: the text is looked up in the tables that Master() holds, and
    // the same row is then taken from those read in the player's language.
    MasterdataAccessor texts;
    game.Design().ReadTexts<Row>(game.Language(), texts);
    const auto row = FindBy(texts.Get<Row>(), &Row::Id, source->Id);
    return row ? (*row).*column : text;
}

// Tomorrow's count, too: the clock was a day ahead when they were given, or is a day behind now.
bool HasStampsOfToday(const Command& command)
{
    // If the clock says the 10th and the last stamps are from the 11th, the second test finds them
    // and nothing is given twice.
    const Time now = command.Now(), last = command.Account->LoginBonusDay;
    return SharedAppTimeUtil(now).IsTodayOrigin(last) || SharedAppTimeUtil(now + Span{TicksPerDay}).IsTodayOrigin(last);
}

// What some packs of the shop bring day by day, as often as the player comes.
void GiveDaysOfPacks(Command& command)
{
    // The loop has a List of its own, because GiveDayOfPack changes Purchases on the way.
    for (const auto& held : List<Ref<PurchaseData>>(command.User().Purchases))
        GiveDayOfPack(command, *held);
}

} // namespace

void GiveDayOfPack(Command& command, const PurchaseData& held)
{
    const auto pack =
        command.Master().Get<MstPurchaseRecord>().Find([&held](const auto& row) { return row.Id == held.PurchaseId; });
    // Packs bought more than once add up their days but still bring one day's gift at a time: 30
    // days bought twice last for 60 gifts. A day without a login isn't counted, so it is not lost.
    if (!pack || pack->DailiyBonusItemId <= 0 || held.DailyBonusCount >= pack->DailyBonusCount * held.PurchaseCount
        || SharedAppTimeUtil(command.Now()).IsTodayOrigin(held.LastDailyBonusReceiveDate))
        return;
    for (const auto& part : command.Master().Get<MstPurchaseProductItemRecord>().Each(pack->DailiyBonusItemId))
        SendReward(command, part.RewardId, pack->StoreName);
    // The count and the date go together into a new record; the date is what stops a second gift
    // on the same day.
    const auto next = MakeRef<PurchaseData>(held);
    ++next->DailyBonusCount;
    next->LastDailyBonusReceiveDate = command.Now();
    command.Change(&UserData::Purchases, next);
}

List<Ref<LoginBonusData>> GiveLoginBonuses(Command& command)
{
    auto given = List<Ref<LoginBonusData>>::Empty();
    ServerAccount& account = *command.Account;
    // An unfinished prologue returns before the day is marked, so the gifts can still be had later
    // that day.
    if (!IsPrologueFinish(&command.User()) || HasStampsOfToday(command))
        return given;
    // ChooseWelcome needs the day of the login before this one, while the account must hold
    // today's from now on. The exchange does both; writing the day first would make every absence
    // look like none.
    const int64_t welcome = ChooseWelcome(command, std::exchange(account.LoginBonusDay, command.Now()));
    // Any stamp left on such a sheet would keep it due beside the new one. Without them, the
    // chosen sheet also starts again at its first day, even if it was once filled.
    if (welcome > 0) // one sheet at a time is kept for somebody
        std::erase_if(account.LoginBonuses,
            [sheets = command.Master().Get<MstLoginBonusRecord>()](const auto& old)
            {
                return FieldOf(sheets.Get(old->Id), &MstLoginBonusRecord::TargetType)
                    == MstLoginBonusTargetTypeEnum::Comeback;
            });
    // This point is reached once a day, so the sum counts days with a login rather than logins.
    if (++account.UserData->Profile->LoginCountSum == 1)
        SendReward(command, command.Game.NewPlayer().Welcome, NewAshore.In(command.Game.Language()));
    GiveDaysOfPacks(command);
    for (const auto& bonus : command.Master().Get<MstLoginBonusRecord>())
    {
        if (IsDue(command, bonus, welcome))
            if (const auto stamp = Stamp(command, bonus))
                given.push_back(stamp);
    }
    return given;
}

Ref<ItemModel> BeginSheetOfRank(Command& command)
{
    const auto rung = GetCurrentContributionRankSetting(command.Context());
    const auto bonus =
        rung ? command.Master().Get<MstLoginBonusRecord>().Get(rung->CurrentPeriodLoginBonusId) : nullptr;
    // A rank without a sheet ends here, and so does a sheet that is full. Stamp comes last in the
    // condition, because it already sends the reward.
    if (!bonus || bonus->Id < 1 || !Stamp(command, *bonus))
        return nullptr;
    // The tag is set on a copy, so the item in the present box keeps its own.
    const auto gift = MakeRef<ItemModel>(*command.Account->Presents.back()->Item);
    gift->Tag = EnumTagType::ContributionLoginBonus;
    return gift;
}

Text TitleInLanguageOf(const GameServer& game, const Text& title)
{
    for (const Words& words : {NoRoom, ChoreOfOtherDay, FirstTimeWon, NewAshore})
        if (words.Is(title))
            return words.In(game.Language());
    // All the tables are searched before the loop starts, and the first translation that differs
    // wins. A title found nowhere, or one that reads the same in both languages, falls through to
    // the end.
    for (const Text& told :
        {Translate(game, title, &MstLoginBonusRecord::Title), Translate(game, title, &MstPurchaseRecord::StoreName),
            Translate(game, title, &MstContributionEventRecord::Title), Translate(game, title, &MstRescueRecord::Title),
            Translate(game, title, &MstEscapeRecord::Title), Translate(game, title, &MstWdRecord::Title),
            Translate(game, title, &MstSeasonChallengeRecord::Title),
            Translate(game, title, &MstStoryTourRecord::Title), Translate(game, title, &MstCommonEventRecord::Title)})
        if (told != title)
            return told;
    return title;
}

} // namespace Server
