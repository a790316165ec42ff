/*
 * Leads the player from the guide's talk to a confirmed route, as a state machine whose states are
 * routines. After GuideMessage and KeywordSelectIn, a tap in KeywordSelect leads through ConfirmIn
 * to ConfirmSelect; from there it goes back through ConfirmOut, or on to FinalConfirm,
 * RouteEffectIn and Finish. Taps count only in the state that expects them. The tapped route is
 * kept in _choiceRouteType and reaches the system only after the final yes. Contents and
 * Initialize must come before StartSelect.
 */
#include "drama/destiny/DestinyChoiceMenuControl.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "drama/destiny/DestinyChoiceCautionDialogContent.hpp"
#include "drama/destiny/DestinyChoiceMessageWindowControl.hpp"
#include "drama/destiny/DestinyChoiceSystem.hpp"
#include "hub/map/Destinies.hpp"
#include "records/master/message_ids.hpp"
#include "ui/BackKey.hpp"

namespace App
{

HOVRA_COMPONENT(DestinyChoiceMenuControl)

namespace
{

using Route = MstDestinyRouteTypeFlags;

void SetActiveTapObject(bool onOff)
{
    if (const auto system = DestinyChoiceSystem::Instance())
        system->SetActiveTapObject(onOff);
}

// The common part of both dialogs: no header, the custom content, and no cancelling by a tap
// outside. The callers add the button texts and fill in the content.
Ref<Dialog::Setting> MakeCaution(const Ref<const Template>& content, Dialog::ButtonSetType buttonSet)
{
    auto setting = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    setting->EnableHeader = false;
    setting->CustomContent = content;
    setting->ButtonSet = buttonSet;
    setting->CancelOperationType = Dialog::CancelOperationType::IgnoreOutside;
    return setting;
}

} // namespace

void DestinyChoiceMenuControl::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_selectCtrl, _routeAConfirmCtrl, _routeBConfirmCtrl, _cautionContent));
}

void DestinyChoiceMenuControl::OnAwake()
{
    DestinyChoicePart::OnAwake();
    _selectCtrl->OnClickRouteAAction = {this, &DestinyChoiceMenuControl::OnTapRouteA};
    _selectCtrl->OnClickRouteBAction = {this, &DestinyChoiceMenuControl::OnTapRouteB};
    for (const auto& page : {_routeAConfirmCtrl, _routeBConfirmCtrl})
    {
        // Both pages share these handlers; _choiceRouteType tells which of them is meant.
        page->OnClickOkAction = {this, &DestinyChoiceMenuControl::OnTapYes};
        page->OnClickCancelAction = {this, &DestinyChoiceMenuControl::OnTapBack};
    }
    // KeywordSelect gets no routine here: in that state the menu merely waits for OnTapRoute.
    _stateMachine.Register(State::GuideMessage, {this, &DestinyChoiceMenuControl::UpdateGuideMessage});
    _stateMachine.Register(State::KeywordSelectIn, {this, &DestinyChoiceMenuControl::UpdateKeywordSelectIn});
    _stateMachine.Register(State::ConfirmIn, {this, &DestinyChoiceMenuControl::UpdateConfirmIn});
    _stateMachine.Register(State::ConfirmOut, {this, &DestinyChoiceMenuControl::UpdateConfirmOut});
    _stateMachine.Register(State::ConfirmSelect, {this, &DestinyChoiceMenuControl::UpdateConfirmSelect});
    _stateMachine.Register(State::FinalConfirm, {this, &DestinyChoiceMenuControl::UpdateFinalConfirm});
    _stateMachine.Register(State::AlreadySelected, {this, &DestinyChoiceMenuControl::UpdateAlreadySelected});
    _stateMachine.Register(State::RouteEffectIn, {this, &DestinyChoiceMenuControl::UpdateRouteEffectIn});
}

void DestinyChoiceMenuControl::OnStart() { OnUpdate.Add({this, &DestinyChoiceMenuControl::Update}); }

// ---- before it is shown

