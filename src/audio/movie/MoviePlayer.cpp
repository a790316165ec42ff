#include "audio/movie/MoviePlayer.hpp"

#include "assets/AssetManager.hpp"
#include "audio/CueLoadSelector.hpp"
#include "base/Log.hpp"
#include "core/define/FileExtensionDefine.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/queries/audio/MstMovieFileRecordExtensions.hpp"
#include "records/master/drama_stage.hpp"
#include "records/master/player.hpp"
#include "storage/GameSetting.hpp"

namespace App
{

std::string MoviePlayer::GetAppLoadPath(int64_t movieId)
{
    const std::string path = GetAppPath(Master().Get<MstMovieFileRecord>(), movieId);
    return path.empty() || path.starts_with(CueLoadSelector::StreamingAssetsKey) ? path : "Movie/" + path;
}

Reply<Handle<MovieController>> MoviePlayer::PlayStart(Handle<SceneObject> attachObj, int64_t movieId)
{
    return PlayStart(attachObj, GetAppLoadPath(movieId));
}

Reply<Handle<MovieController>> MoviePlayer::PlayStart(Handle<SceneObject> attachObj, std::string path)
{
    Unload();
    _attachObj = attachObj;
    if (!attachObj || path.empty())
        co_return nullptr;
    _loadState = AssetManager::Instance()->Load<std::string>({AddExt(path, FileExtensionDefine::Usm)});
    co_yield _loadState;
    if (_attachObj && !GetController())
        _attachObj->Add<MovieController>();
    if (GetController() && !_loadState->IsError())
    {
        _attachObj->SetActive(true);
        GetController()->Prepare(_loadState->FullPath());
    }
    using Status = MovieController::Status;
    while (GetController() && GetController()->GetStatus() == Status::Preparing)
        co_yield Frame{};
    if (!GetController() || GetController()->GetStatus() != Status::Ready)
    {
        Log::Warning("audio", "no movie ", path);
        Stop();
        co_return nullptr;
    }
    GetController()->Play(GameSetting::IsOn(MstOptionFlags::BgmMute) ? 0 : GameSetting::BgmVolume);
    co_return GetController();
}

Routine MoviePlayer::Play(
    Handle<SceneObject> attachObj, int64_t movieId, Callback<void()> onDrawBegin, Callback<void()> onStopBegin)
{
    const auto controller = co_await PlayStart(attachObj, movieId);
    if (!controller)
        co_return;
    onDrawBegin();
    while (!IsStop(controller))
        co_yield Frame{};
    onStopBegin();
    if (EnableAutoStop)
        Stop();
}

void MoviePlayer::Stop()
{
    if (!GetController())
        return;
    GetController()->Stop();
    SetSceneObjectActive(_attachObj, false);
}

void MoviePlayer::Pause(bool sw)
{
    if (GetController())
        GetController()->Pause(sw);
}

void MoviePlayer::Clean()
{
    if (GetController())
        GetController()->Stop();
    _attachObj = nullptr;
    Unload();
}

void MoviePlayer::Unload()
{
    if (_loadState)
        _loadState->Unload();
    _loadState = nullptr;
}

bool MoviePlayer::IsStop(const MovieController* controller)
{
    return !controller || controller->GetStatus() != MovieController::Status::Playing;
}

double MoviePlayer::GetPlayingSec(const MovieController* controller)
{
    return controller ? controller->PlayedSeconds() : 0;
}

Handle<MovieController> MoviePlayer::GetController() const
{
    return _attachObj ? _attachObj->Get<MovieController>() : nullptr;
}

} // namespace App
