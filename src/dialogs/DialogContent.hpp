#pragma once
#include "dialogs/Dialog.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// Base of a dialog's content whose buttons each do one thing: one at a time, and only while the dialog takes input.
//   void WhenCreated() override { OnTap(_copyButton, {this, &OwnNumber::Copy}); }
class DialogContent : public QelComponent, public Dialog::IDialogContent
{
public:
    void Setup(Dialog* parentDialog) override { _parentDialog = parentDialog; }
    bool IsIdle() const { return _parentDialog && _parentDialog->IsAllowUserInput() && !_task.IsRunning(); }

protected:
    void EachFrame() override { _task.Update(); }
    void Do(const Callback<Routine()>& task) // unless it is busy
    {
        if (IsIdle())
            _task.Start(task());
    }
    void OnTap(AppButton* button, const Callback<Routine()>& task)
    {
        UIUtil::AddListener(button, {this, [this, task] { Do(task); }});
    }

    Handle<Dialog> _parentDialog;

private:
    Coroutine _task;
};

} // namespace App
