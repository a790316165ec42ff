/*
 * Checks which bundles are picked by name prefixes, exclusions and tags, on a small tree whose
 * needs form a circle, and how a set of filters is shortened. Found numbers are compared as a
 * string of digits, which is clear because they lie below ten and a std::set gives them in
 * ascending order.
 */
#include "assets/download/DownloadChecker.hpp"
#include "tests/Main.hpp"

#include <sstream>

using namespace App;

namespace
{

// 0 needs 1, 1 needs 4, 4 needs 0.
AssetBundleTree MakeBundles()
{
    AssetBundleTree bundles;
    bundles.Map = std::map<Text, int32_t>{{"abc/x", 0}, {"abd/y", 1}, {"story/1", 2}, {"story/2", 3}, {"voice/z", 4}};
    const std::vector<int32_t> needs[] = {{1}, {4}, {}, {}, {0}};
    const std::vector<Text> tags[] = {{"chara101"}, {"chara1010", "style1"}, {"drama1"}, {}, {}};
    for (size_t i = 0; i < std::size(needs); ++i)
    {
        const auto node = MakeRef<AssetBundleNode>();
        node->Dependencies = List<int32_t>(needs[i]);
        node->Tags = List<Text>(tags[i]);
        bundles.Nodes.push_back(node);
    }
    return bundles;
}

std::string ToText(const std::set<int32_t>& numbers)
{
    std::ostringstream text;
    for (const int32_t number : numbers)
        text << number;
    return text.str();
}

} // namespace

TEST(DownloadChecker, FindsBundlesByNamesAndTags)
{
    const AssetBundleTree bundles = MakeBundles();
    // "abc" finds 0, which needs 1, which needs 4, which needs 0 again, so the search has to stop
    // at what it already has. An exclusion alone leaves 4 out although 1 needs it; with "abd/"
    // asked for, 4 comes back.
    const struct
    {
        DownloadChecker::FilterSetting Setting;
        const char* Found;
    } cases[] = {
        {{{"abc"}, {}}, "014"}, // with all that it needs
        {{{"ABC/"}, {}}, "014"},
        {{{"abc/x/"}, {}}, ""},
        {{{}, {}}, ""}, // nothing is excluded, so nobody wanted everything
        {{{}, {}, true}, "01234"},
        {{{}, {"Voice/"}}, "0123"},
        {{{"", "abd/"}, {"voice/"}}, "01234"}, // a need wins over what is left out
        {{{"story/"}, {"story/"}}, "23"},
    };
    for (const auto& [setting, found] : cases)
        EXPECT_EQ(ToText(DownloadChecker::GetNodeIndexByFilterNames(bundles, setting)), found)
            << testing::PrintToString(setting.FilterNames) << testing::PrintToString(setting.ExcludeNames);

    // Tags match as a whole, so "chara101" does not find "chara1010", and needs are not added: 0
    // comes without 1 and 4.
    EXPECT_EQ(ToText(DownloadChecker::GetNodeIndexByTagNames(bundles, {"chara101", "drama1"})), "02");
    EXPECT_EQ(ToText(DownloadChecker::GetNodeIndexByTagNames(bundles, {})), "");
}

TEST(DownloadManager, KeepsTheShortestFilters)
{
    // "a/" covers "a/b/", but the empty filter, though a prefix of the rest, removes none of them.
    EXPECT_EQ(DownloadManager::AdjustFilterNames({"a/", "a/b/", "c", "", "ab"}),
        (std::set<std::string>{"", "a/", "ab", "c"}));
}
