#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <type_traits>
#include <utility>

namespace Shared
{

struct EnumMember
{
    std::string_view Name;
    int64_t Value = 0;
};

// "… [Value = App::Side::Left]", or "[Value = (App::Side)7]" where the enumeration has no such value.
template <auto Value>
constexpr std::string_view NameOfConstant()
{
    std::string_view text = __PRETTY_FUNCTION__;
    text = text.substr(text.rfind(" = ") + 3);
    const size_t colons = text.rfind("::");
    if (colons == std::string_view::npos || text.find(')', colons) != std::string_view::npos)
        return {};
    return text.substr(colons + 2, text.size() - colons - 3);
}

// The members of an enumeration in the order of their declaration. Those of the schema have it by themselves, and so
// has any other `enum class`, for its values from 0 to 63. Where that does not do, write at the top level:
//   ENUM_MEMBERS(App::ActorGroup, {"System", -1}, {"Player", 1000})
template <class E>
struct MembersOf
{
    static constexpr auto Named = []<int... Value>(std::integer_sequence<int, Value...>)
    {
        std::pair<std::array<EnumMember, sizeof...(Value)>, size_t> named;
        for (const EnumMember& member : {EnumMember{NameOfConstant<E(Value)>(), Value}...})
            if (!member.Name.empty())
                named.first[named.second++] = member;
        return named;
    }(std::make_integer_sequence<int, 64>());
    static constexpr std::span<const EnumMember> All{Named.first.data(), Named.second};
};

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
