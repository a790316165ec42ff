#pragma once
#include "drama/player/DramaOperations.hpp"

namespace App
{

// Runs the commands of one play: hands each to the handler of its kind, places the taps between them, and goes on with
// what earlier ones have begun beside.
class DramaCommandEngine final : public Tracked
{
public:
    DramaCommandEngine();

    Routine ParseCommands(Ref<const DramaSceneData> scene); // every handler looks over the story
    Routine ExecuteCommand(Ref<const DramaCommandData> command, int32_t commandNo,
        Ref<const DramaCommandData> nextCommand, bool forceSkip);
    Routine WaitForAsync(); // until nothing runs beside any more
    void PlaySkippedSound(); // music and ambience that a skip has passed

private:
    void BeginAsync(const Ref<const DramaCommandData>& command, int32_t commandNo, bool forceSkip);
    bool UpdateAll(); // one step; false when nothing is left
    void UpdateCovered(const DramaCommandData& command);
    void ShowChara();
    void HideIdleChara();

    std::map<DramaCommandType, std::unique_ptr<IDramaControl>> _controls;
    const std::shared_ptr<DramaAsyncQueue> _asyncOperations = std::make_shared<DramaAsyncQueue>();
    bool _pendingShowTap = false; // the next command waits for a tap first
    float _coverCountdown = 0; // seconds until a picture covers the stage; 0: none does
    // A command moves people: their layer has to be there, though a picture may cover it.
    bool _isNeedActivateCharaSync = false, _isNeedActivateCharaAsync = false;
};

} // namespace App
