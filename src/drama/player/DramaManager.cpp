/*
 * Plays a story in a scene of its own, loaded beside the caller's, and hands back what it changed.
 * PlayToEnd shows the whole order: start, play, wait for the end, take the result, unload.
 * _request exists for as long as a story is held and its state says how far it has come; the other
 * members are seeded from the setting, changed by the story's commands and gathered by
 * CreateResult. The result needs the living DramaSystem, so it has to be made before the teardown.
 */
#include "drama/player/DramaManager.hpp"

#include "assets/BatchLoader.hpp"
#include "audio/AudioManager.hpp"
#include "core/SceneDefine.hpp"
#include "core/SequenceManager.hpp"
#include "data/queries/map/MstKeywordRecordExtensions.hpp"
#include "data/queries/map/MstKingSignRecordExtensions.hpp"
#include "dialogs/NowLoading.hpp"
#include "drama/file/DramaDataConversionUtil.hpp"
#include "drama/file/DramaSceneAssetUtil.hpp"
#include "drama/player/DramaBackdrop.hpp"
#include "drama/player/DramaSystem.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "records/Lookups.hpp"
#include "records/master/destiny.hpp"
#include "records/master/drama.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DramaManager)

namespace
{

constexpr float DurationStopAllAudio = 1.5f; // seconds

// Loading and unloading both take the name from here, so they can't drift apart.
std::string SceneName() { return SceneDefine::GetName(SceneDefine::StaticScene::DramaSystem); }

// Keeps the order in which values were first added.
template <class T>
void AddOnce(List<T>& list, T value)
{
    if (std::ranges::find(list, value) == list.end())
        list.push_back(value);
}

} // namespace

// ---- one story, from its start to its end

Routine DramaManager::StartDrama(Ref<Setting> setting, std::string returnActiveSceneName, Handle<Camera> captureCamera)
{
    // While a story is held, a second start ends without touching it.
    if (_request)
        co_return;
    // Set before the first wait, so that a call during loading is turned away, too.
    _request = std::make_unique<DramaRequest>(DramaRequest{.Given = setting});
    // CreateResult does nothing while a result exists, so the last story's must go first.
    _result = nullptr;
    Seed(*setting);
    const auto backdrop = DramaBackdrop::Take(captureCamera); // before the loading screen covers it

    const Handle<NowLoading> loading = NowLoading::Instance();
    // The loading screen may be up already; then only its opening is waited for.
    if (!loading->IsShow())
        loading->Show();
    co_yield loading->WaitFinish();
    co_yield SequenceManager::Instance()->LoadAdditiveAsync(SceneName());
    if (const auto drama = DramaSystem::Instance())
    {
        drama->SetLight(false);
        drama->Setup(setting->DramaId, setting->Play, returnActiveSceneName, backdrop);
    }
    // Called even if no DramaSystem came up. The loading screen stands by now, so what the
    // callback hides doesn't vanish before the player's eyes.
    setting->OnFinishCapture();
    // Any of these ends the wait, failure included; PlayDrama then tells them apart. The instance
    // is asked for anew each time because it may go away between frames.
    while (DramaSystem::Exists() && !DramaSystem::Instance()->IsError() && !DramaSystem::Instance()->IsReady()
        && !DramaSystem::Instance()->IsUnloaded())
        co_yield Frame{};
}

void DramaManager::Place::Show(bool isShown) const
{
    UIUtil::SetDisplay(Screen, isShown);
    ShowScreen(isShown);
}

Reply<Ref<DramaManager::Result>> DramaManager::PlayToEnd(Ref<Setting> setting, Place place)
{
    if (!setting)
        co_return nullptr;
    // Read before loading, while the caller's scene is still the active one.
    if (place.ReturnActiveSceneName.empty())
        place.ReturnActiveSceneName = Scene::Active()->Name();
    // Replaces any callback the setting came with. The place is captured by copy, so the callback
    // doesn't depend on this coroutine's frame.
    setting->OnFinishCapture = {Always, [place] { place.Show(false); }};
    co_yield StartDrama(setting, place.ReturnActiveSceneName, place.CaptureCamera);
    co_yield PlayDrama();
    while (!IsDramaFinished())
        co_yield Frame{};
    // Taken before UnloadDrama tears the player down; none if the story didn't reach its end.
    const Ref<Result> result = GetResult();
    // The cover has to be up before the screen is shown again, as the story's scene is still
    // there.
    co_yield NowLoading::Instance()->ShowAndWaitFinish({.InfoType = place.InfoType});
    place.Show(true);
    co_yield UnloadDrama();
    co_return result;
}

