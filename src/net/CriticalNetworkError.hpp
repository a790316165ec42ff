#pragma once
#include "core/ErrorBase.hpp"

namespace App
{

// There is no transport any more. Nothing helps: the player is told so again and again until the app ends.
class CriticalNetworkError final : public ErrorBase, public INetworkError
{
public:
    using ErrorBase::ErrorBase;
    void Retry() override {}
    void Abort() override {}
};

} // namespace App
