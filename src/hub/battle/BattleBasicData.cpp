#include "hub/battle/BattleBasicData.hpp"

#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "data/queries/LotterySource.hpp"
#include "data/rules/battle/EnemyGrowth.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/enemy.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"

#include <algorithm>
#include <numeric>

namespace App
{

namespace
{

using enum MstPartyUnitPositionEnum;
constexpr MstPartyUnitPositionEnum MainPositions[] = {Main1, Main2, Main3, Main4};

// What must be added to the element so that the field that its level raises comes out as `value`.
AdditionalValue ShiftTo(const MstAbilityElementRecord& element, int64_t value)
{
    AdditionalValue shift;
    const auto add = [value](int64_t& added, int64_t own) { added = own > 0 ? value - own : 0; };
    switch (element.LvEffect)
    {
    case MstAbilityLvEffectEnum::None: break;
    case MstAbilityLvEffectEnum::Value:
        add(shift.RateValue, element.RateValue);
        add(shift.AddValue, element.AddValue);
        break;
    case MstAbilityLvEffectEnum::TurnNum: add(shift.Turn, element.Turn); break;
    case MstAbilityLvEffectEnum::Lottery: add(shift.LotteryAction, element.LotteryAction); break;
    case MstAbilityLvEffectEnum::ActionNum: add(shift.ActionNum, element.ActionNum); break;
    default: throw RuleError("no such effect of a level: " + std::to_string(int(element.LvEffect)));
    }
    return shift;
}

} // namespace

void BattleBasicData::AddAbility(int64_t id, int64_t value, App::ActorGroup actorGroup, int64_t styleId, bool onlyOwned,
    int64_t tag, const MasterdataAccessor& master)
{
    const auto ability = master.Get<MstAbilityRecord>().Get(id);
    if (!ability)
        return;
    SystemAbilityData data{.StyleId = styleId,
        .OnlyOwned = onlyOwned,
        .ActorGroup = actorGroup,
        .DisplayName = ability->DisplayName,
        .Tag = tag};
    for (const auto& element : GetAbilityElementList(ability, master))
        if (element)
            data.AbilityElementDatas.push_back({.AbilityId = id,
                .AbilityElementId = element->Id,
                .AdditionalValue = value ? ShiftTo(*element, value) : App::AdditionalValue()});
    SystemAbilityDatas.push_back(std::move(data));
}

List<BattleBasicData::SystemAbilityData> BattleBasicData::GetSystemAbilityDatas(int64_t tag) const
{
    auto tagged = List<SystemAbilityData>::Empty();
    std::ranges::copy_if(
        SystemAbilityDatas, std::back_inserter(tagged), [tag](const auto& data) { return data.Tag == tag; });
    return tagged;
}

std::string BattleBasicData::GetFieldPath() const
{
    constexpr const char* Sample = "T010_BattleField_Forest_01";
    const bool hasSetting = MstBattleSettingRecord && MstBattleSettingRecord->Id != 0;
    const auto field = hasSetting ? GetFieldId(MstBattleSettingRecord) : nullptr;
    return field ? field->ScenePath : Sample;
}

int64_t BattleBasicData::GetBgmId() const
{
    if (!MstBattleSettingRecord)
        return 0;
    return BattleBgmId != 0 ? BattleBgmId : MstBattleSettingRecord->BgmId;
}

int64_t BattleBasicData::GetEnemyId() const
{
    const auto* first = EnemySetDatas.empty() ? nullptr : EnemySetDatas.front().GetFirstEnemyData();
    return first ? first->GetEnemyId() : 0;
}

Ref<const MstBattleFormationRecord> BattleBasicData::GetFormation() const
{
    const auto* mainSpirit = PartyData ? PartyData->MainSpirit.get() : nullptr;
    const auto spirit = mainSpirit ? Master().Get<MstSpiritRecord>().Get(mainSpirit->SpiritId) : nullptr;
    return GetFormationId(GetProtectionKeyId(spirit));
}

bool BattleBasicData::IsBreakPointEnemy() const
{
    const auto enemies = Master().Get<MstEnemyRecord>();
    const auto isBreakable = [&](const EnemySetData::EnemyData& enemy)
    { return FieldOf(enemies.Get(enemy.GetEnemyId()), &MstEnemyRecord::BreakPoint) > 0; };
    return std::ranges::any_of(
        EnemySetDatas, [&](const EnemySetData& set) { return std::ranges::any_of(set.Enemys, isBreakable); });
}

Ref<const MstBattleBreakConditionRecord> BattleBasicData::GetBreakCondition() const
{
    return IsBreakPointEnemy() ? App::GetBreakCondition(MstBattleSettingRecord) : nullptr;
}

int64_t BattleBasicData::GetInitialDamageSum() const
{
    return std::accumulate(InitialDamages.begin(), InitialDamages.end(), int64_t(0),
        [](int64_t sum, const InitialDamage& damage) { return sum + damage.DamageValue; });
}

void BattleBasicData::LotterySpecialFirstAttack()
{
    SpecialFirstAttackStyleId = 0;
    if (EncountType != BattleConstants::EncountType::PreemptiveAttack || !PartyData)
        return;
    const auto abilityOf = [](int64_t styleId)
    { return GetFirstAttackAbility(Master().Get<MstPlayerStyleRecord>().Get(styleId)); };

    std::vector<CommonWeightLottery> candidates;
    int64_t chance = 0; // per cent
    for (const auto position : MainPositions)
    {
        const auto unit = PartyData->GetUnit(position);
        const auto ability = unit ? abilityOf(unit->Style->StyleId) : nullptr;
        if (!ability || ability->Id == 0 || ability->AbilityId == 0 || ability->WorldLayer != WorldLayerId)
            continue;
        chance += ability->Rate;
        if (ability->Rate >= 1) // a weight of nothing is no candidate
            candidates.push_back({{int32_t(ability->Rate)}, unit->Style->StyleId});
    }
    if (candidates.empty() || LotteryUtil::NextInt(100) >= chance)
        return;
    SpecialFirstAttackStyleId = LotteryUtil::WeightLottery(candidates).Id;
    AddAbility(abilityOf(SpecialFirstAttackStyleId)->AbilityId, 0, ActorGroup::Max, SpecialFirstAttackStyleId, true, 0);
}

void BattleBasicData::RecoveryUnitData(const ClientPartyUnitData* unit)
{
    if (!unit || !unit->Status)
        return;
    unit->Status->MaxHpPenaltyRatio = 0;
    unit->Status->Hp = PlayingQuest::CalcMaxHp(*unit);
    unit->Status->OverDrivePoint = int32_t(GetSystemParam(Master(), MstBattleSystemTypeEnum::MaxOverDrive));
}

void BattleBasicData::CreateContinuePartyData()
{
    for (const auto& party : {FullPartyData, PartyData})
        if (party)
            for (const auto& [position, unit] : party->Units)
                RecoveryUnitData(unit);
    if (!PartyData)
        return;
    const auto fill = [this](MstPartyUnitPositionEnum position, Ref<ClientPartyUnitData> unit)
    {
        if (unit && !PartyData->GetUnit(position))
            PartyData->Units[position] = std::move(unit);
    };
    for (const auto position : MainPositions)
        fill(position, GetNewClientPartyUnitData());
    if (FullPartyData)
        fill(Extra, FullPartyData->GetExtraUnit());
}

bool BattleBasicData::IsContainUnit(const ClientPartyUnitData* unit) const
{
    return unit && PartyData
        && std::ranges::any_of(
            PartyData->Units, [unit](const auto& place) { return place.second && place.second->IsSame(unit); });
}

Ref<ClientPartyUnitData> BattleBasicData::GetNewClientPartyUnitData() const
{
    if (FullPartyData)
        for (const auto& [position, unit] : FullPartyData->Units)
            if (position != Extra && unit && !IsContainUnit(unit))
                return unit;
    return nullptr;
}

} // namespace App
