/*
 * Shows its mark while the active character is a dying one of the player's group. BattleNews tells
 * it who acts, and EachFrame checks the condition anew.
 */
#include "battle/hud/VignetteRed.hpp"

#include "battle/BattleNews.hpp"
#include "battle/figures/CharacterActor.hpp"

namespace App
{

HOVRA_COMPONENT(VignetteRed)

void VignetteRed::WhenCreated()
{
    ClipMark::WhenCreated();
    BattleNews::OnActiveCharacter.Add({this, &VignetteRed::SetEntityActor});
}

bool VignetteRed::IsWanted() const
{
    return _entityActor && _entityActor->Group == ActorGroup::Player && _entityActor->Status
        && _entityActor->Status->IsDying();
}

void VignetteRed::EachFrame()
{
    // In other states the switch waits until the mark is back in one of these two.
    if (CurrentState() == State::Idle || CurrentState() == State::Loop)
        SetActive(IsWanted());
    ClipMark::EachFrame();
}

} // namespace App
