/*
 * Works out what an operation adds to bonds and gathers the gains. AddWorldLayerBond and
 * AddCharaBond copy a bond, raise the copy up to its cap and note both the points requested and
 * those that fitted. Add then files that gain in a Result, which the Get functions search by
 * character or sum up. A gain carries the whole bond as it stands after the addition, so a further
 * gain for the same bond must start from the one the Result already holds.
 */
#include "data/rules/chara/CalcBond.hpp"

#include "data/rules/common/ParamRecords.hpp"
#include "data/rules/map/StoryMaps.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/drama.hpp"
#include "records/master/quest.hpp"

#include <algorithm>
#include <set>

namespace Shared::CalcBond
{

namespace
{

int64_t ParamValue(const MasterdataAccessor& master, MstBondSystemTypeEnum type)
{
    const auto param = GetRecord(master.Get<MstBondSystemTypeParamRecord>(), type);
    // A missing row reads as 0. Used as a cap, that lets no points through to a bond standing at 0
    // or more.
    return param ? param->ParamValue : 0;
}

// Returns what was really added.
int64_t AddUpTo(int64_t& points, int64_t addPoint, int64_t maxPoint)
{
    // Without this test, the min below would cut a bond above the cap down to it. With a cap of
    // 100, 95 plus 10 becomes 100 and returns 5, while 120 stays 120 and returns 0.
    if (points >= maxPoint)
        return 0;
    const int64_t before = points;
    points = std::min(points + addPoint, maxPoint);
    return points - before;
}

} // namespace

int64_t GetMaxMainBondPoint(const MasterdataAccessor& master)
{
    return ParamValue(master, MstBondSystemTypeEnum::MaxMainBondPoint);
}

int64_t GetMaxSubBondPoint(const MasterdataAccessor& master)
{
    return ParamValue(master, MstBondSystemTypeEnum::MaxSubBondPoint);
}

int32_t GetBattleBondPoint(const MasterdataAccessor& master)
{
    return int32_t(ParamValue(master, MstBondSystemTypeEnum::BattleBondPoint));
}

bool IsMainPointSceneType(const MasterdataAccessor& master, MstDramaSceneTypeEnum sceneType)
{
    const auto type = GetRecord(master.Get<MstDramaSceneTypeParamRecord>(), sceneType);
    return type && type->BondType == MstBondTypeEnum::Main;
}

Ref<ResultWorldLayerBondData> AddWorldLayerBond(const WorldLayerBondData* bond, int32_t addPoint, int64_t maxPoint)
{
    const auto gain = MakeRef<ResultWorldLayerBondData>();
    // Without a bond no cap is applied: the whole request stands as real, and the gain has no bond
    // record. Add ignores such a gain.
    gain->RequestAddMainPoint = gain->RealAddMainPoint = addPoint;
    if (bond)
    {
        gain->WorldLayerBondData = MakeRef<WorldLayerBondData>(*bond);
        gain->RealAddMainPoint = AddUpTo(gain->WorldLayerBondData->MainPoint, addPoint, maxPoint);
    }
    return gain;
}

Ref<ResultWorldLayerBondData> AddWorldLayerBond(
    const MasterdataAccessor& master, const WorldLayerBondData* bond, int32_t addPoint)
{
    return AddWorldLayerBond(bond, addPoint, GetMaxMainBondPoint(master));
}

Ref<ResultCharaBondData> AddCharaBond(const CharaBondData* bond, int32_t addPoint, int64_t maxPoint)
{
    const auto gain = MakeRef<ResultCharaBondData>();
    gain->RequestAddSubPoint = gain->RealAddSubPoint = addPoint;
    if (bond)
    {
        // The points go to a copy, so the caller's bond stays unchanged until someone writes the
        // gain back.
        gain->CharaBondData = MakeRef<CharaBondData>(*bond);
        gain->RealAddSubPoint = AddUpTo(gain->CharaBondData->SubPoint, addPoint, maxPoint);
    }
    return gain;
}

Ref<ResultCharaBondData> AddCharaBond(const MasterdataAccessor& master, const CharaBondData* bond, int32_t addPoint)
{
    return AddCharaBond(bond, addPoint, GetMaxSubBondPoint(master));
}

void Add(Result& result, const Ref<ResultWorldLayerBondData>& gain)
{
    // The bond supplies the ids that an entry is found by. The lookups below read it without a
    // test, so a gain without one must not get into the list.
    if (!gain || !gain->WorldLayerBondData)
        return;
    const WorldLayerBondData& bond = *gain->WorldLayerBondData;
    const auto held = GetResultWorldLayerBondData(result, bond.CharaId, bond.WorldLayerId);
    if (!held)
    {
        // The list takes the caller's gain itself, so later additions to this bond change that
        // same object.
        result.ResultWorldLayerBonds.push_back(gain);
        return;
    }
    // The newer bond replaces the older, while the points are summed. With a cap of 100, two
    // requests of 10 on a bond at 95 end at 100 points, 20 requested and 5 real, provided the
    // second began from the first one's bond.
    held->WorldLayerBondData = gain->WorldLayerBondData;
    held->RequestAddMainPoint += gain->RequestAddMainPoint;
    held->RealAddMainPoint += gain->RealAddMainPoint;
}

void Add(Result& result, const Ref<ResultCharaBondData>& gain)
{
    if (!gain || !gain->CharaBondData)
        return;
    const auto held = GetResultCharaBondData(result, gain->CharaBondData->CharaId);
    if (!held)
    {
        result.ResultCharaBonds.push_back(gain);
        return;
    }
    held->CharaBondData = gain->CharaBondData;
    held->RequestAddSubPoint += gain->RequestAddSubPoint;
    held->RealAddSubPoint += gain->RealAddSubPoint;
}

Ref<ResultWorldLayerBondData> GetResultWorldLayerBondData(const Result& result, int64_t charaId, int64_t worldLayerId)
{
    for (const auto& gain : result.ResultWorldLayerBonds)
        if (gain->WorldLayerBondData->CharaId == charaId && gain->WorldLayerBondData->WorldLayerId == worldLayerId)
            return gain;
    return nullptr;
}

List<Ref<ResultWorldLayerBondData>> GetResultWorldLayerBondDatas(const Result& result, int64_t charaId)
{
    // Starts as a present list without rows, so a character without gains gets an empty list and
    // not an absent one.
    auto gains = List<Ref<ResultWorldLayerBondData>>::Empty();
    for (const auto& gain : result.ResultWorldLayerBonds)
        if (gain->WorldLayerBondData->CharaId == charaId)
            gains.push_back(gain);
    return gains;
}

Ref<ResultCharaBondData> GetResultCharaBondData(const Result& result, int64_t charaId)
{
    for (const auto& gain : result.ResultCharaBonds)
        if (gain->CharaBondData->CharaId == charaId)
            return gain;
    return nullptr;
}

ResultUnit GetResultUnit(const Result& result, int64_t charaId)
{
    return {GetResultWorldLayerBondDatas(result, charaId), GetResultCharaBondData(result, charaId)};
}

List<int64_t> GetCharaIds(const Result& result)
{
    // A character can have gains in several world layers and a sub gain as well. The set keeps the
    // id once and gives the ascending order.
    std::set<int64_t> ids;
    for (const auto& gain : result.ResultWorldLayerBonds)
        ids.insert(gain->WorldLayerBondData->CharaId);
    for (const auto& gain : result.ResultCharaBonds)
        ids.insert(gain->CharaBondData->CharaId);
    return List<int64_t>(ids.begin(), ids.end());
}

int64_t GetTotalRealAddPoint(const Result& result)
{
    int64_t points = 0;
    for (const auto& gain : result.ResultWorldLayerBonds)
        points += gain->RealAddMainPoint;
    for (const auto& gain : result.ResultCharaBonds)
        points += gain->RealAddSubPoint;
    return points;
}

int64_t GetRealAddPoint(const ResultUnit& unit)
{
    int64_t points = unit.ResultCharaBond ? unit.ResultCharaBond->RealAddSubPoint : 0;
    for (const auto& gain : unit.ResultWorldLayerBonds)
        points += gain->RealAddMainPoint;
    return points;
}

} // namespace Shared::CalcBond

namespace Shared
{

MstBondTypeEnum CalcBondBattle::GetBattleBondType(
    const MasterdataAccessor& master, int64_t questId, int64_t worldLayerId)
{
    // Whether the quest grows a bond at all is settled first; only then do the world layer and the
    // difficulty choose between main and sub.
    if (!IsBattleBondUp(master, questId))
        return MstBondTypeEnum::Invalid;
    const auto quest = master.Get<MstQuestRecord>().Get(questId);
    return IsBattleMainBond(master, worldLayerId, quest->QuestDifficultyType) ? MstBondTypeEnum::Main
                                                                              : MstBondTypeEnum::Sub;
}

} // namespace Shared
