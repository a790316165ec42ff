#pragma once
#include "core/App.hpp"

#include <string>

namespace App
{

// What a screen asks for: Load<Template>("ui/Tab"), or {"ui/Tab", true} for what ordinary clears keep.
struct QelAssetAddress
{
    QelAssetAddress(std::string path, bool isStatic = false) : Path(std::move(path)), Static(isStatic) {}
    QelAssetAddress(const char* path) : Path(path) {}

    std::string Path; // with forward slashes, upper or lower case
    bool Static = false;
};

} // namespace App
