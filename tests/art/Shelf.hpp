#pragma once
#include "assets/AssetManager.hpp"
#include "core/ErrorManager.hpp"
#include "engine/FrameLoop.hpp"

#include <functional>

// Where a test's assets come from: it makes them for every path, and hands them over once it is open.
class Shelf final : public App::AssetLoader
{
public:
    static inline bool IsOpen = false;
    static inline int Loads = 0;
    static inline std::function<std::vector<Engine::Asset>(const std::string& path)> Make; // nothing: it fails

    static void Start()
    {
        IsOpen = false;
        Loads = 0;
        auto* managers = new Engine::SceneObject("Managers");
        managers->Add<App::ErrorManager>();
        managers->Add<App::AssetManager>()->LoadSelectors = {Shared::MakeRef<Selector>()};
    }
    static void Open()
    {
        IsOpen = true;
        Engine::FrameLoop::RunFrame();
    }

    void Load(const App::QelAssetAddress& address) override { LoadAsync(address); }
    void LoadAsync(const App::QelAssetAddress& address) override
    {
        Begin(address);
        ++Loads;
    }
    void Update() override
    {
        if (IsOpen)
            Finish(Make(Path()));
    }

private:
    // Everything lies there, but for "elsewhere".
    struct Selector final : App::ILoadSelector
    {
        Shared::Ref<App::AssetLoader> Select(const App::QelAssetAddress& address) override
        {
            return address.Path.ends_with("elsewhere") ? nullptr : Shared::MakeRef<Shelf>();
        }
    };
};
