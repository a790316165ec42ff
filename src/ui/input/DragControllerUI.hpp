#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/PointerEvent.hpp"

namespace App
{

// Lets a finger drag something on the canvas about, within limits, and tells what the finger does.
class DragControllerUI final : public QelComponent, public IPointerDown, public IPointerUp, public IDrag
{
public:
    enum class MoveClampType
    {
        SizeRatio, // so that a part of it stays where it was
        NoLimit,
        User
    };
    static constexpr float ClampSizeRatioMin = 1, ClampSizeRatioMax = 10;

    MoveClampType MoveClamp = MoveClampType::SizeRatio;
    float ClampSizeRatio = 2; // its size by this is how far it goes to each side
    std::array<float, 4> ClampUserRange{}; // the least and the greatest x, then y
    Callback<void(const PointerEvent&)> OnPointerStart, OnPointerEnd, OnDragStart, OnDragEnd, OnDraging;

    void OnPointerDown(PointerEvent& event) override { OnPointerStart(event); }
    void OnPointerUp(PointerEvent& event) override { OnPointerEnd(event); }
    void OnBeginDrag(PointerEvent& event) override { OnDragStart(event); }
    void OnEndDrag(PointerEvent& event) override { OnDragEnd(event); }
    void OnDrag(PointerEvent& event) override;

protected:
    void Bind(SceneFields& fields) override;

private:
    Vector2 Clamp(Vector2 place) const;

    Handle<SceneObject> _target;
};

} // namespace App

ENUM_MEMBERS(App::DragControllerUI::MoveClampType, {"SizeRatio", 0}, {"NoLimit", 1}, {"User", 2});
