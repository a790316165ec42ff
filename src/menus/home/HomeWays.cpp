/*
 * Works out, for a button type or a serial event, which scene it leads to or which notice explains
 * why it doesn't. A result has a scene and no notice, a notice and no scene, or neither. IsLocked
 * is set only by some of the function lock checks; a closed time window gives just a notice, so a
 * button can look open and still lead nowhere. Each call works from the state at that moment.
 */
#include "menus/home/HomeWays.hpp"

#include "core/Message.hpp"
#include "data/rules/common/MstEventTypeEnumExtensions.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "hub/home/HomeState.hpp"
#include "records/master/home.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

namespace
{

using StaticScene = SceneDefine::StaticScene;

HomeWay Closed(MstMessageTypeEnum notice) { return {{}, Message::Get(notice)}; }

HomeWay GetWay(MstLockFunctionEnum function, StaticScene scene)
{
    if (const auto lock = Hub<FunctionLocks>()->IsFunctionLock(function))
        return {{}, lock.Message, true};
    return {scene, {}};
}

StaticScene GetEventScene(MstEventTypeEnum serialEvent)
{
    // Whatever is neither Rescue nor Escape ends up at WallDefense, so callers have to pass a
    // serial event.
    return serialEvent == MstEventTypeEnum::Rescue ? StaticScene::Rescue
        : serialEvent == MstEventTypeEnum::Escape  ? StaticScene::Escape
                                                   : StaticScene::WallDefense;
}

HomeWay GetEventWay()
{
    const auto event = HomeState::GetHomeButtonDisplayEventInfo();
    if (!event)
        return Closed(MstMessageTypeEnum::MsgCloseEvent);
    // Looked up before it decides anything, because the finished case below needs it too: only
    // players without the lock are told to wait for the result.
    const auto lock = Hub<FunctionLocks>()->IsFunctionLock(event->EventType);
    if (event->IsPlayEndToRewardEnd())
    {
        HomeWay way = Closed(MstMessageTypeEnum::EventFinished);
        if (!lock)
            way.Notice += "\n" + Message::Get(MstMessageTypeEnum::MsgWaitForEventResult);
        return way;
    }
    // This comes before the lock, so a locked player hears that the event is closed when it is
    // neither playable nor announced.
    if (!event->IsPlayable() && !event->IsInfoToPlay())
        return Closed(MstMessageTypeEnum::MsgCloseEvent);
    // IsLocked stays false here, unlike in the overload for a given event: the button looks open,
    // and the tap tells the lock message.
    if (lock)
        return {{}, lock.Message};
    if (event->IsInfoToPlay())
        return Closed(MstMessageTypeEnum::NotPlayableEventInfo);
    return {GetEventScene(event->EventType), {}};
}

HomeWay GetSeasonChallengeWay()
{
    const HomeWay way = GetWay(MstLockFunctionEnum::PlaySeasonChallengeEvent, StaticScene::SeasonChallenge);
    // The window matters only once the function is unlocked; a locked player keeps the lock
    // message even when no season runs.
    if (way.Scene && !EventWindows::GetEventTimeInfoList(false).GetPlayable(MstEventTypeEnum::SeasonChallenge))
        return Closed(MstMessageTypeEnum::NotPlayableEventInfoShort);
    return way;
}

HomeWay GetStoryTourWay()
{
    const auto tours = EventWindows::GetEventTimeInfoList(false).GetInfoToRewardEndList(MstEventTypeEnum::StoryTour);
    if (tours.empty())
        return {};
    // Only the first tour in the list decides, even if a later one could already be entered.
    if (!tours.front().IsPlayToRewardEnd())
        return Closed(MstMessageTypeEnum::NotPlayableEventInfo);
    return {StaticScene::StoryTour, {}};
}

} // namespace

HomeWay GetEventWay(MstEventTypeEnum serialEvent)
{
    if (!IsSerial(serialEvent))
        return {};
    if (const auto lock = Hub<FunctionLocks>()->IsFunctionLock(serialEvent))
        return {{}, lock.Message, true};
    const auto events = EventWindows::GetEventTimeInfoList(false);
    const auto* playable = events.GetPlayableSerialEvent();
    // While Rescue is playable, asking for Escape ends here with the notice.
    if (!playable || playable->EventType != serialEvent)
        return Closed(MstMessageTypeEnum::NotPlayableEventInfo);
    return {GetEventScene(serialEvent), {}};
}

HomeWay GetHomeWay(MstHomeButtonTypeEnum type)
{
    switch (type)
    {
    case MstHomeButtonTypeEnum::Event: return GetEventWay();
    case MstHomeButtonTypeEnum::WorldMap: return GetWay(MstLockFunctionEnum::PlayWorldQuest, StaticScene::WorldMap);
    case MstHomeButtonTypeEnum::SeasonChallenge: return GetSeasonChallengeWay();
    case MstHomeButtonTypeEnum::StoryTour: return GetStoryTourWay();
    // From here on no lock or time is checked; the scene is returned as it is.
    case MstHomeButtonTypeEnum::DungeonSelect: return {StaticScene::DungeonSelectMap, {}};
    case MstHomeButtonTypeEnum::Varnel: return {StaticScene::Varnel, {}};
    case MstHomeButtonTypeEnum::Gacha: return {StaticScene::GachaMenu, {}};
    case MstHomeButtonTypeEnum::Party: return {StaticScene::PartyEdit, {}};
    case MstHomeButtonTypeEnum::Mission: return {StaticScene::Mission, {}};
    case MstHomeButtonTypeEnum::Shop: return {StaticScene::Shop, {}};
    case MstHomeButtonTypeEnum::AbilityPanel: return {StaticScene::AbilityPanelEdit, {}};
    case MstHomeButtonTypeEnum::WeaponCustom: return {StaticScene::WeaponCustom, {}};
    case MstHomeButtonTypeEnum::SpiritCustom: return {StaticScene::SpiritCustom, {}};
    case MstHomeButtonTypeEnum::RarityBreak: return {StaticScene::RarityBreak, {}};
    default: return {};
    }
}

} // namespace App
