#pragma once
#include "core/SceneDefine.hpp"

namespace App
{

// How the mission screen opens, and where its back button leads then.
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

    static constexpr auto Scene = SceneDefine::StaticScene::Mission;
    SceneDefine::StaticScene ReturnScene = SceneDefine::StaticScene::Home;
    TabType ActiveTabType = TabType::Beginner;
};

} // namespace App
