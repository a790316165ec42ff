#include "base/SafeFile.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Label.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"
#include "tools/content/Check.hpp"
#include "tools/content/maps/MapPlan.hpp"
#include "tools/content/NewQuest.hpp"
#include "tools/content/NewTemplate.hpp"

#include <filesystem>
#include <fstream>
#include <sstream>

using namespace Engine;

namespace
{

struct Shelf : Component
{
    struct Row
    {
        Handle<SceneObject> Icon;
        void Bind(SceneFields& fields) { fields.Bind(NAMED(Icon)); }
    };
    Handle<Button> _buyButton;
    Handle<Label> _texts[2];
    Shared::List<Row> _rows;
    Shared::Ref<const Template> _cell;
    int _count = 0;

    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_buyButton, _texts, _rows, _cell, _count));
        fields.BindOperations(this, NAMED(&Shelf::OnTap));
    }
    void WhenCreated() override { ADD_FAILURE() << "nothing wakes"; }
    void OnTap() {}
};

HOVRA_COMPONENT(Shelf)

struct Shop : Component
{
    Handle<Shelf> _shelf;
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_shelf)); }
};
HOVRA_COMPONENT(Shop)

struct Desk : Component
{
    Handle<Button> _backButton;
    Handle<InputField> _name;
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_backButton, _name)); }
};
HOVRA_COMPONENT(Desk)

struct DeskWindow : Desk
{
    Handle<Button> _closeButton;
    void Bind(SceneFields& fields) override
    {
        Desk::Bind(fields);
        fields.Bind(NAMED(_closeButton));
    }
};
HOVRA_COMPONENT(DeskWindow)

struct Lamp : Component
{
    Handle<SceneObject> _glow, _soot;
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_glow, _soot)); }
};
struct Lantern : Lamp
{
};

HOVRA_COMPONENT(Lamp)
HOVRA_COMPONENT(Lantern)

class ContentToolTest : public testing::Test
{
protected:
    const OwnFolder OnDisk;
    const std::filesystem::path Folder = OnDisk;
    std::ostringstream Out;

    void SetUp() override { Write("look/shapes.json", R"({"colours": {"row": "#1A3650", "line": "#2D5270"}})"); }
    void Write(const std::string& path, const std::string& text)
    {
        std::filesystem::create_directories((Folder / path).parent_path());
        std::ofstream(Folder / path) << text;
    }
};

} // namespace

TEST_F(ContentToolTest, FindsEveryFault)
{
    Write("templates/a/Good.json", R"({"Shelf": {"cell": null}})");
    EXPECT_TRUE(Content::Check(Folder, Out));
    EXPECT_EQ(Out.str(), "templates/a/Good.json:1: Shelf has nothing for buyButton\n1 files, 0 faults\n");

    ExpectErrors();
    Out.str("");
    Write("clips/panel.json", "{\"In\": {\".\": {\"at\": []}}}");
    Write("scenes/S.json", R"([
        {"name": "A", "use": "a/Good", "children": [
            {"name": "Cell", "template": true, "Shelf": {"buyBotton": "Cell"},
             "Button": {"OnClick": "Shelf.OnTap"}}]},
        {"name": "L", "Label": {"Text": {"en": "Tap"}}},
        {"name": "B", "Shelf": {"buyButton": "Nobody", "cell": "Cell"},
         "ClipPlayer": {"clips": {"In": {"C": {"at": [[0, [1, 2]]]}}}}},
        {"name": "Seen", "Canvas": {}, "children": [{"name": "Panel/Title", "Label": {}}]}
    ])");
    EXPECT_FALSE(Content::Check(Folder, Out));
    for (const char* line : {"fault: clips/panel.json:1: a track needs a key",
             "fault: scenes/S.json:3: Shelf has no field buyBotton (did you mean buyButton?)",
             "fault: scenes/S.json:5: no text in ja", "fault: scenes/S.json:6: no object is called Nobody",
             "fault: scenes/S.json:7: B has no object C below it", "fault: scenes/S.json: nobody sees L: ",
             "fault: scenes/S.json:8: Panel/Title is a new object: ", "3 files, 7 faults"})
        EXPECT_NE(Out.str().find(line), std::string::npos) << line << "\n" << Out.str();
}

