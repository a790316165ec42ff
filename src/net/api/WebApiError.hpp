/*
 * Keeps a failed call's code and message together with the group it ran in, so that a handler can
 * ask whether to stay quiet and whether a retry was chosen.
 */
#pragma once
#include "core/ErrorBase.hpp"
#include "net/Http2Group.hpp"

namespace App
{

// A call to the game server that brought no answer.
class WebApiError final : public ErrorBase, public IWebApiError
{
public:
    WebApiError(int64_t responseCode, std::string message, Ref<Http2Group> group)
        : ErrorBase(responseCode, std::move(message)),
          _group(std::move(group))
    {
    }

    bool IsRetried() const { return _isRetried; }
    bool IsSilent() const override { return _group && _group->IsSilent; }
    void Retry() override
    {
        // Set before the base acts, so that whatever its Retry sets going already sees the choice.
        _isRetried = true;
        ErrorBase::Retry();
    }

private:
    const Ref<Http2Group> _group;
    bool _isRetried = false;
};

} // namespace App
