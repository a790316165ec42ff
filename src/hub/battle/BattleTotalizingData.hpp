#pragma once
#include "core/App.hpp"
#include "hub/battle/BattleConstants.hpp"
#include "records/Forward.hpp"

#include <limits>
#include <map>
#include <utility>

namespace App
{

// What was counted in one battle.
struct BattleTotalizingData
{
    struct SkillCountData
    {
        int64_t Count = 0, Damage = 0, RealDamage = 0, MaxDamage = 0;
        int64_t MinDamage = std::numeric_limits<int64_t>::max();
    };
    struct SkillTargetData
    {
        int64_t Count = 0, TargetCount = 0, MaxTargetCount = 0;
        int64_t MinTargetCount = std::numeric_limits<int64_t>::max();
    };
    struct SkillUnitData // by skill slot for the player's side, by skill for enemies
    {
        std::map<int64_t, SkillCountData> SkillCountDatas;
        std::map<int64_t, SkillTargetData> SkillTargetDatas;

        int64_t GetDamageSum() const;
    };
    struct DamagedData
    {
        int64_t Count = 0, Value = 0;
    };
    struct StatusAilmentCountData
    {
        int64_t Count = 0, SuccessCount = 0;

        float SuccessRate() const { return float(SuccessCount) / float(Count); }
    };
    struct StatusAilmentData
    {
        std::map<MstStatusAilmentEnum, StatusAilmentCountData> StatusAilmentCountDatas;
    };

    using Member = std::pair<int64_t, int64_t>; // style and user; a negative style stands for the world itself
    template <class T>
    using PerMember = std::map<Member, T>;
    template <class T>
    using PerEnemy = std::map<int64_t, T>; // by kind

    BattleConstants::BattleResultEnum ResultEnum{};
    float PlayTime = 0; // seconds
    int64_t TurnCount = 0;
    int64_t ContinueCount = 0;
    std::map<int32_t, int32_t> ChainCount; // how many chains ended at each length
    PerMember<int32_t> OverDriveCount, DefeatCount;
    PerEnemy<int32_t> DefeatedCount;
    PerMember<int32_t> BreakCount;
    PerMember<int32_t> TurnCountPlayer;
    PerEnemy<int32_t> TurnCountEnemy;
    PerMember<int32_t> EvasionCountPlayer;
    PerEnemy<int32_t> EvasionCountEnemy;
    PerMember<int32_t> GuardCountPlayer;
    PerEnemy<int32_t> GuardCountEnemy;
    PerMember<SkillUnitData> DamageDictionary; // dealt
    PerEnemy<SkillUnitData> DamageDictionaryEnemy;
    PerMember<DamagedData> DamagedDictionary; // taken
    PerMember<StatusAilmentData> StatusAilmentDatasPlayer;
    PerEnemy<StatusAilmentData> StatusAilmentDatasEnemy;
};

} // namespace App
