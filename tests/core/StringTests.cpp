/*
 * Tables of inputs and results pin down the text helpers: paths, letter case, markup, the player's
 * name in a text, numbers, and which characters may be typed. Each row is a plain call without
 * shared state, so rows can be added or moved freely.
 */
#include "core/util/StringDefine.hpp"
#include "core/util/StringExtensions.hpp"
#include "tests/Main.hpp"

#include <climits>

using namespace App;

TEST(Strings, AreRewritten)
{
    using namespace StringExtensions;
    using namespace StringDefine;

    // The rows show the edges. Only the last part of a path can lose an extension, so a.b/c stays.
    // A tag has to close on its own line to be removed. Two or more marks in a row become one
    // name, so three give a single Ilo, while one alone stays; an empty name replaces nothing.
    const struct
    {
        // A plain function pointer, which is why lambdas that capture nothing wrap the helpers
        // with other parameters.
        std::string (*Rewrite)(std::string_view);
        std::string Text, Result;
    } cases[] = {
        {&GetPathWithoutExtension, "a.b/c.png", "a.b/c"},
        {&GetPathWithoutExtension, "a.b/c", "a.b/c"},
        {&GetPathWithoutExtension, "a.b\\c", "a.b\\c"},
        {&GetPathSlash, "a\\b/c", "a/b/c"},
        {&SnakeToUpperCamel, "mst_quest_record", "MstQuestRecord"},
        {&SnakeToUpperCamel, "__a__b", "AB"},
        {&SnakeToLowerCamel, "_abc_def", "abcDef"},
        {&SnakeToLowerCamel, "___", ""},
        {&UpperCamelToSnake, "MstQuestRecord", "mst_quest_record"},
        {&UpperCamelToSnake, "ABC", "a_b_c"},
        {&UpperCamelToSnake, "already_snake", "already_snake"},
        {[](std::string_view text) { return DeleteRuby(std::string(text)); }, "<ruby=うみ>海</ruby>!", "海!"},
        {[](std::string_view text) { return DeleteRuby(std::string(text)); }, "<ruby=a\n>", "<ruby=a\n>"},
        {[](std::string_view text) { return DeleteSize(std::string(text)); }, "<b><size=3>x</size></b>", "<b>x</b>"},
        {[](std::string_view text) { return DeleteVoffset(std::string(text)); }, "1 < 2 <voffset=1>", "1 < 2 "},
        {[](std::string_view text) { return ReplaceHeroName(std::string(text), "Ilo"); }, "※ a ※※※ b ※※",
            "※ a Ilo b Ilo"},
        {[](std::string_view text) { return ReplaceHeroName(std::string(text), "※※"); }, "a※※", "a※※"},
        {[](std::string_view text) { return ReplaceHeroName(std::string(text), ""); }, "※※", "※※"},
    };
    for (const auto& [rewrite, text, result] : cases)
        EXPECT_EQ(rewrite(text), result) << text;
}

TEST(Strings, WriteNumbersForPlayers)
{
    // -100 must not gain a comma after its sign, and INT64_MIN has no positive counterpart in its
    // type that could be formatted instead.
    const std::pair<int64_t, std::string> whole[] = {{0, "0"}, {999, "999"}, {1234567, "1,234,567"}, {-1000, "-1,000"},
        {-100, "-100"}, {INT64_MIN, "-9,223,372,036,854,775,808"}};
    for (const auto& [number, text] : whole)
        EXPECT_EQ(StringExtensions::WithComma(number), text);
    // At most two decimals are kept and their trailing zeros dropped, but the zero of 10 stays.
    const std::pair<float, std::string> real[] = {{1.5f, "1.5"}, {2, "2"}, {10, "10"}, {0, "0"}, {0.256f, "0.26"}};
    for (const auto& [number, text] : real)
        EXPECT_EQ(StringDefine::FormatFloat(number), text);
    EXPECT_EQ(StringDefine::WithNote("後で", "7"), "後で(7)");
    EXPECT_EQ(StringDefine::WithNote("“Later”", "7"), "“Later” (7)");
    EXPECT_EQ(StringDefine::JoinNames({"", "Farlamp", "", "Wet Feet"}), "Farlamp Wet Feet");
}

TEST(Strings, KnowWhatPlayersMayType)
{
    EXPECT_TRUE(StringExtensions::CanInputUI(u'あ'));
    EXPECT_TRUE(StringExtensions::CanInputUI(u'é'));
    EXPECT_FALSE(StringExtensions::CanInputUI(0x0301)) << "an accent of its own";
    EXPECT_FALSE(StringExtensions::CanInputUI(0x3099)) << "the mark of a voiced kana";
    EXPECT_FALSE(StringExtensions::CanInputUI(0xd83d)) << "half of a character beyond the first plane";
    EXPECT_TRUE(StringDefine::IsExistHeroNamePattern("a※※"));
    EXPECT_FALSE(StringDefine::IsExistHeroNamePattern("※a※"));
    // The sum of the character codes: 65 + 66.
    EXPECT_EQ(StringDefine::GetCheckSum("AB"), 131u);
}