TEST_F(ContentToolTest, WritesATemplateThatIsSound)
{
    EXPECT_TRUE(Content::NewTemplate(Folder, "Shelf", "x/Shelf", Out));
    EXPECT_FALSE(Content::NewTemplate(Folder, "Shelf", "x/Shelf", Out)) << "nothing is written over";
    EXPECT_FALSE(Content::NewTemplate(Folder, "Shelf", "../Shelf", Out));
    Out.str("");
    EXPECT_FALSE(Content::NewTemplate(Folder, "Shelv", "x/Other", Out));
    EXPECT_TRUE(Out.str().starts_with("no component is called Shelv (did you mean Shelf?)")) << Out.str();
    Write("templates/ui/Backdrop.json", "{}");
    Write("templates/ui/Header.json", R"({"children": [{"name": "BackButton", "Button": {}}]})");
    Write("templates/ui/Window.json",
        R"({"children": [{"name": "Title", "Label": {}}, {"name": "CloseButton", "Button": {}}]})");
    Write("templates/ui/Field.json",
        R"({"InputField": {"TextLabel": "Text"}, "children": [{"name": "Text", "Label": {"Text": "…"}}]})");
    EXPECT_TRUE(Content::NewTemplate(Folder, "Shelf", "scenes/Shelf", Out));
    EXPECT_TRUE(Content::NewTemplate(Folder, "Desk", "scenes/Desk", Out));
    EXPECT_TRUE(Content::NewTemplate(Folder, "DeskWindow", "x/DeskWindow", Out));
    EXPECT_TRUE(Content::NewTemplate(Folder, "Shop", "x/Shop", Out));
    const auto shop = Shared::ReadWholeFile(Folder / "templates/x/Shop.json").value();
    EXPECT_NE(shop.find(R"({"name": "Shelf", "use": "x/Shelf"})"), shop.npos) << "there is one already";
    const auto window = Shared::ReadWholeFile(Folder / "templates/x/DeskWindow.json").value();
    EXPECT_EQ(window.find(R"("name": "CloseButton")"), window.npos) << "the paper has one";
    Write("unused.json", R"({"fields": ["Button.TargetGraphic", "InputField.Caret", "InputField.Placeholder"]})");
    Out.str("");
    EXPECT_TRUE(Content::Check(Folder, Out));
    EXPECT_EQ(Out.str(), "9 files, 0 faults\n") << "and gives every field something";
}

TEST_F(ContentToolTest, WritesQuestsAndFoesThatAreSound)
{
    const std::filesystem::path content = Folder / "content";
    std::filesystem::create_directories(content);
    std::filesystem::copy("schema", Folder / "schema", std::filesystem::copy_options::recursive);
    for (const char* part : {"tables", "stories"})
        std::filesystem::copy(std::filesystem::path("content") / part, content / part);
    EXPECT_TRUE(Content::NewQuest(content, "MudFerry", false, Out)) << Out.str();
    EXPECT_TRUE(Content::NewQuest(content, "BoatHook", true, Out)) << Out.str();
    Out.str("");
    EXPECT_FALSE(Content::NewQuest(content, "BoatHook", true, Out)) << "nothing is written over";
    EXPECT_FALSE(Content::NewQuest(content, "../Hook", true, Out));
    EXPECT_EQ(Out.str(), "maps/BoatHook.json stands already\na name is written like MudFerry\n");

    for (const char* name : {"MudFerry", "BoatHook"})
    {
        const std::string path = content / "maps" / (std::string(name) + ".json");
        const Content::MapPlan plan(name, Shared::Json::Parse(Shared::ReadWholeFile(path).value(), path));
        EXPECT_EQ(plan.Faults(), std::vector<std::string>());
    }
    const auto battles = Shared::ReadWholeFile(content / "tables/MstDungeonEventBattle.json").value();
    EXPECT_NE(battles.find("\"DungeonId\": 99000011"), battles.npos) << "by whom the quest's level is told";
    const auto stories = Shared::ReadWholeFile(content / "tables/MstDramaScene.json").value();
    EXPECT_NE(stories.find(R"("Name": "Mud Ferry", "ChapterId": 2000, "SceneType": "SideStory")"), stories.npos)
        << "a kind that can be read again without a coat";
    std::filesystem::remove_all(content / "maps"); // its scene and the way there name components of the game
    std::filesystem::remove_all(content / "scenes");
    Out.str("");
    EXPECT_TRUE(Content::Check(content, Out)) << Out.str();
    EXPECT_NE(Out.str().find("MstDungeon.json:"), std::string::npos) << "the texts that nobody has written yet";
}

