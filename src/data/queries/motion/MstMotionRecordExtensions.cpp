/*
 * Resolves motion keys into motion rows, and node ids or types into node names. A key holds a
 * separate id for each motion table, and many rows of a table can share that id, so a lookup
 * returns either the whole group or the part narrowed by main type or category. Enemy and player
 * motions have tables of their own but share the two templates that do the narrowing. The rest
 * reads a hit count for a body and builds the state name of an extra motion.
 */
#include "data/queries/motion/MstMotionRecordExtensions.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/QueryContext.hpp"

namespace App
{

namespace
{

// Id names the key's group rather than a single row, so the type is needed to pick one motion.
// Null when the group has none of that type.
template <class T>
Ref<const T> MainOf(const MasterTable<T>& table, int64_t keyId, MstMotionMainTypeEnum type)
{
    return table.Find([&](const T& motion) { return motion.Id == keyId && motion.MainType == type; });
}

template <class T>
List<Ref<const T>> OfCategory(const MasterTable<T>& table, int64_t keyId, int64_t categoryId)
{
    // Turns an empty result into an absent list, so callers must test for the list itself before
    // walking it.
    return AbsentIfEmpty(
        table.FindAll([&](const T& motion) { return motion.Id == keyId && motion.CategoryId == categoryId; }));
}

} // namespace

std::string GetNodeName(const MasterTable<MstModelNodeCharaRecord>& table, int64_t nodeId)
{
    return FieldOf(table.Get(nodeId), &MstModelNodeCharaRecord::NodeName);
}

// Searches by the type column instead of the row id, for callers that know a node's role but not
// its id.
std::string GetNodeName(const MasterTable<MstModelNodeCharaRecord>& table, MstModelNodeCharaTypeEnum type)
{
    return FieldOf(FindBy(table, &MstModelNodeCharaRecord::NodeCharaType, type), &MstModelNodeCharaRecord::NodeName);
}

std::string GetNodeName(const MasterTable<MstModelNodeWeaponRecord>& table, int64_t nodeId)
{
    return FieldOf(table.Get(nodeId), &MstModelNodeWeaponRecord::NodeName);
}

// A shorthand for the lookup by type; the name comes from the table, so renaming the node needs no
// change here.
std::string GetHeadEffectNodeName(const MasterTable<MstModelNodeCharaRecord>& table)
{
    return GetNodeName(table, MstModelNodeCharaTypeEnum::HeadEffect);
}

std::string GetBodyEffectNodeName(const MasterTable<MstModelNodeCharaRecord>& table)
{
    return GetNodeName(table, MstModelNodeCharaTypeEnum::BodyEffect);
}

Ref<const MstMotionEnemyMainRecord> GetMotionEnemyMainRecord(
    const MstMotionEnemyKeyRecord& key, MstMotionMainTypeEnum type, const MasterdataAccessor& master)
{
    // The key's MainKeyId is matched, not the id of the key itself.
    return MainOf(master.Get<MstMotionEnemyMainRecord>(), key.MainKeyId, type);
}

List<Ref<const MstMotionEnemyMainRecord>> GetMotionEnemyMainRecords(
    const MstMotionEnemyKeyRecord& key, const MasterdataAccessor& master)
{
    return FindAllBy(master.Get<MstMotionEnemyMainRecord>(), &MstMotionEnemyMainRecord::Id, key.MainKeyId);
}

List<Ref<const MstMotionEnemyExtraRecord>> GetMotionEnemyExtraRecords(
    const MstMotionEnemyKeyRecord& key, const MasterdataAccessor& master)
{
    // Extra motions hang on ExtraKeyId, which is separate from MainKeyId, so keys can share one
    // group and differ in the other.
    return FindAllBy(master.Get<MstMotionEnemyExtraRecord>(), &MstMotionEnemyExtraRecord::Id, key.ExtraKeyId);
}

List<Ref<const MstMotionEnemyExtraRecord>> GetMotionEnemyExtraRecords(
    const MstMotionEnemyKeyRecord& key, const MstMotionExtraCategoryRecord& category, const MasterdataAccessor& master)
{
    return OfCategory(master.Get<MstMotionEnemyExtraRecord>(), key.ExtraKeyId, category.Id);
}

// Same search as for enemies, but the player's key names its field MainId.
Ref<const MstMotionPlayerMainRecord> GetMotionPlayerMainRecord(
    const MstMotionPlayerKeyRecord& key, MstMotionMainTypeEnum type, const MasterdataAccessor& master)
{
    return MainOf(master.Get<MstMotionPlayerMainRecord>(), key.MainId, type);
}

List<Ref<const MstMotionPlayerMainRecord>> GetMotionPlayerMainRecords(
    const MstMotionPlayerKeyRecord& key, const MasterdataAccessor& master)
{
    return FindAllBy(master.Get<MstMotionPlayerMainRecord>(), &MstMotionPlayerMainRecord::Id, key.MainId);
}

// Style, act and extra motions each go by their own id in the key; mixing these up would still
// compile, since they are all plain ids.
List<Ref<const MstMotionPlayerStyleRecord>> GetMotionPlayerStyleRecords(
    const MstMotionPlayerKeyRecord& key, const MasterdataAccessor& master)
{
    return FindAllBy(master.Get<MstMotionPlayerStyleRecord>(), &MstMotionPlayerStyleRecord::Id, key.StyleId);
}

List<Ref<const MstMotionPlayerActRecord>> GetMotionPlayerActRecords(
    const MstMotionPlayerKeyRecord& key, const MasterdataAccessor& master)
{
    return FindAllBy(master.Get<MstMotionPlayerActRecord>(), &MstMotionPlayerActRecord::Id, key.ActId);
}

List<Ref<const MstMotionPlayerExtraRecord>> GetMotionPlayerExtraRecords(
    const MstMotionPlayerKeyRecord& key, const MasterdataAccessor& master)
{
    return FindAllBy(master.Get<MstMotionPlayerExtraRecord>(), &MstMotionPlayerExtraRecord::Id, key.ExtraId);
}

// Both the key's group and the category must match, so motions of the same category under another
// key stay out.
List<Ref<const MstMotionPlayerExtraRecord>> GetMotionPlayerExtraRecords(
    const MstMotionPlayerKeyRecord& key, const MstMotionExtraCategoryRecord& category, const MasterdataAccessor& master)
{
    return OfCategory(master.Get<MstMotionPlayerExtraRecord>(), key.ExtraId, category.Id);
}

int32_t GetHitCount(const MstMotionPlayerExtraRecord& motion, MstBodyEnum body)
{
    switch (body)
    {
    case MstBodyEnum::HumanMale01: return int32_t(motion.Male01HitCount);
    case MstBodyEnum::HumanFemale01: return int32_t(motion.Female01HitCount);
    case MstBodyEnum::HumanKid01: return int32_t(motion.Kid01HitCount);
    // A body without a column of its own counts as having no hits. A new body needs a case here
    // and in GetPath.
    default: return 0;
    }
}

// The underscore keeps the numbers apart: category 1 with index 12 gives "Extra1_12", category 11
// with index 2 gives "Extra11_2".
std::string GetStateName(const MstMotionExtraCategoryRecord& category, int32_t index)
{
    return "Extra" + std::to_string(category.Id) + "_" + std::to_string(index);
}

} // namespace App
