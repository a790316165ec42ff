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

using Scene = SceneDefine::StaticScene;

HomeWay Closed(MstMessageTypeEnum notice) { return {{}, Message::Get(notice)}; }

HomeWay GetWay(MstLockFunctionEnum function, Scene scene)
{
    if (const auto lock = Hub<FunctionLocks>()->IsFunctionLock(function))
        return {{}, lock.Message, true};
    return {scene, {}};
}

Scene GetEventScene(MstEventTypeEnum serialEvent)
{
    return serialEvent == MstEventTypeEnum::Rescue ? Scene::Rescue
        : serialEvent == MstEventTypeEnum::Escape  ? Scene::Escape
                                                   : Scene::WallDefense;
}

HomeWay GetEventWay()
{
    const auto event = HomeState::GetHomeButtonDisplayEventInfo();
    if (!event)
        return Closed(MstMessageTypeEnum::MsgCloseEvent);
    const auto lock = Hub<FunctionLocks>()->IsFunctionLock(event->EventType);
    if (event->IsPlayEndToRewardEnd())
    {
        HomeWay way = Closed(MstMessageTypeEnum::EventFinished);
        if (!lock)
            way.Notice += "\n" + Message::Get(MstMessageTypeEnum::MsgWaitForEventResult);
        return way;
    }
    if (!event->IsPlayable() && !event->IsInfoToPlay())
        return Closed(MstMessageTypeEnum::MsgCloseEvent);
    if (lock)
        return {{}, lock.Message};
    if (event->IsInfoToPlay())
        return Closed(MstMessageTypeEnum::NotPlayableEventInfo);
    return {GetEventScene(event->EventType), {}};
}

HomeWay GetSeasonChallengeWay()
{
    const HomeWay way = GetWay(MstLockFunctionEnum::PlaySeasonChallengeEvent, Scene::SeasonChallenge);
    if (way.Scene && !EventWindows::GetEventTimeInfoList(false).GetPlayable(MstEventTypeEnum::SeasonChallenge))
        return Closed(MstMessageTypeEnum::NotPlayableEventInfoShort);
    return way;
}

HomeWay GetStoryTourWay()
{
    const auto tours = EventWindows::GetEventTimeInfoList(false).GetInfoToRewardEndList(MstEventTypeEnum::StoryTour);
    if (tours.empty())
        return {};
    if (!tours.front().IsPlayToRewardEnd())
        return Closed(MstMessageTypeEnum::NotPlayableEventInfo);
    return {Scene::StoryTour, {}};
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
    if (!playable || playable->EventType != serialEvent)
        return Closed(MstMessageTypeEnum::NotPlayableEventInfo);
    return {GetEventScene(serialEvent), {}};
}

HomeWay GetHomeWay(MstHomeButtonTypeEnum type)
{
    switch (type)
    {
    case MstHomeButtonTypeEnum::Event: return GetEventWay();
    case MstHomeButtonTypeEnum::WorldMap: return GetWay(MstLockFunctionEnum::PlayWorldQuest, Scene::WorldMap);
    case MstHomeButtonTypeEnum::SeasonChallenge: return GetSeasonChallengeWay();
    case MstHomeButtonTypeEnum::StoryTour: return GetStoryTourWay();
    case MstHomeButtonTypeEnum::DungeonSelect: return {Scene::DungeonSelectMap, {}};
    case MstHomeButtonTypeEnum::Varnel: return {Scene::Varnel, {}};
    case MstHomeButtonTypeEnum::Gacha: return {Scene::GachaMenu, {}};
    case MstHomeButtonTypeEnum::Party: return {Scene::PartyEdit, {}};
    case MstHomeButtonTypeEnum::Mission: return {Scene::Mission, {}};
    case MstHomeButtonTypeEnum::Shop: return {Scene::Shop, {}};
    case MstHomeButtonTypeEnum::AbilityPanel: return {Scene::AbilityPanelEdit, {}};
    case MstHomeButtonTypeEnum::WeaponCustom: return {Scene::WeaponCustom, {}};
    case MstHomeButtonTypeEnum::SpiritCustom: return {Scene::SpiritCustom, {}};
    case MstHomeButtonTypeEnum::RarityBreak: return {Scene::RarityBreak, {}};
    default: return {};
    }
}

} // namespace App
