#pragma once
#include "base/Json.hpp"

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace Content
{

// One text, or a list of them; none: nothing.
std::vector<std::string> ReadTexts(const Shared::Json* value);

// The files of the content and of the build, and which of them an entry of bundles.json means.
class BundleFiles
{
public:
    using Source = std::pair<std::string, std::string>; // a name, and a file

    BundleFiles(const std::string& contentFolder, const std::string& builtFolder);

    // Once for everything that {} stands for in it; false when that is nothing.
    bool ForEach(const Shared::Json& entry, const std::function<void()>& handle);

    // {"Audio/*": "sounds/*"}: the star stands for the same in both.
    std::vector<Source> Find(const Shared::Json& member) const;
    std::string Fill(const std::string& text) const;
    std::string Read(const std::string& file) const;

    // By which the game can ask for something: the files themselves, and what bundles.json gives, also in lower case,
    // for there the game doesn't care.
    static std::set<std::string> AllNames(const std::string& contentFolder, const std::string& builtFolder);

    std::string Language = "ja"; // what {language} stands for

private:
    void Add(const std::string& file, const std::string& path);

    std::map<std::string, std::string> _files; // "templates/ui/Tab.json", "clips/person.json#Run", and where they stand
    std::string _each; // what {} stands for
};

} // namespace Content
