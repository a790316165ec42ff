/*
 * Raises characters' levels by the experience they request and works out the bonus experience of a
 * battle. For levels, LvData::Convert takes a snapshot of a character, CalcLv runs it against that
 * character's experience table and keeps the states before and after, and Update writes an outcome
 * back. For the bonus, GetExpBonusTargetLv finds the level a battle is meant for, and GetExpBonus
 * turns the distance to it into extra experience.
 */
#include "data/rules/chara/CalcCharaLv.hpp"

#include "data/rules/chara/LvRecordList.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "data/rules/event/RescueFloors.hpp"
#include "data/rules/map/LayerOrder.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "records/Lookups.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/escape.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "records/master/rescue.hpp"
#include "records/user/chara.hpp"

namespace Shared::CalcCharaLv
{

namespace
{

LvRecordList ExpRecordList(const MasterdataAccessor& master, int64_t charaId)
{
    const auto chara = master.Get<MstCharaRecord>().Get(charaId);
    // An unknown character gets set 0, which gives an empty table. CalcLv then has no outcome for
    // it.
    return GetExpRecordList(master.Get<MstCharaExpRecord>(), chara ? chara->ExpId : 0);
}

} // namespace

std::optional<LvData> LvData::Convert(const CharaData* chara, int32_t maxLv, int64_t requestAddExp)
{
    if (!chara)
        return std::nullopt;
    // RealAddExp stays 0 until a run sets it. The level cap comes from the caller, as it isn't
    // taken from the character here.
    return LvData{{.Lv = chara->Lv,
                      .MaxLv = maxLv,
                      .DispExp = chara->DispExp,
                      .NextExp = chara->NextExp,
                      .RequestAddExp = requestAddExp},
        chara->CharaId};
}

void LvData::Update(CharaData& chara) const
{
    if (chara.CharaId != CharaId)
        return;
    // Only progress is written back; the cap and the requested and real experience stay in the
    // snapshot.
    chara.Lv = Lv;
    chara.DispExp = DispExp;
    chara.NextExp = NextExp;
}

const ResultLvData* CalcLvResult::GetResultLv(int64_t charaId) const
{
    for (const ResultLvData& result : ResultLvs)
        if (result.BeforeLvData.CharaId == charaId)
            return &result;
    // Null also covers characters that CalcLv left out, so callers must test for it. Otherwise the
    // pointer leads into ResultLvs and lasts no longer than that entry.
    return nullptr;
}

CalcLvResult CalcLv(const MasterdataAccessor& master, const List<LvData>& lvs)
{
    CalcLvResult result;
    for (const LvData& before : lvs)
        if (const auto after = CalcLvUtil::Run(ExpRecordList(master, before.CharaId), before))
            result.ResultLvs.push_back({before, LvData{*after, before.CharaId}});
    return result;
}

int64_t GetNeedExp(const MasterdataAccessor& master, int64_t charaId, int32_t lv)
{
    return ExpRecordList(master, charaId).GetNeedExp(lv);
}

int32_t GetExpBonusTargetLv(
    const MasterdataAccessor& master, int64_t questId, MstEventTypeEnum eventType, int64_t eventId, int64_t dungeonId)
{
    // Escape and rescue battles go by event and dungeon and ignore the quest id; all others go by
    // the quest id alone.
    switch (eventType)
    {
    case MstEventTypeEnum::Escape: return GetExpBonusTargetLvEscape(master, eventId, dungeonId);
    case MstEventTypeEnum::Rescue: return GetExpBonusTargetLvRescue(master, eventId, dungeonId);
    default: return GetExpBonusTargetLvQuest(master, questId);
    }
}

int32_t GetExpBonusTargetLvQuest(const MasterdataAccessor& master, int64_t questId)
{
    const auto quest = questId > 0 ? master.Get<MstQuestRecord>().Get(questId) : nullptr;
    const auto layer = GetWorldLayerId(GetMapMasterRecord(quest, master).first, master);
    // Only quests of the main story have a target level. A negative one reads as 0, which
    // GetExpBonus takes as no bonus.
    return IsMainStory(layer) ? std::max(quest->ExpBonusTargetLv, 0) : 0;
}

int32_t GetExpBonusTargetLvRescue(const MasterdataAccessor& master, int64_t eventId, int64_t dungeonId)
{
    if (eventId <= 0 || dungeonId <= 0)
        return 0;
    const auto rescue = master.Get<MstRescueRecord>().Get(eventId);
    // The first floor with this dungeon decides, even if its level is 0.
    for (const auto& floor : GetLayerFloorSet(rescue, master))
        if (floor->DungeonId == dungeonId)
            return std::max(floor->ExpBonusTargetLv, 0);
    return 0;
}

int32_t GetExpBonusTargetLvEscape(const MasterdataAccessor& master, int64_t eventId, int64_t dungeonId)
{
    if (eventId <= 0 || dungeonId <= 0)
        return 0;
    for (const auto& course : master.Get<MstEscapeDungeonSetRecord>().Each(eventId))
        if (course.DungeonId == dungeonId)
            return std::max(course.ExpBonusTargetLv, 0);
    return 0;
}

int64_t GetExpBonus(const MasterdataAccessor& master, int32_t targetLv, int32_t charaLv, int64_t addExp)
{
    if (targetLv < 1)
        return 0;
    // Negative for a character below the target: level 8 against 10 gives -2, which a row from -5
    // to -1 covers. Both ends of a row's range belong to it.
    const int64_t diff = charaLv - targetLv;
    const auto bonus = master.Get<MstCharaExpBonusRecord>().Find(
        [&](const auto& row) { return row.Id > 0 && row.LvDiffStart <= diff && diff <= row.LvDiffEnd; });
    // This is the extra alone, without addExp itself, and 0 where no row covers the difference.
    return bonus ? int64_t(addExp * FixedValueInt64::OfHundredths(bonus->BonusRate)) : 0;
}

} // namespace Shared::CalcCharaLv
