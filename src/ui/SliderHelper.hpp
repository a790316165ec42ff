#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/PointerEvent.hpp"

namespace App
{

// Stands beside a slider and tells when a finger takes hold of it and lets it go.
class SliderHelper final : public QelComponent, public IPointerDown, public IPointerUp
{
public:
    Callback<void()> OnSelectStart, OnSelectEnd;

    void OnPointerDown(PointerEvent&) override { OnSelectStart(); }
    void OnPointerUp(PointerEvent&) override { OnSelectEnd(); }
};

} // namespace App
