#pragma once
#include "data/queries/event/EventTimeInfoList.hpp"
#include "data/queries/lists/FilterParamExtensions.hpp"
#include "hub/party/PartyEditQuestInfo.hpp"
#include "records/user/gear.hpp"

namespace App
{

// One thing of a list that may be filtered. Only one of these is set.
struct FilterCheckSetting
{
    App::FilterMode FilterMode{}; // of the list: it tells which of a thing's abilities count
    Ref<PlayerStyleData> Style;
    Ref<WeaponData> Weapon;
    Ref<SpiritData> Spirit;
    Ref<AccessoryData> Accessory;
    Ref<MagicStoneData> MagicStone;

    MstEventTypeEnum EventTypeEnum = MstEventTypeEnum::Normal; // what the list is opened for
    const App::EventTimeInfoList* EventTimeInfoList = nullptr; // none: events don't matter
    const PartyEditQuestInfo* QuestInfo = nullptr;
};

// Whether the filter hides that thing. Without any thing: whether it could hide something at all.
bool IsFiltering(const FilterParam& filter, const FilterCheckSetting& setting = {});

// Whether some things of that kind count more in the quest, or in an event that can be played now.
bool IsEventBonusOffered(FilterParam::CheckEventFilterType type, const PartyEditQuestInfo* quest);
// Drops the wish for such things where there are none: a choice that was kept must not empty a list after the event.
void UpdateIsEventBonus(FilterParam* param, FilterParam::CheckEventFilterType type, MstEventTypeEnum eventType,
    const PartyEditQuestInfo* quest);

bool IsListed(const List<int64_t>& ids, int64_t id); // 0 never is

} // namespace App
