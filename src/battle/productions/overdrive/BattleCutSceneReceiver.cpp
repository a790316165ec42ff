/*
 * Translates the marks of the Director on the same object into a state that others poll; marks
 * with other tags change nothing.
 */
#include "battle/productions/overdrive/BattleCutSceneReceiver.hpp"

namespace App
{

HOVRA_COMPONENT(BattleCutSceneReceiver)

void BattleCutSceneReceiver::WhenCreated()
{
    // The object must already have its Director, since the result isn't checked.
    GetSceneObject()->Get<Director>()->OnMark.Add({this, &BattleCutSceneReceiver::OnNotify});
}

void BattleCutSceneReceiver::OnNotify(const SequenceMark& mark)
{
    if (mark.Tag == CutSceneTag)
        _state = State::CutScene;
    else if (mark.Tag == DamageTag)
        _state = State::Damage;
}

} // namespace App
