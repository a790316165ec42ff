#pragma once
#include "core/QelComponent.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// The way to the crew's camp, on the map of the world layer where it stands.
class DungeonSelectMapCampButton final : public QelComponent
{
public:
    Callback<void()> OnTapCampButton;

    void Initialize(int64_t worldLayerId);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_campButton, _nullCampButton)); }
    void WhenCreated() override;

    Handle<AppButton> _campButton;
    Handle<SceneObject> _nullCampButton;
};

} // namespace App
