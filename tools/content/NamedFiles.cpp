#include "tools/content/NamedFiles.hpp"

#include "base/Suggestion.hpp"

#include <filesystem>
#include <set>

namespace Content
{

namespace
{

struct Naming
{
    const char *Table, *Field, *Folder;
};
constexpr const char* Scenes = "scenes";
constexpr Naming Namings[] = {
    {"MstBattleField", "ScenePath", Scenes},
    {"MstCamp", "ScenePath", Scenes},
    {"MstDramaBackground", "Path", "templates/drama/place"},
    {"MstDramaCamera", "Path", "templates/drama/camera"},
    {"MstDramaCharaBody", "EffectPath", "templates/portrait/effect"},
    {"MstDramaCharaFace", "EffectPath", "templates/portrait/effect"},
    {"MstDramaCutIn", "PrefabPath", "templates/cutin"},
    {"MstDramaEffect", "Path", "templates/drama/effect"},
    {"MstDramaEnvironmentEffect", "Path", "templates/drama/weather"},
    {"MstDramaPostProcessing", "Path", "templates/drama/look"},
    {"MstDramaProps", "Path", "templates/prop"},
    {"MstDramaScene", "Path", "stories"},
    {"MstDungeon", "ScenePath", Scenes},
    {"MstDungeonEventModel", "ModelPath", "templates/dungeon/event"},
    {"MstDungeonItemKindParam", "Path", "templates/item"},
    {"MstEnemy", "BattlePrefabPath", "templates/foe"},
    {"MstEnemy", "DungeonPrefabPath", "templates/foe"},
    {"MstHomeBackground", "PrefabPath", "templates/home/view"},
    {"MstHomeEvent", "DialogPrefabName", "templates/home/event"},
    {"MstMap", "MapBackPath", "templates/map/place"},
    {"MstMap", "MapFrontPath", "templates/map/place"},
    {"MstMapIcon", "Path", "templates/map/sign"},
    {"MstRescueLayer", "MapPath", "templates/rescue/map"},
    {"MstSkillSpellElement", "Path", "templates/battle/spell"},
    {"MstTreasureModel", "PrefabPath", "templates/dungeon/treasure"},
    {"MstVfx", "Path", "templates/effect"},
    {"MstWeaponModel", "Path", "templates/weapon"},
    {"MstWorldLayer", "EndingAPictureFramePath", "templates/ending"},
    {"MstWorldLayer", "EndingBPictureFramePath", "templates/ending"},
};

std::set<std::string> NamesIn(const std::string& folder)
{
    std::set<std::string> names;
    if (std::filesystem::is_directory(folder))
        for (const auto& entry : std::filesystem::directory_iterator(folder))
            if (entry.path().extension() == ".json")
                names.insert(entry.path().stem());
    return names;
}

} // namespace

std::vector<std::string> FindLostFiles(const std::string& folder, const Tables& tables)
{
    std::vector<std::string> faults;
    for (const auto& [record, field, place] : Namings)
    {
        const auto table = tables.find(std::string(record) + "Record");
        auto names = NamesIn(folder + "/" + place);
        if (table == tables.end() || names.empty())
            continue;
        if (place == Scenes)
            for (const std::string& map : NamesIn(folder + "/maps")) // the build makes scenes of them
                names.insert({map, map + "Night"});
        for (const TableFile::Row& row : table->second->Rows())
            if (const auto* cell = table->second->Find(row, field); !cell->Text.empty() && !names.contains(cell->Text))
                faults.push_back(cell->Source->Where() + ": " + field + ": " + place + " has no " + cell->Text
                    + Shared::SuggestFrom(names, cell->Text));
    }
    return faults;
}

} // namespace Content
