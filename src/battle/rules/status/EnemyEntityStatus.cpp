/*
 * Answers what the rules ask about an enemy, from its master record and the set data it was made
 * with, and chooses the skills for its next turn. The constructor gathers the ability elements
 * that work for it, its own and those the battle gives to its side. For a turn,
 * CheckEnemyActionRuleSetRecord settles the rule and UpdateNextSkillRecords fills
 * QueueSkillRecords from it. PrepareNextAction does both each time, while CheckActionRule refills
 * the queue only after a change of rule.
 */
#include "battle/rules/status/EnemyEntityStatus.hpp"

#include "base/Log.hpp"
#include "battle/rules/BattleWorld.hpp"
#include "core/Message.hpp"
#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "data/queries/enemy/MstEnemyActionRuleSetRecordExtensions.hpp"
#include "data/queries/enemy/MstEnemyRecordExtensions.hpp"
#include "data/queries/motion/MstMotionRecordExtensions.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "data/rules/battle/EnemyGrowth.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/chara.hpp"
#include "records/master/enemy.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/model.hpp"
#include "records/user/item_model.hpp"

namespace App
{

namespace
{

// Used both for the elements that work and for the list of descriptions, so that the two name the
// same abilities.
template <class F>
void ForEachSystemAbility(F&& apply) // of the enemies' side
{
    for (const auto& ability : BattleWorld::CurrentSetting().SystemAbilityDatas)
        if (ability.ActorGroup == ActorGroup::Enemy)
            apply(ability);
}

} // namespace

// _skills is built from _record, so _record has to be declared before it in the class: members are
// initialised in the order of their declaration, not of this list.
EnemyEntityStatus::EnemyEntityStatus(const EnemySetData::EnemyData& enemy)
    : _enemy(enemy),
      _record(Master().Get<MstEnemyRecord>().Get(enemy.GetEnemyId())),
      _skills(App::GetSkillRecords(_record, Master()))
{
    // Each enemy gets element objects of its own, because the numbers of uses and gathered hits
    // are kept in the element. Sharing one would let enemies use up each other's limits.
    const auto take = [this](const AbilityElementData& element)
    { AddAbilityElementData(MakeRef<AbilityElementData>(element)); };
    for (const auto& [origin, ability] : GetAbilityRecords())
        for (const auto& element : App::GetAbilityElementDatas(GetAbilityElementList(ability, Master()), ability))
            take(element);
    ForEachSystemAbility([&](const auto& ability) { std::ranges::for_each(ability.AbilityElementDatas, take); });
}

// ---- who it is

MstEnemySizeTypeEnum EnemyEntityStatus::GetSize() const { return FieldOf(_record, &MstEnemyRecord::SizeType); }
bool EnemyEntityStatus::IsWallDefense() const { return App::IsWallDefense(_record); }
std::string EnemyEntityStatus::GetName() const { return FieldOf(_record, &MstEnemyRecord::DisplayName); }
int64_t EnemyEntityStatus::GetSpeciesId() const { return FieldOf(_record, &MstEnemyRecord::SpeciesId); }

std::string EnemyEntityStatus::GetSpeciesText() const
{
    return FieldOf(App::GetSpeciesId(_record), &MstSpeciesRecord::Name);
}

MstAttributionEnum EnemyEntityStatus::GetAttribution() const
{
    return FieldOf(GetMagicAttributionId(_record), &MstMagicAttributionRecord::Attribution);
}

MstBattleVfxSizeEnum EnemyEntityStatus::GetVfxSizeEnum() const
{
    return FieldOf(_record, &MstEnemyRecord::BattleVfxSize);
}

MstEnemyTypeEnum EnemyEntityStatus::EnemyType() const
{
    // An enemy without a set record counts as a normal one.
    return _enemy.EnemySetRecord ? _enemy.EnemySetRecord->EnemyType : MstEnemyTypeEnum::Normal;
}

std::string EnemyEntityStatus::GetMainAnimationPath(MstMotionMainTypeEnum type) const
{
    // Without a motion key the lookup is skipped and motion stays null.
    const auto key = GetMotionKey(Master(), GetEnemyId());
    const auto motion = key ? GetMotionEnemyMainRecord(*key, type, Master()) : nullptr;
    return FieldOf(motion, &MstMotionEnemyMainRecord::Path);
}

std::vector<std::string> EnemyEntityStatus::GetExtraAnimationPaths(const MstMotionExtraCategoryRecord& category) const
{
    std::vector<std::string> paths;
    if (const auto key = GetMotionKey(Master(), GetEnemyId()))
        for (const auto& motion : GetMotionEnemyExtraRecords(*key, category, Master()))
            paths.push_back(motion->Path);
    return paths;
}

MstEnemyTargetTypeEnum EnemyEntityStatus::GetTargetType(int64_t skillId) const
{
    return GetTargetTypeEnum(_record, Master(), skillId);
}

std::pair<Text, Text> EnemyEntityStatus::GetSkillDisplayText(int64_t skillId) const
{
    return App::GetSkillDisplayText(_record, Master(), skillId);
}

// ---- what it leaves

int64_t EnemyEntityStatus::GetBaseDropGold() const
{
    // Gold and experience are both drawn from the same list of gains, and are 0 without battle
    // data.
    return _enemy.BattleEnemyData ? GetGold(_enemy.BattleEnemyData->GainItemModelList) : 0;
}

int64_t EnemyEntityStatus::GetBaseDropExp() const
{
    return _enemy.BattleEnemyData ? GetExp(_enemy.BattleEnemyData->GainItemModelList) : 0;
}

Ref<ItemModel> EnemyEntityStatus::GetDropItemRecord() const
{
    return FieldOf(_enemy.BattleEnemyData, &BattleEnemyData::DropItemModel);
}

int64_t EnemyEntityStatus::GetTreasureModelId() const
{
    return FieldOf(_enemy.BattleEnemyData, &BattleEnemyData::TreasureModelId);
}

// ---- parameters

int64_t EnemyEntityStatus::GetBase(MstCharaStatusTypeEnum type) const
{
    using enum MstCharaStatusTypeEnum;
    // These three are 0 for an enemy at any level; the rest are looked up by level.
    const bool hasNone = type == Strength || type == Vitality || type == SpellRate;
    return hasNone ? 0 : GetLevelStatus(_record, Master(), Level(), type);
}

float EnemyEntityStatus::GetMove(int32_t) const { return EntityStatus::GetMove(1); } // it spends no battle points

void EnemyEntityStatus::SetCurrentHp(int64_t value)
{
    // The inner max keeps the upper bound from falling below 0, since std::clamp needs bounds in
    // order. With a damaged maximum of 120, 150 becomes 120; with one of -5 the result is 0.
    _hp = std::clamp<int64_t>(value, 0, std::max<int64_t>(GetMaxHitPointDamaged(), 0));
}

void EnemyEntityStatus::SetLevel(int32_t level)
{
    // The level has to be in place before Reset, so that whatever it works out already rests on
    // the new one.
    _enemy.Lv = level;
    Reset();
}

int64_t EnemyEntityStatus::GetCharaResistRate(MstAttributionEnum attribution) const
{
    // Three sources go in: the magic attribution, the physical resistances and the elements of
    // abilities.
    return App::GetCharaResistRate(attribution, GetMagicAttributionId(_record), GetResistPhysicsParamId(_record),
        EntityStatus::GetAbilityElementDatas());
}

Ref<const MstCharaResistAilmentParamRecord> EnemyEntityStatus::GetResistAilment() const
{
    return GetResistAilmentParamId(_record);
}

Ref<const MstCharaResistDebuffParamRecord> EnemyEntityStatus::GetResistDebuff() const
{
    return GetResistDebuffParamId(_record);
}

// ---- skills and abilities

List<SkillElementData> EnemyEntityStatus::GetSkillElements(const MstSkillRecord& skill) const
{
    return GetSkillElementDatas(App::GetSkillElements(&skill, Master()));
}

std::vector<AbilityWithOrigin> EnemyEntityStatus::GetAbilityRecords() const
{
    std::vector<AbilityWithOrigin> abilities;
    // Everything from the enemy's record has the same origin, Character; what the battle gives
    // isn't part of this list.
    for (const auto& ability : App::GetAbilityRecords(_record, Master()))
        abilities.emplace_back(AbilityOrigin::Character, ability);
    return abilities;
}

std::vector<AbilityDescriptionData> EnemyEntityStatus::GetAllAbilityDescriptionData() const
{
    std::vector<AbilityDescriptionData> descriptions;
    const auto add = [&](std::string name, std::string type, const List<AbilityElementData>& elements)
    {
        auto& description = descriptions.emplace_back(std::move(name), std::move(type));
        // The list gets copies made for it, apart from the elements that the constructor took, so
        // uses counted on those don't show here.
        for (const AbilityElementData& element : elements)
            description.AbilityElementDatas.push_back(MakeRef<AbilityElementData>(element));
    };
    // An ability of its own without elements is left out, whereas one from the battle is listed
    // even then. Its own come first, then those of the battle, then those added for some turns.
    for (const auto& [origin, ability] : GetAbilityRecords())
        if (const auto elements = App::GetAbilityElementDatas(GetAbilityElementList(ability, Master()), ability);
            !elements.empty())
            add(ability->DisplayName, Message::Get(MstMessageTypeEnum::EnemyAbility), elements);
    ForEachSystemAbility([&](const auto& ability) { add(ability.DisplayName, "", ability.AbilityElementDatas); });
    for (auto& added : GetAdditionalAbilityDescriptionData())
        descriptions.push_back(std::move(added));
    return descriptions;
}

// ---- what it does next

bool EnemyEntityStatus::CheckEnemyActionRuleSetRecord()
{
    const auto rules = GetEnemyActionRuleSetRecord(_record, Master(), *this);
    // The same action keeps the old rule and its index, so a running sequence of skills goes on
    // instead of starting over. If no rule fits any longer, this doesn't return and the old one is
    // dropped.
    if (_ruleRecord && rules && IsSameAction(_ruleRecord, rules))
        return false;
    // Read before the rule is replaced: the first rule ever chosen isn't a change, so it returns
    // false and isn't reported to the world.
    const bool isChange = _ruleRecord != nullptr;
    _ruleRecord = rules;
    // UpdateNextSkillRecords counts up before it reads, so 0 makes it start with set 1.
    _skillSetIndex = 0;
    if (auto* world = BattleWorld::Current(); isChange && world && world->IsPlayBattle)
        world->ChangedEnemies.push_back(this);
    return isChange;
}

void EnemyEntityStatus::CheckActionRule()
{
    // Refilling without a change would count the index up and skip a set of skills that was never
    // used.
    if (CheckEnemyActionRuleSetRecord())
        UpdateNextSkillRecords();
}

void EnemyEntityStatus::PrepareNextAction()
{
    CheckEnemyActionRuleSetRecord();
    // Runs whether or not the rule has changed, since each new turn moves on by one set.
    UpdateNextSkillRecords();
}

void EnemyEntityStatus::UpdateNextSkillRecords()
{
    QueueSkillRecords.clear();
    if (_ruleRecord)
    {
        // Sets are numbered from 1. If a rule has three, the calls give 1, 2, 3, then 4 finds
        // nothing and the index goes back to 1.
        auto skills = GetUseSkillRecord(_record, Master(), _ruleRecord, ++_skillSetIndex);
        if (skills.empty())
            skills = GetUseSkillRecord(_record, Master(), _ruleRecord, _skillSetIndex = 1);
        QueueSkillRecords.assign(skills.begin(), skills.end());
    }
    // The exchange is reached only with an empty queue and sets the flag, so each enemy logs this
    // once at most.
    if (QueueSkillRecords.empty() && !std::exchange(_isIdleLogged, true))
        Log::Warning("battle", "foe ", _record->Id, " has no skill to use and passes its turns");
    // Called with an empty queue as well, so whoever overrides or handles it can't count on a
    // skill being there.
    OnNextAction();
}

} // namespace App
