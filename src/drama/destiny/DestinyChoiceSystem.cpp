#include "drama/destiny/DestinyChoiceSystem.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/SceneDefine.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/Question.hpp"
#include "drama/destiny/DestinyChoiceConclusion.hpp"
#include "drama/destiny/DestinyChoiceIntroduction.hpp"
#include "drama/destiny/DestinyChoiceMakeDecision.hpp"
#include "drama/destiny/DestinyChoiceMessageWindowControl.hpp"
#include "drama/destiny/DestinyChoiceMonologue.hpp"
#include "drama/destiny/DestinyChoiceResource.hpp"
#include "drama/destiny/DestinyChoiceSpeech.hpp"
#include "drama/player/DramaManager.hpp"
#include "engine/Clock.hpp"
#include "engine/Scene.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/web.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

HOVRA_COMPONENT(DestinyChoiceSystem)

namespace
{

using Route = MstDestinyRouteTypeFlags;

constexpr float SkipTimeScale = 100, SkipFadeTime = 1; // seconds

// One step of the Question: its object is there while it plays.
Routine PlayPart(Handle<Component> part, Routine play)
{
    UIUtil::SetDisplay(part, true);
    co_yield std::move(play);
    UIUtil::SetDisplay(part, false);
}

} // namespace

void DestinyChoiceSystem::Bind(SceneFields& fields) { fields.Bind(NAMED(_resource)); }

void DestinyChoiceSystem::OnAwake()
{
    SerializedSingletonActor::OnAwake();
    _stateMachine.Register(State::Init, {this, &DestinyChoiceSystem::UpdateInit});
    _stateMachine.Register(State::SetupWait, {this, &DestinyChoiceSystem::UpdateSetupWait});
    _stateMachine.Register(State::Load, {this, &DestinyChoiceSystem::UpdateLoad});
    _stateMachine.Register(State::StartTransition, {this, &DestinyChoiceSystem::UpdateStartTransition});
    _stateMachine.Register(State::ExitTransition, {this, &DestinyChoiceSystem::UpdateExitTransition});
    _stateMachine.Register(State::TearDown, {this, &DestinyChoiceSystem::UpdateTearDown});
    _stateMachine.Register(State::Error, {this, &DestinyChoiceSystem::UpdateError});
    _stateMachine.Register(State::Scene01, {this, &DestinyChoiceSystem::UpdateIntroduction});
    _stateMachine.Register(State::Scene02, {this, &DestinyChoiceSystem::UpdateSpeechA});
    _stateMachine.Register(State::Scene03, {this, &DestinyChoiceSystem::UpdateMonologueA});
    _stateMachine.Register(State::Scene04, {this, &DestinyChoiceSystem::UpdateSpeechB});
    _stateMachine.Register(State::Scene05, {this, &DestinyChoiceSystem::UpdateMonologueB});
    _stateMachine.Register(State::Scene06, {this, &DestinyChoiceSystem::UpdateDecision});
    _stateMachine.Register(State::Scene07, {this, &DestinyChoiceSystem::UpdateConclusion});
}

void DestinyChoiceSystem::OnStart() { OnUpdate.Add({this, &DestinyChoiceSystem::Update}); }

// ---- for DestinyChoiceManager

void DestinyChoiceSystem::Setup(const DestinyChoiceManager::Setting& setting)
{
    _returnActiveSceneName = setting.ReturnActiveSceneName;
    _isReplyReadPlayMode = setting.IsReplyReadPlayMode;
    _isDisplayNoSpoilersIcon = setting.BroadcastPolicy != MstDramaSceneBroadcastPolicyEnum::Allow;
    if (const auto tap = _resource->DramaScreenTap)
    {
        tap->RemoveAllListeners();
        if (DestinyChoiceMonologue* monologue = _resource->Monologue())
            tap->AddOnTap({monologue, &DestinyChoiceMonologue::OnTap});
        if (DestinyChoiceMessageWindowControl* window = _resource->MessageWindowCtrl())
            tap->AddOnTap({window, &DestinyChoiceMessageWindowControl::OnTap});
    }
    _resource->SetMainCameraActive(false);
}

void DestinyChoiceSystem::KeywordDataSet(const DestinyChoiceManager::Setting& setting)
{
    const auto story = DramaManager::Instance();
    const auto parameter = MakeRef<PlayParameter>();
    parameter->Initialize(*setting.RawCommandData,
        story ? story->GetCurrentKeywords() : List<Ref<KeywordData>>::Empty(),
        setting.NotSelectedWorldLayerNpcCharaIdList);
    _playParameter = parameter;
}

void DestinyChoiceSystem::Play()
{
    if (!IsFinish())
        _stateMachine.Next(State::StartTransition);
}

