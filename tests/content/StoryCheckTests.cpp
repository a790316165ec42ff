#include "tests/Main.hpp"
#include "tools/content/stories/StoryCheck.hpp"

using namespace Content;
using Shared::Json;

TEST(StoryCheck, FindsWhatAStorySaysWrongly)
{
    const Schema schema("schema");
    const std::string language = "en";
    std::vector<std::string> tableFaults;
    const Tables tables = ReadTables(schema, "content/tables", language, tableFaults);
    const StoryNames names(tables, "content/stories/names.json");

    const std::pair<const char*, const char*> cases[] = {{R"(["Gorm", "Soup's hot.", "汁ができた。"])", ""},
        {R"(["Gorm, dances"])", "can't do dances"}, {R"(["Nobody", "a", "あ"])", "no person"},
        {R"(["Gorm, leaves"])", "isn't here"}, {R"(["Gorm", "あ", "あ"])", "Japanese in the English"},
        {R"(["Gorm", "a", "Hello"])", "Latin words"}, {R"({"sound": "boom"})", "no sound is called boom"},
        {R"({"jump": 1})", "no command jump"}, {R"({"wait": 60})", "5 at most"},
        {R"({"music": "none", "loud": 1})", "has no loud"},
        {R"({"choose": [{"id": 1, "en": "a", "ja": "あ"}, {"id": 1, "en": "b", "ja": "い"}]})", "number of its own"},
        {R"({"choose": [{"id": 1, "en": "a", "ja": "あ", "then": [["Gorm, enters"]]}, {"id": 2, "en": "b", "ja": "い"}]})",
            "not the same people"},
        {R"({"choose": [{"id": 1}]})", "has no en"}, {"5", "should be"}, {"{}", "missing"}};
    for (const auto& [line, expected] : cases)
    {
        const auto report = CheckStory(Json::Parse(std::string("[") + line + "]", "story.json"), 1000001, names);
        const std::string first = report.Faults.empty() ? "" : report.Faults[0];
        EXPECT_TRUE(first.find(expected) != first.npos && first.empty() == std::string(expected).empty())
            << line << ": " << first;
    }
}
