/*
 * Reads the DisableSnsUpload flag once, at start; a later change isn't noticed.
 */
#include "core/EnvCustom.hpp"

#include "core/define/EnvDefine.hpp"
#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(EnvCustom)

void EnvCustom::WhenStarted()
{
    if (EnvDefine::IsEnvFlagOn(MstEnvironmentFlags::DisableSnsUpload))
        GetSceneObject()->SetActive(false);
}

} // namespace App
