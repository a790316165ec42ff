/*
 * Sums up what an escape brought by walking its elements: a whole result adds gold and bond points
 * and strings the items together, while an element answers from the DungeonResultData of the
 * result nested in its dungeon part. The outer result's own DungeonResultData is not read here, so
 * what stands only there does not show in the totals.
 */
#include "hub/event/EscapeResultData.hpp"

#include "data/rules/chara/CalcBond.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/user/DungeonExploringExtensions.hpp"

#include <algorithm>

namespace App
{

namespace
{

// Both links on the way may be absent, so each is tested before the next is followed, and null
// comes back then. The pointer is borrowed and holds only while the element keeps that result.
const DungeonResultData* ResultOf(const EscapeElementResultData& element)
{
    const auto* escape = element.Dungeon ? element.Dungeon->EscapeResult.get() : nullptr;
    return escape ? escape->DungeonResultData.get() : nullptr;
}

} // namespace

// A second call replaces the earlier dungeon part.
void EscapeElementResultData::CreateDungeonData(int64_t dungeonId, Ref<EscapeResultData> escapeResult)
{
    Dungeon = MakeRef<EscapeElementResultDungeonData>(
        EscapeElementResultDungeonData{.DungeonId = dungeonId, .EscapeResult = std::move(escapeResult)});
}

int64_t EscapeElementResultData::GetAddGoldNum() const
{
    return FieldOf(ResultOf(*this), &DungeonResultData::FreeGold);
}

int64_t EscapeElementResultData::GetTotalRealAddBondPoint() const
{
    const auto bonds = FieldOf(ResultOf(*this), &DungeonResultData::BondResult);
    // Without a bond result this is 0, so the sum over all elements can include it untested.
    return bonds ? CalcBond::GetTotalRealAddPoint(*bonds) : 0;
}

List<Ref<ItemModel>> EscapeElementResultData::GetItemModels() const { return Shared::GetItemModels(ResultOf(*this)); }

int64_t EscapeResultData::GetAddGoldNum() const
{
    int64_t gold = 0;
    for (const auto& element : ElementResults)
        gold += element.GetAddGoldNum();
    return gold;
}

int64_t EscapeResultData::GetTotalRealAddBondPoint() const
{
    int64_t points = 0;
    for (const auto& element : ElementResults)
        points += element.GetTotalRealAddBondPoint();
    return points;
}

List<Ref<ItemModel>> EscapeResultData::GetItemModels() const
{
    auto items = List<Ref<ItemModel>>::Empty();
    for (const auto& element : ElementResults)
        std::ranges::copy(element.GetItemModels(), std::back_inserter(items));
    return items;
}

const EscapeElementResultDungeonData* EscapeResultData::GetElementResultDungeonData() const
{
    // An element without a dungeon part is passed over, wherever it stands in the list.
    const auto found = std::ranges::find_if(ElementResults, [](const auto& element) { return bool(element.Dungeon); });
    return found == ElementResults.end() ? nullptr : found->Dungeon.get();
}

} // namespace App
