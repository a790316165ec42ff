#pragma once
#include "core/SceneDefine.hpp"

namespace App
{

// How the mission screen opens next, and where its back button leads then. Whoever sends the player there says so
// first; both are forgotten when the screen is left.
struct MissionEntry
{
    enum class TabType
    {
        LimitedTime,
        Beginner, // opens the first tab with something to receive
        Daily,
        Normal,
        Event,
        Contribution,
        Training,
        Max
    };

    static inline SceneDefine::StaticScene ReturnScene = SceneDefine::StaticScene::Home;
    static inline TabType ActiveTabType = TabType::Beginner;
};

} // namespace App
