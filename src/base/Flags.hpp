#pragma once
#include <cstdint>
#include <type_traits>

namespace Shared
{

// For an enumeration whose values are sets of flags.
template <class E>
    requires std::is_enum_v<E>
constexpr bool HasFlag(E set, E flag)
{
    return (int64_t(set) & int64_t(flag)) != 0;
}

} // namespace Shared
