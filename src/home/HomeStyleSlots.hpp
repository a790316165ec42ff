#pragma once
#include "base/Text.hpp"
#include "core/App.hpp"

#include <map>
#include <vector>

namespace App
{

// The places at home and whose they are, while the player chooses. Nobody stands in two places.
class HomeStyleSlots
{
public:
    HomeStyleSlots() = default;
    explicit HomeStyleSlots(std::vector<int64_t> styleIds) : _styleIds(std::move(styleIds)) {} // 0: an empty one

    int64_t Get(size_t index) const { return index < _styleIds.size() ? _styleIds[index] : 0; }
    bool Contains(int64_t styleId) const;
    // Whoever stands there already leaves; from another place the two change places. 0 empties it.
    void Place(int64_t styleId, size_t index);
    void Swap(size_t picked, size_t tapped); // the same one twice is emptied
    Map<int32_t, int64_t> GetIdTable() const; // filled ones only, by numbers from 1 without gaps

private:
    std::vector<int64_t> _styleIds;
};

} // namespace App
