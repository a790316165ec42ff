#include "core/define/EnvDefine.hpp"

#include "core/CoreHooks.hpp"

namespace App::EnvDefine
{

namespace
{

bool HasSnsBit(MstEnvironmentFlags flags) { return (int(flags) & int(MstEnvironmentFlags::DisableSnsUpload)) != 0; }

} // namespace

bool IsEnvFlagOn(MstEnvironmentFlags flag)
{
    return HasSnsBit(flag) && (!CoreHooks::IsInGame() || HasSnsBit(ServerEnvironmentFlag));
}

} // namespace App::EnvDefine
