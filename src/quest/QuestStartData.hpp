#pragma once
#include "base/Ref.hpp"
#include "records/protocol/quest.hpp"
#include "records/user/dungeon_run.hpp"

#include <string>

namespace App
{

// Which quest is played, and where its player comes from. The run goes on writing into it.
struct QuestStartData
{
    int64_t WorldLayerId = 0, MapPlaceId = 0; // 0 outside the story map
    int64_t QuestId = 0;
    int64_t QuestElementSubId = 0; // the last one played; 0 at a fresh start
    Ref<DungeonExploringData> InterruptedExploringData; // the run that goes on inside the next element
    bool Restart = false; // of an interrupted play: the server has let the player in already
    std::string ReturnSceneName; // empty means home
    float DungeonDepth = -1; // below 0 the loading screen doesn't show it
    Ref<App::ContributionBonus> ContributionBonus;
};

} // namespace App
