// Tables by which battles are tuned: what chains, marks and levels do to the damage, and what can break a foe.
#pragma once
#include "core/App.hpp"
#include "data/queries/CombatantView.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/battle.hpp"

namespace App
{

// ---- damage, per ten thousand

// Of the highest step that the count reaches; 0 below the first.
int64_t GetDamageRate(const MasterTable<MstBattleChainDamageRecord>& table, int64_t chainCount);
int64_t GetDamageRate(const MasterTable<MstBattleKingSignDamageRecord>& table, int64_t kingSignCount);
int32_t GetDamageMaxCount(const MasterTable<MstBattleChainDamageRecord>& table); // throws for an empty table

Ref<const MstBattleLvDamageRecord> GetBattleLvDamageRecord(
    const MasterTable<MstBattleLvDamageRecord>& table, int64_t levelDifference);
int64_t GetGiveRate(const MasterTable<MstBattleLvDamageRecord>& table, int64_t levelDifference);
int64_t GetSufferRate(const MasterTable<MstBattleLvDamageRecord>& table, int64_t levelDifference);

// ---- what breaks a foe

struct AttackView
{
    bool IsWeak = false; // hits a weakness
    int64_t Damage = 0; // of all hits
};
inline bool IsValid(const MstBattleBreakConditionRecord* condition) { return condition && condition->Id != 0; }
// Whether the attack counts toward breaking its target.
bool IsValidAttack(
    const MstBattleBreakConditionRecord* condition, const CombatantView& target, const AttackView& attack);
std::string GetText(const MstBattleBreakConditionRecord* condition, const QueryContext& context = {});

std::string GetDisplayName(
    MstBattleExtraPointTypeEnum type, const MasterdataAccessor& master = MasterdataAccessor::Instance());

} // namespace App
