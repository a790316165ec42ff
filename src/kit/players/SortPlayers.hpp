#pragma once
#include "records/user/profile.hpp"

#include <algorithm>
#include <functional>

namespace App
{

// By a key of what is known of each. Equal ones stay as they were, and whoever isn't known comes last.
template <class Key>
void SortPlayers(List<Ref<FriendData>>& players, bool isAscending, const Key& key)
{
    std::erase(players, nullptr);
    const auto unknown =
        std::ranges::stable_partition(players, [](const auto& player) { return bool(player->ProfileDisplayData); });
    const auto known = std::ranges::subrange(players.begin(), unknown.begin());
    const auto keyOf = [&key](const Ref<FriendData>& player) { return key(*player); };
    if (isAscending)
        std::ranges::stable_sort(known, std::less(), keyOf);
    else
        std::ranges::stable_sort(known, std::greater(), keyOf);
}

} // namespace App
