#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/PointerEvent.hpp"

namespace App
{

// Hands on the touches of its rectangle; a disabled one hands on nothing.
class DungeonMiniMapHandler final : public QelComponent, public IPointerDown, public IPointerUp, public IDrag
{
public:
    Callback<void(const PointerEvent&)> OnPointerStart, OnPointerEnd, OnDragStart, OnDragEnd;

private:
    void OnPointerDown(PointerEvent& event) override { OnPointerStart(event); }
    void OnPointerUp(PointerEvent& event) override { OnPointerEnd(event); }
    void OnBeginDrag(PointerEvent& event) override { OnDragStart(event); }
    void OnDrag(PointerEvent&) override {}
    void OnEndDrag(PointerEvent& event) override { OnDragEnd(event); }
};

} // namespace App
