#pragma once
#include "core/App.hpp"
#include "engine/ui/Image.hpp"

namespace App
{

// A bar that is filled up to a share of its length.
class QelUIGauge final : public CanvasElement
{
public:
    enum class Direction
    {
        LeftToRight,
        RightToLeft,
        BottomToTop,
        TopToBottom
    };

    Handle<SceneObject> FillRect; // its size is the full length
    Handle<Image> FillImage;
    Direction GaugeDirection = Direction::LeftToRight;

    float Value() const { return _value; }
    void SetValue(float value);
    // A hidden gauge is set at once and never calls back.
    void Animate(float value, float lerpTime, Callback<void()> endCallback = {});
    void Stop(); // the last animation; the value stays where it is

    static void SetAnchorToFill(Direction direction, RectTransform& target); // throws for an unknown direction

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override { SetValue(_value); }
    void Enter(CanvasState&) override { SetValue(_value); } // its frame may have got another size
    Routine Move(float value, float lerpTime, Callback<void()> endCallback, int animation);

    float _value = 0;
    int _animation = 0, _stopped = 0; // numbers of the last one that began and of the last one stopped
};

} // namespace App

ENUM_MEMBERS(
    App::QelUIGauge::Direction, {"LeftToRight", 0}, {"RightToLeft", 1}, {"BottomToTop", 2}, {"TopToBottom", 3});
