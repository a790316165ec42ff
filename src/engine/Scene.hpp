#pragma once
#include "engine/Callback.hpp"
#include "engine/SceneObject.hpp"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Engine
{

// A load or an unload under way; asked for now, carried out from the next frame on, in the order asked.
class SceneOperation : public Tracked
{
public:
    bool IsDone() const { return _isDone; } // the created handlers have run and the components have started
    float Progress() const { return _progress; }
    // While false, the load stops at 0.9 and holds up every later one.
    void AllowActivation(bool isAllowed) { _isAllowed = isAllowed; }

    Event<> Completed;

private:
    friend class Scene;
    enum class Kind
    {
        Load,
        Add,
        Unload
    };
    Kind _kind = Kind::Load;
    std::string _name;
    float _progress = 0;
    bool _isDone = false, _isAllowed = true, _isPlaced = false;
};

// A tree of objects that comes and goes as a whole. One scene is the active one: new objects stand there.
class Scene
{
public:
    static std::shared_ptr<SceneOperation> Load(std::string name); // replaces every scene
    static std::shared_ptr<SceneOperation> LoadAdditive(std::string name);
    static std::shared_ptr<SceneOperation> Unload(std::string name); // null when no such scene is loaded

    static Scene* Active();
    static bool SetActive(std::string_view name); // false when no such scene is loaded
    static Scene* Find(std::string_view name); // null when it is not loaded
    static const std::vector<std::unique_ptr<Scene>>& All();

    // Lets an object, with everything below it, survive scene changes.
    static void KeepForever(SceneObject* object);

    // The first component that is a T in any scene, hidden ones aside; its created handler may not have run yet.
    template <class T>
    static Handle<T> FindComponent();

    const std::string& Name() const { return _name; }
    bool IsLoaded() const { return _isLoaded; }
    const std::vector<SceneObject*>& Roots() const { return _roots; }

    // The frame loop's part: goes on with the operations, before and after the components' starts.
    static void Update();
    static void FinishLoads();

    // Makes a scene's objects and binds their fields; they wake afterwards. False when there is no such scene.
    // Unless a test says otherwise, scenes/NAME.json tells it.
    using Builder = std::function<bool(const std::string& name)>;
    static void SetBuilder(Builder builder);

    // Ends everything: every object of every scene.
    static void Clear();

private:
    friend class SceneObject;
    explicit Scene(std::string name) : _name(std::move(name)) {}
    void DestroyObjects();
    static void Place(SceneOperation& operation);

    static inline Scene* _building = nullptr; // new roots stand here while it is being made

    std::string _name;
    std::vector<SceneObject*> _roots;
    bool _isLoaded = false;
};

template <class T>
Handle<T> Scene::FindComponent()
{
    for (const auto& scene : All())
        for (const SceneObject* root : scene->Roots())
            if (Handle<T> found = root->GetInChildren<T>())
                return found;
    return nullptr;
}

} // namespace Engine
