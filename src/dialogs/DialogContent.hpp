#pragma once
#include "dialogs/Dialog.hpp"
#include "dialogs/TaskComponent.hpp"

namespace App
{

// Base of a dialog's content whose buttons each do one thing, and only while the dialog takes input.
//   void WhenCreated() override { OnTap(_copyButton, {this, &OwnNumber::Copy}); }
class DialogContent : public TaskComponent, public Dialog::IDialogContent
{
public:
    void Setup(Dialog* parentDialog) override { _parentDialog = parentDialog; }
    bool IsIdle() const override
    {
        return _parentDialog && _parentDialog->IsAllowUserInput() && TaskComponent::IsIdle();
    }

protected:
    Handle<Dialog> _parentDialog;
};

} // namespace App
