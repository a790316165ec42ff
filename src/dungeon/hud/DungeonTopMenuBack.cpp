/*
 * Fades a dark layer in and out behind the menu and holds the back key while the menu is open. The
 * state machine, driven once a frame by EachFrame, runs the fade routines. _isOpen outlives a
 * disabling of the object, so WhenEnabled can take back the key that WhenDisabled gave up.
 */
#include "dungeon/hud/DungeonTopMenuBack.hpp"

#include "dungeon/hud/DungeonMenuList.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DungeonMenuIcon)
HOVRA_COMPONENT(DungeonTopMenuList)
HOVRA_COMPONENT(DungeonSubMenuList)
HOVRA_COMPONENT(DungeonTopMenuBack)

void DungeonTopMenuBack::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_image));
    fields.BindOptional(NAMED(_button, _alpha));
    fields.BindOperations(this, NAMED(&DungeonTopMenuBack::OnTap));
}

void DungeonTopMenuBack::WhenCreated()
{
    _stateMachine.Register(State::FadeIn, {this, &DungeonTopMenuBack::UpdateFadeIn});
    _stateMachine.Register(State::FadeOut, {this, &DungeonTopMenuBack::UpdateFadeOut});
    UIUtil::AddListener(_button, {this, &DungeonTopMenuBack::OnTap});
    Paint(_alpha);
}

void DungeonTopMenuBack::WhenEnabled()
{
    if (_isOpen)
        PushBackKey();
}

void DungeonTopMenuBack::PushBackKey() { _backKeyUtil.Push(this, {this, &DungeonTopMenuBack::OnTap}); }

void DungeonTopMenuBack::StartFadeIn()
{
    SetEnable(true);
    _stateMachine.Next(State::FadeIn);
}

void DungeonTopMenuBack::StartFadeOut()
{
    // Cleared before the fade, so an object enabled again from here on doesn't take the back key.
    _isOpen = false;
    if (GetSceneObject()->IsActive())
        _stateMachine.Next(State::FadeOut);
}

// Moves from the present _alpha, so a fade turned round midway doesn't jump. From 0 to 0.5 takes
// four frames; the clamp lands exactly on the target, which the loop's comparison needs.
Routine DungeonTopMenuBack::Fade(float to)
{
    constexpr float step = 0.125f; // a frame
    while (_alpha != to)
    {
        _alpha = to > _alpha ? std::min(_alpha + step, to) : std::max(_alpha - step, to);
        Paint(_alpha);
        co_yield Frame();
    }
}

Routine DungeonTopMenuBack::UpdateFadeIn()
{
    co_yield Fade(AlphaMax);
    // The back key is taken only once the layer is fully dark.
    _isOpen = true;
    PushBackKey();
    _stateMachine.Next(State::Idle);
}

Routine DungeonTopMenuBack::UpdateFadeOut()
{
    co_yield Fade(AlphaMin);
    _stateMachine.Next(State::Idle);
    SetEnable(false); // which gives the back key up
}

// Only the tint changes: _alpha keeps its value, and a later fade starts from that.
void DungeonTopMenuBack::Force(float alpha)
{
    Paint(alpha);
    _stateMachine.Next(State::Idle);
}

} // namespace App
