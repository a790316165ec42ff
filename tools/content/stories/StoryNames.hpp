#pragma once
#include "base/Json.hpp"
#include "tools/content/TableFile.hpp"

#include <string>
#include <vector>

namespace Content
{

// What stories call people, places, sounds and everything else, and the rows that are meant. Where a row has a name of
// its own, that counts; content/stories/names.json has the others.
class StoryNames
{
public:
    // Throws for a damaged list.
    StoryNames(const Tables& tables, const std::string& path);

    bool IsKnown(const std::string& kind, const std::string& name) const; // also what nobody has made yet
    int64_t Find(const std::string& kind, const std::string& name) const; // 0 for what nobody has made yet
    std::vector<std::string> All(const std::string& kind) const;

    std::string ShownNameOf(const std::string& person) const; // in the language that is packed
    int32_t WrittenLevelOf(const std::string& word) const; // once it stands in the book
    std::string WithReadings(std::string japanese) const; // over the words that school doesn't teach
    std::string HeardAt(const std::string& place) const; // the ambience of a place; empty for none
    std::string CueOfFace(const std::string& face) const; // "Glad": the phrase that comes with it; empty for none
    // Knee-up, else the head. Some people have a whole one that is "unlit" or "cooking".
    int64_t FindBody(const std::string& person, bool isWhole, const std::string& pose = {}) const;
    int64_t FindFace(const std::string& person, const std::string& face) const;
    int64_t FindKnot(const std::string& person, bool isClose) const; // 0 for none

private:
    const TableFile* Table(const std::string& record) const;
    const TableFile::Row* RowOf(const std::string& kind, const std::string& name) const; // null until somebody makes it
    const std::string& Listed(const std::string& kind, const std::string& name) const; // itself unless the list has it

    const Tables& _tables;
    const Shared::Json _list;
};

// "Tarry, enters right": the words between the marks, without the blanks before them.
std::vector<std::string> SplitWords(std::string_view text, char mark = ',');

} // namespace Content
