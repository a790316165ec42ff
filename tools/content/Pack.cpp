/*
 * Checks the design tables against the schema, then turns them, the stories and the maps into the
 * files that the app and the server load. Pack reads and checks all tables before it writes the
 * first, so the later steps work on references that resolve. The packed tables also fill a
 * MasterdataAccessor that the stories need for their reports, which is why tables go first. Faults
 * in tables are gathered in a list, while a bad story or map throws and Pack tells it as one line.
 */
#include "tools/content/Pack.hpp"

#include "base/Codec.hpp"
#include "base/SafeFile.hpp"
#include "drama/file/DramaSceneAssetUtil.hpp"
#include "net/protocol/AppCryptor.hpp"
#include "records/master/drama.hpp"
#include "records/master/dungeon.hpp"
#include "records/protocol/quest.hpp"
#include "records/Tables.hpp"
#include "tools/content/maps/MapPlan.hpp"
#include "tools/content/stories/StoryPacker.hpp"
#include "tools/content/stories/StoryReport.hpp"

#include <algorithm>
#include <array>
#include <filesystem>
#include <ostream>
#include <set>

namespace Content
{

using namespace Shared;

namespace
{

// In the order of their files mst_0000 to mst_0005.
constexpr std::array<std::string_view, 6> BuiltInTables = {"MstMessage", "MstResCodeMessage", "MstBundleDownloadFilter",
    "MstWebParam", "MstWordUsableList", "MstCommonSettingParam"};

// These hold 0 where the game means "none", whatever their mark says.
const std::set<std::string> MayBeZero = {"MstDungeonRecord.DropItemLotSetId",
    "MstDungeonCharaStatusTypeParamRecord.ConditionType", "MstDungeonEventBattleRecord.BattleType",
    "MstEnemyActionConditionRecord.ConditionType", "MstGachaOptionUseLimitRecord.LimitType",
    "MstRescueStyleBonusRecord.BonusSettingId", "MstWdChainDamageRecord.DamageRate"};

// Looks over the cells that TableFile has read, by the marks and references of their fields.
// Schema, tables and faults are held by reference and have to outlive it.
class Checker
{
public:
    Checker(const Schema& schema, const Tables& tables, std::vector<std::string>& faults)
        : _schema(schema),
          _tables(tables),
          _faults(faults)
    {
    }

    void Check(const TableFile& table)
    {
        for (size_t i = 0; i < table.Record().Fields.size(); ++i)
            CheckColumn(table, table.Record().Fields[i], i);
    }

private:
    void CheckColumn(const TableFile& table, const Field& field, size_t index)
    {
        const bool isZeroFault =
            field.HasMark("nonzero") && !MayBeZero.contains(table.Record().Name + "." + field.Name);
        std::map<std::string, const TableFile::Row*> seen;
        for (const TableFile::Row& row : table.Rows())
        {
            const TableFile::Cell& cell = row.Cells[index];
            // A cell that the row leaves out has no place in the file, so the fault points at the
            // row instead.
            const std::string where = (cell.Source ? cell.Source : row.Source)->Where() + ": " + field.Name;
            const bool isNobody = row.Cells[0].Number == 0; // row 0 stands for "none" and needs nothing
            // The text counts for floats: 0.4 is rounded to Number 0 but keeps the text
            // "0.400000", and so isn't missing.
            if (isZeroFault && !isNobody && cell.Number == 0 && cell.Text.empty())
                _faults.push_back(where + " is missing or 0");
            if (field.HasMark("nonempty") && !isNobody && cell.Text.empty())
                _faults.push_back(where + " is missing or empty");
            if (field.HasMark("flag") && cell.Number != 0 && cell.Number != 1)
                _faults.push_back(where + " is neither 0 nor 1");
            // Number and text are joined, so that one test serves both kinds of field. Two rows
            // that leave the field out both give "0", and the second is a fault.
            if (field.HasMark("unique"))
                if (const auto [first, isNew] = seen.emplace(std::to_string(cell.Number) + cell.Text, &row); !isNew)
                    _faults.push_back(where + " stands at " + first->second->Source->Where() + " already");
            if (!field.Reference.empty())
                CheckReference(field.Reference, cell.Number, where);
            else if (!field.Selector.empty())
                CheckSelected(table, row, field, cell, where);
        }
    }

