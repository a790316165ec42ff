/*
 * Works out which assets a choice scene needs, loads them in one batch and keeps them by kind and
 * id for later lookup. MakeRequests walks the parameter and queues paths through Request, while
 * character portraits are asked of DramaCharaManager on the spot. Begin then starts each queued
 * load, whose callback files the result with the prefabs or the pictures. Load waits for both the
 * batch and the portraits; Clear gives both back.
 */
#include "drama/destiny/DestinyChoiceResourceLoader.hpp"

#include "art/sprites/SpriteManager.hpp"
#include "audio/CueMaps.hpp"
#include "base/Format.hpp"
#include "base/Log.hpp"
#include "data/queries/audio/MstAudioFileRecordExtensions.hpp"
#include "drama/portrait/DramaCharaManager.hpp"

#include <algorithm>

namespace App
{

namespace
{

const char* FolderOf(MstDestinyImageTypeEnum type)
{
    switch (type)
    {
    case MstDestinyImageTypeEnum::Overlay: return "2D/Drama/OverlayImage/Texture/";
    case MstDestinyImageTypeEnum::Background: return "3D/Drama/Background/Texture/";
    case MstDestinyImageTypeEnum::Props: return "2D/Drama/Props/Texture/";
    default: return nullptr;
    }
}

} // namespace

Reply<bool> DestinyChoiceResourceLoader::Load(Ref<const DestinyChoicePlayParameter> parameter)
{
    const bool isKnown = MakeRequests(*parameter);
    // An unknown picture type stops the whole queue, but the portraits were already asked for in
    // MakeRequests, so the wait below still applies.
    if (isKnown)
        for (const LoadRequest& request : _requests)
            Begin(request);
    while (!_batchLoader.IsDone() || DramaCharaManager::Instance()->IsLoading())
        co_yield Frame{};
    co_return isKnown;
}

bool DestinyChoiceResourceLoader::MakeRequests(const DestinyChoicePlayParameter& parameter)
{
    const auto& general = parameter.General;
    for (const auto& [route, info] : parameter.RouteInfos)
    {
        for (const auto& chara : info.KeyCharaSettings)
            RequestChara(chara.CharaId, chara.BodyId, chara.FaceId);
        RequestChara(info.MainChara.CharaId, info.MainChara.BodyId, info.MainChara.FaceId);
    }
    RequestChara(general.MascotCharaId, general.MascotBodyId, general.MascotFaceId);
    // Character 123 gives "DestinyChoice_00123500": five digits, then a fixed 500.
    for (const auto& [route, info] : parameter.RouteInfos)
        Request(RequestKind::MonologueCharaPrefab, info.MainChara.CharaId,
            Format("2D/Drama/DestinyChoice/Prefab/DestinyChoice_{0:D5}500", {info.MainChara.CharaId}));

    bool isKnown = RequestDestinyImage(general.VisionImageId);
    // The request stands left of && so that it is made for each route even after one has failed.
    for (const auto& [route, info] : parameter.RouteInfos)
        isKnown = RequestDestinyImage(info.MainChara.MonologueBackgroundId) && isKnown;
    Request(RequestKind::MonologueBookImage, BookPropsId, SpriteManager::GetDramaPropsPath(BookPropsId));
    Request(RequestKind::HeroImage, general.HeroCharaId, SpriteManager::GetCharaKneeUpPath(general.HeroCharaId));

    RequestSound<MstAudioAmbRecord>("Audio/Amb/", AmbMap::GetId(AmbMap::BundleCue::Amb_DestinyChoice_A));
    RequestSound<MstAudioBgmRecord>("Audio/Bgm/", BgmMap::GetId(BgmMap::BundleCue::Bgm_DestinyChoice_B));
    RequestSound<MstAudioBgmRecord>("Audio/Bgm/", BgmMap::GetId(BgmMap::BundleCue::Bgm_DestinyChoice_C));
    return isKnown;
}

void DestinyChoiceResourceLoader::Request(RequestKind kind, int64_t id, const std::string& path)
{
    // The same kind and id is queued once, so someone who appears on both routes is loaded once.
    // Ids below 1 and empty paths mean nothing to load.
    const auto isSame = [&](const LoadRequest& known) { return known.Kind == kind && known.Id == id; };
    if (id >= 1 && !path.empty() && std::ranges::none_of(_requests, isSame))
        _requests.push_back({kind, id, path});
}

void DestinyChoiceResourceLoader::RequestChara(int64_t charaId, int64_t bodyId, int64_t faceId)
{
    Request(RequestKind::CharaImage, charaId, SpriteManager::GetCharaKneeUpPath(charaId));
    // The first body and face asked for win: key characters come before the main one of their
    // route, and the mascot last.
    if (charaId >= 1 && !_portraits.contains(charaId))
        _portraits.emplace(charaId, DramaCharaManager::Instance()->GetDramaChara(bodyId, {faceId}));
}

bool DestinyChoiceResourceLoader::RequestDestinyImage(int64_t imageId)
{
    const auto image = Master().Get<MstDestinyImageRecord>().Get(imageId);
    const char* folder = image ? FolderOf(image->ImageType) : nullptr;
    if (folder)
        Request(RequestKind::DestinyImage, imageId, folder + image->FileName);
    else if (image)
        Log::Error("drama", "the picture ", imageId, " of a Question is of an unknown type");
    // An id without a record is no failure, there is just no picture; only a record of an unknown
    // type gives false.
    return folder || !image;
}

template <class Sound>
void DestinyChoiceResourceLoader::RequestSound(const std::string& folder, int64_t soundId)
{
    const auto& files = Master().Get<MstAudioFileRecord>();
    const auto& sounds = Master().Get<Sound>();
    const AudioName name = GetAudioName(sounds, soundId, files);
    if (IsSystem(sounds, soundId, files) || name.CueSheetName.empty() || name.WaveBankName.empty())
        return;
    // Both files share the id and differ by kind, which keeps the second from being taken for a
    // duplicate.
    Request(RequestKind::AudioAcb, name.FileId, folder + name.CueSheetName + ".acb");
    Request(RequestKind::AudioAwb, name.FileId, folder + name.WaveBankName + ".awb");
}

void DestinyChoiceResourceLoader::Begin(const LoadRequest& request)
{
    // The comparison with AudioAcb below rests on the order of RequestKind: that kind and those
    // after it load as templates and land among the prefabs.
    const std::pair key(request.Kind, request.Id);
    // A missing file is only logged, so Load may still answer true with nothing stored under the
    // key.
    if (!DramaCharaManager::PrefabExists(request.Path))
        Log::Warning("drama", "nobody has made ", request.Path);
    else if (request.Kind == RequestKind::MonologueCharaPrefab || request.Kind >= RequestKind::AudioAcb)
        _batchLoader.Load<Template>(request.Path,
            {this,
                [this, key](const Ref<LoadState<Template>>& state) { _loadedPrefabs.emplace(key, state->Result()); }});
    else
        _batchLoader.Load<Picture>(request.Path,
            {this,
                [this, key](const Ref<LoadState<Picture>>& state) { _loadedSprites.emplace(key, state->Result()); }});
}

void DestinyChoiceResourceLoader::Clear()
{
    // exchange empties the map before the loop, so a second Clear releases no portrait twice.
    for (const auto& [charaId, portrait] : std::exchange(_portraits, {}))
        portrait->Release();
    _batchLoader.Unload();
    AssetManager::Instance()->Clear(true, false);
}

} // namespace App
