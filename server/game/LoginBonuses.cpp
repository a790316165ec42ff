#include "server/game/LoginBonuses.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/player/MstPrologueStepParamRecordExtensions.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/home.hpp"
#include "records/master/item.hpp"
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
        if (bonus.Id < 1
            || bonus.LoginBonusType == MstLoginBonusTypeEnum::Contribution // those follow a season's result
            || !command.Context().IsWithinPeriod(bonus.StartTime, bonus.EndTime) || !IsMeant(command, bonus))
            continue;
        const auto rewards = command.Master().Get<MstLoginBonusRewardSetRecord>().GetSet(bonus.LoginBonusRewardSetId);
        const auto last = std::ranges::find(account.LoginBonuses, bonus.Id, [](const auto& it) { return it->Id; });
        const bool isFirst = last == account.LoginBonuses.end();
        const int32_t day = NextDay(isFirst ? nullptr : last->get(), int32_t(rewards.size()), bonus.LoopFlag == 1);
        const auto reward = FindFirst(rewards, [day](const auto& row) { return row.Idx == day; });
        if (!reward)
            continue;
        if (const auto item = CreateItemModel(command.Master().Get<MstRewardRecord>().Get(reward->RewardId)))
            PutIntoPresentBox(command, *item, bonus.Title);
        given.push_back(MakeRef<LoginBonusData>(LoginBonusData{.Id = bonus.Id, .Idx = day}));
        if (isFirst)
            account.LoginBonuses.push_back(given.back());
        else
            *last = given.back();
    }
    return given;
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
