/*
 * Passes crash report details on to a service that may arrive late. Until then keys are stored and
 * handed over by SetService, while user ids and log lines are dropped. One lock guards the service
 * pointer and the stored keys. It is held during the calls into the service, so a service must not
 * call back into these functions from there: the mutex is not recursive.
 */
#include "core/SmartReporter.hpp"

#include <map>
#include <mutex>
#include <utility>

namespace App::SmartReporter
{

namespace
{

struct State
{
    std::mutex Lock;
    IService* Service = nullptr;
    std::map<std::string, std::string> Waiting; // keys for the service to come
};

State& Reporter()
{
    // Built on the first call, which the language makes safe between threads and independent of
    // the order of other statics.
    static State state;
    return state;
}

} // namespace

void SetService(IService* service)
{
    State& reporter = Reporter();
    const std::lock_guard guard(reporter.Lock);
    reporter.Service = service;
    if (!service)
        return;
    // The exchange empties the store, so each stored value is handed over once.
    for (const auto& [key, value] : std::exchange(reporter.Waiting, {}))
        service->SetCustomKey(key, value);
}

std::string GetInitStatus()
{
    State& reporter = Reporter();
    const std::lock_guard guard(reporter.Lock);
    if (!reporter.Service)
        return " gx";
    return reporter.Service->IsCollecting() ? " goc" : " go";
}

void SetUserId(const std::string& id)
{
    State& reporter = Reporter();
    const std::lock_guard guard(reporter.Lock);
    if (reporter.Service && !id.empty())
        reporter.Service->SetUserId(id);
}

void SetData(const std::string& key, const std::string& value)
{
    State& reporter = Reporter();
    const std::lock_guard guard(reporter.Lock);
    if (key.empty() || value.empty())
        return;
    if (reporter.Service)
        reporter.Service->SetCustomKey(key, value);
    else
        reporter.Waiting[key] = value;
}

void AddLog(const std::string& line)
{
    State& reporter = Reporter();
    const std::lock_guard guard(reporter.Lock);
    if (reporter.Service && !line.empty())
        reporter.Service->AddLog(line);
}

} // namespace App::SmartReporter
