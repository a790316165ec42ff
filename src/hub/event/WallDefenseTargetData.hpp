#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/battle_names.hpp"
#include "records/master/enemy_names.hpp"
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

    const WalldefenseHelpDisplayData& GetData() const; // one of level 1 that never leaves, while nothing is known

    MstWdEnemyTypeEnum GetEnemyTypeEnum() const { return GetData().EnemyTypeEnum; }
    int64_t GetEnesetId() const { return GetData().EnesetId; }
    int64_t GetEnemyIndex() const { return GetData().SearchersEnemyIndex; }
    int64_t GetLevel() const { return GetData().EnemyLv; }
    int64_t GetChain() const { return GetData().ChainSum; }
    int64_t GetAttacker() const { return GetData().AttackerSum; } // how many have been at it
    Time GetLimitDateTime() const { return GetData().LimitDateTime; }
    bool IsValidTime() const; // it is still there

    int64_t GetSearcherUserId() const { return GetData().SearcherUserId; }
    int64_t GetUserId() const { return GetData().PrevUserId; } // who has passed it on, as the next two
    int64_t GetStyleId() const { return GetData().PrevUserStyleId; }
    const Text& GetPrevUserName() const { return GetData().PrevUserName; }
    bool IsRelief() const; // that was another player
    bool IsFriend() const; // and a friend

    // The first one of its set stands for all of them.
    Ref<const MstEnemyRecord> GetEnemyRecord(const MasterdataAccessor& master = MasterdataAccessor::Instance()) const;
    int64_t GetEnemyId() const;
    Text GetEnemyName() const;
    static Text GetEnemyName(MstWdEnemyTypeEnum enemyType, int64_t enesetId, int64_t enemyNameId);
    List<MstAttributionEnum> GetWeakAttributionEnums(const MasterdataAccessor& master) const;
    int64_t GetMight() const; // of the whole set; the greatest foes don't tell
    int64_t GetMaxHp() const;
    int64_t GetCurrentHp() const;
    int64_t GetRemainingHp() const; // above 0 as long as it stands, whatever has been added up against it
    float GetHpRate() const;

    Ref<WallDefenseTargetData> Clone() const; // with a copy of its data
};

} // namespace App
