/*
 * Does the whole load in one Update: Load calls it at once, LoadAsync leaves it to the manager's
 * frame.
 */
#include "assets/ResourcesLoader.hpp"

#include "engine/assets/BuiltInAssets.hpp"

namespace App
{

void ResourcesLoader::Load(const QelAssetAddress& address)
{
    Begin(address);
    Update();
}

void ResourcesLoader::Update()
{
    std::vector<Asset> results = LoadBuiltIn(Path());
    std::erase_if(results, std::logical_not<>()); // damaged
    Finish(std::move(results));
}

} // namespace App
