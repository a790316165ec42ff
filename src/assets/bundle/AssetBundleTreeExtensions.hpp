#pragma once
#include "core/App.hpp"
#include "records/assets/bundle.hpp"

#include <set>

namespace App
{

// Whether a list that came from outside may be used: no path leads out of its folder, every place is one in Nodes.
bool IsSound(const AssetBundleTree* bundles);

// The bundle of an asset, none without one. A raw file is found with its extension, anything else without.
Ref<AssetBundleNode> FindNode(const AssetBundleTree* bundles, std::string_view path, bool isRaw);

// The places of all that a bundle needs, directly or not; of itself too when others need it in turn.
std::set<int32_t> FindDependencies(const AssetBundleTree* bundles, const AssetBundleNode* node);

} // namespace App
