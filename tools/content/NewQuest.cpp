/*
 * Makes a new quest by copying the rows of an example quest, of its story and, if wanted, of its
 * foe, under ids that are still free. Each group of tables has an owner, which knows the digits
 * its ids begin with and those that replace them. All owners must get their new digits before the
 * copying starts, since a row of one may refer to rows of another. The changed tables are kept as
 * text in memory, joined by a map, a story and a scene, and written only at the end.
 */
#include "tools/content/NewQuest.hpp"

#include "base/SafeFile.hpp"
#include "tools/content/TableFile.hpp"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <filesystem>
#include <ostream>

namespace Content
{

using Shared::Json;

namespace
{

// Whose rows are copied: those whose ids begin with Start, which becomes that of the new ones.
struct Owner
{
    // Compared as decimal digits, not as a number, so it covers ids of different lengths: with
    // Start 200001, both 2000011 and 20000102 belong to it.
    std::string Start;
    // Names without "Record". A table must not be listed by two owners: OwnerOf stops at the
    // first, and a second CopyTable would begin again from the file and replace the first copy.
    std::vector<std::string> Tables;
    std::string NewStart{};
};

// "A Boat Is Mostly Patience", the quest in the Yard, and the Ticket Crab.
Owner Quest()
{
    return {"200001",
        {"MstQuest", "MstQuestElement", "MstQuestReward", "MstQuestRewardSet", "MstQuestSet", "MstWorldMapPlace",
            "MstWorldMapPlaceNavigate", "MstWorldMapPlaceQuestNavigate", "MstWorldMapPlaceNavigateMessage",
            "MstDungeon", "MstDungeonEventBattle", "MstDungeonEnemy", "MstDungeonEnemyLottery", "MstEnemySet",
            "MstDungeonTreasure", "MstTreasure", "MstTreasureFix"}};
}
Owner Story() { return {"2000401", {"MstDramaScene"}}; }
Owner Foe()
{
    return {"1010100101000",
        {"MstEnemy", "MstEnemyActionRuleSet", "MstEnemyActionRuleTurn", "MstEnemySkillSet", "MstSkill",
            "MstSkillContainerKey", "MstSkillContainer", "MstSkillElement", "MstAudioVoiceEnemy"}};
}
constexpr const char* ExampleMap = "Yard";

// Both drawings are 15 by 15 and lie on each other: the things stand only on squares that Plan
// marks with an a. The letters and digits among them are explained by the members at the end.
// NewQuest fills in {id}.
constexpr const char* FirstMap = R"({
    "dungeons": [{id}], "kit": "yard", "hour": "day",
    "MapGround": {
        "Levels": [0], "Beyond": -0.4,
        "Tones": ["#E2CB98", "#CDB586"],
        "Cliff": "#8A6A58", "Land": "#6FA3B4",
        "Plan": [
            "    aaaaa      ",
            "    aaaaa      ",
            "      a        ",
            "  aaaaaaaaaaa  ",
            "  aaaaaaaaaaa  ",
            "  aaaaaaaaaaa  ",
            "  aaaaaaaaaaa  ",
            "      a        ",
            "      a        ",
            "  aaaaaaaaaaa  ",
            "  aaaaaaaaaaa  ",
            "  aaaaaaaaaaa  ",
            "      a        ",
            "    aaaaa      ",
            "    aaaaa      "
        ]
    },
    "walls": "", "calm": "", "unseen": "",
    "things": [
        "    ..X..      ",
        "    .....      ",
        "      .        ",
        "  C.........E  ",
        "  ....3......  ",
        "  ...........  ",
        "  .........2.  ",
        "      .        ",
        "      .        ",
        "  A.........R  ",
        "  ..1........  ",
        "  ...........  ",
        "      .        ",
        "    .....      ",
        "    ..S..      "
    ],
    "S": "start", "X": {"stairs": 1}, "1": {"foe": 1}, "2": {"foe": 2}, "3": {"foe": 3},
    "C": {"chest": 1}, "E": {"chest": 2}, "A": {"chest": 3}, "R": {"chest": 4}
}
)";

