/*
 * Fills a record of any type with random values by walking its type information. FillRandomly goes
 * through the fields of a record and its bases, Fill writes one value by its kind, and the two
 * call each other for nested records. The depth that they pass along ends the nesting, and the
 * generator comes from the caller, so the same seed gives the same contents.
 */
#include "tests/records/RandomRecord.hpp"

using namespace Shared;

namespace
{

template <class T>
T& As(void* value)
{
    return *static_cast<T*>(value);
}

void Fill(const TypeInfo& type, void* value, std::mt19937_64& random, int depth)
{
    // The shift by 0 to 63 bits gives small numbers as good a chance as large ones, so encodings
    // of different lengths come up.
    const auto number = int64_t(random() >> random() % 64) * (random() % 2 ? 1 : -1);
    // About a quarter of the optional contents stay absent, and all of them from depth 4 on;
    // without that limit a record that refers to its own type might not end.
    const bool isGiven = random() % 4 && depth < 4;
    switch (type.Kind)
    {
    case TypeKind::Int32:
    case TypeKind::UInt32: As<int32_t>(value) = int32_t(number); return;
    case TypeKind::Int64:
    case TypeKind::UInt64: As<int64_t>(value) = number; return;
    case TypeKind::Bool: As<bool>(value) = number & 1; return;
    case TypeKind::Float32: As<float>(value) = float(number) / 100; return;
    case TypeKind::Float64: As<double>(value) = double(number) / 100; return;
    case TypeKind::Text:
        if (isGiven)
            As<Text>(value) = Text(std::string(random() % 40, 'x') + (random() % 2 ? "\"\\\n潮" : ""));
        return;
    case TypeKind::Bytes:
        if (isGiven)
            As<Bytes>(value) = Bytes(std::string(random() % 40, char(random())));
        return;
    case TypeKind::Time:
        As<Time>(value) = {int64_t(random() % 315'537'897'600) * TicksPerSecond, int16_t(random() % 1681 - 840)};
        return;
    case TypeKind::Span: As<Span>(value).Ticks = number; return;
    case TypeKind::Value: return FillRandomly(*type.Record, value, random, depth + 1);
    case TypeKind::Ref:
        if (isGiven)
            FillRandomly(*type.Record, type.Add(value, nullptr), random, depth + 1);
        else
            type.Reset(value);
        return;
    case TypeKind::Optional:
        if (isGiven)
            Fill(*type.Element, type.Add(value, nullptr), random, depth);
        return;
    case TypeKind::List:
        // Clear leaves a list that is present but empty, Reset one that is absent. Up to three
        // elements follow if it is given.
        isGiven ? type.Clear(value) : type.Reset(value);
        for (size_t i = isGiven ? random() % 4 : 0; i; --i)
            Fill(*type.Element, type.Add(value, nullptr), random, depth + 1);
        return;
    case TypeKind::Map:
        isGiven ? type.Clear(value) : type.Reset(value);
        for (size_t i = isGiven ? random() % 4 : 0; i; --i)
        {
            // The key must be filled before Add, which files the element under it.
            const auto key = type.NewKey();
            Fill(*type.Key, key.get(), random, depth);
            Fill(*type.Element, type.Add(value, key.get()), random, depth + 1);
        }
        return;
    }
}

} // namespace

void FillRandomly(const RecordInfo& info, void* record, std::mt19937_64& random, int depth)
{
    for (const RecordInfo* part = &info; part; part = part->Base)
        for (const FieldInfo& field : part->Fields)
            Fill(*field.Type, field.In(record), random, depth);
}
