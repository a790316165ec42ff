/*
 * Adds one routine per command, which writes a spoken panel to the log and then hands the change
 * to the panel part.
 */
#include "drama/overlay/DramaCutIn.hpp"
#include "drama/player/DramaSystem.hpp"

namespace App
{

// A panel slides in, changes or goes. What it says stands in the log, too.
class DramaControlCutIn final : public IDramaControl
{
    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip) override
    {
        operation.AddSyncOperation(WaitFlagNone, command, UpdateCutIn(command->CutIn, forceSkip));
    }
    bool IsSkipEnable() const override { return true; }

    Routine UpdateCutIn(Ref<const DramaCommandCutIn> cutIn, bool forceSkip)
    {
        const Handle<DramaSystem> drama = DramaSystem::Instance();
        if (!cutIn)
            co_return;
        // Logged ahead of the panel, so a line passed in a skip, or met when there is no panel
        // part, still gets its entry. Changes other than In add none, which keeps one panel to one
        // entry. Speaker id 0 goes with it.
        if (cutIn->Replace == DramaCommandCutIn::ReplaceType::Talk
            && cutIn->Control == DramaCommandCutIn::ControlType::In)
            drama->GetDramaLogger().AddTalkLog(0, "", cutIn->TalkMessage, cutIn->VoiceCueName);
        if (const auto part = drama->DramaCutIn())
            co_yield part->UpdateDramaCutIn(cutIn, forceSkip);
    }
};

DRAMA_COMMAND(CutIn, DramaControlCutIn)

} // namespace App
