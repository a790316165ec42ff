#pragma once
#include "assets/LoadState.hpp"
#include "core/QelComponent.hpp"
#include "engine/Template.hpp"

namespace App
{

// The place behind an event's screen, out of its bundle. One that can't be had is left out.
class EventBackground final : public QelComponent
{
public:
    void Show(const std::string& path); // the first one stays
    bool IsReady() const { return _isReady; }

private:
    Routine Load(std::string path);

    Ref<LoadState<Template>> _loadState;
    bool _isReady = false;
};

} // namespace App
