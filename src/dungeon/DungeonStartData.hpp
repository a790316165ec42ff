#pragma once
#include "dungeon/DungeonDefine.hpp"
#include "engine/Callback.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "records/master/tutorial.hpp"
#include "records/user/dungeon_run.hpp"

namespace App
{

// What whoever sends the crew into a dungeon hands over.
struct DungeonStartData
{
    DungeonDefine::SystemMode SystemMode{};
    MstTutorialTypeEnum Tutorial{};
    int64_t QuestId = 0; // none in events
    int64_t WorldLayerId = 0;
    int64_t DungeonId = 0;
    int64_t MapPlaceId = 0;
    int64_t QuestElementSubId = 0; // what the dungeon is to its quest
    bool Restart = false; // goes on with the run that was saved
    Ref<ClientPartyData> PartyData; // the run works on a copy
    Ref<DungeonLotteryData> LotteryData; // what the server has drawn
    Callback<void(std::string sceneName)> OnClickTransitionScene; // where a lost run's player wants to go
    float DungeonDepth = -1; // below 0 it isn't shown
    int64_t EventId = 0;
    bool IsNeedHpInitialized = true;
    bool IsInheritParty = false; // of a rescue that goes on
    int64_t RescueLayer = 0, RescueFloor = 0;

    bool IsValid() const;
};

} // namespace App
