/*
 * Lets the props part carry out the command and adds its routine to the sync operation.
 */
#include "drama/overlay/DramaProps.hpp"
#include "drama/player/DramaSystem.hpp"

namespace App
{

// A thing is held up, or put away.
class DramaControlProps final : public IDramaControl
{
    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip) override
    {
        const auto part = DramaSystem::Instance()->DramaProps();
        // If the part or the data is absent, an empty Routine is added in its place, so the
        // command still has its operation.
        operation.AddSyncOperation(
            WaitFlagNone, command, part && command->Props ? part->SetProps(command->Props, forceSkip) : Routine());
    }
    bool IsSkipEnable() const override { return true; }
};

DRAMA_COMMAND(Props, DramaControlProps)

} // namespace App
