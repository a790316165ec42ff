#pragma once
#include "core/App.hpp"
#include "engine/Callback.hpp"
#include "engine/Routine.hpp"
#include "records/user/profile.hpp"

namespace App
{

// A player has three places for tags, without their "#". These are all three, whoever has left some empty: the tags
// stand first.
List<Text> GetHashTags(const ProfileDisplayData* profile);
// The player's own ones from now on; says nothing of a failure.
Routine SendHashTags(List<Text> hashTags, Callback<void(int32_t resCode)> callback);

} // namespace App
