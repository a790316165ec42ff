/*
 * Shows or hides the pause screen through its scene object's active flag, clearing the simple
 * notices before it opens.
 */
#include "dungeon/escape/EscapePause.hpp"

#include "dialogs/SimpleInformation.hpp"

namespace App
{

HOVRA_COMPONENT(EscapePause)

void EscapePause::SetDisplay(bool isShown)
{
    if (isShown)
        SimpleInformation::Clear();
    GetSceneObject()->SetActive(isShown);
}

} // namespace App