void DestinyChoiceMenuControl::SetConfirmData(
    const RouteInfo& routeA, const RouteInfo& routeB, const Ref<const Picture>& heroPicture)
{
    // Each page is paired with a pointer to its route, so both get the same treatment and the
    // settings aren't copied.
    for (const auto& [page, route] : {std::pair(_routeAConfirmCtrl, &routeA), {_routeBConfirmCtrl, &routeB}})
    {
        page->SetSynthesisKeyword(route->SynthesisKeyword);
        page->SetSynthesisYell(route->SynthesisYell);
        page->SetInformation(route->MenuInformation);
        page->SetHero(heroPicture);
    }
}

void DestinyChoiceMenuControl::SetMaincKeyChara(
    const MainCharaSetting& routeA, const MainCharaSetting& routeB, const DestinyChoiceResourceLoader& loader)
{
    for (const auto& [page, chara] : {std::pair(_routeAConfirmCtrl, &routeA), {_routeBConfirmCtrl, &routeB}})
    {
        page->SetMainChara(*chara, loader);
        // The background comes from the main character's monologue, not from the character's own
        // id.
        page->SetBackground(loader.GetLoadedSprite(
            DestinyChoiceResourceLoader::RequestKind::DestinyImage, chara->MonologueBackgroundId));
    }
}

void DestinyChoiceMenuControl::SetKeyChara(
    const KeyCharas& routeA, const KeyCharas& routeB, const DestinyChoiceResourceLoader& loader, bool isWorldLayerZero)
{
    for (const auto& [page, charas] : {std::pair(_routeAConfirmCtrl, &routeA), {_routeBConfirmCtrl, &routeB}})
        if (isWorldLayerZero)
            page->SetKeyCharaWorldLayerZero(*charas, loader);
        else
            page->SetKeyChara(*charas, loader);
}

// Covers both pages, since both were filled, whichever route was chosen.
void DestinyChoiceMenuControl::ReleaseKeyCharas()
{
    _routeAConfirmCtrl->ReleaseAllChara();
    _routeBConfirmCtrl->ReleaseAllChara();
}

// Has to run before StartSelect, because the states read the parameter and GuideMessage uses the
// window.
void DestinyChoiceMenuControl::Initialize(
    Ref<const DestinyChoicePlayParameter> parameter, Handle<DestinyChoiceMessageWindowControl> windowCtrl)
{
    _playParameter = std::move(parameter);
    _windowCtrl = windowCtrl;
}

// ---- the player's turn

void DestinyChoiceMenuControl::Show()
{
    UIUtil::SetDisplay(this, true);
    UIUtil::SetDisplay(_selectCtrl, true);
}

void DestinyChoiceMenuControl::Hide() { UIUtil::SetDisplay(this, false); }

// The buttons start locked and are released by KeywordSelectIn and ConfirmIn when their animations
// are over. A skip leaves out the guide's talk and goes straight to the words.
void DestinyChoiceMenuControl::StartSelect(bool isSkip)
{
    _selectCtrl->SetInteractableButtons(false);
    SetConfirmInteractable(false);
    _stateMachine.Next(isSkip ? State::KeywordSelectIn : State::GuideMessage);
}

Routine DestinyChoiceMenuControl::UpdateGuideMessage()
{
    // The tap object is there for the talk only and goes again below, before the selection begins.
    SetActiveTapObject(true);
    UIUtil::SetDisplay(_windowCtrl, true);
    co_yield Frame{};
    const auto& general = _playParameter->General;
    _windowCtrl->SetupMascotChara(general.MascotCharaId, general.MascotBodyId, general.MascotFaceId);
    co_yield _windowCtrl->Talk(general.BeforeTalkInfos, {});
    _windowCtrl->RemoveMascotChara();
    UIUtil::SetDisplay(_windowCtrl, false);
    SetActiveTapObject(false);
    _stateMachine.ReserveNext(State::KeywordSelectIn);
}

