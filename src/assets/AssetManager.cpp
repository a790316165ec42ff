/*
 * Shares one loader per path among all who ask. Start finds or creates the loader, attaches the
 * state, and either loads at once or queues the loader. EachFrame drives that queue, hands
 * failures to the player and drops loaders that are over. A failed loader stays queued in Stop
 * until it is retried or aborted.
 */
#include "assets/AssetManager.hpp"

#include "assets/AssetLoadError.hpp"
#include "assets/DefaultLoadSelector.hpp"
#include "base/Log.hpp"
#include "core/ErrorManager.hpp"
#include "core/util/StringExtensions.hpp"
#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(AssetManager)

namespace
{

void LogFault(const AssetLoader& loader) // the player only reads that something would not open
{
    Log::Warning("assets", loader.ErrorMessage(), ": ", loader.FullPath());
}

} // namespace

void AssetManager::OnSingletonAwake()
{
    // GetLoader asks from the back, so selectors pushed later get a path before this one.
    LoadSelectors.push_back(MakeRef<DefaultLoadSelector>());
    Scene::KeepForever(GetSceneObject());
}

void AssetManager::OnSingletonDestroy()
{
    for (const auto& [path, loader] : _resources) // loaders and those who wait for them hold each other
        loader->RemoveStateAll();
}

void AssetManager::EachFrame()
{
    // Backwards by index, because Update can run callbacks that start more loads; what they append
    // doesn't shift the entries still to come.
    for (size_t i = _loadings.size(); i-- > 0;)
    {
        if (i >= _loadings.size())
            continue; // cleared by somebody whose asset has come
        const Ref<AssetLoader> loader = _loadings[i];
        if (loader->Status() == LoadStatus::Loading)
            loader->Update();
        // TakeError turns Error into Stop, so one failure is reported once although the loader
        // stays in the list.
        if (loader->TakeError())
        {
            LogFault(*loader);
            ErrorManager::Instance()->RequestError(MakeRef<AssetLoadError>(loader));
        }
    }
    // A loader in Stop is not over, so IsLoading stays true while the player is being asked.
    std::erase_if(_loadings, [](const auto& loader) { return loader->IsOver(); });
}

SceneObject* AssetManager::Instantiate(const QelAssetAddress& address, SceneObject* parent, bool worldPositionStays)
{
    const auto source = GetObject<Template>(address);
    if (!source || !parent || !worldPositionStays)
        return source ? Engine::Instantiate(source, parent) : nullptr;
    return SceneObject::Assemble(
        [&]
        {
            SceneObject* object = Engine::Instantiate(source);
            object->SetParent(parent);
            return object;
        });
}

Ref<AssetLoader> AssetManager::GetLoader(const QelAssetAddress& address) const
{
    for (auto selector = LoadSelectors.rbegin(); selector != LoadSelectors.rend(); ++selector)
        if (auto loader = (*selector)->Select(address))
            return loader;
    return nullptr;
}

Ref<AssetLoader> AssetManager::Find(const std::string& path) const
{
    const auto found = _resources.find(StringExtensions::ToLower(path));
    return found == _resources.end() ? nullptr : found->second;
}

void AssetManager::Start(const Ref<ILoadState>& state, Ref<AssetLoader> loader, bool isSync)
{
    const QelAssetAddress& address = state->Address();
    const Ref<AssetLoader> known = Find(address.Path);
    // A loader already registered for the path wins over the one handed in.
    if (known)
        loader = known;
    else if (!loader)
        loader = GetLoader(address);
    if (!loader)
        return;

    if (address.Static)
        loader->MakeStatic();
    // Attached before loading, so that a load finishing inside this call finds its state waiting.
    // If the loader is complete already, AddState tells the state right away.
    state->Attach(loader);
    if (state->WantsToBeTold())
        loader->AddState(state);
    if (known)
        return;

    // "ui/Tab" and "UI/tab" both give "ui/tab" and share one entry.
    const std::string key = StringExtensions::ToLower(address.Path);
    // Registered before the load, since a callback may ask for the same path again.
    _resources[key] = loader;
    if (!isSync)
    {
        _loadings.push_back(loader);
        loader->LoadAsync(address);
        return;
    }
    loader->Load(address);
    if (loader->Status() == LoadStatus::Error)
    {
        // Nobody drives it any more: the next one who asks for the path begins anew.
        LogFault(*loader);
        // Makes the failure final; the caller's state still holds this loader and reports IsError.
        loader->Abort();
        loader->Unload();
        _resources.erase(key);
    }
}

Routine AssetManager::WaitForLoading()
{
    while (IsLoading())
        co_yield Frame{};
}

void AssetManager::Clear(bool excludeStatic, bool removeState) { Clear(excludeStatic, removeState, false); }
void AssetManager::ForceClear(bool excludeStatic, bool removeState) { Clear(excludeStatic, removeState, true); }

void AssetManager::Clear(bool excludeStatic, bool removeState, bool isForced)
{
    // With excludeStatic, static loaders stay even in a forced clear. Otherwise only an unforced
    // clear spares a loader, and only while somebody holds a reference.
    const auto isKept = [&](const auto& loader)
    { return (excludeStatic && loader->IsStatic()) || (!isForced && !loader->IsFree()); };

    if (isForced)
        _keptByPath.clear();
    std::map<std::string, Ref<AssetLoader>> kept;
    for (const auto& [path, loader] : _resources)
        if (isKept(loader))
        {
            kept.emplace(path, loader);
            if (removeState)
                loader->RemoveStateAll();
        }
        else
        {
            if (loader->Status() != LoadStatus::Complete)
                loader->Abort(); // whoever still waits for it doesn't wait in vain
            loader->Unload();
        }
    _resources = std::move(kept);
    std::erase_if(_loadings, [&](const auto& loader) { return !isKept(loader); });
    OnClear(excludeStatic, isForced);
}

} // namespace App
