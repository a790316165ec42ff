#pragma once
#include "data/rules/QueryContext.hpp"
#include "records/master/gacha_names.hpp"

#include <utility>

namespace Shared
{

enum class GachaConditionResult : int32_t
{
    Valid,
    InvalidWorldLayer,
    InvalidDestinyChoiceRoute
};

int32_t GetLotCount(MstGachaLotTypeEnum lotType);

// Which draws there are and how often they may still be made. The server draws; these only count.
namespace GachaUtil
{

// Whether the player has come far enough in the story, and chosen the route, that the draw asks for.
GachaConditionResult GetGachaConditionResult(const MasterdataAccessor& master, int64_t gachaId, const UserData* user);

using GachaSets = List<Ref<const MstGachaSetRecord>>;
using StepUpRecords = List<Ref<const MstGachaOptionStepUpRecord>>;

// Where the player stands in draws that get better step by step, for some rounds.
struct StepUpInfo
{
    bool IsValid = false;
    int64_t GachaSetId = 0;
    int64_t NextStepUpSubId = 0; // 0 when all are drawn, as is the next one
    int32_t NextStepNum = 0; // within the round, from 1
    int32_t OneLoopStepNum = 0;
    int32_t CurLoopNum = 0; // from 1
    int32_t MaxLoopNum = 0;

    void Clear() { *this = {}; }
    bool IsDrawAll() const { return IsValid && NextStepNum == 0 && CurLoopNum >= MaxLoopNum; }
    int32_t GetUseCountLimit() const { return IsValid ? MaxLoopNum * OneLoopStepNum : 0; }
};

// ---- a set: what one button draws

Ref<const MstGachaEntryRecord> GetEntry(const MstGachaSetRecord* set, const MasterdataAccessor& master);
Ref<const MstGachaOptionRecord> GetOption(const MstGachaSetRecord* set, const MasterdataAccessor& master);
Ref<const MstGachaOptionUseLimitRecord> GetUseLimit(
    const MstGachaOptionRecord* option, const MasterdataAccessor& master);
bool IsRedraw(const MstGachaSetRecord* set, const MasterdataAccessor& master); // until the player takes what came

constexpr int64_t Unlimited = -1;
int64_t GetLotUnit(const MstGachaSetRecord* set, const MasterdataAccessor& master); // things drawn by one press
int64_t GetLotCount(
    int64_t gachaSetId, const QueryContext& context = {}); // things drawn, as far as a limit counts them
int64_t GetUseCountLimit(const MstGachaSetRecord* set, const MasterdataAccessor& master); // in presses, as is the next
int64_t GetRemainGachaCount(const MstGachaSetRecord* set, const QueryContext& context = {});

// ---- steps

struct StepUpLimit
{
    int32_t Count = 0; // presses in all rounds
    Ref<const MstGachaOptionStepUpSetRecord> StepUpSet;
    StepUpRecords Steps;
};
StepUpLimit GetStepUpUseCountLimit(const MstGachaSetRecord* set, const MasterdataAccessor& master);
StepUpRecords GetStepUpRecords(const MstGachaOptionRecord* option, const MasterdataAccessor& master);
// Of the first set that has steps, and that set.
std::pair<StepUpRecords, Ref<const MstGachaSetRecord>> GetStepUpRecords(
    const GachaSets& sets, const MasterdataAccessor& master);
StepUpInfo GetStepUpInfo(const MstGachaSetRecord* set, const QueryContext& context = {});
StepUpInfo GetStepUpInfo(const GachaSets& sets, const QueryContext& context = {});

} // namespace GachaUtil
} // namespace Shared
