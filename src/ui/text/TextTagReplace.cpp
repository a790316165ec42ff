#include "ui/text/TextTagReplace.hpp"

#include "data/queries/text/MstFontRecordExtensions.hpp"
#include "records/master/text.hpp"

namespace App
{

namespace
{

constexpr std::string_view Font = "<font=", Material = "<material=";

std::string Tag(std::string_view kind, std::string_view name) { return std::string(kind).append(name).append(">"); }

void ReplaceAll(std::string& text, const std::vector<std::pair<std::string, std::string>>& tags)
{
    for (const auto& [from, to] : tags)
        for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size())
            text.replace(at, from.size(), to);
}

} // namespace

void TextTagReplace::Setup()
{
    if (std::exchange(_setupFinished, true))
        return;
    const MasterdataAccessor& master = MasterdataAccessor::Instance();
    const auto materials = master.Get<MstFontMaterialRecord>();
    for (const auto& font : master.Get<MstFontRecord>())
    {
        if (font.Id < 1 || font.ParentPath.IsAbsent() || font.TagName.empty())
            continue;
        _fontTags.emplace_back(Tag(Font, font.Name), Tag(Font, GetPath(&font)));
        for (const auto& [name, path] : GetTagNameToMaterialPaths(materials, &font))
            _materialTags.emplace_back(Tag(Material, name), Tag(Material, path));
    }
}

std::string TextTagReplace::Replace(std::string message)
{
    const bool hasFont = message.find(Font) != message.npos, hasMaterial = message.find(Material) != message.npos;
    if (hasFont || hasMaterial)
        Setup();
    if (hasFont)
        ReplaceAll(message, _fontTags);
    if (hasMaterial)
        ReplaceAll(message, _materialTags);
    return message;
}

} // namespace App
