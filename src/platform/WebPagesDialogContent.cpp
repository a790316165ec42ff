/*
 * Connects each button that the scene lists in _pages with the web page of its type.
 */
#include "platform/WebPagesDialogContent.hpp"

#include "engine/SceneFields.hpp"
#include "platform/WebViewManager.hpp"

namespace App
{

void WebPagesDialogContent::Page::Bind(SceneFields& fields) { fields.Bind(NAMED(Button, Type)); }

void WebPagesDialogContent::Bind(SceneFields& fields) { fields.Bind(NAMED(_pages)); }

void WebPagesDialogContent::WhenCreated()
{
    // The lambda keeps a copy of the type, so it doesn't depend on the element of _pages.
    for (const Page& page : _pages)
        OnTap(page.Button, {Always, [type = page.Type] { return WebViewManager::Open(type); }});
}

} // namespace App
