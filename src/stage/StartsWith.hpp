#pragma once
#include "core/App.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// Plays one clip from some moment on, so that neighbours don't breathe in step.
class StartsWith final : public Component
{
private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_clip, _from)); }
    void WhenStarted() override;

    std::string _clip;
    float _from = 0; // 0 to 1
};

} // namespace App
