#pragma once
#include "core/SceneDefine.hpp"

namespace App
{

// Where the story tour's back button leads.
struct StoryTourEntry
{
    static constexpr auto Scene = SceneDefine::StaticScene::StoryTour;
    SceneDefine::StaticScene ReturnScene = SceneDefine::StaticScene::Home;
};

} // namespace App
