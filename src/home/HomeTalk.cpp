#include "home/HomeTalk.hpp"

#include <algorithm>

namespace App
{

Ref<const MstHomeTalkRecord> GetNextTalk(
    const List<Ref<const MstHomeTalkRecord>>& talks, int64_t lastPriority, bool isTap)
{
    if (talks.size() < 2)
        return talks.empty() ? nullptr : talks.front();
    auto talk = std::ranges::find(talks, lastPriority, [](const auto& line) { return line->Priority; });
    if (talk == talks.end())
        return nullptr;
    const auto isForTouch = [](const auto& line) { return line->TouchPlayFlag == 1; };
    const bool isSkipping = !isTap && !std::ranges::all_of(talks, isForTouch);
    do
        if (++talk == talks.end())
            talk = talks.begin();
    while (isSkipping && isForTouch(*talk));
    return *talk;
}

} // namespace App
