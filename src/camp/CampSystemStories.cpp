/*
 * Takes a chosen position through the question and the talk. The camera moves to it, the window
 * comes in and UpdateDramaAskWait waits for an answer; yes leads to the talk or to cooking, no
 * leads back to Play. SetTarget fixes what is asked about, and the later states read the three
 * target fields, so it must run before State::DramaAsk_CameraMove. The click handlers work only in
 * State::DramaAsk_Wait and before an answer is given. A talk that can't be set up or brings no
 * result ends in ReturnUntold.
 */
#include "audio/AudioManager.hpp"
#include "camp/CampSystem.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "dialogs/NowLoading.hpp"
#include "drama/player/DramaManager.hpp"
#include "hub/drama/DramaSettings.hpp"
#include "records/master/drama.hpp"

namespace App
{

// Position, scene and dish are replaced together, so nothing of an earlier target remains. Where a
// position has several scenes, the first is the target.
void CampSystem::SetTarget(Position position)
{
    const auto offer = _workData.Offers.GetOffer(position);
    _workData.TargetFieldPos = position;
    _workData.TargetDramaSceneId = offer.DramaSceneId;
    _workData.TargetCookingId = offer.CookingId;
}

DramaRewardType CampSystem::GetDramaReward(Position position) const
{
    if (position == Position::Mythos)
        return DramaRewardType::BondSmall;
    // An ability comes before the scene type: a Sub scene that also unlocks one is shown as
    // Ability, not BondSmall.
    const int64_t sceneId = _workData.Offers.GetOffer(position).DramaSceneId;
    if (IsUnlockAbilityDrama(GetStyleId(position), sceneId))
        return DramaRewardType::Ability;
    const auto scene = Master().Get<MstDramaSceneRecord>().Get(sceneId);
    switch (FieldOf(scene, &MstDramaSceneRecord::SceneType))
    {
    case MstDramaSceneTypeEnum::Varnel: return DramaRewardType::Episode;
    case MstDramaSceneTypeEnum::KeyChara: return DramaRewardType::BondBig;
    case MstDramaSceneTypeEnum::Sub: return DramaRewardType::BondSmall;
    default: return DramaRewardType::None;
    }
}

// ---- the question

Routine CampSystem::UpdateDramaAskCameraMove()
{
    // An open submenu cancels the question; UpdatePlay then shows the icons again and switches the
    // menu button back on.
    if (_resource.CampMenu->OpenSubMenu)
    {
        _stateMachine.Next(State::Play);
        co_return;
    }
    SelectIcon(_workData.TargetFieldPos);
    co_yield _campFieldSetting->WaitChangeCameraAndChangeDof(_workData.TargetFieldPos, _resource.GetBrainBlendSec());
    _stateMachine.Next(State::DramaAsk_WindowIn);
}

Routine CampSystem::UpdateDramaAskWindowIn()
{
    SelectIcon(Position::Invalid); // the window speaks for it
    // The content is read from the target fields at this moment, so after an arrow the window
    // speaks of the new position.
    co_yield _resource.CampMenu->MessageWindow().StartIn({.Difficulty = GetDifficulty(),
        .WorldLayerId = Camp().WorldLayerId,
        .CharaId = GetCharaId(_workData.TargetFieldPos),
        .DramaSceneId = _workData.TargetDramaSceneId,
        .CookingId = _workData.TargetCookingId,
        .FieldPos = _workData.TargetFieldPos,
        .RewardType = GetDramaReward(_workData.TargetFieldPos)});
    _stateMachine.Next(State::DramaAsk_Wait);
}

Routine CampSystem::UpdateDramaAskWait()
{
    CampMessageWindow& window = _resource.CampMenu->MessageWindow();
    // An answer left from an earlier wait would end this one at once. The loop itself ends on an
    // answer only; the arrow and info handlers change the state from outside.
    _workData.LastClickMenuMessageButton.reset();
    while (!_workData.LastClickMenuMessageButton)
        co_yield Frame{};
    co_yield window.StartOut();
    UIUtil::SetDisplay(&window, false);
    // The answer is emptied as it is read, and the optional surely holds a value because the loop
    // has ended.
    const bool isYes = *std::exchange(_workData.LastClickMenuMessageButton, std::nullopt);
    if (!isYes)
        ReturnToPlay();
    else if (_workData.TargetFieldPos == Position::Mythos)
        StartCooking();
    else
        _stateMachine.Next(State::DramaWait);
}

void CampSystem::OnClickMenuMessageButton(bool isYes)
{
    // The first answer stands; later presses are ignored while the window goes out.
    if (!_stateMachine.IsState(State::DramaAsk_Wait) || _workData.LastClickMenuMessageButton)
        return;
    AudioManager::PlaySe(isYes ? Pellor::SystemSe::Cue::Se_Fix : Pellor::SystemSe::Cue::Se_Cancel);
    _workData.LastClickMenuMessageButton = isYes;
}

void CampSystem::OnClickMenuMessageArrow(Position position, bool isRight)
{
    if (!_stateMachine.IsState(State::DramaAsk_Wait) || _workData.LastClickMenuMessageButton)
        return;
    AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_Slide_01);
    // With a single offer the neighbour is the position itself: the sound plays, but window and
    // state stay as they are.
    const Position next = _workData.Offers.GetNeighbour(position, isRight);
    if (next == position)
        return;
    SetTarget(next);
    // This handler can't wait, so the window goes out by itself while the state returns to the
    // camera move.
    _resource.CampMenu->MessageWindow().StartOutNoWait();
    _stateMachine.Next(State::DramaAsk_CameraMove);
}

