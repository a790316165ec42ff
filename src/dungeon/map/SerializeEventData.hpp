#pragma once
#include "dungeon/events/kinds/BranchEvents.hpp"
#include "dungeon/events/kinds/EventRT_Battle.hpp"
#include "dungeon/events/kinds/FieldChangeEvents.hpp"
#include "dungeon/events/kinds/FlowEvents.hpp"
#include "dungeon/events/kinds/SightAndSoundEvents.hpp"
#include "dungeon/events/kinds/StoryEvents.hpp"

namespace App
{

// One event of a map's script, as the map keeps it: a field for each kind, of which only that of its type counts.
//   {"EventType": "Message", "Guid": "Ten steps", "RTMessage": {"messageId": 100002101, "targetCharaId": 11012}}
struct SerializeEventData
{
    DungeonEventSystem::EnumEventType EventType = DungeonEventSystem::EnumEventType::None;
    std::string Name; // for whoever draws the map
    std::string Guid;

    Ref<EventRT_Base> GetEventData(); // none for a type without a class

    // With its defaults; none for a type without a class.
    static Ref<EventRT_Base> CreateEventRT(DungeonEventSystem::EnumEventType type);

    void Bind(SceneFields& fields);

private:
    Ref<EventRT_Battle> _RTBattle;
    Ref<EventRT_GameObject> _RTGameObject;
    Ref<EventRT_FlagCtrl> RtFlagCtrl;
    Ref<EventRT_Log> _RTLog;
    Ref<EventRT_Nop> _RTNOP;
    Ref<EventRT_TestDialog> _RTTestDialog;
    Ref<EventRT_TimeWait> _RTTimeWait;
    Ref<EventRT_EnemyPop> _RTEnemyPop;
    Ref<EventRT_Drama> _RTDrama;
    Ref<EventRT_RandomDrama> _RTRandomDrama;
    Ref<EventRT_UICtrl> _RTUICtrl;
    Ref<EventRT_PlaySe> _RTPlaySE;
    Ref<EventRT_PlayVoice> _RTPlayVOICE;
    Ref<EventRT_PlayBgm> _RTPlayBGM;
    Ref<EventRT_Message> _RTMessage;
    Ref<EventRT_DoorSwitch> _RTDoorSwitch;
    Ref<EventRT_AutoStop> _RTAutoStop;
    Ref<EventRT_Branch> _RTBranch;
    Ref<EventRT_PostEffect> _RTPostEffect;
    Ref<EventRT_ChangeCamera> _RTChangeCamera;
    Ref<EventRT_Exit> _RTExit;
    Ref<EventRT_ForceExit> _RTForceExit;
    Ref<EventRT_Tutorial> _RTTutorial;
    Ref<EventRT_DistinyBranch> _RTDistinyBranch;
    Ref<EventRT_KingSignBranch> _RTKingSignBranch;
};

} // namespace App
