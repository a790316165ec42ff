/*
 * Takes the player through a choice between two routes with a state machine that begins in Wait
 * and is polled for its end through IsFinish. Taps on either route meet in OnTapRoute, told apart
 * by the route flag. The select part offers both routes, while each route has a confirm part of
 * its own. ChosenRoute reads the play parameter with the route kept in _choiceRouteType, so both
 * have to be set before it is asked.
 */
#pragma once
#include "core/StateMachine.hpp"
#include "drama/destiny/DestinyChoiceMenuConfirmControl.hpp"
#include "drama/destiny/DestinyChoiceMenuSelectControl.hpp"
#include "engine/Template.hpp"

namespace App
{

// A declaration is enough, as this header just stores and passes a handle; code that calls into
// the window needs its full header.
class DestinyChoiceMessageWindowControl;

// The answer: a door is chosen, looked at, and opened or left again.
class DestinyChoiceMenuControl final : public DestinyChoicePart
{
public:
    using RouteInfo = DestinyChoicePlayParameter::RouteInfo;
    using MainCharaSetting = DestinyChoicePlayParameter::MainCharaSetting;
    using KeyCharas = DestinyChoiceMenuConfirmControl::KeyCharas;

    // ---- before it is shown

    void SetConfirmData(const RouteInfo& routeA, const RouteInfo& routeB, const Ref<const Picture>& heroPicture);
    void SetMaincKeyChara(
        const MainCharaSetting& routeA, const MainCharaSetting& routeB, const DestinyChoiceResourceLoader& loader);
    void SetKeyChara(const KeyCharas& routeA, const KeyCharas& routeB, const DestinyChoiceResourceLoader& loader,
        bool isWorldLayerZero);
    void ReleaseKeyCharas();
    void Initialize(
        Ref<const DestinyChoicePlayParameter> parameter, Handle<DestinyChoiceMessageWindowControl> windowCtrl);

    // ---- the player's turn

    void Show();
    void StartSelect(bool isSkip); // a guide speaks first, unless the scene was skipped
    bool IsFinish() const { return _stateMachine.IsState(State::Finish); }
    void Hide();

private:
    enum class State
    {
        Wait, // for the sequence
        GuideMessage,
        KeywordSelectIn,
        KeywordSelect,
        ConfirmIn,
        ConfirmOut,
        ConfirmSelect,
        FinalConfirm,
        AlreadySelected,
        RouteEffectIn,
        Finish
    };

    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void OnStart() override;
    void Update() { _stateMachine.Update(); }

    // Each routine bears the name of a state. Wait, KeywordSelect and Finish have none.
    Routine UpdateGuideMessage();
    Routine UpdateKeywordSelectIn();
    Routine UpdateConfirmIn();
    Routine UpdateConfirmOut();
    Routine UpdateConfirmSelect();
    Routine UpdateFinalConfirm();
    Routine UpdateAlreadySelected();
    Routine UpdateRouteEffectIn();

    // The buttons differ by nothing but the flag, so a change to how a tap is handled belongs in
    // OnTapRoute.
    void OnTapRouteA() { OnTapRoute(MstDestinyRouteTypeFlags::A); }
    void OnTapRouteB() { OnTapRoute(MstDestinyRouteTypeFlags::B); }
    void OnTapRoute(MstDestinyRouteTypeFlags route);
    void OnTapYes();
    void OnTapBack();
    bool IsAlreadySelected() const;
    Handle<DestinyChoiceMenuConfirmControl> ConfirmCtrl() const;
    void HideConfirm() { UIUtil::SetDisplay(ConfirmCtrl(), false); }
    void SetConfirmInteractable(bool interactable);
    // Looked up anew at each call, so the result follows the route tapped last.
    const RouteInfo& ChosenRoute() const { return _playParameter->Route(_choiceRouteType); }

    StateMachine<State> _stateMachine{State::Wait};
    Handle<DestinyChoiceMenuSelectControl> _selectCtrl;
    Handle<DestinyChoiceMenuConfirmControl> _routeAConfirmCtrl, _routeBConfirmCtrl;
    Ref<const Template> _cautionContent; // a DestinyChoiceCautionDialogContent
    // Holds the zero value before the first tap, which says nothing yet about the player's choice.
    MstDestinyRouteTypeFlags _choiceRouteType{}; // tapped last
    Ref<const DestinyChoicePlayParameter> _playParameter;
    Handle<DestinyChoiceMessageWindowControl> _windowCtrl;
};

} // namespace App
