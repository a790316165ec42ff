/*
 * Passes the command's event id to the manager in a routine that ends at once, during a skip as
 * well, since the skip argument is ignored.
 */
#include "drama/player/DramaManager.hpp"
#include "drama/player/IDramaControl.hpp"

namespace App
{

// Something has happened that may open other stories.
class DramaControlEventSetting final : public IDramaControl
{
    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool) override
    {
        operation.AddSyncOperation(WaitFlagNone, command, SetEvent(command->EventSetting));
    }

    Routine SetEvent(Ref<const DramaCommandEventSetting> event)
    {
        // An id of 0 or below means no event, and such a command, like one without data, changes
        // nothing.
        if (const auto manager = DramaManager::Instance(); manager && event && event->DramaEventId > 0)
            manager->SetDramaEvent(event->DramaEventId);
        co_return;
    }
};

DRAMA_COMMAND(EventSetting, DramaControlEventSetting)

} // namespace App
