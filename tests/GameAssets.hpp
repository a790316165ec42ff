#pragma once
#include "assets/AssetManager.hpp"
#include "assets/bundle/AssetBundleLoadSelector.hpp"
#include "assets/bundle/AssetBundleManager.hpp"
#include "audio/CueLoadSelector.hpp"
#include "base/SafeFile.hpp"
#include "engine/Platform.hpp"
#include "storage/Serializer.hpp"

#include <stdexcept>

// From now on assets are the game's own, out of the bundles that players download, as if they had come with the app;
// for targets that depend on pack_bundles. The language is "En" or "Ja".
inline void OpenGameAssets(const std::string& language)
{
    using namespace App;
    const std::string folder = Folders::BuiltIn() + "/assets/v111quorra/Android_" + language;
    const auto list = Serializer::FromBytes<AssetBundleTree>(SerializeType::MessagePack,
        Serializer::Decipher(ReadWholeFile(folder + "/files.data").value_or("")).value_or(""));
    if (!list)
        throw std::runtime_error("no list of bundles in " + folder);
    for (const auto& node : list->Nodes)
        node->Local = true;
    AssetBundleManager::LocalAssetPath = folder;
    AssetBundleManager::Instance()->SetBundleList(list);
    AssetManager::Instance()->LoadSelectors = {MakeRef<AssetBundleLoadSelector>(), MakeRef<CueLoadSelector>()};
}
