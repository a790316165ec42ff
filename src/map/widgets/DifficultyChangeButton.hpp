#pragma once
#include "core/QelComponent.hpp"
#include "records/master/common.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Leads from a town by day to the same by night, and back.
class DifficultyChangeButton final : public QelComponent
{
public:
    Callback<void()> OnTapChangeDifficulty;

    void Initialize(int64_t mapId, MstQuestDifficultyEnum difficulty); // hidden while the player has no night map

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button, _origin, _another)); }
    void WhenCreated() override;

    Handle<AppButton> _button;
    Handle<SceneObject> _origin, _another; // what the button says while that map is shown
};

} // namespace App
