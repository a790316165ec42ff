/*
 * Works out what one fighter is capable of, as pairs of a base and a current value, and condenses
 * them into might. UpdateParameter drives it: bases are set first, panels and spirits add flat
 * amounts, and ability elements follow in two passes, with attack and defence built in between
 * from the strength and vitality the first pass left. The getters only read the resulting map, so
 * they give 0 until an update has filled it. The free functions gather abilities and elements from
 * style, spirits and gear and derive attack, mastery and resistance from them.
 */
#include "data/queries/battle/StatusParam.hpp"

#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/gear/MstAccessoryRecordExtensions.hpp"
#include "data/queries/gear/MstSpiritRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/style/PlayerStyleStatusParam.hpp"
#include "data/queries/style/StyleGrowth.hpp"
#include "data/queries/user/UserAccessoryDataExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "records/master/weapon.hpp"

#include <stdexcept>

namespace App
{

namespace
{

using enum MstCharaStatusTypeEnum;

// Without a trigger, a condition or a limit.
bool IsAlwaysActive(const MstAbilityElementRecord& element, const MasterdataAccessor& master)
{
    // A missing record counts as unrestricted, and so does a condition of type None or a limit
    // with id 0.
    const auto condition = GetConditionId(&element, master);
    const auto limit = GetLimitId(&element, master);
    return element.AbilityTrigger == MstAbilityTriggerEnum::Invalid
        && (!condition || condition->ConditionType == MstAbilityConditionTypeEnum::None) && (!limit || limit->Id == 0);
}

// Of the elements with this effect that always work; per ten thousand.
template <class F>
int64_t SumOfRates(const List<AbilityElementData>& elements, MstAbilityEffectEnum effect,
    const MasterdataAccessor& master, F&& isMeant)
{
    int64_t sum = 0;
    for (const AbilityElementData& data : elements)
    {
        // The filter comes last, so isMeant is only asked about elements that exist, have the
        // effect and always work.
        const auto element = data.GetAbilityElementRecord(master);
        if (!element || element->Effect != effect || !IsAlwaysActive(*element, master) || !isMeant(*element))
            continue;
        // The own and the additional rate are added before the cut at 0: 300 and -500 count as 0,
        // and never take anything from the other elements.
        sum += std::max<int64_t>(element->RateValue + data.AdditionalValue.RateValue, 0);
    }
    return sum;
}

} // namespace

// Rebuilds all values, so elements put in through AddAbilityElementData are dropped by the next
// update and don't change the values already worked out. Without character or style it returns
// before touching anything, and a reused object keeps the results of its last update.
void StatusParam::UpdateParameter(
    const StatusUnit& unit, const QueryContext& context, const MightSetting* setting, const StatusBonus& bonus)
{
    if (!unit.Chara || !unit.Style)
        return;
    const MasterdataAccessor& master = context.Master;
    const auto style = GetStyleRecord(unit.Style, master);
    _unit = unit;
    // Only the copy in _unit gets the default weapon, the caller's unit stays as it is. This has
    // to come before the elements are collected and attack is worked out, as both read the weapon.
    if (style && (!_unit.Weapon || _unit.Weapon->WeaponId < 1))
        _unit.Weapon = CreateDummyDefaultWeaponData(style->WeaponCategoryId, master);
    _magicAttribution = FieldOf(GetMagicAttribution(style, master), &MstMagicAttributionRecord::Attribution);
    _weaponAttribution = GetWeaponAttribution(style, master);
    _abilityElementDatas = CreateAbilityElementDatas(_unit, master);

    // SetBases has to run first: it clears the map and creates the entries, and AddTargetParam
    // throws for a status without one.
    SetBases(style, context);
    CalcAbilityPanels(style, master);
    CalcSpirits(style, master);
    CalcAbilityElements(false, master);

    // What gear gives counts as the base of attack and defence.
    const int64_t attack = App::GetAttack(Current(Strength), _unit.Weapon, _abilityElementDatas, master)
        + App::GetAttack(_unit.Accessory, master);
    const int64_t defense = Current(Vitality) + App::GetDefense(_unit.Accessory, master);
    // Both entries are replaced, base included, so that the rates of the second pass are taken of
    // attack and defence with gear and not of the style's own figures.
    _values[Attack] = {attack, attack};
    _values[Defense] = {defense, defense};
    CalcAbilityElements(true, master);

    // The bonuses come after both passes, so no rate scales them, but both might values below
    // include them.
    AddTargetParam(MaxHitPoint, bonus.MaxHp);
    AddTargetParam(Attack, bonus.Attack);
    // The two might values rest on the same statuses and differ only in the setting.
    _might = int64_t(CalcMight(setting, context));
    _baseMight = int64_t(CalcMight(nullptr, context));
}

// Decides which statuses exist at all: whatever is in none of the lists here gets no entry, and
// ability elements that target it are skipped.
void StatusParam::SetBases(const MstPlayerStyleRecord* style, const QueryContext& context)
{
    const MasterdataAccessor& master = context.Master;
    const auto param = GetStatusParamId(style, master);
    _values.clear();
    // These come from the style's status record alone, whatever the level. Accuracy, Evasion and
    // BattlePoint are written out in full because inside the class the short names mean the
    // methods.
    for (const auto statusType : {Move, MaxBattlePoint, MstCharaStatusTypeEnum::BattlePoint, Critical, CriticalDamage,
             Guard, GuardEffect, MstCharaStatusTypeEnum::Accuracy, MstCharaStatusTypeEnum::Evasion, Attack, Defense})
        _values[statusType].Base = GetStatusValue(param, statusType);

    // The level is the character's, while rarity and breaks belong to the style, so both have to
    // be there; UpdateParameter has checked that.
    const auto grown = CreatePlayerStyleStatusParam(_unit.Style->StyleId, _unit.Chara->Lv,
        _unit.Style->InitRarityWhenAcquisition, _unit.Style->RarityBreakCnt, _unit.Style->PartRarityBreakCnt, master);
    for (const auto statusType : {MaxHitPoint, Strength, Vitality, Agility, OverDrivePower, SpellRate})
        _values[statusType].Base = grown.Get(statusType);

    const auto barrier = GetBattleSystemTypeParamRecord(
        master.Get<MstBattleSystemTypeParamRecord>(), MstBattleSystemTypeEnum::BarrierMaxRate);
    _values[BarrierMaxRate].Base = FieldOf(barrier, &MstBattleSystemTypeParamRecord::Param);
    // Later additions and rates move only Current. Base stays put as the amount that most rates
    // are taken of.
    for (auto& [statusType, value] : _values)
        value.Current = value.Base;
}

void StatusParam::CalcAbilityPanels(const MstPlayerStyleRecord* style, const MasterdataAccessor& master)
{
    for (const auto& panelSet : AbilityPanelUtil::GetAllAbilityPanelSetRecords(style, master))
    {
        // The value of a panel counts once per level: 20 at level 3 adds 60, and at level 0
        // nothing.
        const auto panel = GetPanelId(panelSet, master);
        if (panel && panel->PanelType == MstAbilityPanelTypeEnum::StatusUp)
            AddTargetParam(panel->StatusType,
                panel->StatusAddValue
                    * AbilityPanelUtil::GetPanelLevel(panelSet, _unit.Style->StyleId, _unit.AbilityPanels, master));
    }
}

void StatusParam::CalcSpirits(const MstPlayerStyleRecord* style, const MasterdataAccessor& master)
{
    const auto blessing = GetBlessingId(GetSpiritRecord(_unit.BlessingSpirit, master), master);
    // A record with id 0 counts as no blessing, and one that isn't valid for the style gives
    // nothing.
    if (blessing && blessing->Id != 0 && IsValid(blessing, master, style))
        CalcStatusUps(_unit.BlessingSpirit, blessing->StatusUpId, master);
    // Protection depends on the place in the party too: the key of the spirit and the position
    // together pick the record, so the same spirit can give different statuses to different
    // members.
    const auto key = GetProtectionKeyId(GetSpiritRecord(_unit.ProtectionSpirit, master), master);
    const auto protection =
        key ? GetSpiritProtectionRecord(master.Get<MstSpiritProtectionRecord>(), key->Id, _unit.Position) : nullptr;
    if (protection && protection->Id != 0 && IsValid(protection, master, style))
        CalcStatusUps(_unit.ProtectionSpirit, protection->StatusUpId, master);
}

void StatusParam::CalcStatusUps(const SpiritData* spirit, int64_t statusUpId, const MasterdataAccessor& master)
{
    // One id can cover several rows, each with its own target, so a single spirit may raise
    // several statuses.
    for (const auto& statusUp : master.Get<MstSpiritStatusUpRecord>().Each(statusUpId))
        AddTargetParam(statusUp.TargetParam, GetSpiritLvStatusValue(spirit, &statusUp, master));
}

// With false it takes every target but attack and defence, with true only those two, so an element
// is applied in one pass at most. The first pass has to be complete before attack is built,
// because strength and vitality go into it.
void StatusParam::CalcAbilityElements(bool isAttackAndDefense, const MasterdataAccessor& master)
{
    for (const auto& data : _abilityElementDatas)
    {
        const auto element = data.GetAbilityElementRecord(master);
        if (!element || !IsAlwaysActive(*element, master))
            continue;
        // Some effects lower accuracy besides what they do to their target; for those this is not
        // 0, and they get past the filter below without being a Buff.
        const int64_t accuracyDown = GetAccuracyDown(element->Effect);
        const bool isOfPass = isAttackAndDefense == (element->TargetParam == Attack || element->TargetParam == Defense);
        // Targets without an entry are skipped here, before AddTargetParam could throw for them.
        // Battle points are left out as a target, as they move along with MaxBattlePoint.
        if (!isOfPass || (element->Effect != MstAbilityEffectEnum::Buff && accuracyDown == 0)
            || !_values.contains(element->TargetParam) || element->TargetParam == MstCharaStatusTypeEnum::BattlePoint)
            continue;
        // The rate goes before the flat amount, which matters where rates build on the current
        // value: a spell rate of 10'000 with a rate of 500 and an amount of 200 becomes 10'700,
        // the other way round it would be 10'710.
        AddRateTargetParam(element->TargetParam, element->RateValue + data.AdditionalValue.RateValue);
        AddTargetParam(element->TargetParam, element->AddValue + data.AdditionalValue.AddValue);
        // For an ordinary Buff this adds 0. Otherwise accuracy drops once, in the pass the
        // element's target belongs to.
        AddTargetParam(MstCharaStatusTypeEnum::Accuracy, -accuracyDown);
    }
}

void StatusParam::AddTargetParam(MstCharaStatusTypeEnum statusType, int64_t value)
{
    // These four have no entry and are passed over silently; any other status without an entry is
    // treated as an error in the data and throws.
    if (statusType == None || statusType == HitPoint || statusType == OverDrivePoint || statusType == ExtraPoint)
        return;
    const auto held = _values.find(statusType);
    if (held == _values.end())
        throw std::out_of_range("a status that can't be raised: " + std::to_string(int32_t(statusType)));
    held->second.Current += value;
    // Whoever gets a higher maximum also starts the battle with that much more.
    if (statusType == MaxBattlePoint)
        _values[MstCharaStatusTypeEnum::BattlePoint].Current += value;
}

void StatusParam::AddRateTargetParam(MstCharaStatusTypeEnum statusType, int64_t rate)
{
    // Rates are per ten thousand: a base of 2'000 with a rate of 1'500 adds 300. Each call goes
    // back to a whole number, so fractions aren't carried from one element to the next.
    const auto add = [rate](Value& value, int64_t base)
    {
        value.Current =
            int64_t(FixedValueInt64(value.Current) + FixedValueInt64(base) * FixedValueInt64::OfHundredths(rate) / 100);
    };
    Value& value = _values[statusType];
    switch (statusType)
    {
    // Rates have no effect on accuracy and evasion, only flat amounts do.
    case MstCharaStatusTypeEnum::Accuracy:
    case MstCharaStatusTypeEnum::Evasion: return;
    // Two rates of 1'000 on 10'000 give 11'000 and then 12'100, where the default branch, taking
    // both of the base, would end at 12'000.
    case BarrierMaxRate:
    case SpellRate: return add(value, value.Current); // these build on each other
    // Battle points grow by the rate of their own base, not of the maximum's; then the maximum
    // itself is raised below. The reference taken above stays valid, since a std::map doesn't move
    // its entries.
    case MaxBattlePoint:
        add(_values[MstCharaStatusTypeEnum::BattlePoint], _values[MstCharaStatusTypeEnum::BattlePoint].Base);
        [[fallthrough]];
    default: return add(value, value.Base);
    }
}

int64_t StatusParam::Current(MstCharaStatusTypeEnum statusType) const
{
    const auto value = _values.find(statusType);
    return value == _values.end() ? 0 : value->second.Current;
}

int64_t StatusParam::GetBase(MstCharaStatusTypeEnum statusType) const
{
    const auto value = _values.find(statusType);
    return value == _values.end() ? 0 : value->second.Base;
}

int64_t StatusParam::GetParam(MstCharaStatusTypeEnum statusType) const
{
    // Battle points answer 0 here as well, like accuracy and evasion; all three have methods of
    // their own.
    const bool isShownApart = statusType == MstCharaStatusTypeEnum::Accuracy
        || statusType == MstCharaStatusTypeEnum::Evasion || statusType == MstCharaStatusTypeEnum::BattlePoint;
    return isShownApart ? 0 : Current(statusType);
}

int64_t StatusParam::Accuracy() const { return Current(MstCharaStatusTypeEnum::Accuracy); }
int64_t StatusParam::Evasion() const { return Current(MstCharaStatusTypeEnum::Evasion); }
int64_t StatusParam::BattlePoint() const { return Current(MstCharaStatusTypeEnum::BattlePoint); }

FixedValueInt64 StatusParam::CalcMight(const MightSetting* setting, const QueryContext& context) const
{
    // Works on the statuses of the last update, so might for another setting needs no new update.
    // The protection spirit isn't handed on; it counts only through the statuses it has raised.
    // The fields have to keep the order in which MightValues declares them.
    return App::CalcMight({.MaxHp = Current(MaxHitPoint),
                              .Defense = Current(Defense),
                              .Agility = Current(Agility),
                              .Accuracy = Accuracy(),
                              .Evasion = Evasion(),
                              .Move = Current(Move),
                              .OverDrivePower = Current(OverDrivePower),
                              .Attack = Current(Attack),
                              .BattlePoint = BattlePoint(),
                              .CriticalDamage = Current(CriticalDamage),
                              .Critical = Current(Critical),
                              .Level = FieldOf(_unit.Chara, &CharaData::Lv),
                              .MagicAttribution = _magicAttribution,
                              .WeaponAttribution = _weaponAttribution,
                              .Style = _unit.Style,
                              .Weapon = _unit.Weapon,
                              .Spirit = _unit.BlessingSpirit},
        context, setting);
}

std::vector<AbilityWithOrigin> GetAllAbilityRecords(const StatusUnit& unit, const MasterdataAccessor& master)
{
    std::vector<AbilityWithOrigin> abilities;
    const auto style = GetStyleRecord(unit.Style, master);
    if (!style)
        return abilities;
    // Category and attribution are those of the style, not of the weapon carried, and decide which
    // abilities are valid.
    const auto category = GetWeaponCategoryId(style, master);
    const auto attribution = FieldOf(GetMagicAttribution(style, master), &MstMagicAttributionRecord::Attribution);
    // Every candidate from whatever source passes through here, so the list holds only abilities
    // with a positive id that suit the style.
    const auto add = [&](AbilityOrigin origin, Ref<const MstAbilityRecord> ability)
    {
        if (ability && ability->Id > 0 && IsValid(ability, category, attribution, master))
            abilities.emplace_back(origin, std::move(ability));
    };

    for (const auto& ability : AbilityPanelUtil::GetAbilityList(style, unit.AbilityPanels, master))
        add(AbilityOrigin::Character, ability);

    if (const auto spirit = GetSpiritRecord(unit.BlessingSpirit, master))
    {
        const auto blessing = GetBlessingId(spirit, master);
        if (blessing && blessing->Id > 0 && IsValid(blessing, master, style))
            add(AbilityOrigin::SpiritBlessing, GetAbilityId(blessing, master));
        // All steps reached so far count together: with an EvolutionCnt of 2, steps 1 and 2 give
        // their abilities and step 3 doesn't. This doesn't depend on the blessing being valid for
        // the style.
        for (const auto& evolution : GetEvolutionRecord(spirit, master))
            if (evolution->Step <= unit.BlessingSpirit->EvolutionCnt && evolution->AbilityId >= 1)
                add(AbilityOrigin::SpiritBlessing, GetAbilityId(evolution, master));
    }

    const auto key = GetProtectionKeyId(GetSpiritRecord(unit.ProtectionSpirit, master), master);
    if (key && key->Id > 0)
    {
        // The common ability comes with the key whatever the position; the second one needs a
        // protection for this position that is valid for the style.
        add(AbilityOrigin::SpiritProtection, GetCommonAbilityId(key, master));
        const auto protection =
            GetSpiritProtectionRecord(master.Get<MstSpiritProtectionRecord>(), key->Id, unit.Position);
        if (protection && IsValid(protection, master, style))
            add(AbilityOrigin::SpiritProtection, GetAbilityId(protection, master));
    }
    return abilities;
}

std::vector<std::pair<MstMessageTypeEnum, AbilityElementData>> GetEquipmentAbilityElements(
    const StatusUnit& unit, const MasterdataAccessor& master)
{
    std::vector<std::pair<MstMessageTypeEnum, AbilityElementData>> equipment;
    const auto add = [&equipment](MstMessageTypeEnum type, const List<Ref<const MstAbilityElementRecord>>& elements)
    {
        for (const AbilityElementData& element : GetAbilityElementDatas(elements, nullptr))
            equipment.emplace_back(type, element);
    };
    // Takes the weapon as given. The default weapon is filled in by UpdateParameter, not here, so
    // other callers without a weapon have to provide it themselves.
    add(MstMessageTypeEnum::Weapon, GetAllAbilityElementRecords(unit.Weapon, master));
    add(MstMessageTypeEnum::Accessory, GetAbilityElementRecords(GetAccessoryRecord(unit.Accessory, master), master));
    return equipment;
}

List<AbilityElementData> CreateAbilityElementDatas(const StatusUnit& unit, const MasterdataAccessor& master)
{
    auto elements = List<AbilityElementData>::Empty();
    const auto add = [&elements](const List<AbilityElementData>& more)
    { elements.insert(elements.end(), more.begin(), more.end()); };
    // Elements are appended without merging, so one that comes from two sources is in the list
    // twice and counts twice.
    for (const auto& [origin, ability] : GetAllAbilityRecords(unit, master))
        add(GetAbilityElementList(ability, master, unit.Style->StyleId, unit.AbilityPanels, 0));
    for (const auto& [type, element] : GetEquipmentAbilityElements(unit, master))
        elements.push_back(element);
    return elements;
}

int64_t GetAttack(int64_t strength, const WeaponData* weapon, const List<AbilityElementData>& elements,
    const MasterdataAccessor& master)
{
    if (!weapon)
        return strength;
    const FixedValueInt64 attack = GetAttack(weapon, master);
    const auto category = GetCategoryId(GetWeaponRecord(weapon, master), master);
    // Mastery raises the weapon's share only: strength 500, a weapon of 200 and a mastery of 1'500
    // give 500 + 230 = 730.
    const auto mastery = FixedValueInt64::OfHundredths(GetWeaponMasteryRateValue(category, elements, master));
    return strength + int64_t(attack + attack * mastery / 100);
}

int64_t GetWeaponMasteryRateValue(
    const MstWeaponCategoryRecord* category, const List<AbilityElementData>& elements, const MasterdataAccessor& master)
{
    return SumOfRates(elements, MstAbilityEffectEnum::WeaponMastery, master,
        [&](const auto& element) { return !category || element.WeaponCategoryId == category->Id; });
}

int64_t GetCharaResistRate(MstAttributionEnum attribution, const MstMagicAttributionRecord* self,
    const MstCharaResistPhysicsParamRecord* physics, const List<AbilityElementData>& elements,
    const MasterdataAccessor& master)
{
    // Where the kind of blow is neither elemental nor physical, or its record is missing, the rate
    // starts at 0. Physics is checked here because GetRateValue answers 10'000 for a missing
    // record.
    int64_t rate = 0;
    if (IsElementalAttribution(attribution) && self)
        rate = GetResistMagicRate(self, attribution, master);
    else if (IsPhysicsAttribution(attribution) && physics)
        rate = GetRateValue(physics, attribution);
    // The sum is never negative, so elements can only lower the rate: 10'000 with elements worth
    // 2'500 gives 7'500.
    return rate
        - SumOfRates(elements, MstAbilityEffectEnum::DefenseByAttribute, master, [&](const auto& element)
            { return IsContain(GetAttributionSetKeyId(&element, master), master, attribution); });
}

std::string GetResistText(int64_t rate)
{
    // The limits belong to the milder sign: exactly 10'000 is still 〇, and exactly -5'000 still △.
    if (rate > 10'000)
        return "◎";
    if (rate > 0)
        return "〇";
    if (rate == 0)
        return "-";
    return rate >= -5'000 ? "△" : "×";
}

} // namespace App
