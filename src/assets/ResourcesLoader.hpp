#pragma once
#include "assets/AssetLoader.hpp"

namespace App
{

// For assets that are built into the app.
class ResourcesLoader final : public AssetLoader
{
public:
    void Load(const QelAssetAddress& address) override;
    void LoadAsync(const QelAssetAddress& address) override { Begin(address); }
    void Update() override;
};

} // namespace App
