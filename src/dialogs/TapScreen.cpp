#include "dialogs/TapScreen.hpp"

#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(TapScreen)

void TapScreen::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_canvas, _bgImage, _block, _tapTop, _touchScreenText));
    fields.BindOperations(this, NAMED(&TapScreen::OnTap));
}

void TapScreen::WhenCreated()
{
    if (!_isShow) // else it was asked for while its object was still hidden
        Dismiss(false);
}

void TapScreen::Show(Setting setting)
{
    if (_isShow)
        return;
    _setting = std::move(setting);
    _isShow = true;
    _isTap = false;
    UIUtil::SetDisplay(_block, true);
    UIUtil::SetDisplay(_tapTop, !_setting.HideTapTop);
    UIUtil::SetDisplay(_bgImage, _setting.EnableCover);
    SetPromptOpacity(0);
    _tweener = Tween::Go(0.0f, 1.0f, 1, {this, &TapScreen::SetPromptOpacity}, {.Rounds = 0, .GoesBack = true});
}

Routine TapScreen::WaitForTap()
{
    while (_isShow && !_isTap)
        co_yield Frame{};
}

void TapScreen::OnTap()
{
    if (!_isShow)
        return;
    _isTap = true;
    _setting.OnTapScreen();
}

void TapScreen::Dismiss(bool isDestroy)
{
    if (_tweener)
        _tweener->Kill();
    if (isDestroy)
        return GetSceneObject()->Destroy();
    UIUtil::SetDisplay(_bgImage, false);
    UIUtil::SetDisplay(_tapTop, false);
    UIUtil::SetDisplay(_block, false);
    _isShow = false;
}

void TapScreen::Hide(bool isHidden)
{
    UIUtil::SetDisplay(_tapTop, !isHidden);
    UIUtil::SetDisplay(_block, !isHidden);
    if (_setting.EnableCover)
        UIUtil::SetDisplay(_bgImage, !isHidden);
}

void TapScreen::PreCaptureExec()
{
    _preActiveTapTop = _tapTop && _tapTop->IsActive();
    _preActiveBlock = _block && _block->IsActive();
    UIUtil::SetDisplay(_block, true);
    UIUtil::SetDisplay(_bgImage, false);
    UIUtil::SetDisplay(_tapTop, false);
}

void TapScreen::PostCaptureExec()
{
    UIUtil::SetDisplay(_bgImage, _setting.EnableCover);
    UIUtil::SetDisplay(_tapTop, _preActiveTapTop);
    UIUtil::SetDisplay(_block, _preActiveBlock);
}

void TapScreen::SetPromptOpacity(float opacity) { UIUtil::SetColor(_touchScreenText, Colour{1, 1, 1, opacity}); }

} // namespace App
