#include "engine/WorkerTask.hpp"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

namespace Engine
{

namespace
{

// The threads end with the process, after what they have begun.
class Pool
{
public:
    Pool()
    {
        for (int i = 0; i < 4; ++i)
            _threads.emplace_back([this] { Run(); });
    }
    ~Pool()
    {
        {
            const std::lock_guard guard(_lock);
            _isEnding = true;
            _waiting.clear();
        }
        _wake.notify_all();
        for (std::thread& thread : _threads)
            thread.join();
    }

    void Add(std::function<void()> work)
    {
        {
            const std::lock_guard guard(_lock);
            _waiting.push_back(std::move(work));
        }
        _wake.notify_one();
    }

private:
    void Run()
    {
        while (true)
        {
            std::function<void()> work;
            {
                std::unique_lock guard(_lock);
                _wake.wait(guard, [this] { return _isEnding || !_waiting.empty(); });
                if (_waiting.empty())
                    return;
                work = std::move(_waiting.front());
                _waiting.pop_front();
            }
            work();
        }
    }

    std::mutex _lock;
    std::condition_variable _wake;
    std::deque<std::function<void()>> _waiting;
    std::vector<std::thread> _threads;
    bool _isEnding = false;
};

} // namespace

void RunOnWorker(std::function<void()> work)
{
    static Pool pool;
    pool.Add(std::move(work));
}

} // namespace Engine
