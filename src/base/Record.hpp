// What the codec knows of a record: one static table of its fields. The tables are generated, see schema/.
#pragma once
#include "base/Enum.hpp"
#include "base/Ref.hpp"
#include "base/Text.hpp"
#include "base/Time.hpp"

#include <cstddef>
#include <memory>
#include <optional>
#include <span>
#include <string_view>

namespace Shared
{

struct RecordInfo;

enum class TypeKind : uint8_t
{
    Int32,
    Int64,
    UInt32,
    UInt64,
    Bool,
    Float32,
    Float64,
    Text,
    Bytes,
    Time,
    Span,
    Value, // a record that stands in its holder
    Ref, // a record of its own, or none
    Optional,
    List,
    Map,
};

// The type of a field. What holds others is worked through functions, so that one codec serves every type.
struct TypeInfo
{
    static constexpr size_t Absent = size_t(-1);
    using Visitor = void (*)(void* context, const void* key, const void* value);

    TypeKind Kind;
    const RecordInfo* Record = nullptr; // of a value or a ref
    const TypeInfo* Element = nullptr; // of an optional, a list or a map
    const TypeInfo* Key = nullptr; // of a map

    size_t (*Count)(const void* holder) = nullptr; // of an optional or a ref: 1 if there
    void* (*Add)(void* holder, const void* key) = nullptr; // a new element, to be filled in
    void (*Reset)(void* holder) = nullptr; // absent
    void (*Clear)(void* holder) = nullptr; // of a list or a map: given, and empty
    void (*ForEach)(const void* holder, void* context, Visitor visit) = nullptr;
    std::shared_ptr<void> (*NewKey)() = nullptr;
    size_t Size = 0; // of an element in memory
};

struct FieldInfo
{
    std::string_view Name, Json;
    size_t Offset;
    const TypeInfo* Type;

    void* In(void* record) const { return static_cast<char*>(record) + Offset; }
    const void* In(const void* record) const { return static_cast<const char*>(record) + Offset; }
};

struct RecordInfo
{
    std::string_view Name;
    std::span<const FieldInfo> Fields; // its own; those of the base come after them on the wire
    const RecordInfo* Base;
    std::shared_ptr<void> (*New)();
    std::span<const FieldInfo> Keys; // by which records of the player are merged and sorted
    const FieldInfo* LastKeyIf; // the last key counts only while this field of the held record is true
    size_t Size;
    bool HasDefaults; // a new record isn't all zero and absent, yet reading begins with that
    std::shared_ptr<void> (*NewRows)(size_t count) = nullptr; // of a design table: that many, side by side
    int Table = -1; // its place in the order of registration

    const FieldInfo* Find(std::string_view name) const; // in the bases too
    void Reset(void* record) const; // every field zero or absent
};

template <class T>
struct RecordOf
{
    static const RecordInfo Info;
};

// TypeOf<T>::Info for everything that a field may be.
template <class T>
struct TypeOf;

template <TypeKind K>
struct PlainType
{
    static constexpr TypeInfo Info{.Kind = K};
};
template <>
struct TypeOf<int32_t> : PlainType<TypeKind::Int32>
{
};
template <>
struct TypeOf<int64_t> : PlainType<TypeKind::Int64>
{
};
template <>
struct TypeOf<uint32_t> : PlainType<TypeKind::UInt32>
{
};
template <>
struct TypeOf<uint64_t> : PlainType<TypeKind::UInt64>
{
};
template <>
struct TypeOf<bool> : PlainType<TypeKind::Bool>
{
};
template <>
struct TypeOf<float> : PlainType<TypeKind::Float32>
{
};
template <>
struct TypeOf<double> : PlainType<TypeKind::Float64>
{
};
template <>
struct TypeOf<Text> : PlainType<TypeKind::Text>
{
};
template <>
struct TypeOf<Bytes> : PlainType<TypeKind::Bytes>
{
};
template <>
struct TypeOf<Time> : PlainType<TypeKind::Time>
{
};
template <>
struct TypeOf<Span> : PlainType<TypeKind::Span>
{
};

template <class T>
    requires std::is_enum_v<T>
struct TypeOf<T> : TypeOf<std::underlying_type_t<T>>
{
};

template <class T>
    requires requires { T::IsRecordValue; }
struct TypeOf<T>
{
    static constexpr TypeInfo Info{.Kind = TypeKind::Value, .Record = &RecordOf<T>::Info};
};

template <class T>
struct TypeOf<Ref<T>>
{
    using Record = std::remove_const_t<T>;
    using Holder = Ref<T>;

