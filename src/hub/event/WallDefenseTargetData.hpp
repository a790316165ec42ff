#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/wall_defense.hpp"

namespace App
{

// A great foe before the wall, as the list of them shows it.
struct WallDefenseTargetData
{
    enum class Kind : int32_t
    {
        Own, // found by the player, who has told nobody yet
        Help, // somebody asks for help with it
        Attacked // found by the player, and others are at it
    };

    int64_t EventId = 0;
    int64_t DataId = 0; // its place in the list
    Kind TargetKind{};
    Ref<WalldefenseHelpDisplayData> HelpDisplayData; // as the server told it; may be none

    MstWdEnemyTypeEnum GetEnemyTypeEnum() const
    {
        return HelpDisplayData ? HelpDisplayData->EnemyTypeEnum : MstWdEnemyTypeEnum::Invalid;
    }
    int64_t GetEnesetId() const { return HelpDisplayData ? HelpDisplayData->EnesetId : 0; }
    int64_t GetLevel() const { return HelpDisplayData ? HelpDisplayData->EnemyLv : 1; }
    // Of the first enemy of its set.
    List<MstAttributionEnum> GetWeakAttributionEnums(const MasterdataAccessor& master) const;
};

} // namespace App