void DestinyChoiceSystem::TearDown()
{
    if (!IsFinish())
        _stateMachine.Next(State::TearDown);
}

void DestinyChoiceSystem::HideCanvases() { _resource->SetDisplayCanvasObjects(false); }

// ---- for what stands in the scene

void DestinyChoiceSystem::SetChoiceType(Route route)
{
    _decidedRoute = route;
    if (const auto manager = DestinyChoiceManager::Instance())
        manager->SetChoiceType(route);
}

void DestinyChoiceSystem::SetActiveTapObject(bool onOff) { UIUtil::SetDisplay(_resource->DramaScreenTap, onOff); }
void DestinyChoiceSystem::SetVisibleSkipButton(bool visible) { _resource->SetVisibleSkipButton(visible); }

void DestinyChoiceSystem::SetTimeScale(TimeScale timeScale)
{
    Clock::SetTimeScale(timeScale == TimeScale::Skip ? SkipTimeScale : 1);
}

// ---- before the first word

Routine DestinyChoiceSystem::UpdateInit()
{
    co_yield _resource->Setup();
    _resource->SetDisplayCanvasObjects(false);
    _stateMachine.ReserveNext(State::Ready);
}

Routine DestinyChoiceSystem::UpdateSetupWait()
{
    _stateMachine.ReserveNext(State::Load);
    co_return;
}

Routine DestinyChoiceSystem::UpdateLoad()
{
    _stateMachine.ReserveNext(co_await _resource->Load(_playParameter) ? State::Ready : State::Error);
}

Routine DestinyChoiceSystem::UpdateStartTransition()
{
    Scene::SetActive(DestinyChoiceManager::SceneName());
    _resource->SetDisplayCanvasObjects(true);
    _resource->SetMainCameraActive(true);
    SetActiveTapObject(true);
    if (_isDisplayNoSpoilersIcon)
        _resource->DisplayNoSpoilersIcon();
    AudioManager::StopAll();
    _resource->PostLoadProcess(*_playParameter);

    // Whoever reads the story again is asked again, and the answer that counts stays as it is.
    const bool isAnswered = !_isReplyReadPlayMode && AppPrefs::GetDestinyId() == _playParameter->General.DestinyId;
    const Route answer = AppPrefs::GetShownDestinyRoute();
    // The first town's Question is so short that it is asked again.
    _isSkipRetry = isAnswered && answer != Route::Invalid && !_playParameter->IsWorldLayerZero();
    if (_isSkipRetry)
        _decidedRoute = answer;
    else if (!_isReplyReadPlayMode)
        AppPrefs::SetShownDestinyRoute(Route::Invalid);
    _resource->SetVisibleMenuButton(isAnswered || _isReplyReadPlayMode);
    co_yield _resource->SetVisibleBlackScreen(false);
    _stateMachine.ReserveNext(State::Scene01);
}

// ---- the steps

Routine DestinyChoiceSystem::UpdateIntroduction()
{
    const auto introduction = _resource->Introduction();
    co_yield PlayPart(introduction, introduction->Play(_playParameter, _isSkip, _isSkipRetry));
    co_yield Frame{};
    if (_playParameter->IsWorldLayerZero())
        _stateMachine.ReserveNext(State::Scene06);
    else if (_isSkipRetry)
    {
        const auto setting = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
        setting->EnableHeader = false;
        setting->Message = Message::Get(MstMessageTypeEnum::MsgDestinyChoiceRetry);
        setting->CancelOperationType = Dialog::CancelOperationType::IgnoreAll;
        setting->SetButtonText(Dialog::ButtonType::Ok, MstMessageTypeEnum::Ok);
        co_yield DialogManager::OpenModal(setting);
        co_yield introduction->FadeIn();
        _stateMachine.ReserveNext(State::Scene07);
    }
    else
        _stateMachine.ReserveNext(State::Scene02);
}

Routine DestinyChoiceSystem::UpdateSpeechA()
{
    const auto speech = _resource->SpeechA();
    co_yield PlayPart(speech, speech->Play(_playParameter, _resource, _isSkip));
    co_yield Frame{};
    _stateMachine.ReserveNext(State::Scene03);
}

Routine DestinyChoiceSystem::UpdateMonologueA()
{
    co_yield PlayMonologue(Route::A);
    _stateMachine.ReserveNext(State::Scene04);
}

Routine DestinyChoiceSystem::UpdateSpeechB()
{
    const auto speech = _resource->SpeechB();
    co_yield PlayPart(speech, speech->Play(_playParameter, _resource, _isSkip));
    co_yield Frame{};
    _stateMachine.ReserveNext(State::Scene05);
}

