/*
 * Gathers text during a frame and hands it to the label in the late update; an empty buffer leaves
 * the label as it is.
 */
#include "battle/hud/CharacterDebugInfo.hpp"

#include "ui/UIUtil.hpp"

#include <utility>

namespace App
{

HOVRA_COMPONENT(CharacterDebugInfo)

void CharacterDebugInfo::Bind(SceneFields& fields)
{
    CharacterUi::Bind(fields);
    fields.Bind(NAMED(_text));
}

void CharacterDebugInfo::LateUpdateSelf()
{
    if (!_str.empty())
        UIUtil::SetText(_text, std::exchange(_str, {}));
    CharacterUi::LateUpdateSelf();
}

} // namespace App
