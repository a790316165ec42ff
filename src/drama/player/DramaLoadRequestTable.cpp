/*
 * Works out which assets a story needs, without loading any. GenerateLoadRequests passes every
 * command to AddForEach, which finds the payload's type and calls the AddFor overload for it;
 * these look up paths in the master tables and put them into one shared Requests. That collector
 * drops blank paths and repeats, so the overloads can add freely without checking what others have
 * asked for. The voice files of the scene itself come last.
 */
#include "drama/player/DramaLoadRequestTable.hpp"

#include "art/sprites/SpriteManager.hpp"
#include "audio/CueLoadSelector.hpp"
#include "audio/movie/MoviePlayer.hpp"
#include "data/queries/audio/MstAudioFileRecordExtensions.hpp"
#include "data/queries/drama/MstDramaStageRecordExtensions.hpp"
#include "drama/portrait/DramaCharaManager.hpp"
#include "drama/stage/DramaResourceHolder.hpp"
#include "records/master/drama.hpp"

#include <algorithm>

namespace App::DramaLoadRequestTable
{

namespace
{

using Resource = DramaResourceType;

// No command names these two ids; they come from the holder so that both sides ask by the same
// ones.
constexpr auto HeroCharaId = DramaResourceHolder::HeroCharaId, BookPropsId = DramaResourceHolder::BookPropsId;

// Resource and Id together are the key, and the first request with a key wins. The same face in
// ten commands gives one entry, while body 12 as Chara and as CharaIcon gives two, though both
// have the same path.
class Requests
{
public:
    std::vector<DramaLoadRequest> All;

    void Add(Resource resource, int64_t id, const std::string& path)
    {
        Add({.Resource = resource, .Id = id, .Path = path});
    }
    // Marks the request as a picture; all others keep the default type, Template.
    void AddPicture(Resource resource, int64_t id, const std::string& path)
    {
        Add({.Resource = resource, .Id = id, .Path = path, .ActualType = DramaLoadRequest::AssetType::Picture});
    }
    // By the column `Path` of a design row.
    template <class Row>
    void AddRow(Resource resource, int64_t id, const std::string& folder)
    {
        const std::string path = GetPath(Master().Get<Row>(), id);
        // The blank path has to be caught before the folder is put in front: a folder alone isn't
        // blank and would pass the check in Add.
        Add(resource, id, IsBlank(path) ? "" : folder + path);
    }

    template <class Sound>
    void AddSound(int64_t id, const std::string& folder)
    {
        const auto files = Master().Get<MstAudioFileRecord>();
        // Sounds that count as system sounds get no request.
        if (!IsSystem(Master().Get<Sound>(), id, files))
            AddSheet(GetAudioName(Master().Get<Sound>(), id, files), folder);
    }
    void AddSheet(const AudioName& name, const std::string& folder)
    {
        // A sheet is of use only with its wave bank, so if either name is blank neither is
        // requested.
        if (IsBlank(name.CueSheetName) || IsBlank(name.WaveBankName))
            return;
        // For a sheet and bank both named "A" in "Audio/Bgm/" this gives "Audio/Bgm/A.acb" and
        // "Audio/Bgm/A.awb". Both carry the same FileId and are kept apart by their resource type;
        // two cues from one file lead to a single pair.
        Add(Resource::AudioAcb, name.FileId, folder + name.CueSheetName + ".acb");
        Add(Resource::AudioAwb, name.FileId, folder + name.WaveBankName + ".awb");
    }

private:
    // True for an empty text as well, since nothing is found in it.
    static bool IsBlank(const std::string& text) { return text.find_first_not_of(" \t\r\n") == text.npos; }

