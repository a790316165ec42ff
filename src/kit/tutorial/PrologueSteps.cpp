// How far the prologue is, and what the server hears of it.
#include "base/Format.hpp"
#include "base/Log.hpp"
#include "data/rules/player/MstPrologueStepParamRecordExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/session/AccountCommands.hpp"
#include "kit/tutorial/NameEntryDialogContent.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/tutorial.hpp"
#include "storage/GameSetting.hpp"

namespace App
{

using Step = MstPrologueStepEnum;
using ActionLog = MstPrologueActionLogEnum;

namespace
{

MasterTable<MstPrologueStepParamRecord> Steps() { return Master().Get<MstPrologueStepParamRecord>(); }

// One for each part of a step that the server hears of.
const std::map<Step, std::vector<ActionLog>> StepToActionLogs{
    {Step::Opening, {ActionLog::Opening01_1}},
    {Step::Quest01, {ActionLog::Quest01_1, ActionLog::Quest01_2, ActionLog::Quest01_3}},
    {Step::Quest02, {ActionLog::Quest02_1}},
    {Step::Quest03, {ActionLog::Quest03_1, ActionLog::Quest03_2}},
    {Step::Quest04, {ActionLog::Quest04_1}},
    {Step::Quest05, {ActionLog::Quest05_1}},
    {Step::Quest06, {ActionLog::Quest06_1, ActionLog::Quest06_2}},
    {Step::Gacha01, {ActionLog::Gacha01_1}},
    {Step::PartyEdit01, {ActionLog::PartyEdit01_1}},
    {Step::Finish, {ActionLog::Finish}},
};

} // namespace

// Without a hub or a profile the player counts as being at the opening, so callers need no test of
// their own.
Step TutorialManager::GetPrologueStep() const
{
    const auto hub = Hub();
    return hub && hub->User().Profile ? hub->User().Profile->PrologueStep : Step::Opening;
}

// This compares by order, so steps in the enum must stand in the order of play, with Finish after
// all that belong to the prologue.
bool TutorialManager::IsPrologueFinish(Step step) { return step >= Step::Finish; }

// Judged by the step and the master table, not by whether a name is stored.
bool TutorialManager::IsFinishedNameEntry() const { return IsNameEntered(Steps(), GetPrologueStep()); }

Routine TutorialManager::UpdateNameEntry(Callback<void(std::string)> onDecideName)
{
    // During the prologue the callback waits until the dialog has saved a name. Afterwards there
    // is nothing to ask: it is called at once with the present name, and the routine returned is
    // empty.
    if (!IsPrologueFinish())
        return DialogManager::OpenModal(
            NameEntryDialogContent::MakeSetting(NameEntryDialogContent::Mode::Prologue, std::move(onDecideName)));
    onDecideName(Hub<Belongings>()->GetHeroName());
    return {};
}

// ---- what the server hears

Reply<int32_t> TutorialManager::SavePrologueStepNext() { return SavePrologueStepNext(GetPrologueStep()); }

// Reports the step that follows `curStep`, together with the first part of it: if Quest03 comes
// next, the action is Quest03_1. The later parts are reported by SavePrologueActionLog.
Reply<int32_t> TutorialManager::SavePrologueStepNext(Step curStep)
{
    // Without a usable row for the step nothing is sent, and the caller gets NoAnswer as the code.
    const auto row = GetRecord(Steps(), curStep);
    if (!row || row->Id < 1)
        return NoAnswer;
    const Step next = GetNextStep(Steps(), curStep);
    // The graphics setting goes along only when leaving these two steps; otherwise the field stays
    // without a value.
    const bool tellsGraphics = curStep == Step::Opening || curStep == Step::Finish;
    return SavePrologueStepDirect(CreateProtocolUpdateRequest(next, ConvertPrologueStepToActionLog(next, 0), {},
        tellsGraphics ? std::optional(GameSetting::GraphicSpec) : std::nullopt));
}

// Every request built here is sent through this method. It takes the request by value, so the
// coroutine owns it while it waits.
Reply<int32_t> TutorialManager::SavePrologueStepDirect(ProtocolUpdatePrologueStepRequest request)
{
    // Logged before the next line moves the request away.
    Log::Info("prologue", GetProtocolUpdatePrologueStepRequestStr(&request));
    co_return CodeOf(co_await Hub<AccountCommands>()->SendPrologueStep(std::move(request)));
}

// Takes the index of one part of the present step and reports the part after it. In Quest01, which
// has three, index 0 reports Quest01_2 and index 1 Quest01_3; index 2 finds no further part, so
// nothing is sent.
Routine TutorialManager::SavePrologueActionLog(int elementIndex)
{
    const ActionLog next = ConvertPrologueStepToActionLog(GetPrologueStep(), elementIndex + 1);
    if (next == ActionLog::Invalid)
        return {};
    return SavePrologueStepDirect(CreateProtocolUpdateRequest(GetPrologueStep(), next, {}, {}));
}

// The name always goes out with the action Quest06_2, whatever the present step is, and the step
// itself does not advance. The flag is set before sending and is not taken back here if that
// fails.
Reply<int32_t> TutorialManager::SaveNameEntry(std::string heroName)
{
    IsCallSaveNameEntry = true;
    return SavePrologueStepDirect(
        CreateProtocolUpdateRequest(GetPrologueStep(), ActionLog::Quest06_2, Text(heroName), {}));
}

ProtocolUpdatePrologueStepRequest TutorialManager::CreateProtocolUpdateRequest(
    Step step, ActionLog actionLog, const Text& heroName, std::optional<OptionData::Graphic> graphicSpec) const
{
    ProtocolUpdatePrologueStepRequest request;
    request.Step = step;
    request.ActionLog = actionLog;
    request.HeroName = heroName;
    request.GraphicSpec = graphicSpec;
    // The cast drops the fraction: 12.9 seconds since the start are sent as 12.
    request.PreActionElapsedSeconds = int64_t(Clock::RealTime() - _prologueAnalysisInfo.Start);
    // With nothing skipped the list stays absent instead of being sent empty.
    if (!_prologueAnalysisInfo.SkipDramaSceneIds.empty())
        request.PreActionSkipDramaSceneIds = _prologueAnalysisInfo.SkipDramaSceneIds;
    return request;
}

// A step without an entry, a negative index or one past the last part gives Invalid. For Quest03,
// index 1 gives Quest03_2 and index 2 gives Invalid. SavePrologueActionLog relies on this to
// notice the end of a step.
ActionLog TutorialManager::ConvertPrologueStepToActionLog(Step step, int elementIdx)
{
    const auto logs = StepToActionLogs.find(step);
    const bool isKnown = logs != StepToActionLogs.end() && elementIdx >= 0 && size_t(elementIdx) < logs->second.size();
    return isKnown ? logs->second[size_t(elementIdx)] : ActionLog::Invalid;
}

// Builds one line for the log, in which missing values are named: without a name, graphics or
// skipped scenes, and after 12 seconds, it ends in "hero none spec none seconds 12 ". A null
// request gives only the leading word.
std::string TutorialManager::GetProtocolUpdatePrologueStepRequestStr(const ProtocolUpdatePrologueStepRequest* request)
{
    std::string text = "ProtocolUpdatePrologueStepRequest ";
    if (!request)
        return text;
    text += Format("step {0} action {1} ", {NameOf(request->Step), NameOf(request->ActionLog)});
    text += request->HeroName.IsAbsent() ? "hero none " : "hero " + request->HeroName + " ";
    text += request->GraphicSpec ? Format("spec {0} ", {NameOf(*request->GraphicSpec)}) : "spec none ";
    text += Format("seconds {0} ", {request->PreActionElapsedSeconds});
    // The words stand only before a list that is there; for an absent one the loop below must have
    // nothing to go through.
    if (!request->PreActionSkipDramaSceneIds.IsAbsent())
        text += "skip drama ";
    for (const int64_t id : request->PreActionSkipDramaSceneIds)
        text += Format("{0} ", {id});
    return text;
}

} // namespace App