Routine DestinyChoiceMenuControl::UpdateKeywordSelectIn()
{
    _selectCtrl->SetSynthesisKeyword(
        _playParameter->Route(Route::A).SynthesisKeyword, _playParameter->Route(Route::B).SynthesisKeyword);
    AudioManager::PlaySe(SeMap::BundleCue::Se_DestinyChoice_Destinyword_Appear);
    Run(_selectCtrl->In(Route::A)); // as long as the other
    // Only this one is waited for, and the buttons are released after it, so a tap can't interrupt
    // the entrance.
    co_yield _selectCtrl->In(Route::B);
    _selectCtrl->SetInteractableButtons(true);
    // Also covers a skip, where GuideMessage hasn't run and so hasn't switched it off.
    SetActiveTapObject(false);
    _stateMachine.ReserveNext(State::KeywordSelect);
}

void DestinyChoiceMenuControl::OnTapRoute(Route route)
{
    // Drops taps that arrive during the animations or after a route was already taken.
    if (!_stateMachine.IsState(State::KeywordSelect))
        return;
    AudioManager::PlaySe(SeMap::BundleCue::Se_DestinyChoice_Tap);
    _selectCtrl->SetInteractableButtons(false);
    // Stored before the change of state, since ConfirmIn uses it to pick the page and the
    // animations.
    _choiceRouteType = route;
    _stateMachine.Next(State::ConfirmIn);
}

Routine DestinyChoiceMenuControl::UpdateConfirmIn()
{
    // The word that wasn't tapped leaves while the tapped one plays its own clip: for A, that is
    // Out for B and Select for A. Only the second is waited for.
    Run(_selectCtrl->Out(_choiceRouteType == Route::A ? Route::B : Route::A));
    co_yield _selectCtrl->Select(_choiceRouteType);
    UIUtil::SetDisplay(_selectCtrl, false);
    UIUtil::SetDisplay(ConfirmCtrl(), true);
    co_yield ConfirmCtrl()->In();
    // Released only once the page has come in, just before the state in which its buttons count.
    SetConfirmInteractable(true);
    _stateMachine.ReserveNext(State::ConfirmSelect);
}

// The way back to the words: the page leaves while both words come in again.
Routine DestinyChoiceMenuControl::UpdateConfirmOut()
{
    SetConfirmInteractable(false);
    UIUtil::SetDisplay(_selectCtrl, true);
    const auto page = ConfirmCtrl();
    Run(page->Out({this, &DestinyChoiceMenuControl::HideConfirm}));
    Run(_selectCtrl->In(Route::A)); // as long as the other
    co_yield _selectCtrl->In(Route::B);
    // Out was started without waiting for it, so this holds the routine until the page is
    // inactive. Otherwise the words could be tapped while the page is still there.
    while (page->IsActiveAndEnabled())
        co_yield Frame{};
    _selectCtrl->SetInteractableButtons(true);
    _stateMachine.ReserveNext(State::KeywordSelect);
}

// The back key does the same as the cancel button, through the same handler.
Routine DestinyChoiceMenuControl::UpdateConfirmSelect()
{
    while (!BackKey::Push())
        co_yield Frame{};
    OnTapBack();
}

void DestinyChoiceMenuControl::OnTapBack()
{
    // The button and the back key both end here; whichever comes after the state has changed is
    // ignored.
    if (!_stateMachine.IsState(State::ConfirmSelect))
        return;
    AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_Cancel);
    // UpdateConfirmSelect may be the caller and is then still running, so the change is reserved,
    // as in the other routines.
    _stateMachine.ReserveNext(State::ConfirmOut);
}

void DestinyChoiceMenuControl::OnTapYes()
{
    if (!_stateMachine.IsState(State::ConfirmSelect))
        return;
    AudioManager::PlaySe(SeMap::BundleCue::Se_DestinyChoice_Tap);
    // A route that the record already holds gets a notice instead of the final question.
    _stateMachine.Next(IsAlreadySelected() ? State::AlreadySelected : State::FinalConfirm);
}

