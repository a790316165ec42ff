// Characters and styles that come to the player.
#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/player_style_names.hpp"
#include "records/user/chara.hpp"
#include "records/user/user_data.hpp"

namespace Shared
{

// The held record, or a new one that is now held.
Ref<CharaData> CreateCharaData(UserData& user, const MasterdataAccessor& master, int64_t charaId);
// None for a style that the design data don't know.
Ref<PlayerStyleData> CreateStyleData(
    UserData& user, const MasterdataAccessor& master, int64_t styleId, PlayerStyleData::JoinStatus joinStatus);
bool HasJoined(const UserData& user, const MasterdataAccessor& master, int64_t charaId); // in any coat
// Who goes along before they have joined: they can look after themselves there.
Ref<CharaData> CreateGuestChara(UserData& user, const MasterdataAccessor& master, const MstPlayerStyleRecord& style,
    MstQuestDifficultyEnum difficulty);
// The same, and their coat, which is only lent.
Ref<PlayerStyleData> CreateGuestData(UserData& user, const MasterdataAccessor& master,
    const MstPlayerStyleRecord& style, MstQuestDifficultyEnum difficulty);

} // namespace Shared
