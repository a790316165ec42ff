/*
 * Keeps the scenes, the active one and a queue of loads and unloads in one State, which World()
 * hands out. Load, LoadAdditive and Unload only queue an operation; Update takes the front one
 * forward over the frames, and Place then ends old scenes and builds the new one. FinishLoads
 * takes the placed operation off the queue and tells its handlers. Until it has run, Update goes
 * no further, so the two have to take turns.
 */
#include "engine/Scene.hpp"

#include "base/Log.hpp"
#include "engine/SceneBuilder.hpp"

#include <algorithm>
#include <deque>

namespace Engine
{

namespace
{

constexpr const char* ForeverName = "Forever"; // holds what survives scene changes; it is never active or unloaded

struct State
{
    std::vector<std::unique_ptr<Scene>> Scenes;
    std::deque<std::shared_ptr<SceneOperation>> Waiting;
    Scene* Active = nullptr;
    Scene::Builder Build = &SceneBuilder::BuildScene;
};

State& World()
{
    static State state;
    return state;
}

} // namespace

Scene* Scene::Active()
{
    if (!World().Active) // before the first load
    {
        World().Scenes.emplace_back(new Scene(""))->_isLoaded = true;
        World().Active = World().Scenes.back().get();
    }
    return World().Active;
}

const std::vector<std::unique_ptr<Scene>>& Scene::All() { return World().Scenes; }

Scene* Scene::Find(std::string_view name)
{
    for (const auto& scene : World().Scenes)
        if (scene->_name == name && scene->_isLoaded)
            return scene.get();
    return nullptr;
}

bool Scene::SetActive(std::string_view name)
{
    Scene* scene = Find(name);
    if (scene && name != ForeverName)
        World().Active = scene;
    return scene != nullptr;
}

void Scene::SetBuilder(Builder builder) { World().Build = std::move(builder); }

std::shared_ptr<SceneOperation> Scene::Load(std::string name)
{
    const auto operation = World().Waiting.emplace_back(std::make_shared<SceneOperation>());
    operation->_name = std::move(name);
    return operation;
}

std::shared_ptr<SceneOperation> Scene::LoadAdditive(std::string name)
{
    const auto operation = Load(std::move(name));
    operation->_kind = SceneOperation::Kind::Add;
    return operation;
}

std::shared_ptr<SceneOperation> Scene::Unload(std::string name)
{
    if (!Find(name))
        return nullptr;
    const auto operation = Load(std::move(name));
    operation->_kind = SceneOperation::Kind::Unload;
    return operation;
}

void Scene::Update()
{
    auto& waiting = World().Waiting;
    // At most one operation is placed per call: after Place the front one is marked, and the next
    // round of the loop returns.
    while (!waiting.empty())
    {
        SceneOperation& operation = *waiting.front();
        if (operation._isPlaced)
            return; // its components start in this frame
        if (operation._progress == 0)
        {
            operation._progress = 0.9f;
            return; // a load takes a frame at least, so that progress and activation can be seen
        }
        if (!operation._isAllowed)
            return;
        Place(operation);
    }
}

void Scene::Place(SceneOperation& operation)
{
    auto& scenes = World().Scenes;
    operation._isPlaced = true;

    // Objects know their scene, so the Scene itself is erased last, after EndFrame.
    const auto end = [&scenes](auto&& isMeant)
    {
        for (const auto& scene : scenes)
            if (isMeant(*scene))
                scene->DestroyObjects();
        Object::EndFrame(); // the old ones are gone before the new ones wake
        std::erase_if(scenes, [&](const auto& scene) { return isMeant(*scene); });
    };

    if (operation._kind == SceneOperation::Kind::Unload)
    {
        // Looked up anew, as an operation ahead in the queue may have ended the scene since Unload
        // was called.
        Scene* scene = Find(operation._name);
        if (!scene)
            return;
        end([scene](const Scene& other) { return &other == scene; });
        if (World().Active == scene)
        {
            const auto next = std::find_if(
                scenes.begin(), scenes.end(), [](const auto& other) { return other->_name != ForeverName; });
            World().Active = next == scenes.end() ? nullptr : next->get();
        }
        return;
    }

    if (operation._kind == SceneOperation::Kind::Load)
    {
        end([](const Scene& scene) { return scene._name != ForeverName; });
        // What it pointed to may be erased by now. Null also makes the new scene the active one
        // below, while Add leaves an active scene in its place.
        World().Active = nullptr;
    }
    Scene* scene = scenes.emplace_back(new Scene(operation._name)).get();
    if (!World().Active)
        World().Active = scene;

    // While _building is set, new roots stand in this scene, though Find passes over it until
    // _isLoaded is true. A failed build is logged and still leaves a scene that counts as loaded.
    _building = scene;
    SceneObject::Assemble(
        [&operation]() -> SceneObject*
        {
            if (!World().Build || !World().Build(operation._name))
                Shared::Log::Error("engine", "no scene ", operation._name);
            return nullptr;
        });
    _building = nullptr;
    scene->_isLoaded = true;
    SceneObject::Refresh(std::vector(scene->_roots));
}

void Scene::FinishLoads()
{
    auto& waiting = World().Waiting;
    while (!waiting.empty() && waiting.front()->_isPlaced)
    {
        // Holds the operation past pop_front, which comes first so that a handler of Completed
        // finds it off the queue and may ask for the next load.
        const auto operation = waiting.front();
        waiting.pop_front();
        operation->_progress = 1;
        operation->_isDone = true;
        operation->Completed();
    }
}

void Scene::DestroyObjects()
{
    // The list is emptied before the first Destroy, so that no change to _roots can upset the
    // loop.
    for (SceneObject* root : std::exchange(_roots, {}))
        root->Destroy();
}

void Scene::KeepForever(SceneObject* object)
{
    Scene* forever = Find(ForeverName);
    if (!forever)
    {
        forever = World().Scenes.emplace(World().Scenes.begin(), new Scene(ForeverName))->get();
        forever->_isLoaded = true;
    }
    if (object->_scene == forever && !object->_parent)
        return;
    // SetParent(nullptr) makes the object a root, and new roots go to _building. The former value
    // is put back, because this may be called in the middle of a build.
    Scene* const before = std::exchange(_building, forever);
    object->SetParent(nullptr);
    _building = before;
}

void Scene::Clear()
{
    World().Waiting.clear();
    for (const auto& scene : World().Scenes)
        scene->DestroyObjects();
    Object::EndFrame();
    World().Scenes.clear();
    World().Active = nullptr;
}

} // namespace Engine
