/*
 * Declares the lookups of a status ailment's row and its fields, and the range test that selects
 * the ailments to filter by. The lookups that take only an ailment use the shared master data
 * unless they are given another.
 */
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/battle_names.hpp"
#include "records/master/common.hpp"

#include <string>

namespace App
{

Ref<const MstStatusAilmentParamRecord> GetRecord(
    const MasterTable<MstStatusAilmentParamRecord>& table, MstStatusAilmentEnum ailment);
std::string GetName(MstStatusAilmentEnum ailment, const MasterdataAccessor& master = MasterdataAccessor::Instance());
std::string GetDisplayName(
    MstStatusAilmentEnum ailment, const MasterdataAccessor& master = MasterdataAccessor::Instance());
std::string GetDisplayText(
    MstStatusAilmentEnum ailment, const MasterdataAccessor& master = MasterdataAccessor::Instance());
int64_t GetVfxPriority(MstStatusAilmentEnum ailment, const MasterdataAccessor& master = MasterdataAccessor::Instance());
int64_t GetRateValue(const MstStatusAilmentParamRecord* ailment, bool isBoss);
int64_t GetMaxRateValue(const MstStatusAilmentParamRecord* ailment, bool isBoss);

// Both ends count. The test rests on the numeric order of the enum, so a member moved or added
// between Down and InvalidRecovery changes the result.
constexpr bool IsBad(MstStatusAilmentEnum ailment) // among those that players sort by
{
    return MstStatusAilmentEnum::Down <= ailment && ailment <= MstStatusAilmentEnum::InvalidRecovery;
}
List<MstStatusAilmentEnum> GetStatusAilmentFilterList();

} // namespace App
