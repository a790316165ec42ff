/*
 * Reports the flag that forbids sharing pictures as on outside the game, and inside it as the
 * server has set it.
 */
#include "core/define/EnvDefine.hpp"

#include "base/Flags.hpp"
#include "core/CoreHooks.hpp"

namespace App::EnvDefine
{

namespace
{

bool HasSnsBit(MstEnvironmentFlags flags) { return HasFlag(flags, MstEnvironmentFlags::DisableSnsUpload); }

} // namespace

bool IsEnvFlagOn(MstEnvironmentFlags flag)
{
    return HasSnsBit(flag) && (!CoreHooks::IsInGame() || HasSnsBit(ServerEnvironmentFlag));
}

} // namespace App::EnvDefine
