/*
 * Runs one additive scene through SequenceManager and moves the active scene along with it. Load
 * keeps the path, which Unload later needs to find the scene again.
 */
#include "core/SceneLoader.hpp"

#include "core/CoreHooks.hpp"
#include "core/SequenceManager.hpp"

namespace App
{

Routine SceneLoader::Load(std::string scenePath)
{
    if (scenePath.empty())
        co_return;
    _scenePath = std::move(scenePath);
    co_yield SequenceManager::Instance()->LoadAdditiveAsync(_scenePath);
    SetActiveScene(GetSceneName());
}

Routine SceneLoader::Unload(std::string activeSceneName)
{
    // The other scene takes over before this one goes, and does so even when nothing was loaded
    // here.
    SetActiveScene(activeSceneName);
    if (GetSceneName().empty())
        co_return;
    co_yield SequenceManager::Instance()->UnloadAsync(GetSceneName());
    co_yield CoreHooks::UnloadUnusedAssets();
    _scenePath.clear();
}

std::string SceneLoader::GetSceneName() const { return SequenceManager::Controller(_scenePath).LevelName; }

void SceneLoader::SetActiveScene(const std::string& sceneName)
{
    if (!sceneName.empty())
        Scene::SetActive(sceneName);
}

} // namespace App
