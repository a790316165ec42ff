/*
 * Plays an event's opening story unless it was read before, then reports it as read.
 */
#include "events/OpeningStory.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "drama/player/DramaManager.hpp"
#include "hub/drama/DramaSettings.hpp"
#include "hub/drama/StoryProgress.hpp"
#include "records/master/drama.hpp"

#include <algorithm>

namespace App
{

Routine PlayOpeningStory(int64_t dramaSceneId, Handle<SceneObject> screen)
{
    const auto read = Hub<StoryProgress>()->GetReadDramaSceneIds();
    if (dramaSceneId < 1 || std::ranges::find(read, dramaSceneId) != read.end())
        co_return;
    const auto& master = Master();
    const int64_t worldLayerId = GetWorldLayerId(master.Get<MstDramaSceneRecord>().Get(dramaSceneId), master);
    const auto setting = Hub<DramaSettings>()->CreateDramaSetting(worldLayerId, {}, dramaSceneId);
    // Leaves before the loading cover is shown, so nothing has to be uncovered again.
    if (!setting)
        co_return;
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    // Without a result nothing is reported, so the story still counts as unread here and can play
    // on the next visit. A failure of the report itself goes to TellFailure.
    if (const auto result = co_await DramaManager::Instance()->PlayToEnd(setting, {.Screen = screen}))
        co_yield DialogManager::TellFailure(co_await Hub<StoryProgress>()->SendReadDrama(result, false));
}

} // namespace App
