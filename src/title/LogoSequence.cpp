#include "title/LogoSequence.hpp"

#include "assets/download/DownloadManager.hpp"
#include "audio/AudioManager.hpp"
#include "core/CoreHooks.hpp"
#include "core/Message.hpp"
#include "core/SceneDefine.hpp"
#include "core/SequenceManager.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/TextLanguage.hpp"
#include "hub/HubHooks.hpp"
#include "hub/session/MasterState.hpp"
#include "hub/session/ServiceEnd.hpp"
#include "records/master/message_ids.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/MasterdataManager.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(LogoSequence)

namespace
{

constexpr double LogoSeconds = 2; // of real time; a tap ends it only when it was seen before

} // namespace

void LogoSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_canvasGroup, _drellLogo, _warning, _warningText, _screenTouch));
}

void LogoSequence::WhenCreated()
{
    _stateMachine.Register(State::Init, {this, &LogoSequence::UpdateInit});
    _stateMachine.Register(State::DrellLogo, {this, &LogoSequence::UpdateDrellLogo});
    _stateMachine.Register(State::Warning, {this, &LogoSequence::UpdateWarning});
    _stateMachine.Register(State::Introduction, {this, &LogoSequence::UpdateIntroduction});
    _stateMachine.Register(State::Wait, {this, &LogoSequence::UpdateWait});
    _canvasGroup->Opacity = 0;
}

Routine LogoSequence::UpdateInit()
{
    DownloadManager::ResetAssetBundlePath();
    Hub<MasterState>()->LoadMasterCache();
    _screenTouch->OnClick.Add({this, &LogoSequence::OnClickScreen});
    SetSceneObjectActive(_drellLogo, false);
    SetSceneObjectActive(_warning, false);
    HubHooks::CancelNotifications();
    _stateMachine.Next(State::DrellLogo);
    co_return;
}

// After the service's end, which the design data tell of, the list is the one that was kept.
Routine LogoSequence::PrepareBundleList()
{
    while (MasterdataManager::Instance()->IsBusy())
        co_yield Frame{};
    const auto downloads = DownloadManager::Instance();
    if (Hub<ServiceEnd>()->IsOfflineApp())
        downloads->SetAssetBundleSaveInfo(downloads->LoadAssetBundleSaveInfo());
    else
        downloads->StartLoadBundleList(0);
}

Routine LogoSequence::UpdateDrellLogo()
{
    Run(PrepareBundleList());
    co_yield Seconds{0.2f};

    _screenTaped = false;
    _canvasGroup->Opacity = 1;
    SetSceneObjectActive(_drellLogo, true);
    AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_CI);
    const bool canSkip = AppPrefs::GetDrellLogoSkipFlag();
    const double end = Clock::RealTime() + LogoSeconds;
    while (!(canSkip && _screenTaped) && Clock::RealTime() < end)
        co_yield Frame{};
    const bool isSkipped = canSkip && _screenTaped;

    AppPrefs::SetDrellLogoSkipFlag(true);
    co_yield WaitInOut(false);
    SetSceneObjectActive(_drellLogo, false);
    co_yield Seconds{isSkipped ? 0.1f : 1.0f};
    _stateMachine.Next(State::Warning);
}

Routine LogoSequence::UpdateWarning()
{
    SetSceneObjectActive(_warning, true);
    const std::string text = Message::Get(
        CoreHooks::IsServiceEnd() ? MstMessageTypeEnum::MsgLogoWarningServiceEnd : MstMessageTypeEnum::MsgLogoWarning);
    if (!text.empty())
        _warningText->Text = text;
    co_yield WaitInOut(true);

    _screenTaped = false; // taps so far were meant for something else
    while (!_screenTaped)
        co_yield Frame{};
    co_yield WaitInOut(false);
    SetSceneObjectActive(_warning, false);
    _stateMachine.Next(State::Introduction);
}

Routine LogoSequence::UpdateIntroduction()
{
    if (!AppPrefs::GetIntroductionMovieFlag())
    {
        const std::string film = "StreamingAssets/Movie/Misc/Misc129_0000001";
        // The title hides the loading screen again.
        co_yield NowLoading::Instance()->ShowMovie({.ForceMoviePath = TextLanguage == "ja" ? film + "Ja" : film,
            .EnableAutoStop = false,
            .EnableSkipButton = true});
        AppPrefs::SetIntroductionMovieFlag(true);
    }
    _stateMachine.Next(State::Wait);
}

Routine LogoSequence::UpdateWait()
{
    SequenceManager::Instance()->Load(SceneDefine::GetName(SceneDefine::StaticScene::Title));
    co_return;
}

Routine LogoSequence::WaitInOut(bool isIn)
{
    const float step = std::max(2 * Clock::DeltaTime(), 1 / 15.0f);
    for (float share = step; share < 1; share += step)
    {
        _canvasGroup->Opacity = isIn ? share : 1 - share;
        co_yield Frame{};
    }
    _canvasGroup->Opacity = isIn ? 1 : 0;
}

} // namespace App
