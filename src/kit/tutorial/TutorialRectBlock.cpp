/*
 * Fits this component's own rectangle to a target, switches its parts on and off by the setting
 * and hides them again, with a small state machine for the steps. StartIn and StartOut set a state
 * and hand back WaitFinish, which lasts until the state is Idle; UpdateIn and UpdateOut are the
 * steps that get there. The gesture hint is placed anew each frame, after the state machine has
 * run.
 */
#include "kit/tutorial/TutorialRectBlock.hpp"

#include "engine/draw/Window.hpp"
#include "engine/ui/Canvas.hpp"
#include "ui/UIUtil.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(TutorialRectBlock)

void TutorialRectBlock::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _centerBlock, _focusTop, _gestureTop, _gestureTap, _gestureSwipeVertical,
        _gestureSwipeHorizontal, _blockCanvasGroupColor));
    fields.BindOptional(NAMED(_defaultBlockColor));
}

void TutorialRectBlock::WhenCreated()
{
    _stateMachine.Register(State::In, {this, &TutorialRectBlock::UpdateIn});
    _stateMachine.Register(State::Out, {this, &TutorialRectBlock::UpdateOut});
    UIUtil::SetDisplay(_root, false);
}

void TutorialRectBlock::EachFrame()
{
    _stateMachine.Update();
    PlaceGesture();
}

// Above what is lit; where the screen ends there, below it and upside down.
void TutorialRectBlock::PlaceGesture()
{
    // The Y offset changes its sign whenever the hint changes sides, so only its absolute value
    // serves as the distance. With a Size.Y of 200 and an offset of 80 the tested point lies 180
    // above the middle; if that is beyond the window's height, the hint is anchored to the lower
    // edge at -80 and turned by 180 degrees.
    RectTransform* gesture = _gestureTop->GetRect();
    const float height = std::abs(gesture->AnchoredPosition.Y);
    const bool isBelow =
        Canvas::ToScreen(GetSceneObject(), {0, GetRectTransform()->Size.Y / 2 + height}).Y > Window::Size().Y;
    const float edge = isBelow ? 0 : 1, side = isBelow ? -1 : 1;
    gesture->SetAnchors({0.5f, edge}, {0.5f, edge});
    gesture->AnchoredPosition.Y = side * height;
    gesture->SetLocalEulerAngles({0, 0, isBelow ? 180.f : 0.f});
}

Routine TutorialRectBlock::StartIn(Setting setting)
{
    _setting = std::move(setting);
    RectTransform* rect = GetRectTransform();
    // The setting gives pixels, but the local position counts from the parent, so the parent's
    // space is the one to convert into.
    const Vector2 place = Canvas::ToLocal(GetSceneObject()->Parent(), {_setting.Position.X, _setting.Position.Y});
    rect->SetLocalPosition({place.X, place.Y, 0});
    rect->Size = _setting.Size;

    UIUtil::SetDisplay(_root, true);
    UIUtil::SetDisplay(_centerBlock, _setting.EnableFullBlock);
    UIUtil::SetDisplay(_focusTop, _setting.EnableFocus);
    // Hidden until UpdateIn has chosen the gesture.
    UIUtil::SetDisplay(_gestureTop, false);
    _blockCanvasGroupColor->color = _setting.BlockColor.value_or(_defaultBlockColor);
    _stateMachine.Next(State::In);
    return WaitFinish();
}

Routine TutorialRectBlock::UpdateIn()
{
    SetGesture(_setting.Gesture);
    _stateMachine.Next(State::Idle);
    co_return;
}

Routine TutorialRectBlock::StartOut()
{
    // Nothing is on display, so the state stays as it is and there is nothing to wait for.
    if (!UIUtil::IsDisplayHierarchy(_root))
        return {};
    _stateMachine.Next(State::Out);
    return WaitFinish();
}

Routine TutorialRectBlock::UpdateOut()
{
    UIUtil::SetDisplay(_root, false);
    _stateMachine.Next(State::Idle);
    co_return;
}

Routine TutorialRectBlock::WaitFinish()
{
    // In Init this waits too, until a start or Clear has led to Idle.
    while (!_stateMachine.IsState(State::Idle))
        co_yield Frame();
}

void TutorialRectBlock::Clear()
{
    UIUtil::SetDisplay(_root, false);
    // Idle also releases whoever is still in WaitFinish.
    _stateMachine.Next(State::Idle);
}

void TutorialRectBlock::SetShown(bool isShown) { UIUtil::SetDisplay(_root, isShown); }

void TutorialRectBlock::SetGesture(GestureType type)
{
    UIUtil::SetDisplay(_gestureTap, type == GestureType::Tap);
    UIUtil::SetDisplay(_gestureSwipeVertical, type == GestureType::SwipeVertical);
    UIUtil::SetDisplay(_gestureSwipeHorizontal, type == GestureType::SwipeHorizontal);
    UIUtil::SetDisplay(_gestureTop,
        type == GestureType::Tap || type == GestureType::SwipeVertical || type == GestureType::SwipeHorizontal);
}

} // namespace App
