#pragma once
#include "base/Json.hpp"
#include "data/master/MasterRows.hpp"
#include "tools/schemac/Schema.hpp"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Content
{

// A design table as people write it: content/tables/MstQuest.json. A list of rows, or an object:
//   {"defaults": {"Speed": 100}, "columns": ["Id", "Lv"], "rows": [[1, 5], [2, 8]]}
// Fields go by their names, enumerations by those of their members ("A|B" for flags), a text in two languages as
// {"en": …, "ja": …}. What a row leaves out is 0 or empty.
class TableFile
{
public:
    struct Cell
    {
        int64_t Number = 0;
        std::string Text;
        const Shared::Json* Source = nullptr; // null where the row leaves it out
    };
    struct Row
    {
        const Shared::Json* Source;
        std::vector<Cell> Cells; // one a field
    };

    // Throws for a file that is no table; other faults are reported and the cell stays empty.
    TableFile(const Schema& schema, const Declaration& record, std::string_view text, const std::string& path,
        const std::string& language, std::vector<std::string>& faults);

    const Declaration& Record() const { return _record; }
    const std::vector<Row>& Rows() const { return _rows; } // sorted by their keys
    const Cell* Find(const Row& row, std::string_view field) const;
    bool HasId(int64_t id) const;
    std::string ToJson() const; // as the codec reads it

private:
    void Read(const Field& field, const Shared::Json& value, Cell& cell) const;
    void AddRow(const Shared::Json& source, const Shared::Json* columns, const Shared::Json* defaults);
    void Repeat(const Shared::Json& repeat); // all rows, or its own ones, under later keys and with later dates

    const Schema& _schema;
    const Declaration& _record;
    const std::string& _language;
    std::vector<std::string>& _faults;
    Shared::Json _tree;
    std::vector<Row> _rows;
};

// All of a folder, by record type. `language` and `faults` live as long as the tables. None when a file can't be read:
// whatever refers to its rows would be a fault, too.
using Tables = std::map<std::string, std::unique_ptr<TableFile>>;
Tables ReadTables(
    const Schema& schema, const std::string& folder, const std::string& language, std::vector<std::string>& faults);

} // namespace Content
