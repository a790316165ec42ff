#pragma once
#include "core/App.hpp"
#include "engine/ui/Button.hpp"

#include <optional>

namespace App
{

// A button that also tells when a press begins, ends, leaves it or lasts.
class QelButton : public Button
{
public:
    static inline float LongPressTime = 1; // seconds, of every button without its own

    Event<> OnPointerDownEvent, OnPointerUpEvent, OnPointerEnterEvent, OnPointerExitEvent, OnLongPress;
    std::optional<float> OverrideLongPressTime;

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;

protected:
    void EachFrame() override;
    void WhenDisabled() override;
    void Bind(SceneFields& fields) override;

private:
    double _pressedSince = 0; // real time
    const PointerEvent* _press = nullptr; // until the finger leaves or drags, or the long press
};

} // namespace App
