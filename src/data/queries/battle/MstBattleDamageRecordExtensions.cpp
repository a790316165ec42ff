/*
 * Looks up what chains, marks and level differences do to damage, and decides whether an attack
 * counts toward a break. Chain and mark rates are 0 when no step is reached, while level rates
 * fall back to a full 10,000 when no row fits, so the two kinds can't be used alike. The break
 * part works from one condition row: IsValidAttack tests it against the target, the attack or the
 * running battle, and GetText puts its value or ailment into its text.
 */
#include "data/queries/battle/MstBattleDamageRecordExtensions.hpp"

#include "data/queries/BattleView.hpp"
#include "data/queries/common/ElementTexts.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "data/rules/common/Find.hpp"

#include <algorithm>

namespace App
{

namespace
{

constexpr int64_t Full = 10'000;

template <class T>
int64_t RateOfStep(const MasterTable<T>& table, int32_t T::* stepField, int64_t count)
{
    const T* reached = nullptr;
    for (const T& row : table)
        if (row.*stepField <= count && (!reached || row.*stepField >= reached->*stepField))
            reached = &row;
    return reached ? reached->DamageRate : 0;
}

} // namespace

int64_t GetDamageRate(const MasterTable<MstBattleChainDamageRecord>& table, int64_t chainCount)
{
    return RateOfStep(table, &MstBattleChainDamageRecord::ChainCount, chainCount);
}

int64_t GetDamageRate(const MasterTable<MstBattleKingSignDamageRecord>& table, int64_t kingSignCount)
{
    return RateOfStep(table, &MstBattleKingSignDamageRecord::KingSignCount, kingSignCount);
}

int32_t GetDamageMaxCount(const MasterTable<MstBattleChainDamageRecord>& table)
{
    // For an empty table max_element would return end(), which must not be dereferenced.
    if (table.Count() == 0)
        throw RuleError("no damage is given for chains");
    return std::max_element(
        table.begin(), table.end(), [](const auto& a, const auto& b) { return a.ChainCount < b.ChainCount; })
        ->ChainCount;
}

Ref<const MstBattleLvDamageRecord> GetBattleLvDamageRecord(
    const MasterTable<MstBattleLvDamageRecord>& table, int64_t levelDifference)
{
    // Both ends belong to the range: a row from 1 to 5 fits 1 and 5 but not 6. Rows with an id of
    // 0 or less are passed over even if their range fits.
    return table.Find([&](const auto& row)
        { return row.Id > 0 && row.LvDiffStart <= levelDifference && levelDifference <= row.LvDiffEnd; });
}

int64_t GetGiveRate(const MasterTable<MstBattleLvDamageRecord>& table, int64_t levelDifference)
{
    const auto row = GetBattleLvDamageRecord(table, levelDifference);
    return row ? row->GiveRate : Full;
}

int64_t GetSufferRate(const MasterTable<MstBattleLvDamageRecord>& table, int64_t levelDifference)
{
    const auto row = GetBattleLvDamageRecord(table, levelDifference);
    return row ? row->SufferRate : Full;
}

bool IsValidAttack(
    const MstBattleBreakConditionRecord* condition, const CombatantView& target, const AttackView& attack)
{
    if (!condition)
        return true;
    switch (condition->ConditionType)
    {
    case MstBattleBreakConditionTypeEnum::Weak: return attack.IsWeak;
    case MstBattleBreakConditionTypeEnum::Chain:
        // Outside a battle the chain count is taken as 0, so a condition value above 0 is not met.
        return (BattleView::Current ? BattleView::Current->ChainCounter() : 0) >= condition->ConditionValue;
    case MstBattleBreakConditionTypeEnum::StatusAilment: return target.IsStatusAilment(condition->StatusAilment);
    case MstBattleBreakConditionTypeEnum::Damage: return attack.Damage >= condition->ConditionValue;
    // A kind not listed here lets the attack count, whereas GetText throws for an argument it
    // doesn't know.
    default: return true;
    }
}

std::string GetText(const MstBattleBreakConditionRecord* condition, const QueryContext& context)
{
    if (!condition)
        return "";
    switch (condition->Param1)
    {
    case MstBattleBreakConditionTextArgsEnum::None: return condition->Text;
    case MstBattleBreakConditionTextArgsEnum::ConditionValue:
        return FormatGiven(condition->Text, std::to_string(condition->ConditionValue));
    case MstBattleBreakConditionTextArgsEnum::StatusAilmentName:
        return FormatGiven(condition->Text, GetDisplayName(condition->StatusAilment, context));
    }
    throw RuleError("a break condition's text has an argument of an unknown kind");
}

std::string GetDisplayName(MstBattleExtraPointTypeEnum type, const MasterdataAccessor& master)
{
    return FieldOf(FindBy(master.Get<MstBattleExtraPointTypeParamRecord>(),
                       &MstBattleExtraPointTypeParamRecord::ExtraPointType, type),
        &MstBattleExtraPointTypeParamRecord::DisplayName);
}

} // namespace App
