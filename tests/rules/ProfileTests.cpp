/*
 * Checks which profile texts are accepted and how another player's profile becomes a ProfileData.
 * Hash tags are judged twice, by their characters against a master table and by their length
 * together with the other texts. The conversion must keep the difference between a missing value
 * and an empty one.
 */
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
    // Two tags pass although "?" is not a listed character; with three, each one is examined.
    // Empty tags are fine but an absent text is not, and 20 characters is the most.
    for (const auto& [tags, isValid] : {std::pair{List<Text>{"?", "?"}, true}, {{"", "", ""}, true},
             {{"a", "b", "abc"}, true}, {{"a", "b", "?"}, false}, {{"a", "b", Text()}, false},
             {{"a", std::string(20, 'b'), "c"}, true}, {{"a", std::string(21, 'b'), "c"}, false}})
    {
        profile.HashTags = tags;
        EXPECT_EQ(IsValidHashTags(&profile, master), isValid) << tags.size() << tags.back();
    }
}

TEST(ProfileData, KnowsTheLongestOfEverything)
{
    // Each call starts from a blank profile, so only the field just written can break a limit.
    const auto isAllowed = [](auto&& write, size_t length)
    {
        ProfileData profile;
        write(profile, std::string(length, 'a'));
        return IsWithinLimits(profile);
    };
    // The setter is returned and runs later, so it captures the member pointer by value; a
    // reference would dangle.
    const auto write = [](Text ProfileData::* field)
    { return [field](ProfileData& profile, std::string text) { profile.*field = std::move(text); }; };
    for (const auto& [field, most] :
        {std::pair<Text ProfileData::*, size_t>(&ProfileData::UserName, 8), {&ProfileData::HeroName, 6},
            {&ProfileData::Message, 20}, {&ProfileData::PrivateComment, 48}, {&ProfileData::PrivateCommentChara, 14}})
    {
        // Testing the limit and one character more pins it from both sides.
        EXPECT_TRUE(isAllowed(write(field), most)) << most;
        EXPECT_FALSE(isAllowed(write(field), most + 1)) << most;
    }
    const auto writeTag = [](ProfileData& profile, std::string text) { profile.HashTags = {std::move(text)}; };
    EXPECT_TRUE(isAllowed(writeTag, 20));
    EXPECT_FALSE(isAllowed(writeTag, 21));
}

TEST(ProfileData, ShowsOthersLikeOneself)
{
    ProfileDisplayData other;
    other.UserId = 7;
    other.UserName = "Mio";
    const auto profile = Convert(&other);
    EXPECT_EQ(profile->UserId, 7);
    EXPECT_EQ(profile->UserName, "Mio");
    // What the other profile does not carry stays null or absent.
    EXPECT_EQ(profile->OptionData, nullptr);
    EXPECT_TRUE(profile->HeroName.IsAbsent());
}
