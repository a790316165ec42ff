/*
 * Decides what text and titles a player's profile may carry, and copies a display profile into a
 * full profile record. Length and wording are judged apart from each other, so text that must pass
 * both has to go through both. Lengths are held against the limits in the header, while wording
 * goes to WordCheckUtil, built from the master data.
 */
#include "data/rules/player/ProfileDataExtensions.hpp"

#include "base/Format.hpp"
#include "data/rules/item/Possession.hpp"
#include "data/rules/settings/WordCheckUtil.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"

#include <algorithm>

namespace Shared
{

Ref<ProfileData> Convert(const ProfileDisplayData* profile)
{
    const auto converted = MakeRef<ProfileData>();
    // A null profile still gives a fresh ProfileData with its defaults, not null.
    if (profile)
        static_cast<ProfileDisplayData&>(*converted) = *profile;
    return converted;
}

bool CanWearTitle(const UserData& user, const MasterdataAccessor& master, int64_t titleId)
{
    const auto title = master.Get<MstTitleRecord>().Get(titleId);
    // A title without a master row fails, even if the player holds it.
    return title && (title->DefaultFlag == 1 || GetPossession(&user, MstItemTypeEnum::Title, titleId) > 0);
}

bool IsWithinLimits(const ProfileData& profile)
{
    // Limits are inclusive. A character beyond the basic plane takes two units, so four such emoji
    // fill the 8 of UserName.
    return CountUtf16(profile.UserName) <= UserNameMaxLength && CountUtf16(profile.HeroName) <= HeroNameMaxLength
        && CountUtf16(profile.Message) <= MessageMaxLength && profile.HashTags.size() <= HashTagCount
        && std::ranges::all_of(profile.HashTags, [](const Text& tag) { return CountUtf16(tag) <= HashTagMaxLength; })
        && CountUtf16(profile.PrivateComment) <= PrivateCommentCount
        && CountUtf16(profile.PrivateCommentChara) <= PrivateCommentCharaCount;
}

bool IsLegible(const ProfileData& profile, const ProfileData& before, const MasterdataAccessor& master)
{
    const WordCheckUtil checker(master);
    // Only changed fields are checked, so old text that would fail today doesn't block an edit
    // elsewhere.
    for (const auto text : std::initializer_list<Text ProfileData::*>{&ProfileData::UserName, &ProfileData::HeroName,
             &ProfileData::Message, &ProfileData::PrivateComment, &ProfileData::PrivateCommentChara})
        if (profile.*text != before.*text && !checker.IsValidWhiteListCheck(profile.*text))
            return false;
    // Tags are compared as one list: changing a single tag has all of them checked again.
    return profile.HashTags == before.HashTags
        || std::ranges::all_of(
            profile.HashTags, [&checker](const Text& tag) { return checker.IsValidWhiteListWithoutMarkCheck(tag); });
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
