#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// Asks not to spread what is seen.
class DramaNospoilersIcon final : public QelComponent
{
public:
    void PlayIn() {}
    void PlayInWeak() {}
    void PlayLoop() {}
};

} // namespace App
