#pragma once
#include "data/rules/QueryContext.hpp"
#include "draws/GachaUtil.hpp"

#include <map>
#include <vector>

namespace App
{

// What the menu lists, in which order and on which of its tabs, and what it shows first.
class GachaShelf
{
public:
    struct SortItem
    {
        Ref<const MstGachaRecord> GachaRecord;
        Ref<const MstGachaDisplayRecord> DisplayRecord;
    };

    GachaShelf() = default;
    explicit GachaShelf(const List<int64_t>& gachaIds, const QueryContext& context = {});

    const std::vector<SortItem>& Items() const { return _items; }
    const List<int64_t>& IdsOf(MstGachaDisplayTypeEnum tab) const { return _ids.at(tab); }

    // The most important one from which something can be drawn; 0 for none.
    int64_t ChoiceDisplayGachaId(const QueryContext& context = {}) const;
    int64_t GetOldestGachaId() const; // 0 for none
    // Of draws that belong to a route of the story, the one of the route that the player has chosen.
    int64_t ChoiceValidConditionGachaId(int64_t gachaId, const QueryContext& context = {}) const;

private:
    std::vector<SortItem> _items;
    std::map<MstGachaDisplayTypeEnum, List<int64_t>> _ids{{MstGachaDisplayTypeEnum::Event, {}},
        {MstGachaDisplayTypeEnum::Spirit, {}}, {MstGachaDisplayTypeEnum::Story, {}}};
};

} // namespace App
