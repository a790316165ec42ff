#pragma once
#include "hub/HubBase.hpp"
#include "records/master/common.hpp"
#include "records/user/chara.hpp"

namespace App
{

// Where the story map opens next, for whoever sends the player there.
struct DungeonSelectMapTemporaryData
{
    int64_t InitMapId = 0, InitPlaceId = 0; // 0 for none
    MstQuestDifficultyEnum InitDifficulty{};
    bool OpenQuestDetail = false; // of that place, once the map is ready

    void Clear() { *this = {.InitDifficulty = MstQuestDifficultyEnum::Origin}; }
};

// What screens hand to each other, until the player is back at the title.
struct ClientTemporaryData
{
    App::DungeonSelectMapTemporaryData DungeonSelectMapTemporaryData;
    int64_t NewOpenPlaceId = 0; // the story map shows its path opening
    bool DontPlayOpenMapEffect = false;
    int64_t ClearQuestId = 0; // of the coast, just won
    int64_t ForceOpenQuestId = 0; // its place there opens at once
    int64_t ForceOpenEventPlaceId = 0; // the same for a place that is there for a while; it comes before the others
    int32_t LastHomeTalkStyleIndex = 0; // which of the home's characters talks next
    int32_t CurrentSeasonChallengePartyNo = 0; // chosen since the last start; below 1 means none
    Ref<PlayerStyleData> LastRarityBreakStyleDataClone; // the style as it was, for the presentation of its rise
    Time CheckReloginSuspendStartTime; // when the app was paused, by the device's clock
};

class TemporaryData : public virtual HubBase
{
public:
    App::ClientTemporaryData ClientTemporaryData;

protected:
    TemporaryData()
    {
        _onClearWorkData.Add({this, [this] { ClientTemporaryData = {}; }});
    }
};

} // namespace App
