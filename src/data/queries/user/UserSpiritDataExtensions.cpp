/*
 * Works out what a spirit is worth from its level, limit breaks and evolutions together with its
 * master record. Two parallel paths exist, one for the blessing and one for the protection: each
 * has a status value and an ability list, and both feed MightOf, which folds them into a single
 * might. The evolution count decides the rarity, the grade name and which abilities are included,
 * while level and limit breaks go into the status values. The last function counts the materials
 * gained by dismantling a set of spirits. No state is kept between calls.
 */
#include "data/queries/user/UserSpiritDataExtensions.hpp"

#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "data/queries/gear/MstSpiritRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/user/GearMight.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/spirit/CalcSpiritDismantle.hpp"
#include "data/rules/spirit/CalcSpiritLv.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/GearDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"

#include <algorithm>

namespace App
{

namespace
{

// Compared with the result of CalcRarity, which is worked out from the initial rarity and the
// evolution count, not with a rarity read from the master record.
constexpr int64_t HighSpiritRarity = 3;

// The might of statuses and abilities.
template <class F>
FixedValueInt64 MightOf(
    const List<Ref<const MstAbilityRecord>>& abilities, const MasterdataAccessor& master, F&& statusValue)
{
    using enum MstCharaStatusTypeEnum;
    GearMight might;
    // `statusValue` is the only difference between blessing and protection might: GetMight passes
    // GetStatusValue and GetProtectionMight passes GetProtectionValue. Attack and strength both
    // end up in the one attack figure, so 40 attack and 10 strength give 50.
    might.Attack = statusValue(Attack) + statusValue(Strength);
    might.MaxHp = statusValue(MaxHitPoint);
    might.Defense = statusValue(Vitality);
    might.Agility = statusValue(Agility);
    might.Move = statusValue(Move);
    might.Accuracy = statusValue(Accuracy);
    might.Evasion = statusValue(Evasion);
    might.OverDrivePower = statusValue(OverDrivePower);
    // These two are added rather than assigned, so that whatever GearMight starts them with is
    // kept.
    might.Critical += statusValue(Critical);
    might.CriticalDamage += statusValue(CriticalDamage);
    for (const auto& ability : abilities)
    {
        for (const auto& element : GetAbilityElementList(ability, master))
        {
            if (!element || element->Id <= 0)
                continue;
            might.Add(*element);
            // This comes on top of the Add above, which has already received the same element.
            if (element->TargetParam == Strength && GearMight::IsStatusUp(*element)) // of spirits it counts as agility
                might.Agility += element->AddValue;
        }
    }
    return might.Get();
}

} // namespace

std::string GetSpiritName(const SpiritData* spirit, const MasterdataAccessor& master)
{
    return FieldOf(GetSpiritRecord(spirit, master), &MstSpiritRecord::DisplayName);
}

int64_t CalcRarity(const SpiritData* spirit, const MasterdataAccessor& master)
{
    // The record serves only as a check here: a spirit without one has rarity 0, and the spirit is
    // read only once a record was found.
    return GetSpiritRecord(spirit, master) ? CalcRarityId(spirit->InitRarityWhenAcquisition, spirit->EvolutionCnt) : 0;
}

bool IsHighRarity(const SpiritData* spirit, const MasterdataAccessor& master)
{
    return CalcRarity(spirit, master) >= HighSpiritRarity;
}

Text GetGradeName(const SpiritData* spirit, const MasterdataAccessor& master)
{
    const auto record = GetSpiritRecord(spirit, master);
    if (!record)
        return Text::Empty();
    // A spirit that has not evolved takes its grade from its own record; after that the grade
    // belongs to the evolution step reached. A step with no evolution record gives an empty text,
    // not the grade of an earlier step.
    if (spirit->EvolutionCnt == 0)
        return FieldOf(GetGradeId(record, master), &MstSpiritGradeRecord::DisplayName);
    const auto evolution = GetEvolutionOfStep(*spirit, master, spirit->EvolutionCnt);
    return evolution ? FieldOf(GetGradeId(evolution, master), &MstSpiritGradeRecord::DisplayName) : Text::Empty();
}

std::string GetSpineSpiritEffectPath(int64_t spiritId, int64_t rarityId, const MasterdataAccessor& master)
{
    const std::string folder = "2D/Spirit/Rarity/Prefab/Default/";
    // Indexed by rarity minus one; rarities 4, 5 and 6 share the last code.
    constexpr std::string_view RarityCodes[] = {"_01", "_02", "_03", "_04", "_04", "_04"};
    const auto blessing = GetBlessingId(master.Get<MstSpiritRecord>().Get(spiritId), master);
    const bool isForWeapon = blessing && blessing->TargetWeaponCategoryId > 0;
    const bool isForMagic = blessing && blessing->TargetMagicAttributionId > 0;
    // The bare folder is returned when no single effect fits: no blessing, a blessing for both a
    // weapon and a magic attribution, or a rarity outside 1 to 6. The range test also protects the
    // array access below. A weapon blessing at rarity 5 gives the folder followed by
    // "Spirit003_04".
    if (!blessing || (isForWeapon && isForMagic) || rarityId < 1 || rarityId > int64_t(std::size(RarityCodes)))
        return folder;
    return folder + "Spirit"
        + (isForWeapon       ? "003"
                : isForMagic ? "002"
                             : "001")
        + std::string(RarityCodes[rarityId - 1]);
}

int64_t GetSpiritLvStatusValue(
    const SpiritData* spirit, const MstSpiritStatusUpRecord* statusUp, const MasterdataAccessor& master)
{
    return spirit
        ? GetLevelStatusValue(statusUp, GetSpiritRecord(spirit, master), master, spirit->Lv, spirit->LimitBreakCnt)
        : 0;
}

int64_t GetStatusValue(const SpiritData* spirit, const MasterdataAccessor& master, MstCharaStatusTypeEnum statusType)
{
    return spirit
        ? GetStatusUpValue(GetSpiritRecord(spirit, master), master, spirit->Lv, spirit->LimitBreakCnt, statusType)
        : 0;
}

List<Ref<const MstAbilityRecord>> GetAbilityList(const SpiritData* spirit, const MasterdataAccessor& master)
{
    auto abilities = List<Ref<const MstAbilityRecord>>::Empty();
    const auto record = GetSpiritRecord(spirit, master);
    const auto add = [&](Ref<const MstAbilityRecord> ability)
    {
        if (ability && ability->Id > 0)
            abilities.push_back(std::move(ability));
    };
    add(GetAbilityId(GetBlessingId(record, master), master));
    // Only steps already reached count: with an evolution count of 2, the abilities of steps 1 and
    // 2 are added after the blessing's own and that of step 3 is left out.
    for (const auto& evolution : GetEvolutionRecord(record, master))
        if (evolution->Id > 0 && evolution->Step <= spirit->EvolutionCnt)
            add(GetAbilityId(evolution, master));
    return abilities;
}

List<Ref<const MstAbilityElementRecord>> GetAbilityElementList(
    const SpiritData* spirit, const MasterdataAccessor& master, bool isAll)
{
    auto elements = List<Ref<const MstAbilityElementRecord>>::Empty();
    if (!spirit)
        return elements;
    // The evolution count is raised on a copy, so the player's spirit stays as it is while
    // GetAbilityList sees all steps up to the maximum.
    SpiritData seen = *spirit;
    if (isAll)
        seen.EvolutionCnt = MaxSpiritEvolutionNum;
    for (const auto& ability : GetAbilityList(&seen, master))
        for (auto& element : GetAbilityElementList(ability, master))
            elements.push_back(std::move(element));
    return elements;
}

bool IsTarget(const SpiritData* spirit, const PlayerStyleData* style, const MasterdataAccessor& master)
{
    if (!spirit || !style)
        return false;
    const auto record = GetStyleRecord(style, master);
    const auto category = GetWeaponCategoryId(record, master);
    const auto blessing = GetBlessingId(GetSpiritRecord(spirit, master), master);
    // Without a weapon category or a blessing there is nothing to compare, and the spirit counts
    // as fitting.
    if (!category || !blessing)
        return true;
    const bool fitsWeapon =
        blessing->TargetWeaponCategoryId <= 0 || category->Id <= 0 || blessing->TargetWeaponCategoryId == category->Id;
    const auto attributions = GetMagicAttributions(record, master);
    // A target of 0 or below sets no condition, and neither does a style without attributions.
    // Otherwise one matching attribution is enough. The weapon test above must hold as well: a
    // blessing for category 2 fails on a style of category 3 whatever its magic.
    const bool fitsMagic = blessing->TargetMagicAttributionId <= 0 || attributions.empty()
        || std::any_of(attributions.begin(), attributions.end(),
            [&](const auto& one) { return one && one->Id == blessing->TargetMagicAttributionId; });
    return fitsWeapon && fitsMagic;
}

int32_t GetProtectionLevel(const SpiritData* spirit, const MasterdataAccessor& master)
{
    return GetProtectionLevel(GetSpiritRecord(spirit, master), master);
}

bool IsOpenProtection(const SpiritData* spirit, const MasterdataAccessor& master)
{
    // The level is inclusive: at a protection level of 20, a spirit of level 20 has it open.
    return spirit && spirit->Lv >= GetProtectionLevel(spirit, master);
}

int64_t GetProtectionValue(
    const SpiritData* spirit, const MasterdataAccessor& master, MstCharaStatusTypeEnum statusType)
{
    int64_t value = 0;
    // One StatusUpId can lead to several rows, so all rows of the wanted type are summed over all
    // protections. Whether the protection is open is not asked here; that is the task of
    // IsOpenProtection.
    for (const auto& protection : GetProtection(GetSpiritRecord(spirit, master), master))
        if (protection->StatusUpId > 0)
            for (const auto& statusUp : master.Get<MstSpiritStatusUpRecord>().Each(protection->StatusUpId))
                if (statusUp.TargetParam == statusType)
                    value += GetSpiritLvStatusValue(spirit, &statusUp, master);
    return value;
}

List<Ref<const MstAbilityRecord>> GetProtectionAbilityList(const SpiritData* spirit, const MasterdataAccessor& master)
{
    auto abilities = List<Ref<const MstAbilityRecord>>::Empty();
    const auto record = GetSpiritRecord(spirit, master);
    for (const auto& protection : GetProtection(record, master))
        if (protection->Id > 0 && protection->AbilityId > 0)
            if (auto ability = GetAbilityId(protection, master))
                abilities.push_back(std::move(ability));
    // The common ability hangs on the protection key rather than on a single protection, so it is
    // added once, after the loop.
    if (auto common = GetCommonAbilityId(GetProtectionKeyId(record, master), master))
        abilities.push_back(std::move(common));
    return abilities;
}

FixedValueInt64 GetMight(const SpiritData* spirit, const MasterdataAccessor& master)
{
    if (!spirit)
        return {};
    return MightOf(GetAbilityList(spirit, master), master,
        [&](MstCharaStatusTypeEnum type) { return GetStatusValue(spirit, master, type); });
}

FixedValueInt64 GetProtectionMight(const SpiritData* spirit, const MasterdataAccessor& master)
{
    if (!spirit)
        return {};
    return MightOf(GetProtectionAbilityList(spirit, master), master,
        [&](MstCharaStatusTypeEnum type) { return GetProtectionValue(spirit, master, type); });
}

std::map<MstSpiritMaterialTypeEnum, int64_t> GetSpiritMaterialsForDismantle(
    const List<Ref<SpiritData>>& spirits, const MasterdataAccessor& master)
{
    std::map<MstSpiritMaterialTypeEnum, int64_t> counts;
    // One locked spirit stops the whole calculation. The empty map differs from a result without
    // yield, in which the material types are present with a count of 0.
    if (std::any_of(spirits.begin(), spirits.end(), [](const auto& spirit) { return spirit && spirit->IsLock; }))
        return counts;
    const auto items = CalcSpiritDismantle::CalcResult(master, spirits);
    for (const auto& material : master.Get<MstSpiritMaterialRecord>())
    {
        if (material.MaterialType == MstSpiritMaterialTypeEnum::Invalid || NameOf(material.MaterialType).empty())
            continue;
        const auto* item = FindFirst(items, [&](const ItemModel& one) { return one.ItemId == material.Id; });
        // Types that the dismantling does not yield are entered with 0. If two materials share a
        // type, emplace keeps the count of the first.
        counts.emplace(material.MaterialType, item ? item->ItemCount : 0);
    }
    return counts;
}

} // namespace App
