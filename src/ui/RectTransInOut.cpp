#include "ui/RectTransInOut.hpp"

#include "engine/ComponentClass.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(RectTransInOut)

void RectTransInOut::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_moveType, _targetRectTrans));
    fields.BindOptional(NAMED(_inOutTime, _margin, _showAnchorPos));
}

void RectTransInOut::WhenCreated()
{
    _stateMachine.Register(State::In, {this, &RectTransInOut::UpdateIn});
    _stateMachine.Register(State::Out, {this, &RectTransInOut::UpdateOut});
}

Vector2 RectTransInOut::CalcHideAnchorPos() const
{
    if (!_targetRectTrans)
        return {};
    const RectTransform& panel = *_targetRectTrans->GetRect();
    Vector2 way = panel.GetRect().Size() + Vector2{_margin, _margin};
    if (const auto canvas = GetSceneObject()->GetInParents<Canvas>())
    {
        const Vector3 place = panel.Position() - canvas->GetRect()->Position();
        const Vector2 shown = Vector2{place.X, place.Y} - panel.AnchoredPosition + _showAnchorPos;
        const Vector2 half = canvas->GetRect()->GetRect().Size() / 2;
        way += {half.X - std::abs(shown.X), half.Y - std::abs(shown.Y)};
    }
    switch (_moveType)
    {
    case MoveType::LeftToRight: return {-way.X, 0};
    case MoveType::RightToLeft: return {way.X, 0};
    case MoveType::UpToDown: return {0, way.Y};
    case MoveType::DownToUp: return {0, -way.Y};
    }
    return {};
}

void RectTransInOut::SetDisplay(bool onOff)
{
    if (_slide)
        _slide->Kill();
    if (_targetRectTrans)
    {
        _targetRectTrans->SetActive(onOff);
        _targetRectTrans->GetRect()->AnchoredPosition = onOff ? _showAnchorPos : CalcHideAnchorPos();
    }
    _stateMachine.Next(onOff ? State::Show : State::Hide);
}

void RectTransInOut::Show(bool onOff)
{
    const State state = _stateMachine.Current();
    if (onOff ? !IsInOrShow() : state != State::Hide && state != State::Out)
        _stateMachine.Next(onOff ? State::In : State::Out);
}

Routine RectTransInOut::Slide(Vector2 to)
{
    if (_slide)
        _slide->Kill();
    if (!_targetRectTrans)
        co_return;
    _targetRectTrans->SetActive(true);
    _slide = Tween::Move(_targetRectTrans, {to.X, to.Y, 0}, _inOutTime);
    while (_slide)
        co_yield Frame{};
}

Routine RectTransInOut::UpdateIn()
{
    co_yield Slide(_showAnchorPos);
    _stateMachine.Next(State::Show);
}

Routine RectTransInOut::UpdateOut()
{
    co_yield Slide(CalcHideAnchorPos());
    if (_targetRectTrans)
        _targetRectTrans->SetActive(false);
    _stateMachine.Next(State::Hide);
}

} // namespace App
