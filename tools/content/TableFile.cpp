/*
 * Reads a design table from JSON into rows with one cell a field, and writes it out again as the
 * plain JSON that the codec takes. The constructor parses the text, adds the rows, makes the
 * repeated ones and then sorts them by their keys, which HasId relies on. Rows and cells point
 * into the parsed tree to tell where a fault lies, so the tree has to live as long as they do. A
 * bad value is reported and reading goes on, while a file of the wrong shape throws; ReadTables
 * catches that and returns no tables at all.
 */
#include "tools/content/TableFile.hpp"

#include "base/SafeFile.hpp"
#include "base/Suggestion.hpp"
#include "base/Time.hpp"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <set>

namespace Content
{

using Shared::Json;

namespace
{

// Times are kept as texts, too: their value is in Cell::Text and Number stays 0, so whatever
// compares Numbers has to leave them out.
bool IsText(const Field& field) { return field.Is.Name == "text" || field.Is.Name == "time"; }

// Joins the members by their bits: "A|B" with A = 1 and B = 4 gives 5. One unknown name makes the
// whole result null, rather than dropping a flag unnoticed.
std::optional<int64_t> Member(const Declaration& type, std::string_view names)
{
    int64_t value = 0;
    while (true)
    {
        const size_t bar = names.find('|');
        const auto found = std::find_if(type.Members.begin(), type.Members.end(),
            [&](const auto& member) { return member.first == names.substr(0, bar); });
        if (found == type.Members.end())
            return std::nullopt;
        value |= std::stoll(found->second);
        if (bar == names.npos)
            return value;
        names.remove_prefix(bar + 1);
    }
}

// What the game fills in: 0 and 1 in "{1} of {0:F2}".
std::set<int> PlacesIn(std::string_view text)
{
    std::set<int> places;
    // from_chars stops where the number ends, so "{0:F2}" gives 0; a brace without a number behind
    // it is passed over.
    for (size_t i = text.find('{'); i != text.npos; i = text.find('{', i + 1))
        if (int place = 0; std::from_chars(text.data() + i + 1, text.data() + text.size(), place).ec == std::errc())
            places.insert(place);
    return places;
}

std::string Quoted(std::string_view text)
{
    std::string quoted = "\"";
    for (const char c : text)
        if (c == '"' || c == '\\')
            (quoted += '\\') += c;
        else if (c == '\n')
            quoted += "\\n";
        else
            quoted += c;
    return quoted += '"';
}

// "2026-12-14 05:00:00 +09:00", some years and days on.
std::string Later(const std::string& time, int64_t years, int64_t days)
{
    // Goes by fixed positions, the year at 0, month at 5 and day at 8, and keeps the text from 10
    // on. One year and 20 days turn 2026-12-14 05:00:00 +09:00 into 2028-01-03 05:00:00 +09:00.
    const auto number = [&time](size_t first, size_t length) { return std::stoi(time.substr(first, length)); };
    const auto day = Shared::Calendar::Of(Shared::MakeTime(number(0, 4) + int(years), number(5, 2), number(8, 2))
        + Shared::Span{days * Shared::TicksPerDay});
    char date[32];
    std::snprintf(date, sizeof(date), "%04d-%02d-%02d", day.Year, day.Month, day.Day);
    return date + time.substr(10);
}

} // namespace

TableFile::TableFile(const Schema& schema, const Declaration& record, std::string_view text, const std::string& path,
    const std::string& language, std::vector<std::string>& faults)
    : _schema(schema),
      _record(record),
      _language(language),
      _faults(faults),
      _tree(Json::Parse(text, path))
{
    const bool isPlain = _tree.Is() == Json::Kind::List;
    const Json* rows = isPlain ? &_tree : _tree.Find("rows");
    if (!rows)
        _tree.Fail("a table has rows");
    for (const Json& row : rows->Expect(Json::Kind::List).Items())
        AddRow(row, isPlain ? nullptr : _tree.Find("columns"), isPlain ? nullptr : _tree.Find("defaults"));
    // Repeats run in the order of the file, and one without rows of its own takes in what the
    // earlier ones made: 2 rows repeated 2 times are 6, and those repeated once are 12.
    const Json* repeat = isPlain ? nullptr : _tree.Find("repeat");
    if (repeat && repeat->Is() != Json::Kind::List)
        Repeat(*repeat);
    else if (repeat)
        for (const Json& one : repeat->Items())
            Repeat(one);

    // Rows arrive sorted by their keys; the further keys keep the order of a set.
    std::vector<size_t> keys;
    for (size_t i = 0; i < record.Fields.size(); ++i)
        if (record.Fields[i].IsKey && !IsText(record.Fields[i]))
            keys.push_back(i);
    const auto keysOf = [&keys](const Row& row)
    {
        std::vector<int64_t> values;
        for (const size_t key : keys)
            values.push_back(row.Cells[key].Number);
        return values;
    };
    // Stable, so that of two rows with the same key the one added first stays in front and the
    // later one is reported. Equal keys are neighbours after this, which is why the loop compares
    // only those.
    std::stable_sort(_rows.begin(), _rows.end(), [&](const Row& a, const Row& b) { return keysOf(a) < keysOf(b); });
    for (size_t i = 1; i < _rows.size(); ++i)
        if (keysOf(_rows[i - 1]) == keysOf(_rows[i]))
            _faults.push_back(
                _rows[i].Source->Where() + ": the key stands at " + _rows[i - 1].Source->Where() + " already");
}

// Defaults are set first and the row's own values after them, so that the latter win. The row
// starts with an empty cell for each field, which keeps the index of a cell equal to that of its
// field.
void TableFile::AddRow(const Json& source, const Json* columns, const Json* defaults)
{
    Row row{&source, std::vector<Cell>(_record.Fields.size())};
    const auto set = [&](const std::string& name, const Json& value)
    {
        const auto field = std::find_if(
            _record.Fields.begin(), _record.Fields.end(), [&](const Field& other) { return other.Name == name; });
        if (field == _record.Fields.end())
            value.Fail(
                _record.Name + " has no field " + name + Shared::SuggestFrom(_record.Fields, name, &Field::Name));
        // Filled apart and moved in only when Read succeeds, so a faulty value leaves the default
        // or the empty cell in place.
        Cell cell;
        cell.Source = &value;
        Read(*field, value, cell);
        row.Cells[size_t(field - _record.Fields.begin())] = std::move(cell);
    };
    const auto attempt = [&](const std::string& name, const Json& value)
    {
        try
        {
            set(name, value);
        }
        catch (const std::exception& fault)
        {
            _faults.push_back(fault.what());
        }
    };
    if (defaults)
        for (const Json& value : defaults->Items())
            attempt(value.Key(), value);
    if (source.Is() == Json::Kind::List)
    {
        // Without columns no value can be assigned, so a row with values is a fault. Three values
        // under two columns are one, too, but the first two are still read.
        const size_t count = columns ? columns->Items().size() : 0;
        if (source.Items().size() != count)
            _faults.push_back(source.Where() + ": " + std::to_string(source.Items().size()) + " values in "
                + std::to_string(count) + " columns");
        for (size_t i = 0; i < std::min(count, source.Items().size()); ++i)
            attempt(columns->Items()[i].Text(), source.Items()[i]);
    }
    else
        for (const Json& value : source.Items())
            attempt(value.Key(), value);
    _rows.push_back(std::move(row));
}

// Adds "times" copies of each row, with turn * step added to the fields that "add" names and the
// other times moved on by turn * years and turn * days. A number that is left out counts as 0, so
// without "times" nothing is copied.
void TableFile::Repeat(const Json& repeat)
{
    const auto numberOf = [&repeat](std::string_view name)
    {
        const Json* value = repeat.Find(name);
        return value ? int64_t(value->Number()) : 0;
    };
    const Json* steps = repeat.Find("add");
    if (!steps)
        repeat.Fail("a repeated row needs another key: what \"add\" adds to it");
    const int64_t times = numberOf("times"), years = numberOf("years"), days = numberOf("days");
    size_t first = 0;
    if (const Json* rows = repeat.Find("rows"))
    {
        // Its own rows go to the end and the range starts with them, so the rows before aren't
        // repeated.
        first = _rows.size();
        for (const Json& row : rows->Items())
            AddRow(row, _tree.Find("columns"), _tree.Find("defaults"));
    }
    // Taken before the loop, so that the copies aren't copied in turn.
    const size_t count = _rows.size();
    for (int64_t turn = 1; turn <= times; ++turn)
        for (size_t i = first; i < count; ++i)
        {
            // A copy, not a reference, as push_back below can move the rows in memory.
            Row row = _rows[i];
            for (size_t j = 0; j < _record.Fields.size(); ++j)
            {
                const Field& field = _record.Fields[j];
                // With a step of 10 an Id of 100 is 130 in turn 3. A 0 stays 0, so that a
                // reference to nothing doesn't begin to point at a row.
                if (const Json* step = steps->Find(field.Name))
                    row.Cells[j].Number += row.Cells[j].Number ? turn * int64_t(step->Number()) : 0;
                else if (field.Is.Name == "time" && !row.Cells[j].Text.empty())
                    row.Cells[j].Text = Later(row.Cells[j].Text, turn * years, turn * days);
            }
            _rows.push_back(std::move(row));
        }
}

void TableFile::Read(const Field& field, const Json& value, Cell& cell) const
{
    const Declaration* type = _schema.Find(field.Is.Name);
    if (IsText(field))
    {
        const bool isForEach = value.Is() == Json::Kind::Object;
        for (const std::string language : {"en", "ja"})
            if (isForEach && !value.Find(language))
                value.Fail("no text in " + language);
        cell.Text = (isForEach ? value.Find(_language) : &value)->Text();
        // Only the set of places counts: "{0} of {1}" agrees with "{1}: {0}", but not with "{0}".
        if (isForEach)
            for (const Json& other : value.Items())
                if (PlacesIn(other.Text()) != PlacesIn(cell.Text))
                    value.Fail("the languages leave different places to be filled in");
        // The order matters: a date alone is 10 long, gets midnight and is then 19 long, so the
        // next step adds the offset.
        if (field.Is.Name == "time" && cell.Text.size() == 10)
            cell.Text += " 00:00:00";
        if (field.Is.Name == "time" && cell.Text.size() == 19)
            cell.Text += " +09:00";
    }
    else if (value.Is() == Json::Kind::Text)
    {
        // The member of an enumeration: the field's own type, or what its reference stands for.
        std::optional<int64_t> number = type ? Member(*type, value.Text()) : std::nullopt;
        // Such a field can stand for several enumerations, and the selector of the row may not be
        // read yet. So the first target that knows the name gives the number; the Checker later
        // compares it with the target that is selected.
        if (!type)
        {
            for (const auto& [member, target] : _schema.GetTargets(field))
                if (const Declaration* named = _schema.Find(target); !number && named && named->IsEnumeration())
                    number = Member(*named, value.Text());
        }
        if (!number)
            value.Fail(value.Text() + " is no " + field.Is.Name
                + (type ? Shared::SuggestFrom(type->Members, value.Text(), [](const auto& one) { return one.first; })
                        : ""));
        cell.Number = *number;
    }
    else if (value.Is() == Json::Kind::Flag)
        cell.Number = value.Flag();
    else
    {
        // A float keeps its value as text with six decimals, and Number is only the rounded one:
        // 1.5 gives 2 and "1.500000". In a field for whole numbers 1.5 is a fault, as it differs
        // from 2.
        cell.Number = int64_t(std::llround(value.Number()));
        if (field.Is.Name.starts_with("float"))
            cell.Text = std::to_string(value.Number());
        else if (double(cell.Number) != value.Number())
            value.Fail(field.Name + " is a whole number");
    }
}

const TableFile::Cell* TableFile::Find(const Row& row, std::string_view field) const
{
    for (size_t i = 0; i < _record.Fields.size(); ++i)
        if (_record.Fields[i].Name == field)
            return &row.Cells[i];
    return nullptr;
}

// A binary search on the first field, which therefore has to be the first of the keys that the
// constructor sorts by.
bool TableFile::HasId(int64_t id) const
{
    const auto found = std::lower_bound(
        _rows.begin(), _rows.end(), id, [](const Row& row, int64_t wanted) { return row.Cells[0].Number < wanted; });
    return found != _rows.end() && found->Cells[0].Number == id;
}

std::string TableFile::ToJson() const
{
    std::string json = "[";
    for (const Row& row : _rows)
    {
        json += json.size() > 1 ? ",{" : "{";
        for (size_t i = 0; i < _record.Fields.size(); ++i)
        {
            const Field& field = _record.Fields[i];
            const Cell& cell = row.Cells[i];
            // An empty time is left out; the other fields are written even when they are 0 or
            // empty.
            if (field.Is.Name == "time" && cell.Text.empty())
                continue;
            json += json.back() == '{' ? "" : ",";
            json += Quoted(!field.Json.empty() ? field.Json : ToSnakeCase(field.Name)) + ":";
            json += IsText(field)                    ? Quoted(cell.Text)
                : field.Is.Name.starts_with("float") ? (cell.Text.empty() ? "0" : cell.Text)
                : field.Is.Name == "bool"            ? (cell.Number ? "true" : "false")
                                                     : std::to_string(cell.Number);
        }
        json += "}";
    }
    return json + "]";
}

Tables ReadTables(
    const Schema& schema, const std::string& folder, const std::string& language, std::vector<std::string>& faults)
{
    Tables tables;
    bool areWhole = true;
    for (const auto& entry : std::filesystem::directory_iterator(folder))
    {
        if (entry.path().extension() != ".json")
            continue;
        // MstQuest.json holds rows of MstQuestRecord, and that is also its key in the result.
        const std::string name = entry.path().stem().string() + "Record";
        const Declaration* record = schema.Find(name);
        if (!record || record->Is != Declaration::Kind::Table)
        {
            faults.push_back(entry.path().string() + ": no such table");
            continue;
        }
        try
        {
            tables.emplace(name,
                std::make_unique<TableFile>(schema, *record, Shared::ReadWholeFile(entry.path()).value_or(""),
                    "tables/" + entry.path().filename().string(), language, faults));
        }
        catch (const std::exception& fault)
        {
            faults.push_back(fault.what());
            // Only a file that throws empties the result; faulty cells and unknown tables are
            // reported and the rest is kept.
            areWhole = false;
        }
    }
    return areWhole ? std::move(tables) : Tables();
}

} // namespace Content
