#pragma once
#include "base/Ref.hpp"
#include "base/Text.hpp"

#include <algorithm>

namespace Shared
{

// By one of their fields, from the least on; equal ones keep their order: Sorted(rows, &MstEnemySetRecord::SubId)
template <class T, class Value>
List<Ref<const T>> Sorted(List<Ref<const T>> rows, Value T::* field)
{
    std::stable_sort(
        rows.begin(), rows.end(), [field](const auto& a, const auto& b) { return a.get()->*field < b.get()->*field; });
    return rows;
}

} // namespace Shared
