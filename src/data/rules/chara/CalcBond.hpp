// Bonds grow in two currencies: main points with a character in one world layer, sub points with the character.
#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/chara_names.hpp"
#include "records/master/drama_names.hpp"
#include "records/user/rules.hpp"

namespace Shared::CalcBond
{

int64_t GetMaxMainBondPoint(const MasterdataAccessor& master);
int64_t GetMaxSubBondPoint(const MasterdataAccessor& master);
int32_t GetBattleBondPoint(const MasterdataAccessor& master);
bool IsMainPointSceneType(const MasterdataAccessor& master, MstDramaSceneTypeEnum sceneType);

// A copy of the bond with the points that its cap lets through. Points above the cap stay.
Ref<ResultWorldLayerBondData> AddWorldLayerBond(const WorldLayerBondData* bond, int32_t addPoint, int64_t maxPoint);
Ref<ResultWorldLayerBondData> AddWorldLayerBond(
    const MasterdataAccessor& master, const WorldLayerBondData* bond, int32_t addPoint);
Ref<ResultCharaBondData> AddCharaBond(const CharaBondData* bond, int32_t addPoint, int64_t maxPoint);
Ref<ResultCharaBondData> AddCharaBond(const MasterdataAccessor& master, const CharaBondData* bond, int32_t addPoint);

// The gains of one operation, one entry for each bond: a further gain joins the one that is there.
void Add(Result& result, const Ref<ResultWorldLayerBondData>& gain);
void Add(Result& result, const Ref<ResultCharaBondData>& gain);

Ref<ResultWorldLayerBondData> GetResultWorldLayerBondData(const Result& result, int64_t charaId, int64_t worldLayerId);
List<Ref<ResultWorldLayerBondData>> GetResultWorldLayerBondDatas(const Result& result, int64_t charaId);
Ref<ResultCharaBondData> GetResultCharaBondData(const Result& result, int64_t charaId);
ResultUnit GetResultUnit(const Result& result, int64_t charaId);
List<int64_t> GetCharaIds(const Result& result); // ascending
int64_t GetTotalRealAddPoint(const Result& result);
int64_t GetRealAddPoint(const ResultUnit& unit);

} // namespace Shared::CalcBond

namespace Shared::CalcBondBattle
{

// Which bond the battles of a quest grow; Invalid for none.
MstBondTypeEnum GetBattleBondType(const MasterdataAccessor& master, int64_t questId, int64_t worldLayerId);

} // namespace Shared::CalcBondBattle
