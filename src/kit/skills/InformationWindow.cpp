/*
 * Keeps the owner's callback and calls it with true when the player taps beside the window, taps
 * the close button or presses the back key.
 */
#include "kit/skills/InformationWindow.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

void InformationWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_touchBlock));
    fields.BindOptional(NAMED(_closeButton));
}

void InformationWindow::WhenCreated()
{
    UIUtil::AddListener(_touchBlock, {this, &InformationWindow::OnTapOK});
    UIUtil::AddListener(_closeButton, {this, &InformationWindow::OnTapOK});
}

void InformationWindow::Open(const Closed& callback, const Handle<SceneObject>& parent)
{
    _callback = callback;
    _parent = parent;
    // Without a callback both buttons are hidden and the back key is not taken, because OnTapOK
    // calls the callback without testing it.
    UIUtil::SetDisplay(_touchBlock, bool(callback));
    UIUtil::SetDisplay(_closeButton, bool(callback));
    if (callback)
        _backKey.Push(this, {this, &InformationWindow::OnTapOK});
}

// The member is emptied before the call, since the callback may destroy this window.
void InformationWindow::OnTapOK() { std::exchange(_callback, nullptr)(true); }

} // namespace App
