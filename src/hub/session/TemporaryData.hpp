#pragma once
#include "hub/HubBase.hpp"
#include "records/master/common.hpp"
#include "records/user/chara.hpp"

namespace App
{

// What the game remembers until the player is back at the title. What one screen tells the next goes by Screen::GoTo.
struct ClientTemporaryData
{
    int64_t NewOpenPlaceId = 0; // the story map shows its path opening
    int64_t ForceOpenQuestId = 0; // begun on the coast and not won: the coast opens next at its place
    int64_t NightMapId = 0; // a ribbon has opened it: whoever closes the record book's scene gets there
    int32_t LastHomeTalkStyleIndex = 0; // which of the home's characters talks next
    int32_t CurrentSeasonChallengePartyNo = 0; // chosen since the last start; below 1 means none
    Ref<PlayerStyleData> LastRarityBreakStyleDataClone; // the style as it was, for the presentation of its rise
    Time CheckReloginSuspendStartTime; // when the app was paused, by the device's clock
};

class TemporaryData : public virtual HubBase
{
public:
    App::ClientTemporaryData ClientTemporaryData;
    void ClearStaticData() { ClientTemporaryData.ForceOpenQuestId = 0; } // whoever comes home begins anew

protected:
    TemporaryData()
    {
        _onClearWorkData.Add({this, [this] { ClientTemporaryData = {}; }});
    }
};

} // namespace App
