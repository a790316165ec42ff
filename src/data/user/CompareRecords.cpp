/*
 * Compares two records of one type key by key, reading the fields through the type's description;
 * the first difference decides.
 */
#include "data/user/CompareRecords.hpp"

namespace Shared
{

namespace
{

int64_t Number(const FieldInfo& key, const void* record)
{
    const void* value = key.In(record);
    switch (key.Type->Kind)
    {
    case TypeKind::Int32: return *static_cast<const int32_t*>(value);
    case TypeKind::Int64: return *static_cast<const int64_t*>(value);
    case TypeKind::Bool: return *static_cast<const bool*>(value);
    case TypeKind::Time: return static_cast<const Time*>(value)->Ticks; // the clock's reading
    default: throw std::logic_error("no key: " + std::string(key.Name));
    }
}

} // namespace

int CompareRecords(const RecordInfo& info, const void* held, const void* other)
{
    size_t count = info.Keys.size();
    // Only the held record is asked, so swapping the two can change how many keys count.
    if (info.LastKeyIf && !Number(*info.LastKeyIf, held))
        --count;
    for (const FieldInfo& key : info.Keys.first(count))
        if (const int64_t a = Number(key, held), b = Number(key, other); a != b)
            return a < b ? -1 : 1;
    return 0;
}

} // namespace Shared
