// What is on offer at Lost Property, and how often it may still be drawn. The server draws; these only count.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "draws/GachaManager.hpp"
#include "records/Forward.hpp"

#include <string>
#include <utility>

namespace App::GachaUtil
{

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

// ---- what the player has

Ref<GachaData> FindGachaData(int64_t gachaId, const QueryContext& context = {});
int64_t GetBarStamp(int64_t gachaId, const QueryContext& context = {});
int64_t GetGachaTicketNum(const MstGachaSetRecord* set, const QueryContext& context = {});
int64_t GetGachaTicketNum(const MstGachaTicketRecord* ticket, const QueryContext& context = {});

// ---- a set: what one button draws

Ref<const MstGachaEntryRecord> GetEntry(const MstGachaSetRecord* set, const MasterdataAccessor& master);
Ref<const MstGachaOptionRecord> GetOption(const MstGachaSetRecord* set, const MasterdataAccessor& master);
bool IsRedraw(const MstGachaSetRecord* set, const MasterdataAccessor& master); // until the player takes what came

constexpr int64_t Unlimited = -1;
int64_t GetLotUnit(const MstGachaSetRecord* set, const MasterdataAccessor& master); // things drawn by one press
int64_t GetLotCount(
    int64_t gachaSetId, const QueryContext& context = {}); // things drawn, as far as a limit counts them
int64_t GetUseCountLimit(const MstGachaSetRecord* set, const MasterdataAccessor& master); // in presses, as is the next
int64_t GetRemainGachaCount(const MstGachaSetRecord* set, const QueryContext& context = {});
std::string GetPayTenLimitButtonRibbonMessage(const MstGachaSetRecord* set, const QueryContext& context = {});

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

// ---- what is on offer

struct CurrentGachas
{
    List<int64_t> Ids; // in the order of the table
    bool IsRedraw = false; // the player must take one of these first
};
CurrentGachas GetCurrentGachaIds(const QueryContext& context = {});
bool ContainsAvailableGachaSet(const MstGachaRecord* gacha, const QueryContext& context = {});
// The set that a button offers: a free one before a ticket's before one for Pearls. `payOnly`: for bought Pearls.
Ref<const MstGachaSetRecord> GetCurrentGacha(
    const GachaSets& sets, MstGachaLotTypeEnum lotType, bool payOnly, const QueryContext& context = {});

List<int64_t> GetPickupStyles(const MstGachaSetRecord* set, const MasterdataAccessor& master);
List<int64_t> GetPickupSpirits(const MstGachaSetRecord* set, const MasterdataAccessor& master);
bool IsKeyCharacter(int64_t gachaId, const MstPlayerStyleRecord* style, const MasterdataAccessor& master);
bool IsIncludedTrialPlayStyle(const GachaSets& sets, const QueryContext& context = {}); // in each of them
int64_t GetImageIdFromStyleId(int64_t styleId, const MasterdataAccessor& master); // with the fewest stars

// Whether a draw has filled the card of stamps. The player is told once for each gacha.
void CheckCollectedBarStamp(GachaManager::OpenSetting& setting, const MasterdataAccessor& master);

} // namespace App::GachaUtil
