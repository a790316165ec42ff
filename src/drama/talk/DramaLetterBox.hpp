#pragma once
#include "core/App.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// Four bands over everything beside the 1440 × 720 units in its middle.
class DramaLetterBox final : public Component
{
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_frames, _backgroundColor)); }
    void WhenStarted() override;

    std::vector<Handle<SceneObject>> _frames; // above, below, left, right
    Colour _backgroundColor{0, 0, 0};
};

} // namespace App
