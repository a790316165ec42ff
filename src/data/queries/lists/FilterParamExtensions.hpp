// What a list of the player's things leaves out. Each list of values in a FilterParam lets through what has one of
// them; an empty one lets everything through.
#pragma once
#include "core/App.hpp"
#include "data/queries/common/Constants.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/user/save.hpp"

#include <span>

namespace App
{

std::span<const FilterParam::FilterType> GetFilterType(FilterMode mode); // what a list offers, in this order

// All there is to choose from; for no mode, of everything. Only the worlds that the player has reached are offered.
Ref<FilterParam> GetDefaultParam(FilterMode mode, const List<int64_t>& reachedWorldLayers,
    const MasterdataAccessor& master = MasterdataAccessor::Instance());

// One criterion's values, whatever their type; a flag that is set is a 1.
List<int64_t> GetValues(const FilterParam* param, FilterParam::FilterType criterion);
void SetValues(FilterParam* param, FilterParam::FilterType criterion, const List<int64_t>& values);

void UpdateFilterParam(FilterParam* param, const FilterParam* other); // takes over whatever the other one restricts
void ClearIgnoreParam(FilterParam* param, FilterMode mode); // drops what such a list doesn't offer
// Whether they let through different things; none is an empty one, and the order of values doesn't count.
bool IsChange(const FilterParam* param, const FilterParam* other);

} // namespace App
