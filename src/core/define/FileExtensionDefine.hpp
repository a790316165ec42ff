#pragma once
#include "core/App.hpp"

#include <string_view>

// With their dot, and in lower case only.
namespace App::FileExtensionDefine
{

constexpr std::string_view Acb = ".acb", Awb = ".awb"; // sound cue sheets
constexpr std::string_view Usm = ".usm", Mp4 = ".mp4"; // movies
constexpr std::string_view Json = ".json", Jpg = ".jpg", Bytes = ".bytes";

constexpr bool IsAudio(std::string_view ext) { return ext == Acb || ext == Awb; }
constexpr bool IsRawAsset(std::string_view ext) { return IsAudio(ext) || ext == Usm || ext == Mp4; }

} // namespace App::FileExtensionDefine
