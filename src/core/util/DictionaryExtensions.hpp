#pragma once
#include "core/App.hpp"

namespace App
{

template <class Map, class Key, class Value>
bool AddValue(Map& map, const Key& key, Value value) // false, and the old value stays, when there is one
{
    return map.emplace(key, std::move(value)).second;
}

template <class Map, class Key>
typename Map::mapped_type GetValue(const Map& map, const Key& key, typename Map::mapped_type defaultValue = {})
{
    const auto found = map.find(key);
    return found == map.end() ? std::move(defaultValue) : found->second;
}

} // namespace App
