#pragma once
#include "core/App.hpp"
#include "net/api/WebApi.hpp"
#include "records/protocol/player.hpp"
#include "records/user/profile.hpp"

namespace App
{

// A player has three places for tags, without their "#". These are all three, whoever has left some empty: the tags
// stand first.
List<Text> GetHashTags(const ProfileDisplayData* profile);
// The player's own ones from now on; says nothing of a failure.
AnswerTo<ProtocolSetProfileRequest> SendHashTags(List<Text> hashTags);

} // namespace App
