#pragma once
#include "core/App.hpp"
#include "records/master/settings.hpp"

// What the server says about the environment that this client runs in.
namespace App::EnvDefine
{

inline MstEnvironmentFlags ServerEnvironmentFlag = MstEnvironmentFlags::None; // as of the last version check

// Pictures can be shared only by players who are in the game, and where the server allows it. Every other flag is off.
bool IsEnvFlagOn(MstEnvironmentFlags flag);

} // namespace App::EnvDefine
