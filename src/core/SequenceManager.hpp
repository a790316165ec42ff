#pragma once
#include "core/SingletonComponent.hpp"

#include <any>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace App
{

// Every change of scenes goes through here. Each request is a job of its own, and all jobs advance side by side.
//   co_yield NowLoading::Instance()->ShowAndWaitFinish();
//   SequenceManager::Instance()->Load(SceneDefine::GetName(SceneDefine::StaticScene::Home));
class SequenceManager final : public SingletonComponent<SequenceManager>
{
public:
    class Controller;

    // Does the work of the jobs: the loading screen, whichever registered itself last.
    class ILoading
    {
    public:
        virtual ~ILoading() = default;
        virtual Routine Load(Ref<Controller> controller, Callback<void()> callback) = 0;
        virtual Routine LoadAdditive(Ref<Controller> controller, Callback<void()> callback) = 0;
        virtual Routine Unload(Ref<Controller> controller, Callback<void()> callback) = 0;
        virtual void Show() = 0;
        virtual void Hide() = 0;
    };
    Handle<ILoading> NowLoading;

    void Load(std::string scenePath, Callback<void()> callback = {}); // replaces the scenes; drops every other job
    // From now on nobody else leads anywhere until that scene is there: whoever is left behind may not know it yet.
    void LeaveAllFor(std::string scenePath);
    void LoadAdditive(std::string scenePath, Callback<void()> callback = {});
    void Unload(std::string sceneName, Callback<void()> callback = {});
    // For a routine to wait on; no Load drops these.
    Routine LoadAdditiveAsync(std::string scenePath, Callback<void()> callback = {});
    Routine UnloadAsync(std::string sceneName, Callback<void()> callback = {});

    static const std::string& Current() { return Scene::Active()->Name(); }

    // One object for the next scene. It stays until another one takes its place, or the scene takes it.
    template <class T>
    void SetTemporaryObject(Ref<T> object)
    {
        _bridgeObject = std::move(object);
    }
    void SetTemporaryObject(std::any object) { _bridgeObject = std::move(object); }
    template <class T>
    Ref<T> GetTemporaryObject() const // none when it is of another type
    {
        const auto* object = std::any_cast<Ref<T>>(&_bridgeObject);
        return object ? *object : nullptr;
    }
    template <class T>
    Ref<T> TakeTemporaryObject() // for one visit
    {
        auto object = GetTemporaryObject<T>();
        _bridgeObject.reset();
        return object;
    }

private:
    void OnSingletonAwake() override { Scene::KeepForever(GetSceneObject()); }
    void EachFrame() override;
    void Replace(std::string scenePath, Callback<void()> callback);
    Routine LoadAsync(std::string scenePath, Callback<void()> callback);
    void AddJob(Routine job);

    std::any _bridgeObject;
    std::vector<std::shared_ptr<Coroutine>> _jobs;
    int _loads = 0;
    bool _isLeavingAll = false;
};

// One scene operation. A scene with a directory comes in an asset bundle, one without is built in.
class SequenceManager::Controller final : public Tracked
{
public:
    explicit Controller(std::string_view scenePath);

    std::string Directory, LevelName; // "Scenes/Dungeon/", "Cove01"

    void LoadScene() { _load = Scene::Load(LevelName); }
    void LoadSceneAdditive(Callback<void()> completed = {});
    void UnloadScene() { _unload = Scene::Unload(LevelName); } // nothing when it is not loaded

    bool IsLoadDone() const { return !_load || _load->IsDone(); }
    bool IsUnloadDone() const { return !_unload || _unload->IsDone(); }
    Routine WaitForLoading();
    Routine WaitForUnloading();

    float Progress() const { return _load ? _load->Progress() : 0; }
    bool CanSceneActive() const { return !_load || _load->Progress() >= 0.9f; }
    void SetSceneActive(bool isAllowed); // whether the loaded scene may come up

private:
    std::shared_ptr<SceneOperation> _load, _unload;
};

} // namespace App
