#pragma once
#include "hub/battle/QuestBattles.hpp"
#include "hub/bond/Bonds.hpp"
#include "hub/camp/Camps.hpp"
#include "hub/drama/DramaSettings.hpp"
#include "hub/drama/StoryProgress.hpp"
#include "hub/dungeon/DungeonResults.hpp"
#include "hub/dungeon/DungeonRewards.hpp"
#include "hub/event/ContributionEvents.hpp"
#include "hub/event/EscapeEvents.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "hub/event/Rankings.hpp"
#include "hub/event/RescueEvents.hpp"
#include "hub/event/SeasonChallenges.hpp"
#include "hub/event/StoryTours.hpp"
#include "hub/event/WallDefenses.hpp"
#include "hub/gacha/PresentsAndDraws.hpp"
#include "hub/gear/Equipment.hpp"
#include "hub/home/HomeState.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/map/Destinies.hpp"
#include "hub/map/MapMarks.hpp"
#include "hub/map/StoryMaps.hpp"
#include "hub/panel/AbilityPanels.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/party/PartyStore.hpp"
#include "hub/prologue/ProloguePlayer.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "hub/quest/QuestResults.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "hub/session/AccountCommands.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "hub/session/CheckAppTime.hpp"
#include "hub/session/HubPlayerView.hpp"
#include "hub/session/MasterState.hpp"
#include "hub/session/ScreenSleep.hpp"
#include "hub/session/ServiceEnd.hpp"
#include "hub/session/TemporaryData.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "hub/style/Styles.hpp"

namespace App
{

// The client's picture of the player and every command to the game server, put together from its parts, each in a file
// of its own. A command hands back its answer:
//   const auto answer = co_await Hub<AccountCommands>()->SendLogin();
// A part adds what it works out from the player's data to _onMerged and its like; the order of this list is the order
// in which those run.
class DataManager final : public AccountCommands,
                          public MasterState,
                          public ServiceEnd,
                          public AssetUpkeep,
                          public Belongings,
                          public ScreenSleep,
                          public TemporaryData,
                          public FunctionLocks,
                          public EventWindows,
                          public ContributionEvents,
                          public Bonds,
                          public QuestTotals,
                          public PlayingQuest,
                          public PartyStore,
                          public ClientParties,
                          public Styles,
                          public StoryProgress,
                          public Destinies,
                          public AbilityPanels,
                          public QuestBattles,
                          public StoryMaps,
                          public MapMarks,
                          public DramaSettings,
                          public QuestEntry,
                          public DungeonRewards,
                          public Camps,
                          public DungeonResults,
                          public QuestResults,
                          public PresentsAndDraws,
                          public Equipment,
                          public ShopAndFriends,
                          public HomeState,
                          public Rankings,
                          public StoryTours,
                          public EscapeEvents,
                          public RescueEvents,
                          public WallDefenses,
                          public SeasonChallenges,
                          public ProloguePlayer
{
    void OnSingletonAwake() override;
    void OnSingletonDestroy() override;
    void EachFrame() override;
    void AfterFrame() override { _unloadUnusedAssetsControl.UpdateStatus(); }
    void OnBackgroundChange(bool isBehind);

    CheckAppTime _checkAppTime;
    HubPlayerView _playerView{*this};
    Time _applicationPauseStartServerTime; // none while the app is in front
};

} // namespace App