// A town that is played by its other answer takes only that.
bool DestinyChoiceMenuControl::IsAlreadySelected() const
{
    using MapStatus = CalcBookmark::CalcResult::MapStatusEnum;
    // True only if the other answer is being played, its map status is Unlock and the tapped route
    // equals the recorded one. With A on record, tapping A gives true, while B goes on to the
    // final question.
    const auto check = Hub<Destinies>()->CalcBookmarkCheck(_playParameter->General.DestinyId);
    const auto manager = DestinyChoiceManager::Instance();
    const auto known = manager ? manager->GetDestinyData() : nullptr;
    // The order matters: manager is only used after known, which can't be set without a manager.
    return check && known && manager->IsPlayingAnother() && check->Another == MapStatus::Unlock
        && known->SelectRouteType == _choiceRouteType;
}

Routine DestinyChoiceMenuControl::UpdateFinalConfirm()
{
    const auto setting = MakeCaution(_cautionContent, Dialog::ButtonSetType::YesNo);
    setting->InitializeContent<DestinyChoiceCautionDialogContent>(
        DestinyChoiceText::Prepare(ChosenRoute().FinalConfirmMessage));
    // The No button carries the text for choosing again, as it leads back to the page.
    setting->ButtonInfos = {{Dialog::ButtonType::Yes, {Message::Get(MstMessageTypeEnum::Decision), true}},
        {Dialog::ButtonType::No, {Message::Get(MstMessageTypeEnum::Reselection), true}}};
    // Any result other than Yes returns to the page. Its buttons were not locked on the way here,
    // so they need no release.
    if (co_await DialogManager::Ask(setting) != Dialog::ButtonType::Yes)
    {
        _stateMachine.ReserveNext(State::ConfirmSelect);
        co_return;
    }
    co_yield Seconds{0.5f};
    // The first point at which the choice leaves this menu; until then, going back has changed
    // nothing outside it.
    if (const auto system = DestinyChoiceSystem::Instance())
        system->SetChoiceType(_choiceRouteType);
    _stateMachine.ReserveNext(State::RouteEffectIn);
}

Routine DestinyChoiceMenuControl::UpdateAlreadySelected()
{
    const auto setting = MakeCaution(_cautionContent, Dialog::ButtonSetType::Ok);
    const std::string message = Message::Get(MstMessageTypeEnum::MsgDestinyChoiceAlreadySelected);
    // The content is filled when the dialog sets it up, and the lambda carries its own copy of the
    // message for that.
    setting->OnSetupCustomContent = {Always, [message](SceneObject* content)
        { content->Get<DestinyChoiceCautionDialogContent>()->InitializeAlreadySelected(message); }};
    setting->ButtonInfos = {{Dialog::ButtonType::Ok, {Message::Get(MstMessageTypeEnum::Decision), true}}};
    co_yield DialogManager::OpenModal(setting);
    // Back to the same page, from where the player can cancel and take the other route.
    _stateMachine.ReserveNext(State::ConfirmSelect);
}

Routine DestinyChoiceMenuControl::UpdateRouteEffectIn()
{
    // DestinyChoiceMakeDecision hid the button when the selection began.
    if (const auto system = DestinyChoiceSystem::Instance())
        system->SetVisibleSkipButton(true);
    co_yield ConfirmCtrl()->Select(_choiceRouteType, ChosenRoute().SelectionHeroVoiceId);
    // Reached only after the clip has run its full length, so the menu isn't finished before its
    // last animation.
    _stateMachine.ReserveNext(State::Finish);
}

// Anything but A gives the page of B, so this is meaningful only after OnTapRoute has stored a
// route.
Handle<DestinyChoiceMenuConfirmControl> DestinyChoiceMenuControl::ConfirmCtrl() const
{
    return _choiceRouteType == Route::A ? _routeAConfirmCtrl : _routeBConfirmCtrl;
}

// Sets both pages at once, so StartSelect can lock them before a route is known.
void DestinyChoiceMenuControl::SetConfirmInteractable(bool interactable)
{
    _routeAConfirmCtrl->SetInteractableButtons(interactable);
    _routeBConfirmCtrl->SetInteractableButtons(interactable);
}

} // namespace App
