/*
 * Switches the two marks of a talk on or off from the master records alone, without asking what
 * the user has read.
 */
#include "bond/StoryMarks.hpp"

#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "records/master/drama.hpp"
#include "records/master/map.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

void StoryMarks::Show(int64_t worldLayerId, int64_t charaId, int64_t dramaSceneId) const
{
    const auto& master = Master();
    // Both marks are set on each call, so none is left over from an earlier talk.
    UIUtil::SetDisplay(Another,
        IsDramaReleaseOnlyAnother(
            master.Get<MstDramaSceneRecord>().Get(dramaSceneId), master, MstDramaSceneConditionTypeEnum::OpenMapPlace));
    UIUtil::SetDisplay(KeyChara, IsKeyCharacter(master.Get<MstWorldLayerRecord>().Get(worldLayerId), master, charaId));
}

} // namespace App
