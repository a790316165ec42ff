// From the login to the first screen of the game.
#include "assets/download/DownloadLoading.hpp"
#include "assets/download/DownloadManager.hpp"
#include "audio/AudioManager.hpp"
#include "core/define/EnvDefine.hpp"
#include "core/Message.hpp"
#include "core/SceneDefine.hpp"
#include "core/SequenceManager.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/dungeon/DungeonRewards.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/rules/settings/TextRecords.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "hub/quest/AbandonQuest.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "hub/session/AccountCommands.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "hub/session/MasterState.hpp"
#include "net/api/ResCode.hpp"
#include "quest/QuestManager.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"
#include "records/master/tutorial.hpp"
#include "records/user/progress.hpp"
#include "records/user/save.hpp"
#include "sns/SnsManager.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/ConfigDefine.hpp"
#include "storage/GameSetting.hpp"
#include "storage/MasterdataManager.hpp"
#include "title/TitleSequence.hpp"
#include "ui/quality/DeviceSpecChecker.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

namespace
{

MstDeviceCustomFlags GetDeviceFlags()
{
    const auto record = DeviceSpecChecker::GetGraphic().Record;
    return record ? record->Custom : MstDeviceCustomFlags::None;
}

Routine ShowLoading() // unless it is there
{
    if (!NowLoading::Instance()->IsShow())
        co_yield NowLoading::Instance()->ShowAndWaitFinish();
}

bool IsResumable(const DungeonExploringData* run, const PlayingQuestData& play)
{
    return run && !run->AppVersion.empty() && run->AppVersion == play.AppVersion && run->QuestId == play.QuestId
        && !IsAbort(Master().Get<MstDungeonAbortRecord>(), EnvDefine::ServerEnvironmentFlag, TimeUtil::ServerTime(),
            run->DungeonId, play.EntryDateTime);
}

Ref<QuestStartData> CreateQuestRestartData(const PlayingQuestData& play, const Ref<DungeonExploringData>& run)
{
    const MasterdataAccessor& master = Master();
    const auto [map, place] = GetMapMasterRecord(master.Get<MstQuestRecord>().Get(play.QuestId), master);
    const bool isOnStoryMap = map && place;
    return MakeRef<QuestStartData>(QuestStartData{.WorldLayerId = isOnStoryMap ? map->WorldLayerId : 0,
        .MapPlaceId = isOnStoryMap ? place->Id : 0,
        .QuestId = play.QuestId,
        .QuestElementSubId = play.ElementSubId,
        .InterruptedExploringData = run,
        .Restart = true,
        .ReturnSceneName = SceneDefine::GetName(
            isOnStoryMap ? SceneDefine::StaticScene::DungeonSelectMap : SceneDefine::StaticScene::WorldMap)});
}

} // namespace

Routine TitleSequence::UpdateWaitMasterData()
{
    const auto manager = MasterdataManager::Instance();
    while (manager->IsBusy())
        co_yield Frame{};
    if (!Hub<MasterState>()->IsMasterReceived)
        co_yield Fail(Message::Get(MstMessageTypeEnum::MsgLoadMasterDataError));
    else
    {
        ApplyDeviceSettings();
        co_yield AssetUpkeep::WarmUpShader(GetDeviceFlags());
        _stateMachine.Next(State::WaitGetUser);
    }
}

void TitleSequence::ApplyDeviceSettings()
{
    SnsManager::SetTwitterSetting();
    DeviceSpecChecker::SetupCustom(DeviceSpecChecker::GetGraphic().Record);
    AssetUpkeep::SaveDeleteShaderCacheSetting(GetDeviceFlags());
}

Routine TitleSequence::UpdateWaitGetUser()
{
    if (co_await ExecGetUserData())
        _stateMachine.Next(State::SnsConfirm);
    else
        RequestInit();
}

// A player whose account is linked to the microblog agrees anew whenever the rules for that have changed, or unlinks
// it.
Routine TitleSequence::UpdateSnsConfirm()
{
    const Text version = GetSns(Master().Get<MstVersionRecord>());
    const bool isLinked = !Hub()->User().Profile->TwitterAccount.empty();
    if (isLinked && !version.empty() && AppPrefs::GetSnsVersion() != version)
    {
        Ref<ProtocolTwitterCancelCooperationResponse> answer;
        if (!co_await SnsManager::ConfirmSns())
            answer = co_await Hub<AccountCommands>()->SendTwitterCancelCooperation();
        if (answer)
            co_yield DialogManager::TellFailure(answer);
    }
    _stateMachine.Next(State::DownloadAssetBundle);
}

// The prologue fetches what each of its steps needs by itself.
Routine TitleSequence::UpdateDownloadAssetBundle()
{
    if (!IsPrologueFinish(&Hub()->User())
        || co_await DownloadManager::Instance()->DownloadBundleLoginCheck(DownloadLoading::Screen())
            == DownloadManager::DownloadResult::Success)
        _stateMachine.Next(State::BranchTransit);
    else
        RequestInit();
}

// ---- the device's picture quality

