/*
 * Builds the asset paths of a font and its materials by putting the font's ParentPath directly
 * before the name, so any separator must already be in ParentPath.
 */
#include "data/queries/text/MstFontRecordExtensions.hpp"

#include "records/master/text.hpp"

namespace App
{

std::string GetPath(const MstFontRecord* font) { return font ? font->ParentPath + font->FontName : ""; }

std::map<std::string, std::string> GetTagNameToMaterialPaths(
    const MasterTable<MstFontMaterialRecord>& table, const MstFontRecord* font)
{
    std::map<std::string, std::string> paths;
    // A null font gives an empty map, and of two rows with the same tag the later one wins.
    for (const auto& material : table)
        if (font && material.FontId == font->Id && !material.TagName.empty() && !material.MaterialName.empty())
            paths[material.TagName] = font->ParentPath + material.MaterialName;
    return paths;
}

} // namespace App
