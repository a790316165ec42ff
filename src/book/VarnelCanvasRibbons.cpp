// The towns where a ribbon can be used, using one, and a picture of all answers.
#include "audio/AudioManager.hpp"
#include "book/replay/RedoInductionDialogContent.hpp"
#include "book/VarnelCanvas.hpp"
#include "core/Message.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/settings/MstTutorialParamRecordExtensions.hpp"
#include "data/rules/map/LayerOrder.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/Question.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "dialogs/UseBookmarkCheckDialogContent.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "hub/map/Destinies.hpp"
#include "hub/session/TemporaryData.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/mission.hpp"
#include "records/master/tutorial.hpp"
#include "records/protocol/base.hpp"
#include "records/protocol/story.hpp"
#include "sns/SnsManager.hpp"

#include <algorithm>

namespace App
{

using CalcBookmark::CalcResult;

namespace
{

// The first town whose Night Ebb this ribbon could open in place of another one's depths.
bool CheckUsableBookmarkOtherAnother(const CalcResult& target)
{
    // All three must hold for the extra warning to be considered: the town's Another is cleared,
    // its Sin is still locked, and the ribbon can be used. Otherwise no layer is looked at.
    if (target.Another != CalcResult::MapStatusEnum::Clear || target.Sin != CalcResult::MapStatusEnum::Lock
        || target.UseBookmarkStatus != CalcResult::UseBookmarkStatusEnum::Usable)
        return false;
    const auto isShut = [&target](const MstWorldLayerRecord& layer)
    {
        // Leaves out side layers, tutorials and layers beyond the usable id: with UsableBookmarkId
        // 1003, layer 1003 is still checked and 1004 is not.
        if (!IsMainStory(&layer) || IsTutorial(&layer) || layer.Id > target.UsableBookmarkId)
            return false;
        // A layer without any state counts as shut, and the null test has to come before the state
        // is read.
        const auto state = Hub<Destinies>()->CalcBookmarkCheck(layer.Id);
        return !state || state->Another == CalcResult::MapStatusEnum::Lock;
    };
    // Only whether such a layer exists matters; which one it is gets dropped.
    return bool(Master().Get<MstWorldLayerRecord>().Find(isShut));
}

// Any answer but Yes counts as a no. The question is held by value, so it stays alive while the
// dialog waits.
Reply<bool> Ask(Ref<Dialog::Setting> question)
{
    co_return co_await DialogManager::Ask(question) == Dialog::ButtonType::Yes;
}

} // namespace

// ---- the way there

VarnelCanvas::BookmarkOpen VarnelCanvas::IsBookmarkOpen()
{
    const auto lock = Hub<FunctionLocks>()->IsFunctionLock(MstLockFunctionEnum::PlayVarnelBookmark);
    BookmarkOpen open{.IsOpen = !lock.IsLocked, .LockMessage = lock.Message};
    // One unmet start time is enough to hide the name, whatever other conditions are unmet. With
    // no unmet conditions the name is shown.
    open.IsNameHidden = std::ranges::any_of(lock.Unmet,
        [](const auto& condition) { return condition->CondType == MstLockConditionTypeEnum::TargetStartTime; });
    // Replaces the lock's own text, so that a tap doesn't reveal what the entry hides.
    if (open.IsNameHidden)
        open.LockMessage = Message::Get(MstMessageTypeEnum::QuestionMark);
    return open;
}

void VarnelCanvas::ShowBookmarkEntry()
{
    const auto [isOpen, isNameHidden, lockMessage] = IsBookmarkOpen();
    using Type = MstMessageTypeEnum;
    UIUtil::SetText(_redoTitleText, Text(Message::Get(isNameHidden ? Type::QuestionMark : Type::Bookmark)));
    UIUtil::SetText(_redoInfoText, Text(Message::Get(isNameHidden ? Type::QuestionMark : Type::BookmarkMenuInfo)));
    // A lock changes the sound and shows the mark but does not disable the button here, as
    // OnTapRedo answers a tap on a locked entry with the reason.
    UIUtil::SetButtonSeType(_buttonRedo, isOpen ? SeMap::SystemType::Tap : SeMap::SystemType::Lock);
    UIUtil::SetDisplay(_nullRedoLock, !isOpen);
}

void VarnelCanvas::OnTapRedo()
{
    // Reached from the top page and, through OnFinishScenarioList, from the story list; in other
    // states the tap is dropped.
    if (!_stateMachine.IsState(State::Idle) && !_stateMachine.IsState(State::ScenarioListLoop))
        return;
    if (const auto open = IsBookmarkOpen(); open.IsOpen)
        _stateMachine.Next(State::BookmarkList);
    else
        SimpleInformation::Tell(open.LockMessage);
}

Routine VarnelCanvas::UpdateBookmarkList()
{
    co_yield TurnTitle();
    SetRootDisplay();
    SetTitle(Message::Get(MstMessageTypeEnum::Bookmark));
    AnimateBook(VarnelBook::AnimationState::RedoList);
    if (!_redoList)
        _redoList = Instantiate<App::RedoList>(_redoListTemplate, _nullRedo);
    _redoList->Initialize({this, &VarnelCanvas::OnTapUseBookmark});
    // Tutorials come before the capture button and the loop state. Until they are done,
    // OnTapUseBookmark refuses a ribbon and sends the list back to its former state.
    co_yield ShowTutorial();
    SetCaptureButton(true);
    _stateMachine.Next(State::BookmarkListLoop);
}

Routine VarnelCanvas::ShowTutorial()
{
    const auto tutorials = TutorialManager::Instance();
    // Shows one picture tutorial after another, asking anew after each, and ends at the first
    // answer that is no picture. Without the comparison at the end, a tutorial that stays due
    // would be shown forever.
    while (tutorials)
    {
        const auto due = tutorials->GetNeedTutorial(MstTutorialSceneTypeEnum::Bookmark, {});
        if (GetDataType(due) != MstTutorialDataTypeEnum::Image)
            co_return;
        co_yield tutorials->ShowImage(due);
        if (tutorials->GetNeedTutorial(MstTutorialSceneTypeEnum::Bookmark, {}) == due) // it couldn't be kept as seen
            co_return;
    }
}

// ---- a ribbon is used

void VarnelCanvas::OnTapUseBookmark(Ref<CalcResult> result)
{
    // The list waits after a tap, so a refusal must release it with BackState or it would stay
    // stuck. The null test comes before the status is read.
    if (!_stateMachine.IsState(State::BookmarkListLoop) || !result
        || result->UseBookmarkStatus != CalcResult::UseBookmarkStatusEnum::Usable)
        return _redoList->BackState(); // it waits for an answer
    // Kept in a field because everything up to the night map reads it: the question, the request,
    // the unlock animation and the choice of map.
    _targetBookmarkResult = std::move(result);
    _stateMachine.Next(State::BookmarkExec);
}

Routine VarnelCanvas::UpdateBookmarkExec()
{
    SetCaptureButton(false);
    // A no goes straight back to the resting list, without turning the title or initialising the
    // list again.
    if (!co_await AskUseBookmark())
    {
        ReturnToBookmarkList();
        co_return;
    }

    const auto answer = co_await Hub<Destinies>()->SendUseBookmark(_targetBookmarkResult->WorldLayerId);
    if (!IsSuccess(answer))
    {
        // The message is waited for before the list is opened again. Going through BookmarkList
        // initialises it anew, unlike the way back after a no.
        co_yield DialogManager::TellFailure(answer);
        _stateMachine.Next(State::BookmarkList);
        co_return;
    }
    // The ribbon has been used by now; the answer only decides between travelling there and
    // reopening the list.
    if (co_await ShowRouteOpen())
        GoToNightMap();
    else
        _stateMachine.Next(State::BookmarkList);
}

Reply<bool> VarnelCanvas::AskUseBookmark()
{
    const auto check = MakeRef<Dialog::Setting>(
        Message::Get(MstMessageTypeEnum::TitleBookmarkUseCheck), "dialogs/UseBookmarkCheckDialogContent");
    check->ButtonSet = Dialog::ButtonSetType::YesNo;
    check->InitializeContent<UseBookmarkCheckDialogContent>(
        UseBookmarkCheckDialogContent::Setting{.Result = _targetBookmarkResult});
    // A no to the first question ends it, and the caution is never asked.
    if (!co_await Ask(check))
        co_return false;
    // Short-circuits: if no other town is concerned, the first yes is enough. Otherwise the answer
    // to the caution decides.
    co_return !CheckUsableBookmarkOtherAnother(*_targetBookmarkResult)
        || co_await Ask(MakeQuestion(MstMessageTypeEnum::TitleCaution, Message::Get(MstMessageTypeEnum::QuestionMark)));
}

Reply<bool> VarnelCanvas::ShowRouteOpen()
{
    const std::string secret = Message::Get(MstMessageTypeEnum::QuestionMark);
    // The question is prepared before the cut-in starts but asked only after both clips have
    // played. The cut-in stays up behind it until the player answers.
    const auto question = MakeRef<Dialog::Setting>(secret, "book/RedoInduction");
    question->ButtonSet = Dialog::ButtonSetType::YesNo;
    question->InitializeContent<RedoInductionDialogContent>(secret);

    UIUtil::SetDisplay(_routeOpenCutIn, true);
    for (const auto& label : _routeOpenCutInTexts)
        UIUtil::SetText(label, Text(secret));
    AudioManager::PlaySe(SeMap::BundleCue::Se_WhiteOut);
    co_yield UIUtil::WaitForPlayAnimation(_routeOpenAnimation, "Default"); // calls PlayUnlockAnimation on its way
    co_yield UIUtil::WaitForPlayAnimation(_routeOpenAnimation, "Out");
    AudioManager::PlaySe(SeMap::BundleCue::Se_Unlock_01);
    const bool isYes = co_await Ask(question);
    UIUtil::SetDisplay(_routeOpenCutIn, false);
    co_return isYes;
}

void VarnelCanvas::PlayUnlockAnimation()
{
    // The clip calls this, not the routine, so the state is checked: only during BookmarkExec is
    // the stored result the ribbon being used.
    if (!_stateMachine.IsState(State::BookmarkExec) || !_redoList)
        return;
    AudioManager::PlaySe(SeMap::BundleCue::Se_Bookmark_Get);
    _redoList->PlayUnlockAnimation(_targetBookmarkResult);
}

void VarnelCanvas::GoToNightMap()
{
    const auto& master = Master();
    const auto layer = master.Get<MstWorldLayerRecord>().Get(_targetBookmarkResult->WorldLayerId);
    // Takes the layer's map of the Another difficulty, not its ordinary one. The id is stored
    // before Leave, so it is already there when the opener hears that the book is done.
    const auto map = GetMapRecord(layer, master, MstQuestDifficultyEnum::Another);
    Hub<TemporaryData>()->ClientTemporaryData.NightMapId = FieldOf(map, &MstMapRecord::Id);
    Leave();
}

void VarnelCanvas::ReturnToBookmarkList()
{
    // Serves both a declined ribbon and a finished picture. A list still set for the picture, or
    // still waiting on a tap, is released first; one that is ready is left as it is.
    if (_redoList->IsStateCaptureScreen() || !_redoList->IsReady())
        _redoList->BackState();
    SetCaptureButton(true);
    _stateMachine.Next(State::BookmarkListLoop);
}

// ---- a picture for others

void VarnelCanvas::SetUpCaptureButton()
{
    // A picture can be taken only while the list rests, not during a tutorial or while a ribbon is
    // being used.
    const auto canCapture = [this] { return _stateMachine.IsState(State::BookmarkListLoop) && _redoList->IsReady(); };
    // Leaving the loop state also makes OnTapUseBookmark refuse ribbons until the picture has been
    // shared and ReturnToBookmarkList restores it.
    const auto begin = [this]
    {
        _redoList->SetCaptureScreen();
        _stateMachine.Next(State::CaptureScreen);
    };
    _captureScreenButton->Setup({.CaptureRenderRoot = GetSceneObject(),
        .OnParentReady = {this, canCapture},
        .OnClickCallback = {this, begin},
        .PreExec = {this, [this] { SetCaptured(true); }},
        .PostExec = {this, [this] { SetCaptured(false); }},
        .OnFinishCallback = {this, [this] { _stateMachine.Next(State::ShowSnsDialog); }}});
}

void VarnelCanvas::SetCaptureButton(bool isShown)
{
    UIUtil::SetDisplay(_captureScreenButton, isShown);
    if (_captureScreenButton)
        _captureScreenButton->SetEnable(isShown);
}

void VarnelCanvas::SetCaptured(bool isCaptured)
{
    // Header, common menu and the list's own buttons go together and come back together, so
    // anything hidden here for the picture must be restored by the same call with false.
    UIUtil::SetDisplay(_nullHeader, !isCaptured);
    UIUtil::SetDisplay(_commonMenuRoot, !isCaptured);
    _redoList->SetDisplayButton(!isCaptured);
}

Routine VarnelCanvas::UpdateShowSnsDialog()
{
    // The capture button is told that it is finished only after the sharing has ended, and the
    // list is released last, which makes another picture possible.
    co_yield SnsManager::ShareScreenShot(SnsContents::GetDestinyChoiceHistory());
    _captureScreenButton->SetFinish();
    ReturnToBookmarkList();
}

} // namespace App
