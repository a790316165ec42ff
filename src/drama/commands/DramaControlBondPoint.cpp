#include "drama/keyword/DramaBondPointUp.hpp"
#include "drama/keyword/KeywordPage.hpp"
#include "drama/player/DramaSystem.hpp"

namespace App
{

// A knot with somebody is tied tighter. What that is worth is worked out by whoever gets the story's result.
class DramaControlBondPoint final : public IDramaControl
{
    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip) override
    {
        operation.AddSyncOperation(WaitFlagNone, command, Raise(command->BondPoint, forceSkip));
    }

    Routine Raise(Ref<const DramaCommandBondPoint> bond, bool forceSkip)
    {
        if (!bond)
            co_return;
        DramaManager::Instance()->AddBondPointTarget(bond->BondId);
        if (forceSkip)
            co_return;
        co_yield KeywordPage::HideTalkWindow();
        if (const auto badge = DramaSystem::Instance()->DramaBondPointUp())
            co_yield badge->ShowBondPointUp(bond->BondId);
    }
};

DRAMA_COMMAND(BondPoint, DramaControlBondPoint)

} // namespace App
