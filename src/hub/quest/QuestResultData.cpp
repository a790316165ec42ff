/*
 * Works out the gold, bond points, items and first-time marks of a quest from its element results.
 * The getters of the whole quest go through ElementResults and gather what the getters of each
 * element give, and these read the DungeonResultData that ResultOf finds. Nothing is cached, so a
 * change to the elements shows in the next call.
 */
#include "hub/quest/QuestResultData.hpp"

#include "data/rules/chara/CalcBond.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "records/master/dungeon.hpp"

#include <algorithm>

namespace App
{

namespace
{

// Missing values count as None, so a dungeon without values from before but with a star afterwards
// is a first clear.
MstDungeonStarEnum StarOf(const std::optional<QuestResultDiffData>& values)
{
    return values ? values->StarMission : MstDungeonStarEnum::None;
}

const DungeonResultData* ResultOf(const QuestElementResultData& element)
{
    return element.Dungeon ? element.Dungeon->DungeonResult.get() : nullptr;
}

// The getter comes as a pointer to member, so that gold and bond points share one loop. Elements
// with 300 and 200 give 500, no elements give 0.
int64_t Sum(const std::vector<QuestElementResultData>& elements, int64_t (QuestElementResultData::*value)() const)
{
    int64_t sum = 0;
    for (const auto& element : elements)
        sum += (element.*value)();
    return sum;
}

} // namespace

bool QuestElementResultDungeonData::IsFirstClear() const
{
    return StarOf(BeforeDiffData) == MstDungeonStarEnum::None && StarOf(AfterDiffData) != MstDungeonStarEnum::None;
}

bool QuestElementResultDungeonData::IsFirstCompleteClear() const
{
    return StarOf(BeforeDiffData) != MstDungeonStarEnum::Star3 && StarOf(AfterDiffData) == MstDungeonStarEnum::Star3;
}

int64_t QuestElementResultData::GetAddGoldNum() const { return FieldOf(ResultOf(*this), &DungeonResultData::FreeGold); }

int64_t QuestElementResultData::GetTotalRealAddBondPoint() const
{
    const auto bonds = FieldOf(ResultOf(*this), &DungeonResultData::BondResult);
    return bonds ? CalcBond::GetTotalRealAddPoint(*bonds) : 0;
}

List<Ref<ItemModel>> QuestElementResultData::GetItemModels() const { return Shared::GetItemModels(ResultOf(*this)); }

int64_t QuestResultData::GetAddGoldNum() const { return Sum(ElementResults, &QuestElementResultData::GetAddGoldNum); }

int64_t QuestResultData::GetTotalRealAddBondPoint() const
{
    return Sum(ElementResults, &QuestElementResultData::GetTotalRealAddBondPoint);
}

List<Ref<ItemModel>> QuestResultData::GetItemModels() const
{
    auto items = List<Ref<ItemModel>>::Empty();
    for (const auto& element : ElementResults)
        std::ranges::copy(element.GetItemModels(), std::back_inserter(items));
    return items;
}

const QuestElementResultDungeonData* QuestResultData::GetElementResultDungeonData() const
{
    // The pointer leads into ElementResults and holds only as long as that vector isn't changed.
    for (const auto& element : ElementResults)
        if (element.Dungeon)
            return &*element.Dungeon;
    return nullptr;
}

} // namespace App
