#include "drama/player/DramaSystem.hpp"

#include <algorithm>

namespace App
{

// Leads to one way or the other.
class DramaControlBranch final : public IDramaControl
{
    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool) override
    {
        operation.AddSyncOperation(WaitFlagNone, command, Lead(command->Branch));
    }

    Routine Lead(Ref<const DramaCommandBranch> branch)
    {
        const auto drama = DramaSystem::Instance();
        if (!drama || !branch)
            co_return;
        const bool isPassedOver = IsChoiceStart(*branch) ? drama->GetLastChoiceItem() != branch->ChoiceItem
                                                         : branch->Control == DramaCommandBranch::ControlType::ForceJump
                || (IsJump(*branch) && !IsConditionOk(*drama, *branch));
        if (const auto target = isPassedOver ? drama->GetBranchNextCommandListNo(*branch) : std::nullopt)
            drama->RequestNextCommandListNo(*target);
    }

    // While a town is played by its other answer, its first one doesn't count until that is done, too.
    static bool IsConditionOk(const DramaSystem& drama, const DramaCommandBranch& branch)
    {
        const auto manager = DramaManager::Instance();
        const auto isOpen = [&](const auto& condition)
        {
            return condition->Condition == DramaBranchConditionData::ConditionType::DestinyResult
                && manager->IsPlayingAnother() && !manager->IsClearedAnother()
                && condition->DestinyResultId == manager->GetWorldLayerId();
        };
        if (std::ranges::none_of(branch.Conditions, isOpen))
            return drama.IsBranchConditionOk(branch);
        DramaCommandBranch others = branch;
        std::erase_if(others.Conditions, isOpen);
        return branch.ConditionControl == DramaCommandBranch::ConditionControlType::Or
            && drama.IsBranchConditionOk(others);
    }
};

DRAMA_COMMAND(Branch, DramaControlBranch)

} // namespace App
