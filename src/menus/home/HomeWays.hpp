// Where the buttons of the home screen and of the side menu lead.
#pragma once
#include "core/SceneDefine.hpp"
#include "records/master/common_names.hpp"
#include "records/master/home_names.hpp"

#include <optional>

namespace App
{

struct HomeWay
{
    std::optional<SceneDefine::StaticScene> Scene;
    std::string Notice; // why it is closed
    bool IsLocked = false; // the player has yet to get there
};

HomeWay GetEventWay(MstEventTypeEnum serialEvent); // to the one that runs, if it is of that kind
HomeWay GetHomeWay(MstHomeButtonTypeEnum type); // at present; neither of both for what opens no scene

} // namespace App
