// Enemies: what they can do, what they are weak to, and what they look like.
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/ability_names.hpp"
#include "records/master/battle_names.hpp"
#include "records/master/enemy_names.hpp"
#include "records/master/model_names.hpp"
#include "records/master/skill_names.hpp"

#include <string>
#include <utility>

namespace App
{

using Enemies = List<Ref<const MstEnemyRecord>>;

List<Ref<const MstSkillRecord>> GetSkillRecords(const MstEnemyRecord* enemy, const MasterdataAccessor& master);
List<Ref<const MstAbilityRecord>> GetAbilityRecords(
    const MstEnemyRecord* enemy, const MasterdataAccessor& master); // absent for none

// Whom a skill goes for, and what the battle announces with it: title and message.
MstEnemyTargetTypeEnum GetTargetTypeEnum(
    const MstEnemyRecord* enemy, const MasterdataAccessor& master, int64_t skillId);
std::pair<Text, Text> GetSkillDisplayText(
    const MstEnemyRecord* enemy, const MasterdataAccessor& master, int64_t skillId);
std::string GetText(
    MstEnemyTargetTypeEnum targetType, const MasterdataAccessor& master = MasterdataAccessor::Instance());

// ---- strength

// Above 0 for a weakness. Throws for what is no attribution.
int64_t GetResistRateValue(
    const MstEnemyRecord* enemy, const MasterdataAccessor& master, MstAttributionEnum attribution);
bool IsWeak(const MstEnemyRecord* enemy, const MasterdataAccessor& master, MstAttributionEnum attribution);
List<MstAttributionEnum> GetWeakAttributionEnums(const MstEnemyRecord* enemy, const MasterdataAccessor& master);
// The weakness that most of them share, the first one of equals; None when none has any.
MstAttributionEnum GetEnemyWeakAttribution(const Enemies& enemies, const MasterdataAccessor& master);
int64_t GetMight(const MstEnemyRecord* enemy, const MasterdataAccessor& master, int32_t level);

bool IsContainEnemyId(const Enemies& enemies, int64_t enemyId);
bool IsWallDefense(const MstEnemyRecord* enemy); // too large for any other battle

// ---- looks

Ref<const MstMotionEnemyKeyRecord> GetMotionKey(const MasterdataAccessor& master, int64_t enemyId);
std::string GetDungeonPrefabPath(const MasterTable<MstEnemyRecord>& table, int64_t enemyId);
std::string GetBattlePrefabPath(const MasterTable<MstEnemyRecord>& table, int64_t enemyId);

} // namespace App
