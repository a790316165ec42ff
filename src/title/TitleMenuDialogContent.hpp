#pragma once
#include "dialogs/DialogContent.hpp"
#include "net/api/WebApi.hpp"

namespace App
{

// The title's menu: news, help, legal pages, the cache and the settings. It needs no login.
class TitleMenuDialogContent final : public DialogContent
{
private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    Routine ShowInfo();
    Routine AskClearCache();
    static void ClearCaches(); // all of them, whatever happens to one
    Routine ShowSetting();

    Handle<AppButton> _infoButton, _contactButton, _tosButton, _privacyPolicyButton, _cacheClearButton, _settingButton,
        _paymentServicesActButton, _disclaimerButton, _copyrightNoticeButton;

    WebApi _webApi; // a failure here is not worth a question
};

} // namespace App
