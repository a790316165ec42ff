#pragma once
#include <algorithm>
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

// "… Values = <App::Side::Left, App::Side::Right, (App::Side)2>]": those without a name are no members.
template <class E, E... Values>
constexpr std::string_view ListConstants()
{
    const std::string_view text = __PRETTY_FUNCTION__;
    return text.substr(0, text.size() - 2);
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
        const std::string_view text = ListConstants<E, E(Value)...>();
        const char* end = text.data() + text.size(); // read from there, one character after the other: it builds faster
        for (int value = sizeof...(Value); value-- > 0;)
        {
            const char* start = end;
            while (start[-1] != ':' && start[-1] != ')')
                --start;
            if (start[-1] == ':')
                named.first[named.second++] = {{start, size_t(end - start)}, value};
            for (end = start; value && (end[0] != ',' || end[1] != ' ');)
                --end;
        }
        std::reverse(named.first.begin(), named.first.begin() + named.second);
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
