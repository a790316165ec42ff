/*
 * Tells whether a player may use a draw, how many presses of it are left and which step comes next
 * in draws with steps. A set leads by its Id to an option, and the option to a use limit or to a
 * set of steps, where the steps take precedence. Two units meet here: the player's records count
 * things drawn, limits count presses, and GetLotUnit converts between them. GetStepUpInfo builds
 * on the limit, the remaining count and the drawn count, so a change to one of these can shift the
 * step it reports.
 */
#include "data/rules/shop/GachaUtil.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/map/StoryMaps.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/gacha.hpp"
#include "records/master/map.hpp"
#include "records/user/item.hpp"
#include "records/user/progress.hpp"

namespace Shared
{

int32_t GetLotCount(MstGachaLotTypeEnum lotType) { return lotType == MstGachaLotTypeEnum::Ten ? 10 : 1; }

// Answers Valid for an unknown draw, one without a condition and one whose condition is of another
// type. The map is tested before the route, so a player who fails both gets InvalidWorldLayer.
GachaConditionResult GachaUtil::GetGachaConditionResult(
    const MasterdataAccessor& master, int64_t gachaId, const UserData* user)
{
    const auto gacha = master.Get<MstGachaRecord>().Get(gachaId);
    const auto condition = gacha ? master.Get<MstGachaConditionRecord>().Get(gacha->ConditionId) : nullptr;
    if (!condition || condition->ConditionType != MstGachaConditionTypeEnum::DestinyChoiceRoute)
        return GachaConditionResult::Valid;

    const auto map = GetRecord(master.Get<MstMapRecord>(), condition->WorldLayerId, MstQuestDifficultyEnum::Origin);
    const auto ownMap = GetMapData(user, map ? map->Id : 0, MstQuestDifficultyEnum::Origin);
    if (!ownMap || !ownMap->Clear)
        return GachaConditionResult::InvalidWorldLayer;

    const auto layer = master.Get<MstWorldLayerRecord>().Get(condition->WorldLayerId);
    const auto destiny = GetDestinyData(user, layer ? layer->DestinyId : 0);
    return destiny && destiny->SelectRouteType == condition->DestinyRouteType
        ? GachaConditionResult::Valid
        : GachaConditionResult::InvalidDestinyChoiceRoute;
}

namespace GachaUtil
{

Ref<const MstGachaOptionUseLimitRecord> GetUseLimit(
    const MstGachaOptionRecord* option, const MasterdataAccessor& master)
{
    return option && option->UseLimitId > 0 ? master.Get<MstGachaOptionUseLimitRecord>().Get(option->UseLimitId)
                                            : nullptr;
}

// ---- a set

Ref<const MstGachaEntryRecord> GetEntry(const MstGachaSetRecord* set, const MasterdataAccessor& master)
{
    return set ? master.Get<MstGachaEntryRecord>().Get(set->EntryId) : nullptr;
}

Ref<const MstGachaOptionRecord> GetOption(const MstGachaSetRecord* set, const MasterdataAccessor& master)
{
    // Option and set share one Id, which is why GetLotCount can find the option from a set's Id
    // alone.
    return set ? FindBy(master.Get<MstGachaOptionRecord>(), &MstGachaOptionRecord::Id, set->Id) : nullptr;
}

bool IsRedraw(const MstGachaSetRecord* set, const MasterdataAccessor& master)
{
    return FieldOf(GetOption(set, master), &MstGachaOptionRecord::RedrawFlag) > 0;
}

int64_t GetLotUnit(const MstGachaSetRecord* set, const MasterdataAccessor& master)
{
    // The qualifier picks the function that turns a lot type into 10 or 1, not the counter of the
    // same name below. The result is never 0, so callers can divide by it.
    return Shared::GetLotCount(FieldOf(GetEntry(set, master), &MstGachaEntryRecord::LotType));
}

int64_t GetLotCount(int64_t gachaSetId, const QueryContext& context)
{
    const UserData* user = context.User();
    const GachaData* data =
        user ? FindFirst(user->Gachas, [&](const auto& held) { return held.GachaSetId == gachaSetId; }) : nullptr;
    const auto option = FindBy(context.Master.Get<MstGachaOptionRecord>(), &MstGachaOptionRecord::Id, gachaSetId);
    if (!data || !option)
        return 0;
    // Steps run on across days, so the total counts here whatever LimitType the option has.
    if (option->StepUpSetId > 0)
        return data->TotalUseCount;
    switch (FieldOf(GetUseLimit(option, context), &MstGachaOptionUseLimitRecord::LimitType))
    {
    case MstGachaLotLimitTypeEnum::OneDay:
        // UseCount belongs to the day of the last use; on a later day it counts as 0.
        return SharedAppTimeUtil(context.Now()).IsTodayOrigin(data->LastUseDateTime) ? data->UseCount : 0;
    case MstGachaLotLimitTypeEnum::Total: return data->TotalUseCount;
    // Without a limit there is nothing to count against, so 0 here doesn't mean that nothing was
    // drawn.
    default: return 0;
    }
}

int64_t GetUseCountLimit(const MstGachaSetRecord* set, const MasterdataAccessor& master)
{
    const auto option = GetOption(set, master);
    if (!option)
        return Unlimited;
    // A step-up option without any steps gets a limit of 0, not Unlimited, and so leaves no
    // presses.
    if (option->StepUpSetId > 0)
        return GetStepUpUseCountLimit(set, master).Count;
    const auto limit = GetUseLimit(option, master);
    return limit && limit->LimitType != MstGachaLotLimitTypeEnum::None ? limit->LimitCount : Unlimited;
}

int64_t GetRemainGachaCount(const MstGachaSetRecord* set, const QueryContext& context)
{
    // With ten things a press, 30 things drawn are 3 presses, so a limit of 5 leaves 2. A null set
    // has no option and returns as Unlimited before its Id is read.
    const int64_t limit = GetUseCountLimit(set, context);
    if (limit < 0 || !GetEntry(set, context))
        return Unlimited;
    // The limit may have been lowered since.
    return std::max<int64_t>(0, limit - GetLotCount(set->Id, context) / GetLotUnit(set, context));
}

// ---- steps

StepUpLimit GetStepUpUseCountLimit(const MstGachaSetRecord* set, const MasterdataAccessor& master)
{
    StepUpLimit limit;
    const auto option = GetOption(set, master);
    if (!option || option->Id <= 0 || option->StepUpSetId <= 0)
        return limit;
    limit.StepUpSet = master.Get<MstGachaOptionStepUpSetRecord>().Get(option->StepUpSetId);
    limit.Steps = GetStepUpRecords(option, master);
    // With 5 steps and a MaxLoop of 3 the limit is 15 presses.
    limit.Count = FieldOf(limit.StepUpSet, &MstGachaOptionStepUpSetRecord::MaxLoop) * int32_t(limit.Steps.size());
    return limit;
}

StepUpRecords GetStepUpRecords(const MstGachaOptionRecord* option, const MasterdataAccessor& master)
{
    if (!option || option->Id <= 0 || option->StepUpSetId <= 0)
        return StepUpRecords::Empty();
    return Sorted(
        master.Get<MstGachaOptionStepUpRecord>().GetSet(option->StepUpSetId), &MstGachaOptionStepUpRecord::SubId);
}

std::pair<StepUpRecords, Ref<const MstGachaSetRecord>> GetStepUpRecords(
    const GachaSets& sets, const MasterdataAccessor& master)
{
    for (const auto& set : sets)
    {
        const auto option = GetOption(set, master);
        if (option && option->Id > 0 && option->StepUpSetId > 0)
            return {GetStepUpRecords(option, master), set};
    }
    return {StepUpRecords::Empty(), nullptr};
}

StepUpInfo GetStepUpInfo(const MstGachaSetRecord* set, const QueryContext& context)
{
    const auto limit = GetStepUpUseCountLimit(set, context);
    // A count of 1 or more implies at least one step, so the divisions by OneLoopStepNum below
    // can't meet 0. A null set has a count of 0 and leaves here too.
    if (limit.Count < 1)
        return {};
    StepUpInfo info{.IsValid = true,
        .GachaSetId = set->Id,
        .OneLoopStepNum = int32_t(limit.Steps.size()),
        .MaxLoopNum = limit.StepUpSet->MaxLoop};
    // NextStepNum stays 0 on this path, which IsDrawAll needs to tell a finished set from one that
    // goes on.
    if (GetRemainGachaCount(set, context) == 0)
    {
        info.CurLoopNum = info.MaxLoopNum;
        return info;
    }
    // With 5 steps a round, 7 presses give round 7 / 5 + 1 = 2 and step 7 % 5 + 1 = 3.
    const auto presses = int32_t(GetLotCount(set->Id, context) / GetLotUnit(set, context));
    info.CurLoopNum = presses / info.OneLoopStepNum + 1;
    info.NextStepNum = presses % info.OneLoopStepNum + 1;
    // SubIds have to run from 1 without a gap: with 1, 2 and 4 the third step finds no row, and
    // the info is cleared and no longer valid.
    for (const auto& step : limit.Steps)
        if (step->SubId == info.NextStepNum)
            info.NextStepUpSubId = step->SubId;
    if (info.NextStepUpSubId < 1)
        info.Clear();
    return info;
}

StepUpInfo GetStepUpInfo(const GachaSets& sets, const QueryContext& context)
{
    // When none of the sets has steps this passes null, which gives an info that isn't valid.
    return GetStepUpInfo(GetStepUpRecords(sets, context).second, context);
}

} // namespace GachaUtil
} // namespace Shared
