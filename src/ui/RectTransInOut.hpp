#pragma once
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/Tween.hpp"
#include "engine/ui/Canvas.hpp"

namespace App
{

// Slides a panel in from one side of the screen, and out again far enough to be gone.
class RectTransInOut final : public QelComponent
{
public:
    enum class MoveType
    {
        LeftToRight,
        RightToLeft,
        UpToDown,
        DownToUp
    };
    enum class State
    {
        Init,
        Show,
        Hide,
        In,
        Out
    };

    Handle<SceneObject> GetTargetRectTrans() const { return _targetRectTrans; }
    void SetDisplay(bool onOff); // at once
    void Show(bool onOff); // turns round where it is
    bool IsShow() const { return _stateMachine.Current() == State::Show; }
    bool IsIn() const { return _stateMachine.Current() == State::In; }
    bool IsInOrShow() const { return IsIn() || IsShow(); }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }

    Vector2 CalcHideAnchorPos() const;
    Routine Slide(Vector2 to);
    Routine UpdateIn();
    Routine UpdateOut();

    MoveType _moveType = MoveType::LeftToRight;
    Handle<SceneObject> _targetRectTrans;
    float _inOutTime = 0.5f;
    float _margin = 10; // between the edge of the screen and the hidden panel
    Vector2 _showAnchorPos;
    Handle<Tween> _slide;
    StateMachine<State> _stateMachine{State::Init};
};

} // namespace App
