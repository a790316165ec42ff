#pragma once
#include "engine/Platform.hpp"

#include <array>
#include <string_view>

// The design tables that come with the app, so that it has texts and settings before it has talked to a server.
namespace App::StreamingAssetsMaster
{

struct MasterJsonNamePair
{
    std::string_view RecordTypeName;
    std::string_view JsonName; // without its extension, what the table's cache file is called at first
    std::string_view SaveName; // of the file below "Mst", which ends in ".save"
};

inline constexpr std::array<MasterJsonNamePair, 6> MasterTableFileNames = {{
    {"MstMessageRecord", "mst_message.json", "mst_0000.json"},
    {"MstResCodeMessageRecord", "mst_res_code_message.json", "mst_0001.json"},
    {"MstBundleDownloadFilterRecord", "mst_bundle_download_filter.json", "mst_0002.json"},
    {"MstWebParamRecord", "mst_web_param.json", "mst_0003.json"},
    {"MstWordUsableListRecord", "mst_word_usable_list.json", "mst_0004.json"},
    {"MstCommonSettingParamRecord", "mst_common_setting_param.json", "mst_0005.json"},
}};

// The file of a table, in the language of the moment.
std::string GetPath(const MasterJsonNamePair& table, const std::string& builtIn = Engine::Folders::BuiltIn());

// Fills those that are still empty, or all of them; false when one of them stays so.
bool Load(const std::string& builtIn = Engine::Folders::BuiltIn(), bool isReplacing = false);

} // namespace App::StreamingAssetsMaster