    // An id of 0 refers to nothing and passes. A table that wasn't read counts as one without the
    // row.
    void CheckReference(const std::string& record, int64_t id, const std::string& where)
    {
        const auto table = _tables.find(record);
        if (id != 0 && (table == _tables.end() || !table->second->HasId(id)))
            _faults.push_back(where + ": " + record + " has no row " + std::to_string(id));
    }

    // For a field whose meaning hangs on another field of the same row, the selector. The
    // selector's number is matched with the members of its enumeration, and the member's name
    // leads to the target: a table, where the cell has to be an id, or an enumeration, where it
    // has to be the value of a member, even when it is 0. A member without a target leaves the
    // cell unchecked.
    void CheckSelected(const TableFile& table, const TableFile::Row& row, const Field& field,
        const TableFile::Cell& cell, const std::string& where)
    {
        const auto& targets = _schema.GetTargets(field);
        const int64_t selected = table.Find(row, field.Selector)->Number;
        const Declaration* selector = _schema.Find(table.Record().Find(field.Selector)->Is.Name);
        for (const auto& [member, value] : selector->Members)
        {
            const auto target = targets.find(member);
            if (std::stoll(value) != selected || target == targets.end())
                continue;
            const Declaration* named = _schema.Find(target->second);
            if (!named->IsEnumeration())
                CheckReference(target->second, cell.Number, where);
            else if (std::none_of(named->Members.begin(), named->Members.end(),
                         [&](const auto& other) { return std::stoll(other.second) == cell.Number; }))
                _faults.push_back(where + ": " + target->second + " has no member " + std::to_string(cell.Number));
        }
    }

