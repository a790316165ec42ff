#include "net/transport/NetworkThread.hpp"

#include <algorithm>
#include <csignal>
#include <iterator>
#include <sys/select.h>

namespace App
{

using namespace HovHttp2;

NetworkThread::NetworkThread() : _thread([this] { Run(); }) {}

NetworkThread::~NetworkThread()
{
    {
        const std::lock_guard guard(_lock);
        _isEnding = true;
    }
    _wake.notify_one();
    _thread.join();
}

void NetworkThread::Post(Order order)
{
    {
        const std::lock_guard guard(_lock);
        _orders.push_back(std::move(order));
    }
    _wake.notify_one();
}

NetworkThread::Report NetworkThread::TakeReport()
{
    const std::lock_guard guard(_lock);
    return std::exchange(_report, {});
}

void NetworkThread::Run()
{
    sigset_t brokenPipe; // a server that has gone must not end the process
    sigemptyset(&brokenPipe);
    sigaddset(&brokenPipe, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);
    try
    {
        std::vector<Order> orders;
        while (TakeOrders(orders))
        {
            for (const Order& order : orders)
                order(_groups);
            orders.clear();
            for (ZirnHttp2Group& group : _groups)
                group.Update();
            Publish();
            if (IsBusy())
                WaitForSockets();
        }
    }
    catch (const CriticalErrorException& error)
    {
        End(error);
    }
    catch (const std::exception& error)
    {
        End({Error::InternalError, "(Internal Call)Update", error.what()});
    }
    _groups.clear();
}

void NetworkThread::End(CriticalErrorException reason)
{
    _groups.clear();
    const std::lock_guard guard(_lock);
    _report.End = std::move(reason);
}

bool NetworkThread::TakeOrders(std::vector<Order>& orders)
{
    std::unique_lock guard(_lock);
    _wake.wait(guard, [this] { return IsBusy() || _isEnding || !_orders.empty(); });
    std::swap(orders, _orders);
    return !_isEnding;
}

bool NetworkThread::IsBusy() const { return std::ranges::any_of(_groups, &ZirnHttp2Group::IsBusy); }

void NetworkThread::Publish()
{
    const std::lock_guard guard(_lock);
    _report.Groups.resize(_groups.size());
    for (size_t i = 0; i < _groups.size(); ++i)
    {
        _report.Groups[i].State = _groups[i].CurrentState();
        std::ranges::move(_groups[i].TakeFinished(), std::back_inserter(_report.Groups[i].Finished));
    }
}

// Until one of them is ready, but not for long: orders may come in.
void NetworkThread::WaitForSockets() const
{
    fd_set read, write, error;
    FD_ZERO(&read);
    FD_ZERO(&write);
    FD_ZERO(&error);
    int last = -1;
    long wait = 4; // milliseconds
    for (const ZirnHttp2Group& group : _groups)
    {
        int most = -1;
        long due = -1;
        curl_multi_fdset(group.Connections(), &read, &write, &error, &most);
        curl_multi_timeout(group.Connections(), &due);
        last = std::max(last, most);
        if (due >= 0)
            wait = std::min(wait, due);
    }
    timeval time{0, wait * 1000};
    ::select(last + 1, &read, &write, &error, &time);
}

} // namespace App
