#include "tests/Main.hpp"
#include "tools/content/stories/StoryCheck.hpp"
#include "tools/content/stories/StoryPacker.hpp"

using namespace Content;
using Shared::Json;

namespace
{

class StoryTest : public testing::Test
{
protected:
    const Schema _schema{"schema"};
    const std::string _language = "en";
    std::vector<std::string> _tableFaults;
    const Tables _tables = ReadTables(_schema, "content/tables", _language, _tableFaults);
    const StoryNames _names{_tables, "content/stories/names.json"};
};

} // namespace

TEST_F(StoryTest, IsToldWhatItSaysWrongly)
{
    const std::pair<const char*, const char*> cases[] = {{R"(["Gorm", "Soup's hot.", "汁ができた。"])", ""},
        {R"(["Gorm, dances"])", "can't do dances"}, {R"(["Nobody", "a", "あ"])", "no person"},
        {R"(["Gorm, leaves"])", "isn't here"}, {R"(["Gorm, enters"], ["Gorm, dripping"])", "was dry a moment ago"},
        {R"(["Gorm, enters, unlit"])", "carries no lamp"}, {R"(["Isaura, enters, cooking"])", "has no ladle"},
        {R"(["Gorm", "あ", "あ"])", "Japanese in the English"}, {R"(["Gorm", "a", "Hello"])", "Latin words"},
        {R"({"sound": "boom"})", "no sound is called boom"}, {R"({"jump": 1})", "no command jump"},
        {R"({"wait": 60})", "5 at most"}, {R"({"knot": "Nettie"})", ""},
        {R"({"knot": "Nettie", "close": true})", "no such knot with Nettie"},
        {R"({"music": "none", "loud": 1})", "has no loud"},
        {R"({"choose": [{"id": 1, "en": "a", "ja": "あ"}, {"id": 1, "en": "b", "ja": "い"}]})", "number of its own"},
        {R"({"choose": [{"id": 1, "en": "a", "ja": "あ", "then": [["Gorm, enters"]]}, {"id": 2, "en": "b", "ja": "い"}]})",
            "not the same people"},
        {R"({"choose": [{"id": 1}]})", "has no en"}, {"5", "should be"}, {"{}", "missing"}};
    for (const auto& [line, expected] : cases)
    {
        const auto report = CheckStory(Json::Parse(std::string("[") + line + "]", "story.json"), 1000001, _names);
        const std::string first = report.Faults.empty() ? "" : report.Faults[0];
        EXPECT_TRUE(first.find(expected) != first.npos && first.empty() == std::string(expected).empty())
            << line << ": " << first;
    }
}

TEST_F(StoryTest, LeavesNobodyBehindInAnotherPlace)
{
    const std::string door = R"({"words": ["Lamp"], "speaks": ["Nettie", "a", "あ"], "yell": ["a", "あ"],
        "menu": ["a", "あ"], "confirm": ["a", "あ"]})";
    for (const std::string& between :
        std::initializer_list<std::string>{R"({"wait": 1})", R"({"still": "The Last Boat"})",
            R"({"question": "Farlamp", "blue": )" + door + R"(, "red": )" + door + "}"})
    {
        const auto story = Json::Parse(R"([{"place": "Slip, day"}, ["Gorm", "Soup's hot.", "汁ができた。"], )" + between
                + R"(, {"place": "Slip, night"}])",
            "story.json");
        const auto scene = StoryPacker(1000001, _names, "en").Pack(story);
        bool isHere = false;
        for (const auto& command : scene->CommandDatas)
            if (command->Chara)
                isHere = command->Chara->Control != DramaCommandChara::ControlType::Out;
        EXPECT_FALSE(isHere) << between;
    }
}

TEST_F(StoryTest, APlaceIsShownFromWhereEveryoneIsSeen)
{
    const auto story = Json::Parse(
        R"([{"place": "Slip, day"}, {"camera": "steps"}, {"place": "Slip, night"}, ["Gorm", "Soup.", "汁だ。"]])",
        "story.json");
    const auto scene = StoryPacker(1000001, _names, "en").Pack(story);
    std::vector<int64_t> views;
    bool isDark = false;
    for (const auto& command : scene->CommandDatas)
        if (command->OverlayEffect)
            isDark = command->OverlayEffect->Control == DramaCommandOverlayEffect::ControlType::FadeOut;
        else if (command->Camera && command->Camera->Control == DramaCommandCamera::ControlType::ChangeCamera)
        {
            views.push_back(command->Camera->CameraId);
            EXPECT_EQ(isDark, views.size() == 2) << "the second one isn't seen to move";
        }
    EXPECT_EQ(views, (std::vector{_names.Find("camera", "steps"), _names.Find("camera", "wide")}));
}

TEST_F(StoryTest, APlaceIsHeardUntilTheStoryEnds)
{
    const auto scene =
        StoryPacker(1000001, _names, "en").Pack(Json::Parse(R"([{"place": "Slip, day"}])", "story.json"));
    std::vector<int64_t> heard;
    for (const auto& command : scene->CommandDatas)
        if (command->Effect)
            heard.push_back(command->Effect->AmbientId);
    const int64_t harbour = _names.Find("ambience", "harbour");
    EXPECT_NE(harbour, 0);
    EXPECT_EQ(heard, (std::vector<int64_t>{harbour, 0}));
}