    const Schema& _schema;
    const Tables& _tables;
    std::vector<std::string>& _faults;
};

// True as well when the file holds these bytes already; it is then left untouched. A file that
// can't be read compares unequal and is written.
bool WriteIfNew(const std::string& path, const std::string& bytes)
{
    return ReadWholeFile(path) == bytes || WriteFileSafely(path, bytes);
}

// One file each, which the bundles take up, and for the server what each can give.
bool PackStories(const PackSetting& setting, const Tables& tables, const MasterdataAccessor& master, std::ostream& out)
{
    const std::string folder = setting.Content + "/stories/";
    const std::filesystem::path output = setting.Output + "/stories/" + setting.Language;
    const StoryNames names(tables, folder + "names.json");
    // Built from the same folder path by which the directory is listed below, so that the two
    // compare equal; otherwise fresh files would be taken for old ones.
    std::set<std::filesystem::path> packed;
    auto reports = List<Ref<ProtocolReadDramaRequest>>::Empty();
    for (const auto& entry : std::filesystem::directory_iterator(folder))
    {
        const std::string name = entry.path().stem().string();
        if (entry.path().extension() != ".json" || name == "names")
            continue;
        const Json story = Json::Parse(ReadWholeFile(entry.path()).value_or(""), "stories/" + name + ".json");
        const auto scene = StoryPacker(std::stoll(name), names, setting.Language).Pack(story);
        const auto path = output / (name + ".bytes");
        if (!WriteIfNew(path, App::DramaSceneAssetUtil::ToBytes(scene->ToFile())))
            return false;
        packed.insert(path);
        // Several scenes can share a story by its path, and each gets a report under the id of its
        // own row.
        for (const MstDramaSceneRecord& row : master.Get<MstDramaSceneRecord>())
            if (row.Path == name)
                reports.push_back(GetFullestReport(row.Id, *scene, master));
    }
    // Directories are listed in no fixed order, so the reports are sorted to come out alike in
    // each run. This needs at least one entry in the ReadDramaDatas of each report.
    std::ranges::sort(
        reports, {}, [](const auto& one) { return one->DramaResultUnitData->ReadDramaDatas[0]->DramaSceneId; });
    for (const auto& entry : std::filesystem::directory_iterator(output))
        if (!packed.contains(entry.path())) // of a story that there was; the bundles take whatever lies here
            std::filesystem::remove(entry.path());
    out << packed.size() << " stories\n";
    return WriteIfNew(setting.Output + "/tables/stories.pack", Compress(Shared::Pack(reports)));
}

// Wherever they stand in the legend: below conditions, or beside something else that happens.
void CollectStories(const Json& legend, List<int64_t>& stories)
{
    // A "story" that isn't a number is searched like any other item, so {"story": {"story": 7}}
    // still gives 7. Repeated stories are kept.
    for (const Json& item : legend.Items())
        if ((item.Key() == "story" || item.Key() == "question") && item.Is() == Json::Kind::Number)
            stories.push_back(int64_t(item.Number()));
        else
            CollectStories(item, stories);
}

// For the server, which sees no map: what lies about on each, once a spot, and which stories are told there.
bool PackMaps(const PackSetting& setting)
{
    Map<Text, List<MstDungeonItemKindEnum>> finds;
    Map<Text, List<int64_t>> told;
    for (const auto& entry : std::filesystem::directory_iterator(setting.Content + "/maps"))
    {
        const std::string name = entry.path().stem().string();
        if (entry.path().extension() != ".json")
            continue;
        const MapPlan plan(name, Json::Parse(ReadWholeFile(entry.path()).value_or(""), "maps/" + name + ".json"));
        List<MstDungeonItemKindEnum> spots;
        for (const MapPlan::Thing* thing : plan.Of("item"))
        {
            const Json *item = thing->Find("item"), *count = thing->Find("count");
            const auto kind = item ? Parse<MstDungeonItemKindEnum>(item->Text()) : std::nullopt;
            if (!kind)
                thing->What->Fail("no such item lies about");
            // Without a count the thing lies there once; a count of 3 puts its kind into the list
            // three times.
            spots.insert(spots.end(), count ? size_t(count->Number()) : 1, *kind);
        }
        // The night map shares the plan of the day: Forest.json fills both "Forest" and
        // "ForestNight".
        finds[Text(name)] = finds[Text(name + "Night")] = spots;
        List<int64_t> stories;
        CollectStories(plan.File(), stories);
        told[Text(name)] = told[Text(name + "Night")] = stories;
    }
    return WriteIfNew(setting.Output + "/tables/finds.pack", Compress(Shared::Pack(finds)))
        && WriteIfNew(setting.Output + "/tables/told.pack", Compress(Shared::Pack(told)));
}

} // namespace

// The checks wait until the whole folder is read, as a reference can lead to any other table. When
// ReadTables gives none, nothing is checked and only the faults of reading are told.
Tables ReadSoundTables(
    const Schema& schema, const std::string& folder, const std::string& language, std::vector<std::string>& faults)
{
    Tables tables = ReadTables(schema, folder, language, faults);
    Checker checker(schema, tables, faults);
    for (const auto& [name, table] : tables)
        checker.Check(*table);
    return tables;
}

bool Pack(const PackSetting& setting, std::ostream& out)
{
    const Schema schema(setting.Schema);
    std::vector<std::string> faults;
    const Tables tables = ReadSoundTables(schema, setting.Content + "/tables", setting.Language, faults);
    for (const std::string& fault : faults)
        out << fault << "\n";
    // Without an output folder this is a mere check, true when the tables have no faults.
    if (!faults.empty() || setting.Output.empty())
        return faults.empty();

    size_t rowCount = 0;
    MasterdataAccessor master;
    for (const TableInfo& info : Shared::Tables)
    {
        const auto table = tables.find(std::string(info.Record->Name));
        // Goes by the tables that the game knows, not by the files found: one without a file is
        // packed with no rows, so that its pack is still written.
        const auto rows = MasterRows::FromJson(*info.Record, table == tables.end() ? "[]" : table->second->ToJson());
        if (!rows)
        {
            out << info.Name << ": the rows can't be packed\n";
            return false;
        }
        rowCount += rows->Count();
        master.Set(rows);
        const std::string packed = rows->Pack();
        if (!WriteIfNew(
                setting.Output + "/tables/" + setting.Language + "/" + std::string(info.Name) + ".pack", packed))
            return false;
        // The place in the list is the number of the file: MstWebParam is at 3 and goes to
        // mst_0003.save, with the same packed rows, but encrypted.
        for (size_t i = 0; i < BuiltInTables.size(); ++i)
            if (BuiltInTables[i] == info.Name
                && !WriteIfNew(setting.Output + "/Mst/" + setting.Language + "/mst_000" + std::to_string(i) + ".save",
                    *FileCryptor.Encrypt(packed)))
                return false;
    }
    out << tables.size() << " tables with " << rowCount << " rows\n";
    try
    {
        return PackStories(setting, tables, master, out) && PackMaps(setting);
    }
    catch (const std::exception& fault)
    {
        out << fault.what() << "\n";
        return false;
    }
}

} // namespace Content
