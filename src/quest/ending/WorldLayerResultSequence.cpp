/*
 * Runs the end of a town as one coroutine on a scene of its own. The caller loads the scene,
 * starts the run and waits for its end, while `Play` goes through story, style, routes, report,
 * picture and level limit in that order. The story's result and the chosen route both go into the
 * report, and a refused report skips the picture and the level dialog. Two flags carry the outcome
 * back to the waiting caller, so the refusal has to be settled before the finish is set.
 */
#include "quest/ending/WorldLayerResultSequence.hpp"

#include "audio/AudioManager.hpp"
#include "core/define/EnvDefine.hpp"
#include "core/SceneDefine.hpp"
#include "core/SceneLoader.hpp"
#include "core/SequenceManager.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/OpenLvCapInfoDialogContent.hpp"
#include "dialogs/TapScreen.hpp"
#include "drama/player/DramaManager.hpp"
#include "draws/GachaManager.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/drama/DramaSettings.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/quest/QuestResults.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "net/api/ResCode.hpp"
#include "quest/ending/WorldLayerResultPicture.hpp"
#include "quest/ending/WorldLayerResultRouteClear.hpp"
#include "records/master/item.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WorldLayerResultSequence)

namespace
{

// Loading, unloading and the return from the story take the name from here, so they can't drift
// apart.
std::string SceneName() { return SceneDefine::GetName(SceneDefine::StaticScene::WorldLayerResult); }

} // namespace

void WorldLayerResultSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _mainCamera, _resultRouteClear, _resultPicture, _tapScreen, _openLvCapInfoTemplate));
}

void WorldLayerResultSequence::OnSingletonAwake()
{
    // The result stays hidden while the story and the new style are shown; `ShowRouteClear` turns
    // the root on, and the picture waits for `ShowPicture`.
    UIUtil::SetDisplay(_root, false);
    UIUtil::SetDisplay(_resultRouteClear, false);
    UIUtil::SetDisplay(_resultPicture, false);
}

Routine WorldLayerResultSequence::LoadScene()
{
    // The scene has to be loaded before it can become the active one, hence the wait in front of
    // the switch.
    co_yield SequenceManager::Instance()->LoadAdditiveAsync(SceneName());
    SceneLoader::SetActiveScene(SceneName());
}

Routine WorldLayerResultSequence::UnloadScene(std::string activeSceneName)
{
    // The other scene takes over first, so the active scene isn't the one being taken down. The
    // name is passed by value because the coroutine outlives the call that started it.
    SceneLoader::SetActiveScene(activeSceneName);
    co_yield SequenceManager::Instance()->UnloadAsync(SceneName());
    co_yield AssetUpkeep::RequestAndWaitUnloadUnusedAssets(true);
}

Reply<bool> WorldLayerResultSequence::WaitFinish()
{
    // Looks once a frame. `_isRefused` means something only after `_isFinished` is set, as the
    // report comes late in `Play`.
    while (!_isFinished)
        co_yield Frame();
    co_return !_isRefused;
}

Routine WorldLayerResultSequence::Play(WorldLayerResultData data)
{
    AudioManager::StopBgmAll();
    data.OnStartCallback();
    const auto story = co_await PlayStory(data);
    co_yield ShowStyle(data.GetStyleId);
    const auto authenticRoute = co_await ShowRouteClear(data);

    // Read before the report, since the user data may hold a higher limit afterwards. With 80
    // before and 85 after, the dialog shows 80 and 85; with 80 both times it is left out.
    const int32_t levelBefore = GetCharaMaxLv(&Hub()->User());
    _isRefused = !co_await Report(data, story, authenticRoute);
    if (!_isRefused)
    {
        if (!EnvDefine::IsEnvFlagOn(MstEnvironmentFlags::DisableSnsUpload))
            co_yield ShowPicture(data);
        if (const int32_t level = GetCharaMaxLv(&Hub()->User()); levelBefore < level)
            co_yield ShowLvLimit(levelBefore, level);
    }
    // The loading screen is up before the flag is set, so a caller that goes on at once changes
    // scenes behind it.
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    _isFinished = true;
}

Reply<Ref<DramaResult>> WorldLayerResultSequence::PlayStory(WorldLayerResultData data)
{
    return DramaManager::Instance()->PlayToEnd(
        Hub<DramaSettings>()->CreateEndingDramaSetting(data.WorldLayerId, data.PartyCharaIds, data.DramaSceneId),
        {.Screen = _mainCamera->GetSceneObject(), .CaptureCamera = _mainCamera, .ReturnActiveSceneName = SceneName()});
}

