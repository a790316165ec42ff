/*
 * Turns the script's records into events and links them by GUID. IndexEvents fills the list and
 * the index and resolves the chains; the other methods look events up there or walk the records,
 * so they find nothing before it has run.
 */
#include "dungeon/map/DungeonMap.hpp"

#include <algorithm>

namespace App
{

void DungeonMap::IndexEvents()
{
    for (SerializeEventData& record : _serializeEventList)
        if (const Ref<EventRT_Base> event = record.GetEventData())
        {
            event->GUID = record.Guid;
            if (!record.Name.empty())
                event->SetName(record.Name);
            _eventList.push_back(event);
            // Of two records with the same GUID the first is found by name, though both stay in
            // the list.
            _eventsByGuid.try_emplace(record.Guid, event);
        }
    // Linking waits until all events are indexed, since a chain may name an event further down. An
    // unknown GUID leaves a null in the chain, so both arrays keep the same length and order.
    for (const auto& event : _eventList)
    {
        event->ChainEventArray.clear();
        for (const std::string& guid : event->ChainEventGUIDArray)
            event->ChainEventArray.push_back(GetDungeonEvent(guid));
    }
    _startEvent = GetDungeonEvent(_startEventGUID);
}

Ref<EventRT_Base> DungeonMap::GetDungeonEvent(const std::string& guid) const
{
    const auto found = _eventsByGuid.find(guid);
    return found == _eventsByGuid.end() || guid.empty() ? nullptr : found->second;
}

const SerializeEventData* DungeonMap::GetParentSerializeEventData(const std::string& guid) const
{
    const auto leadsThere = [&](const SerializeEventData& record)
    {
        const auto event = GetDungeonEvent(record.Guid);
        return event && std::ranges::find(event->ChainEventGUIDArray, guid) != event->ChainEventGUIDArray.end();
    };
    const auto found = std::ranges::find_if(_serializeEventList, leadsThere);
    return found == _serializeEventList.end() ? nullptr : &*found;
}

std::vector<const SerializeEventData*> DungeonMap::GetSeniorSerializeEventDatas(const std::string& guid) const
{
    const SerializeEventData* parent = GetParentSerializeEventData(guid);
    if (!parent)
        return {};
    std::vector<const SerializeEventData*> seniors = {parent};
    // The parent's event exists here, as the search for the parent demanded it. Just its direct
    // chain is added, the asked event included; GUIDs without a record are passed over.
    for (const std::string& next : GetDungeonEvent(parent->Guid)->ChainEventGUIDArray)
        if (const auto found = std::ranges::find(_serializeEventList, next, &SerializeEventData::Guid);
            found != _serializeEventList.end())
            seniors.push_back(&*found);
    return seniors;
}

} // namespace App
