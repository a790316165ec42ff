/*
 * Runs a rescue floor from state to state: the introduction, play, the questions on turning back
 * and calling for help, and the end. The Update routines do a state's work and hand on through
 * _stateMachine.Next; UpdatePlay is the middle, to which a declined retreat and a revival return.
 * What the player answers travels on in _dungeonInfo.ResultInfo and _requestRescue, which
 * UpdateResult reads when it reports the run. The introduction has two ways in, UpdatePlayStart
 * and EndEvent, and a flag keeps it to one showing.
 */
#include "rescue/run/DungeonSystemRescue.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/SequenceManager.hpp"
#include "data/queries/event/MstRescueRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dungeon/core/DungeonCore.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "hub/event/RescueEvents.hpp"
#include "kit/rescue/RescueSimpleMessage.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/rescue.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DungeonSystemRescue)

// ---- the crew arrives

void DungeonSystemRescue::SetupDungeonStart()
{
    DungeonSystem::SetupDungeonStart();
    SwapClientPartyData(); // somebody may have fallen on the floor above
}

void DungeonSystemRescue::SpawnOthers() { SetupRescue(); }

Routine DungeonSystemRescue::UpdatePlayStart()
{
    // A map event that starts takes over from here, so neither the introduction nor the change to
    // Play happens; EndEvent shows the introduction instead.
    if (StartMapEvent())
        co_return;
    co_yield PlayStartRescueeInfo();
    _stateMachine.Next(State::Play);
}

Routine DungeonSystemRescue::PlayStartRescueeInfo()
{
    // The flag is raised by the very call that reads it, so a second caller returns at once, even
    // while the first is still waiting below.
    if (std::exchange(_isDisplayStartRescueeInfo, true))
        co_return;
    const auto core = DungeonCore::Instance();
    // The list and the map are filled while the loading screen still covers them.
    core->SetupRescueeList();
    core->UpdateMiniMap(_dungeonInfo.SystemMode);
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    co_yield core->DisplayRescueeInfo();
    co_yield PlayMessage(core->GetRescueStartEffPrefab(), SeMap::BundleCue::Se_Rescue_Start, false);
}

Routine DungeonSystemRescue::PlayMessage(Ref<const Template> message, SeMap::BundleCue sound, bool waitsForOut)
{
    // Without a prefab there are neither words nor a sound, and the caller goes straight on.
    if (!message)
        co_return;
    const Handle<RescueSimpleMessage> words = Instantiate<RescueSimpleMessage>(message, _basicRoot->CutInRoot);
    AudioManager::PlaySe(sound);
    co_yield words->PlayIn();
    // Without this wait the words are destroyed as soon as they have come in, with no way out
    // played.
    if (waitsForOut)
        co_yield words->PlayOut();
    words->GetSceneObject()->Destroy();
}

// ---- play

bool DungeonSystemRescue::IsLastRoomEmpty() const
{
    const auto events = Hub<RescueEvents>();
    const auto challenge = events->GetRescueChallengeInfo();
    const auto& saved = events->RescuedUserIds();
    // SetupRescue pairs users with rooms in order and the greatest foe's room comes last, so the
    // last user stands for that room. With no challenge or no users there is nobody to wait for,
    // and the way out counts as open.
    return !challenge || challenge->RescueRequestUsers.empty()
        || std::ranges::find(saved, challenge->RescueRequestUsers.back()->UserId) != saved.end();
}

Routine DungeonSystemRescue::UpdatePlay()
{
    const auto core = DungeonCore::Instance();
    // The core isn't even asked for an exit until the last room is empty; until then only a forced
    // exit ends the floor here.
    const auto exit = IsLastRoomEmpty() ? core->IsNeedDungeonExit() : std::nullopt;
    const bool isLastFloor =
        IsLastFloor(Master().Get<MstRescueLayerFloorRecord>(), _dungeonInfo.RescueLayer, _dungeonInfo.RescueFloor);
    // An exit on the last floor ends the run at once. On an earlier floor it waits if a success
    // scene is still to be played: that is shown further down, and the exit follows it.
    if (core->IsNeedForceExit() || (exit && (isLastFloor || !core->IsPlayableRescueSuccess())))
    {
        TakeResult();
        _stateMachine.Next(State::Result);
        co_return;
    }
    PlayPlace();
    NowLoading::Instance()->Hide();
    if (_dungeonInfo.IsNeedResult()) // everybody has fallen
    {
        // The field and its controls go and a plain background comes up, before which the question
        // about calling for help is asked.
        SetDisplay(DisplayFlag::Map, false);
        SetDisplay(DisplayFlag::UI, false);
        UIUtil::SetDisplay(_basicRoot->ScreenBg, true);
        _stateMachine.Next(State::AskRescueRequest);
        co_return;
    }
    if (core->IsPlayableRescueSuccess())
    {
        // The scene is told whether the crew leaves afterwards or plays on.
        co_yield PlayRescueSuccess(exit.has_value());
        if (exit)
        {
            co_yield NowLoading::Instance()->ShowAndWaitFinish();
            // The exit was read before the scene, and the same value decides the result after it.
            SetResultInfoByDungeonExit(*exit);
            _stateMachine.Next(State::Result);
            co_return;
        }
        core->PlayerActor->RestartStableIdleTimerWithoutFirst();
    }
    UIUtil::SetDisplay(_basicRoot->EnemyRoot, true);
    co_yield PlayOn();
}

