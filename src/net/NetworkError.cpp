/*
 * Makes an error for the queue out of a group's lost connection, and passes the player's answer to
 * the group before ErrorBase hears of it.
 */
#include "net/NetworkError.hpp"

#include "net/transport/HovHttp2.hpp"

namespace App
{

namespace
{

std::string Describe(int groupId)
{
    return "HovHttp2 Error:" + std::string(NameOf(HovHttp2::GetErrorDetails(groupId)))
        + ", GroupId:" + std::to_string(groupId) + ", " + HovHttp2::GetErrorMessage(groupId);
}

} // namespace

// The base is initialised before _group, so the group is still there when its id is read, and is
// moved only afterwards.
NetworkError::NetworkError(Ref<Http2Group> group)
    : ErrorBase(int64_t(HovHttp2::GetErrorDetails(group->GroupId())), Describe(group->GroupId())),
      _group(std::move(group))
{
}

void NetworkError::Retry()
{
    _group->Resume();
    ErrorBase::Retry();
}

void NetworkError::Abort()
{
    _group->Abort();
    ErrorBase::Abort();
}

} // namespace App
