#pragma once
#include "platform/WebPagesDialogContent.hpp"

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
    void Click(Dialog::ButtonType type) override { _setting.OnConfirmResult(type == Dialog::ButtonType::Yes); }

private:
    Setting _setting;
};

} // namespace App
