/*
 * Records the album picture behind an image that comes in, then lets the overlay part show, move
 * or remove it. The sync and async entry points differ just in the operation they add to; both use
 * the OverlayImage wait flag and the same routine.
 */
#include "data/queries/drama/MstDramaStageRecordExtensions.hpp"
#include "drama/overlay/DramaOverlayImage.hpp"
#include "drama/player/DramaSystem.hpp"
#include "records/master/item.hpp"

namespace App
{

// A picture that fills the screen comes, goes or moves. One that the album has counts as seen.
class DramaControlOverlayImage final : public IDramaControl, public IDramaControlAsync
{
    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip) override
    {
        operation.AddSyncOperation(
            WaitCommandFlags::OverlayImage, command, SetOverlayImage(command->OverlayImage, forceSkip));
    }
    void UpdateCommandAsync(
        Ref<const DramaCommandData> command, IDramaAsyncOperation& operation, bool forceSkip) override
    {
        operation.AddAsyncOperation(
            WaitCommandFlags::OverlayImage, command, SetOverlayImage(command->OverlayImage, forceSkip));
    }
    bool IsSkipEnable() const override { return true; }

    Routine SetOverlayImage(Ref<const DramaCommandOverlayImage> image, bool forceSkip)
    {
        if (!image)
            co_return;
        const MasterdataAccessor& master = Master();
        // Coming in is what counts as seen; moving or removing the picture adds nothing. This
        // stands before the part is looked up and doesn't ask about the skip, so a skipped picture
        // is recorded as well.
        if (image->Control == DramaCommandOverlayImage::ControlType::In)
            if (const auto still = GetStillRecord(master.Get<MstDramaOverlayImageRecord>().Get(image->ImageId), master))
                DramaManager::Instance()->AddStillId(still->Id);
        if (const auto part = DramaSystem::Instance()->DramaOverlayImage())
            co_yield part->SetOverlayImage(image, forceSkip);
    }
};

DRAMA_COMMAND(OverlayImage, DramaControlOverlayImage)

} // namespace App
