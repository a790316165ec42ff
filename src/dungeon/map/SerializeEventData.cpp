/*
 * Reads one record of a map's script and hands out the event that its type asks for. GetEventData
 * prefers the event that was bound with the record and otherwise lets CreateEventRT make one with
 * defaults. A new kind needs its field in the header, in Bind and in the list of GetEventData, and
 * a line in the switch.
 */
#include "dungeon/map/SerializeEventData.hpp"

namespace App
{

using Type = DungeonEventSystem::EnumEventType;

void SerializeEventData::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(EventType, Guid));
    // A record usually carries the field of its own kind at most, so all of them may be absent.
    fields.BindOptional(NAMED(Name, _RTBattle, _RTGameObject, RtFlagCtrl, _RTLog, _RTNOP, _RTTestDialog, _RTTimeWait,
        _RTEnemyPop, _RTDrama, _RTRandomDrama, _RTUICtrl, _RTPlaySE, _RTPlayVOICE, _RTPlayBGM, _RTMessage,
        _RTDoorSwitch, _RTAutoStop, _RTBranch, _RTPostEffect, _RTChangeCamera, _RTExit, _RTForceExit, _RTTutorial,
        _RTDistinyBranch, _RTKingSignBranch));
}

Ref<EventRT_Base> SerializeEventData::CreateEventRT(Type type)
{
    // Names the new event after its class, such as EventRT_Message; IndexEvents replaces that if
    // the record has a name of its own.
    const auto make = []<class T>(const char* name, Ref<T> event) -> Ref<EventRT_Base>
    {
        event->SetName(name);
        return event;
    };
// Kind and Class are given separately because they differ at times, as with PlaySE and
// EventRT_PlaySe.
#define HOVRA_KIND(Kind, Class) \
    case Type::Kind: return make(#Class, MakeRef<Class>())
    switch (type)
    {
        HOVRA_KIND(Nop, EventRT_Nop);
        HOVRA_KIND(Battle, EventRT_Battle);
        HOVRA_KIND(GameObject, EventRT_GameObject);
        HOVRA_KIND(FlagCtrl, EventRT_FlagCtrl);
        HOVRA_KIND(TimeWait, EventRT_TimeWait);
        HOVRA_KIND(Log, EventRT_Log);
        HOVRA_KIND(TestDialog, EventRT_TestDialog);
        HOVRA_KIND(Drama, EventRT_Drama);
        HOVRA_KIND(UICtrl, EventRT_UICtrl);
        HOVRA_KIND(PlaySE, EventRT_PlaySe);
        HOVRA_KIND(PlayVOICE, EventRT_PlayVoice);
        HOVRA_KIND(PlayBGM, EventRT_PlayBgm);
        HOVRA_KIND(Branch, EventRT_Branch);
        HOVRA_KIND(PostEffect, EventRT_PostEffect);
        HOVRA_KIND(ChangeCamera, EventRT_ChangeCamera);
        HOVRA_KIND(Exit, EventRT_Exit);
        HOVRA_KIND(ForceExit, EventRT_ForceExit);
        HOVRA_KIND(Tutorial, EventRT_Tutorial);
        HOVRA_KIND(DistinyBranch, EventRT_DistinyBranch);
        HOVRA_KIND(EnemyPop, EventRT_EnemyPop);
        HOVRA_KIND(RandomDrama, EventRT_RandomDrama);
        HOVRA_KIND(Message, EventRT_Message);
        HOVRA_KIND(DoorSwitch, EventRT_DoorSwitch);
        HOVRA_KIND(AutoStop, EventRT_AutoStop);
        HOVRA_KIND(KingSignBranch, EventRT_KingSignBranch);
    // These two types have no class and end at the null below.
    case Type::None:
    case Type::Instantiate: break;
    }
#undef HOVRA_KIND
    return nullptr;
}

Ref<EventRT_Base> SerializeEventData::GetEventData()
{
    const Ref<EventRT_Base> all[] = {_RTBattle, _RTGameObject, RtFlagCtrl, _RTLog, _RTNOP, _RTTestDialog, _RTTimeWait,
        _RTEnemyPop, _RTDrama, _RTRandomDrama, _RTUICtrl, _RTPlaySE, _RTPlayVOICE, _RTPlayBGM, _RTMessage,
        _RTDoorSwitch, _RTAutoStop, _RTBranch, _RTPostEffect, _RTChangeCamera, _RTExit, _RTForceExit, _RTTutorial,
        _RTDistinyBranch, _RTKingSignBranch};
    // A field counts just when its event is of the record's type; one filled in for another kind
    // is ignored.
    for (const auto& event : all)
        if (event && event->EventType == EventType)
            return event;
    // The new event is not stored in the record, so a second call makes another one. IndexEvents
    // therefore calls this once for a record and keeps the result.
    return CreateEventRT(EventType); // the file has left out a kind without fields
}

} // namespace App
