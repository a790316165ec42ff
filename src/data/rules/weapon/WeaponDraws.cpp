/*
 * Rolls the random parts of a weapon from its master rows: first the number of abilities, then for
 * each a set and an element from that set, and last the crown. The rolls share one source, so
 * another order would give other results for the same sequence.
 */
#include "data/rules/weapon/WeaponDraws.hpp"

#include "data/rules/common/LotsOf.hpp"
#include "records/master/weapon.hpp"
#include "records/user/gear.hpp"

namespace Shared
{

void DrawAbilitiesAndCrown(WeaponData& weapon, const MasterdataAccessor& master, IRand& rand)
{
    const auto row = master.Get<MstWeaponRecord>().Get(weapon.WeaponId);
    const auto rarity = row ? master.Get<MstWeaponRarityRecord>().Get(row->RarityId) : nullptr;
    if (!rarity)
        return;
    const auto draw = [&rand](const auto& rows, auto id)
    { return LotteryUtil::WeightLottery(LotsOf(rows, id), rand).Id; };
    size_t abilities = size_t(rand.NextInt(rarity->MinAbilityNum, rarity->AbilityNum + 1));
    for (const auto& slot : master.Get<MstWeaponAbilityBoxRecord>().Each(row->AbilityBoxId))
    {
        // Compares before it lowers the count. When the boxes run out first, the weapon gets fewer
        // abilities than rolled.
        if (abilities-- < 1)
            break;
        const int64_t ability =
            draw(master.Get<MstWeaponLotteryAbilityElementSetRecord>().Each(slot.LotteryAbilityElementSetId),
                &MstWeaponLotteryAbilityElementSetRecord::LotteryAbilityElementId);
        // Adds to what the weapon already has; nothing is cleared before.
        weapon.ElementIds.push_back(draw(master.Get<MstWeaponLotteryAbilityElementRecord>().Each(ability),
            &MstWeaponLotteryAbilityElementRecord::AbilityElementId));
    }
    // Without crown rows for the rarity, CrownId keeps its value.
    if (const auto crowns = master.Get<MstWeaponLotteryCrownRecord>().Each(rarity->Id); !crowns.IsEmpty())
        weapon.CrownId = draw(crowns, &MstWeaponLotteryCrownRecord::CrownId);
}

} // namespace Shared
