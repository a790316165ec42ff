#pragma once
#include "dialogs/DialogContent.hpp"

namespace App
{

// Asks the player to agree to what stands on web pages, and opens them. It belongs into a dialog with Yes and No.
class AgreementDialogContent final : public DialogContent
{
public:
    struct Setting
    {
        Callback<void(bool isAgreed)> OnConfirmResult;
    };

    void Initialize(Setting setting) { _setting = std::move(setting); }
    void Click(Dialog::ButtonType type) override { _setting.OnConfirmResult(type == Dialog::ButtonType::Yes); }

private:
    struct Page
    {
        Handle<AppButton> Button;
        MstWebTypeEnum Type{};
        void Bind(SceneFields& fields);
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    std::vector<Page> _pages;
    Setting _setting;
};

} // namespace App
