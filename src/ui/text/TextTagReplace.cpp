/*
 * Swaps the short font and material tags in a text for tags with paths. Replace has Setup build
 * the table of pairs the first time a text holds such a tag, then runs each pair over the text in
 * turn.
 */
#include "ui/text/TextTagReplace.hpp"

#include "core/util/StringExtensions.hpp"
#include "data/queries/text/MstFontRecordExtensions.hpp"
#include "records/master/text.hpp"

namespace App
{

namespace
{

constexpr std::string_view Font = "<font=", Material = "<material=";

// The closing ">" is part of the tag, so "<font=Talk>" doesn't match the start of
// "<font=TalkBold>".
std::string Tag(std::string_view kind, std::string_view name) { return std::string(kind).append(name).append(">"); }

} // namespace

void TextTagReplace::Setup()
{
    if (std::exchange(_setupFinished, true))
        return;
    const MasterdataAccessor& master = Master();
    const auto materials = master.Get<MstFontMaterialRecord>();
    for (const auto& font : master.Get<MstFontRecord>())
    {
        // A font skipped here brings no material tags either.
        if (font.Id < 1 || font.ParentPath.IsAbsent() || font.TagName.empty())
            continue;
        _tags.emplace_back(Tag(Font, font.Name), Tag(Font, GetPath(&font)));
        for (const auto& [name, path] : GetTagNameToMaterialPaths(materials, &font))
            _tags.emplace_back(Tag(Material, name), Tag(Material, path));
    }
}

std::string TextTagReplace::Replace(std::string message)
{
    if (message.find(Font) == message.npos && message.find(Material) == message.npos)
        return message;
    Setup();
    for (const auto& [tag, path] : _tags)
        message = StringExtensions::ReplaceAll(std::move(message), tag, path);
    return message;
}

} // namespace App
