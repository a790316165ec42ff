#include "base/Codec.hpp"
#include "benchmark/Benchmark.hpp"
#include "data/master/MasterRows.hpp"
#include "records/master/enemy.hpp"
#include "records/Tables.hpp"
#include "tests/records/RandomRecord.hpp"

#include <optional>

#if __has_include(<msgpack.hpp>)
#include <msgpack.hpp>
#endif

using namespace Shared;

namespace
{

#if __has_include(<msgpack.hpp>)
#define NUMBERS \
    id, species_id, magic_attribution_id, lv_param_id, motion_key_id, action_rule_set_id, skill_set_id, \
        ability_set_id, drop_item_category_id, drop_exp_category_id, drop_gold_category_id, resist_physics_param_id, \
        resist_ailment_param_id, resist_debuff_param_id, size_type, battle_vfx_size, atk, def, max_hit_point, agility, \
        accuracy, evasion, critical, critical_damage, move, break_point, guard, guard_effect
#define TEXTS name, display_name, face_icon_path, knee_up_icon_path, battle_prefab_path, dungeon_prefab_path

// A row as the usual library reads it.
struct UsualRow
{
    int64_t NUMBERS;
    std::optional<std::string> TEXTS;
    MSGPACK_DEFINE_MAP(NUMBERS, TEXTS)
};
#endif

std::string PackedRows(const RecordInfo& record, size_t count)
{
    std::mt19937_64 random(1);
    List<Ref<MstEnemyRecord>> rows;
    for (size_t i = 0; i < count; ++i)
    {
        const auto row = MakeRef<MstEnemyRecord>();
        FillRandomly(record, const_cast<MstEnemyRecord*>(row.get()), random);
        rows.push_back(row);
    }
    return Pack(rows);
}

} // namespace

void Benchmark::MeasureData()
{
    const RecordInfo& record = RecordOf<MstEnemyRecord>::Info;
    const std::string bytes = PackedRows(record, 50000);
    size_t count = 0;
    const double own = Seconds([&] { UnpackRows(record, bytes, count); });
#if __has_include(<msgpack.hpp>)
    const double other = Seconds([&] { msgpack::unpack(bytes.data(), bytes.size())->as<std::vector<UsualRow>>(); });
    Report("50,000 records decoded, against the usual library", own / other, 1 / 3.0);
#endif
    const auto rows = MasterRows::Unpack(record, Compress(bytes), "1");
    int64_t found = 0;
    const double lookups = Seconds(
        [&]
        {
            for (size_t i = 0; i < rows->Count(); ++i)
                found += int64_t(rows->Range(rows->IdAt(i)).first);
        });
    Report("50,000 rows found by id, against reading them", lookups / own, 0.5);
}