Routine TitleSequence::UpdateBranchTransit()
{
    co_yield DownloadManager::CheckStorageFree({});
    const UserData& user = Hub()->User();
    if (!user.Profile || !user.Profile->OptionData)
    {
        co_yield Fail(Message::GetByResCode(NoAnswer));
        co_return;
    }
    const bool isFinished = IsPrologueFinish(&user);
    const auto recommended = DeviceSpecChecker::GetGraphic().Graphic;
    const auto current = user.Profile->OptionData->GraphicSpec;
    const int64_t adjustValue = GetLongParam(Master(), MstCommonSettingTypeEnum::DeviceSpecAdjust, 1, 0);
    const bool isDue = !AppPrefs::GetDeviceSpecCheckFlag()
        || AppPrefs::IsNeedDeviceSpecAdjust(int32_t(recommended), int32_t(current), adjustValue);
    const auto requested = AppPrefs::GetDeviceSpecSettingRequest();
    if (!isFinished || isDue)
    {
        const auto level = requested ? OptionData::Graphic(*requested) : recommended;
        UIUtil::SetDisplay(_uiRoot, false);
        if (!co_await SendGraphicSpec(level))
        {
            RequestInit();
            co_return;
        }
        AppPrefs::SetDeviceSpecCheckFlag(true);
        AppPrefs::SetDeviceSpecAdjusted(adjustValue);
        co_yield ShowGraphicSpecChange(level);
    }
    if (requested && isFinished)
        AppPrefs::SetDeviceSpecSettingRequest(false, 0);
    co_yield ShowLoading();
    TellReporter(); // the level of the pictures may be another one now
    UIUtil::SetDisplay(_uiRoot, true);
    if (isFinished)
        ConfigDefine::SetPrologueSkipEnable(true);
    _stateMachine.Next(isFinished ? State::TransitHome : State::TransitPrologue);
}

Reply<bool> TitleSequence::SendGraphicSpec(OptionData::Graphic level)
{
    const Ref<ProfileData> profile = Clone(Hub()->User().Profile);
    if (profile->OptionData->GraphicSpec != level)
        AssetUpkeep::DeleteShaderCache(MstCommonSettingTypeEnum::ShaderCacheClearByQualityChanged);
    profile->OptionData->GraphicSpec = level;
    const auto answer = co_await Hub<AccountCommands>()->SendSetProfileData(profile);
    if (!IsSuccess(answer))
        co_yield DialogManager::OpenErrorModal(Message::GetByResCode(CodeOf(answer)));
    co_return IsSuccess(answer);
}

Routine TitleSequence::ShowGraphicSpecChange(OptionData::Graphic level)
{
    constexpr float Seconds = 2; // to read it
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    SimpleInformation::Tell(
        Message::Get(MstMessageTypeEnum::MsgChangeDeviceSpec, {GameSetting::GetGraphicStr(level), Seconds}));
    co_yield Engine::Seconds{Seconds};
}

// ---- an interrupted quest

Reply<bool> TitleSequence::CheckQuestRestart()
{
    const auto hub = Hub<PlayingQuest>();
    const Ref<PlayingQuestData> play = hub->User().PlayingQuestData;
    if (!hub->CheckPlayingQuestDataValid().IsResumable)
    {
        co_yield AbandonQuest();
        co_return false;
    }
    AssetUpkeep::DeleteShaderCache(MstCommonSettingTypeEnum::ShaderCacheClearByQuestRestart);
    const MasterdataAccessor& master = Master();
    const auto quest = master.Get<MstQuestRecord>().Get(play->QuestId);
    const auto next = GetNextElement(quest, play->ElementSubId, master);
    const bool hasDungeon = std::ranges::any_of(GetQuestElements(quest, master), // perhaps behind a story
        [&play](const auto& element)
        {
            return element->ElementType == MstQuestElementTypeEnum::Dungeon
                && element->ElementSubId > play->ElementSubId;
        });
    Ref<DungeonSaveData> save;
    if (hasDungeon)
    {
        hub->SetExploringSaveFileName(play->ExploringFileName);
        save = hub->LoadDungeonData();
        if (save && !IsResumable(save->ExploringData, *play))
        {
            PlayingQuest::DeleteDungeonData();
            save = nullptr;
        }
    }
    const bool canGoOn = next && next->ElementType != MstQuestElementTypeEnum::Treasure && (!hasDungeon || save);
    if (!canGoOn
        || !co_await DialogManager::OpenQuestion(Message::Get(MstMessageTypeEnum::TitleQuestRestart),
            Message::Get(MstMessageTypeEnum::MsgQuestRestartAsk), Dialog::CancelOperationType::IgnoreOutside))
    {
        co_yield AbandonQuest();
        co_return false;
    }
    if (save)
    {
        hub->DungeonExploring = save->ExploringData;
        Hub<QuestTotals>()->QuestMissionCounter = save->QuestMissionCounter;
    }
    co_yield ShowLoading();
    co_yield QuestManager::Instance()->StartQuest(CreateQuestRestartData(*play, save ? save->ExploringData : nullptr));
    co_return true;
}

// ---- the next scene

Routine TitleSequence::UpdateTransitPrologue()
{
    SequenceManager::Instance()->Load(SceneDefine::GetName(SceneDefine::StaticScene::Prologue));
    co_return;
}

Routine TitleSequence::UpdateTransitHome()
{
    if (co_await CheckQuestRestart())
    {
        _stateMachine.Next(State::TransitQuest);
        co_return;
    }
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Login);
    co_yield ShowLoading();
    SequenceManager::Instance()->Load(SceneDefine::GetName(SceneDefine::StaticScene::Home));
}

} // namespace App