// Who joins for the answer, unless they are here to stay already.
Routine WorldLayerResultSequence::ShowStyle(int64_t styleId)
{
    const auto held = GetStyleData(&Hub()->User(), styleId);
    // Leaves without a show for an id below 1, for a style held in any way but temporarily, and
    // for an id the master data doesn't know. A style held temporarily goes on and is shown again.
    if (styleId < 1 || (held && held->CurJoinStatus != PlayerStyleData::JoinStatus::Temporary)
        || !Master().Get<MstPlayerStyleRecord>().Get(styleId))
        co_return;
    Hub<ClientParties>()->CreateStyle(styleId, PlayerStyleData::JoinStatus::Temporary);
    auto setting = GachaManager::OpenSetting::OfStyle(styleId);
    setting.DisplayType = MstGachaDisplayTypeEnum::None; // whoever joins here wasn't found at Lost Property
    setting.AutoResumeHomeBgm = false;
    setting.StaysCovered = true;
    // The main camera is switched by the callback, as the show tells whether this scene is to be
    // seen.
    co_yield GachaManager::Open(
        std::move(setting), {this, [this](bool isShown) { UIUtil::SetDisplay(_mainCamera, isShown); }});
}

Reply<MstDestinyRouteTypeFlags> WorldLayerResultSequence::ShowRouteClear(WorldLayerResultData data)
{
    UIUtil::SetDisplay(_root, true);
    UIUtil::SetDisplay(_resultRouteClear, true);
    _resultRouteClear->Setup(data);
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_ChapterResult);
    // Both choices are cleared and saved before the player is asked, so the old ones don't come
    // back if the app is closed during the wait.
    AppPrefs::SetDestinyId(0); // the Question is asked anew
    AppPrefs::SetShownDestinyRoute(MstDestinyRouteTypeFlags::Invalid);
    AppPrefs::Save();
    while (!_resultRouteClear->IsReady())
        co_yield Frame();
    co_return co_await _resultRouteClear->Play();
}

Reply<bool> WorldLayerResultSequence::Report(
    WorldLayerResultData data, Ref<DramaResult> story, MstDestinyRouteTypeFlags authenticRoute)
{
    // No answer at all counts as accepted, while an answer that came back with a failure is told
    // and then returned as refused. `Play` goes on to the picture in the first case and straight
    // to the end in the second.
    const auto answer = co_await Hub<QuestResults>()->SendQuestLayerEndingResult(
        data.QuestId, data.QuestElementSubId, story, authenticRoute);
    if (!answer) // the ending goes on: what is wrong was told, or the next request finds it
        co_return true;
    co_yield DialogManager::TellFailure(answer);
    co_return IsSuccess(answer);
}

Routine WorldLayerResultSequence::ShowPicture(WorldLayerResultData data)
{
    UIUtil::SetDisplay(_resultRouteClear, false);
    UIUtil::SetDisplay(_resultPicture, true);
    co_yield _resultPicture->Play({.GetStyleId = data.GetStyleId,
        .BattleMvpStyleId = AppPrefs::GetLayerEndingStyle1st(),
        .BattleSubMvpStyleId = AppPrefs::GetLayerEndingStyle2nd(),
        .WorldLayerId = data.WorldLayerId,
        .KeyCharaDramaComplete = data.KeyCharaDramaCompleted,
        .AllDestinyWordEvolution = data.AllDestinyWordEvolution,
        .RouteType = data.CurrentRoute,
        .TapScreen = _tapScreen});
    // The two battle styles were read for the picture above, so they can go only once it has
    // played.
    AppPrefs::DeleteLayerEndingStyle();
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
}

Routine WorldLayerResultSequence::ShowLvLimit(int32_t before, int32_t now)
{
    UIUtil::SetDisplay(_resultRouteClear, false);
    UIUtil::SetDisplay(_resultPicture, false);
    // The loading screen may still stand from the end of `ShowPicture`, and the dialog would open
    // behind it.
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    dialog->CustomContent = _openLvCapInfoTemplate;
    dialog->EnableHeader = false;
    dialog->InitializeContent<OpenLvCapInfoDialogContent>(
        int(before), int(now), OpenLvCapInfoDialogContent::MessageType::LayerClear);
    co_yield DialogManager::OpenModal(dialog);
}

} // namespace App
