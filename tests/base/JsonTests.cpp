#include "base/Json.hpp"
#include "tests/Main.hpp"

using Shared::Json;

TEST(JsonTest, KeepsOrderAndLines)
{
    const Json file = Json::Parse(R"(// a scene
{
    "b": [1, -2.5e1, true, null], /* two
    lines */ "a": "\u304a\ud83d\ude00\n",
})",
        "x.json");
    ASSERT_EQ(file.Items().size(), 2u);
    EXPECT_EQ(file.Items()[0].Key(), "b");
    EXPECT_EQ(file.Find("b")->Items()[1].Number(), -25);
    EXPECT_TRUE(file.Find("b")->Items()[2].Flag());
    EXPECT_EQ(file.Find("a")->Text(), "お😀\n");
    EXPECT_EQ(file.Find("a")->Where(), "x.json:4");
    EXPECT_EQ(file.Find("c"), nullptr);
}

TEST(JsonTest, NamesTheLineOfAFault)
{
    const std::pair<std::string, const char*> cases[] = {
        {"", "1: a value was expected"},
        {"{\n\"a\": 1\n\"b\": 2}", "3: ',' was expected"},
        {"{\"a\": 1,\n\"a\": 2}", "2: \"a\" stands here twice"},
        {"[1, nan]", "1: a value was expected, not nan"},
        {"[1] 2", "1: nothing more was expected here"},
        {"\"open", "1: a text ends with its line"},
        {"\"\\ud800x\"", "1: half a surrogate pair"},
        {"\"\\u12", "1: four hexadecimal digits were expected"},
        {"/* ", "1: this comment never ends"},
        {std::string(100000, '['), "1: too many levels"},
    };
    for (const auto& [text, fault] : cases)
        try
        {
            Json::Parse(text, "f");
            ADD_FAILURE() << "accepted: " << text;
        }
        catch (const std::runtime_error& error)
        {
            EXPECT_EQ(error.what(), std::string("f:") + fault);
        }
}
