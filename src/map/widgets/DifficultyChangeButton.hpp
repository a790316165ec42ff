#pragma once
#include "core/QelComponent.hpp"
#include "records/master/common.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// By day or by night: which of a town's two maps is shown.
class DifficultyChangeButton final : public QelComponent
{
public:
    Callback<void()> OnTapChangeDifficulty;

    void Initialize(int64_t mapId, MstQuestDifficultyEnum difficulty); // hidden while the player has no night map
    void ChangeText(MstQuestDifficultyEnum difficulty);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button, _origin, _another)); }
    void WhenCreated() override;

    Handle<AppButton> _button;
    Handle<SceneObject> _origin, _another;
};

} // namespace App
