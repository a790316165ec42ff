/*
 * Derives a weapon's names, attack, equip conditions, layer bonus and might from its data and
 * master records. Attack is built up in AttackAt; GetEquipAttack adds what the abilities and
 * stones contribute, and GetMight combines that with the attribution and layer rates. Mights of
 * weapons with a positive unique index are remembered in a table shared by all callers, which
 * ClearWeaponMightDec empties. The file also builds dummy weapons, which belong to nobody and are
 * therefore kept out of that table.
 */
#include "data/queries/user/UserWeaponDataExtensions.hpp"

#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "data/queries/battle/Might.hpp"
#include "data/queries/battle/StatusParam.hpp"
#include "data/queries/user/GearMight.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/queries/weapon/MstWeaponAbilityBoxRecordExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/weapon/WeaponStoneSlots.hpp"
#include "data/user/GearDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/weapon.hpp"
#include "records/user/chara.hpp"

#include <algorithm>
#include <map>

namespace App
{

namespace
{

constexpr int64_t HighWeaponRarity = 3;
// Shown in place of a number when the layer bonus does not exceed the whole rate.
constexpr const char* NoBonus = "---";

// Filled only by GetMight. An entry does not notice later changes to its weapon, so the table has
// to be cleared when upgrades, stones or other inputs of the might change.
std::map<int64_t, FixedValueInt64> WeaponMights; // by unique index

// The upgrade count is a parameter of its own so that GetMaxAttack can ask for a level the weapon
// has not reached yet.
int64_t AttackAt(const WeaponData* weapon, const MasterdataAccessor& master, int32_t upgradeCnt)
{
    const auto record = GetWeaponRecord(weapon, master);
    // Must come before the weapon is read for its grade further down.
    if (!record)
        return 0;
    FixedValueInt64 attack = record->Watk;
    const auto grade =
        GetWeaponGradeBonusRecord(master.Get<MstWeaponGradeBonusRecord>(), record->GradeBonusId, weapon->Grade);
    if (grade && grade->Id > 0)
        attack = attack + grade->BonusValue;
    const auto growth = GetWeaponGrowthRecord(master.Get<MstWeaponGrowthRecord>(), record->GrowthId, upgradeCnt);
    // The order matters: the grade bonus is added first, so growth and crown multiply it too. With
    // a base of 100, a grade bonus of 20 and a growth rate of 15000, the attack is 120 * 150 / 100
    // = 180. The value is turned into a whole number only at the end, after the crown factor.
    // Missing grade or growth rows leave it unchanged.
    if (growth && growth->Id > 0)
        attack = attack * FixedValueInt64::OfHundredths(growth->BonusRate) / 100;
    return int64_t(attack * GetCrownBonus(weapon, master));
}

List<Ref<const MstAbilityElementRecord>> ElementsOf(const List<int64_t>& ids, const MasterdataAccessor& master)
{
    auto elements = List<Ref<const MstAbilityElementRecord>>::Empty();
    // Ids of 0 or below and ids without a record are dropped, so the result can be shorter than
    // the input and its positions do not tell the slot.
    for (const int64_t id : ids)
        if (auto element = id > 0 ? master.Get<MstAbilityElementRecord>().Get(id) : nullptr)
            elements.push_back(std::move(element));
    return elements;
}

// What the weapon's element counts for against those that the battle recommends.
int64_t AttributionRate(const MstWeaponRecord* record, const MasterdataAccessor& master, const MightSetting* setting)
{
    const auto attribution = FieldOf(GetAttribution(record, master), &MstMagicAttributionRecord::Attribution);
    // WholeRate is the neutral value. The effect below is a difference added to it, so a negative
    // effect lowers the rate.
    if (!setting || attribution == MstAttributionEnum::None)
        return WholeRate;
    return WholeRate + GetWeaponEffect(attribution, setting->RecommendedAttribution1, master);
}

int64_t LayerRate(const WeaponData* weapon, const MasterdataAccessor& master, const List<int64_t>& layerIds)
{
    const int64_t bonus = GetLayerBonusRate(weapon, master);
    // An empty list means that no place was specified, and the bonus is then granted as it is.
    // With a list, one layer whose bonus set contains the weapon's place bonus is enough: for
    // layers 3 and 7, a match on 7 alone gives the full bonus, and no match gives WholeRate.
    if (layerIds.empty())
        return bonus;
    const int64_t placeBonusId = FieldOf(GetWeaponRecord(weapon, master), &MstWeaponRecord::PlaceBonusId);
    const auto bonusSets = master.Get<MstWeaponPlaceBonusSetRecord>();
    const bool isStronger = std::any_of(layerIds.begin(), layerIds.end(),
        [&](int64_t layerId)
        {
            const auto layer = layerId >= 1 ? master.Get<MstWorldLayerRecord>().Get(layerId) : nullptr;
            return layer && layer->WeaponPlaceBonusSetId >= 1
                && IsExistPlaceBonusId(bonusSets, layer->WeaponPlaceBonusSetId, placeBonusId);
        });
    return isStronger ? bonus : WholeRate;
}

} // namespace

bool IsValid(const WeaponData* weapon, const QueryContext& context)
{
    // The weapon must also be found among the player's own, so a dummy with its negative index is
    // never valid.
    return weapon && weapon->UniqueIdx >= 1 && GetWeaponRecord(weapon, context)
        && GetWeaponData(context.User(), weapon->UniqueIdx);
}

std::string GetWeaponName(const WeaponData* weapon, const MasterdataAccessor& master, bool isCrown, bool isUpgradeCount)
{
    if (!weapon)
        return "";
    // Crown name, weapon name and upgrade count are joined without a separator, so any space has
    // to come from the names themselves. An upgrade count of 3 ends the name with "+3", and 0 adds
    // nothing.
    std::string name = isCrown ? GetCrownName(weapon, master) : "";
    name += FieldOf(GetWeaponRecord(weapon, master), &MstWeaponRecord::DisplayName);
    if (isUpgradeCount && weapon->UpgradeCnt > 0)
        name += "+" + std::to_string(weapon->UpgradeCnt);
    return name;
}

std::string GetCrownName(const WeaponData* weapon, const MasterdataAccessor& master)
{
    const auto crown =
        weapon && weapon->CrownId > 0 ? master.Get<MstWeaponCrownRecord>().Get(weapon->CrownId) : nullptr;
    return FieldOf(crown, &MstWeaponCrownRecord::DisplayName);
}

std::string GetGradeString(const WeaponData* weapon, const MasterdataAccessor& master)
{
    const auto grade = weapon ? master.Get<MstWeaponGradeRecord>().Get(weapon->Grade) : nullptr;
    return FieldOf(grade, &MstWeaponGradeRecord::DisplayName);
}

int64_t GetRarity(const WeaponData* weapon, const MasterdataAccessor& master)
{
    return FieldOf(GetWeaponRecord(weapon, master), &MstWeaponRecord::RarityId);
}

bool IsHighRarity(const WeaponData* weapon, const MasterdataAccessor& master)
{
    return GetRarity(weapon, master) >= HighWeaponRarity;
}

MstWeaponMaterialEnum GetDismantleMaterial(const WeaponData* weapon, const MasterdataAccessor& master)
{
    return FieldOf(GetRarityId(GetWeaponRecord(weapon, master), master), &MstWeaponRarityRecord::DismantleMaterialType);
}

Ref<WeaponData> CreateDummyWeaponData(
    int64_t weaponId, bool enableAbility, int32_t upgradeCnt, int32_t limitBreakCnt, const MasterdataAccessor& master)
{
    // A negative index makes IsValid fail and keeps GetMight from remembering the dummy, since all
    // dummies share this number.
    constexpr int64_t Nobodys = -1;
    auto weapon = MakeRef<WeaponData>(WeaponData{.UniqueIdx = Nobodys,
        .WeaponId = weaponId,
        .ElementIds = List<int64_t>::Empty(),
        .MagicStoneIds = List<int64_t>::Empty(),
        .UpgradeCnt = upgradeCnt,
        .LimitBreakCnt = limitBreakCnt});
    const auto record = master.Get<MstWeaponRecord>().Get(weaponId);
    weapon->Grade = FieldOf(record, &MstWeaponRecord::DefaultGradeId);
    // Cut off at 0 before the conversion, as a negative number would become a huge size and lift
    // the limit in the loop below.
    const auto abilityNum =
        size_t(std::max(FieldOf(GetRarityId(record, master), &MstWeaponRarityRecord::AbilityNum), 0));
    if (enableAbility && record && record->AbilityBoxId > 0)
        for (const auto& [slotId, element] : GetFixedLotAbilityElementRecord(master, record->AbilityBoxId))
            if (weapon->ElementIds.size() < abilityNum)
                weapon->ElementIds.push_back(element->AbilityElementId);
    return weapon;
}

Ref<WeaponData> CreateDummyDefaultWeaponData(int64_t categoryId, const MasterdataAccessor& master)
{
    const auto category = master.Get<MstWeaponCategoryRecord>().Get(categoryId);
    return CreateDummyWeaponData(FieldOf(category, &MstWeaponCategoryRecord::DefaultWeaponId), false, 0, 0, master);
}

FixedValueInt64 GetCrownBonus(const WeaponData* weapon, const MasterdataAccessor& master)
{
    const auto crown =
        weapon && weapon->CrownId > 0 ? master.Get<MstWeaponCrownRecord>().Get(weapon->CrownId) : nullptr;
    // BonusRate holds only the part above the whole, so the whole is added back before it becomes
    // a factor.
    return FactorOf(WholeRate + FieldOf(crown, &MstWeaponCrownRecord::BonusRate));
}

int64_t GetAttack(const WeaponData* weapon, const MasterdataAccessor& master)
{
    return weapon ? AttackAt(weapon, master, weapon->UpgradeCnt) : 0;
}

int64_t GetMaxAttack(const WeaponData* weapon, const MasterdataAccessor& master)
{
    // Uses the highest limit break level as the upgrade count, while grade and crown stay those
    // the weapon has now.
    return AttackAt(weapon, master, GetMaxLimitBreakLevel(weapon, master));
}

int64_t GetEquipAttack(const WeaponData* weapon, const MasterdataAccessor& master)
{
    const auto elements = ElementsOf(GetAllElementIds(weapon), master);
    // Strength from buffs is summed apart from the other elements because the attack calculation
    // takes it as a separate argument. Elements of the weapon and of its stones count alike.
    int64_t strength = 0;
    for (const auto& element : elements)
        if (element->Effect == MstAbilityEffectEnum::Buff && element->TargetParam == MstCharaStatusTypeEnum::Strength)
            strength += element->AddValue;
    return GetAttack(strength, weapon, GetAbilityElementDatas(elements, nullptr), master);
}

bool IsCanEquip(const WeaponData* weapon, int64_t styleId, const QueryContext& context)
{
    if (!IsValid(weapon, context))
        return false;
    const MasterdataAccessor& master = context.Master;
    const auto record = GetWeaponRecord(weapon, master);
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    // IsValid has already established that the record exists, so it can be read here without a
    // check.
    if (!style || style->WeaponCategoryId != record->CategoryId
        || !master.Get<MstWeaponGradeRecord>().Get(weapon->Grade))
        return false;
    const auto grade =
        GetWeaponGradeBonusRecord(master.Get<MstWeaponGradeBonusRecord>(), record->GradeBonusId, weapon->Grade);
    const auto chara = GetCharaDataByStyleId(styleId, context);
    // Unlike in AttackAt, a missing grade row is a refusal here, because the required level comes
    // from it. The player must have the character, and the level is inclusive: with an EquipLevel
    // of 30, level 29 fails and level 30 passes.
    return grade && chara && chara->Lv >= grade->EquipLevel;
}

List<int64_t> GetAllElementIds(const WeaponData* weapon)
{
    auto ids = List<int64_t>::Empty();
    if (weapon)
    {
        // The weapon's own elements come first, then the stones. Both kinds of id are later looked
        // up in the same ability element table, which is why they can share one list.
        ids.insert(ids.end(), weapon->ElementIds.begin(), weapon->ElementIds.end());
        ids.insert(ids.end(), weapon->MagicStoneIds.begin(), weapon->MagicStoneIds.end());
    }
    return ids;
}

List<Ref<const MstAbilityElementRecord>> GetAbilityElementRecords(
    const WeaponData* weapon, const MasterdataAccessor& master)
{
    return ElementsOf(FieldOf(weapon, &WeaponData::ElementIds), master);
}

List<Ref<const MstAbilityElementRecord>> GetAbilityElementRecordsByMagicStone(
    const WeaponData* weapon, const MasterdataAccessor& master)
{
    return ElementsOf(FieldOf(weapon, &WeaponData::MagicStoneIds), master);
}

List<Ref<const MstAbilityElementRecord>> GetAllAbilityElementRecords(
    const WeaponData* weapon, const MasterdataAccessor& master)
{
    return ElementsOf(GetAllElementIds(weapon), master);
}

bool HaveMagicStone(const WeaponData* weapon, int64_t magicStoneId)
{
    return weapon
        && std::find(weapon->MagicStoneIds.begin(), weapon->MagicStoneIds.end(), magicStoneId)
        != weapon->MagicStoneIds.end();
}

bool HaveMagicStone(const WeaponData* weapon)
{
    // Entries of 0 or below do not count as stones, so a list of only zeros gives false although
    // it is not empty.
    return weapon
        && std::any_of(
            weapon->MagicStoneIds.begin(), weapon->MagicStoneIds.end(), [](int64_t stoneId) { return stoneId > 0; });
}

int64_t GetMagicStoneId(const WeaponData* weapon, int32_t index)
{
    // The sign is tested before the conversion to size_t. With two entries, index 2 gives 0, the
    // same answer as an entry that holds 0.
    return weapon && index >= 0 && size_t(index) < weapon->MagicStoneIds.size() ? weapon->MagicStoneIds[size_t(index)]
                                                                                : 0;
}

int32_t GetMagicStoneSlotNum(const WeaponData* weapon, const MasterdataAccessor& master)
{
    const auto record = GetWeaponRecord(weapon, master);
    return record ? GetMagicStoneSlotNum(record, master) : 0;
}

int64_t GetLayerBonusRate(const WeaponData* weapon, const MasterdataAccessor& master)
{
    const auto record = GetWeaponRecord(weapon, master);
    // Without a record the neutral rate is returned, which the functions below show as no bonus.
    return record ? GetWorldLayerBonusRate(master, weapon->LimitBreakCnt, record->RarityId) : WholeRate;
}

FixedValueInt64 GetLayerBonusAddRate(const WeaponData* weapon, const MasterdataAccessor& master)
{
    // Only the part above the whole remains, in percent: an excess of 2000 becomes 20. A rate
    // below the whole gives 0, not a negative bonus.
    return FixedValueInt64::OfHundredths(std::max<int64_t>(GetLayerBonusRate(weapon, master) - WholeRate, 0));
}

std::string GetLayerBonusRateStr(const WeaponData* weapon, const MasterdataAccessor& master)
{
    const int64_t rate = GetLayerBonusRate(weapon, master);
    // Shows the full rate, not the excess, and whole-number division drops the rest: a displayed
    // rate of 12550 gives "+125".
    return rate <= WholeRate ? NoBonus : "+" + std::to_string(rate / 100);
}

std::string GetLayerBonusAddRateStr(const WeaponData* weapon, const MasterdataAccessor& master)
{
    const auto rate = GetLayerBonusAddRate(weapon, master);
    // Shows the excess alone, so an excess of 2000 over the whole gives "+20%".
    return rate == FixedValueInt64() ? NoBonus : "+" + std::to_string(int64_t(rate)) + "%";
}

FixedValueInt64 GetMight(const WeaponData* weapon, const MasterdataAccessor& master,
    const List<int64_t>& targetWorldLayer, const MightSetting* setting)
{
    if (!weapon)
        return {};
    // A setting changes the attribution rate for one battle, so results with a setting are neither
    // read from the table nor stored in it.
    const bool isRemembered = !setting && weapon->UniqueIdx > 0; // those that nobody owns share one number
    const auto known = WeaponMights.find(weapon->UniqueIdx);
    if (isRemembered && known != WeaponMights.end())
        return known->second;

    GearMight might;
    // This attack already contains the strength of abilities and stones; the loop below then hands
    // each of their elements to GearMight as well.
    might.Attack = GetEquipAttack(weapon, master);
    might.AttributionRate = AttributionRate(GetWeaponRecord(weapon, master), master, setting);
    might.LayerRate = LayerRate(weapon, master, targetWorldLayer);
    for (const auto& element : ElementsOf(GetAllElementIds(weapon), master))
        might.Add(*element);
    const FixedValueInt64 value = might.Get();
    if (isRemembered)
        WeaponMights[weapon->UniqueIdx] = value;
    return value;
}

// Empties the table for all weapons at once; each might is worked out again at the next GetMight
// without a setting.
void ClearWeaponMightDec() { WeaponMights.clear(); }

} // namespace App