constexpr const char* FirstStory = R"([
    ["Gorm", "…", "……"],
    ["Tarry", "…", "……"]
]
)";

std::string Replace(std::string text, const std::string& what, const std::string& with)
{
    if (const size_t at = text.find(what); at != text.npos)
        text.replace(at, what.size(), with);
    return text;
}

// "MudFerry" is the Mud Ferry.
std::string WordsOf(const std::string& name)
{
    std::string words;
    for (const char c : name)
    {
        if (!words.empty() && std::isupper(c))
            words += ' ';
        words += c;
    }
    return words;
}

// Where a row can be added: behind the last one, the comments after it left alone.
struct EndOfRows
{
    size_t Place = 0;
    bool HasComma = false;

    // Place must be a position in the file as it is written, comments and all, so the text is
    // walked through by hand. Two shapes are understood: a plain list of rows, or an object with
    // the list under "rows". In [{"Id": 1}] the last brace is at 9, so Place is 10 and HasComma is
    // false.
    explicit EndOfRows(const std::string& text)
    {
        const bool isPlain = Json::Parse(text, "").Is() == Json::Kind::List;
        int depth = 0;
        size_t last = 0;
        bool isInRows = isPlain;
        std::string word;
        for (size_t i = 0; i < text.size(); ++i)
        {
            const char c = text[i];
            if (c == '"')
            {
                const size_t start = i + 1;
                // An escaped character is stepped over, so an escaped quote doesn't end the
                // string. Brackets and slashes inside a string are passed by here and don't count
                // as structure.
                for (++i; text[i] != '"'; ++i)
                    i += text[i] == '\\';
                if (depth == 1 && !isPlain)
                    word = text.substr(start, i - start);
            }
            else if (text.compare(i, 2, "//") == 0)
            {
                // A comment skips the step that moves last, so the end of the row is remembered
                // even when comments follow it.
                i = std::min(text.find('\n', i), text.size());
                continue;
            }
            else if (text.compare(i, 2, "/*") == 0)
            {
                i = text.find("*/", i) + 1;
                continue;
            }
            else if (c == '[' || c == '{')
                isInRows |= ++depth == 2 && word == "rows";
            else if (c == ']' || c == '}')
            {
                // The bracket that closes the rows brings depth back to 0 in a plain list and to 1
                // in an object. last hasn't moved onto it yet and still marks the end of the last
                // row.
                if (--depth == (isPlain ? 0 : 1) && isInRows)
                {
                    Place = last + 1;
                    HasComma = text[last] == ',' || text[last] == '[';
                    return;
                }
            }
            if (!std::isspace(static_cast<unsigned char>(c)))
                last = i;
        }
    }
};

class Copier
{
    static constexpr size_t MostInALine = 150;

public:
    Copier(const std::string& folder, const Tables& tables, const std::string& name)
        : _folder(folder),
          _tables(tables),
          _name(name)
    {
    }

    // The first of the starts in whose place nobody has a row.
    void Own(Owner owner, const std::string& before, int first, int last, const std::string& behind)
    {
        // Tries the numbers in order: "9" and 900001 give 9900001, then comes 9900002, until no
        // row of the owner's tables begins like that. A range that is used up ends in an
        // exception, before any file is written.
        for (int number = first; number <= last && owner.NewStart.empty(); ++number)
            if (const std::string start = before + std::to_string(number) + behind; IsFree(owner, start))
                owner.NewStart = start;
        if (owner.NewStart.empty())
            throw std::runtime_error("no free id is left beside " + owner.Start);
        _owners.push_back(std::move(owner));
    }

    // Counted in the order of the calls of Own: 0 is the quest and 1 the story, which OwnValue
    // relies on, too.
    const std::string& NewStart(size_t owner) const { return _owners[owner].NewStart; }

    void Copy()
    {
        for (const Owner& owner : _owners)
            for (const std::string& table : owner.Tables)
                CopyTable(owner, table);
    }

    std::map<std::string, std::string> Files; // by their paths below the folder

private:
    const TableFile& Table(const std::string& name) const { return *_tables.at(name + "Record"); }

