#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/text_names.hpp"

#include <map>
#include <string>

namespace App
{

std::string GetPath(const MstFontRecord* font);
// The font's looks, by the tags that texts ask for them with.
std::map<std::string, std::string> GetTagNameToMaterialPaths(
    const MasterTable<MstFontMaterialRecord>& table, const MstFontRecord* font);

} // namespace App