Routine DestinyChoiceSystem::UpdateMonologueB()
{
    co_yield PlayMonologue(Route::B);
    _stateMachine.ReserveNext(State::Scene06);
}

Routine DestinyChoiceSystem::PlayMonologue(Route route)
{
    const PlayParameter::MainCharaSetting& speaker = _playParameter->Route(route).MainChara;
    if (speaker.CharaId <= 0)
        co_return;
    const auto monologue = _resource->Monologue();
    UIUtil::SetDisplay(monologue, true);
    _resource->InitMonologueText();
    _resource->SetMonologueBackground(speaker.MonologueBackgroundId);
    _resource->SetMonologueChara(speaker.CharaId, speaker.BodyId);
    co_yield PlayPart(monologue, monologue->Play(_playParameter, route, _resource, _isSkip));
    co_yield Frame{};
}

Routine DestinyChoiceSystem::UpdateDecision()
{
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_DestinyChoice_B);
    SetVisibleSkipButton(false);
    const auto decision = _resource->MakeDecision();
    co_yield PlayPart(decision, decision->Play(_playParameter, _resource, _isSkip));
    if (!_isReplyReadPlayMode)
    {
        AppPrefs::SetDestinyId(_playParameter->General.DestinyId);
        AppPrefs::SetShownDestinyRoute(_decidedRoute);
        AppPrefs::Save(); // kept for whoever ends the app before the story does
    }
    _stateMachine.ReserveNext(State::Scene07);
}

Routine DestinyChoiceSystem::UpdateConclusion()
{
    if (_isSkipRetry)
        SetChoiceType(_decidedRoute);
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_DestinyChoice_C);
    _isSkip = false;
    SetVisibleSkipButton(true);
    const auto conclusion = _resource->Conclusion();
    co_yield PlayPart(conclusion, conclusion->Play(_decidedRoute, _playParameter, _resource));
    _stateMachine.ReserveNext(State::ExitTransition);
}

// ---- the end

Routine DestinyChoiceSystem::UpdateExitTransition()
{
    _stateMachine.ReserveNext(State::TearDown);
    co_return;
}

Routine DestinyChoiceSystem::UpdateTearDown()
{
    SetTimeScale(TimeScale::Default);
    if (_isSkip)
        co_yield _resource->SetVisibleBlackScreen(false);
    if (_resource)
        _resource->Clear();
    SetReturnActiveScene();
    co_yield Frame{};
    AudioManager::StopAmbAll();
    AudioManager::StopBgmAll();
    _stateMachine.ReserveNext(State::Finish);
}

Routine DestinyChoiceSystem::UpdateError()
{
    _stateMachine.ReserveNext(State::TearDown);
    co_return;
}

void DestinyChoiceSystem::SetReturnActiveScene() const
{
    if (!_returnActiveSceneName.empty() && Scene::Active()->Name() == DestinyChoiceManager::SceneName())
        Scene::SetActive(_returnActiveSceneName);
}

// ---- skipping: under a cover, up to the answer or to the end

Routine DestinyChoiceSystem::AskSkip()
{
    const auto setting = MakeQuestion(MstMessageTypeEnum::TitleSkipConfirm,
        Message::Get(MstMessageTypeEnum::MsgDestinyChoiceSkipConfirm), MstMessageTypeEnum::Skip,
        MstMessageTypeEnum::Cancel);
    if (co_await DialogManager::Ask(setting) != Dialog::ButtonType::Yes)
        co_return;

    SetVisibleSkipButton(false);
    _resource->CloseMenu();
    if (!IsSkippable())
        co_return;
    _isSkip = true;
    AudioManager::StopAll(SkipFadeTime);
    co_yield _resource->SetVisibleBlackScreen(true);
    if (!IsSkippable())
        co_return; // it went on by itself, which uncovers the screen
    _resource->SetVisibleHideObjects(false);
    SetTimeScale(TimeScale::Skip);
    SkipCurrent();
}

// The answer is the player's, and behind the last part lies nothing.
bool DestinyChoiceSystem::IsSkippable() const
{
    const State state = _stateMachine.Current();
    return state >= State::Scene01 && state != State::Scene06;
}

void DestinyChoiceSystem::SkipCurrent()
{
    switch (_stateMachine.Current())
    {
    case State::Scene01: return _resource->Introduction()->Skip();
    case State::Scene02: return _resource->SpeechA()->Skip();
    case State::Scene04: return _resource->SpeechB()->Skip();
    case State::Scene03:
    case State::Scene05: return _resource->Monologue()->Skip();
    case State::Scene07: return _resource->Conclusion()->Skip();
    default: return;
    }
}

} // namespace App
