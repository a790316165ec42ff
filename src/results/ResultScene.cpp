/*
 * Loads a scene on top of the running ones and makes it active. Unloading first passes the active
 * role to the named scene, then removes this one and waits for unused assets to go.
 */
#include "results/ResultScene.hpp"

#include "core/SequenceManager.hpp"
#include "hub/session/AssetUpkeep.hpp"

namespace App
{

Routine ResultScene::Load(SceneDefine::StaticScene scene)
{
    co_yield SequenceManager::Instance()->LoadAdditiveAsync(SceneDefine::GetName(scene));
    Scene::SetActive(SceneDefine::GetName(scene));
}

Routine ResultScene::Unload(SceneDefine::StaticScene scene, std::string activeSceneName)
{
    if (!activeSceneName.empty())
        Scene::SetActive(activeSceneName);
    co_yield SequenceManager::Instance()->UnloadAsync(SceneDefine::GetName(scene));
    co_yield AssetUpkeep::RequestAndWaitUnloadUnusedAssets(true);
}

} // namespace App
