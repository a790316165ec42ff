#pragma once
#include "core/ErrorBase.hpp"
#include "net/Http2Group.hpp"

namespace App
{

// A group has lost its connection; its requests wait for the player's answer.
class NetworkError final : public ErrorBase, public INetworkError
{
public:
    explicit NetworkError(Ref<Http2Group> group);

    bool IsSilent() const override { return _group->IsSilent; }
    void Retry() override;
    void Abort() override;

private:
    const Ref<Http2Group> _group;
};

} // namespace App
