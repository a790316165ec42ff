/*
 * Works out from the master data what a recipe can give and how likely each result is. A
 * generating recipe has one lottery; a recycling one has a set of them, each with its share in per
 * cent, and adds a compensation item to results whose rarity is no higher than that of the stones
 * spent. GetRarityChances condenses such a set to at most one entry per lottery.
 */
#include "workshop/stones/StoneOdds.hpp"

#include "base/Format.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "records/master/common.hpp"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>

namespace App
{

namespace
{

template <class Record>
List<Ref<const Record>> GetInOrder(int64_t id)
{
    auto rows = Master().Get<Record>().GetSet(id);
    std::ranges::stable_sort(rows, {}, [](const auto& row) { return row->SubId; });
    return rows;
}

int64_t GetRarity(int64_t magicStoneId)
{
    return FieldOf(Master().Get<MstMagicStoneRecord>().Get(magicStoneId), &MstMagicStoneRecord::RarityId);
}

// `share` is what the lottery has of a set, in per cent.
List<StoneChance> GetChancesOfLottery(int64_t lotteryId, std::optional<int32_t> share = {})
{
    const auto stones = Master().Get<MstMagicStoneRecord>();
    auto rows = GetInOrder<MstMagicStoneLotteryRecord>(lotteryId);
    // Dropped before the weights are summed, so that a row without a known stone doesn't lower the
    // odds of the others.
    std::erase_if(rows, [&](const auto& row) { return row->Id == 0 || !stones.Get(row->MagicStoneId); });

    std::map<int64_t, int64_t> weights; // by stone, which may be there several times
    int64_t total = 0;
    // Rows with a SubId of 0 or less add no weight but stay in the result, with the percentage
    // their stone earns in other rows.
    for (const auto& row : rows)
        if (row->SubId > 0)
        {
            weights[row->MagicStoneId] += row->Weight;
            total += row->Weight;
        }
    List<StoneChance> chances;
    for (const auto& row : rows)
    {
        // Each row gets the sum for its stone: with weights 10 and 30 for one stone and 60 for
        // another, both rows of the first show 40, so the rows may add up to more than 100. A
        // share of 30 turns that 40 into 12.
        const auto found = weights.find(row->MagicStoneId);
        const float part = found == weights.end() || total == 0 ? 0 : float(found->second) / float(total);
        chances.push_back({.Record = row, .Percent = (share ? float(*share) / 100 * part : part) * 100});
    }
    return chances;
}

} // namespace

List<StoneChance> GetChances(const MstMagicStoneGenerateRecipeRecord* recipe)
{
    return recipe ? GetChancesOfLottery(recipe->LotteryId) : List<StoneChance>();
}

List<StoneChance> GetChances(const MstMagicStoneRecycleRecipeRecord* recipe)
{
    List<StoneChance> all;
    if (!recipe)
        return all;
    const auto compensation = GetCompensation(recipe);
    for (const auto& part : GetInOrder<MstMagicStoneLotterySetRecord>(recipe->StoneLotterySetId))
        if (part->Id >= 1 && part->LotteryId >= 1)
            for (StoneChance& chance : GetChancesOfLottery(part->LotteryId, part->Weight))
            {
                if (GetRarity(chance.Record->MagicStoneId) <= recipe->ConsumeMagicStoneRarityId)
                    chance.AddItem = compensation;
                all.push_back(std::move(chance));
            }
    return all;
}

// Rounds down before formatting, as the format alone could round up: 12.3456 gives 12.345.
std::string GetPercentText(float percent) { return Format("{0:F3}", {std::floor(percent * 1000) / 1000}); }

List<RarityChance> GetRarityChances(const MstMagicStoneRecycleRecipeRecord* recipe)
{
    List<RarityChance> chances;
    if (!recipe)
        return chances;
    for (const auto& part : GetInOrder<MstMagicStoneLotterySetRecord>(recipe->StoneLotterySetId))
    {
        if (part->Id < 1 || part->LotteryId < 1)
            break;
        // The first row with a rarity above 0 stands for the whole lottery, and the weight of the
        // part is taken as the percentage unchanged. Two lotteries of one rarity make two entries.
        for (const auto& row : Master().Get<MstMagicStoneLotteryRecord>().GetSet(part->LotteryId))
            if (const int64_t rarity = GetRarity(row->MagicStoneId); rarity > 0)
            {
                chances.push_back({rarity, part->Weight});
                break;
            }
    }
    return chances;
}

Ref<ItemModel> GetCompensation(const MstMagicStoneRecycleRecipeRecord* recipe)
{
    const auto material =
        recipe ? Master().Get<MstMagicStoneMaterialRecord>().Get(recipe->CompensateMaterialId) : nullptr;
    if (!material)
        return nullptr;
    return MakeRef<ItemModel>(ItemModel{.ItemType = MstItemTypeEnum::MagicStoneMaterial,
        .ItemId = material->Id,
        .ItemCount = recipe->CompensateMaterialCount});
}

} // namespace App
