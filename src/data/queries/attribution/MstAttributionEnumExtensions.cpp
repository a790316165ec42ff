/*
 * Answers which attribution is weak to which, what an attribution or a set of them is called, and
 * what a set holds. The enum functions are the base: the overloads for a single record read its
 * attribution and pass it on. A set is stored as rows under a key, so GetAttributions and
 * GetMagicAttributionRecords gather those rows first, and the checks and names for sets work on
 * the gathered list. Nothing is kept between calls; all data comes from the table or master data
 * passed in.
 */
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"

#include <algorithm>

namespace App
{

namespace
{

using enum MstAttributionEnum;

Ref<const MstAttributionParamRecord> ParamOf(MstAttributionEnum attribution, const MasterdataAccessor& master)
{
    return FindBy(master.Get<MstAttributionParamRecord>(), &MstAttributionParamRecord::Attribution, attribution);
}

// "火属性", but "Fire": names in Latin letters need no word behind them.
std::string AsElement(const std::string& name)
{
    // In UTF-8 every byte of a character outside ASCII is 0x80 or above, so the last byte tells:
    // "火" ends in 0xAB and gets the word, "Fire" ends in 0x65 and doesn't. The test for an empty
    // name comes first because back() needs at least one character.
    const bool isLatin = name.empty() || uint8_t(name.back()) < 0x80;
    return isLatin ? name : name + "属性";
}

template <class F>
List<MstAttributionEnum> ListOf(const MasterTable<MstAttributionParamRecord>& table, F&& isWanted)
{
    // Starting from Empty() and not from a default List, as GetAttributions does, gives an empty
    // list rather than an absent one when no row fits.
    auto attributions = List<MstAttributionEnum>::Empty();
    for (const auto& row : table)
        if (row.Id >= 1 && isWanted(row.Attribution))
            attributions.push_back(row.Attribution);
    return attributions;
}

} // namespace

// Compares by position in the enum, so the elements must stay one unbroken run from Fire to Wind;
// a value put between them would count as an element. The same holds for Slash to Magic below.
bool IsElementalAttribution(MstAttributionEnum attribution) { return Fire <= attribution && attribution <= Wind; }

bool IsPhysicsAttribution(MstAttributionEnum attribution) { return Slash <= attribution && attribution <= Magic; }

// The elements form a ring, Fire, Water, Earth, Wind and back to Fire, each weak to the next.
// GetResistAttribution walks the same ring backwards, so a change to one switch needs the matching
// change in the other.
MstAttributionEnum GetWeakAttribution(MstAttributionEnum attribution)
{
    switch (attribution)
    {
    case Fire: return Water;
    case Water: return Earth;
    case Earth: return Wind;
    case Wind: return Fire;
    default: return None;
    }
}

MstAttributionEnum GetResistAttribution(MstAttributionEnum attribution)
{
    switch (attribution)
    {
    case Fire: return Wind;
    case Water: return Fire;
    case Earth: return Water;
    case Wind: return Earth;
    default: return None;
    }
}

int64_t GetResistMagicRate(MstAttributionEnum self, MstAttributionEnum blow, const MasterdataAccessor& master)
{
    // For a self that is no element both lookups give None, so the order of the tests decides: a
    // blow of None gets the rate for a weakness, not the one for a resistance.
    if (blow == GetWeakAttribution(self))
        return GetSystemParam(master, MstBattleSystemTypeEnum::DamageToWeakAttribution);
    if (blow == GetResistAttribution(self))
        return GetSystemParam(master, MstBattleSystemTypeEnum::DamageToResistAttribution);
    return 0;
}

std::string GetName(MstAttributionEnum attribution, const MasterdataAccessor& master)
{
    return FieldOf(ParamOf(attribution, master), &MstAttributionParamRecord::DisplayShortName);
}

std::string GetDisplayName(MstAttributionEnum attribution, const MasterdataAccessor& master)
{
    return FieldOf(ParamOf(attribution, master), &MstAttributionParamRecord::DisplayName);
}

List<MstAttributionEnum> GetAllList(const MasterTable<MstAttributionParamRecord>& table)
{
    return ListOf(table, [](MstAttributionEnum) { return true; });
}

List<MstAttributionEnum> GetElementList(const MasterTable<MstAttributionParamRecord>& table)
{
    return ListOf(table, IsElementalAttribution);
}

List<MstAttributionEnum> GetPhysicList(const MasterTable<MstAttributionParamRecord>& table)
{
    return ListOf(table, IsPhysicsAttribution);
}

List<MstAttributionEnum> GetAttributions(const MstAttributionSetKeyRecord* key, const MasterdataAccessor& master)
{
    List<MstAttributionEnum> attributions;
    // Id 0 counts as no set, just like a null key. Rows are added as Each gives them, repeats
    // included, and GetRecommendAttributions depends on that order.
    if (key && key->Id != 0)
        for (const MstAttributionSetRecord& row : master.Get<MstAttributionSetRecord>().Each(key->Id))
            attributions.push_back(row.Attribution);
    return attributions;
}

bool IsContain(const MstAttributionSetKeyRecord* key, const MasterdataAccessor& master, MstAttributionEnum attribution)
{
    const auto held = GetAttributions(key, master);
    return std::find(held.begin(), held.end(), attribution) != held.end();
}

bool IsContain(const MstAttributionSetKeyRecord* key, const MasterdataAccessor& master,
    const List<MstAttributionEnum>& attributions)
{
    // The set is gathered again for each attribution tried, until one is held. An empty list of
    // attributions gives false.
    return std::any_of(attributions.begin(), attributions.end(),
        [&](MstAttributionEnum attribution) { return IsContain(key, master, attribution); });
}

std::string GetDisplayName(const MstAttributionSetKeyRecord* key, const MasterdataAccessor& master)
{
    if (!key)
        return "";
    if (!key->DisplayName.empty())
        return AsElement(key->DisplayName);
    auto attributions = GetAttributions(key, master);
    if (attributions.empty())
        return "";
    // Sorting by enum value makes the name independent of the order of the rows. The word for an
    // element is added once, behind the joined short names: "火" and then "水" give "火水属性".
    std::stable_sort(attributions.begin(), attributions.end());
    std::string name;
    for (const MstAttributionEnum attribution : attributions)
        name += GetName(attribution, master);
    return AsElement(name);
}

std::pair<MstAttributionEnum, MstAttributionEnum> GetRecommendAttributions(
    int64_t attributionSetKeyId, const MasterdataAccessor& master)
{
    std::pair<MstAttributionEnum, MstAttributionEnum> recommended{};
    const auto attributions =
        GetAttributions(master.Get<MstAttributionSetKeyRecord>().Get(attributionSetKeyId), master);
    // Whatever is no element goes to the second place, and a later entry overwrites an earlier
    // one. Slash, Fire gives Fire and Slash; Fire, Water, Slash gives Water alone, because the
    // third entry is never looked at.
    for (size_t i = 0; i < attributions.size() && i < 2; ++i)
        (IsElementalAttribution(attributions[i]) ? recommended.first : recommended.second) = attributions[i];
    return recommended;
}

List<Ref<const MstMagicAttributionRecord>> GetMagicAttributionRecords(
    const MstMagicAttributionSetKeyRecord* key, const MasterdataAccessor& master)
{
    List<Ref<const MstMagicAttributionRecord>> attributions;
    // What Get returns is added untested, so an entry can be null; IsContain checks each one
    // before reading it.
    if (key)
        for (const auto& row : master.Get<MstMagicAttributionSetRecord>().Each(key->Id))
            attributions.push_back(master.Get<MstMagicAttributionRecord>().Get(row.MagicAttributionId));
    return attributions;
}

bool IsContain(const MstMagicAttributionSetKeyRecord* key, const MstMagicAttributionRecord* attribution,
    const MasterdataAccessor& master)
{
    const auto held = GetMagicAttributionRecords(key, master);
    // Elements are compared, not records, so a different row with the same Attribution counts as
    // held. A null attribution never does.
    return attribution
        && std::any_of(held.begin(), held.end(),
            [&](const auto& one) { return one && one->Attribution == attribution->Attribution; });
}

MstAttributionEnum GetWeakAttribution(const MstMagicAttributionRecord* attribution)
{
    return GetWeakAttribution(FieldOf(attribution, &MstMagicAttributionRecord::Attribution));
}

MstAttributionEnum GetResistAttribution(const MstMagicAttributionRecord* attribution)
{
    return GetResistAttribution(FieldOf(attribution, &MstMagicAttributionRecord::Attribution));
}

int64_t GetResistMagicRate(
    const MstMagicAttributionRecord* self, MstAttributionEnum blow, const MasterdataAccessor& master)
{
    return GetResistMagicRate(FieldOf(self, &MstMagicAttributionRecord::Attribution), blow, master);
}

} // namespace App
