#pragma once
#include "core/QelComponent.hpp"

namespace App
{

// Takes its object away when the longest of the particle systems there has run once. Those that loop don't count.
class AutoKillEffect final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override;
    Routine End(float seconds);

    float _duration = 0; // at least, in seconds
};

} // namespace App
