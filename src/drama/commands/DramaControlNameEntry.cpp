#include "drama/DramaHooks.hpp"
#include "drama/player/DramaManager.hpp"
#include "drama/player/IDramaControl.hpp"

namespace App
{

// The player is asked for a name; from then on everybody uses it.
class DramaControlNameEntry final : public IDramaControl
{
    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip) override
    {
        operation.AddSyncOperation(WaitFlagNone, command, Enter(forceSkip));
    }

    Routine Enter(bool forceSkip)
    {
        if (forceSkip)
            co_return;
        co_yield DramaHooks::UpdateNameEntry({Always, [](std::string name)
            {
                if (const auto manager = DramaManager::Instance())
                    manager->SetHeroName(name);
            }});
    }
};

DRAMA_COMMAND(NameEntry, DramaControlNameEntry)

} // namespace App
