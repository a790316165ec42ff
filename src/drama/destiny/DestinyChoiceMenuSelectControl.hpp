/*
 * Presents two routes as buttons and lets the owner decide, through two callbacks, what a click
 * means. The animation routines take one route at a time, so moving both takes two calls.
 */
#pragma once
#include "drama/destiny/DestinyChoicePart.hpp"
#include "ui/AppButton.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// The two doors to choose from, each with its answer on it.
class DestinyChoiceMenuSelectControl final : public DestinyChoicePart
{
public:
    // Read at the moment of the click, so a callback assigned or replaced after OnAwake still
    // counts.
    Callback<void()> OnClickRouteAAction, OnClickRouteBAction;

    Routine In(MstDestinyRouteTypeFlags route);
    Routine Out(MstDestinyRouteTypeFlags route);
    Routine Select(MstDestinyRouteTypeFlags route);
    void SetInteractableButtons(bool interactable);
    void SetSynthesisKeyword(const std::string& routeA, const std::string& routeB);

private:
    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void OnClickRouteA() { OnClickRouteAAction(); }
    void OnClickRouteB() { OnClickRouteBAction(); }
    Handle<ClipPlayer> AnimationOf(MstDestinyRouteTypeFlags route) const;

    Handle<AppButton> _routeAButton, _routeBButton;
    Handle<Label> _routeAKeywordText, _routeBKeywordText;
    Handle<ClipPlayer> _routeAAnimation, _routeBAnimation; // "Default", "Loop", "Out" and "Select"
};

} // namespace App
