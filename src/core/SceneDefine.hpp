#pragma once
#include "base/Enum.hpp"
#include "core/App.hpp"

#include <cstdint>
#include <string>

// Every scene that the client knows by name. The scene files are called like this.
#define STATIC_SCENES(SCENE) \
    SCENE(Init) \
    SCENE(Logo) \
    SCENE(Title) \
    SCENE(Prologue) \
    SCENE(Home) \
    SCENE(DungeonSelectMap) \
    SCENE(WorldMap) \
    SCENE(AbilityPanelEdit) \
    SCENE(PartyEdit) \
    SCENE(WeaponCustom) \
    SCENE(Varnel) \
    SCENE(SpiritCustom) \
    SCENE(RarityBreak) \
    SCENE(GachaMenu) \
    SCENE(GachaOpen) \
    SCENE(EventGacha) \
    SCENE(Shop) \
    SCENE(Mission) \
    SCENE(DungeonSystem) \
    SCENE(DramaSystem) \
    SCENE(BattleSystem) \
    SCENE(DestinyChoiceSystem) \
    SCENE(CampSystem) \
    SCENE(Quest) \
    SCENE(QuestResult) \
    SCENE(BondResult) \
    SCENE(WorldLayerResult) \
    SCENE(WallDefense) \
    SCENE(DungeonSystemPrologue) \
    SCENE(Escape) \
    SCENE(DungeonSystemEscape) \
    SCENE(EscapeResult) \
    SCENE(Rescue) \
    SCENE(DungeonSystemRescue) \
    SCENE(RescueResult) \
    SCENE(RankingResult) \
    SCENE(MusicRoom) \
    SCENE(SeasonChallenge) \
    SCENE(StoryTour) \
    SCENE(ContributionResult) \
    SCENE(RecollectionHome) \
    SCENE(RecollectionVarnel) \
    SCENE(RecollectionCharacter) \
    SCENE(RecollectionModelViewer)

namespace App::SceneDefine
{

#define SCENE(name) name,
enum class StaticScene : int32_t
{
    STATIC_SCENES(SCENE)
};
#undef SCENE

} // namespace App::SceneDefine

#define SCENE(name) {#name, int64_t(App::SceneDefine::StaticScene::name)},
ENUM_MEMBERS(App::SceneDefine::StaticScene, STATIC_SCENES(SCENE));
#undef SCENE
#undef STATIC_SCENES

namespace App::SceneDefine
{

inline std::string GetName(StaticScene scene) { return std::string(NameOf(scene)); }

} // namespace App::SceneDefine
