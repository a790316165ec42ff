/*
 * Writes two labels, the name of the place and the distance to the way out, which can be set in
 * either order. The mode decides which table the name comes from and which of the ids are read;
 * the others are ignored.
 */
#include "dungeon/minimap/DungeonMiniMapDetailInfo.hpp"

#include "core/Message.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/event/MstRescueRecordExtensions.hpp"
#include "records/master/escape.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"
#include "records/master/rescue.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonMiniMapDetailInfo)

void DungeonMiniMapDetailInfo::Bind(SceneFields& fields) { fields.Bind(NAMED(_dungeonName, _remainExitDistance)); }

void DungeonMiniMapDetailInfo::SetInfo(DungeonDefine::SystemMode mode, int64_t questId, int64_t dungeonId,
    int64_t eventId, int64_t rescueLayerId, int64_t rescueFloorId)
{
    const MasterdataAccessor& master = Master();
    switch (mode)
    {
    case DungeonDefine::SystemMode::Default:
    case DungeonDefine::SystemMode::Prologue:
        // Default and Prologue need the quest id alone.
        if (const auto quest = master.Get<MstQuestRecord>().Get(questId))
            UIUtil::SetText(_dungeonName, quest->DisplayName);
        break;
    case DungeonDefine::SystemMode::Escape:
        // The event id is matched against the row's own Id, and the dungeon must fit too; a row
        // that meets one condition is not enough.
        if (const auto course = master.Get<MstEscapeDungeonSetRecord>().Find(
                [=](const auto& row) { return row.Id == eventId && row.DungeonId == dungeonId; }))
            UIUtil::SetText(_dungeonName, course->DisplayName);
        break;
    case DungeonDefine::SystemMode::Rescue:
        // Takes the name of the floor, found by layer and floor id together.
        if (const auto floor =
                GetLayerFloorRecord(master.Get<MstRescueLayerFloorRecord>(), rescueLayerId, rescueFloorId))
            UIUtil::SetText(_dungeonName, floor->FloorName);
        break;
    }
}

void DungeonMiniMapDetailInfo::SetRemainExitDistance(float distance)
{
    UIUtil::SetText(_remainExitDistance,
        Message::Get(MstMessageTypeEnum::Destination) + "：" + DungeonDefine::GetDistanceStr(distance));
}

} // namespace App
