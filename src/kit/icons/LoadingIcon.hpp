#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"

#include <optional>

namespace App
{

// An icon whose picture lies in a bundle. It is asked for when the icon is first seen, and the icon is ready when it is
// there.
class LoadingIcon : public QelComponent
{
public:
    enum class State
    {
        Init,
        Wait,
        Idle
    };

    bool IsIdle() const { return _state == State::Idle; }

protected:
    void Request(int64_t id); // loads it now, or when the icon is first seen
    void Restart() { _state = State::Init; }
    virtual void Load(int64_t id) = 0; // into the slot
    virtual void WhenLoaded() {}

    void WhenCreated() override;
    void EachFrame() override;

    SpriteManager::LoadInfo _loadInfo;
    bool _isInit = false; // somebody has said what to show

private:
    State _state = State::Init;
    std::optional<int64_t> _reservedId;
    bool _isAwake = false;
};

} // namespace App
