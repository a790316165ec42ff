#pragma once
#include "core/QelComponent.hpp"
#include "engine/Coroutine.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// Base of whatever has buttons that each take a while: a routine each, one at a time.
//   void WhenCreated() override { OnTap(_lockButton, {this, &Bench::ChangeLock}); }
class TaskComponent : public QelComponent
{
public:
    virtual bool IsIdle() const { return !_task.IsRunning(); }

protected:
    void EachFrame() override { _task.Update(); } // call it from your own
    void Do(const Callback<Routine()>& task) // unless it is busy
    {
        if (IsIdle())
            _task.Start(task());
    }
    void OnTap(AppButton* button, const Callback<Routine()>& task)
    {
        UIUtil::AddListener(button, {this, [this, task] { Do(task); }});
    }

private:
    Coroutine _task;
};

} // namespace App
