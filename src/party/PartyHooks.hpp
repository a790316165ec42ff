#pragma once
#include "engine/Callback.hpp"
#include "engine/Routine.hpp"
#include "records/master/season_challenge_names.hpp"

namespace App
{

// What the choice of a crew asks of events, which come after it.
struct PartyHooks
{
    // All about the whale of a day.
    static inline Callback<Routine(Ref<const MstSeasonChallengeBattleSettingRecord>)> ShowWhale;
};

} // namespace App
