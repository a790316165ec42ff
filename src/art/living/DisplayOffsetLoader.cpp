/*
 * Reads named offsets out of a template into a table. Load asks for the asset, Take fills the
 * table from a copy that it destroys at once, and Unload lets go of the asset while the table
 * stays.
 */
#include "art/living/DisplayOffsetLoader.hpp"

#include "assets/AssetManager.hpp"

namespace App
{

HOVRA_COMPONENT(DisplayOffsetList)

void DisplayOffsetList::Table::Add(const OffsetData& data)
{
    if (!data.Name.empty())
        _offsets[data.Name] = data;
}

DisplayOffsetList::OffsetData DisplayOffsetList::Table::Get(const std::string& targetName) const
{
    const auto found = _offsets.find(targetName);
    return found == _offsets.end() ? OffsetData() : found->second;
}

DisplayOffsetList::Table DisplayOffsetList::CreateTable() const
{
    Table table;
    for (const OffsetData& data : _datas)
        table.Add(data);
    return table;
}

Routine DisplayOffsetLoader::Load()
{
    Unload();
    _loadState = AssetManager::Instance()->Load<Template>(
        "2D/Setting/Offset/DisplayOffsetList.asset", {this, &DisplayOffsetLoader::Take});
    co_yield _loadState;
    Unload();
}

void DisplayOffsetLoader::Take(const Ref<LoadState<Template>>& load)
{
    // A failed load leaves the earlier table in place.
    if (!load->Result())
        return;
    const auto list = Instantiate<DisplayOffsetList>(load->Result());
    _table = list->CreateTable();
    list->GetSceneObject()->Destroy();
}

void DisplayOffsetLoader::Unload()
{
    // The exchange empties the field first, so a second Unload does nothing.
    if (const auto load = std::exchange(_loadState, nullptr))
        load->Unload();
}

} // namespace App
