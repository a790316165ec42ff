/*
 * Keeps a button's lock state, decorations and tap behaviour together. Initialize clears badge and
 * balloon, so callers set those afterwards. A tap calls OnButtonTap when the button is open and
 * shows the lock message otherwise; GoTo takes the same path with a Way attached.
 */
#include "menus/home/HomeButton.hpp"

#include "dialogs/SimpleInformation.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(HomeButton)

void HomeButton::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_button));
    fields.BindOptional(NAMED(_lockIcon, _commonBadge, _balloon, _balloonText, _enableColor, _disableColor));
}

void HomeButton::WhenCreated() { UIUtil::AddListener(_button, {this, &HomeButton::OnButtonTapImpl}); }

void HomeButton::Initialize(bool isOpen, const std::string& lockMessage)
{
    _isOpen = isOpen;
    _lockMessage = lockMessage;
    SetComBadge(false);
    SetBalloon({});
    UIUtil::SetDisplay(_lockIcon, !isOpen);
    ShowLock(!isOpen);
}

// By its colour and sound.
void HomeButton::ShowLock(bool isLocked)
{
    UIUtil::SetButtonSeType(_button, isLocked ? SeMap::SystemType::Lock : SeMap::SystemType::Tap);
    _button->SetColorBlock(isLocked ? _disableColor : _enableColor);
    _button->SetColor(AppButton::ButtonColor::Normal);
}

void HomeButton::SetComBadge(bool onOff)
{
    // A closed button has its simple badge switched off here, while SetComNumBadge leaves the
    // badge as it was.
    if (_commonBadge)
        _commonBadge->SetSimpleBadge(onOff && _isOpen);
}

void HomeButton::SetComNumBadge(int64_t num)
{
    if (_commonBadge && _isOpen)
        _commonBadge->SetNumBadge(num);
}

void HomeButton::SetBalloon(const std::string& text)
{
    UIUtil::SetDisplay(_balloon, !text.empty());
    UIUtil::SetText(_balloonText, text);
}

void HomeButton::SetInteractable(bool isOn) { UIUtil::SetButtonInteractable(_button, isOn); }

void HomeButton::OnButtonTapImpl()
{
    if (_isOpen)
        OnButtonTap();
    else
        SimpleInformation::Tell(_lockMessage);
}

void HomeButton::GoTo(Way way)
{
    // Listeners read this through GetWay while the tap runs. It is cleared right after, so a later
    // plain tap finds none.
    _way = std::move(way);
    OnButtonTapImpl();
    _way.reset();
}

} // namespace App
