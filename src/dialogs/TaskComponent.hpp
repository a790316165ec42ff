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
    virtual bool IsIdle() const { return !_task.IsRunning() && !_next; }

protected:
    void EachFrame() override // call it from your own
    {
        if (_next && !_task.IsRunning())
            _task.Start(std::exchange(_next, {})());
        _task.Update();
    }
    void Do(const Callback<Routine()>& task) // unless it is busy
    {
        if (IsIdle())
            _task.Start(task());
    }
    void DoNext(const Callback<Routine()>& task) // as soon as what runs has ended, in place of what waited for that
    {
        _next = task;
        if (!_task.IsRunning())
            _task.Start(std::exchange(_next, {})());
    }
    void OnTap(AppButton* button, const Callback<Routine()>& task)
    {
        UIUtil::AddListener(button, {this, [this, task] { Do(task); }});
    }

private:
    Coroutine _task;
    Callback<Routine()> _next;
};

} // namespace App
