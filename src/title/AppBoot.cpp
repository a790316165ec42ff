/*
 * Brings the app up and ties its folders together. WhenCreated() first has JoinFolders() fill the
 * hooks through which lower folders call higher ones, then loads settings and built-in tables, and
 * after that starts the managers and sets the server addresses. The order matters, since later
 * steps rely on earlier ones: the tables need the language, and the volume needs both its hook and
 * the audio. Most hooks look up what they use only when called, because much of it isn't there yet
 * when they are set.
 */
#include "title/AppBoot.hpp"

#include "album/AlbumHooks.hpp"
#include "art/models/ObjectPoolManager.hpp"
#include "assets/AssetManager.hpp"
#include "assets/bundle/AssetBundleManager.hpp"
#include "assets/download/DownloadHooks.hpp"
#include "assets/download/DownloadManager.hpp"
#include "audio/AudioManager.hpp"
#include "base/Log.hpp"
#include "battle/BattleHooks.hpp"
#include "bond/BondResultManager.hpp"
#include "book/BookHooks.hpp"
#include "camp/CampManager.hpp"
#include "core/actor/ActorManager.hpp"
#include "core/CoreHooks.hpp"
#include "core/define/EnvSettingConstant.hpp"
#include "core/define/ResolutionDefine.hpp"
#include "core/Message.hpp"
#include "core/SceneDefine.hpp"
#include "core/SmartReporter.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "dialogs/DialogHooks.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/ErrorHandler.hpp"
#include "dialogs/NowLoading.hpp"
#include "drama/DramaHooks.hpp"
#include "drama/player/DramaManager.hpp"
#include "drama/talk/UnlockDramaDialogContent.hpp"
#include "draws/GachaManager.hpp"
#include "dungeon/DungeonHooks.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/draw/Pictures.hpp"
#include "engine/Platform.hpp"
#include "friends/FriendHooks.hpp"
#include "friends/profile/ProfileHooks.hpp"
#include "growth/GrowthHooks.hpp"
#include "home/HomeHooks.hpp"
#include "hub/drama/DramaSettings.hpp"
#include "hub/HubHooks.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "kit/tutorial/TutorialHooks.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "map/MapHooks.hpp"
#include "missions/MissionHooks.hpp"
#include "net/api/ApiHooks.hpp"
#include "net/api/WebApi.hpp"
#include "net/Http2Manager.hpp"
#include "net/NetworkManager.hpp"
#include "net/ServerAddress.hpp"
#include "party/PartyHooks.hpp"
#include "platform/notice/AppNotification.hpp"
#include "platform/notice/CommonNotification.hpp"
#include "platform/notice/NotificationManager.hpp"
#include "platform/WebViewManager.hpp"
#include "rankings/RankingHooks.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/web.hpp"
#include "season/SeasonChallengeBossInfoDialogContent.hpp"
#include "season/SeasonChallengeResultRanking.hpp"
#include "shop/exchange/ShopSequence.hpp"
#include "shop/ShopManager.hpp"
#include "sns/SnsContents.hpp"
#include "storage/ConfigDefine.hpp"
#include "storage/GameSetting.hpp"
#include "storage/StorageHooks.hpp"
#include "storage/StreamingAssetsMaster.hpp"
#include "title/account/AccountMenuDialogContent.hpp"
#include "title/StoreReviewDialogContent.hpp"
#include "title/TitleHooks.hpp"
#include "title/TitleSequence.hpp"
#include "tour/StoryTourAssetSettingLoader.hpp"
#include "ui/QelButton.hpp"
#include "ui/quality/QualityDefine.hpp"
#include "ui/quality/ShaderWarmUpSetting.hpp"
#include "ui/UiHooks.hpp"
#include "wall/WallHooks.hpp"

