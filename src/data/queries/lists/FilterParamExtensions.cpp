/*
 * Builds, edits and compares the filters of the player's lists. ForEachCriterion ties each
 * criterion to its field in FilterParam, and reading, writing, merging, clearing and comparing all
 * run through it with a lambda that treats flags and lists differently. GetFilterType says which
 * criteria a mode offers, and ClearIgnoreParam empties the others. GetDefaultParam uses both: it
 * fills in everything first and then lets the mode take away what it has no use for.
 */
#include "data/queries/lists/FilterParamExtensions.hpp"

#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/common/GetIdList.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "records/master/ability.hpp"
#include "records/master/chara.hpp"
#include "records/master/skill.hpp"
#include "records/master/weapon.hpp"

#include <algorithm>

namespace App
{

namespace
{

using Criterion = FilterParam::FilterType;

// Calls f(criterion, list) for each list of one or two parameters, and f(criterion, flag) for each flag.
template <class F, class... Param>
void ForEachCriterion(F&& f, Param&... params)
{
    // With two parameters the pack expands to the same field of both, in the order they were
    // passed. A field without a line here is passed over by the reading, writing, merging,
    // clearing and comparing below, so a new one has to be added here together with its criterion.
    f(Criterion::Attribution, params.AttributionList...);
    f(Criterion::WeaponCategory, params.WeaponCategoryList...);
    f(Criterion::Rarity, params.RarityList...);
    f(Criterion::Role, params.RoleList...);
    f(Criterion::SkillCategory, params.SkillCategoryList...);
    f(Criterion::AbilityCategory, params.AbilityCategoryList...);
    f(Criterion::SkillAbilityAttribution, params.SkillAbilityAttributionList...);
    f(Criterion::StatusAilment, params.StatusAilmentList...);
    f(Criterion::Species, params.SpeciesList...);
    f(Criterion::WorldLayer, params.WorldLayerList...);
    f(Criterion::StatusParam, params.StatusParamList...);
    f(Criterion::ProtectionStatusParam, params.ProtectionStatusParamList...);
    f(Criterion::SkillChangeCategory, params.SkillChangeCategoryList...);
    f(Criterion::IsLimitBreakable, params.IsLimitBreakable...);
    f(Criterion::IsEdit, params.IsEdit...);
    f(Criterion::IsEventBonus, params.IsEventBonus...);
}

// The lambdas test decltype of a reference parameter, so const and the reference must be stripped
// before the type can equal bool.
template <class T>
constexpr bool IsFlag = std::is_same_v<std::remove_cvref_t<T>, bool>;

bool IsOffered(FilterMode mode, Criterion criterion)
{
    const auto offered = GetFilterType(mode);
    return std::ranges::find(offered, criterion) != offered.end();
}

} // namespace

// The spans point into static arrays and so stay valid after the return; a local array without
// static would leave them dangling.
std::span<const Criterion> GetFilterType(FilterMode mode)
{
    using enum FilterParam::FilterType;
    // Those that are offered for one use of such things begin earlier than the usual ones.
    static constexpr Criterion Characters[] = {IsEdit, IsEventBonus, Attribution, WeaponCategory, Role, SkillCategory,
        AbilityCategory, SkillAbilityAttribution, StatusAilment, Species, WorldLayer};
    // The order at the front matters, since other modes cut it off by count: from 1 drops
    // IsLimitBreakable, from 2 drops IsEdit as well and begins at WorldLayer. A criterion inserted
    // there shifts what UpgradeWeapon and Weapon offer.
    static constexpr Criterion Weapons[] = {IsLimitBreakable, IsEdit, WorldLayer, Rarity, Attribution, WeaponCategory,
        AbilityCategory, SkillAbilityAttribution, StatusAilment, Species};
    static constexpr Criterion OneKindOfWeapon[] = {
        WorldLayer, Rarity, Attribution, AbilityCategory, SkillAbilityAttribution, StatusAilment, Species};
    // Cut in the same way: upgrading and evolution begin at IsEdit, the plain and the edit list at
    // IsEventBonus.
    static constexpr Criterion Spirits[] = {IsLimitBreakable, IsEdit, IsEventBonus, Attribution, WeaponCategory,
        StatusParam, AbilityCategory, SkillAbilityAttribution, StatusAilment, Species, SkillChangeCategory};
    static constexpr Criterion Protections[] = {IsEventBonus, Attribution, WeaponCategory, ProtectionStatusParam};
    static constexpr Criterion Accessories[] = {
        IsEventBonus, StatusParam, AbilityCategory, SkillAbilityAttribution, StatusAilment, Species};
    static constexpr Criterion Stones[] = {Rarity, AbilityCategory};
    const auto from = [](std::span<const Criterion> all, size_t first) { return all.subspan(first); };
    switch (mode)
    {
    case FilterMode::AbilityPanelCharacter: return Characters;
    case FilterMode::Character:
    case FilterMode::EditCharacter: return from(Characters, 1);
    case FilterMode::LimitBreakWeapon: return Weapons;
    case FilterMode::UpgradeWeapon: return from(Weapons, 1);
    case FilterMode::Weapon: return from(Weapons, 2);
    case FilterMode::EditWeapon: return OneKindOfWeapon;
    case FilterMode::LimitBreakSpirit: return Spirits;
    case FilterMode::UpgradeSpirit:
    case FilterMode::EvolutionSpirit: return from(Spirits, 1);
    case FilterMode::Spirit:
    case FilterMode::EditSpirit: return from(Spirits, 2);
    case FilterMode::ProtectionSpirit: return Protections;
    case FilterMode::Accessory: return Accessories;
    case FilterMode::MagicStone: return Stones;
    // These offer nothing, so the span is empty and IsOffered is false for every criterion.
    case FilterMode::None:
    case FilterMode::Max: break;
    }
    return {};
}

// Fills the lists and flags without regard to the mode, apart from the two places that ask for it,
// and strips them at the end. The result is a new object that the caller may change freely.
Ref<FilterParam> GetDefaultParam(
    FilterMode mode, const List<int64_t>& reachedWorldLayers, const MasterdataAccessor& master)
{
    const auto param = MakeRef<FilterParam>();
    // None is put in before the elements are appended, so weapons without an element can be chosen
    // and stand first.
    if (IsFilterModeWeapon(mode))
        param->AttributionList.push_back(MstAttributionEnum::None);
    const auto attributions = master.Get<MstAttributionParamRecord>();
    std::ranges::copy(GetElementList(attributions), std::back_inserter(param->AttributionList));
    param->WeaponCategoryList = GetIdList(master.Get<MstWeaponCategoryRecord>());
    param->RarityList = GetIdList(master.Get<MstWeaponRarityRecord>());
    param->RoleList = GetRoleList();
    param->SkillCategoryList = param->SkillChangeCategoryList = GetIdList(master.Get<MstSkillCategoryRecord>());
    param->AbilityCategoryList = GetIdList(master.Get<MstAbilityCategoryRecord>());
    param->SkillAbilityAttributionList = GetAllList(attributions);
    param->StatusAilmentList = GetStatusAilmentFilterList();
    param->SpeciesList = GetFilterList(master.Get<MstSpeciesRecord>());
    param->WorldLayerList = reachedWorldLayers;
    param->ProtectionStatusParamList = GetProtectionSpiritParamList();
    // Accessories and spirits share this one field but have different statuses to choose from, so
    // the mode must decide before the stripping.
    param->StatusParamList = mode == FilterMode::Accessory ? GetAccessoryParamList() : GetSpiritParamList();
    param->IsLimitBreakable = param->IsEdit = param->IsEventBonus = true;
    // None offers no criteria, so stripping for it would empty the whole filter instead of leaving
    // everything in.
    if (mode != FilterMode::None)
        ClearIgnoreParam(param, mode);
    return param;
}

// A missing parameter gives the same empty list as a criterion without values; the caller can't
// tell them apart.
List<int64_t> GetValues(const FilterParam* param, Criterion criterion)
{
    List<int64_t> values;
    if (param)
        ForEachCriterion(
            [&](Criterion type, const auto& own)
            {
                if (type != criterion)
                    return;
                // The bool serves as the new size: true gives one element with the value 1, false
                // gives none.
                if constexpr (IsFlag<decltype(own)>)
                    values.resize(own, 1);
                else
                    std::ranges::transform(
                        own, std::back_inserter(values), [](const auto& value) { return int64_t(value); });
            },
            *param);
    return values;
}

// The parameter must exist here, as it is dereferenced without a test. The values must not be the
// very list being set, because that one is cleared before they are read.
void SetValues(FilterParam* param, Criterion criterion, const List<int64_t>& values)
{
    ForEachCriterion(
        [&](Criterion type, auto& own)
        {
            if (type != criterion)
                return;
            // Whether there is a value decides, not which: a list holding a single 0 sets the
            // flag, too.
            if constexpr (IsFlag<decltype(own)>)
                own = !values.empty();
            else
            {
                own.clear();
                // The numbers are converted back to the list's own element type, the reverse of
                // the conversion in GetValues.
                for (const int64_t value : values)
                    own.push_back(typename std::remove_cvref_t<decltype(own)>::value_type(value));
            }
        },
        *param);
}

// Lists are replaced, not joined: {1, 2} updated with {3} becomes {3}, and with an empty list it
// stays {1, 2}. Flags are joined by "or", so this can set one but not take it back.
void UpdateFilterParam(FilterParam* param, const FilterParam* other)
{
    if (!param || !other)
        return;
    ForEachCriterion(
        [](Criterion, auto& own, const auto& others)
        {
            if constexpr (IsFlag<decltype(own)>)
                own = own || others;
            else if (!others.empty())
                own = others;
        },
        *param, *other);
}

// Works in place and asks IsOffered once per criterion. For None or Max it clears all of them.
void ClearIgnoreParam(FilterParam* param, FilterMode mode)
{
    if (param)
        ForEachCriterion(
            [mode](Criterion criterion, auto& own)
            {
                if (IsOffered(mode, criterion))
                    return;
                if constexpr (IsFlag<decltype(own)>)
                    own = false;
                else
                    own.clear();
            },
            *param);
}

bool IsChange(const FilterParam* param, const FilterParam* other)
{
    // Stands in for a missing parameter, so that null and a filter without any values compare as
    // equal.
    static const FilterParam Empty;
    bool isChanged = false;
    ForEachCriterion(
        [&isChanged](Criterion, const auto& own, const auto& others)
        {
            // With equal sizes, one direction of the search is enough as long as neither list
            // repeats a value: {1, 2} against {2, 1} is no change, {1, 2} against {1, 3} is one
            // because 3 isn't found.
            if constexpr (IsFlag<decltype(own)>)
                isChanged |= own != others;
            else
                isChanged |= own.size() != others.size()
                    || !std::ranges::all_of(
                        others, [&own](const auto& value) { return std::ranges::find(own, value) != own.end(); });
        },
        param ? *param : Empty, other ? *other : Empty);
    return isChanged;
}

} // namespace App