TEST_F(StoryTest, OnlyWhoeverCameOutOfTheSeaDrips)
{
    const auto story = Json::Parse(
        R"([["Gorm, enters, dripping"], ["Isaura, enters"], ["Gorm, hops"], ["Gorm, leaves"], ["Gorm, enters"]])",
        "story.json");
    const auto scene = StoryPacker(1000001, _names, "en").Pack(story);
    std::string drips;
    for (const auto& command : scene->CommandDatas)
        if (command->Chara)
            drips += std::to_string(command->Chara->CharaId) + (command->Chara->BodyEffectFlag ? " drips, " : ", ");
    EXPECT_EQ(drips, "11011 drips, 11012, 11011 drips, 11011 drips, 11011, ");
}

TEST_F(StoryTest, ALampIsOutUntilSomebodyLightsIt)
{
    const auto story = Json::Parse(
        R"([["Nettie, enters, unlit"], ["Nettie, smile"], ["Nettie, lit"], ["Nettie, leaves"], ["Nettie, enters"]])",
        "story.json");
    const auto scene = StoryPacker(1000001, _names, "en").Pack(story);
    std::string lights;
    for (const auto& command : scene->CommandDatas)
        if (command->Chara)
            lights += command->Chara->BodyId == _names.FindBody("Nettie", true) ? '1' : '0';
    EXPECT_EQ(lights, "000111");
}

TEST_F(StoryTest, GormHasTheLadleFromWhenHeCooksUntilHeLeaves)
{
    const auto story = Json::Parse(
        R"([["Gorm, enters"], ["Gorm, cooking"], ["Gorm, leaves"], ["Gorm, enters"], ["Gorm, leaves"],
            ["Gorm, enters, cooking"]])",
        "story.json");
    const auto scene = StoryPacker(1000001, _names, "en").Pack(story);
    std::string ladles;
    for (const auto& command : scene->CommandDatas)
        if (command->Chara)
            ladles += command->Chara->BodyId == _names.FindBody("Gorm", true) ? '0' : '1';
    EXPECT_EQ(ladles, "011001");

    const auto talk =
        StoryPacker(1000201, _names, "en").Pack(Json::Parse(R"([["Gorm, enters, cooking"]])", "story.json"));
    const auto head =
        std::ranges::find_if(talk->CommandDatas, [](const auto& command) { return bool(command->CharaIcon); });
    ASSERT_NE(head, talk->CommandDatas.end());
    EXPECT_NE((*head)->CharaIcon->BodyId, _names.FindBody("Gorm", false));
}

TEST_F(StoryTest, WordsThatSchoolDoesntTeachHaveTheirReadings)
{
    const auto story = Json::Parse(R"([["Gorm, enters"], ["Gorm", "A spoon.", "匙だ。匙。"],
        ["Gorm", "An oar.", "<r=かい>櫂</r>だ。"], ["Gorm", "Soup.", "汁だ。"]])",
        "story.json");
    const auto spoken = [&](const char* language)
    {
        std::string lines;
        const auto scene = StoryPacker(1000001, _names, language).Pack(story);
        for (const auto& command : scene->CommandDatas)
            if (command->Talk)
                lines += command->Talk->Message + "|";
        return lines;
    };
    EXPECT_EQ(spoken("ja"), "<r=さじ>匙</r>だ。匙。|<r=かい>櫂</r>だ。|汁だ。|");
    EXPECT_EQ(spoken("en"), "A spoon.|An oar.|Soup.|");
}

TEST_F(StoryTest, AsksForAWordAsItWasWritten)
{
    const auto story = Json::Parse(
        R"([{"if": {"word": "Mercy"}}, {"if": {"word": "Lamp"}}, {"if": {"word": "Lamp", "level": 3}}])", "story.json");
    const auto packed = StoryPacker(1000001, _names, "en").Pack(story);
    std::string levels;
    for (const auto& command : packed->CommandDatas)
        if (command->Branch)
            for (const auto& condition : command->Branch->Conditions)
                levels += std::to_string(condition->KeywordLv);
    EXPECT_EQ(levels, "123");
}

TEST_F(StoryTest, AFaceBehindAPictureIsMadeAgain)
{
    const auto story = Json::Parse(R"([["Gorm, enters"], {"still": "The Last Boat"}, ["Gorm, smile", "Soup.", "汁だ。"],
        {"still": "none"}, ["Gorm, smile", "Hot.", "熱いぞ。"]])",
        "story.json");
    const auto packed = StoryPacker(1000001, _names, "en").Pack(story);
    int64_t face = 0;
    for (const auto& command : packed->CommandDatas)
        if (command->Chara)
            face = command->Chara->FaceId;
    EXPECT_EQ(face, _names.FindFace("Gorm", "smile"));
}
