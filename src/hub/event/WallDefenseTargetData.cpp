/*
 * Answers questions about one foe from what the server told of it, joined with master data. Reads
 * go through a stand-by record when there is no such data, so the simple getters work without a
 * check. Name, weakness and hit points derive from the leader of the enemy set, and the damage
 * added up so far is taken off its maximum.
 */
#include "hub/event/WallDefenseTargetData.hpp"

#include "core/time/TimeUtil.hpp"
#include "data/queries/enemy/MstEnemyRecordExtensions.hpp"
#include "data/queries/enemy/MstEnemySetRecordExtensions.hpp"
#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "data/rules/battle/EnemyGrowth.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "records/master/enemy.hpp"

#include <algorithm>

namespace App
{

namespace
{

// Level and index start at 1, and the far limit keeps the time check true as long as nothing is
// known.
WalldefenseHelpDisplayData MakeUnknown()
{
    WalldefenseHelpDisplayData unknown;
    unknown.EnemyLv = unknown.SearchersEnemyIndex = 1;
    unknown.LimitDateTime = MakeTime(9999, 12, 31);
    return unknown;
}

} // namespace

const WalldefenseHelpDisplayData& WallDefenseTargetData::GetData() const
{
    // Built once and shared by all targets; callers get a reference to it and can't change it.
    static const WalldefenseHelpDisplayData Unknown = MakeUnknown();
    return HelpDisplayData ? *HelpDisplayData : Unknown;
}

bool WallDefenseTargetData::IsValidTime() const { return TimeUtil::ServerTime() < GetLimitDateTime(); }

// The data check matters here: the stand-by record's user id would differ from the player's and
// pass for somebody else's.
bool WallDefenseTargetData::IsRelief() const { return HelpDisplayData && GetUserId() != Hub()->GetUserId(); }

bool WallDefenseTargetData::IsFriend() const { return HelpDisplayData && Hub<ShopAndFriends>()->IsFriend(GetUserId()); }

// ---- the foe

Ref<const MstEnemyRecord> WallDefenseTargetData::GetEnemyRecord(const MasterdataAccessor& master) const
{
    return GetLeaderEnemyRecord(master, GetEnesetId());
}

int64_t WallDefenseTargetData::GetEnemyId() const { return FieldOf(GetEnemyRecord(), &MstEnemyRecord::Id); }

Text WallDefenseTargetData::GetEnemyName() const
{
    return HelpDisplayData ? GetEnemyName(GetEnemyTypeEnum(), GetEnesetId(), HelpDisplayData->EnemyNameId) : Text("");
}

Text WallDefenseTargetData::GetEnemyName(MstWdEnemyTypeEnum enemyType, int64_t enesetId, int64_t enemyNameId)
{
    // An apostle with a name id takes its name from its own table; if the id is unset or has no
    // row, the leader's name is used like for any other type.
    if (enemyType == MstWdEnemyTypeEnum::Apostle && enemyNameId > 0)
        if (const auto apostle = GetRecord(Master().Get<MstWdApostleRecord>(), enemyNameId))
            return apostle->DisplayName;
    return FieldOf(GetLeaderEnemyRecord(Master(), enesetId), &MstEnemyRecord::DisplayName);
}

List<MstAttributionEnum> WallDefenseTargetData::GetWeakAttributionEnums(const MasterdataAccessor& master) const
{
    const auto leader = GetEnemyRecord(master);
    return leader ? App::GetWeakAttributionEnums(leader, master) : List<MstAttributionEnum>::Empty();
}

int64_t WallDefenseTargetData::GetMight() const
{
    const MstWdEnemyTypeEnum type = GetEnemyTypeEnum();
    return type == MstWdEnemyTypeEnum::Majin || type == MstWdEnemyTypeEnum::Apostle
        ? 0
        : App::GetMight(Master(), GetEnesetId(), int32_t(GetLevel()));
}

int64_t WallDefenseTargetData::GetMaxHp() const
{
    const auto leader = GetEnemyRecord();
    return leader ? GetLevelStatus(leader, Master(), int32_t(GetLevel()), MstCharaStatusTypeEnum::MaxHitPoint) : 0;
}

// Added damage may exceed the maximum, so the result stops at 0.
int64_t WallDefenseTargetData::GetCurrentHp() const { return std::max<int64_t>(GetMaxHp() - GetData().DamageSum, 0); }

int64_t WallDefenseTargetData::GetRemainingHp() const
{
    constexpr int64_t LastShare = 500; // of its hit points keeps it on its feet
    const int64_t hp = GetCurrentHp();
    // A foe not marked destroyed keeps a small rest: of 1,000,000 hit points 2,000 remain, and of
    // 300, where the division gives 0, 1 remains.
    return hp > 0 || !HelpDisplayData || HelpDisplayData->Destroyed ? hp : std::max<int64_t>(GetMaxHp() / LastShare, 1);
}

float WallDefenseTargetData::GetHpRate() const
{
    const int64_t maxHp = GetMaxHp();
    // Uses the plain current value, so the rate can be 0 while the remaining hit points aren't.
    // The test avoids dividing by zero when no leader is found.
    return maxHp < 1 ? 0 : float(GetCurrentHp()) / float(maxHp);
}

Ref<WallDefenseTargetData> WallDefenseTargetData::Clone() const
{
    // Copying the struct copies just the reference; the data is then duplicated so that changes to
    // one target don't show in the other.
    const auto copy = MakeRef<WallDefenseTargetData>(*this);
    if (HelpDisplayData)
        copy->HelpDisplayData = MakeRef<WalldefenseHelpDisplayData>(*HelpDisplayData);
    return copy;
}

} // namespace App
