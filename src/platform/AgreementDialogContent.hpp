#pragma once
#include "platform/WebPagesDialogContent.hpp"
#include "ui/AppToggle.hpp"

namespace App
{

// Asks the player to agree to what stands on web pages. It belongs into a dialog with Yes and No.
class AgreementDialogContent final : public WebPagesDialogContent
{
public:
    struct Setting
    {
        Callback<void(bool isAgreed)> OnConfirmResult;
    };

    static Routine Ask(MstMessageTypeEnum title, const char* content, Callback<void(bool)> isAgreed);

    void Initialize(Setting setting) { _setting = std::move(setting); }
    void Setup(Dialog* parentDialog) override;
    void Click(Dialog::ButtonType type) override { _setting.OnConfirmResult(type == Dialog::ButtonType::Yes); }

private:
    void Bind(SceneFields& fields) override;

    Handle<AppToggle> _agreeToggle; // without it the dialog's own button is enough
    Setting _setting;
};

} // namespace App
