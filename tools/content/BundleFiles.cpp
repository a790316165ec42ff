#include "tools/content/BundleFiles.hpp"

#include "base/SafeFile.hpp"
#include "core/util/StringExtensions.hpp"
#include "engine/Clip.hpp"

#include <filesystem>

namespace Content
{

using namespace Shared;
using App::StringExtensions::ReplaceAll;

std::vector<std::string> ReadTexts(const Json* value)
{
    std::vector<std::string> texts;
    if (value && value->Is() == Json::Kind::Text)
        texts.push_back(value->Text());
    else if (value)
        for (const Json& text : value->Expect(Json::Kind::List).Items())
            texts.push_back(text.Text());
    return texts;
}

BundleFiles::BundleFiles(const std::string& contentFolder, const std::string& builtFolder)
{
    for (const std::string& folder : {contentFolder, builtFolder})
        if (std::filesystem::is_directory(folder))
            for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
                if (entry.is_regular_file())
                    Add(std::filesystem::relative(entry.path(), folder), entry.path());
}

// Of a set of clips each can be had by itself.
void BundleFiles::Add(const std::string& file, const std::string& path)
{
    _files.emplace(file, path);
    if (!file.starts_with(Engine::Clip::Folder))
        return;
    const Json clips = Json::Parse(ReadWholeFile(path).value_or(""), path);
    for (const Json& clip : clips.Items())
        _files.emplace(file + "#" + clip.Key(), path);
}

bool BundleFiles::ForEach(const Json& entry, const std::function<void()>& handle)
{
    const Json* list = entry.Find("each");
    std::vector<std::string> each = list ? ReadTexts(list) : std::vector<std::string>{""};
    if (each.size() == 1 && each[0].find('*') != std::string::npos) // what the star stands for in the files' names
    {
        const auto found = Find(Json(*list, "*", list->Text()));
        each.clear();
        for (const auto& [name, file] : found)
            each.push_back(name);
    }
    for (const std::string& one : each)
    {
        _each = one;
        handle();
    }
    return !each.empty();
}

std::string BundleFiles::Fill(const std::string& text) const
{
    return ReplaceAll(ReplaceAll(text, "{}", _each), "{language}", Language);
}

std::vector<BundleFiles::Source> BundleFiles::Find(const Json& member) const
{
    std::vector<Source> found;
    for (const std::string& text : ReadTexts(&member))
    {
        const std::string pattern = Fill(text), name = Fill(member.Key());
        const size_t star = pattern.find('*');
        if (star == std::string::npos && _files.contains(pattern))
            found.emplace_back(name, pattern);
        if (star == std::string::npos)
            continue;
        const std::string_view before = std::string_view(pattern).substr(0, star);
        const std::string_view after = std::string_view(pattern).substr(star + 1);
        for (const auto& [file, path] : _files)
            if (file.size() > before.size() + after.size() && file.starts_with(before) && file.ends_with(after))
                found.emplace_back(
                    ReplaceAll(name, "*", file.substr(star, file.size() - before.size() - after.size())), file);
    }
    return found;
}

std::string BundleFiles::Read(const std::string& file) const { return ReadWholeFile(_files.at(file)).value_or(""); }

std::set<std::string> BundleFiles::AllNames(const std::string& contentFolder, const std::string& builtFolder)
{
    const std::string path = contentFolder + "/bundles.json";
    const auto text = ReadWholeFile(path);
    BundleFiles files(contentFolder, text ? builtFolder : "");
    for (const auto& [plan, place] : std::map(files._files))
        if (const std::string map = std::filesystem::path(plan).stem(); plan.starts_with("maps/"))
            files._files.insert({{"scenes/" + map + ".json", place}, {"scenes/" + map + "Night.json", place}});
    std::set<std::string> names;
    for (const auto& [file, place] : files._files)
        names.insert(file);
    const Json list = Json::Parse(text.value_or("{}"), path);
    for (const Json& entry : list.Expect(Json::Kind::Object).Items())
        files.ForEach(entry,
            [&]
            {
                for (const char* part : {"assets", "files"})
                    if (const Json* members = entry.Find(part))
                        for (const Json& member : members->Expect(Json::Kind::Object).Items())
                            for (const auto& [name, file] : files.Find(member))
                                names.insert({name, App::StringExtensions::ToLower(name)});
            });
    return names;
}

} // namespace Content
