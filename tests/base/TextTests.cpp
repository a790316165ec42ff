#include "base/Suggestion.hpp"
#include "base/Text.hpp"
#include "tests/Main.hpp"

using namespace Shared;

TEST(Text, KnowsAbsentFromEmpty)
{
    EXPECT_TRUE(Text().IsAbsent());
    EXPECT_FALSE(Text("").IsAbsent());
    EXPECT_FALSE(Text::Empty().IsAbsent());

    List<int> list;
    EXPECT_TRUE(list.IsAbsent());
    list.push_back(1);
    list.clear();
    EXPECT_FALSE(list.IsAbsent()) << "filled and emptied again is empty, not absent";
    const List<int> copy = list;
    EXPECT_FALSE(copy.IsAbsent());
    EXPECT_TRUE((Map<int, int>().IsAbsent()));
}

TEST(Suggestion, NamesWhatWasProbablyMeant)
{
    const std::vector<std::string> names = {"OnTapBack", "OnTapOk", "Slip, dusk", "Slip, dawn", "Loft"};
    const std::pair<const char*, const char*> cases[] = {{"OnTapBak", " (did you mean OnTapBack?)"},
        {"ontapback", " (did you mean OnTapBack?)"}, {"Slip", " (did you mean Slip, dusk?)"},
        {"Lfot", " (did you mean Loft?)"}, {"Kettle", ""}, {"x", ""}, {"", ""}};
    for (const auto& [wrong, expected] : cases)
        EXPECT_EQ(SuggestFrom(names, wrong), expected) << wrong;
}
