#pragma once
#include "core/QelComponent.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// The way out to the storm, and a flag on it while one of its greatest waits there.
class WallDefenseMainSelect final : public QelComponent
{
public:
    enum class Mode
    {
        None,
        Normal
    };

    Mode CurrentMode = Mode::None; // as the player has chosen

    void Reset(); // the player chooses anew

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_buttonNormal, _nullInvasion)); }
    void WhenCreated() override;

    Handle<AppButton> _buttonNormal;
    Handle<SceneObject> _nullInvasion;
};

} // namespace App
