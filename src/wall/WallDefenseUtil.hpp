#pragma once
#include "core/App.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Routine.hpp"

#include <string>

// Waits that the storm's presentations share. Each ends early as soon as the condition, if there is one, says so.
namespace App::WallDefenseUtil
{

using SkipCondition = Callback<bool()>;

Routine WaitForPlayAnimation(Handle<ClipPlayer> player, std::string stateName, SkipCondition skipCondition = {});
Routine WaitForSeconds(float seconds, SkipCondition skipCondition = {});

} // namespace App::WallDefenseUtil
