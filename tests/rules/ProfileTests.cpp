#include "data/rules/player/ProfileDataExtensions.hpp"
#include "records/master/text.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;

TEST(ProfileData, ChecksHashTags)
{
    MasterdataAccessor master;
    Put<MstWordUsableListRecord>(master, {{.Id = 1, .AllowHashTag = 1, .CheckCharacter = {"abc"}}});
    ProfileDisplayData profile;
    EXPECT_TRUE(IsValidHashTags(&profile, master));
    for (const auto& [tags, isValid] : {std::pair{List<Text>{"?", "?"}, true}, {{"", "", ""}, true},
             {{"a", "b", "abc"}, true}, {{"a", "b", "?"}, false}, {{"a", "b", Text()}, false},
             {{"a", std::string(20, 'b'), "c"}, true}, {{"a", std::string(21, 'b'), "c"}, false}})
    {
        profile.HashTags = tags;
        EXPECT_EQ(IsValidHashTags(&profile, master), isValid) << tags.size() << tags.back();
    }
}

TEST(ProfileData, KnowsTheLongestHashTag)
{
    ProfileData profile;
    for (const size_t length : {20, 21})
    {
        profile.HashTags = {std::string(length, 'a')};
        EXPECT_EQ(IsWithinLimits(profile), length == 20) << length;
    }
}

TEST(ProfileData, ShowsOthersLikeOneself)
{
    ProfileDisplayData other;
    other.UserId = 7;
    other.UserName = "Mio";
    const auto profile = Convert(&other);
    EXPECT_EQ(profile->UserId, 7);
    EXPECT_EQ(profile->UserName, "Mio");
    EXPECT_EQ(profile->OptionData, nullptr);
    EXPECT_TRUE(profile->HeroName.IsAbsent());
}
