#include "drama/place/DramaBackground.hpp"
#include "drama/player/DramaSystem.hpp"

namespace App
{

// Leads to another place, or into a room.
class DramaControlBackground final : public IDramaControl
{
    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool) override
    {
        operation.AddSyncOperation(WaitFlagNone, command, Change(command->Background));
    }
    bool IsSkipEnable() const override { return true; }

    static Routine Change(Ref<const DramaCommandBackground> command)
    {
        const auto drama = DramaSystem::Instance();
        if (const auto background = drama ? drama->DramaBackground() : nullptr; background && command)
            co_yield background->SetBackground(command);
    }
};

DRAMA_COMMAND(Background, DramaControlBackground)

} // namespace App