void DramaManager::Seed(const Setting& setting)
{
    _dramaFlags = {setting.DramaFlags.begin(), setting.DramaFlags.end()};
    _dramaEvents.clear();
    _dramaBondPointTargets = List<int64_t>::Empty();
    _charaCurrentBondPoints.clear();
    // emplace keeps the first entry if an id comes twice; the same holds for keywords and
    // destinies below.
    for (const auto& bond : setting.WorldLayerBonds)
        _charaCurrentBondPoints.emplace(bond->CharaId, bond->MainPoint);
    _dramaKeywordResults = List<KeywordResultData>::Empty();
    _dramaCurrentKeywords.clear();
    for (const auto& keyword : setting.Keywords)
        _dramaCurrentKeywords.emplace(keyword->KeywordId, keyword);
    _destinyResults.clear();
    for (const auto& destiny : setting.Destinies)
        _destinyResults.emplace(destiny->DestinyId, destiny->SelectRouteType);
    _choiceDestinyRouteType = MstDestinyRouteTypeFlags::Invalid;
    _choiceItemReadIds = DramaDataConversionUtil::SplitReadId(setting.ChoiceReadData);
    _dramaStills = List<int64_t>::Empty();
    _kingSignDatas = setting.KingSigns;
    _notSelectedWorldLayerNpcCharaIds = List<int64_t>::Empty();
    std::ranges::copy(setting.NotSelectedWorldLayerNpcCharaId, std::back_inserter(_notSelectedWorldLayerNpcCharaIds));
}

// Settles what StartDrama's wait ended with. Without a DramaSystem the request is dropped and the
// story counts as finished; a failed one is marked Error; a ready one begins. If none applies, the
// state stays Start and IsDramaFinished keeps answering false, so StartDrama has to be awaited
// first.
Routine DramaManager::PlayDrama()
{
    const auto drama = DramaSystem::Instance();
    if (!drama)
        _request.reset();
    else if (_request && (drama->IsError() || drama->IsUnloaded())) // it leaves by itself
        _request->State = RequestState::Error;
    else if (_request && drama->IsReady())
    {
        drama->Play();
        _request->State = RequestState::Started;
    }
    co_return;
}

bool DramaManager::IsDramaFinished() const
{
    if (!_request)
        return true;
    // Only the state Start counts as not started, so a failed story goes on to the test below and
    // can end there.
    if (!IsStarted())
        return false;
    const auto drama = DramaSystem::Instance();
    return !drama || drama->IsPlayEnd() || drama->IsUnloaded();
}

Ref<DramaResult> DramaManager::GetResult()
{
    // Built on the first call after the end; later calls return the same object, even after
    // unloading.
    CreateResult();
    return _result;
}

void DramaManager::CreateResult()
{
    const auto drama = DramaSystem::Instance();
    if (_result || !IsStarted() || !drama || !drama->IsPlayEnd())
        return;
    const Setting& setting = *_request->Given;
    _result = MakeRef<Result>();
    _result->DramaSceneId = setting.DramaId;
    _result->DramaFlags = List<int64_t>::Empty();
    // Only what is new is reported. Given flags 1 and 2 and now holding 1 and 3, the result has 3
    // alone; that 2 was forgotten isn't passed on.
    std::ranges::copy_if(_dramaFlags, std::back_inserter(_result->DramaFlags),
        [&setting](int64_t id) { return std::ranges::find(setting.DramaFlags, id) == setting.DramaFlags.end(); });
    _result->DramaEvents = List<int64_t>::Empty();
    // From a set, so in ascending order and each id once, not in the order of the story.
    std::ranges::copy(_dramaEvents, std::back_inserter(_result->DramaEvents));
    _result->BondTargets = _dramaBondPointTargets;
    _result->ChoiceDestinyRoute = _choiceDestinyRouteType;
    _result->KeywordResults = _dramaKeywordResults;
    _result->Analysis = _analysisInfo;
    // The ids read so far are joined with those the scene data uses, which only the living
    // DramaSystem can tell.
    _result->ChoiceReadData =
        Text(DramaDataConversionUtil::ConcatReadId(_choiceItemReadIds, drama->GetSceneDataUsingReadIds()));
    _result->StillIds = _dramaStills;
}

Routine DramaManager::UnloadDrama()
{
    // A story still loading can't be torn down, so this waits until PlayDrama has moved it on. If
    // the request is dropped meanwhile, there is nothing left to do.
    while (_request && !IsStarted())
        co_yield Frame{};
    if (!_request)
        co_return;
    // The last chance for a caller who hasn't asked for the result: after TearDown it can't be
    // built.
    CreateResult();
    _request->State = RequestState::Unload;
    if (const auto drama = DramaSystem::Instance(); drama && drama->GetSetting())
    {
        // Read before TearDown, so that the choice of sounds below doesn't depend on what that
        // leaves of the setting.
        const bool isAdventure = drama->GetSetting()->IsAdvMode();
        drama->TearDown();
        while (drama && !drama->IsUnloaded())
            co_yield Frame{};
        if (isAdventure)
            AudioManager::StopAll(DurationStopAllAudio, true);
        else // the music is that of the screen behind
        {
            AudioManager::StopSeAll(DurationStopAllAudio, true);
            AudioManager::StopVoiceAll(DurationStopAllAudio);
        }
    }
    // Looked up again, since frames may have passed since the last time. The active scene is given
    // back before the story's own is unloaded.
    if (const auto drama = DramaSystem::Instance())
        drama->SetReturnActiveScene();
    co_yield SequenceManager::Instance()->UnloadAsync(SceneName());
    co_yield AssetUpkeep::RequestAndWaitUnloadUnusedAssets(true);
    // Released only when scene and assets are gone; until then StartDrama turns new stories away.
    _request.reset();
    co_yield Frame{};
}

