/*
 * Checks a bundle list and searches it. The searches use places from Map and Dependencies as
 * indices into Nodes without a range check, so a list has to pass IsSound before it is searched.
 */
#include "assets/bundle/AssetBundleTreeExtensions.hpp"

#include "base/SafeFile.hpp"
#include "core/util/StringExtensions.hpp"

#include <algorithm>

namespace App
{

bool IsSound(const AssetBundleTree* bundles)
{
    // The sign is tested before the cast, which would turn -1 into a huge index.
    const auto isPlace = [bundles](int32_t place) { return place >= 0 && size_t(place) < bundles->Nodes.size(); };
    return std::ranges::all_of(bundles->Map, [&](const auto& entry) { return isPlace(entry.second); })
        && std::ranges::all_of(bundles->Nodes,
            [&](const auto& node)
            {
                return node && IsInnerPath(node->Path) && !node->Hash.empty()
                    && std::ranges::all_of(node->Dependencies, isPlace);
            });
}

Ref<AssetBundleNode> FindNode(const AssetBundleTree* bundles, std::string_view path, bool isRaw)
{
    if (!bundles)
        return nullptr;
    const std::string name = StringExtensions::ToLower(path);
    const auto found = bundles->Map.find(isRaw ? name : StringExtensions::GetPathWithoutExtension(name));
    return found == bundles->Map.end() ? nullptr : bundles->Nodes[size_t(found->second)];
}

std::set<int32_t> FindDependencies(const AssetBundleTree* bundles, const AssetBundleNode* node)
{
    std::set<int32_t> found;
    std::vector<const AssetBundleNode*> open{node};
    while (!open.empty())
    {
        node = open.back();
        open.pop_back();
        // A place is followed only when it is new, so circles end. If A needs B and B needs A,
        // starting from A finds both.
        for (const int32_t place : node->Dependencies)
            if (found.insert(place).second)
                open.push_back(bundles->Nodes[size_t(place)]);
    }
    return found;
}

} // namespace App
