#pragma once
#include "hub/ClientTemporaryData.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "hub/party/PartyStore.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "hub/session/AccountCommands.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "hub/session/CheckAppTime.hpp"
#include "hub/session/HubPlayerView.hpp"
#include "hub/session/MasterState.hpp"
#include "hub/session/ServiceEnd.hpp"

namespace App
{

// The client's picture of the player and every command to the game server, put together from its parts, each in a file
// of its own. A command is a routine that hands its answer to a callback:
//   co_yield DataManager::Instance()->SendLogin(answer);
// A part adds what it works out from the player's data to _onMerged and its like; the order of this list is the order
// in which those run.
class DataManager final : public AccountCommands,
                          public MasterState,
                          public ServiceEnd,
                          public AssetUpkeep,
                          public FunctionLocks,
                          public PlayingQuest,
                          public PartyStore
{
public:
    void ClearWorkData(); // whatever belongs to one login; the design data stay

    static App::ClientTemporaryData& ClientTemporaryData() { return Instance()->_clientTemporaryData; }

    double ScreenSleepThresholdMinutes = 30; // without a touch, until the device may turn off its screen
    void SetUpdateScreenSleep(bool enable); // while off, the screen stays on

private:
    void OnSingletonAwake() override;
    void OnSingletonDestroy() override;
    void EachFrame() override;
    void AfterFrame() override { _unloadUnusedAssetsControl.UpdateStatus(); }
    void UpdateScreenSleep();
    void OnBackgroundChange(bool isBehind);

    App::ClientTemporaryData _clientTemporaryData;
    CheckAppTime _checkAppTime;
    HubPlayerView _playerView{*this};
    Time _applicationPauseStartServerTime; // none while the app is in front
    double _lastTouchTime = 0; // real time
    bool _enableUpdateScreenSleep = true;
};

} // namespace App
