/*
 * Follows the ids in a dungeon's row to its quest, enemies, story battles, dramas and weapon
 * rewards, and decides whether camp is barred. For the weapons, the drop and chest lists both run
 * through AddWeapons into one vector, which is then sorted by rarity and stripped down to the
 * rewards. The camp check goes from the dungeon back to its quest and from there to the user's
 * clear count.
 */
#include "data/queries/dungeon/MstDungeonRecordExtensions.hpp"

#include "data/queries/dungeon/MstDungeonDropRecordExtensions.hpp"
#include "data/queries/enemy/MstEnemyRecordExtensions.hpp"
#include "data/queries/enemy/MstEnemySetRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/battle.hpp"
#include "records/master/camp.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/item.hpp"
#include "records/master/quest.hpp"
#include "records/master/weapon.hpp"
#include "records/user/progress.hpp"

#include <algorithm>
#include <set>

namespace App
{

namespace
{

// Keeps the rarity beside the reward, so that sorting needs no further lookups.
struct WeaponReward
{
    int64_t RarityId = 0;
    Ref<const MstRewardRecord> Reward;
};

// Works for drops and chests alike, as both kinds of item have a RewardId. Both calls fill the
// same vector, so a reward found in a chest is dropped if an enemy already gave it.
template <class Item>
void AddWeapons(
    std::vector<WeaponReward>& weapons, const List<Ref<const Item>>& items, const MasterdataAccessor& master)
{
    for (const auto& item : items)
    {
        // Ids below 1 mean that the entry has no reward.
        const auto reward = item->RewardId >= 1 ? master.Get<MstRewardRecord>().Get(item->RewardId) : nullptr;
        const auto weapon = GetWeaponRecord(reward, master);
        // Compares reward ids, not weapons. Entries with the rewards 11, 12 and 11 leave 11 and
        // 12, even if both give the same weapon.
        const bool isKnown = std::any_of(
            weapons.begin(), weapons.end(), [&](const auto& known) { return known.Reward->Id == item->RewardId; });
        if (weapon && !isKnown)
            weapons.push_back({weapon->RarityId, reward});
    }
}

} // namespace

Ref<const MstQuestRecord> GetQuestRecord(const MstDungeonRecord* dungeon, const MasterdataAccessor& master)
{
    const auto element = FindSingle(
        master.Get<MstQuestElementRecord>(), [&](const auto& row) { return dungeon && row.DungeonId == dungeon->Id; });
    // The Id of an element is that of its quest, so it serves as the key into the quest table.
    return element ? master.Get<MstQuestRecord>().Get(element->Id) : nullptr;
}

List<Ref<const MstDungeonEnemyRecord>> GetDungeonEnemyRecords(
    const MstDungeonRecord* dungeon, const MasterdataAccessor& master)
{
    // EnemyId names a group of rows, not a single enemy.
    return FindAllBy(
        master.Get<MstDungeonEnemyRecord>(), &MstDungeonEnemyRecord::Id, FieldOf(dungeon, &MstDungeonRecord::EnemyId));
}

List<Ref<const MstDungeonEventBattleRecord>> GetEventBattleRecords(
    const MstDungeonRecord* dungeon, const MasterdataAccessor& master)
{
    return FindAllBy(master.Get<MstDungeonEventBattleRecord>(), &MstDungeonEventBattleRecord::DungeonId,
        FieldOf(dungeon, &MstDungeonRecord::Id));
}

MstAttributionEnum GetWeakAttributionEventBattle(const MstDungeonRecord* dungeon, const MasterdataAccessor& master)
{
    // The enemies of all battles go into one list before the count, so each enemy weighs the same
    // however they are spread. Their order matters too, since a tie goes to the weakness met
    // first.
    Enemies enemies;
    for (const auto& battle : GetEventBattleRecords(dungeon, master))
        for (auto& enemy : GetEnemyRecords(battle, master).Enemies)
            enemies.push_back(std::move(enemy));
    return GetEnemyWeakAttribution(enemies, master);
}

List<Ref<const MstDungeonRandomDramaLotteryRecord>> GetRandomDramaList(
    const MstDungeonRecord* dungeon, const MasterdataAccessor& master)
{
    const int64_t lotteryId = FieldOf(dungeon, &MstDungeonRecord::RandomDramaLotteryId);
    // A lottery id of 0 means no dramas; without this test it would match rows whose Id is 0.
    return master.Get<MstDungeonRandomDramaLotteryRecord>().FindAll(
        [&](const auto& row) { return lotteryId != 0 && row.Id == lotteryId; });
}

List<Ref<const MstRewardRecord>> GetDungeonWeaponReward(
    const MstDungeonRecord* dungeon, const MasterdataAccessor& master)
{
    std::vector<WeaponReward> weapons;
    if (dungeon && dungeon->DropItemLotSetId >= 1)
        AddWeapons(weapons, GetDropLotItemRecords(master, dungeon->DropItemLotSetId), master);
    if (dungeon && dungeon->TreasureLotSetId >= 1)
        AddWeapons(weapons, GetTreasureLotItemRecords(master, dungeon->TreasureLotSetId), master);
    // A stable sort keeps finds of equal rarity in the order they were added, drops before chests.
    // A drop of rarity 3, a drop of 5 and a chest weapon of 5 become the drop of 5, the chest
    // weapon of 5, then the drop of 3.
    std::stable_sort(
        weapons.begin(), weapons.end(), [](const auto& a, const auto& b) { return a.RarityId > b.RarityId; });

    auto rewards = List<Ref<const MstRewardRecord>>::Empty();
    for (auto& weapon : weapons)
        rewards.push_back(std::move(weapon.Reward));
    return rewards;
}

bool IsRestrictCamp(const MstDungeonRecord* dungeon, const QueryContext& context)
{
    if (!dungeon)
        return false;
    // Settles all types but TemporaryBan: Invalid bars camp for good, the others allow it.
    if (dungeon->CampControlType != MstCampControlTypeEnum::TemporaryBan)
        return dungeon->CampControlType == MstCampControlTypeEnum::Invalid;
    const auto quest = GetQuestRecord(dungeon, context);
    // A quest the user has no data for counts as cleared 0 times, so camp is barred. A dungeon
    // without a quest is not restricted.
    return quest && FieldOf(GetQuestData(context.User(), quest->Id), &QuestData::ClearCnt) == 0;
}

} // namespace App