void CampSystem::OnClickMenuMessageInfo(CampMessageWindow::NeedCharaDatas needCharaDatas)
{
    if (!_stateMachine.IsState(State::DramaAsk_Wait) || _workData.LastClickMenuMessageButton)
        return;
    // The question's window is left alone. Closing the info goes back to DramaAsk_Wait, where the
    // wait begins afresh with no answer.
    _resource.CampMenu->SetDisplayStoryInfoWindow({.CharaId = GetCharaId(_workData.TargetFieldPos),
        .NowOpenedDramaId = _workData.TargetDramaSceneId,
        .NeedCharaDatas = std::move(needCharaDatas),
        .OnCloseCallback = {this, [this]
            {
                _resource.CampMenu->CloseStoryInfoWindow();
                _stateMachine.Next(State::DramaAsk_Wait);
            }}});
    _stateMachine.Next(State::DramaConditionInfo);
}

// ---- the talk

Routine CampSystem::UpdateDramaWait()
{
    const auto setting = Hub<DramaSettings>()->CreateCampDramaSetting(
        Camp().WorldLayerId, GetCharaIds(), _workData.TargetDramaSceneId, Camp().QuestId);
    if (!setting)
    {
        co_yield ReturnUntold();
        co_return;
    }
    SelectIcon(Position::Invalid);
    // The player hides and shows the whole camp through ShowScreen. The result is kept in
    // _workData, because UpdateCampResult sends it from there.
    _workData.DramaResult = co_await DramaManager::Instance()->PlayToEnd(setting,
        {.ShowScreen = {this, [this](bool isShown) { SetDisplay(DisplayFlag::All, isShown); }},
            .CaptureCamera = _resource.MainCamera,
            .ReturnActiveSceneName = _sceneLoader.GetSceneName()});
    if (_workData.DramaResult)
    {
        PlayAmb(); // it may have rained in the talk
        _stateMachine.Next(State::CampResult);
    }
    else
        co_yield ReturnUntold();
}

// The common way back for a talk that didn't start, had no result or was refused when sent. The
// unread id is cleared before ReturnToPlay because UpdatePlay, ShowIcon and SetLastClickFieldPos
// all read it; left set, they would keep the camp to the hero alone.
Routine CampSystem::ReturnUntold()
{
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    PlayBgm();
    PlayAmb();
    _workData.UnreadVarnelDramaSceneId = 0; // else nobody could ever leave
    _resource.CampMenu->SetDisplayExit(true);
    ReturnToPlay();
}

} // namespace App
