#include "art/actor/JoystickCustom.hpp"

#include "core/util/SceneObjectExtensions.hpp"
#include "engine/Clock.hpp"
#include "engine/Keyboard.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Canvas.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(JoystickCustom)

namespace
{

constexpr float Speed = 15; // a second, all the way out

float Filter(float share)
{
    constexpr float dead = 0.1f; // so near the middle it isn't pushed
    return std::copysign(std::max(std::abs(share) - dead, 0.0f) / (1 - dead), share);
}

void TellSide(float before, float now, bool& isLeaning, const Event<>& downForth, const Event<>& downBack,
    const Event<>& pressForth, const Event<>& pressBack)
{
    constexpr float threshold = 0.5f;
    const bool isNew = std::abs(before) < threshold && std::abs(now) >= threshold;
    isLeaning = isNew || (isLeaning && now != 0);
    if (isLeaning)
        now > 0 ? (isNew ? downForth : pressForth)() : (isNew ? downBack : pressBack)();
}

} // namespace

void JoystickCustom::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(_thumb, _virtualPad, _isVisible, _isActivated, IsNoOffsetThumb));
    fields.BindOptional(NAMED(OnMoveStart, OnMoveEnd, OnTouchStart, OnTouchUp, OnMove, OnMoveSpeed));
    fields.BindOptional(
        NAMED(OnDownUp, OnDownDown, OnDownLeft, OnDownRight, OnPressUp, OnPressDown, OnPressLeft, OnPressRight));
}

void JoystickCustom::WhenCreated()
{
    SetJoystickCustomName("JoystickCustomName");
    SetDisplayCursor(false);
}

void JoystickCustom::WhenEnabled()
{
    SetVisible(_isVisible);
    SetActivated(_isActivated);
}

void JoystickCustom::OnPointerDown(PointerEvent& event)
{
    if (!_isActivated)
        return;
    if (_finger >= 0)
        OnUp(false); // the new finger takes it over
    OnTouchStart();
    _finger = event.Finger;
    const Vector2 place = event.Position / Canvas::Scale();
    _grid.Initialize(place, GetRadius());
    if (_virtualPad)
    {
        _virtualPad->Setup(GetRadius());
        _virtualPad->StartDrag(place);
    }
    if (IsNoOffsetThumb)
        OnDrag(event);
}

void JoystickCustom::OnDrag(PointerEvent& event)
{
    if (!_grid.IsInitialized())
        OnPointerDown(event);
    if (event.Finger != _finger)
        return;
    _isDragging = _isTouching = true;
    const Vector2 place = event.Position / Canvas::Scale();
    Vector2 offset = place - _noReturnPosition + _noReturnOffset;
    if (!IsNoReturnThumb)
    {
        _grid.UpdateInput(place);
        offset = place - _grid.GetBasePosition();
        if (_virtualPad)
            _virtualPad->UpdateDrag(_grid.GetBasePosition(), place, _grid.IsFixedPosition());
    }
    Push(IsNoOffsetThumb ? place - ScreenPlace() : offset);
}

void JoystickCustom::OnPointerUp(PointerEvent& event)
{
    if (event.Finger != _finger)
        return;
    OnUp(true);
    GoHome();
    if (_virtualPad)
        _virtualPad->EndDrag();
}

void JoystickCustom::OnUp(bool real)
{
    _isDragging = _isTouching = false;
    if (IsNoReturnThumb)
    {
        _noReturnPosition = ScreenPlace() + _thumbPosition;
        _noReturnOffset = _thumbPosition;
    }
    else
    {
        Push({});
        _isLeaningX = _isLeaningY = false;
    }
    _axis = {};
    _finger = -1;
    if (real)
    {
        OnMoveEnd();
        OnTouchUp();
    }
}

void JoystickCustom::Clear()
{
    _grid.Reset();
    if (_virtualPad)
        _virtualPad->Reset();
    OnUp(true);
    GoHome();
}

void JoystickCustom::MoveTo(const PointerEvent& event)
{
    if (!_home)
        _home = GetRect()->AnchoredPosition;
    const Vector2 place = Canvas::ToLocal(GetSceneObject()->Parent(), event.Position);
    GetTransform()->SetLocalPosition(place - GetRect()->GetRect().Centre());
}

void JoystickCustom::GoHome()
{
    if (_home)
        GetRect()->AnchoredPosition = *std::exchange(_home, {});
}

void JoystickCustom::SetVisible(bool isVisible)
{
    _isVisible = isVisible;
    UIUtil::SetDisplay(Get<Image>(), isVisible);
    if (_thumb)
        UIUtil::SetDisplay(_thumb->Get<Image>(), isVisible);
}

void JoystickCustom::SetActivated(bool isActivated)
{
    _isActivated = isActivated;
    if (!isActivated)
        OnUp(false);
}

void JoystickCustom::SetDisplayCursor(bool isShown) { SetSceneObjectActive(_virtualPad, isShown); }

void JoystickCustom::SetJoystickCustomName(const std::string& name)
{
    if (!name.empty())
        GetSceneObject()->Name = name;
}

float JoystickCustom::GetRadius() const
{
    const Rect area = GetRect()->GetRect();
    switch (RadiusFrom)
    {
    case RadiusBase::Width: return area.Width / 2;
    case RadiusBase::Height: return area.Height / 2;
    case RadiusBase::UserDefined: return RadiusValue;
    }
    return 0;
}

Vector3 JoystickCustom::GetDirection(float turn) const
{
    return Quaternion::AngleAxis(AngleOffset + turn, Up) * Vector3(_axis.X, 0, _axis.Y);
}

Vector2 JoystickCustom::ScreenPlace() const
{
    return Canvas::ToScreen(GetSceneObject(), GetRect()->GetRect().Centre()) / Canvas::Scale();
}

void JoystickCustom::Push(Vector2 offset)
{
    offset = {std::floor(offset.X), std::floor(offset.Y)};
    if (const float length = offset.Length(); length > GetRadius())
        offset = offset * (GetRadius() / length);
    _thumbPosition = offset;
    if (_thumb && _thumb->GetRect())
        _thumb->GetRect()->AnchoredPosition = offset;
}

void JoystickCustom::ReadKeys()
{
    const Vector2 keys{Keyboard::Axis(Key::Left, Key::Right), Keyboard::Axis(Key::Down, Key::Up)};
    _isDragging = keys != Vector2();
    if (_isDragging || !IsNoReturnThumb)
        Push(keys * GetRadius());
}

void JoystickCustom::EachFrame()
{
    if (!_isVisible)
        return;
    if (!_isTouching && _isActivated)
        ReadKeys();
    const Vector2 share = GetRadius() > 0 ? _thumbPosition / GetRadius() : Vector2();
    const Vector2 before = std::exchange(_axis, {Filter(share.X), Filter(share.Y)});
    if (_axis != Vector2())
    {
        if (before == Vector2())
            OnMoveStart();
        OnMove(_axis);
        OnMoveSpeed(_axis * (Speed * Clock::DeltaTime()));
    }
    else if (before != Vector2())
        OnMoveEnd();
    TellSide(before.X, _axis.X, _isLeaningX, OnDownRight, OnDownLeft, OnPressRight, OnPressLeft);
    TellSide(before.Y, _axis.Y, _isLeaningY, OnDownUp, OnDownDown, OnPressUp, OnPressDown);
}

} // namespace App
