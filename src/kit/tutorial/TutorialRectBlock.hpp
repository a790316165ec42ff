#pragma once
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "ui/QelUICanvasGroupColor.hpp"

#include <optional>

namespace App
{

// Leaves a rectangle of the screen lit and dims everything around it, which can't be touched then.
class TutorialRectBlock final : public QelComponent
{
public:
    struct Setting
    {
        enum class GestureType // what the player shall do there
        {
            None,
            Tap,
            SwipeVertical,
            SwipeHorizontal
        };

        Vector3 Position; // of the middle, in pixels
        Vector2 Size;
        bool EnableFullBlock = false; // the rectangle can't be touched either
        std::optional<Colour> BlockColor;
        bool EnableFocus = true; // an outline
        GestureType Gesture = GestureType::None;
    };
    using GestureType = Setting::GestureType;

    Routine StartIn(Setting setting); // ends when it stands
    Routine StartOut();
    Routine WaitFinish();
    void Clear(); // at once
    void SetShown(bool isShown); // while it stands
    void SetGesture(GestureType type);
    RectTransform* GetRectTransform() const { return GetRect(); }

private:
    enum class State
    {
        Init,
        Idle,
        In,
        Out
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;

    Routine UpdateIn();
    Routine UpdateOut();
    void PlaceGesture();

    Handle<SceneObject> _root, _centerBlock, _focusTop;
    Handle<SceneObject> _gestureTop, _gestureTap, _gestureSwipeVertical, _gestureSwipeHorizontal;
    Handle<QelUICanvasGroupColor> _blockCanvasGroupColor;
    Colour _defaultBlockColor{0, 0, 0, 0.5f};

    Setting _setting;
    StateMachine<State> _stateMachine{State::Init};
};

} // namespace App
