#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <type_traits>

namespace Shared
{

struct EnumMember
{
    std::string_view Name;
    int64_t Value;
};

// The members of an enumeration in the order of their declaration. Those of the schema have it by themselves; for
// another one write, where the enumeration stands:
//   ENUM_MEMBERS(ActorGroup, {"System", 0}, {"Player", 1})
template <class E>
struct MembersOf;

#define ENUM_MEMBERS(E, ...) \
    template <> \
    struct Shared::MembersOf<E> \
    { \
        static constexpr Shared::EnumMember List[] = {__VA_ARGS__}; \
        static constexpr std::span<const Shared::EnumMember> All = List; \
    }

std::string_view NameOf(std::span<const EnumMember> members, int64_t value);
std::optional<int64_t> ValueOf(std::span<const EnumMember> members, std::string_view name);

// The member's name; empty for a number without one: any number may arrive.
template <class E>
    requires std::is_enum_v<E>
std::string_view NameOf(E value)
{
    return NameOf(MembersOf<E>::All, int64_t(value));
}

template <class E>
    requires std::is_enum_v<E>
std::optional<E> Parse(std::string_view name)
{
    const std::optional<int64_t> value = ValueOf(MembersOf<E>::All, name);
    return value ? std::optional(E(*value)) : std::nullopt;
}

// Every member, in the order of declaration: for (const EnumMember& member : ValuesOf<MstItemTypeEnum>()) …
template <class E>
std::span<const EnumMember> ValuesOf()
{
    return MembersOf<E>::All;
}

} // namespace Shared
