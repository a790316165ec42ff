/*
 * Shows and hides a skill's description window. SetOpen merely sets a flag; the state machine,
 * advanced each frame, reads it and runs in a circle from Idle through Open, Wait and Fade back to
 * Idle. After the flag is cleared, the window stays for half a second and fades for another half.
 */
#include "battle/hud/controls/SkillDescription.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SkillDescription)

void SkillDescription::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_textNames, _textDescription, _nullWindow, _attackAreaIcon, _nullSpirit, _partySpiritIcon));
}

void SkillDescription::WhenCreated()
{
    _stateMachine.Register(State::Idle, {this, &SkillDescription::UpdateIdle});
    _stateMachine.Register(State::Open, {this, &SkillDescription::UpdateOpen});
    _stateMachine.Register(State::Wait, {this, &SkillDescription::UpdateWait});
    _stateMachine.Register(State::Fade, {this, &SkillDescription::UpdateFade});
}

void SkillDescription::SetSkillDescriptionData(const SkillDescriptionData& data) const
{
    for (const auto& label : _textNames)
        UIUtil::SetText(label, data.Name);
    UIUtil::SetText(_textDescription, data.Description);
    UIUtil::SetDisplay(_nullSpirit, data.SpiritId > 0);
    if (data.SpiritId > 0)
        _partySpiritIcon->Initialize(data.SpiritId, false, 0);
    _attackAreaIcon->Initialize(data.Area);
}

Routine SkillDescription::UpdateIdle()
{
    UIUtil::SetDisplay(_nullWindow, false);
    while (!_isOpen)
        co_yield Frame();
    _stateMachine.Next(State::Open);
}

Routine SkillDescription::UpdateOpen()
{
    UIUtil::SetDisplay(_nullWindow, true);
    // The last fade left the opacity at 0, so showing the window alone would not make it visible.
    _nullWindow->Opacity = 1;
    while (_isOpen)
        co_yield Frame();
    _stateMachine.Next(State::Wait);
}

Routine SkillDescription::UpdateWait()
{
    // Neither this state nor the fade looks at the flag. If it is set again 0.2 seconds into the
    // wait, the window still fades out and reopens from Idle about 0.8 seconds later.
    co_yield Seconds(0.5f);
    _stateMachine.Next(State::Fade);
}

Routine SkillDescription::UpdateFade()
{
    const Handle<Tween> fade =
        Tween::Go(1.0f, 0.0f, 0.5f, {this, [this](float opacity) { _nullWindow->Opacity = opacity; }});
    while (fade)
        co_yield Frame();
    _stateMachine.Next(State::Idle);
}

} // namespace App
