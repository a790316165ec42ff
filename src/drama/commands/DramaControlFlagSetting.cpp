/*
 * Passes the command's flag id to the manager in a routine that ends at once, and ignores the skip
 * argument, so flags are also set in a skip.
 */
#include "drama/player/DramaManager.hpp"
#include "drama/player/IDramaControl.hpp"

namespace App
{

// The story remembers something.
class DramaControlFlagSetting final : public IDramaControl
{
    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool) override
    {
        operation.AddSyncOperation(WaitFlagNone, command, SetFlag(command->FlagSetting));
    }

    Routine SetFlag(Ref<const DramaCommandFlagSetting> flag)
    {
        // Ids of 0 and below set nothing; neither does a command without its data.
        if (const auto manager = DramaManager::Instance(); manager && flag && flag->DramaFlagId > 0)
            manager->SetDramaFlag(flag->DramaFlagId);
        co_return;
    }
};

DRAMA_COMMAND(FlagSetting, DramaControlFlagSetting)

} // namespace App
