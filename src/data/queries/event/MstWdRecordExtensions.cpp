/*
 * Looks up the rows of a wall defence run and what belongs to it: rewards, waves, enemies,
 * missions and bonuses. The run's Id is the thread through most of it; a caller first finds the
 * run that is valid now and then passes its Id to the lookups for waves, enemies and bonuses.
 * Within a run, a second key such as a wave number, enemy type, spirit or style picks the row.
 * Time matters just for runs and waves, where the valid, next and last ones are told apart by the
 * context's clock.
 */
#include "data/queries/event/MstWdRecordExtensions.hpp"

#include "core/time/DateTimeOffsetExtensions.hpp"
#include "data/queries/enemy/MstEnemySetRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/event/EventRanking.hpp"
#include "records/Lookups.hpp"
#include "records/master/common.hpp"
#include "records/master/wall_defense.hpp"

namespace App
{

namespace
{

bool IsAboutEnemies(MstMissionActionTypeEnum actionType)
{
    // This is a range test on the numeric order of the enumerators, so an action about enemies has
    // to lie between these two and an unrelated one outside them.
    return MstMissionActionTypeEnum::WallDefEnemyRankAttackCount <= actionType
        && actionType <= MstMissionActionTypeEnum::WallDefEnemyRankMVPCount;
}

// Null for a grade without a row; the display getters below hand that on to FieldOf, which is why
// a name may be absent.
Ref<const MstWdBattleGradeParamRecord> ParamOf(MstWdBattleGradeEnum grade, const MasterdataAccessor& master)
{
    return FindBy(master.Get<MstWdBattleGradeParamRecord>(), &MstWdBattleGradeParamRecord::BattleGrade, grade);
}

} // namespace

bool IsValid(const MstWdRecord* wd, Time time) { return wd && IsBetween(time, wd->Start, wd->End); }

Ref<const MstWdRecord> GetValidRecord(const MasterTable<MstWdRecord>& table, const QueryContext& context)
{
    return table.Find([now = context.Now()](const auto& wd) { return IsValid(&wd, now); });
}

List<Ref<const MstWdLastRankingRewardRecord>> GetSortedRankingRewardList(
    const MstWdRecord* wd, const MasterdataAccessor& master)
{
    // These rewards are keyed by the run's own Id, so the run has no separate reward key to
    // follow.
    return Sorted(master.Get<MstWdLastRankingRewardRecord>().GetSet(FieldOf(wd, &MstWdRecord::Id)),
        &MstWdLastRankingRewardRecord::Order);
}

List<Ref<const MstWdRewardSetRecord>> GetRewardSetList(
    const MstWdRecord* wd, int64_t place, const MasterdataAccessor& master)
{
    return GetRewardSetOfPlace(master.Get<MstWdRewardSetRecord>(), GetSortedRankingRewardList(wd, master),
        &MstWdLastRankingRewardRecord::RewardSet, place);
}

// The waves of a run share its Id and are told apart by SubId, so both are needed.
Ref<const MstWdWaveScheduleRecord> GetRecord(
    const MasterTable<MstWdWaveScheduleRecord>& table, int64_t wdId, int64_t waveNo)
{
    return table.Find([&](const auto& wave) { return wave.Id == wdId && wave.SubId == waveNo; });
}

bool IsValid(const MstWdWaveScheduleRecord* wave, Time time) { return wave && IsBetween(time, wave->Start, wave->End); }

Ref<const MstWdWaveScheduleRecord> GetValidRecord(
    const MasterTable<MstWdWaveScheduleRecord>& table, int64_t wdId, const QueryContext& context)
{
    return table.Find([&, now = context.Now()](const auto& wave) { return wave.Id == wdId && IsValid(&wave, now); });
}

Ref<const MstWdWaveScheduleRecord> GetNextRecord(
    const MasterTable<MstWdWaveScheduleRecord>& table, int64_t wdId, const QueryContext& context)
{
    const Time now = context.Now();
    const MstWdWaveScheduleRecord* next = nullptr;
    // Takes the smallest Start that is not yet past. A wave that starts exactly now still counts
    // as next, although it is already valid too.
    for (const auto& wave : table.Each(wdId))
        if (wave.Start >= now && (!next || wave.Start < next->Start))
            next = &wave;
    return next ? table.Of(*next) : nullptr;
}

Ref<const MstWdWaveScheduleRecord> GetLastRecord(
    const MasterTable<MstWdWaveScheduleRecord>& table, int64_t wdId, bool isWaveEnd, const QueryContext& context)
{
    const Time now = context.Now();
    const MstWdWaveScheduleRecord* last = nullptr;
    // With waves from 10 to 12 and from 14 to 16, at 15 the first is the answer by default, and
    // the second with the flag set, since then having begun is enough. The latest End wins in both
    // cases.
    for (const auto& wave : table.Each(wdId))
        if ((isWaveEnd ? wave.Start : wave.End) <= now && (!last || wave.End > last->End))
            last = &wave;
    return last ? table.Of(*last) : nullptr;
}

Ref<const MstWdEnemyRecord> GetRecord(
    const MasterTable<MstWdEnemyRecord>& table, int64_t wdId, MstWdEnemyTypeEnum enemyType)
{
    return table.Find([&](const auto& enemy) { return enemy.Id == wdId && enemy.EnemyType == enemyType; });
}

Ref<const MstWdEnemyRecord> GetRecord(
    const MstWdRecord* wd, const MasterdataAccessor& master, MstWdEnemyTypeEnum enemyType)
{
    return wd ? GetRecord(master.Get<MstWdEnemyRecord>(), wd->Id, enemyType) : nullptr;
}

Ref<const MstEnemyRecord> GetEnemyRecord(const MstWdEnemyRecord* enemy, const MasterdataAccessor& master)
{
    // The row names a whole enemy set, and the set's leader stands for it.
    return enemy ? GetLeaderEnemyRecord(master, enemy->EnemySetId) : nullptr;
}

Ref<const MstWdApostleRecord> GetRecord(const MasterTable<MstWdApostleRecord>& table, int64_t apostleId)
{
    return FindBy(table, &MstWdApostleRecord::Id, apostleId);
}

bool IsValid(MstWdEnemyTypeEnum enemyType)
{
    // A value without a name is refused as well, which catches numbers cast to the enum that match
    // no known type.
    return enemyType != MstWdEnemyTypeEnum::Invalid && !NameOf(enemyType).empty();
}

bool IsAnyWeak(MstWdEnemyTypeEnum enemyType)
{
    return enemyType == MstWdEnemyTypeEnum::Weak || IsAnyWeakBoss(enemyType);
}

// IsAnyWeak builds on this, so a weak boss type added here counts there too.
bool IsAnyWeakBoss(MstWdEnemyTypeEnum enemyType)
{
    return enemyType == MstWdEnemyTypeEnum::WeakBoss || enemyType == MstWdEnemyTypeEnum::WeakSpecialBoss
        || enemyType == MstWdEnemyTypeEnum::WeakProgressGoalBoss;
}

Text GetDisplayName(MstWdEnemyTypeEnum enemyType, const MasterdataAccessor& master)
{
    const auto param =
        FindBy(master.Get<MstWdEnemyTypeParamRecord>(), &MstWdEnemyTypeParamRecord::EnemyType, enemyType);
    return FieldOf(param, &MstWdEnemyTypeParamRecord::DisplayName);
}

Text GetDisplayName(MstWdBattleGradeEnum grade, const MasterdataAccessor& master)
{
    return FieldOf(ParamOf(grade, master), &MstWdBattleGradeParamRecord::DisplayName);
}

Text GetDisplaySimpleName(MstWdBattleGradeEnum grade, const MasterdataAccessor& master)
{
    return FieldOf(ParamOf(grade, master), &MstWdBattleGradeParamRecord::DisplaySimpleName);
}

int64_t GetDisplayOrder(MstWdBattleGradeEnum grade, const MasterdataAccessor& master)
{
    return FieldOf(ParamOf(grade, master), &MstWdBattleGradeParamRecord::DisplayOrder);
}

int64_t GetDamageRate(const MasterTable<MstWdChainDamageRecord>& table, int32_t extraChainCount)
{
    // The first row with a positive rate sets both the step size and the rate for each step; other
    // rows play no part.
    const auto step = table.Find([](const auto& row) { return row.DamageRate > 0; });
    // A ChainCount of 0 must be turned away here, because the division below would fail on it.
    if (!step || step->ChainCount == 0 || extraChainCount < 1)
        return 0;
    // The division is between whole numbers, so only full steps count: at 500 for every 3 chains,
    // 7 extra chains make 2 steps and 1000, and 2 extra chains give 0.
    return step->DamageRate * (extraChainCount / step->ChainCount);
}

Ref<const MstWdMissionRecord> GetWdMissionRecord(
    const MasterTable<MstWdMissionRecord>& table, MstMissionActionTypeEnum actionType, MstWdEnemyTypeEnum enemyType)
{
    // The target is stored as a plain number, so the enumerators' values have to agree with the
    // master data.
    return table.Find([&](const auto& mission)
        { return mission.ActionType == actionType && mission.ActionTarget == int64_t(enemyType); });
}

List<Ref<const MstWdMissionSetRecord>> GetDailyMissionSetRecordByEnemyType(
    const MasterdataAccessor& master, int64_t wdId, MstWdEnemyTypeEnum enemyType)
{
    const auto steps = master.Get<MstWdMissionSetRecord>().FindAll(
        [&](const auto& step)
        {
            // The run is compared first, so missions are looked up just for steps of this run.
            const auto mission = step.Id == wdId ? GetMissionId(&step, master) : nullptr;
            // The action must be about enemies before its target is read as an enemy type; for
            // another action the same number could mean something else.
            return mission && IsAboutEnemies(mission->ActionType)
                && mission->MissionCategory == MstMissionCategoryEnum::DAILY
                && mission->ActionTarget == int64_t(enemyType);
        });
    return Sorted(steps, &MstWdMissionSetRecord::ClearCount);
}

List<Ref<const MstWdSpiritBonusRecord>> GetValidRecord(const MasterTable<MstWdSpiritBonusRecord>& table, int64_t wdId)
{
    // A run without bonuses gives an absent list, not an empty one, so callers must be ready for
    // absence.
    return AbsentIfEmpty(FindAllBy(table, &MstWdSpiritBonusRecord::Id, wdId));
}

int64_t GetBonusItemNum(const MasterdataAccessor& master, int64_t wdId, int64_t spiritId, int32_t copies)
{
    const auto bonus = master.Get<MstWdSpiritBonusRecord>().Find(
        [&](const auto& row) { return row.Id == wdId && row.SpiritId == spiritId; });
    // The second half of the lookup: the bonus names a group of settings, and the copies must
    // match one of them exactly, with no falling back to a lower count. Without a bonus no row
    // matches.
    const auto setting = master.Get<MstWdSpiritBonusSettingRecord>().Find(
        [&](const auto& row) { return bonus && row.Id == bonus->BonusSettingId && row.LimitBreak == copies; });
    return FieldOf(setting, &MstWdSpiritBonusSettingRecord::BonusItemNum);
}

List<Ref<const MstWdStyleBonusRecord>> GetValidRecord(const MasterTable<MstWdStyleBonusRecord>& table, int64_t wdId)
{
    return AbsentIfEmpty(FindAllBy(table, &MstWdStyleBonusRecord::Id, wdId));
}

int64_t GetChainNum(const MasterdataAccessor& master, int64_t wdId, int64_t styleId)
{
    // Unlike the spirit bonus, the setting here depends on the style alone, so one id leads
    // straight to it.
    const auto bonus = master.Get<MstWdStyleBonusRecord>().Find(
        [&](const auto& row) { return row.Id == wdId && row.StyleId == styleId; });
    return FieldOf(GetBonusSettingId(bonus, master), &MstWdStyleBonusSettingRecord::ChainNum);
}

} // namespace App
