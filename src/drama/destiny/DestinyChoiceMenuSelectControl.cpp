/*
 * Plays the animations of two route buttons, sets their keywords and hands their clicks on. In,
 * Out and Select each pick one route's clip player through AnimationOf and are coroutines that the
 * caller waits for. In leaves a loop running, which the other two stop before they play their own
 * clip. None of the three touches whether the buttons can be pressed; that stays with the caller.
 */
#include "drama/destiny/DestinyChoiceMenuSelectControl.hpp"

namespace App
{

HOVRA_COMPONENT(DestinyChoiceMenuSelectControl)

void DestinyChoiceMenuSelectControl::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(
        _routeAButton, _routeBButton, _routeAKeywordText, _routeBKeywordText, _routeAAnimation, _routeBAnimation));
}

void DestinyChoiceMenuSelectControl::OnAwake()
{
    DestinyChoicePart::OnAwake();
    UIUtil::AddListener(_routeAButton, {this, &DestinyChoiceMenuSelectControl::OnClickRouteA});
    UIUtil::AddListener(_routeBButton, {this, &DestinyChoiceMenuSelectControl::OnClickRouteB});
    // Whatever text the labels brought from the scene is gone before the real keywords arrive.
    SetSynthesisKeyword("", "");
}

Handle<ClipPlayer> DestinyChoiceMenuSelectControl::AnimationOf(MstDestinyRouteTypeFlags route) const
{
    switch (route)
    {
    case MstDestinyRouteTypeFlags::A: return _routeAAnimation;
    case MstDestinyRouteTypeFlags::B: return _routeBAnimation;
    // Reached by a combination of flags too, as the cases match one route exactly.
    default: throw std::out_of_range("route");
    }
}

Routine DestinyChoiceMenuSelectControl::In(MstDestinyRouteTypeFlags route)
{
    const auto animation = AnimationOf(route);
    UIUtil::Restart(animation, "Default");
    // Queued behind "Default", so the wait below covers the first clip alone.
    UIUtil::PlaySafeQueued(animation, "Loop", ClipPlayer::QueueMode::CompleteOthers);
    co_yield Seconds{UIUtil::GetAnimLength(animation, "Default")};
}

Routine DestinyChoiceMenuSelectControl::Out(MstDestinyRouteTypeFlags route)
{
    const auto animation = AnimationOf(route);
    // "Loop" may still be playing or queued from In.
    UIUtil::StopSafe(animation);
    co_yield UIUtil::WaitForPlayAnimation(animation, "Out");
}

Routine DestinyChoiceMenuSelectControl::Select(MstDestinyRouteTypeFlags route)
{
    const auto animation = AnimationOf(route);
    UIUtil::StopSafe(animation);
    co_yield UIUtil::WaitForPlayAnimation(animation, "Select");
}

void DestinyChoiceMenuSelectControl::SetInteractableButtons(bool interactable)
{
    UIUtil::SetButtonInteractable(_routeAButton, interactable);
    UIUtil::SetButtonInteractable(_routeBButton, interactable);
}

void DestinyChoiceMenuSelectControl::SetSynthesisKeyword(const std::string& routeA, const std::string& routeB)
{
    DestinyChoiceText::Set(_routeAKeywordText, routeA);
    DestinyChoiceText::Set(_routeBKeywordText, routeB);
}

} // namespace App
