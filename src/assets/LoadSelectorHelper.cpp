/*
 * Picks a loader factory by exact match on one part of the path, and makes a new loader with it.
 */
#include "assets/LoadSelectorHelper.hpp"

#include <filesystem>
#include <stdexcept>

namespace App
{

using std::filesystem::path;

void LoadSelectorHelper::Add(Rules& rules, const std::string& text, Rules::mapped_type factory)
{
    if (!rules.emplace(text, std::move(factory)).second)
        throw std::runtime_error("a second rule for " + text);
}

Ref<AssetLoader> LoadSelectorHelper::Select(const Rules& rules, const std::string& text)
{
    const auto found = rules.find(text);
    return found == rules.end() ? nullptr : found->second();
}

Ref<AssetLoader> LoadSelectorHelper::SelectLoaderByRootDirectoryRule(std::string_view asset) const
{
    // "ui/icons/a.png" looks up "ui"; a path without a slash is looked up whole.
    return Select(_rootDirectories, std::string(asset.substr(0, asset.find('/'))));
}

Ref<AssetLoader> LoadSelectorHelper::SelectLoaderByDirectoryRule(std::string_view asset) const
{
    // The same path looks up "ui/icons" here, so a rule for "ui" doesn't cover its subdirectories.
    return Select(_directories, path(asset).parent_path());
}

Ref<AssetLoader> LoadSelectorHelper::SelectLoaderByExtensionRule(std::string_view asset) const
{
    return Select(_extensions, path(asset).extension());
}

} // namespace App
