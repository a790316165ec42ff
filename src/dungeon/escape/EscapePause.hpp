#pragma once
#include "dialogs/Screen.hpp"

namespace App
{

// An escape stands still until the player closes this: events/EscapePause.json
class EscapePause final : public Screen
{
public:
    void SetDisplay(bool isShown);
    bool IsShow() const { return GetSceneObject()->IsActive(); }

private:
    void Bind(SceneFields& fields) override { fields.BindOperations(this, NAMED(&EscapePause::OnTapBack)); }
    void OnTapBack() override { SetDisplay(false); }
};

} // namespace App
