#pragma once
#include "base/Log.hpp"
#include "core/ErrorManager.hpp"

#include <functional>

// A player who is asked about whatever fails: gives up, unless the test says otherwise.
class ErrorAnswers final : public Engine::Tracked
{
public:
    void Begin() { App::ErrorManager::Instance()->SetCallback({this, &ErrorAnswers::Give}); }

    bool IsRetry = false;
    std::function<void()> Mend; // before it is tried again
    std::string Told; // "[message]" for each

private:
    Engine::Routine Give(App::ErrorManager::Controller errors)
    {
        for (const auto& error : errors.Errors)
        {
            Told += "[" + error->ErrorMessage() + "]";
            Shared::Log::Info(
                "test", IsRetry ? "tried again: " : "given up: ", error->ErrorMessage()); // if the test fails
        }
        if (const auto mend = Mend; mend && IsRetry)
            mend(); // may leave something else to mend next time
        IsRetry ? errors.RetryAll() : errors.AbortAll();
        return {};
    }
};
