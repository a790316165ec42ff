// What a recipe may give, and how often. The server draws; this says what follows from the design data.
#pragma once
#include "core/App.hpp"
#include "records/master/magic_stone.hpp"
#include "records/user/item_model.hpp"

namespace App
{

struct StoneChance
{
    Ref<const MstMagicStoneLotteryRecord> Record;
    float Percent = 0;
    Ref<ItemModel> AddItem; // comes with a stone that is no better than those spent
};

List<StoneChance> GetChances(const MstMagicStoneGenerateRecipeRecord* recipe);
List<StoneChance> GetChances(const MstMagicStoneRecycleRecipeRecord* recipe);
std::string GetPercentText(float percent); // three decimals, never rounded up

// The same by how rare the stones are; each lottery of a set holds stones of one rarity.
struct RarityChance
{
    int64_t RarityId = 0;
    int32_t Percent = 0;
};
List<RarityChance> GetRarityChances(const MstMagicStoneRecycleRecipeRecord* recipe);

Ref<ItemModel> GetCompensation(const MstMagicStoneRecycleRecipeRecord* recipe);

} // namespace App
