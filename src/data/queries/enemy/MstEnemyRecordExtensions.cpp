/*
 * Answers questions about enemies from the master tables: their skills and abilities, what they
 * resist, how strong they are and which prefabs show them. What depends on one skill of an enemy
 * goes through SlotOf. GetResistRateValue is the base for weaknesses of a single enemy: IsWeak
 * reads its sign, and GetWeakAttributionEnums asks IsWeak for each attribution.
 * GetEnemyWeakAttribution takes another way, counting for a group the weakness that follows from
 * each enemy's magic attribution.
 */
#include "data/queries/enemy/MstEnemyRecordExtensions.hpp"

#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/battle/Might.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/rules/battle/EnemyGrowth.hpp"
#include "data/rules/common/Find.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/enemy.hpp"
#include "records/master/skill.hpp"

#include <algorithm>
#include <stdexcept>

namespace App
{

namespace
{

// Searches the enemy's skill set by skill rather than by slot number. A null enemy matches no row.
Ref<const MstEnemySkillSetRecord> SlotOf(const MstEnemyRecord* enemy, const MasterdataAccessor& master, int64_t skillId)
{
    return master.Get<MstEnemySkillSetRecord>().Find(
        [&](const auto& slot) { return enemy && slot.Id == enemy->SkillSetId && slot.SkillId == skillId; });
}

} // namespace

List<Ref<const MstSkillRecord>> GetSkillRecords(const MstEnemyRecord* enemy, const MasterdataAccessor& master)
{
    // Present from the start, so a null enemy or one without skills gives an empty list. Slots
    // whose skill has no row are left out.
    auto skills = List<Ref<const MstSkillRecord>>::Empty();
    if (enemy)
        for (const auto& slot : master.Get<MstEnemySkillSetRecord>().Each(enemy->SkillSetId))
            if (auto skill = master.Get<MstSkillRecord>().Get(slot.SkillId))
                skills.push_back(std::move(skill));
    return skills;
}

List<Ref<const MstAbilityRecord>> GetAbilityRecords(const MstEnemyRecord* enemy, const MasterdataAccessor& master)
{
    // Unlike in GetSkillRecords, this list does not start from Empty(), so it is only filled once
    // an ability is found.
    List<Ref<const MstAbilityRecord>> abilities;
    // An ability whose Id is not above 0 is a placeholder for none and is left out.
    if (enemy)
        for (const auto& row : master.Get<MstEnemyAbilitySetRecord>().Each(enemy->AbilitySetId))
            if (auto ability = GetAbilityId(&row, master); ability && ability->Id > 0)
                abilities.push_back(std::move(ability));
    return abilities;
}

// The target type is kept with the enemy's slot, not with the skill, so the same skill may aim
// differently for another enemy.
MstEnemyTargetTypeEnum GetTargetTypeEnum(const MstEnemyRecord* enemy, const MasterdataAccessor& master, int64_t skillId)
{
    return FieldOf(SlotOf(enemy, master, skillId), &MstEnemySkillSetRecord::TargetType);
}

std::pair<Text, Text> GetSkillDisplayText(
    const MstEnemyRecord* enemy, const MasterdataAccessor& master, int64_t skillId)
{
    const auto slot = SlotOf(enemy, master, skillId);
    // The title and message also belong to the slot; a skill outside the enemy's set gives two
    // empty texts.
    return slot ? std::pair(slot->DisplayTitle, slot->DisplayMessage) : std::pair<Text, Text>();
}

std::string GetText(MstEnemyTargetTypeEnum targetType, const MasterdataAccessor& master)
{
    const auto param =
        FindBy(master.Get<MstEnemyTargetTypeParamRecord>(), &MstEnemyTargetTypeParamRecord::TargetType, targetType);
    return FieldOf(param, &MstEnemyTargetTypeParamRecord::Text);
}

int64_t GetResistRateValue(
    const MstEnemyRecord* enemy, const MasterdataAccessor& master, MstAttributionEnum attribution)
{
    // None takes the elemental path, so asking for it gives a rate and does not throw.
    if (attribution == MstAttributionEnum::None || IsElementalAttribution(attribution))
        return GetResistMagicRate(GetMagicAttributionId(enemy, master), attribution, master);
    if (IsPhysicsAttribution(attribution))
        return GetRateValue(GetResistPhysicsParamId(enemy, master), attribution);
    // Reached by a value that is neither None, elemental nor physical. GetWeakAttributionEnums
    // tries every member of the enum, so a new member must belong to one of the two kinds or that
    // function throws.
    throw std::out_of_range("attributionEnum");
}

// The rate counts as a weakness when above 0; at 0 or below the enemy is not weak.
bool IsWeak(const MstEnemyRecord* enemy, const MasterdataAccessor& master, MstAttributionEnum attribution)
{
    return GetResistRateValue(enemy, master, attribution) > 0;
}

List<MstAttributionEnum> GetWeakAttributionEnums(const MstEnemyRecord* enemy, const MasterdataAccessor& master)
{
    auto weaknesses = List<MstAttributionEnum>::Empty();
    for (const EnumMember& member : ValuesOf<MstAttributionEnum>())
    {
        const auto attribution = MstAttributionEnum(member.Value);
        // None is ruled out before the rate is asked for, so it can never be listed as a weakness.
        if (attribution != MstAttributionEnum::None && IsWeak(enemy, master, attribution))
            weaknesses.push_back(attribution);
    }
    return weaknesses;
}

// Each enemy has one vote. Weaknesses met as A, B, B, none and A give A 2 and B 2, and A wins
// because it was met first.
MstAttributionEnum GetEnemyWeakAttribution(const Enemies& enemies, const MasterdataAccessor& master)
{
    std::vector<std::pair<MstAttributionEnum, int>> counts; // in the order in which they were met
    for (const auto& enemy : enemies)
    {
        // Only the magic attribution counts here; physical resistances have no influence.
        const auto weakness = GetWeakAttribution(GetMagicAttributionId(enemy, master));
        // Enemies without a weakness do not vote, so a single one that has a weakness decides for
        // a group of others that have none.
        if (weakness == MstAttributionEnum::None)
            continue;
        const auto known =
            std::find_if(counts.begin(), counts.end(), [&](const auto& count) { return count.first == weakness; });
        if (known == counts.end())
            counts.emplace_back(weakness, 1);
        else
            ++known->second;
    }
    // std::max_element returns the first of equal maxima, which settles ties by the order of
    // counts. For an empty range it returns the end, which becomes None below.
    const auto most = std::max_element(
        counts.begin(), counts.end(), [](const auto& a, const auto& b) { return a.second < b.second; });
    return most == counts.end() ? MstAttributionEnum::None : most->first;
}

int64_t GetMight(const MstEnemyRecord* enemy, const MasterdataAccessor& master, int32_t level)
{
    using enum MstCharaStatusTypeEnum;
    const auto status = [&](MstCharaStatusTypeEnum type) { return GetLevelStatus(enemy, master, level, type); };
    // Every status is taken at the same level, and the cast cuts off any fraction. Designated
    // initializers must follow the order in which the struct declares its fields, so these lines
    // cannot be reordered freely.
    return int64_t(CalcMight({.MaxHp = status(MaxHitPoint),
                                 .Defense = status(Defense),
                                 .Agility = status(Agility),
                                 .Accuracy = status(Accuracy),
                                 .Evasion = status(Evasion),
                                 .Move = status(Move),
                                 .OverDrivePower = status(OverDrivePower),
                                 .Attack = status(Attack),
                                 .BattlePoint = status(BattlePoint),
                                 .CriticalDamage = status(CriticalDamage),
                                 .Critical = status(Critical)},
        master));
}

// Null entries in the list are passed over.
bool IsContainEnemyId(const Enemies& enemies, int64_t enemyId)
{
    return std::any_of(
        enemies.begin(), enemies.end(), [enemyId](const auto& enemy) { return enemy && enemy->Id == enemyId; });
}

bool IsWallDefense(const MstEnemyRecord* enemy) { return enemy && enemy->SizeType == MstEnemySizeTypeEnum::ExtraLarge; }

Ref<const MstMotionEnemyKeyRecord> GetMotionKey(const MasterdataAccessor& master, int64_t enemyId)
{
    return GetMotionKeyId(master.Get<MstEnemyRecord>().Get(enemyId), master);
}

// The dungeon and the battle have separate prefabs for the same enemy. An id without a row gives
// an empty path in both functions.
std::string GetDungeonPrefabPath(const MasterTable<MstEnemyRecord>& table, int64_t enemyId)
{
    return FieldOf(table.Get(enemyId), &MstEnemyRecord::DungeonPrefabPath);
}

std::string GetBattlePrefabPath(const MasterTable<MstEnemyRecord>& table, int64_t enemyId)
{
    return FieldOf(table.Get(enemyId), &MstEnemyRecord::BattlePrefabPath);
}

} // namespace App
