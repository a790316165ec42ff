/*
 * Names the scenes by enumerator and turns one into the text that scene calls take. The spelling
 * of an enumerator is what counts here: renaming one changes the scene that is asked for.
 */
#pragma once
#include "base/Enum.hpp"
#include "core/App.hpp"

#include <string>

namespace App::SceneDefine
{

// Every scene that the client knows by name. The scene files are called like this.
enum class StaticScene
{
    Init,
    Logo,
    Title,
    Prologue,
    Home,
    DungeonSelectMap,
    WorldMap,
    AbilityPanelEdit,
    PartyEdit,
    WeaponCustom,
    Varnel,
    SpiritCustom,
    RarityBreak,
    GachaMenu,
    GachaOpen,
    EventGacha,
    Shop,
    Mission,
    DungeonSystem,
    DramaSystem,
    BattleSystem,
    DestinyChoiceSystem,
    CampSystem,
    Quest,
    QuestResult,
    BondResult,
    WorldLayerResult,
    WallDefense,
    DungeonSystemPrologue,
    Escape,
    DungeonSystemEscape,
    EscapeResult,
    Rescue,
    DungeonSystemRescue,
    RescueResult,
    RankingResult,
    MusicRoom,
    SeasonChallenge,
    StoryTour,
    ContributionResult,
    RecollectionHome,
    RecollectionVarnel,
    RecollectionCharacter,
    RecollectionModelViewer,
};

// StaticScene::Home gives "Home", with no directory in front. SequenceManager's Controller
// therefore leaves its Directory empty for such a name.
inline std::string GetName(StaticScene scene) { return std::string(NameOf(scene)); }

} // namespace App::SceneDefine
