/*
 * Looks for table rows that name a file found neither in the content folder nor in the built-in
 * one. A fixed list says for each table and field how the text of a cell becomes a file name,
 * which is then looked up among the names gathered at the start. A kind of file of which there is
 * none at all is passed over, so only gaps among existing files are told. Each fault carries the
 * place of its cell and a suggestion out of the names of the same kind.
 */
#include "tools/content/NamedFiles.hpp"

#include "base/Suggestion.hpp"
#include "core/util/StringExtensions.hpp"
#include "engine/Platform.hpp"
#include "tools/content/BundleFiles.hpp"

#include <filesystem>

namespace Content
{

using App::StringExtensions::ToLower;

namespace
{

// The game puts the start before what the field says, unless it stands there already, and the end behind it.
struct Naming
{
    // Table is written without the "Record" that the keys of Tables end in. With an empty End,
    // Start and the field together must already spell the whole name, with its extension if it has
    // one.
    const char *Table, *Field, *Start, *End = "";
    // Value is read only when Column is set, so the two are given together or not at all.
    const char *Column = nullptr, *Value = nullptr; // only rows that have it
};
constexpr const char* Json = ".json";
constexpr const char* Png = ".png";
// One entry is one check, and a field may have several. Those of MstAudioFile exclude each other
// by AudioType: a BundleBgm row whose Acb is Town is looked for as Audio/Bgm/Town.acb, and a row
// of a type not listed isn't looked for. Those of MstDramaOverlayImage have no such condition, so
// the same Path must be found among the prefabs and among the textures.
constexpr Naming Namings[] = {
    {"MstAbilityCategory", "ContainerName", "pictures/ability/", Png},
    {"MstAudioFile", "Acb", "Audio/Amb/", ".acb", "AudioType", "BundleAmb"},
    {"MstAudioFile", "Acb", "Audio/Bgm/", ".acb", "AudioType", "BundleBgm"},
    {"MstAudioFile", "Acb", "Audio/Se/", ".acb", "AudioType", "BundleSe"},
    {"MstAudioFile", "Acb", "Audio/Voice/", ".acb", "AudioType", "BundleVoice"},
    {"MstBasicItemIdParam", "ContainerName", "pictures/item/", Png},
    {"MstBattleCutscene", "OpeningPath", "Timeline/Battle/Opening/"},
    {"MstBattleField", "ScenePath", "scenes/", Json},
    {"MstCamp", "ScenePath", "Scenes/CampField/"},
    {"MstContributionEvent", "BannerPath", "2D/Banner/Home/"},
    {"MstDestinyImage", "FileName", "2D/Drama/OverlayImage/Texture/", "", "ImageType", "Overlay"},
    {"MstDestinyImage", "FileName", "3D/Drama/Background/Texture/", "", "ImageType", "Background"},
    {"MstDestinyImage", "FileName", "2D/Drama/Props/Texture/", "", "ImageType", "Props"},
    {"MstDramaBackground", "Path", "3D/Drama/Background/Prefab/"},
    {"MstDramaCamera", "Path", "3D/Drama/Camera/Prefab/"},
    {"MstDramaCharaBody", "EffectPath", "2D/Drama/CharaEffect/Prefab/Body/"},
    {"MstDramaCharaBody", "FullImagePath", "2D/Drama/Chara/Prefab/Full/"},
    {"MstDramaCharaFace", "EffectPath", "2D/Drama/CharaEffect/Prefab/Face/"},
    {"MstDramaCutIn", "PrefabPath", "2D/Drama/CutIn/Prefab/"},
    {"MstDramaEffect", "Path", "3D/Drama/Effect/Prefab/"},
    {"MstDramaEnvironmentEffect", "Path", "3D/Drama/Environment/Prefab/"},
    {"MstDramaOverlayImage", "Path", "2D/Drama/OverlayImage/Prefab/"},
    {"MstDramaOverlayImage", "Path", "2D/Drama/OverlayImage/Texture/"},
    {"MstDramaPostProcessing", "Path", "3D/Drama/PostProcessing/Prefab/"},
    {"MstDramaProps", "Path", "2D/Drama/Props/Prefab/"},
    {"MstDramaScene", "Path", "stories/", Json},
    {"MstDungeon", "ScenePath", "Scenes/Dungeon/"},
    {"MstDungeonDropCampaign", "FileName", "2D/Banner/Home/"},
    {"MstDungeonEventModel", "ModelPath", "3D/Dungeon/Prefab/EventModel/"},
    {"MstDungeonItemKindParam", "Path", "3D/Dungeon/Prefab/"},
    {"MstDungeonItemParam", "ContainerName", "pictures/item/", Png},
    {"MstEnemy", "BattlePrefabPath", "3D/Chara/Prefab/Battle/Enemy/"},
    {"MstEnemy", "DungeonPrefabPath", "3D/Chara/Prefab/Dungeon/Enemy/"},
    {"MstEnemy", "FaceIconPath", "2D/Enemy/Face/"},
    {"MstEnemy", "KneeUpIconPath", "2D/Enemy/KneeUp/"},
    {"MstEscape", "Background", "2D/Event/Escape/BG/Prefab/"},
    {"MstEscape", "BannerPath", "2D/Banner/Home/"},
    {"MstEventGachaDisplay", "LargeBanner", "2D/Banner/EventGacha/"},
    {"MstEventItemParam", "ContainerName", "pictures/item/", Png},
    {"MstGachaDisplay", "LargeBanner", "2D/Banner/Gacha/"},
    {"MstHomeBackground", "PrefabPath", "2D/Home/Prefab/"},
    {"MstHomeBanner", "FileName", "2D/Banner/Home/"},
    {"MstHomeEvent", "DialogPrefabName", "2D/Banner/HomeEvent/Prefab/"},
    {"MstLoginBonus", "BannerPath", "2D/Banner/LoginBonus/Prefab/"},
    {"MstMagicStoneMaterial", "ContainerName", "pictures/item/", Png},
    {"MstMap", "MapBackPath", "2D/Map/BackGround/Prefab/"},
    {"MstMap", "MapFrontPath", "2D/Map/BackGround/Prefab/"},
    {"MstMapIcon", "Path", "2D/Map/Icon/Prefab/"},
    {"MstMotionEnemyExtra", "Path", "3D/Motion/Animation/"},
    {"MstMotionEnemyMain", "Path", "3D/Motion/Animation/"},
    {"MstMotionPlayerAct", "Female01Path", "3D/Motion/Animation/"},
    {"MstMotionPlayerAct", "Kid01Path", "3D/Motion/Animation/"},
    {"MstMotionPlayerAct", "Male01Path", "3D/Motion/Animation/"},
    {"MstMotionPlayerCommon", "Female01Path", "3D/Motion/Animation/"},
    {"MstMotionPlayerCommon", "Kid01Path", "3D/Motion/Animation/"},
    {"MstMotionPlayerCommon", "Male01Path", "3D/Motion/Animation/"},
    {"MstMotionPlayerExtra", "Female01Path", "3D/Motion/Animation/"},
    {"MstMotionPlayerExtra", "Kid01Path", "3D/Motion/Animation/"},
    {"MstMotionPlayerExtra", "Male01Path", "3D/Motion/Animation/"},
    {"MstMotionPlayerMain", "Female01Path", "3D/Motion/Animation/"},
    {"MstMotionPlayerMain", "Kid01Path", "3D/Motion/Animation/"},
    {"MstMotionPlayerMain", "Male01Path", "3D/Motion/Animation/"},
    {"MstMotionPlayerStyle", "Path", "3D/Motion/Animation/"},
    {"MstPlayerEmblem", "IconName", "2D/Emblem/"},
    {"MstPurchase", "IconName", "2D/Shop/"},
    {"MstRescue", "BannerPath", "2D/Banner/Home/"},
    {"MstRescueLayer", "MapPath", "2D/Event/Rescue/Background/Prefab/"},
    {"MstSeasonChallenge", "Background", "2D/Event/SeasonChallenge/Background/Prefab/"},
    {"MstSeasonChallenge", "BannerPath", "2D/Banner/Home/"},
    {"MstSkill", "CameraPath", "3D/Camera/Animation/Skill/"},
    {"MstSkill", "IconPath", "2D/Skill/"},
    {"MstSkill", "SubIconPath", "2D/Skill/"},
    {"MstSkillSpellElement", "Path", "templates/battle/spell/", Json},
    {"MstSpineImage", "LargePrefabPath", "2D/Spine/Chara/Prefab/"},
    {"MstSpineImage", "NormalPrefabPath", "2D/Spine/Chara/Prefab/"},
    {"MstSpiritAddMaxLvMaterial", "ContainerName", "pictures/item/", Png},
    {"MstSpiritMaterial", "ContainerName", "pictures/item/", Png},
    {"MstTitle", "Path", "2D/Title/"},
    {"MstTreasureModel", "IconPath", "pictures/", Png},
    {"MstTreasureModel", "PrefabPath", "3D/Treasure/Prefab/Dungeon/"},
    {"MstTutorialParam", "DataPath", "2D/Tutorial/Prefab/", "", "DataType", "Image"},
    {"MstVfx", "Path", "Effect/Prefab/"},
    {"MstWd", "BannerPath", "2D/Banner/Home/"},
    {"MstWeaponMaterialParam", "ContainerName", "pictures/item/", Png},
    {"MstWeaponModel", "Path", "3D/Weapon/Prefab/"},
    {"MstWorldLayer", "EndingAPictureBgPath", "3D/Drama/Background/Texture/"},
    {"MstWorldLayer", "EndingAPictureFramePath", "2D/WorldLayer/Result/Prefab/"},
    {"MstWorldLayer", "EndingBPictureBgPath", "3D/Drama/Background/Texture/"},
    {"MstWorldLayer", "EndingBPictureFramePath", "2D/WorldLayer/Result/Prefab/"},
    {"MstWorldMapBack", "Path", "3D/Drama/Background/Texture/"},
    {"MstWorldMapIcon", "Path", "2D/WorldMap/Icon/"},
};

// Without a Column the entry holds for every row, and cell is null, so that test must come first.
// A row whose Column cell has no source doesn't count as having the value.
bool IsMeant(const Naming& naming, const TableFile& table, const TableFile::Row& row)
{
    const auto* cell = naming.Column ? table.Find(row, naming.Column) : nullptr;
    return !naming.Column || (cell->Source && cell->Source->Text() == naming.Value);
}

// Gives what stands between start and end in the names that have both. The set is sorted, so all
// names with the same start lie side by side, and the search can stop at the first one without it.
// From pictures/item/Rope.png, with a start of 14 characters and an end of 4, it takes the 4
// characters of Rope. A name that is only start and end is dropped.
std::set<std::string> Between(const std::set<std::string>& names, std::string_view start, std::string_view end)
{
    std::set<std::string> found;
    for (auto name = names.lower_bound(std::string(start)); name != names.end() && name->starts_with(start); ++name)
        if (name->size() > start.size() + end.size() && name->ends_with(end))
            found.insert(name->substr(start.size(), name->size() - start.size() - end.size()));
    return found;
}

} // namespace

std::vector<std::string> FindLostFiles(const std::string& folder, const Tables& tables)
{
    std::vector<std::string> faults;
    const std::set<std::string> all = BundleFiles::AllNames(folder, Engine::Folders::BuiltIn());
    for (const Naming& naming : Namings)
    {
        const auto table = tables.find(std::string(naming.Table) + "Record");
        // Cut down to the part that a row writes, so that the suggestion compares like with like.
        const auto names = Between(all, naming.Start, naming.End);
        // Must come before the rows are read, as table may be the end of the map.
        if (table == tables.end() || names.empty()) // the build makes some of them only later
            continue;
        for (const TableFile::Row& row : table->second->Rows())
        {
            const auto* cell = table->second->Find(row, naming.Field);
            const std::string_view start = naming.Start;
            // Cuts the start off where the field has it already, as it is put back in the name:
            // both Yard and scenes/Yard in a ScenePath of MstBattleField become scenes/Yard.json.
            const std::string text = cell->Text.substr(cell->Text.starts_with(start) ? start.size() : 0);
            const std::string name = naming.Start + text + naming.End;
            // An empty text names nothing and is no fault. A name passes as written or all in
            // lower case; a file with capitals that a row names in small letters doesn't pass.
            if (!text.empty() && IsMeant(naming, *table->second, row) && !all.contains(name)
                && !all.contains(ToLower(name)))
                faults.push_back(cell->Source->Where() + ": " + naming.Field + ": there is no " + name
                    + Shared::SuggestFrom(names, text));
        }
    }
    return faults;
}

} // namespace Content
