// The levels of characters, and the bonus for those who fight above theirs.
#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/chara/CalcLvData.hpp"
#include "records/master/common_names.hpp"
#include "records/user/chara_names.hpp"

#include <optional>

namespace Shared::CalcCharaLv
{

struct LvData : CalcLvData
{
    int64_t CharaId = 0;

    static std::optional<LvData> Convert(const CharaData* chara, int32_t maxLv, int64_t requestAddExp);
    void Update(CharaData& chara) const; // another character stays as it is
};

struct ResultLvData
{
    LvData BeforeLvData, AfterLvData;
};

struct CalcLvResult
{
    List<ResultLvData> ResultLvs;

    const ResultLvData* GetResultLv(int64_t charaId) const;
};

// Adds to each one what it requests.
CalcLvResult CalcLv(const MasterdataAccessor& master, const List<LvData>& lvs);
int64_t GetNeedExp(const MasterdataAccessor& master, int64_t charaId, int32_t lv);

// The level that a battle is meant for; 0 where none is.
int32_t GetExpBonusTargetLv(
    const MasterdataAccessor& master, int64_t questId, MstEventTypeEnum eventType, int64_t eventId, int64_t dungeonId);
int32_t GetExpBonusTargetLvQuest(const MasterdataAccessor& master, int64_t questId);
int32_t GetExpBonusTargetLvRescue(const MasterdataAccessor& master, int64_t eventId, int64_t dungeonId);
int32_t GetExpBonusTargetLvEscape(const MasterdataAccessor& master, int64_t eventId, int64_t dungeonId);
int64_t GetExpBonus(const MasterdataAccessor& master, int32_t targetLv, int32_t charaLv, int64_t addExp);

} // namespace Shared::CalcCharaLv