namespace App
{

HOVRA_COMPONENT(AppBoot)

namespace
{

// Loads a template, makes an object from it, lets its ShaderWarmUpSetting run and removes it
// again. The answer is false only when the template couldn't be had; a template without that
// component still gives true. The path is taken by value, as the routine goes on after the
// caller's string may be gone.
Reply<bool> WarmUpShaders(std::string path)
{
    const auto asset = AssetManager::Instance()->Load<Template>(std::move(path));
    co_yield asset;
    const auto setting = asset->IsError() ? nullptr : asset->Result();
    if (setting)
    {
        const Handle<SceneObject> object = Instantiate(setting);
        if (const auto list = object->Get<ShaderWarmUpSetting>())
            co_yield list->WarmUp();
        // Asked again after the wait, during which the object may have been destroyed.
        if (object)
            object->Destroy();
    }
    // Comes after the object made from the template is gone, and is reached after a failed load as
    // well.
    asset->Unload();
    co_return bool(setting);
}

// A story that explains something, over the screen that is there.
Routine PlayDrama(int64_t dramaSceneId, Callback<void()> onPlayStart, Callback<void()> onPlayEnd)
{
    const auto setting = Hub<DramaSettings>()->CreateDramaSetting(0, {}, dramaSceneId);
    // Without a setting neither callback is run.
    if (!setting)
        co_return;
    // The drama hides the screen when it starts and shows it when it ends, so false means
    // onPlayStart and true means onPlayEnd. The callbacks are copied into the lambda.
    co_yield DramaManager::Instance()->PlayToEnd(
        setting, {.ShowScreen = {Always, [=](bool isShown) { isShown ? onPlayEnd() : onPlayStart(); }}});
    // The caller goes on only when the loading display has gone too.
    co_yield NowLoading::Instance()->HideAndWaitFinish();
}

} // namespace

void AppBoot::WhenCreated()
{
    // First of all, since the steps below may already call a hook, as GameSetting::ApplyVolume()
    // does.
    JoinFolders();
    // Before the built-in tables: it sets TextLanguage, which picks the folder they are read from.
    GameSetting::Load();
    // A missing table is logged and the start goes on with the others.
    if (!StreamingAssetsMaster::Load()) // texts, before any server was asked
        Log::Error("boot", "a built-in table is missing");
    NetworkManager::LoadIds();
    SmartReporter::SetData("GitDate", std::string(AppFacts::Revision()));
    SmartReporter::SetData("GitBranch", std::string(AppFacts::Branch()));

    ActorManager::Instance()->Initialize();
    ObjectPoolManager::Instance()->Initialize();
    KeepFirstScene();

    RememberVersion();
    ResolutionDefine::SetFullScreen();
    // A refused address is logged as well, and doesn't end the start.
    if (!NetworkManager::SetServerUri(EnvSettingConstant::GameServerUrl()))
        Log::Error("boot", "the game server's address is neither https nor on this machine");
    // An address that can't be parsed leaves WebRoot as it was.
    if (const auto web = ServerAddress::Parse(EnvSettingConstant::WebServerUrl()))
        WebViewManager::WebRoot = web->Uri;
    Http2Manager::Instance()->Initialize({});
    AudioManager::Initialize();
    ErrorHandler::AddComponent(GetSceneObject());
    DownloadManager::CdnRoot = EnvSettingConstant::ContentServerUrl();
    DownloadManager::AddComponent(GetSceneObject());
    // Needs the volumes from Load(), the hook from JoinFolders() and an initialized AudioManager,
    // so it can't move above any of them.
    GameSetting::ApplyVolume();
    QelButton::LongPressTime = 0.4f;
}

// What lower folders ask of higher ones.
void AppBoot::JoinFolders()
{
    JoinAlbum();
    JoinMissions();
    JoinBattle();
    JoinDungeon();
    JoinBook();
    JoinBond();
    JoinCamp();
    JoinFriends();
    JoinGrowth();
    JoinRankings();
    JoinProfiles();
    JoinWall();
    SeasonChallengeResultRanking::Join();
    GachaManager::Join();
    ShopManager::Join();
    ShopSequence::Join();
    // A function whose parameters fit the hook is put in directly; the lambdas below are for those
    // that need fixed arguments or a lookup at the time of the call.
    HomeHooks::ShowAccount = &AccountMenuDialogContent::Show;
    MapHooks::ShowStoreReview = &StoreReviewDialogContent::Show;
    PartyHooks::ShowWhale = &SeasonChallengeBossInfoDialogContent::Show;
    HubHooks::CreateSnsQuestData = &SnsContents::CreateQuestData;
    HubHooks::ScheduleNotifications = &CommonNotification::Schedule;
    HubHooks::CancelNotifications = &AppNotification::CancelAll;
    TitleHooks::InitNotificationChannel = &NotificationManager::InitDefaultChannel;
    ApiHooks::OpenDialog = {Always, [](std::string title, std::string message)
        {
            const auto setting = MakeRef<Dialog::Setting>(Dialog::DialogType::System);
            setting->Title = std::move(title);
            setting->Message = std::move(message);
            return DialogManager::OpenModal(setting);
        }};
    // The title text is fetched when the hook is called. Now would be too early, as no table has
    // been loaded, and the language may change later.
    ApiHooks::ReturnToTitle = {Always, [](std::string message)
        { TitleSequence::ReturnToTitle(false, Message::Get(MstMessageTypeEnum::TitleError), std::move(message)); }};
    ApiHooks::OpenStorePage = {Always, [] { OpenAddress(WebViewManager::GetUri(MstWebTypeEnum::StoreApp)); }};
    // The tutorial hooks that follow hold on to this pointer, so the manager has to outlive them.
    TutorialManager* tutorials = TutorialManager::Instance();
    DramaHooks::UpdateNameEntry = {tutorials, &TutorialManager::UpdateNameEntry};
    // Wraps the plain quest id in the condition that GetNeedTutorial() takes, so that the hub
    // needn't know that type.
    HubHooks::GetNeedTutorial = {tutorials, [tutorials](MstTutorialSceneTypeEnum sceneType, int64_t questId)
        { return tutorials->GetNeedTutorial(sceneType, {.PlayQuestId = questId}); }};
    HubHooks::IsEnableAbilityPanelEditBySpecifyStyle = {
        tutorials, &TutorialManager::IsEnableAbilityPanelEditBySpecifyStyle};
    TutorialHooks::PlayDrama = &PlayDrama;
    HubHooks::OpenErrorModal = &DialogManager::OpenErrorModal;
    HubHooks::OpenNotice = {
        Always, [](std::string message) { return DialogManager::OpenNotice({}, std::move(message)); }};
    HubHooks::OpenUnlockDramaDialog = &UnlockDramaDialogContent::Open;
    // Reads the variable at each call; storing its value here would freeze it.
    HubHooks::IsBusyReturnTitle = {Always, [] { return TitleSequence::IsBusyReturnTitle; }};
    DialogHooks::ReturnToTitle = {Always, [] { TitleSequence::ReturnToTitle(false); }};
    DialogHooks::CheckStorageFree = {Always, [] { return DownloadManager::CheckStorageFree({}); }};
    // Instance() is asked at the call, since WhenCreated() adds the DownloadManager component only
    // after the hooks are joined.
    DialogHooks::CancelDownloads = {Always, [] { DownloadManager::Instance()->CancelDownloadBundle(); }};
    DialogHooks::SaveDownloadLog = {Always, &DownloadManager::SaveLog};
    // Passes true, where DialogHooks::ReturnToTitle passes false.
    DownloadHooks::ReturnToTitleAndLogin = {Always, [] { TitleSequence::ReturnToTitle(true); }};
    CoreHooks::OpenReturnToTitleDialog = {Always, [](std::string message)
        {
            const auto setting = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
            setting->EnableHeader = false;
            setting->Message = std::move(message);
            // The button isn't looked at: whichever is clicked leads back to the title.
            setting->OnClick = {Always, [](Dialog::ButtonType) { TitleSequence::ReturnToTitle(true); }};
            DialogManager::OpenModeless(setting);
        }};
    // One loader is made here and shared by all calls; the hook keeps it alive.
    HubHooks::LoadStoryTourAssetFolderPath = {Always,
        [loader = std::make_shared<StoryTourAssetSettingLoader>()](int64_t storyTourId, const auto& callback)
        { loader->Load(storyTourId, callback); }};
    HubHooks::ClearLatestSumCheckTime = {Always, &DownloadManager::ClearLatestSumCheckTime};
    // The work is done within the call itself. The empty routine only gives the caller something
    // to wait for.
    CoreHooks::UnloadUnusedAssets = {Always, []
        {
            Pictures::Forget();
            return Routine();
        }};
    HubHooks::GetAssetBundleVersion = {Always,
        [] { return std::string(FieldOf(AssetBundleManager::Instance()->CheckSum(), &AssetBundleCheckSum::Hash)); }};
    HubHooks::WarmUpShaders = {Always, &WarmUpShaders};
    HubHooks::IsLoadingAssets = {Always, [] { return AssetManager::Instance()->IsLoading(); }};
    DialogHooks::RequestUnloadUnusedAssets = {Always, [] { AssetUpkeep::RequestUnloadUnusedAssets(false); }};
    // Wider than HubHooks::IsLoadingAssets: a request to the server counts as busy too.
    UiHooks::IsBusy = {Always, [] { return WebApi::IsBusy() || AssetManager::Instance()->IsLoading(); }};
    UiHooks::PlaySystemSe = {Always, [](SeMap::SystemType type) { AudioManager::PlaySe(type); }};
    UiHooks::DeleteShaderCache = {Always, [] { AssetUpkeep::DeleteShaderCache(); }};
    StorageHooks::ApplyGraphicSpec = &QualityDefine::SetQualityLevel;
    // Four floats in a row, so a swapped pair would still compile: the order has to be that of
    // GameSetting::ApplyVolume(). A muted channel arrives as 0.
    StorageHooks::ApplyVolume = {Always, [](float bgm, float amb, float se, float voice)
        {
            AudioManager::SetVolumeBgm(bgm);
            AudioManager::SetVolumeAmb(amb);
            AudioManager::SetVolumeSe(se);
            AudioManager::SetVolumeVoice(voice);
        }};
}

void AppBoot::KeepFirstScene()
{
    const Scene* scene = Scene::Active();
    // Does nothing when the app was started from another scene.
    if (scene->Name() == SceneDefine::GetName(SceneDefine::StaticScene::Init))
        for (SceneObject* root : std::vector(scene->Roots()))
            Scene::KeepForever(root);
}

// Set() ignores a value that is already stored, so a second start with the same version and build
// writes no file unless another change is waiting.
void AppBoot::RememberVersion()
{
    Config::Prefs().Set(ConfigDefine::AppVersion, Text(std::string(AppFacts::Version())));
    Config::Prefs().Set(ConfigDefine::BuildNumber, Text(std::string(EnvSettingConstant::BuildNumber)));
    Config::Prefs().Save();
}

} // namespace App