Routine DungeonSystemRescue::PlayRescueSuccess(bool exit)
{
    const auto core = DungeonCore::Instance();
    // The words come and go completely before the core's own scene begins.
    co_yield PlayMessage(core->GetRescueSuccessEffPrefab(), SeMap::BundleCue::Se_Rescue_Success_01, true);
    co_yield core->PlayRescueSuccess(exit);
}

Routine DungeonSystemRescue::EndEvent()
{
    // A run that is about to get its result leaves the rescued as they are. The call after this
    // does nothing if the introduction has been shown.
    if (!_dungeonInfo.IsNeedResult())
        DungeonCore::Instance()->UpdateRescuedInfo(
            _dungeonInfo.EventId, _dungeonInfo.RescueLayer, _dungeonInfo.RescueFloor);
    co_yield PlayStartRescueeInfo();
}

// ---- the crew turns back, or can't go on

Routine DungeonSystemRescue::UpdateHomeReturn()
{
    // Yes doesn't end the run yet: it leads to a second question, which can still go back to Play.
    _stateMachine.Next(co_await OpenRetreatDialog() ? State::AskRescueRetire : State::Play);
}

// Both questions are built here alike; how they may be cancelled differs, so each caller sets that
// itself.
Ref<Dialog::Setting> DungeonSystemRescue::MakeQuestion(
    MstMessageTypeEnum title, MstMessageTypeEnum message, MstMessageTypeEnum yes, MstMessageTypeEnum no) const
{
    const auto layer = Master().Get<MstRescueLayerRecord>().Get(_dungeonInfo.RescueLayer);
    const auto setting = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    setting->Title =
        Message::Get(title, {std::string(FieldOf(layer, &MstRescueLayerRecord::LayerName)), _dungeonInfo.RescueFloor});
    setting->Message = Message::Get(message);
    setting->SetYesNo(yes, no);
    return setting;
}

Routine DungeonSystemRescue::UpdateAskRescueRetire()
{
    using enum MstMessageTypeEnum;
    const auto setting = MakeQuestion(TitleRescueRetireConfirm, MsgRescueRetireConfirm, ReallyRetire, Cancel);
    setting->CancelOperationType = Dialog::CancelOperationType::IgnoreOutside;
    const bool isOver = co_await DialogManager::Ask(setting) == Dialog::ButtonType::Yes;
    // The result is touched only on a yes, so whoever declines plays on with an unchanged run.
    if (isOver)
        _dungeonInfo.ResultInfo.SetResultHomeReturn();
    _stateMachine.Next(isOver ? State::AskRescueRequest : State::Play);
}

Routine DungeonSystemRescue::UpdateAskRescueRequest()
{
    using enum MstMessageTypeEnum;
    const auto setting = MakeQuestion(RescueFloorNameDetail, MsgAskRequest, RescueRequest, DontRequest);
    setting->CancelOperationType = Dialog::CancelOperationType::IgnoreAll;
    // Both answers lead to the result. The flag decides there whether the call for help is sent or
    // reset, and whether a defeat shows its game over screen.
    _requestRescue = co_await DialogManager::Ask(setting) == Dialog::ButtonType::Yes;
    _stateMachine.Next(State::Result);
}

Routine DungeonSystemRescue::UpdateRevival()
{
    // The party is brought up to date and swapped first, so that the figures are rebuilt from who
    // stands now. The sub mode that Revive set is taken back last.
    UpdatePartyData();
    SwapClientPartyData();
    co_yield UpdateActorModel();
    _stateMachine.Next(State::Play);
    DungeonCore::Instance()->ResetUISubMode();
}

Routine DungeonSystemRescue::UpdateLastProcess()
{
    // This is the rescue scene unless the player chose another on the game over screen.
    SequenceManager::Instance()->Load(_returnSceneName);
    return DungeonSystem::UpdateLastProcess();
}

} // namespace App
