/*
 * Compares the level once, when the object is created, so a later change of the setting doesn't
 * show or hide it here.
 */
#include "ui/quality/GraphicSpecCustom.hpp"

#include "engine/ComponentClass.hpp"
#include "storage/GameSetting.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(GraphicSpecCustom)

void GraphicSpecCustom::WhenCreated()
{
    if (GameSetting::GraphicSpec <= _targetGraphicSpec)
        UIUtil::SetDisplay(GetSceneObject(), false);
}

} // namespace App