Routine DramaManager::LoadDramaSceneData(int64_t dramaSceneId, Callback<void(Ref<DramaSceneData>)> onLoaded)
{
    const auto scene = Master().Get<MstDramaSceneRecord>().Get(dramaSceneId);
    if (!scene)
        co_return;
    const auto file = AssetManager::Instance()->Load<std::string>(DramaSceneAssetUtil::GetAssetPath(scene->Path));
    co_yield file;
    const auto bytes = file->Result();
    // The text is parsed before the file it came from is unloaded.
    onLoaded(bytes ? DramaSceneData::FromText(DramaSceneAssetUtil::LoadFromAsset(*bytes)) : nullptr);
    file->Unload();
}

// ---- what the story knows and changes

void DramaManager::SetHeroName(const std::string& name)
{
    // Writes into the setting that the caller handed over, so whoever shares it sees the new name.
    if (_request)
        _request->Given->HeroName = name;
}

bool DramaManager::HasPartyChara(int64_t charaId) const
{
    return _request
        && std::ranges::find(_request->Given->PartyCharaIds, charaId) != _request->Given->PartyCharaIds.end();
}

int64_t DramaManager::GetBondPoint(int64_t charaId) const
{
    // These points are as the story began: naming a bond target doesn't change them. An unknown
    // person has 0.
    const auto found = _charaCurrentBondPoints.find(charaId);
    return found == _charaCurrentBondPoints.end() ? 0 : found->second;
}

List<Ref<KeywordData>> DramaManager::GetCurrentKeywords() const
{
    // In ascending order of id, not in the order they were gained.
    auto keywords = List<Ref<KeywordData>>::Empty();
    for (const auto& [id, keyword] : _dramaCurrentKeywords)
        keywords.push_back(keyword);
    return keywords;
}

int32_t DramaManager::GetKeywordLevel(int64_t keywordId) const
{
    const auto found = _dramaCurrentKeywords.find(keywordId);
    return found == _dramaCurrentKeywords.end() ? 0 : found->second->Lv;
}

bool DramaManager::HasKeyword(int64_t keywordId, int32_t keywordLv) const
{
    // The first test matters for level 0: GetKeywordLevel gives 0 for an unknown word, which would
    // then seem to be held.
    return _dramaCurrentKeywords.contains(keywordId) && GetKeywordLevel(keywordId) == keywordLv;
}

void DramaManager::AddKeywordResult(const KeywordResultData& result)
{
    // Every gain stays in the results, while the current level is overwritten: a word raised to 1
    // and then to 2 has two results and level 2. A new object is made, so the setting's own
    // keyword data stays as it was.
    _dramaKeywordResults.push_back(result);
    _dramaCurrentKeywords[result.KeywordId] =
        MakeRef<KeywordData>(KeywordData{.KeywordId = result.KeywordId, .Lv = result.CurrentLevel});
}

std::string DramaManager::GetKeywordWord(int64_t keywordId, int32_t level, bool ruby)
{
    const auto element = Master().Get<MstKeywordElementRecord>().Find(
        [&](const auto& one) { return one.Id == keywordId && one.Lv == level; });
    return GetWord(element, ruby, false, false);
}

void DramaManager::SetChoiceDestinyRoute(int64_t destinyId, MstDestinyRouteTypeFlags routeType)
{
    // The result carries only the route chosen last; the map keeps one for each destiny.
    _choiceDestinyRouteType = routeType;
    _destinyResults[destinyId] = routeType;
}

MstDestinyRouteTypeFlags DramaManager::GetDestinyResultRoute(int64_t destinyId) const
{
    const auto found = _destinyResults.find(destinyId);
    return found == _destinyResults.end() ? MstDestinyRouteTypeFlags::Invalid : found->second;
}

bool DramaManager::IsKingSign(int64_t kingSignId, int64_t styleId) const
{
    // Goes from the held sign to its route number, from there to the route's row and on to the
    // style. A sign that isn't held, or a route without a style, answers false.
    const auto held =
        std::ranges::find_if(_kingSignDatas, [=](const auto& sign) { return sign->KingSignId == kingSignId; });
    if (held == _kingSignDatas.end())
        return false;
    const auto route = GetRecord(Master().Get<MstKingSignRouteSettingRecord>(), kingSignId, (*held)->RouteNo);
    const auto style = GetPlayerStyleId(route);
    return style && style->Id == styleId;
}

bool DramaManager::ContainsReadId(int32_t readId) const
{
    return std::ranges::find(_choiceItemReadIds, readId) != _choiceItemReadIds.end();
}

void DramaManager::AddChoiceItemReadId(int32_t readId) { AddOnce(_choiceItemReadIds, readId); }
void DramaManager::AddStillId(int64_t stillId) { AddOnce(_dramaStills, stillId); }

} // namespace App
