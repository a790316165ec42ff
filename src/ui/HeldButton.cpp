/*
 * Remembers the current press in a component beside the button, so that a long press can take back
 * its click.
 */
#include "ui/HeldButton.hpp"

namespace App
{

namespace
{

class HeldButton final : public Component, public IPointerDown
{
public:
    void OnPointerDown(PointerEvent& event) override { _press = &event; }
    // Needs an earlier pointer down, which sets _press.
    void TakeTap() { _press->IsEligibleForClick = false; }

private:
    PointerEvent* _press = nullptr;
};

} // namespace

void AddListenerHold(AppButton* button, const Callback<void()>& onHold)
{
    if (!button)
        return;
    button->AddListenerOnLongPress({button->GetSceneObject()->Add<HeldButton>(), &HeldButton::TakeTap});
    button->AddListenerOnLongPress(onHold);
}

} // namespace App
