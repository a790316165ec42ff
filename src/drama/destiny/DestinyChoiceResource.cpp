/*
 * Holds the scene's parts together and hands out what the loader fetched. Setup wires the buttons
 * and the message window, Load passes the parameter to the loader, and PostLoadProcess puts the
 * loaded pictures and prefabs into the slots, the monologue stage and the menu, so it must follow
 * a finished load. During play the remaining methods show, hide and cover things or pass calls on
 * to a part. Clear goes the other way: the slots and the menu release first, then the loader
 * unloads.
 */
#include "drama/destiny/DestinyChoiceResource.hpp"

#include "drama/destiny/DestinyChoiceConclusion.hpp"
#include "drama/destiny/DestinyChoiceIntroduction.hpp"
#include "drama/destiny/DestinyChoiceKeyCharaControl.hpp"
#include "drama/destiny/DestinyChoiceMakeDecision.hpp"
#include "drama/destiny/DestinyChoiceMenuControl.hpp"
#include "drama/destiny/DestinyChoiceMessageWindowControl.hpp"
#include "drama/destiny/DestinyChoiceMonologue.hpp"
#include "drama/destiny/DestinyChoiceMonologueStageControl.hpp"
#include "drama/destiny/DestinyChoiceMonologueTextControl.hpp"
#include "drama/destiny/DestinyChoiceOption.hpp"
#include "drama/destiny/DestinyChoiceSpeech.hpp"
#include "drama/destiny/DestinyChoiceSystem.hpp"
#include "drama/talk/DramaMeatballMenu.hpp"
#include "drama/talk/DramaNospoilersIcon.hpp"

namespace App
{

HOVRA_COMPONENT(DestinyChoiceResource)

namespace
{

using Route = MstDestinyRouteTypeFlags;
using Kind = DestinyChoiceResourceLoader::RequestKind;

constexpr Vector2 ScreenSize{1440, 720};
constexpr float CoverTime = 1; // seconds

void SetPictures(const std::vector<Handle<Image>>& images, const Ref<const Picture>& picture)
{
    for (const auto& image : images)
        if (image)
            image->SetPicture(picture);
}

} // namespace

void DestinyChoiceResource::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(DramaScreenTap, _destinyChoiceIntroduction, _destinyChoiceSpeechA, _destinyChoiceMonologue,
        _destinyChoiceSpeechB, _destinyChoiceMakeDecision, _destinyChoiceConclusion, _visionImages,
        _routeAKeyCharaCtrls, _routeBKeyCharaCtrls, _monologueTextCtrl, _monologueBooks, _monologueStageCtrl,
        _destinyChoiceMenuCtrl, _destinyChoiceMessageWindowControl, _destinyChoiceMessageWindowCharaCtrl,
        _canvasObjects, _tapScreenPrefab, _noSpoilersIcon, _meatballMenu, _destinyChoiceOption, _destinyChoiceComBlk));
    fields.BindOptional(NAMED(_mainCamera, _aspectedTops, _hideObjects));
}

// ---- from the first frame to the last

Routine DestinyChoiceResource::Setup()
{
    UIUtil::SetDisplay(DramaScreenTap, false);
    UIUtil::SetDisplay(_destinyChoiceIntroduction, false);
    // Needed before the option menu can skip: its Skip state calls what is set here.
    if (_destinyChoiceOption)
        _destinyChoiceOption->Init({this, &DestinyChoiceResource::OnClickSkipButton});
    if (_meatballMenu)
        _meatballMenu->OnOptionClick.Add({this, &DestinyChoiceResource::OnClickMeatballMenu});
    // The message window borrows its character control from here, since this component binds it.
    _destinyChoiceMessageWindowControl->Initialize(_destinyChoiceMessageWindowCharaCtrl);
    // Gives these tops a fixed 1440 by 720 whatever the screen's real size.
    for (const auto& top : _aspectedTops)
        if (top)
        {
            top->GetRect()->SetWidth(ScreenSize.X);
            top->GetRect()->SetHeight(ScreenSize.Y);
        }
    co_return;
}

Reply<bool> DestinyChoiceResource::Load(Ref<const DestinyChoicePlayParameter> parameter)
{
    return _resourceLoader.Load(std::move(parameter));
}

void DestinyChoiceResource::PostLoadProcess(const DestinyChoicePlayParameter& parameter)
{
    const auto& loader = _resourceLoader;
    // Route reads the map with at, so both A and B must be in RouteInfos; a missing one throws.
    const auto& routeA = parameter.Route(Route::A);
    const auto& routeB = parameter.Route(Route::B);
    SetPictures(_visionImages, loader.GetLoadedSprite(Kind::DestinyImage, parameter.General.VisionImageId));
    SetKeyCharas(_routeAKeyCharaCtrls, routeA.KeyCharaSettings);
    SetKeyCharas(_routeBKeyCharaCtrls, routeB.KeyCharaSettings);
    // Backgrounds are registered by their id and characters by character and body, the same keys
    // that SetMonologueBackground and SetMonologueChara switch by later.
    for (const auto& [route, info] : parameter.RouteInfos)
    {
        const auto& speaker = info.MainChara;
        _monologueStageCtrl->RegisterBackground(
            speaker.MonologueBackgroundId, loader.GetLoadedSprite(Kind::DestinyImage, speaker.MonologueBackgroundId));
        _monologueStageCtrl->RegisterChara(
            speaker.CharaId, speaker.BodyId, loader.GetLoadedPrefab(Kind::MonologueCharaPrefab, speaker.CharaId));
    }
    SetPictures(
        _monologueBooks, loader.GetLoadedSprite(Kind::MonologueBookImage, DestinyChoiceResourceLoader::BookPropsId));

    _destinyChoiceMenuCtrl->SetConfirmData(
        routeA, routeB, loader.GetLoadedSprite(Kind::HeroImage, parameter.General.HeroCharaId));
    _destinyChoiceMenuCtrl->SetMaincKeyChara(routeA.MainChara, routeB.MainChara, loader);
    _destinyChoiceMenuCtrl->SetKeyChara(
        routeA.KeyCharaSettings, routeB.KeyCharaSettings, loader, parameter.IsWorldLayerZero());
}

