/*
 * Holds back a load until the icon is created, then waits for it frame by frame and calls
 * WhenLoaded once; an override of WhenCreated must call the one here.
 */
#include "kit/icons/LoadingIcon.hpp"

namespace App
{

void LoadingIcon::Request(int64_t id)
{
    if (_isAwake)
        Load(id);
    else
        _reservedId = id;
}

void LoadingIcon::WhenCreated()
{
    _isAwake = true;
    if (const auto id = std::exchange(_reservedId, std::nullopt))
        Load(*id);
}

void LoadingIcon::EachFrame()
{
    if (_state == State::Init && _isInit)
        _state = State::Wait;
    else if (_state == State::Wait && (!_loadInfo.LoadState || _loadInfo.LoadState->IsDone()))
    {
        _state = State::Idle;
        WhenLoaded();
    }
}

} // namespace App
