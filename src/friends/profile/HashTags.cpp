/*
 * Brings a profile's tags into a list of fixed length and sends the player's own list as part of
 * the whole profile.
 */
#include "friends/profile/HashTags.hpp"

#include "core/util/StringExtensions.hpp"
#include "data/rules/player/ProfileDataExtensions.hpp"
#include "data/user/Clone.hpp"
#include "hub/session/AccountCommands.hpp"

#include <algorithm>

namespace App
{

List<Text> GetHashTags(const ProfileDisplayData* profile)
{
    auto hashTags = List<Text>::Empty();
    if (profile)
        std::ranges::copy_if(profile->HashTags, std::back_inserter(hashTags),
            [](const Text& hashTag) { return !StringExtensions::IsBlank(hashTag); });
    // Blank tags are gone by now, so "a", "", "b" becomes "a", "b" and is padded with empty texts
    // behind.
    hashTags.resize(HashTagCount, Text::Empty());
    return hashTags;
}

AnswerTo<ProtocolSetProfileRequest> SendHashTags(List<Text> hashTags)
{
    const auto profile = Clone(Hub()->User().Profile);
    profile->HashTags = std::move(hashTags);
    return Hub<AccountCommands>()->SendSetProfileData(profile);
}

} // namespace App
