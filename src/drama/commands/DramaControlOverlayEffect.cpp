#include "drama/overlay/DramaOverlayEffect.hpp"
#include "drama/player/DramaSystem.hpp"

namespace App
{

// Everything goes into a colour or comes out of it, or flashes.
class DramaControlOverlayEffect final : public IDramaControl
{
    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip) override
    {
        const auto part = DramaSystem::Instance()->DramaOverlayEffect();
        operation.AddSyncOperation(WaitFlagNone, command,
            part && command->OverlayEffect ? part->SetOverlayEffect(command->OverlayEffect, forceSkip) : Routine());
    }
    bool IsSkipEnable() const override { return true; }

    // The cover lies over everything before the colour goes, so that nobody sees what is behind it.
    Routine Skip(bool) override
    {
        const auto cover = DramaSystem::Instance()->CoverScreen();
        if (cover && !cover->IsIn())
        {
            cover->Show();
            while (cover && !cover->IsFadeFinished())
                co_yield Frame{};
        }
        if (const auto part = DramaSystem::Instance()->DramaOverlayEffect())
        {
            co_yield part->SkipUiAnimation();
            part->SetEnable(false);
        }
    }
};

DRAMA_COMMAND(OverlayEffect, DramaControlOverlayEffect)

} // namespace App
