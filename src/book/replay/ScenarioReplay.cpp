// A story is read again. The server hears of it only when it is one that was never read: of an event that is over.
#include "book/replay/ScenarioList.hpp"
#include "core/SequenceManager.hpp"
#include "data/queries/drama/MstDramaChapterRecordExtensions.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "drama/player/DramaManager.hpp"
#include "hub/drama/DramaSettings.hpp"
#include "hub/drama/StoryProgress.hpp"
#include "net/api/ResCode.hpp"

#include <algorithm>

namespace App
{

// The scene is taken by value, so the coroutine holds its own reference while it is suspended.
Routine ScenarioList::Replay(Ref<const MstDramaSceneRecord> scene)
{
    constexpr int64_t FirstWorldLayer = 1000;
    const auto& master = Master();
    const int64_t layer = GetWorldLayerId(scene, master);
    // The settings need a world layer even for a story that has none: a layer of 0 becomes 1000.
    const int64_t worldLayerId = layer > 0 ? layer : FirstWorldLayer;
    const auto settings = Hub<DramaSettings>();
    const auto setting = _place.IsRecollection ? settings->CreateRecollectionDramaSetting(worldLayerId, {}, scene->Id)
                                               : settings->CreateDramaSetting(worldLayerId, {}, scene->Id);
    // Asked once before playing, so the play mode and the report afterwards rest on the same
    // answer.
    const bool isUnread = IsNeedUpdateUserData(*scene);
    setting->Play = isUnread ? DramaSetting::PlayMode::ReplayUnread : DramaSetting::PlayMode::ReplayRead;
    // The player calls this with false to hide the list for the drama and with true to bring it
    // back.
    const auto show = [this](bool isShown)
    {
        SetDisplay(isShown);
        isShown ? OnFinishDrama() : OnStartDrama();
    };
    const auto result = co_await DramaManager::Instance()->PlayToEnd(setting, {.ShowScreen = {this, show}});
    // Without a result nothing is sent, and the story stays unread.
    if (isUnread && result)
        co_yield SendRead(result);
    PlayBgm();
    co_yield NowLoading::Instance()->HideAndWaitFinish();
}

Routine ScenarioList::SendRead(Ref<DramaResult> result)
{
    const auto answer = co_await Hub<StoryProgress>()->SendReadDrama(result, true);
    co_yield DialogManager::TellFailure(answer);
    if (!IsSuccess(answer))
        co_return;
    // The list is built anew before the cells are refreshed, so that they draw the new content.
    CreateList(); // the next one has opened
    _endlessGrid->ForceUpdateItems();
}

// True only outside recollection, for a story that isn't always open, whose event has ended and
// whose id isn't among those read. The cheap refusals come first.
bool ScenarioList::IsNeedUpdateUserData(const MstDramaSceneRecord& scene) const
{
    const auto& master = Master();
    if (_place.IsRecollection || IsForceReplay(&scene, master))
        return false;
    const auto read = Hub<StoryProgress>()->GetReadDramaSceneIds();
    return IsEventStoryEnd(master.Get<MstDramaChapterRecord>().Get(scene.ChapterId))
        && std::ranges::find(read, scene.Id) == read.end();
}

void ScenarioList::SetDisplay(bool isShown)
{
    if (_canvas)
        _canvas->SetEnabled(isShown);
    // These objects are switched one by one, apart from the canvas.
    for (const auto& object : _effectObjects)
        UIUtil::SetDisplay(object, isShown);
}

} // namespace App