    void Add(DramaLoadRequest request)
    {
        // A linear search, which keeps the requests in the order in which the story first needs
        // them.
        const bool isNew = std::ranges::none_of(
            All, [&](const auto& other) { return other.Resource == request.Resource && other.Id == request.Id; });
        if (isNew && !IsBlank(request.Path))
            All.push_back(std::move(request));
    }
};

// ---- one for each kind of command that needs something

void AddFor(Requests& to, const DramaCommandChara& chara)
{
    const std::string portrait = DramaCharaManager::GetDramaCharaPrefabPath(chara.BodyId);
    // Without a portrait the face and the effects are left out, too.
    if (portrait.empty())
        return;
    to.Add(Resource::Chara, chara.BodyId, portrait);
    // The face goes by FaceId and the body by BodyId. Not every one need have a variant or effect:
    // an empty path is dropped by Add.
    to.Add(Resource::CharaFaceVariant, chara.FaceId, DramaCharaManager::GetCharaFaceVariantPrefabPath(chara.FaceId));
    to.Add(Resource::CharaFaceEffect, chara.FaceId, DramaCharaManager::GetCharaFaceEffectPrefabPath(chara.FaceId));
    to.Add(Resource::CharaBodyEffect, chara.BodyId, DramaCharaManager::GetCharaBodyEffectPrefabPath(chara.BodyId));
}

void AddFor(Requests& to, const DramaCommandCharaIcon& icon)
{
    const std::string portrait = DramaCharaManager::GetDramaCharaPrefabPath(icon.BodyId);
    if (portrait.empty())
        return;
    // The same portrait as for Chara, but under its own resource type, so a person who appears
    // both ways is requested twice.
    to.Add(Resource::CharaIcon, icon.BodyId, portrait);
    to.Add(Resource::CharaFaceVariant, icon.FaceId, DramaCharaManager::GetCharaFaceVariantPrefabPath(icon.FaceId));
}

void AddFor(Requests& to, const DramaCommandBackground& background)
{
    // The two ids are looked up in the same table; one whose path is blank adds nothing.
    for (const int64_t id : {background.BgId, background.RoomId})
        to.AddRow<MstDramaBackgroundRecord>(Resource::Background, id, "3D/Drama/Background/Prefab/");
}

void AddFor(Requests& to, const DramaCommandCamera& camera)
{
    to.AddRow<MstDramaCameraRecord>(Resource::Camera, camera.CameraId, "3D/Drama/Camera/Prefab/");
}

void AddFor(Requests& to, const DramaCommandEffect& effect)
{
    // One command can name several of these at once. Each is looked up in its own table, and those
    // without a path fall out by themselves.
    to.AddRow<MstDramaEffectRecord>(Resource::Effect, effect.EffectId, "3D/Drama/Effect/Prefab/");
    to.AddRow<MstDramaPostProcessingRecord>(Resource::PostProcessing, effect.PostId, "3D/Drama/PostProcessing/Prefab/");
    to.AddRow<MstDramaEnvironmentEffectRecord>(
        Resource::EnvironmentEffect, effect.EnvironmentId, "3D/Drama/Environment/Prefab/");
    to.AddSound<MstAudioBgmRecord>(effect.BgmId, "Audio/Bgm/");
    to.AddSound<MstAudioSeRecord>(effect.SeId, "Audio/Se/");
    to.AddSound<MstAudioAmbRecord>(effect.AmbientId, "Audio/Amb/");
}

void AddFor(Requests& to, const DramaCommandOverlayImage& image)
{
    to.AddRow<MstDramaOverlayImageRecord>(Resource::OverlayImage, image.ImageId, "2D/Drama/OverlayImage/Prefab/");
}

void AddFor(Requests& to, const DramaCommandProps& props)
{
    to.AddRow<MstDramaPropsRecord>(Resource::Props, props.PropsId, "2D/Drama/Props/Prefab/");
}

void AddFor(Requests& to, const DramaCommandCutIn& cutIn)
{
    using Control = DramaCommandCutIn::ControlType;
    // The panel's name comes from GetPrefabPath, not from a path column, so AddRow doesn't fit;
    // the folder is again left off when there is no name.
    const std::string panel = GetPrefabPath(Master().Get<MstDramaCutInRecord>(), cutIn.CutInId);
    to.Add(Resource::CutInPrefab, cutIn.CutInId, panel.empty() ? "" : "2D/Drama/CutIn/Prefab/" + panel);
    // From here on it is about the person in the panel. Replace needs the face variant and its
    // effect; In needs the body, the face variant and the knee-up picture; any other control needs
    // the panel alone.
    if (cutIn.Replace != DramaCommandCutIn::ReplaceType::Chara)
        return;
    const std::string face = DramaCharaManager::GetCharaFaceVariantPrefabPath(cutIn.FaceId);
    if (cutIn.Control == Control::Replace)
    {
        to.Add(Resource::CharaFaceVariant, cutIn.FaceId, face);
        to.Add(Resource::CharaFaceEffect, cutIn.FaceId, DramaCharaManager::GetCharaFaceEffectPrefabPath(cutIn.FaceId));
    }
    if (cutIn.Control != Control::In)
        return;
    if (const std::string portrait = DramaCharaManager::GetDramaCharaPrefabPath(cutIn.BodyId); !portrait.empty())
    {
        to.Add(Resource::Chara, cutIn.BodyId, portrait);
        to.Add(Resource::CharaFaceVariant, cutIn.FaceId, face);
    }
    // Outside the check above: the picture is requested even if the person has no portrait prefab.
    to.AddPicture(Resource::CutInImage, cutIn.CharaId, SpriteManager::GetCharaKneeUpPath(cutIn.CharaId));
}

void AddFor(Requests& to, const DramaCommandMovie& movie)
{
    const std::string path = MoviePlayer::GetAppLoadPath(movie.MovieId);
    // An empty path adds nothing whichever way this test goes, because Add drops it.
    if (!path.starts_with(CueLoadSelector::StreamingAssetsKey)) // those came with the app
        to.Add(Resource::Movie, movie.MovieId, path);
}

// The id is fixed, so however many commands call this, the picture is requested once.
void AddHero(Requests& to)
{
    to.AddPicture(Resource::CharaImage, HeroCharaId, SpriteManager::GetCharaKneeUpPath(HeroCharaId));
}
void AddBook(Requests& to)
{
    to.AddPicture(Resource::PropsImage, BookPropsId, SpriteManager::GetDramaPropsPath(BookPropsId));
}

void AddFor(Requests& to, const DramaCommandChoices& choices)
{
    if (choices.IsImportantChoice)
        AddHero(to);
}

void AddFor(Requests& to, const DramaCommandKeywordCollect&) { AddBook(to); }
void AddFor(Requests& to, const DramaCommandKeywordUpgrade&) { AddBook(to); }
void AddFor(Requests& to, const DramaCommandKeywordChoice&)
{
    AddBook(to);
    AddHero(to);
}

void AddFor(Requests& to, const DramaCommandBondPoint& bond)
{
    // The request goes by the person's id, not by BondId, so two bonds with the same person share
    // one picture. An unknown bond adds nothing.
    if (const auto target = Master().Get<MstDramaBondTargetRecord>().Get(bond.BondId))
        to.AddPicture(Resource::CharaFaceImage, target->CharaId, SpriteManager::GetCharaFacePath(target->CharaId));
}

// Tries every listed type in turn and acts only where the command holds a payload of it. A new
// kind that needs assets wants both an AddFor overload and a place in the list in
// GenerateLoadRequests; if it is missing there, nothing is requested and nothing reports it.
template <class... T>
void AddForEach(Requests& to, const DramaCommandData* command)
{
    const auto add = [&to](const auto& payload)
    {
        if (payload)
            AddFor(to, *payload);
    };
    (add(GetTarget<T>(command)), ...);
}

} // namespace

std::vector<DramaLoadRequest> GenerateLoadRequests(const DramaSceneData& scene, int64_t dramaSceneId)
{
    Requests requests;
    for (const auto& command : scene.CommandDatas)
        AddForEach<DramaCommandChara, DramaCommandCharaIcon, DramaCommandBackground, DramaCommandCamera,
            DramaCommandEffect, DramaCommandOverlayImage, DramaCommandProps, DramaCommandCutIn, DramaCommandMovie,
            DramaCommandChoices, DramaCommandKeywordCollect, DramaCommandKeywordUpgrade, DramaCommandKeywordChoice,
            DramaCommandBondPoint>(requests, command);
    const auto row = Master().Get<MstDramaSceneRecord>().Get(dramaSceneId);
    // An unknown scene or a scene without a voice file just has no voice requests.
    if (const auto file = row ? Master().Get<MstAudioFileRecord>().Get(row->VoiceFileId) : nullptr)
    {
        AudioName name = GetAudioName(file);
        // AddSheet takes the id of both requests from FileId, so it is set from the row itself.
        name.FileId = file->Id;
        requests.AddSheet(name, "Audio/Voice/");
    }
    // A member isn't moved out by a plain return; without the move the whole list would be copied.
    return std::move(requests.All);
}

} // namespace App::DramaLoadRequestTable