TEST_F(ContentToolTest, TellsWhatNothingTakes)
{
    std::filesystem::copy("schema", Folder / "schema", std::filesystem::copy_options::recursive);
    Write("content/look/shapes.json", "{}");
    Write("content/templates/Lamp.json", R"({"name": "A", "Lamp": {}})");
    Write("content/templates/Lantern.json", R"({"name": "A", "Lantern": {"glow": "A"}})");
    Write("content/templates/Label.json", R"({"name": "Save"})");
    Write("content/stories/names.json", "{}");
    Write("content/tables/MstMessage.json", R"([{"Id": 1016, "MsgType": "Save", "Ja": "Save"},
        {"Id": 1017, "MsgType": "Discard", "Ja": "No"}, {"Id": 1014, "MsgType": "Single", "Ja": "One"}])");
    Write("src/Party.cpp", "Message::Get(MstMessageTypeEnum::Single, {1017})");
    EXPECT_TRUE(Content::Check(Folder / "content", Out));
    EXPECT_EQ(Out.str(),
        "Lamp.soot is optional, and nothing fills it\nthe text Discard is named by nobody\n4 files, 0 faults\n");

    Write("content/unused.json", R"({"fields": ["Lamp.soot", "Lamp.glow"], "texts": ["Discard"]})");
    Out.str("");
    EXPECT_TRUE(Content::Check(Folder / "content", Out));
    EXPECT_EQ(Out.str(), "unused.json: Lamp.glow is used, or gone\n4 files, 0 faults\n");
}

TEST_F(ContentToolTest, SequencesNameSoundsThatThereAre)
{
    std::filesystem::copy("schema", Folder / "schema", std::filesystem::copy_options::recursive);
    Write("content/look/shapes.json", "{}");
    for (const char* part : {"tables", "stories"})
        std::filesystem::copy(std::filesystem::path("content") / part, Folder / "content" / part);
    Write("content/templates/Gong.json", R"({"name": "Gong", "Director": {"tracks": [
        {"name": "Bell", "sound": 98000366, "at": [0]},
        {"name": "Crowd", "tracks": [{"name": "Clap", "sound": 76, "at": [1]}]}
    ]}})");
    EXPECT_FALSE(Content::Check(Folder / "content", Out));
    EXPECT_NE(Out.str().find("fault: templates/Gong.json:3: no sound has the id 76\n"), std::string::npos) << Out.str();
    EXPECT_NE(Out.str().find(", 1 faults\n"), std::string::npos) << Out.str();
}

TEST_F(ContentToolTest, ABadNameInATableIsOneFault)
{
    std::filesystem::copy("schema", Folder / "schema", std::filesystem::copy_options::recursive);
    Write("content/look/shapes.json", "{}");
    Write("content/stories/names.json", "{}");
    Write("content/templates/map/sign/Bell.json", "{}");
    Write("content/pictures/foe/70.png", "");
    Write("content/bundles.json", R"({"map": {"assets": {"2D/Map/Icon/Prefab/*": "templates/map/sign/*.json"}},
        "foe": {"assets": {"2D/Enemy/Face/Face*": "pictures/foe/*.png"}}})");
    Write("content/tables/MstMapPlace.json", R"([{"Id": 1, "IconId": 7}])");
    const auto faultsOf = [this](const std::string& icon)
    {
        Write("content/tables/MstMapIcon.json", "[{\"Id\": 7, " + icon + "}]");
        Out.str("");
        Content::Check(Folder / "content", Out);
        return Out.str();
    };
    const std::string sound = faultsOf(R"("Path": "Bell")");
    EXPECT_EQ(sound.find("MstMapIcon"), sound.npos) << sound;
    const std::string lost = faultsOf(R"("Path": "Bel")");
    EXPECT_NE(
        lost.find("fault: tables/MstMapIcon.json:1: Path: there is no 2D/Map/Icon/Prefab/Bel (did you mean Bell?)\n"),
        lost.npos)
        << lost;
    Write(
        "content/tables/MstEnemy.json", R"([{"Id": 8, "FaceIconPath": "Face70"}, {"Id": 9, "FaceIconPath": "Face7"}])");
    const std::string faceless = faultsOf(R"("Path": "Bell")");
    EXPECT_NE(faceless.find("FaceIconPath: there is no 2D/Enemy/Face/Face7 (did you mean Face70?)\n"), faceless.npos)
        << faceless;
    EXPECT_EQ(faceless.find("Face70\n"), faceless.npos) << faceless;
    std::filesystem::remove(Folder / "content/tables/MstEnemy.json");
    const std::string half = faultsOf(R"("Path": "Bell", "Name": {"en": "Bell"})");
    EXPECT_NE(half.find("fault: tables/MstMapIcon.json:1: no text in ja\n"), half.npos) << half;
    const std::string unread = faultsOf(R"("Path" "Bell")");
    EXPECT_NE(unread.find(", 1 faults\n"), unread.npos) << "whoever refers to its rows is right: " << unread;
}
