#include "base/Record.hpp"

namespace Shared
{

const FieldInfo* RecordInfo::Find(std::string_view name) const
{
    for (const RecordInfo* record = this; record; record = record->Base)
        for (const FieldInfo& field : record->Fields)
            if (field.Name == name)
                return &field;
    return nullptr;
}

} // namespace Shared
