/*
 * Hides the opening screen, puts the canvas up and looks once a frame whether OnTapBack was called
 * or the canvas has gone.
 */
#include "gear/WorkshopRequest.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

Routine ShowWorkshop(
    WorkshopRoots roots, std::string canvas, Ref<WorkshopRequest> request, Callback<void(bool isChanged)> whenLeft)
{
    // The callback holds a copy that shares this value, so its write ends the loop below.
    const Answer<bool> isLeft;
    request->OnTapBack = {Always, [roots, whenLeft, isLeft](bool isChanged)
        {
            if (whenLeft)
                whenLeft(isChanged);
            *isLeft = true;
            UIUtil::SetDisplay(roots.Root, true);
        }};
    UIUtil::SetDisplay(roots.Root, false);
    const Handle<SceneObject> workshop = Instantiate(Template::Find(canvas), roots.CanvasRoot);
    while (!*isLeft && workshop)
        co_yield Frame();
    if (workshop)
        workshop->Destroy();
}

} // namespace App
