#pragma once
#include "core/App.hpp"

#include <string>

// What a crash report tells about the run: the player, a few keys, the last steps. Any thread.
namespace App::SmartReporter
{

// The device's crash reporter. It is there once it has answered; keys that were set before reach it then.
class IService
{
public:
    virtual ~IService() = default;
    virtual void SetUserId(const std::string& id) = 0; // and collects from here on
    virtual void SetCustomKey(const std::string& key, const std::string& value) = 0;
    virtual void AddLog(const std::string& line) = 0;
    virtual bool IsCollecting() const = 0;
};
void SetService(IService* service);

std::string GetInitStatus(); // " gx" without a service, " go" with one, " goc" when it collects

void SetUserId(const std::string& id);
void SetData(const std::string& key, const std::string& value);
void AddLog(const std::string& line);

} // namespace App::SmartReporter
