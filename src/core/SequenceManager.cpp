/*
 * Turns each scene request into a coroutine that EachFrame advances until it completes. The path
 * is split by a Controller, which goes to NowLoading; that screen decides when the controller's
 * scene operations run. Load empties the job list first, while the additive and unload requests
 * only append to it. LeaveAllFor shuts out Load and additive scene starts until its own callback
 * lifts the flag.
 */
#include "core/SequenceManager.hpp"

#include "core/util/StringExtensions.hpp"
#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(SequenceManager)

void SequenceManager::Load(std::string scenePath, Callback<void()> callback)
{
    if (!_isLeavingAll)
        Replace(std::move(scenePath), std::move(callback));
}

void SequenceManager::LeaveAllFor(std::string scenePath)
{
    _isLeavingAll = true;
    _bridgeObject.reset(); // nobody is left to whom it was told
    StopRoutines(); // of those who were about to leave by themselves
    // Goes to Replace directly, since Load refuses while the flag is up.
    Replace(std::move(scenePath), {this, [this] { _isLeavingAll = false; }});
}

void SequenceManager::Replace(std::string scenePath, Callback<void()> callback)
{
    _jobs.clear();
    // Tells an EachFrame further up the call stack that its list was emptied, so that its index no
    // longer counts.
    ++_loads;
    AddJob(LoadAsync(std::move(scenePath), std::move(callback)));
}

void SequenceManager::LoadAdditive(std::string scenePath, Callback<void()> callback)
{
    AddJob(LoadAdditiveAsync(std::move(scenePath), std::move(callback)));
}

void SequenceManager::Unload(std::string sceneName, Callback<void()> callback)
{
    AddJob(UnloadAsync(std::move(sceneName), std::move(callback)));
}

Routine SequenceManager::LoadAsync(std::string scenePath, Callback<void()> callback)
{
    co_yield NowLoading->Load(MakeRef<Controller>(scenePath), callback);
}

Routine SequenceManager::LoadAdditiveAsync(std::string scenePath, Callback<void()> callback)
{
    co_yield NowLoading->LoadAdditive(MakeRef<Controller>(scenePath), callback);
}

Routine SequenceManager::UnloadAsync(std::string sceneName, Callback<void()> callback)
{
    co_yield NowLoading->Unload(MakeRef<Controller>(sceneName), callback);
}

void SequenceManager::AddJob(Routine job)
{
    _jobs.push_back(std::make_shared<Coroutine>());
    _jobs.back()->Start(std::move(job));
}

void SequenceManager::EachFrame()
{
    // A job's callback may ask for more, which waits for the next frame, or for a Load, which ends this round.
    const int loads = _loads;
    for (size_t i = _jobs.size(); i-- > 0 && loads == _loads;)
    {
        // This copy keeps the coroutine alive while it runs, even if its callback calls Replace
        // and clears the list.
        const auto job = _jobs[i];
        job->Update();
        // Looked up by pointer, because the list may have changed during the update; after a
        // Replace nothing is found. Going backwards, the removal shifts only jobs that have had
        // their turn.
        if (job->IsCompleted())
            std::erase(_jobs, job);
    }
}

SequenceManager::Controller::Controller(std::string_view scenePath)
{
    const std::string path = StringExtensions::GetPathSlash(scenePath);
    // In "Scenes/Dungeon/Cove01" the last slash is at 14, so the name starts at 15. Without a
    // slash npos + 1 wraps round to 0, and the whole path is the name.
    const size_t name = path.rfind('/') + 1; // 0 without a directory
    Directory = path.substr(0, name);
    LevelName = path.substr(name);
}

void SequenceManager::Controller::LoadSceneAdditive(Callback<void()> completed)
{
    // A new controller then has no operation, which IsLoadDone counts as done, so WaitForLoading
    // ends at once. The callback is not called.
    if (Instance()->_isLeavingAll)
        return;
    _load = Scene::LoadAdditive(LevelName);
    if (completed)
        _load->Completed.Add(std::move(completed));
}

void SequenceManager::Controller::SetSceneActive(bool isAllowed)
{
    if (_load)
        _load->AllowActivation(isAllowed);
}

Routine SequenceManager::Controller::WaitForLoading()
{
    while (!IsLoadDone())
        co_yield Frame{};
}

Routine SequenceManager::Controller::WaitForUnloading()
{
    while (!IsUnloadDone())
        co_yield Frame{};
}

} // namespace App
