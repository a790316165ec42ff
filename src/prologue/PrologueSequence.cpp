#include "prologue/PrologueSequence.hpp"

#include "assets/bundle/AssetBundleManager.hpp"
#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/SceneLoader.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "data/rules/player/MstPrologueStepParamRecordExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "home/HomeHooks.hpp"
#include "hub/prologue/ProloguePlayer.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "hub/session/ScreenSleep.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "net/api/ResCode.hpp"
#include "platform/services/AppAttribution.hpp"
#include "prologue/PrologueDownloads.hpp"
#include "prologue/PrologueHomeSequence.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/ConfigDefine.hpp"
#include "storage/GameSetting.hpp"
#include "title/TitleSequence.hpp"

namespace App
{

HOVRA_COMPONENT(PrologueSequence)

using Step = MstPrologueStepEnum;

void PrologueSequence::Bind(SceneFields& fields) { fields.Bind(NAMED(_root, _partyEditTemplate)); }

void PrologueSequence::WhenCreated()
{
    HomeHooks::StartPrologueHome = &PrologueHomeSequence::Attach;
    _stateMachine.Register(State::Init, {this, &PrologueSequence::UpdateInit});
    _stateMachine.Register(State::BranchStep, {this, &PrologueSequence::UpdateBranchStep});
    _stateMachine.Register(State::Opening, {this, &PrologueSequence::UpdateOpening});
    _stateMachine.Register(State::Quest, {this, &PrologueSequence::UpdateQuest});
    _stateMachine.Register(State::Gacha, {this, &PrologueSequence::UpdateGacha});
    _stateMachine.Register(State::PartyEdit, {this, &PrologueSequence::UpdatePartyEdit});
    _stateMachine.Register(State::Error, {this, &PrologueSequence::UpdateError});
    _stateMachine.Register(State::Relogin, {this, &PrologueSequence::UpdateRelogin});
}

PrologueSequence::State PrologueSequence::GetState(Step step)
{
    switch (step)
    {
    case Step::Opening: return State::Opening;
    case Step::Quest01:
    case Step::Quest02:
    case Step::Quest03:
    case Step::Quest04:
    case Step::Quest05:
    case Step::Quest06: return State::Quest;
    case Step::Gacha01: return State::Gacha;
    case Step::PartyEdit01: return State::PartyEdit;
    case Step::Finish: return State::Relogin;
    default: return State::Error;
    }
}

Ref<const MstPrologueStepParamRecord> PrologueSequence::GetStepRecord()
{
    return GetRecord(Master().Get<MstPrologueStepParamRecord>(), TutorialManager::Instance()->GetPrologueStep());
}

Ref<const MstPrologueSettingRecord> PrologueSequence::GetSettingRecord()
{
    const auto rows = Master().Get<MstPrologueSettingRecord>().FindAll(
        [](const MstPrologueSettingRecord& row) { return row.Id > 0; });
    return rows.empty() ? nullptr : rows.front();
}

// ---- the way out

Routine PrologueSequence::ReturnToTitle()
{
    TitleSequence::ReturnToTitle(false);
    for (;;)
        co_yield Frame();
}

Routine PrologueSequence::Fail(int32_t resCode)
{
    co_yield DialogManager::TellFailure(resCode, true);
    co_yield ReturnToTitle();
}

Routine PrologueSequence::UpdateError() { return Fail(NoAnswer); } // a step that this version doesn't know

Routine PrologueSequence::UpdateRelogin()
{
    AppTimeUtil::EnableCheckRelogin = true;
    AppAttribution::CompleteTutorial();
    TitleSequence::ReturnToTitle(true); // for the player's real data
    co_return;
}

// ---- from step to step

Routine PrologueSequence::UpdateInit()
{
    AppTimeUtil::EnableCheckRelogin = false;
    Hub<ScreenSleep>()->SetUpdateScreenSleep(false);
    co_yield AssetBundleManager::Instance()->DownloadBundleList(); // the player may have changed the language
    if (ConfigDefine::IsPrologueSkipEnable())
        if (const int32_t code = co_await Skip(); !IsSuccess(code))
            co_yield Fail(code);

    if (const auto map = GetTutorialMap(Master()))
        AppPrefs::SetLongList("NewOpenMapList", {map->Id});
    AudioManager::StopAll(1);
    Hub<ProloguePlayer>()->InitUserData(TutorialManager::Instance()->GetPrologueStep());
    _stateMachine.Next(State::BranchStep);
}

Reply<int32_t> PrologueSequence::Skip()
{
    if (!co_await DialogManager::OpenQuestion(Message::Get(MstMessageTypeEnum::TitleSkipConfirm),
            Message::Get(MstMessageTypeEnum::MsgPrologueSkipAsk), Dialog::CancelOperationType::IgnoreOutside))
        co_return int32_t(SystemResCode::Success);
    const auto tutorials = TutorialManager::Instance();
    const int32_t code = co_await tutorials->SavePrologueStepDirect(tutorials->CreateProtocolUpdateRequest(
        Step::Finish, MstPrologueActionLogEnum::Finish, {}, GameSetting::GraphicSpec));
    if (IsSuccess(code))
    {
        AppPrefs::SetDeviceSpecSettingRequest(false, 0);
        tutorials->SetPlayedTutorial(MstTutorialTypeEnum::HomeGoStory);
    }
    co_return code;
}

Routine PrologueSequence::UpdateBranchStep()
{
    const auto tutorials = TutorialManager::Instance();
    Hub<ScreenSleep>()->SetUpdateScreenSleep(false);
    UIUtil::SetDisplay(_root, true);
    tutorials->GetPrologueAnalysisInfo().Clear();
    tutorials->IsCallSaveNameEntry = false;
    const Step step = tutorials->GetPrologueStep();
    Hub<ProloguePlayer>()->InitUserData(step);
    if (step != Step::Opening && step != Step::Finish)
    {
        if (!co_await PrologueDownloads::Check(GetStepRecord()))
            co_yield ReturnToTitle();
        co_yield PrologueDownloads::FetchAll();
    }
    co_yield CleanScreen();
    _stateMachine.Next(GetState(step));
}

Routine PrologueSequence::CleanScreen()
{
    TutorialManager::Instance()->ClearBlock();
    return TutorialManager::Instance()->HideMessage();
}

Routine PrologueSequence::SaveStep()
{
    const auto tutorials = TutorialManager::Instance();
    const auto step = GetStepRecord();
    if (step && step->NameEntryFlag > 0 && !tutorials->IsCallSaveNameEntry)
        co_yield tutorials->UpdateNameEntry({}); // the story that asks for it was left out
    if (const int32_t code = co_await tutorials->SavePrologueStepNext(); !IsSuccess(code))
        co_yield Fail(code);
    if (!tutorials->IsPrologueFinish())
        co_return;
    AppPrefs::SetDeviceSpecSettingRequest(false, 0);
    ConfigDefine::SetPrologueSkipEnable(true);
    co_yield DialogManager::OpenNotice(
        Message::Get(MstMessageTypeEnum::Information), Message::Get(MstMessageTypeEnum::MsgPrologueSkipInformation));
}

// ---- the film

Routine PrologueSequence::UpdateOpening()
{
    const auto loading = NowLoading::Instance();
    const auto step = GetStepRecord();
    const int64_t movieId = FieldOf(step, &MstPrologueStepParamRecord::MovieId);
    co_yield loading->ShowAndWaitFinish();
    if (!co_await PrologueDownloads::Check(step))
        co_yield ReturnToTitle();
    co_yield PrologueDownloads::FetchMovie(movieId);

    loading->PlayMovie({.MovieId = movieId, .EnableAutoStop = false, .EnableSkipButton = true});
    while (loading->GetMoviePlayingSec() <= 0 && !loading->IsFinishMovie())
        co_yield Frame();
    co_yield PrologueDownloads::FetchAll();
    loading->ChangeInfoType(NowLoading::InfoType::Hide);
    while (!loading->IsFinishMovie())
        co_yield Frame();
    loading->StopMovie();
    co_yield SaveStep();
    _stateMachine.Next(State::BranchStep);
}

// ---- at home

Routine PrologueSequence::UpdateGacha()
{
    if (const auto step = GetStepRecord())
        for (const int64_t styleId : {step->Target1StyleId, step->Target2StyleId})
            Hub<ProloguePlayer>()->CreatePrologueStyle(styleId);
    co_yield PlayAtHome(nullptr);
    co_yield SaveStep();
    UIUtil::SetDisplay(_root, true);
    SceneLoader::SetActiveScene(SceneDefine::StaticScene::Prologue);
    co_yield SequenceManager::Instance()->UnloadAsync(SceneDefine::GetName(SceneDefine::StaticScene::Home));
    co_yield AssetUpkeep::RequestAndWaitUnloadUnusedAssets(true);
    _stateMachine.Next(State::BranchStep);
}

Routine PrologueSequence::UpdatePartyEdit()
{
    if (const auto step = GetStepRecord())
    {
        Hub<ProloguePlayer>()->CreateFixedPartyDummyUserData(step->FixedPartyId);
        for (const int64_t styleId : {step->Target1StyleId, step->Target2StyleId})
            Hub<ProloguePlayer>()->CreatePrologueStyle(styleId);
    }
    co_yield PlayAtHome(_partyEditTemplate);
    co_yield SaveStep();
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    _stateMachine.Next(State::BranchStep);
}

Routine PrologueSequence::PlayAtHome(Ref<const Template> partyEditTemplate)
{
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    co_yield SequenceManager::Instance()->LoadAdditiveAsync(SceneDefine::GetName(SceneDefine::StaticScene::Home));
    SceneLoader::SetActiveScene(SceneDefine::StaticScene::Home);
    while (!PrologueHomeSequence::Instance())
        co_yield Frame();
    UIUtil::SetDisplay(_root, false);
    PrologueHomeSequence::Instance()->StartPrologue(TutorialManager::Instance()->GetPrologueStep(), partyEditTemplate);
    co_yield PrologueHomeSequence::Instance()->WaitFinish();
}

} // namespace App
