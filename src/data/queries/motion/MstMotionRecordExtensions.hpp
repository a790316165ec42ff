// Motions of characters and enemies, and the nodes of their models.
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/common.hpp"
#include "records/master/model.hpp"
#include "records/master/player_style.hpp"

#include <string>

namespace App
{

// ---- nodes; empty for none

std::string GetNodeName(const MasterTable<MstModelNodeCharaRecord>& table, int64_t nodeId);
// If several nodes have the type, one name is returned.
std::string GetNodeName(const MasterTable<MstModelNodeCharaRecord>& table, MstModelNodeCharaTypeEnum type);
// The type of the table chooses between character and weapon nodes, so an id must come from the
// same table as the one passed.
std::string GetNodeName(const MasterTable<MstModelNodeWeaponRecord>& table, int64_t nodeId);
std::string GetHeadEffectNodeName(const MasterTable<MstModelNodeCharaRecord>& table);
std::string GetBodyEffectNodeName(const MasterTable<MstModelNodeCharaRecord>& table);

// ---- motions of a key. With a category the list is absent when there are none.

Ref<const MstMotionEnemyMainRecord> GetMotionEnemyMainRecord(
    const MstMotionEnemyKeyRecord& key, MstMotionMainTypeEnum type, const MasterdataAccessor& master);
// Holds the motions of all main types; use the lookup above for a single type.
List<Ref<const MstMotionEnemyMainRecord>> GetMotionEnemyMainRecords(
    const MstMotionEnemyKeyRecord& key, const MasterdataAccessor& master);
List<Ref<const MstMotionEnemyExtraRecord>> GetMotionEnemyExtraRecords(
    const MstMotionEnemyKeyRecord& key, const MasterdataAccessor& master);
// Narrows the list above to one category. Unlike that list it can be absent, so test it before
// looping.
List<Ref<const MstMotionEnemyExtraRecord>> GetMotionEnemyExtraRecords(
    const MstMotionEnemyKeyRecord& key, const MstMotionExtraCategoryRecord& category, const MasterdataAccessor& master);

// Null when the key has no motion of this type.
Ref<const MstMotionPlayerMainRecord> GetMotionPlayerMainRecord(
    const MstMotionPlayerKeyRecord& key, MstMotionMainTypeEnum type, const MasterdataAccessor& master);
List<Ref<const MstMotionPlayerMainRecord>> GetMotionPlayerMainRecords(
    const MstMotionPlayerKeyRecord& key, const MasterdataAccessor& master);
List<Ref<const MstMotionPlayerStyleRecord>> GetMotionPlayerStyleRecords(
    const MstMotionPlayerKeyRecord& key, const MasterdataAccessor& master);
List<Ref<const MstMotionPlayerActRecord>> GetMotionPlayerActRecords(
    const MstMotionPlayerKeyRecord& key, const MasterdataAccessor& master);
List<Ref<const MstMotionPlayerExtraRecord>> GetMotionPlayerExtraRecords(
    const MstMotionPlayerKeyRecord& key, const MasterdataAccessor& master);
// Absent under the same rule as for enemies.
List<Ref<const MstMotionPlayerExtraRecord>> GetMotionPlayerExtraRecords(const MstMotionPlayerKeyRecord& key,
    const MstMotionExtraCategoryRecord& category, const MasterdataAccessor& master);

// ---- one motion, for a body

template <class Motion>
    requires requires(Motion motion) { motion.Kid01Path; }
// Open only to motion types with a Kid01Path. The constraint names just that field, so a type that
// has it but lacks the male or female path is accepted and then fails to compile inside the body.
// A body not listed gives an empty path.
std::string GetPath(const Motion& motion, MstBodyEnum body)
{
    switch (body)
    {
    case MstBodyEnum::HumanMale01: return motion.Male01Path;
    case MstBodyEnum::HumanFemale01: return motion.Female01Path;
    case MstBodyEnum::HumanKid01: return motion.Kid01Path;
    default: return "";
    }
}
// 0 for a body that is not listed, matching the empty path from GetPath.
int32_t GetHitCount(const MstMotionPlayerExtraRecord& motion, MstBodyEnum body);
// Common motions have one count for all bodies, so no body is asked for.
inline int32_t GetHitCount(const MstMotionPlayerCommonRecord& motion) { return int32_t(motion.HitCount); }
// Category id first, then the index, both in plain decimal without padding. The index is not
// checked against the motions that exist.
std::string GetStateName(const MstMotionExtraCategoryRecord& category, int32_t index); // "Extra5_2"

} // namespace App
