#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/PointerEvent.hpp"

namespace App
{

// Makes a panel a window for developers: it is dragged by any free point, resized at its borders, and finds its place
// again at the next start. The panel hangs by its upper left corner.
class DebugOverlayWindow final : public QelComponent, public IPointerDown, public IDrag
{
public:
    std::string SaveUniqueName; // its place is remembered under this name; empty: not at all
    bool CanMove = true, CanResize = true;
    float ResizeColision = 6; // how wide the border is that resizes

    Rect WindowRect() const; // from the upper left of the parent, y downwards
    void SetWindowRect(Rect rect);
    void SetScale(float scale); // at least a fifth
    void ResetWindowRect(); // as it was authored

    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent&) override { SaveWindowPrefs(); }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void SaveWindowPrefs();
    std::string Key(const char* side) const { return SaveUniqueName + ".WindowRect." + side; }

    Rect _authored, _pressed; // _pressed: when the drag began
    bool _isLeft = false, _isRight = false, _isTop = false, _isBottom = false; // the borders that it moves
};

} // namespace App
