/*
 * Opens the book as a canvas over another screen and waits in a coroutine until it is closed.
 */
#include "book/VarnelUtil.hpp"

namespace App::VarnelUtil
{

Routine ShowCanvas(CanvasSetting setting)
{
    const auto book = Template::Find("book/VarnelCanvas");
    // Checked before Root is hidden, so that a missing template leaves the other screen visible.
    if (!book)
        co_return;
    UIUtil::SetDisplay(setting.Root, false);
    const auto canvas = Instantiate<VarnelCanvas>(book, setting.CanvasRoot);
    // Shared between this coroutine and the OnFinish callback, which ends the loop below by
    // setting it.
    const Answer<bool> isClosed = false;
    setting.Canvas.OnFinish = {Always, [isClosed, root = setting.Root]
        {
            UIUtil::SetDisplay(root, true);
            *isClosed = true;
        }};
    canvas->Initialize(setting.Parent, setting.Canvas);
    while (!*isClosed && canvas)
        co_yield Frame{};
    if (canvas)
        canvas->GetSceneObject()->Destroy();
}

} // namespace App::VarnelUtil
