/*
 * Looks up the settings row of a status ailment in the master data and reads single fields from
 * it. The readers that take an ailment share one path, from ParamOf through GetRecord to FindBy,
 * while the two rate readers take a row that the caller has already found. The filter list needs
 * no table, since it walks the enum itself.
 */
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/battle.hpp"
#include "records/master/skill.hpp"

namespace App
{

namespace
{

Ref<const MstStatusAilmentParamRecord> ParamOf(MstStatusAilmentEnum ailment, const MasterdataAccessor& master)
{
    return GetRecord(master.Get<MstStatusAilmentParamRecord>(), ailment);
}

} // namespace

Ref<const MstStatusAilmentParamRecord> GetRecord(
    const MasterTable<MstStatusAilmentParamRecord>& table, MstStatusAilmentEnum ailment)
{
    // The search goes by the StatusAilment field, not by the Id of the row, so the two need not
    // agree.
    return FindBy(table, &MstStatusAilmentParamRecord::StatusAilment, ailment);
}

std::string GetName(MstStatusAilmentEnum ailment, const MasterdataAccessor& master)
{
    return FieldOf(ParamOf(ailment, master), &MstStatusAilmentParamRecord::Name);
}

std::string GetDisplayName(MstStatusAilmentEnum ailment, const MasterdataAccessor& master)
{
    return FieldOf(ParamOf(ailment, master), &MstStatusAilmentParamRecord::DisplayName);
}

std::string GetDisplayText(MstStatusAilmentEnum ailment, const MasterdataAccessor& master)
{
    return FieldOf(ParamOf(ailment, master), &MstStatusAilmentParamRecord::DisplayText);
}

int64_t GetVfxPriority(MstStatusAilmentEnum ailment, const MasterdataAccessor& master)
{
    return FieldOf(ParamOf(ailment, master), &MstStatusAilmentParamRecord::VfxPriority);
}

int64_t GetRateValue(const MstStatusAilmentParamRecord* ailment, bool isBoss)
{
    // The flag picks the column before anything is read, so a boss value of 0 is returned as it is
    // and the ordinary value does not step in.
    return FieldOf(
        ailment, isBoss ? &MstStatusAilmentParamRecord::BossRateValue : &MstStatusAilmentParamRecord::RateValue);
}

int64_t GetMaxRateValue(const MstStatusAilmentParamRecord* ailment, bool isBoss)
{
    return FieldOf(
        ailment, isBoss ? &MstStatusAilmentParamRecord::BossMaxRateValue : &MstStatusAilmentParamRecord::MaxRateValue);
}

List<MstStatusAilmentEnum> GetStatusAilmentFilterList()
{
    auto ailments = List<MstStatusAilmentEnum>::Empty();
    // The list keeps the order in which ValuesOf gives the enum, and a member added inside the
    // range of IsBad turns up here by itself.
    for (const EnumMember& member : ValuesOf<MstStatusAilmentEnum>())
        if (IsBad(MstStatusAilmentEnum(member.Value)))
            ailments.push_back(MstStatusAilmentEnum(member.Value));
    return ailments;
}

} // namespace App
