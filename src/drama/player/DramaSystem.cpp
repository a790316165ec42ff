#include "drama/player/DramaSystem.hpp"

#include "audio/AudioManager.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "drama/file/DramaSceneAssetUtil.hpp"
#include "drama/overlay/DramaOptionMovie.hpp"
#include "drama/place/DramaCamera.hpp"
#include "drama/player/DramaLoadRequestTable.hpp"
#include "drama/player/DramaResourceLoader.hpp"
#include "drama/talk/DramaOption.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Platform.hpp"
#include "records/master/drama.hpp"
#include "records/master/web.hpp"

namespace App
{

HOVRA_COMPONENT(DramaSystem)

void DramaSystem::OnAwake()
{
    SerializedSingletonActor::OnAwake();
    _stateMachine.Register(State::Init, {this, &DramaSystem::UpdateInit});
    _stateMachine.Register(State::SetupWait, {this, &DramaSystem::UpdateSetupWait});
    _stateMachine.Register(State::LoadDramaData, {this, &DramaSystem::UpdateLoadDramaData});
    _stateMachine.Register(State::LoadDramaResource, {this, &DramaSystem::UpdateLoadDramaResource});
    _stateMachine.Register(State::Ready, {this, &DramaSystem::UpdateReady});
    _stateMachine.Register(State::CommandLoop, {this, &DramaSystem::UpdateCommandLoop});
    _stateMachine.Register(State::TearDown, {this, &DramaSystem::UpdateTearDown});
    _stateMachine.Register(State::Error, {this, &DramaSystem::UpdateError});
}

void DramaSystem::OnStart() { OnUpdate.Add({this, &DramaSystem::Update}); }

void DramaSystem::WhenEnabled()
{
    _backKey.Push(this, {});
    Background::OnChange.Add({this, &DramaSystem::OnPause});
}

void DramaSystem::WhenDisabled()
{
    _backKey.Pop(this);
    Background::OnChange.Remove({this, &DramaSystem::OnPause});
}

void DramaSystem::WhenDestroyed()
{
    if (_setting)
        _setting->UpdateAppPrefs();
    Clock::SetTimeScale(1);
    if (const auto manager = DramaManager::Instance())
        manager->DestroyRequestForce(); // also when another scene has taken this one's place
    SerializedSingletonActor::WhenDestroyed();
}

void DramaSystem::Update()
{
    _stateMachine.Update();
    if (_stateMachine.IsState(State::CommandLoop) && _playWorkData.IsLongPressScreen)
        SetFastForward(true, TimeScaleType::LongTap);
}

// ---- for DramaManager

void DramaSystem::Setup(int64_t dramaId, DramaSetting::PlayMode playMode, std::string returnActiveSceneName,
    std::shared_ptr<const Picture> backdrop)
{
    _startDramaId = dramaId;
    _playMode = playMode;
    _returnActiveSceneName = std::move(returnActiveSceneName);
    _backdrop = std::move(backdrop);
    if (_resource && _resource->BgRenderImage)
        _resource->BgRenderImage->SetPicture(_backdrop);
    SetBackgroundRenderImage(false);
    SetLight(true);
}

void DramaSystem::TearDown()
{
    if (!IsUnloaded())
        _stateMachine.Next(State::TearDown);
}

void DramaSystem::SetLight(bool onOff) { UIUtil::SetDisplay(_resource ? _resource->DefaultLight : nullptr, onOff); }

void DramaSystem::SetReturnActiveScene()
{
    if (!_returnActiveSceneName.empty())
        Scene::SetActive(_returnActiveSceneName);
}

// ---- from the file to the first command

Routine DramaSystem::UpdateInit()
{
    UIUtil::SetDisplay(_resource->DramaCamera, false);
    UIUtil::SetDisplay(_resource->UiCamera, false);
    _backKey.SetAcceptable(true);
    _stateMachine.ReserveNext(State::SetupWait);
    co_return;
}

Routine DramaSystem::UpdateSetupWait()
{
    while (!_startDramaId)
        co_yield Frame{};
    _stateMachine.ReserveNext(State::LoadDramaData);
}

Routine DramaSystem::UpdateLoadDramaData()
{
    const auto& master = Master();
    const auto scene = master.Get<MstDramaSceneRecord>().Get(_startDramaId);
    if (scene)
    {
        _broadcastPolicy = FindBroadcastPolicy(*scene);
        const auto file = _batchLoader.Load<std::string>(DramaSceneAssetUtil::GetAssetPath(scene->Path));
        co_yield file;
        if (const auto bytes = file->Result())
            if (const auto data = DramaSceneData::FromText(DramaSceneAssetUtil::LoadFromAsset(*bytes)))
                SetSceneData(data, App::GetWorldLayerId(scene, master), 0);
    }
    _stateMachine.ReserveNext(_dramaSceneData ? State::LoadDramaResource : State::Error);
}

MstDramaSceneBroadcastPolicyEnum DramaSystem::FindBroadcastPolicy(const MstDramaSceneRecord& scene) const
{
    const auto period = scene.SnsPeriod > 0 ? Master().Get<MstSnsPeriodRecord>().Get(scene.SnsPeriod) : nullptr;
    return period && period->EndTime < TimeUtil::ServerTime() ? MstDramaSceneBroadcastPolicyEnum::Allow
                                                              : scene.BroadcastPolicy;
}

void DramaSystem::SetSceneData(Ref<DramaSceneData> data, int64_t worldLayerId, int32_t skipIndex)
{
    _dramaSceneData = std::move(data);
    _dramaSceneDataAssist.Setup(_dramaSceneData);
    _setting = MakeRef<DramaSystemRuntimeSetting>(_dramaSceneData->Setting, worldLayerId, skipIndex);
    UIUtil::SetDisplay(_resource ? _resource->DramaCamera : nullptr, false);
}

Routine DramaSystem::UpdateLoadDramaResource()
{
    const auto manager = DramaManager::Instance();
    const auto requests = DramaLoadRequestTable::GenerateLoadRequests(*_dramaSceneData, _startDramaId);
    LoadDramaResources(this, requests, _resource->GetResources<Template>(), _batchLoader);
    co_yield WaitForLoading();
    LoadDramaResources(this, requests, _resource->GetResources<Picture>(), _batchLoader);
    co_yield WaitForLoading();
    if (const auto question = PickUpDestinyChoiceData(manager->GetNotSelectedCharaIds()))
        if (const auto destiny = DestinyChoiceManager::Instance())
            co_yield destiny->StartDestinyChoice(*question);
    _stateMachine.ReserveNext(State::Ready);
}

Routine DramaSystem::WaitForLoading()
{
    while (!_batchLoader.IsDone())
        co_yield Frame{};
}

Routine DramaSystem::UpdateReady()
{
    const bool isSnsDisabled = _broadcastPolicy != MstDramaSceneBroadcastPolicyEnum::Allow;
    if (const auto option = DramaOption())
    {
        option->SetSkipDisableConstant(_setting->SkipDisable() && !IsReplyReadPlayMode());
        option->SetSnsDisableConstant(isSnsDisabled);
    }
    if (const auto option = DramaOptionMovie())
        option->SetSnsDisable(isSnsDisabled);
    while (!_playWorkData.IsPlaying)
        co_yield Frame{};
    _stateMachine.ReserveNext(State::CommandLoop);
}

// ---- the end

Routine DramaSystem::UpdateTearDown()
{
    _playWorkData.IsLongPressScreen = false;
    ResetFastForward();
    if (const auto destiny = DestinyChoiceManager::Instance(); destiny && destiny->IsDestinyChoiceStarted())
        co_yield destiny->UnloadDestinyChoice();
    UIUtil::SetDisplay(_resource->DramaCamera, false);
    UIUtil::SetDisplay(_resource->UiCamera, false);
    SetReturnActiveScene();
    _resource->Clear();
    _engine = nullptr;
    _playWorkData = {};
    _batchLoader.Unload();
    AssetManager::Instance()->Clear(true, false);
    if (const auto dialog = DialogManager::GetDialog(DialogManager::GetTopDialogId()))
        DialogManager::ForceDestroy(dialog);
    _stateMachine.ReserveNext(State::Unloaded);
}

Routine DramaSystem::UpdateError()
{
    SimpleInformation::Tell(_loadErrorMessage);
    _stateMachine.ReserveNext(State::TearDown);
    co_return;
}

void DramaSystem::OnPause(bool)
{
    _playWorkData.IsLongPressScreen = false;
    SetFastForward(false, TimeScaleType::LongTap);
    _isLongTapEnable = false; // until the next tap
}

// ---- for handlers and parts

void DramaSystem::SetTapLayer(bool onOff)
{
    if (_resource->ScreenTap)
        _resource->ScreenTap->SetEnabled(onOff);
}

void DramaSystem::SetActiveTapObject(bool onOff) { UIUtil::SetDisplay(_resource->ScreenTap, onOff); }

void DramaSystem::SetBackgroundRenderImage(bool onOff)
{
    if (!onOff || _backdrop)
        UIUtil::SetDisplay(_resource ? _resource->BgRenderImage : nullptr, onOff);
}

Ref<IAudioStatus> DramaSystem::PlayVoiceDrama(const std::string& cueName)
{
    return AudioManager::PlayVoiceDrama(DramaManager::Instance()->GetDramaId(), cueName);
}

Ref<const DramaCommandData> DramaSystem::GetCommandData(int32_t index) const
{
    return _dramaSceneData && size_t(index) < _dramaSceneData->CommandDatas.size()
        ? _dramaSceneData->CommandDatas[size_t(index)]
        : nullptr;
}

} // namespace App