void DestinyChoiceResource::SetKeyCharas(
    const KeyCharaCtrls& slots, const std::vector<DestinyChoicePlayParameter::KeyCharaSetting>& charas) const
{
    // Two people for four slots fill slots 0 and 1 and hide 2 and 3; people beyond the last slot
    // are not shown.
    for (size_t i = 0; i < slots.size(); ++i)
    {
        UIUtil::SetDisplay(slots[i], i < charas.size());
        if (i < charas.size())
            slots[i]->SetChara(charas[i], _resourceLoader.GetLoadedSprite(Kind::CharaImage, charas[i].CharaId));
    }
}

void DestinyChoiceResource::Clear()
{
    // The slots and the menu have to release before the loader unloads, since what they were given
    // to show came from it.
    for (const auto* slots : {&_routeAKeyCharaCtrls, &_routeBKeyCharaCtrls})
        for (const auto& slot : *slots)
            slot->Release();
    _destinyChoiceMenuCtrl->ReleaseKeyCharas();
    _resourceLoader.Clear();
    UIUtil::SetDisplay(DramaScreenTap, false);
}

// ---- what comes and goes

void DestinyChoiceResource::SetDisplayCanvasObjects(bool onOff)
{
    for (const auto& canvas : _canvasObjects)
        UIUtil::SetDisplay(canvas, onOff);
}

void DestinyChoiceResource::SetVisibleHideObjects(bool onOff)
{
    for (const auto& object : _hideObjects)
        UIUtil::SetDisplay(object, onOff);
}

void DestinyChoiceResource::DisplayNoSpoilersIcon()
{
    if (_noSpoilersIcon)
        _noSpoilersIcon->PlayLoop();
}

void DestinyChoiceResource::SetVisibleMenuButton(bool onOff) { UIUtil::SetDisplay(_meatballMenu, onOff); }

void DestinyChoiceResource::SetVisibleSkipButton(bool onOff)
{
    // The option menu keeps the opposite flag, so showing means not disabling; the button is
    // greyed, not hidden.
    if (_destinyChoiceOption)
        _destinyChoiceOption->SetSkipDisable(!onOff);
}

void DestinyChoiceResource::CloseMenu()
{
    if (_destinyChoiceOption)
        _destinyChoiceOption->Close();
}

Routine DestinyChoiceResource::SetVisibleBlackScreen(bool onOff)
{
    // Without a cover there is nothing to wait for, and the routine ends at once.
    if (!_destinyChoiceComBlk)
        co_return;
    if (!onOff)
    {
        // Uncovering ends when "Out" has played; covering starts the loop and then waits a fixed
        // second, as a loop has no end to wait for.
        co_yield UIUtil::WaitForPlayAnimation(_destinyChoiceComBlk, "Out");
        co_return;
    }
    UIUtil::PlaySafe(_destinyChoiceComBlk, "Loop");
    co_yield Seconds{CoverTime};
}

void DestinyChoiceResource::ShowTapScreen(const TapScreen::Setting& setting)
{
    // One tap screen at a time: while one is up, a further call is ignored along with its setting.
    if (_tapScreen)
        return;
    _tapScreen = Instantiate<TapScreen>(_tapScreenPrefab);
    _tapScreen->Show(setting);
}

void DestinyChoiceResource::HideTapScreen()
{
    // The handle is emptied before the dismissal, so a second call does nothing and a new tap
    // screen can be shown straight away.
    if (const auto shown = std::exchange(_tapScreen, nullptr))
        shown->Dismiss(true);
}

void DestinyChoiceResource::OnClickSkipButton()
{
    // The dialog belongs to the system; a click with no system alive does nothing.
    if (const auto system = DestinyChoiceSystem::Instance())
        system->ShowSkipDialog();
}

void DestinyChoiceResource::OnClickMeatballMenu()
{
    // The option menu hides the dots button itself and brings it back when it closes.
    if (_destinyChoiceOption && _meatballMenu)
        _destinyChoiceOption->Open(_meatballMenu);
}

// ---- what the parts show

void DestinyChoiceResource::InitMonologueText() { _monologueTextCtrl->Initialize(); }

void DestinyChoiceResource::StartMonologueText(const std::string& message, const Callback<void()>& callback)
{
    _monologueTextCtrl->StartMessage(message, callback);
}

void DestinyChoiceResource::SetMonologueBackground(int64_t backgroundId)
{
    _monologueStageCtrl->SwitchBackground(backgroundId);
}

void DestinyChoiceResource::SetMonologueChara(int64_t charaId, int64_t bodyId)
{
    _monologueStageCtrl->SwitchChara(charaId, bodyId);
}

void DestinyChoiceResource::SetKeyCharaOffset(Route route)
{
    for (const auto& slot : KeyCharasOf(route))
        slot->SetOffsetY();
}

void DestinyChoiceResource::ResetKeyCharaOffset(Route route)
{
    for (const auto& slot : KeyCharasOf(route))
        slot->ResetOffsetY();
}

} // namespace App
