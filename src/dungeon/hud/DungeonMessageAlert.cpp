/*
 * Shows a warning panel that comes in with one clip, loops while it is up and leaves with another.
 * Show and Hide only choose the state; Play swaps the running routine for a new one, and
 * UpdatePlay runs the clips for that state.
 */
#include "dungeon/hud/DungeonMessageAlert.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonMessageAlert)

void DungeonMessageAlert::WhenCreated()
{
    _defaultHeight = _base->GetRect()->Size.Y;
    UIUtil::SetDisplay(_root, false);
}

void DungeonMessageAlert::Show(const std::string& message)
{
    if (!GetSceneObject()->IsActiveInTree())
        return;
    UIUtil::SetDisplay(_root, true);
    // One line gets half the height; a line break or an empty message keeps the full one.
    const bool isShort = !message.empty() && message.find('\n') == std::string::npos;
    _base->GetRect()->SetHeight(isShort ? _defaultHeight / 2 : _defaultHeight);
    UIUtil::SetText(_message, message);
    UIUtil::SetText(_messageEff, message);
    Play(AnimationState::In);
}

void DungeonMessageAlert::Hide()
{
    if (GetSceneObject()->IsActiveInTree() && _root->IsActive())
        Play(AnimationState::Out);
}

void DungeonMessageAlert::Play(AnimationState state)
{
    // Asking for the current state again restarts nothing, so a second Show merely changes the
    // text and height.
    if (std::exchange(_state, state) == state)
        return;
    // Ends an Out that is still running, which would otherwise hide the root after a new Show.
    StopRoutines();
    UIUtil::StopSafe(_animation);
    Run(UpdatePlay());
}

Routine DungeonMessageAlert::UpdatePlay()
{
    if (_state == AnimationState::In)
    {
        co_yield UIUtil::WaitForPlayAnimation(_animation, "Default");
        _animation->Play("Loop");
        co_return;
    }
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
    UIUtil::SetDisplay(_root, false);
}

} // namespace App
