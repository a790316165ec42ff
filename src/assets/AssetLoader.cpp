/*
 * Holds the state machine that loaders share: Begin sets Loading, Complete or Fail ends the
 * attempt, TakeError parks a failure in Stop, and Retry puts it back to Loading. Waiting states
 * are kept through a failure, so a later success still reaches them.
 */
#include "assets/AssetLoader.hpp"

#include "assets/ILoadState.hpp"

namespace App
{

void AssetLoader::AddState(Ref<ILoadState> state)
{
    if (_status == LoadStatus::Complete)
        state->OnComplete();
    else if (_status != LoadStatus::Abort)
        _states.push_back(std::move(state));
}

void AssetLoader::RemoveState(const ILoadState* state)
{
    std::erase_if(_states, [state](const auto& other) { return other.get() == state; });
}

bool AssetLoader::TakeError()
{
    if (_status != LoadStatus::Error)
        return false;
    _status = LoadStatus::Stop;
    return true;
}

void AssetLoader::Retry()
{
    if (_status == LoadStatus::Stop) // it may have been cleared meanwhile
        _status = LoadStatus::Loading;
}

void AssetLoader::Abort()
{
    _status = LoadStatus::Abort;
    RemoveStateAll();
}

void AssetLoader::Begin(const QelAssetAddress& address)
{
    _path = _fullPath = address.Path;
    _status = LoadStatus::Loading;
}

void AssetLoader::Complete(std::vector<Asset> results)
{
    // Results and status are set before anybody is told, so a callback already sees the finished
    // asset.
    _results = std::move(results);
    _status = LoadStatus::Complete;
    while (!_states.empty()) // the newest first; each may take others back
    {
        // Taken off the list before the call, since the callback may add or remove states.
        const Ref<ILoadState> state = std::move(_states.back());
        _states.pop_back();
        state->OnComplete();
    }
}

void AssetLoader::Fail(std::string message, LoadErrorStatus status)
{
    _errorMessage = std::move(message);
    _errorStatus = status;
    _status = LoadStatus::Error;
}

void AssetLoader::Finish(std::vector<Asset> results)
{
    if (results.empty())
        Fail("load failed", LoadErrorStatus::LoadError);
    else
        Complete(std::move(results));
}

} // namespace App
