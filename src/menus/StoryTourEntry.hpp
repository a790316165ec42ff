#pragma once
#include "core/SceneDefine.hpp"

namespace App
{

// Where the story tour's back button leads. Whoever sends the player there says so first; it is forgotten on arrival.
struct StoryTourEntry
{
    static inline SceneDefine::StaticScene ReturnScene = SceneDefine::StaticScene::Home;
};

} // namespace App
