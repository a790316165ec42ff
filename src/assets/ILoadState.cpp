/*
 * Ties one request to its shared loader by a reference count: Attach takes one reference, and
 * Cancel or the destructor gives it back, once only.
 */
#include "assets/ILoadState.hpp"

#include "base/Log.hpp"

namespace App
{

ILoadState::~ILoadState()
{
    if (_loader && !_isCancelled) // whoever had it has gone, perhaps while waiting
        _loader->ReleaseRef();
}

bool ILoadState::IsError() const
{
    const LoadStatus status = Status();
    // Stop counts because a failure then awaits its answer, so a state can be in error without
    // being done.
    return status == LoadStatus::Error || status == LoadStatus::Stop || status == LoadStatus::Abort;
}

void ILoadState::Cancel()
{
    if (!_loader || std::exchange(_isCancelled, true))
        return;
    _loader->RemoveState(this);
    _loader->ReleaseRef();
}

void ILoadState::Unload()
{
    Cancel();
    _loader = nullptr;
}

void ILoadState::Attach(Ref<AssetLoader> loader)
{
    _loader = std::move(loader);
    _loader->AddRef();
}

void ILoadState::OnComplete()
{
    try
    {
        Tell();
    }
    catch (const std::exception& error)
    {
        Log::Error("assets", "whoever waited for ", _address.Path, ": ", error.what());
    }
}

} // namespace App
