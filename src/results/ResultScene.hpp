#pragma once
#include "core/SceneDefine.hpp"
#include "engine/Coroutine.hpp"

// A scene that tells over another one what has come of something.
namespace App::ResultScene
{

Routine Load(SceneDefine::StaticScene scene); // it is the active one from then on
Routine Unload(SceneDefine::StaticScene scene, std::string activeSceneName); // which one is active then; empty: any

} // namespace App::ResultScene
