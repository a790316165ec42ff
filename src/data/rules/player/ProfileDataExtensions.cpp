#include "data/rules/player/ProfileDataExtensions.hpp"

#include "base/Format.hpp"
#include "data/rules/settings/WordCheckUtil.hpp"

#include <algorithm>

namespace Shared
{

Ref<ProfileData> Convert(const ProfileDisplayData* profile)
{
    const auto converted = MakeRef<ProfileData>();
    if (profile)
        static_cast<ProfileDisplayData&>(*converted.get()) = *profile;
    return converted;
}

bool IsWithinLimits(const ProfileData& profile)
{
    return CountUtf16(profile.UserName) <= UserNameMaxLength && CountUtf16(profile.HeroName) <= HeroNameMaxLength
        && CountUtf16(profile.Message) <= MessageMaxLength && profile.HashTags.size() <= HashTagCount
        && CountUtf16(profile.PrivateComment) <= PrivateCommentCount
        && CountUtf16(profile.PrivateCommentChara) <= PrivateCommentCharaCount;
}

bool IsValidHashTags(const ProfileDisplayData* profile, const MasterdataAccessor& master)
{
    if (!profile || profile->HashTags.size() != HashTagCount)
        return true;
    const WordCheckUtil checker(master);
    return std::all_of(profile->HashTags.begin(), profile->HashTags.end(),
        [&checker](const Text& tag)
        {
            return !tag.IsAbsent() && CountUtf16(tag) <= HashTagMaxLength
                && checker.IsValidWhiteListWithoutMarkCheck(tag);
        });
}

} // namespace Shared
