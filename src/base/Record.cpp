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

namespace
{

void ResetValue(const TypeInfo& type, void* value)
{
    switch (type.Kind)
    {
    case TypeKind::Int32:
    case TypeKind::UInt32:
    case TypeKind::Float32: *static_cast<uint32_t*>(value) = 0; return;
    case TypeKind::Int64:
    case TypeKind::UInt64:
    case TypeKind::Float64:
    case TypeKind::Span: *static_cast<uint64_t*>(value) = 0; return;
    case TypeKind::Bool: *static_cast<bool*>(value) = false; return;
    case TypeKind::Text: *static_cast<Text*>(value) = Text(); return;
    case TypeKind::Bytes: *static_cast<Bytes*>(value) = Bytes(); return;
    case TypeKind::Time: *static_cast<Time*>(value) = Time(); return;
    case TypeKind::Value: return type.Record->Reset(value);
    case TypeKind::Ref:
    case TypeKind::Optional:
    case TypeKind::List:
    case TypeKind::Map: return type.Reset(value);
    }
}

} // namespace

void RecordInfo::Reset(void* record) const
{
    for (const RecordInfo* part = this; part; part = part->Base)
        for (const FieldInfo& field : part->Fields)
            ResetValue(*field.Type, field.In(record));
}

} // namespace Shared
