#include "server/game/LoginBonuses.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/event/ContributionRanks.hpp"
#include "data/rules/player/MstPrologueStepParamRecordExtensions.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/home.hpp"
#include "records/master/item.hpp"
#include "records/protocol/present.hpp"
#include "records/user/item_model.hpp"
#include "server/game/Items.hpp"

#include <algorithm>

namespace Server
{

namespace
{

bool IsMeant(const Command& command, const MstLoginBonusRecord& bonus)
{
    const Span age = command.Now() - command.Account->CreateTime;
    switch (bonus.TargetType)
    {
    case MstLoginBonusTargetTypeEnum::All: return true;
    case MstLoginBonusTargetTypeEnum::NewComer:
    case MstLoginBonusTargetTypeEnum::Beginner:
        return bonus.TargetValue < 1 || age.Ticks < bonus.TargetValue * TicksPerDay;
    default: return false;
    }
}

// The sheet's next day, or none when it is full.
int32_t NextDay(const LoginBonusData* last, int32_t days, bool isLooping)
{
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
    if (!reward)
        return nullptr;
    if (const auto item = CreateItemModel(command.Master().Get<MstRewardRecord>().Get(reward->RewardId)))
        PutIntoPresentBox(command, *item, bonus.Title);
    const auto stamp = MakeRef<LoginBonusData>(LoginBonusData{.Id = bonus.Id, .Idx = day});
    std::erase_if(command.Account->LoginBonuses, [&bonus](const auto& old) { return old->Id == bonus.Id; });
    command.Account->LoginBonuses.push_back(stamp);
    return stamp;
}

// The sheet of the player's rank begins with the season, and goes on from then on.
bool IsOfRank(const Command& command, const MstLoginBonusRecord& bonus)
{
    const auto rung = GetCurrentContributionRankSetting(command.Context());
    return rung && rung->CurrentPeriodLoginBonusId == bonus.Id && LastStamp(command, bonus);
}

} // namespace

List<Ref<LoginBonusData>> GiveLoginBonuses(Command& command)
{
    auto given = List<Ref<LoginBonusData>>::Empty();
    ServerAccount& account = *command.Account;
    if (!IsPrologueFinish(&command.User()) || SharedAppTimeUtil(command.Now()).IsTodayOrigin(account.LoginBonusDay))
        return given;
    account.LoginBonusDay = command.Now();
    ++account.UserData->Profile->LoginCountSum;
    for (const auto& bonus : command.Master().Get<MstLoginBonusRecord>())
    {
        const bool isOfRank = bonus.LoginBonusType == MstLoginBonusTypeEnum::Contribution;
        if (bonus.Id < 1 || !command.Context().IsWithinPeriod(bonus.StartTime, bonus.EndTime)
            || !(isOfRank ? IsOfRank(command, bonus) : IsMeant(command, bonus)))
            continue;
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
    if (!bonus || bonus->Id < 1 || !Stamp(command, *bonus))
        return nullptr;
    const auto gift = MakeRef<ItemModel>(*command.Account->Presents.back()->Item);
    gift->Tag = EnumTagType::ContributionLoginBonus;
    return gift;
}

Text TitleInLanguageOf(const GameServer& game, const Text& title)
{
    int64_t id = 0;
    for (const auto& bonus : game.Design().Master().Get<MstLoginBonusRecord>())
        if (bonus.Title == title)
            id = bonus.Id;
    MasterdataAccessor texts;
    game.Design().ReadTexts<MstLoginBonusRecord>(game.Language(), texts);
    const auto bonus = texts.Get<MstLoginBonusRecord>().Get(id);
    return id > 0 && bonus ? bonus->Title : title;
}

} // namespace Server