    bool IsFree(const Owner& owner, const std::string& start) const
    {
        return std::ranges::none_of(owner.Tables,
            [&](const std::string& table)
            {
                return std::ranges::any_of(Table(table).Rows(),
                    [&](const TableFile::Row& row) { return std::to_string(row.Cells[0].Number).starts_with(start); });
            });
    }

    const Owner* OwnerOf(const std::string& record) const
    {
        // An empty reference wraps the length round to a huge one, which substr cuts to the text.
        // The empty name is in no owner's list, so the answer is null.
        for (const Owner& owner : _owners)
            if (std::ranges::count(owner.Tables, record.substr(0, record.size() - std::string("Record").size())))
                return &owner;
        return nullptr;
    }

    static std::string NewId(const Owner* owner, int64_t id)
    {
        // The digits behind Start are kept, so rows that belonged together still do: with the new
        // start 9900001, 2000011 becomes 99000011. An empty answer means that the id isn't the
        // owner's.
        const std::string digits = std::to_string(id);
        return owner && digits.starts_with(owner->Start) ? owner->NewStart + digits.substr(owner->Start.size()) : "";
    }

    void CopyTable(const Owner& owner, const std::string& name)
    {
        const TableFile& table = Table(name);
        const std::string path = "tables/" + name + ".json";
        std::string text = Shared::ReadWholeFile(_folder + "/" + path).value_or(""), rows;
        const EndOfRows end(text);
        // Goes back from the end of the last row to the line where that row starts, to take over
        // its indent. Lines that begin with a quote are the later lines of a broken row.
        size_t line = text.rfind('\n', end.Place - 1) + 1, start = text.find_first_not_of(' ', line);
        while (line > 0 && text[start] == '"') // the rest of a long row
            line = text.rfind('\n', line - 2) + 1, start = text.find_first_not_of(' ', line);
        const std::string indent(start - line, ' ');
        for (const TableFile::Row& row : table.Rows())
            if (!NewId(&owner, row.Cells[0].Number).empty())
                if (const std::string copy = CopyRow(owner, table, row); !copy.empty())
                    rows += (rows.empty() ? "\n" : ",\n") + indent + copy;
        text.insert(end.Place, (end.HasComma ? "" : ",") + rows);
        Files[path] = text;
    }

    // Empty for what belongs to others: the example's place has their quests, too.
    std::string CopyRow(const Owner& owner, const TableFile& table, const TableFile::Row& row) const
    {
        std::string text;
        for (size_t i = 0; i < row.Cells.size(); ++i)
        {
            const Field& field = table.Record().Fields[i];
            const TableFile::Cell& cell = row.Cells[i];
            const auto& written = row.Source->Items(); // a default holds for the copy, too
            if (!cell.Source || cell.Source < written.data() || cell.Source >= written.data() + written.size())
                continue;
            std::string value = cell.Source->Write();
            const std::string id = NewId(i == 0 ? &owner : OwnerOf(field.Reference), cell.Number);
            if (!id.empty())
                value = id;
            else if (field.HasMark("unique") && !field.Reference.empty())
                return "";
            else if (const std::string own = OwnValue(table.Record().Name, field, cell); !own.empty())
                value = own;
            // This also drops what OwnValue sets to 0, such as StyleId: the member is left out of
            // the copy.
            if (value == "0" || value == "\"\"")
                continue;
            const std::string member = "\"" + field.Name + "\": " + value;
            // A line of 120 characters and a member of 40 make 161 with the one added, more than
            // 150, so a new line begins. It must start with the quote of a member, by which
            // CopyTable knows it later.
            const bool isFull = text.size() - text.rfind('\n') + member.size() > MostInALine; // none: the start
            text += (text.empty() ? "" : isFull ? ",\n     " : ", ") + member;
        }
        return "{" + text + "}";
    }