    static size_t Count(const void* holder) { return *static_cast<const Holder*>(holder) ? 1 : TypeInfo::Absent; }
    static void* Add(void* holder, const void*)
    {
        std::shared_ptr<void> record = RecordOf<Record>::Info.New();
        void* const raw = record.get();
        *static_cast<Holder*>(holder) = Holder(std::static_pointer_cast<Record>(std::move(record)));
        return raw;
    }
    static void Reset(void* holder) { static_cast<Holder*>(holder)->reset(); }
    static void ForEach(const void* holder, void* context, TypeInfo::Visitor visit)
    {
        visit(context, nullptr, static_cast<const Holder*>(holder)->get());
    }

    static constexpr TypeInfo Info{.Kind = TypeKind::Ref,
        .Record = &RecordOf<Record>::Info,
        .Count = Count,
        .Add = Add,
        .Reset = Reset,
        .ForEach = ForEach};
};

template <class T>
struct TypeOf<std::optional<T>>
{
    using Holder = std::optional<T>;

    static size_t Count(const void* holder) { return *static_cast<const Holder*>(holder) ? 1 : TypeInfo::Absent; }
    static void* Add(void* holder, const void*) { return &static_cast<Holder*>(holder)->emplace(); }
    static void Reset(void* holder) { static_cast<Holder*>(holder)->reset(); }
    static void ForEach(const void* holder, void* context, TypeInfo::Visitor visit)
    {
        visit(context, nullptr, &**static_cast<const Holder*>(holder));
    }

    static constexpr TypeInfo Info{.Kind = TypeKind::Optional,
        .Element = &TypeOf<T>::Info,
        .Count = Count,
        .Add = Add,
        .Reset = Reset,
        .ForEach = ForEach,
        .Size = sizeof(T)};
};

template <class T>
struct TypeOf<List<T>>
{
    using Holder = List<T>;

    static size_t Count(const void* holder)
    {
        const auto& list = *static_cast<const Holder*>(holder);
        return list.IsAbsent() ? TypeInfo::Absent : list.size();
    }
    static void* Add(void* holder, const void*) { return &static_cast<Holder*>(holder)->emplace_back(); }
    static void Reset(void* holder) { *static_cast<Holder*>(holder) = Holder(); }
    static void Clear(void* holder) { *static_cast<Holder*>(holder) = Holder::Empty(); }
    static void ForEach(const void* holder, void* context, TypeInfo::Visitor visit)
    {
        for (const T& element : *static_cast<const Holder*>(holder))
            visit(context, nullptr, &element);
    }

    static constexpr TypeInfo Info{.Kind = TypeKind::List,
        .Element = &TypeOf<T>::Info,
        .Count = Count,
        .Add = Add,
        .Reset = Reset,
        .Clear = Clear,
        .ForEach = ForEach,
        .Size = sizeof(T)};
};

template <class K, class V>
struct TypeOf<Map<K, V>>
{
    using Holder = Map<K, V>;

    static size_t Count(const void* holder)
    {
        const auto& map = *static_cast<const Holder*>(holder);
        return map.IsAbsent() ? TypeInfo::Absent : map.size();
    }
    static void* Add(void* holder, const void* key)
    {
        return &(*static_cast<Holder*>(holder))[*static_cast<const K*>(key)];
    }
    static void Reset(void* holder) { *static_cast<Holder*>(holder) = Holder(); }
    static void Clear(void* holder) { *static_cast<Holder*>(holder) = Holder::Empty(); }
    static void ForEach(const void* holder, void* context, TypeInfo::Visitor visit)
    {
        for (const auto& [key, value] : *static_cast<const Holder*>(holder))
            visit(context, &key, &value);
    }
    static std::shared_ptr<void> NewKey() { return std::make_shared<K>(); }

    static constexpr TypeInfo Info{.Kind = TypeKind::Map,
        .Element = &TypeOf<V>::Info,
        .Key = &TypeOf<K>::Info,
        .Count = Count,
        .Add = Add,
        .Reset = Reset,
        .Clear = Clear,
        .ForEach = ForEach,
        .NewKey = NewKey,
        .Size = sizeof(std::pair<const K, V>)};
};

} // namespace Shared
