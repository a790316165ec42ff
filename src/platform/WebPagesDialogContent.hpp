#pragma once
#include "dialogs/DialogContent.hpp"
#include "records/master/web_names.hpp"

namespace App
{

// Base of a dialog's content whose buttons open web pages.
class WebPagesDialogContent : public DialogContent
{
protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

private:
    struct Page
    {
        Handle<AppButton> Button;
        MstWebTypeEnum Type{};
        void Bind(SceneFields& fields);
    };

    std::vector<Page> _pages;
};

} // namespace App
