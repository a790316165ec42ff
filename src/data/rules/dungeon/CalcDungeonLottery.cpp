/*
 * Bundles the inputs of a dungeon run into one setting and hands it to the treasure, enemy and
 * drama lotteries in turn. They share one random source, so each starts where the one before it
 * stopped.
 */
#include "data/rules/dungeon/CalcDungeonLottery.hpp"

#include "data/rules/dungeon/CalcDungeonLotteryEnemy.hpp"
#include "data/rules/dungeon/CalcDungeonLotteryTreasure.hpp"
#include "records/master/camp.hpp"

namespace Shared
{

namespace
{

// Returns 0 without touching the random source when the dungeon has no drama lottery or its camp
// type is Invalid.
int64_t RandomDramaLottery(const DungeonLotterySetting& setting)
{
    const MstDungeonRecord& dungeon = setting.Dungeon;
    if (dungeon.RandomDramaLotteryId < 1 || dungeon.CampControlType == MstCampControlTypeEnum::Invalid)
        return 0;
    const auto rows = setting.Master.Get<MstDungeonRandomDramaLotteryRecord>().Each(dungeon.RandomDramaLotteryId);
    return LotteryUtil::WeightLottery(LotsOf(rows, &MstDungeonRandomDramaLotteryRecord::DramaSceneId), setting.Rand).Id;
}

} // namespace

DungeonLotteryData CalcDungeonLottery::GetDungeonLotteryData(const MasterdataAccessor& master,
    const MstDungeonRecord& dungeon, IRand& rand, const List<Ref<KeyCharaBonusData>>& keyCharaBonusDatas,
    int64_t eventId, int64_t dropCampaignId)
{
    // The setting holds references to the arguments, so it must not outlive this call.
    const DungeonLotterySetting setting{master, dungeon, rand, keyCharaBonusDatas, eventId, dropCampaignId};
    DungeonLotteryData data;
    data.TreasureDataList = CalcDungeonLotteryTreasure::TreasureLottery(setting);
    data.EnemyDataList = CalcDungeonLotteryEnemy::EnemyLottery(setting);
    data.RandomDramaId = RandomDramaLottery(setting);
    return data;
}

} // namespace Shared
