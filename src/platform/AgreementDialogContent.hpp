#pragma once
#include "engine/Reply.hpp"
#include "platform/WebPagesDialogContent.hpp"
#include "ui/AppToggle.hpp"

namespace App
{

// Asks the player to agree to what stands on web pages. It belongs into a dialog with Yes and No.
class AgreementDialogContent final : public WebPagesDialogContent
{
public:
    static Reply<bool> Ask(MstMessageTypeEnum title, const char* content); // the buttons say "Agree" and "Disagree"
    static Reply<bool> Ask(
        MstMessageTypeEnum title, const char* content, MstMessageTypeEnum yes, MstMessageTypeEnum no);

    void Setup(Dialog* parentDialog) override;

private:
    void Bind(SceneFields& fields) override;

    Handle<AppToggle> _agreeToggle; // without it the dialog's own button is enough
};

} // namespace App
