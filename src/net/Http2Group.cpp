/*
 * Puts the transport's state for one group, looked up by its id, into the terms the app uses, and
 * adds two things of its own: a mark from which progress counts and a flag for an error already
 * taken.
 */
#include "net/Http2Group.hpp"

#include "net/transport/HovHttp2.hpp"

#include <algorithm>

namespace App
{

bool Http2Group::IsConnecting() const { return HovHttp2::IsConnecting(_id); }

int64_t Http2Group::TotalProgressSize() const
{
    return std::max<int64_t>(HovHttp2::GetReceivedSize(_id) - _progressStart, 0);
}

void Http2Group::ResetProgress() { _progressStart = HovHttp2::GetReceivedSize(_id); }

void Http2Group::Resume()
{
    if (HovHttp2::IsNetworkError(_id))
        HovHttp2::ResumeRequests(_id);
    _isErrorTaken = false;
}

void Http2Group::Abort()
{
    HovHttp2::Abort(_id);
    ResetProgress();
    _isErrorTaken = false;
}

// The flag is touched only while there is an error: the first call then gives true, later ones
// false until Resume or Abort clears it.
bool Http2Group::TakeNetworkError() { return HovHttp2::IsNetworkError(_id) && !std::exchange(_isErrorTaken, true); }

} // namespace App
