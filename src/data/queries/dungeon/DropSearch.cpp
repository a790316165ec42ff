/*
 * Gathers the weapon rewards that a quest's dungeons can give and answers questions about them.
 * GetDropReward walks the quest's elements, takes those of type Dungeon and appends what
 * GetDungeonWeaponReward finds for each. The methods of RewardResult then scan that list.
 */
#include "data/queries/dungeon/DropSearch.hpp"

#include "data/queries/dungeon/MstDungeonRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/item.hpp"
#include "records/master/quest.hpp"
#include "records/master/weapon.hpp"

#include <algorithm>

namespace App::DropSearch
{

bool RewardResult::IsContainId(MstItemTypeEnum type, int64_t id) const
{
    return std::ranges::any_of(
        RewardRecords, [&](const auto& reward) { return reward->ItemType == type && reward->ItemId == id; });
}

int64_t RewardResult::GetHighestWeaponRarityId(const MasterdataAccessor& master) const
{
    // Starts at 0, so the answer is 0 when no reward is a weapon.
    int64_t highest = 0;
    for (const auto& reward : RewardRecords)
        if (reward->ItemType == MstItemTypeEnum::Weapon)
            highest = std::max(
                highest, FieldOf(master.Get<MstWeaponRecord>().Get(reward->ItemId), &MstWeaponRecord::RarityId));
    return highest;
}

RewardResult GetDropReward(int64_t questId, const MasterdataAccessor& master)
{
    RewardResult result;
    // Each dungeon's list is sorted by itself and they are joined end to end, so the whole is not
    // ordered by rarity and may repeat a reward.
    for (const auto& element : GetQuestElements(master.Get<MstQuestRecord>().Get(questId), master))
        if (element->ElementType == MstQuestElementTypeEnum::Dungeon)
            for (const auto& reward :
                GetDungeonWeaponReward(master.Get<MstDungeonRecord>().Get(element->DungeonId), master))
                result.RewardRecords.push_back(reward);
    return result;
}

} // namespace App::DropSearch
