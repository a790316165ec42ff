#pragma once
#include "assets/AssetManager.hpp"
#include "core/ErrorManager.hpp"
#include "engine/draw/Pictures.hpp"
#include "engine/FrameLoop.hpp"

#include <functional>

// Where a test's assets come from: it makes them for every path, and hands them over once it is open.
class Shelf final : public App::AssetLoader
{
public:
    static inline bool IsOpen = false;
    static inline int Loads = 0;
    // A picture, unless the test says otherwise; nothing: it fails.
    static inline std::function<std::vector<Engine::Asset>(const std::string& path)> Make;

    static void Start()
    {
        IsOpen = false;
        Loads = 0;
        Make = [](const std::string&)
        { return std::vector{Engine::Asset("picture", Shared::MakeRef<const Engine::Picture>())}; };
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
