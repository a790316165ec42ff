#pragma once
#include "assets/AssetManager.hpp"
#include "assets/bundle/AssetBundleLoadSelector.hpp"
#include "assets/bundle/AssetBundleManager.hpp"
#include "audio/CueLoadSelector.hpp"
#include "base/SafeFile.hpp"
#include "engine/Platform.hpp"
#include "storage/Serializer.hpp"

#include <stdexcept>

// The bundles that players download, for targets that depend on pack_bundles. The language is "En" or "Ja".
inline std::string GameAssetFolder(const std::string& language)
{
    return Engine::Folders::BuiltIn() + "/assets/v111quorra/Android_" + language;
}

inline Shared::Ref<Shared::AssetBundleTree> ListGameAssets(const std::string& language)
{
    using namespace App;
    const std::string folder = GameAssetFolder(language);
    const auto list = Serializer::FromBytes<AssetBundleTree>(SerializeType::MessagePack,
        Serializer::Decipher(ReadWholeFile(folder + "/files.data").value_or("")).value_or(""));
    if (!list)
        throw std::runtime_error("no list of bundles in " + folder);
    return list;
}

// From now on assets are the game's own, out of those bundles, as if they had come with the app.
inline void OpenGameAssets(const std::string& language)
{
    using namespace App;
    const auto list = ListGameAssets(language);
    for (const auto& node : list->Nodes)
        node->Local = true;
    AssetBundleManager::LocalAssetPath = GameAssetFolder(language);
    AssetBundleManager::Instance()->SetBundleList(list);
    AssetManager::Instance()->LoadSelectors = {MakeRef<AssetBundleLoadSelector>(), MakeRef<CueLoadSelector>()};
}
