/*
 * Carries a camp from the screen the player comes from and back again: it loads the camp's scene
 * on top, lets CampSystem run the evening and then takes the scene away. Start, play and unload
 * have to come in that order, since the name of the scene to return to is kept at the start and
 * used at the end. CampSystem is looked up anew in each step; where there is none, the camp counts
 * as finished and the callers pass straight on to unloading.
 */
#include "camp/CampManager.hpp"

#include "audio/AudioManager.hpp"
#include "camp/CampSystem.hpp"
#include "core/SceneDefine.hpp"
#include "core/SequenceManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dungeon/DungeonHooks.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "map/MapHooks.hpp"

namespace App
{

HOVRA_COMPONENT(CampManager)

namespace
{

std::string SceneName() { return SceneDefine::GetName(SceneDefine::StaticScene::CampSystem); }

Routine PlayToEnd()
{
    const auto camp = CampManager::Instance();
    co_yield camp->PlayCamp();
    // Without a camp this ends at once, as a missing system counts as finished.
    while (!camp->IsCampFinished())
        co_yield Frame{};
    if (!NowLoading::Instance()->IsShow()) // everybody rests
        co_yield NowLoading::Instance()->ShowAndWaitFinish();
}

Routine PlayAfterRun(Ref<CampSetting> setting, std::string activeSceneName)
{
    const auto camp = CampManager::Instance();
    co_yield camp->StartCamp(setting, activeSceneName);
    co_yield PlayToEnd();
    co_yield camp->UnloadCamp();
}

} // namespace

// A run gets the whole way as one routine, while the map gets start, play and unload apart and has
// to call them in that order itself.
void JoinCamp()
{
    DungeonHooks::PlayCamp = &PlayAfterRun;
    MapHooks::StartCamp = {Always, [](Ref<CampSetting> setting, std::string returnSceneName)
        { return CampManager::Instance()->StartCamp(std::move(setting), std::move(returnSceneName)); }};
    MapHooks::PlayCamp = &PlayToEnd;
    MapHooks::UnloadCamp = {Always, [] { return CampManager::Instance()->UnloadCamp(); }};
}

Routine CampManager::StartCamp(Ref<CampSetting> setting, std::string returnActiveSceneName)
{
    AudioManager::StopAll();
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    // Kept because UnloadCamp takes no name of its own.
    _returnActiveSceneName = std::move(returnActiveSceneName);
    co_yield SequenceManager::Instance()->LoadAdditiveAsync(SceneName());
    const auto system = CampSystem::Instance();
    if (!system)
        co_return;
    system->Setup(setting);
    // Finished ends the wait too: a camp without a field goes from loading straight to Finish, and
    // waiting for Ready alone would hang.
    while (system && !system->IsReady() && !system->IsFinished())
        co_yield Frame{};
}

Routine CampManager::PlayCamp()
{
    const auto system = CampSystem::Instance();
    if (!system || system->IsFinished())
        co_return;
    system->Play();
    co_yield NowLoading::Instance()->HideAndWaitFinish();
}

bool CampManager::IsCampFinished() const
{
    const auto system = CampSystem::Instance();
    return !system || system->IsFinished();
}

Routine CampManager::UnloadCamp()
{
    if (const auto system = CampSystem::Instance())
        co_yield system->Unload(_returnActiveSceneName);
    // The former scene becomes active before the camp's scene goes, so that the active scene is
    // not the one being unloaded.
    Scene::SetActive(_returnActiveSceneName);
    co_yield SequenceManager::Instance()->UnloadAsync(SceneName());
    co_yield AssetUpkeep::RequestAndWaitUnloadUnusedAssets(true);
}

} // namespace App
