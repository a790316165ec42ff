#include "title/AgreementDialogContent.hpp"

#include "engine/ComponentClass.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/web.hpp"

namespace App
{

HOVRA_COMPONENT(AgreementDialogContent)

void AgreementDialogContent::Page::Bind(SceneFields& fields) { fields.Bind(NAMED(Button, Type)); }

void AgreementDialogContent::Bind(SceneFields& fields) { fields.Bind(NAMED(_pages)); }

void AgreementDialogContent::WhenCreated()
{
    for (const Page& page : _pages)
        OnTap(page.Button, {Always, [type = page.Type] { return WebViewManager::Open(type); }});
}

} // namespace App
