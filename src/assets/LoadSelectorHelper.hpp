#pragma once
#include "assets/AssetLoader.hpp"

#include <functional>
#include <map>
#include <string_view>

namespace App
{

// Rules for selectors that go by where a path stands or how it ends. Upper and lower case differ.
//   _rules.AddExtensionRule<StoryLoader>(".story");
//   return _rules.SelectLoaderByExtensionRule(address.Path);
class LoadSelectorHelper
{
public:
    // A second rule for the same is an error.
    template <class Loader>
    void AddRootDirectoryRule(const std::string& path)
    {
        Add(_rootDirectories, path, &MakeRef<Loader>);
    }
    template <class Loader>
    void AddDirectoryRule(const std::string& path)
    {
        Add(_directories, path, &MakeRef<Loader>);
    }
    template <class Loader>
    void AddExtensionRule(const std::string& ext)
    {
        Add(_extensions, ext, &MakeRef<Loader>);
    }

    // None when there is no rule.
    Ref<AssetLoader> SelectLoaderByRootDirectoryRule(std::string_view path) const;
    Ref<AssetLoader> SelectLoaderByDirectoryRule(std::string_view path) const;
    Ref<AssetLoader> SelectLoaderByExtensionRule(std::string_view path) const;

private:
    using Rules = std::map<std::string, std::function<Ref<AssetLoader>()>, std::less<>>;
    static void Add(Rules& rules, const std::string& text, Rules::mapped_type factory);
    static Ref<AssetLoader> Select(const Rules& rules, const std::string& text);

    Rules _rootDirectories, _directories, _extensions;
};

} // namespace App
