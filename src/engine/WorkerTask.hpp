#pragma once
#include "engine/Clock.hpp"

#include <functional>
#include <future>
#include <memory>

namespace Engine
{

void RunOnWorker(std::function<void()> work); // one of a few threads, in the order asked

// Work beside the frame loop: plain data in and out, nothing that is Tracked, no handle, no callback. The owner asks
// once a frame whether it is done.
//   const auto task = WorkerTask<Text>::Start([path] { return ReadFile(path); });
//   while (!task.IsDone()) co_yield Frame{};
template <class T>
class WorkerTask
{
public:
    WorkerTask() = default; // done from the beginning, with no result

    static WorkerTask Start(std::function<T()> work)
    {
        WorkerTask task;
        const auto job = std::make_shared<std::packaged_task<T()>>(std::move(work));
        task._result = job->get_future().share();
        RunOnWorker([job, hold = std::make_shared<Clock::RealTimeHold>()] { (*job)(); });
        return task;
    }

    bool IsDone() const
    {
        return !_result.valid() || _result.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    }
    // Waits if need be; throws what the work threw.
    decltype(auto) Result() const { return _result.get(); }

private:
    std::shared_future<T> _result;
};

} // namespace Engine
