#include "dialogs/OpenWindow.hpp"

namespace App
{

Routine WaitUntilClosed(Handle<Component> window, Answer<bool> isOver)
{
    while (window && !*isOver)
        co_yield Frame();
    if (window)
        window->GetSceneObject()->Destroy();
}

} // namespace App
