/*
 * Takes the commands of a story one at a time and turns each into coroutine work. A command whose
 * kind has no handler ends at once. An asynchronous one is put into a shared queue and
 * ExecuteCommand returns without waiting. Any other is stepped frame by frame until its routines
 * finish or a skip ends it, and the queue is stepped from that same loop. A tap owed to the next
 * command and the need for the character layer are kept in members between calls, so commands have
 * to be passed in story order.
 */
#include "drama/player/DramaCommandEngine.hpp"

#include "audio/AudioManager.hpp"
#include "base/Log.hpp"
#include "drama/player/DramaSystem.hpp"
#include "drama/talk/DramaTalk.hpp"
#include "engine/Clock.hpp"

namespace App
{

namespace
{

// The command's work, side by side, between its taps.
Routine WithTaps(std::vector<Routine> routines, bool isTapBefore, bool isTapAfter)
{
    // The vector is a parameter by value, so it lives in the coroutine's frame across the waits.
    // Without a talk both taps fall away, but the routines still run.
    const auto drama = DramaSystem::Instance();
    const Handle<DramaTalk> talk = drama ? drama->DramaTalk() : nullptr;
    if (isTapBefore && talk)
        co_yield talk->WaitForTap();
    co_yield Zip(std::move(routines));
    if (isTapAfter && talk)
        co_yield talk->WaitForTap();
}

bool IsSkipAsked(const DramaSystem& drama)
{
    const auto& setting = drama.GetSetting();
    return setting && (setting->SkipToEnd || setting->SkipToBranch);
}

} // namespace

// A local static is built on first use, so makers can be entered during static initialisation in
// whatever order the units come.
std::map<DramaCommandType, DramaControls::Maker>& DramaControls::Known()
{
    static std::map<DramaCommandType, Maker> known;
    return known;
}

DramaCommandEngine::DramaCommandEngine()
{
    // Each engine makes its own handlers; a kind entered after this point is unknown to it.
    for (const auto& [kind, make] : DramaControls::Known())
        _controls.emplace(kind, make());
}

Routine DramaCommandEngine::ParseCommands(Ref<const DramaSceneData> scene)
{
    if (scene)
        for (const auto& [kind, control] : _controls)
            co_yield control->PreCheckCommand(scene);
}

Routine DramaCommandEngine::ExecuteCommand(
    Ref<const DramaCommandData> command, int32_t commandNo, Ref<const DramaCommandData> nextCommand, bool forceSkip)
{
    // This return and the asynchronous one below leave _pendingShowTap alone, so an owed tap waits
    // for the next synchronous command.
    const auto found = _controls.find(command->Command);
    if (found == _controls.end())
        co_return; // nothing to do, as for a comment
    if (IsAsync(command))
    {
        BeginAsync(command, commandNo, forceSkip);
        co_return;
    }

    IDramaControl* const control = found->second.get();
    DramaSyncOperation operation;
    control->UpdateCommand(command, operation, forceSkip);
    // The exchange clears the flag even under forceSkip, so a forced command uses up the owed tap
    // without showing it.
    const bool isTapBefore = std::exchange(_pendingShowTap, false) && !forceSkip;
    // With Auto, a synchronous next command that has a wait header takes the tap over. If there is
    // no next command, or it is asynchronous, this command waits for the tap itself.
    const bool goesToNext = operation.TapRequest == DramaTapRequestType::NextCommand
        || (operation.TapRequest == DramaTapRequestType::Auto && nextCommand && !IsAsync(nextCommand)
            && HasWaitHeader(nextCommand));
    const bool isTapAfter = operation.TapRequest != DramaTapRequestType::None && !goesToNext && !forceSkip;
    _pendingShowTap = goesToNext && !forceSkip;

    // Has to be set before ShowChara, which reads it.
    _isNeedActivateCharaSync = command->Command == DramaCommandType::Chara;
    const Handle<DramaSystem> drama = DramaSystem::Instance();
    UpdateCovered(*command);
    ShowChara();

    BatchCoroutine runner;
    runner.Add(AfterExecution(_asyncOperations, command->Header, commandNo,
        WithTaps(std::move(operation.Routines), isTapBefore, isTapAfter), forceSkip));
    while (true)
    {
        // Counts only while positive, so the hiding happens once: 0.5 s at 0.2 s a frame leaves
        // 0.3, then 0.1, then falls below zero in the third frame.
        if (_coverCountdown > 0 && (_coverCountdown -= Clock::DeltaTime()) <= 0)
            drama->SetVisibleOnCovered(false);
        // Finished operations must be out of the queue before HideIdleChara asks whether it is
        // empty.
        UpdateAll();
        HideIdleChara();
        runner.Update();
        const bool isSkipped = control->IsSkipEnable() && IsSkipAsked(*drama);
        // Tested before the frame is yielded, so work that completes in its first update costs no
        // frame.
        if (runner.IsCompleted() && (forceSkip || !isSkipped)) // a line that waits for a tap ends by a skip, too
            break;
        if (isSkipped)
        {
            co_yield control->Skip(true);
            _pendingShowTap = false; // who skips has seen the line
            AudioManager::StopSeAll(0.5f, true);
            if (!drama->IsActiveChara())
                drama->SetVisibleChara(true);
            break;
        }
        co_yield Frame{};
    }
    // Time left over would otherwise make a later command hide the stage.
    _coverCountdown = 0;
    // Takes back what UpdateCovered did for the film; what a picture hid isn't shown again here.
    if (command->Command == DramaCommandType::Movie)
        drama->SetVisibleOnCovered(true);
    _isNeedActivateCharaSync = _isNeedActivateCharaAsync = false;
}

void DramaCommandEngine::BeginAsync(const Ref<const DramaCommandData>& command, int32_t commandNo, bool forceSkip)
{
    // ExecuteCommand has already found this kind, so at() doesn't throw. A handler without the
    // asynchronous interface is passed over.
    auto* control = dynamic_cast<IDramaControlAsync*>(_controls.at(command->Command).get());
    if (!control)
        return;
    const auto operation = MakeRef<DramaAsyncOperation>(_asyncOperations, commandNo, forceSkip);
    // Filled before it is queued, so UpdateAll never steps an operation that has no work yet.
    control->UpdateCommandAsync(command, *operation, forceSkip);
    _asyncOperations->push_back(operation);
    if (command->Command == DramaCommandType::Chara)
        _isNeedActivateCharaAsync = true;
}

bool DramaCommandEngine::UpdateAll()
{
    // Goes by index and reads the size anew each round, so the loop stays valid if an update
    // appends to the queue. Erasing waits until all have been stepped.
    for (size_t i = 0; i < _asyncOperations->size(); ++i)
        (*_asyncOperations)[i]->Update();
    std::erase_if(*_asyncOperations, [](const auto& operation) { return operation->IsDone(); });
    return !_asyncOperations->empty();
}

Routine DramaCommandEngine::WaitForAsync()
{
    while (UpdateAll())
        co_yield Frame{};
}

// ---- people and places needn't be drawn while a picture or a film covers them

void DramaCommandEngine::UpdateCovered(const DramaCommandData& command)
{
    const auto image = GetTarget<DramaCommandOverlayImage>(&command);
    const bool isShown = image && image->Control == DramaCommandOverlayImage::ControlType::In;
    // A picture that fades in hides the stage only when its duration is over; one without a
    // duration, or a film, hides it at once.
    if (isShown && image->Duration > 0)
        _coverCountdown = image->Duration;
    else if (isShown || command.Command == DramaCommandType::Movie)
        DramaSystem::Instance()->SetVisibleOnCovered(false);
}

void DramaCommandEngine::ShowChara()
{
    const auto drama = DramaSystem::Instance();
    if (_isNeedActivateCharaAsync && drama->IsActiveChara())
        _isNeedActivateCharaAsync = false; // it was there anyway, and stays
    // The asynchronous flag is still set only if the layer was off, so HideIdleChara never hides a
    // layer that was already there.
    if ((_isNeedActivateCharaAsync || _isNeedActivateCharaSync) && !drama->IsActiveChara())
        drama->SetVisibleChara(true);
}

void DramaCommandEngine::HideIdleChara()
{
    if (!_asyncOperations->empty() || !_isNeedActivateCharaAsync || _isNeedActivateCharaSync)
        return;
    DramaSystem::Instance()->SetVisibleChara(false);
    _isNeedActivateCharaAsync = false;
}

void DramaCommandEngine::PlaySkippedSound()
{
    for (const auto& [kind, control] : _controls)
        control->AfterSkip();
}

} // namespace App
