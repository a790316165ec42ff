// Elements and kinds of blow, alone and in sets. Each element is weak to one other and resists the one that is weak to
// it.
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/battle_names.hpp"

#include <string>
#include <utility>

namespace App
{

bool IsElementalAttribution(MstAttributionEnum attribution);
bool IsPhysicsAttribution(MstAttributionEnum attribution);
MstAttributionEnum GetWeakAttribution(MstAttributionEnum attribution); // None for what is no element
MstAttributionEnum GetResistAttribution(MstAttributionEnum attribution);
// What a blow of an element does more, or less, to whoever is of this one; per ten thousand. Who is of no element takes
// None for a weakness.
int64_t GetResistMagicRate(MstAttributionEnum self, MstAttributionEnum blow,
    const MasterdataAccessor& master = MasterdataAccessor::Instance());

std::string GetName(MstAttributionEnum attribution, const MasterdataAccessor& master = MasterdataAccessor::Instance());
std::string GetDisplayName(
    MstAttributionEnum attribution, const MasterdataAccessor& master = MasterdataAccessor::Instance());
List<MstAttributionEnum> GetAllList(const MasterTable<MstAttributionParamRecord>& table);
List<MstAttributionEnum> GetElementList(const MasterTable<MstAttributionParamRecord>& table);
List<MstAttributionEnum> GetPhysicList(const MasterTable<MstAttributionParamRecord>& table);

// ---- sets of attributions; absent for a set that is empty

List<MstAttributionEnum> GetAttributions(const MstAttributionSetKeyRecord* key, const MasterdataAccessor& master);
bool IsContain(const MstAttributionSetKeyRecord* key, const MasterdataAccessor& master, MstAttributionEnum attribution);
bool IsContain(const MstAttributionSetKeyRecord* key, const MasterdataAccessor& master,
    const List<MstAttributionEnum>& attributions); // any of them
std::string GetDisplayName(const MstAttributionSetKeyRecord* key, const MasterdataAccessor& master);
// What a battle recommends: the last element and the last kind of blow among the first two of its set.
std::pair<MstAttributionEnum, MstAttributionEnum> GetRecommendAttributions(
    int64_t attributionSetKeyId, const MasterdataAccessor& master);

// ---- the elements of styles and enemies

List<Ref<const MstMagicAttributionRecord>> GetMagicAttributionRecords(
    const MstMagicAttributionSetKeyRecord* key, const MasterdataAccessor& master); // none for what is missing
bool IsContain(const MstMagicAttributionSetKeyRecord* key, const MstMagicAttributionRecord* attribution,
    const MasterdataAccessor& master);
MstAttributionEnum GetWeakAttribution(const MstMagicAttributionRecord* attribution);
MstAttributionEnum GetResistAttribution(const MstMagicAttributionRecord* attribution);
int64_t GetResistMagicRate(
    const MstMagicAttributionRecord* self, MstAttributionEnum blow, const MasterdataAccessor& master);

} // namespace App
