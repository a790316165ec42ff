/*
 * Reads one table from a JSON file and turns its rows into a debug menu, with a run-once entry for
 * each row whose label contains the filter.
 */
#include "core/debug/EditorSingleMasterAccessor.hpp"

#include "base/SafeFile.hpp"

namespace App::EditorSingleMasterAccessor
{

std::shared_ptr<const MasterRows> LoadMaster(const RecordInfo& record, const std::string& jsonName)
{
    const auto json = ReadWholeFile(jsonName);
    return json ? MasterRows::FromJson(record, *json) : nullptr;
}

std::string GetMenuName(const MasterRows& rows, size_t index)
{
    const FieldInfo* name = rows.Record().Find("Name");
    // The cast below is valid only for a text field, so the kind is checked first; other rows read
    // "310100 : " with nothing behind it.
    const bool isNamed = name && name->Type->Kind == TypeKind::Text;
    return std::to_string(rows.IdAt(index)) + " : "
        + (isNamed ? *static_cast<const Text*>(name->In(rows.At(index))) : Text());
}

DebugMenuButtonListTree FilterList(
    std::string title, const MasterRows& rows, std::string_view filter, const Callback<void(int64_t)>& onPick)
{
    std::vector<DebugMenuButtonListTree> list;
    // An empty filter is found in every text and so lists all rows. The callback and the id are
    // captured by value, since the menu outlives this call.
    for (size_t i = 0; i < rows.Count(); ++i)
        if (std::string text = GetMenuName(rows, i); text.find(filter) != text.npos)
            list.push_back(DebugMenuButtonListTree::ExecuteOnce(
                std::move(text), {Always, [onPick, id = rows.IdAt(i)] { onPick(id); }}));
    return DebugMenuButtonListTree::Branch(std::move(title), std::move(list));
}

} // namespace App::EditorSingleMasterAccessor
