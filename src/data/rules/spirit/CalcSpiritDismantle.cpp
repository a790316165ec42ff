/*
 * Turns spirits back into materials and answers two small questions about evolution and rarity.
 * Each spirit is first reduced to one sum of experience, which is then paid out from the largest
 * material down to the smallest. The counts of all spirits are gathered in one list with one entry
 * per material. The two functions at the end stand apart from this and work on evolution steps.
 */
#include "data/rules/spirit/CalcSpiritDismantle.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/spirit/CalcSpiritLv.hpp"
#include "data/user/GearDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/common.hpp"
#include "records/master/spirit.hpp"
#include "records/user/gear.hpp"
#include "records/user/item_model.hpp"

#include <algorithm>

namespace Shared
{

namespace
{

// Adds three parts: the base experience of the rarity, what it took to reach the level, and the
// progress within that level. A spirit without a rarity record has no base part.
int64_t TotalExp(const MasterdataAccessor& master, const SpiritData& spirit)
{
    const auto rarity = GetRarityId(master.Get<MstSpiritRecord>().Get(spirit.SpiritId), master);
    return (rarity ? rarity->BaseExp : 0) + CalcSpiritLv::GetTotalExp(master, spirit.SpiritId, spirit.Lv)
        + spirit.DispExp;
}

} // namespace

// Pays out greedily. With materials of 1000, 100 and 10, a sum of 1254 gives 1, 2 and 5, and the
// last 4 are lost. Remainders are not pooled between spirits. Null spirits are skipped.
List<Ref<ItemModel>> CalcSpiritDismantle::CalcResult(
    const MasterdataAccessor& master, const List<Ref<SpiritData>>& spirits)
{
    auto materials = master.Get<MstSpiritMaterialRecord>().FindAll([](const auto& row) { return row.Id > 0; });
    // The payout below relies on this descending order.
    std::stable_sort(materials.begin(), materials.end(), [](const auto& a, const auto& b) { return a->Exp > b->Exp; });

    auto items = List<Ref<ItemModel>>::Empty();
    const auto add = [&items](int64_t materialId, int64_t count)
    {
        ItemModel* item = FindFirst(items, [&](const ItemModel& one) { return one.ItemId == materialId; });
        if (item)
            item->ItemCount += count;
        else
            items.push_back(MakeRef<ItemModel>(ItemModel{.ItemType = MstItemTypeEnum::SpiritMaterial,
                .ItemId = materialId,
                .ItemCount = count,
                .Tag = EnumTagType::SpiritDismantle}));
    };

    for (const auto& spirit : spirits)
    {
        if (!spirit)
            continue;
        int64_t exp = TotalExp(master, *spirit);
        for (const auto& material : materials)
        {
            // As the order is descending, the materials after one with no experience have none
            // either. Stopping here also avoids a division by zero.
            if (exp < 1 || material->Exp < 1)
                break;
            if (const int64_t count = exp / material->Exp; count > 0)
                add(material->Id, count);
            exp %= material->Exp;
        }
    }
    return items;
}

// The count is that of the step to be reached, not of the steps already done.
List<Ref<const MstSpiritEvolutionMaterialSetRecord>> GetSpiritEvolutionRecord(
    const MasterdataAccessor& master, int64_t spiritId, int64_t evolutionCnt)
{
    const auto evolution = FindSingle(master.Get<MstSpiritEvolutionRecord>(),
        [&](const auto& row) { return row.Id == spiritId && row.Step == evolutionCnt; });
    if (!evolution)
        return {};
    return AbsentIfEmpty(
        master.Get<MstSpiritEvolutionMaterialSetRecord>().GetSet(evolution->NeedEvolutionMaterialSetId));
}

// Counts from the rarity at acquisition, so evolutions already made do not change the result.
int64_t GetMaxRarityId(const SpiritData* spirit)
{
    return spirit ? spirit->InitRarityWhenAcquisition + MaxSpiritEvolutionNum : 0;
}

} // namespace Shared
