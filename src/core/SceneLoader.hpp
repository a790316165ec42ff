#pragma once
#include "core/SceneDefine.hpp"
#include "engine/Routine.hpp"

namespace App
{

// Loads one scene beside the others, makes it the active one, and unloads it again.
class SceneLoader final : public Tracked
{
public:
    Routine Load(std::string scenePath);
    Routine Unload(std::string activeSceneName); // which becomes the active one

    std::string GetSceneName() const; // empty while none is loaded

    static void SetActiveScene(const std::string& sceneName); // nothing when it is not loaded
    static void SetActiveScene(SceneDefine::StaticScene scene) { SetActiveScene(SceneDefine::GetName(scene)); }

private:
    std::string _scenePath;
};

} // namespace App
