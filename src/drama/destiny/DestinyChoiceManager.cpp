/*
 * Loads the scene of the choice beside the running story, plays it and takes it down again. The
 * owner runs the start, play and unload routines in that order and polls for the end between the
 * last two. The system is looked up anew after each wait, because it may have gone in the
 * meantime.
 */
#include "drama/destiny/DestinyChoiceManager.hpp"

#include "core/SceneDefine.hpp"
#include "core/SequenceManager.hpp"
#include "drama/destiny/DestinyChoiceSystem.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/session/AssetUpkeep.hpp"

namespace App
{

HOVRA_COMPONENT(DestinyChoiceManager)

namespace
{

Handle<DestinyChoiceSystem> System() { return DestinyChoiceSystem::Instance(); }

} // namespace

Routine DestinyChoiceManager::StartDestinyChoice(Setting setting)
{
    // Keeps GetResult from handing out the answer of an earlier choice.
    _choiceRouteType = MstDestinyRouteTypeFlags::Invalid;
    _isStarted = true;
    _setting = std::move(setting);
    co_yield SequenceManager::Instance()->LoadAdditiveAsync(SceneName(), {this, &DestinyChoiceManager::OnSceneLoaded});
    if (!System())
        co_return;
    System()->Setup(*_setting);
    while (System() && !System()->IsReady() && !System()->IsError())
        co_yield Frame{};
}

Routine DestinyChoiceManager::PlayDestinyChoice()
{
    if (!_setting || !System())
        co_return;
    const auto offsets = std::make_shared<DisplayOffsetLoader>();
    co_yield offsets->Load();
    // Filled before StartSetup, as GetOffset reads from this table.
    _offsetDatas = offsets->GetTable();

    System()->KeywordDataSet(*_setting);
    System()->StartSetup();
    while (System() && !System()->IsReady() && !System()->IsError() && !System()->IsFinish())
        co_yield Frame{};
    // UnloadDestinyChoice may have run during the wait and cleared _isStarted; then nothing is
    // played.
    if (_isStarted && System() && System()->IsReady())
        System()->Play();
}

// Also true if nothing was started or the system is gone, so that a caller's loop can end.
bool DestinyChoiceManager::IsDestinyChoiceFinished() const { return !_isStarted || !System() || System()->IsFinish(); }

Routine DestinyChoiceManager::UnloadDestinyChoice()
{
    // Only the first call gets through; a second one returns at once.
    if (!std::exchange(_isStarted, false))
        co_return;
    if (System())
    {
        System()->TearDown();
        while (System() && !System()->IsFinish())
            co_yield Frame{};
        // A load that is still under way has to end before the scene can be unloaded.
        while (!_isSceneLoaded)
            co_yield Frame{};
    }
    if (!_isSceneLoaded)
        co_return;
    co_yield SequenceManager::Instance()->UnloadAsync(SceneName());
    co_yield AssetUpkeep::RequestAndWaitUnloadUnusedAssets(true);
    _isSceneLoaded = false;
    co_yield Frame{};
}

void DestinyChoiceManager::HideCanvases()
{
    if (System())
        System()->HideCanvases();
}

} // namespace App
