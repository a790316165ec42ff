#pragma once
#include "net/transport/ZirnHttp2Group.hpp"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <thread>

namespace App
{

// The thread on which all HTTP work is done. Orders go in, a report comes out. A request that is reported as finished,
// or whose abort is reported, is not held here any more: the main thread lets go of it last, since its callbacks live
// there.
class NetworkThread
{
public:
    using Groups = std::deque<ZirnHttp2Group>;
    using Order = std::function<void(Groups&)>;

    struct GroupReport
    {
        ZirnHttp2Group::State State; // as it is now
        std::vector<ZirnHttp2Group::Finished> Finished; // since the last report
    };
    struct Report
    {
        std::vector<GroupReport> Groups; // by id; empty when nothing has happened
        std::optional<HovHttp2::CriticalErrorException> End; // the thread has ended because of this
    };

    NetworkThread();
    ~NetworkThread(); // what is under way is dropped

    void Post(Order order); // carried out in this order
    Report TakeReport();

private:
    void Run();
    void End(HovHttp2::CriticalErrorException reason);
    bool IsBusy() const;
    bool TakeOrders(std::vector<Order>& orders); // waits while there is nothing to do; false at the end
    void WaitForSockets() const;
    void Publish();

    Groups _groups; // the thread's own

    std::mutex _lock; // guards the rest
    std::condition_variable _wake;
    std::vector<Order> _orders;
    Report _report;
    bool _isEnding = false;

    std::thread _thread;
};

} // namespace App
