/*
 * Hands a notice to the notification part and ends at once, so the story doesn't wait for it to
 * disappear.
 */
#include "drama/keyword/DramaNotification.hpp"
#include "drama/player/DramaSystem.hpp"

namespace App
{

// A short notice, while the story goes on.
class DramaControlNotification final : public IDramaControl
{
    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip) override
    {
        operation.AddSyncOperation(WaitFlagNone, command, Tell(command->Notification, forceSkip));
    }

    Routine Tell(Ref<const DramaCommandNotification> notification, bool forceSkip)
    {
        // Notices met in a skip are dropped, not saved up, or they would all pile up where the
        // story goes on.
        if (const auto notices = DramaSystem::Instance()->DramaNotification(); notices && !forceSkip)
            notices->AddNotification(notification);
        co_return;
    }

    bool IsSkipEnable() const override { return true; }
};

DRAMA_COMMAND(Notification, DramaControlNotification)

} // namespace App
