#include "home/HomeStyleSlots.hpp"

#include <algorithm>

namespace App
{

bool HomeStyleSlots::Contains(int64_t styleId) const
{
    return std::ranges::find(_styleIds, styleId) != _styleIds.end();
}

void HomeStyleSlots::Place(int64_t styleId, size_t index)
{
    if (index >= _styleIds.size())
        return;
    int64_t& slot = _styleIds[index];
    if (styleId <= 0 || slot == styleId)
    {
        slot = 0;
        return;
    }
    if (const auto before = std::ranges::find(_styleIds, styleId); before != _styleIds.end())
        *before = slot;
    slot = styleId;
}

void HomeStyleSlots::Swap(size_t picked, size_t tapped)
{
    if (Get(picked) > 0)
        Place(Get(picked), tapped);
    else
        Place(Get(tapped), picked);
}

Map<int32_t, int64_t> HomeStyleSlots::GetIdTable() const
{
    auto ids = Map<int32_t, int64_t>::Empty();
    for (const int64_t styleId : _styleIds)
        if (styleId > 0)
            ids.emplace(int32_t(ids.size()) + 1, styleId);
    return ids;
}

} // namespace App
