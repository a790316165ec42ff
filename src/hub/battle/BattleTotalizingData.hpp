#pragma once
#include "core/App.hpp"
#include "hub/battle/BattleConstants.hpp"
#include "records/master/common.hpp"

#include <limits>
#include <map>
#include <utility>

namespace App
{

// What was counted in one battle.
struct BattleTotalizingData
{
    enum class DamageType : int32_t
    {
        Normal,
        Critical,
        Guard
    };
    struct SkillCountData
    {
        int64_t Count = 0, Damage = 0, RealDamage = 0, MaxDamage = 0; // the real one is what hit points were lost
        int64_t MinDamage = std::numeric_limits<int64_t>::max(); // of hits that nobody guarded against

        void Add(int64_t count, int64_t damage, int64_t realDamage, DamageType type);
        void Add(const SkillCountData& other);
    };
    struct SkillTargetData
    {
        int64_t Count = 0, TargetCount = 0, MaxTargetCount = 0;
        int64_t MinTargetCount = std::numeric_limits<int64_t>::max();

        void Add(int64_t count, int64_t targets);
        void Add(const SkillTargetData& other);
    };
    struct SkillUnitData // by skill slot for the player's side, by skill for enemies
    {
        std::map<int64_t, SkillCountData> SkillCountDatas;
        std::map<int64_t, SkillTargetData> SkillTargetDatas;

        void Add(const SkillUnitData& other);
        int64_t GetDamage(int64_t skill) const;
        int64_t GetRealDamage(int64_t skill) const;
        int64_t GetDamageSum() const;
        int64_t GetRealDamageSum() const;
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

        void Add(MstStatusAilmentEnum ailment, bool isSuccess);
        void Add(const StatusAilmentData& other);
    };

    using Member = std::pair<int64_t, int64_t>; // style and user; a negative style stands for the world itself
    template <class T>
    using PerMember = std::map<Member, T>;
    template <class T>
    using PerEnemy = std::map<int64_t, T>; // by kind

    static constexpr Member World{-1, -1};

    BattleConstants::BattleResultEnum ResultEnum{};
    float PlayTime = 0; // seconds
    int64_t TurnCount = 0; // with the one in which it ended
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

    // ---- counting; ids of nobody count nowhere

    void AddChainCount(int32_t chain); // that has ended
    void AddOverDriveCount(Member member);
    void AddDefeatCount(Member member, int64_t enemyId); // who fell, and by whom
    void AddBreakCount(Member member);
    void AddTurnCountPlayer(Member member);
    void AddTurnCountEnemy(int64_t enemyId);
    void AddEvasionCountPlayer(Member member);
    void AddEvasionCountEnemy(int64_t enemyId);
    void AddGuardCountPlayer(Member member);
    void AddGuardCountEnemy(int64_t enemyId);
    void AddDamagePlayer(
        Member member, MstPlayerSkillSlotEnum slot, int64_t damage, int64_t realDamage, DamageType type);
    void AddDamageEnemy(int64_t enemyId, int64_t skillId, int64_t damage, int64_t realDamage, DamageType type);
    void AddTargetCountPlayer(Member member, MstPlayerSkillSlotEnum slot, int64_t targets);
    void AddTargetCountEnemy(int64_t enemyId, int64_t skillId, int64_t targets);
    void AddDamaged(Member member, int64_t damage);
    void AddStatusAilmentPlayer(Member member, MstStatusAilmentEnum ailment, bool isSuccess);
    void AddStatusAilmentEnemy(int64_t enemyId, MstStatusAilmentEnum ailment, bool isSuccess);

    // ---- what it comes to; 0 for whoever did nothing

    int32_t GetMaxChainCount() const;
    int64_t GetOverDriveCount(Member member) const;
    int64_t GetDamagedCount(Member member) const;
    int64_t GetDamagedValue(Member member) const;
    int64_t GetDamage(Member member, MstPlayerSkillSlotEnum slot) const;
    int64_t GetRealDamage(Member member, MstPlayerSkillSlotEnum slot) const;
    int64_t GetDamageSum(Member member) const;
    int64_t GetRealDamageSum(Member member) const;
    int64_t GetTopDamageSum() const; // of the one who did most, the world included
    int64_t GetTopRealDamageSum() const;
    int64_t GetAllDamageSum(bool excludeSystem) const; // without what the world did by itself
    int64_t GetAllRealDamageSum(bool excludeSystem) const;
    int64_t GetAllBreakCount() const;
};

} // namespace App
