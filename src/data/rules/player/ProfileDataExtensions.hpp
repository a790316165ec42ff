// What players may write about themselves, and how others' profiles are shown.
#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/user/profile.hpp"
#include "records/user/user_data_names.hpp"

namespace Shared
{

// Lengths in UTF-16 units.
constexpr size_t HeroNameMaxLength = 6;
constexpr size_t UserNameMaxLength = 8;
constexpr size_t MessageMaxLength = 20;
constexpr size_t HashTagMaxLength = 20;
constexpr size_t HashTagCount = 3;
constexpr size_t PrivateCommentCount = 48;
constexpr size_t PrivateCommentCharaCount = 14;

Ref<ProfileData> Convert(const ProfileDisplayData* profile); // for views of the player's own profile

bool CanWearTitle(const UserData& user, const MasterdataAccessor& master, int64_t titleId); // earned, or everybody's
// What players have written about themselves, by its length.
bool IsWithinLimits(const ProfileData& profile);
// And by its letters, as far as it is new.
bool IsLegible(const ProfileData& profile, const ProfileData& before, const MasterdataAccessor& master);
// A profile without its full number of tags is fine, whatever they are.
bool IsValidHashTags(const ProfileDisplayData* profile, const MasterdataAccessor& master);

} // namespace Shared
