/*
 * Collects what is on offer and what is taken, and tells the difference. AddField merges what is
 * known of one field over the classes that share it, AddTexts keeps the message names that no
 * scanned file mentions, and Tell takes away the names listed in unused.json. Tell sees only what
 * was added before it, so it comes last.
 */
#include "tools/content/Unused.hpp"

#include "base/SafeFile.hpp"

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <unordered_set>

namespace Content
{

using Shared::Json;

namespace
{

constexpr const char *Messages = "MstMessage.json", *Kept = "unused.json";

// Every word and number of a folder's files.
void ReadWords(const std::string& folder, std::unordered_set<std::string>& words)
{
    if (!std::filesystem::is_directory(folder))
        return;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
    {
        const auto kind = entry.path().extension(), name = entry.path().filename();
        // The message table and the kept list hold these names themselves; if they were read, a
        // text would count as used just because it exists.
        if ((kind != ".json" && kind != ".cpp" && kind != ".hpp") || name == Messages || name == Kept)
            continue;
        const std::string text = Shared::ReadWholeFile(entry.path()).value_or("");
        const auto isPart = [](unsigned char c) { return std::isalnum(c) || c == '_'; };
        for (auto end = text.begin(); end != text.end();)
        {
            const auto start = std::find_if(end, text.end(), isPart);
            end = std::find_if_not(start, text.end(), isPart);
            words.emplace(start, end);
        }
    }
}

} // namespace

void Unused::AddField(const Field& field, const std::string& className, bool isFilled)
{
    // The key is a view, so the characters of the name must outlive this object.
    Use& use = _fields.try_emplace(field, Use{className}).first->second;
    // The smallest class name wins, so the lines told don't depend on the order of the calls.
    use.FirstClass = std::min(use.FirstClass, className);
    use.IsFilled |= isFilled;
}

void Unused::AddTexts(const std::string& folder, const TableFile& messages)
{
    std::unordered_set<std::string> words, numbers;
    for (const char* part : {"", "/../src", "/../server"})
        ReadWords(folder + part, words);
    ReadWords(folder + "/maps", numbers); // a plan says a text by its number
    for (const TableFile::Row& row : messages.Rows())
        if (const auto* type = messages.Find(row, "MsgType"); type && type->Source
            && type->Source->Is() == Json::Kind::Text && !words.contains(type->Source->Text())
            && !numbers.contains(std::to_string(row.Cells[0].Number)))
            _texts.insert(type->Source->Text());
}

std::set<std::string> Unused::Tell(const std::string& folder) const
{
    std::set<std::string> kept, lines;
    const Json lists = Json::Parse(Shared::ReadWholeFile(folder + "/" + Kept).value_or("{}"), Kept);
    for (const Json& list : lists.Items())
        for (const Json& name : list.Items())
            kept.insert(name.Text());
    // A name that excuses something is erased, so what is left in kept at the end excuses nothing
    // any more and is told as well.
    for (const auto& [field, use] : _fields)
        if (const std::string name = use.FirstClass + "." + std::string(field.first);
            !use.IsFilled && !kept.erase(name))
            lines.insert(name + " is optional, and nothing fills it");
    for (const std::string& text : _texts)
        if (!kept.erase(text))
            lines.insert("the text " + text + " is named by nobody");
    for (const std::string& name : kept)
        lines.insert(std::string(Kept) + ": " + name + " is used, or gone");
    return lines;
}

} // namespace Content
