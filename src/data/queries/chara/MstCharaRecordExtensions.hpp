/*
 * Declares lookups that turn master records into answers for display and filtering: names and
 * image paths of characters, resistance rates, labels and lists of status types, and the filter
 * choices for species. Functions that take a MasterTable work from that one table, while those
 * that take a MasterdataAccessor can reach several. Overloads share names such as GetDisplayName
 * and GetRateValue, so the argument types decide which question is answered.
 */
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/battle_names.hpp"
#include "records/master/chara_names.hpp"
#include "records/master/item_names.hpp"
#include "records/master/map_names.hpp"

namespace App
{

bool IsHero(const MstCharaRecord* chara);
// A call with the record alone lands here, because the context has a default; the overload below
// needs the hero's name as an argument.
std::string GetDisplayName(const MstCharaRecord* chara, const QueryContext& context = {}); // the hero's is the player's
std::string GetDisplayName(const MstCharaRecord* chara, std::string_view heroName);
std::string GetSortName(const MstCharaRecord* chara);
std::string GetDefaultHeroName(const MasterTable<MstCharaRecord>& table);
int64_t GetHeroCharaId(const MasterTable<MstCharaRecord>& table);
List<Ref<const MstCharaRecord>> GetMemberList(const MasterTable<MstCharaRecord>& table); // heroes and buddies

std::string GetDefaultFullImagePath(const MasterdataAccessor& master, int64_t charaId);
int64_t GetDefaultFaceId(const MasterdataAccessor& master, int64_t charaId);

// The first layer in whose destiny the character has a part.
Ref<const MstWorldLayerRecord> GetKeyCharacterWorldLayer(const MstCharaRecord* chara, const MasterdataAccessor& master);

// ---- resistances, per ten thousand

int64_t GetRateValue(const MstCharaResistAilmentParamRecord* resist, MstStatusAilmentEnum ailment);
// Reads the same kind of record as the overload for ailments, so the enum type alone tells the two
// apart. A rate of 2500 means 25%.
int64_t GetRateValue(const MstCharaResistAilmentParamRecord* resist, MstProcTypeEnum procType);
int64_t GetRateValue(const MstCharaResistDebuffParamRecord* resist, MstCharaStatusTypeEnum statusType);
int64_t GetRateValue(const MstCharaResistPhysicsParamRecord* resist, MstAttributionEnum attribution);

// ---- kinds of status

std::string GetDisplayName(
    MstCharaStatusTypeEnum statusType, const MasterdataAccessor& master = MasterdataAccessor::Instance());
std::string GetEffectParamText(MstCharaStatusTypeEnum statusType, int64_t value); // "+15%"
List<MstCharaStatusTypeEnum> GetSpiritParamList();
List<MstCharaStatusTypeEnum> GetProtectionSpiritParamList();
List<MstCharaStatusTypeEnum> GetAccessoryParamList();

bool IsDispFilter(const MstSpeciesRecord& species); // whether players can sort by it
List<int64_t> GetFilterList(const MasterTable<MstSpeciesRecord>& table);
int64_t GetDefaultTitleId(const MasterTable<MstTitleRecord>& table);

} // namespace App