    // Gives the value as finished JSON, or nothing where the example's own may stay. CopyRow asks
    // only for cells with a source that got no new id.
    std::string OwnValue(const std::string& record, const Field& field, const TableFile::Cell& cell) const
    {
        const auto quoted = [](const std::string& text) { return "\"" + text + "\""; };
        if (record == "MstWorldMapPlaceRecord" && field.Name == "PosX")
            return std::to_string(FreePlace());
        if (record == "MstWorldMapPlaceRecord" && field.Name == "PosY")
            return std::to_string(PlaceHeight);
        if (record == "MstDramaSceneRecord" && field.Name == "DisplayOrder")
            return _owners[1].NewStart.substr(4);
        if (record == "MstDramaSceneRecord" && field.Name == "SceneType")
            return quoted("SideStory"); // the example's kind is found in the record book by its coat alone
        if (field.Name == "StyleId" || field.Name == "FirstStepFlag")
            return "0"; // the example is a coat's story, and the first one on the coast
        if (cell.Source->Is() == Json::Kind::Object)
        {
            const bool isName = field.Name == "DisplayName" || field.Name == "TitleName";
            return R"({"en": )" + quoted(isName ? WordsOf(_name) : "…") + R"(, "ja": "……"})";
        }
        if (field.Name == "Name" && !cell.Text.empty())
            return quoted(WordsOf(_name));
        if (cell.Text == ExampleMap)
            return quoted(_name);
        for (const Owner& owner : _owners)
            if (cell.Text == owner.Start)
                return quoted(owner.NewStart);
        return "";
    }

    // In a row beside the Yard, whose stretch of the coast the copy belongs to.
    static constexpr int PlaceHeight = 30;
    // With no place at this height it gives 40; with places at 40 and 260 it gives 480. It reads
    // the tables as they were loaded, so each call gives the same.
    int FreePlace() const
    {
        int x = 40;
        for (const TableFile::Row& row : Table("MstWorldMapPlace").Rows())
            if (Table("MstWorldMapPlace").Find(row, "PosY")->Number == PlaceHeight)
                x = std::max(x, int(Table("MstWorldMapPlace").Find(row, "PosX")->Number) + 220);
        return x;
    }

    const std::string& _folder;
    const Tables& _tables;
    const std::string& _name;
    std::vector<Owner> _owners;
};

} // namespace

bool NewQuest(const std::string& folder, const std::string& name, bool hasFoe, std::ostream& out)
{
    // The name goes into paths and, without escaping, into JSON, so only letters and digits are
    // let in.
    if (name.empty() || !std::isupper(name[0])
        || !std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c); }))
    {
        out << "a name is written like MudFerry\n";
        return false;
    }
    const std::string map = "maps/" + name + ".json", scene = "scenes/stage/" + name + ".json";
    for (const std::string& path : {map, scene})
        if (std::filesystem::exists(folder + "/" + path))
        {
            out << path << " stands already\n";
            return false;
        }

    const Schema schema(folder + "/../schema");
    const std::string language = "en";
    std::vector<std::string> faults;
    const Tables tables = ReadTables(schema, folder + "/tables", language, faults);
    if (!faults.empty())
    {
        out << faults.front() << "\n";
        return false;
    }
    Copier copier(folder, tables, name);
    copier.Own(Quest(), "9", 900001, 900999, "");
    copier.Own(Story(), "2000", 503, 999, ""); // what these digits say stands in stories/README.md
    // Without this call the foe's tables have no owner, and references to them get no new id.
    if (hasFoe)
        copier.Own(Foe(), "1010", 1002, 1999, "01000");
    copier.Copy();

    // Counts on the example's quest being Start with a 1 behind it, so that this id is among the
    // copied ones. The map and the scene both refer to it.
    const std::string quest = copier.NewStart(0) + "1";
    copier.Files[map] = Replace(FirstMap, "{id}", quest);
    copier.Files["stories/" + copier.NewStart(1) + ".json"] = FirstStory;
    copier.Files[scene] = "// For whoever is home already.\n[{\"name\": \"Way\", \"EntersQuest\": {\"questId\": "
        + quest + ", \"worldLayerId\": 2000}}]\n";
    for (const auto& [path, text] : copier.Files)
    {
        if (!Shared::WriteFileSafely(folder + "/" + path, text))
        {
            out << path << " can't be written\n";
            return false;
        }
        out << path << "\n";
    }
    return true;
}

} // namespace Content
