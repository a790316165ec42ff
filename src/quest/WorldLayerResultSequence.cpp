/*
 * Plays the ending story of a town, clears the stored destiny and reports the ending. LoadScene
 * has to run to its end before StartResult, which starts Play on its own; WaitFinish then watches
 * the one flag that Play sets last.
 */
#include "quest/WorldLayerResultSequence.hpp"

#include "audio/AudioManager.hpp"
#include "core/SceneDefine.hpp"
#include "core/SceneLoader.hpp"
#include "core/SequenceManager.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "drama/player/DramaManager.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/drama/DramaSettings.hpp"
#include "hub/quest/QuestResults.hpp"
#include "net/api/ResCode.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

HOVRA_COMPONENT(WorldLayerResultSequence)

namespace
{

std::string SceneName() { return SceneDefine::GetName(SceneDefine::StaticScene::WorldLayerResult); }

} // namespace

Routine WorldLayerResultSequence::LoadScene()
{
    co_yield SequenceManager::Instance()->LoadAdditiveAsync(SceneName());
    SceneLoader::SetActiveScene(SceneName());
}

Routine WorldLayerResultSequence::WaitFinish()
{
    while (!_isFinished)
        co_yield Frame();
}

Routine WorldLayerResultSequence::Play(WorldLayerResultData data)
{
    AudioManager::StopBgmAll();
    const Answer<Ref<DramaResult>> story;
    // Without a setting no story plays, the answer stays empty, and the report below carries a
    // null in its place.
    if (const auto setting =
            Hub<DramaSettings>()->CreateEndingDramaSetting(data.WorldLayerId, data.PartyCharaIds, data.DramaSceneId))
        co_yield DramaManager::Instance()->PlayToEnd(setting, SceneName(), story);

    AppPrefs::SetDestinyId(0); // the Question is asked anew
    AppPrefs::SetShownDestinyRoute(MstDestinyRouteTypeFlags::Invalid);
    AppPrefs::Save();

    const Answer<int32_t> resCode{int32_t(SystemResCode::Success)}; // an answer that never came was told
    co_yield Hub<QuestResults>()->SendQuestLayerEndingResult(data.QuestId, data.QuestElementSubId,
        *story ? (*story)->CreateReport() : nullptr, MstDestinyRouteTypeFlags::Invalid, resCode);
    co_yield DialogManager::TellFailure(*resCode);
    // Nothing above returns early on a bad code, so a failed report ends here too, and WaitFinish
    // doesn't go on yielding frames for it.
    _isFinished = true;
}

} // namespace App
