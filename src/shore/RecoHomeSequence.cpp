/*
 * Runs the home screen of the shore: one character at a time, with arrows and swipes to change
 * them and buttons to other scenes. WhenCreated connects the callbacks, then Open sets up the
 * character and lifts the loading screen. Turn and Leave do nothing unless the screen is idle, so
 * taps during a running routine are dropped.
 */
#include "shore/RecoHomeSequence.hpp"

#include "dialogs/NowLoading.hpp"
#include "engine/ComponentClass.hpp"
#include "home/HomeHooks.hpp"
#include "home/music/MusicRoomSequence.hpp"
#include "hub/session/TemporaryData.hpp"
#include "menus/home/HomeVisit.hpp"

namespace App
{

HOVRA_COMPONENT(RecoHomeSequence)

using StaticScene = SceneDefine::StaticScene;

void RecoHomeSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullBackground, _nullWindow, _rootAnimation, _homeCharacter, _homeArrow, _quickSwipe,
        _varnelButton, _charaButton, _albumButton, _musicButton, _backButton));
}

void RecoHomeSequence::WhenCreated()
{
    // Connected before Open calls Initialize on the character, so that a background or arrow it
    // asks for finds its handler.
    _homeCharacter->OnSetBackgroundObj = {this, &RecoHomeSequence::SetBackgroundObj};
    _homeCharacter->OnDispArrow = {this, [this] { _homeArrow->Disp(); }};
    _homeArrow->OnTapLeft = {this, [this] { Turn(&HomeCharacter::ChangePrevStyle); }};
    _homeArrow->OnTapRight = {this, [this] { Turn(&HomeCharacter::ChangeNextStyle); }};
    _quickSwipe->OnSwipe.Add({this, &RecoHomeSequence::OnSwipe});
    _varnelButton->OnButtonTap = {this, [this] { Leave(StaticScene::RecollectionVarnel); }};
    OnTapLeave(_charaButton, StaticScene::RecollectionCharacter);
    OnTapLeave(_musicButton, StaticScene::MusicRoom);
    UIUtil::AddListener(_backButton, {this, &RecoHomeSequence::OnTapBack});
    OnTap(_albumButton, {this, &RecoHomeSequence::ShowAlbum});
    Hub<TemporaryData>()->ClearStaticData();
}

void RecoHomeSequence::WhenStarted() { Do({this, &RecoHomeSequence::Open}); }

Routine RecoHomeSequence::Open()
{
    _varnelButton->Initialize(true, "");
    HomeVisit::PlayHomeBgm();
    _homeCharacter->Initialize();
    // The loading screen stays up until the character is ready; voice and opening animation come
    // after it is told to hide.
    while (!_homeCharacter->IsReady())
        co_yield Frame();
    NowLoading::Instance()->Hide();
    _homeCharacter->PlayVoice(false);
    UIUtil::PlaySafe(_rootAnimation, "In");
    co_yield NowLoading::Instance()->WaitFinish();
}

void RecoHomeSequence::SetBackgroundObj(const Ref<const Template>& background)
{
    // The old background goes first, or they would pile up under _nullBackground.
    if (_backgroundObject)
        _backgroundObject->Destroy();
    _backgroundObject = Instantiate(background, _nullBackground);
}

void RecoHomeSequence::OnSwipe(const Swipe& swipe)
{
    // Only the end of the gesture counts, so one swipe turns once.
    if (!swipe.Over)
        return;
    // A swipe to the left pulls in the next character, as the right arrow does.
    if (swipe.Direction == Swipe::Way::Left)
        Turn(&HomeCharacter::ChangeNextStyle);
    else if (swipe.Direction == Swipe::Way::Right)
        Turn(&HomeCharacter::ChangePrevStyle);
}

void RecoHomeSequence::Turn(void (HomeCharacter::*way)())
{
    if (!IsIdle())
        return;
    (_homeCharacter.operator->()->*way)();
    _homeCharacter->UpdateRecoSave(); // the game may be ended at any time
}

// ---- on to somewhere else

Routine RecoHomeSequence::ShowAlbum()
{
    // These calls run as soon as ShowAlbum is called, before the returned routine starts, since
    // this function is not a coroutine itself.
    _homeCharacter->UpdateRecoSave();
    HomeCharacter::StopVoice();
    return HomeHooks::ShowAlbum(_nullWindow);
}

void RecoHomeSequence::OnTapLeave(AppButton* button, StaticScene scene)
{
    UIUtil::AddListener(button, {this, [this, scene] { Leave(scene); }});
}

void RecoHomeSequence::Leave(StaticScene scene)
{
    if (!IsIdle())
        return;
    HomeCharacter::StopVoice();
    // The mode is static and outlives this screen, so it is set before the change of scene.
    if (scene == StaticScene::MusicRoom)
        MusicRoomSequence::MusicRoomMode = MusicRoomSequence::Mode::Recollection;
    GoTo(scene);
}

} // namespace App
