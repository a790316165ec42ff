/*
 * Turns a party unit into the values that a gauge draws, with hit points and overdrive as shares
 * of their maximum. Units that the run marks as icon only get fixed values from the tutorial
 * settings instead.
 */
#include "dungeon/hud/HpGaugeSetting.hpp"

#include "data/rules/common/ParamRecords.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/Dungeon.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "kit/tutorial/TutorialSettings.hpp"
#include "records/master/battle.hpp"

#include <algorithm>

namespace App
{

HpGaugeSetting HpGaugeSetting::Of(const ClientPartyUnitData& unit, DungeonDefine::SystemMode mode)
{
    constexpr float Whole = 10000;
    // At least 1, since HpRate divides by it.
    const int64_t maxHp = std::max<int64_t>(PlayingQuest::CalcMaxHp(unit), 1);
    const CharaStatusData& status = *unit.Status;
    const auto overDrive = GetBattleSystemTypeParamRecord(
        Master().Get<MstBattleSystemTypeParamRecord>(), MstBattleSystemTypeEnum::MaxOverDrive);
    // MaxHpPenaltyRatio counts in ten-thousandths, so 2500 gives 0.25. Recoverable compares with
    // the adjusted maximum, not with maxHp: a unit that has reached that limit isn't recoverable,
    // even if its HpRate is below 1. Without a usable overdrive record OdRate is 0.
    HpGaugeSetting setting{
        .PosEnum = unit.Position,
        .DungeonSystemMode = mode,
        .OwnerUserId = unit.UserId,
        .StyleId = unit.Style->StyleId,
        .Hp = status.Hp,
        .HpRate = float(status.Hp) / float(maxHp),
        .OdRate = overDrive && overDrive->Param > 0 ? float(status.OverDrivePoint) / float(overDrive->Param) : 0,
        .PenaltyRate = float(status.MaxHpPenaltyRatio) / Whole,
        .Recoverable = status.Hp < PlayingQuest::AdjustMaxHp(maxHp, &status),
    };
    const auto run = Dungeon<FieldRun>();
    if (run && run->IsIconOnly(setting.StyleId))
    {
        // Hp follows from the rate, so the two agree: a rate of 0.5 and a maxHp of 301 give 150,
        // the fraction being cut off.
        setting.HpRate = run->DungeonTutorialSetting->GuestHpRate;
        setting.Hp = int64_t(setting.HpRate * float(maxHp));
        setting.PenaltyRate = 0;
        setting.Recoverable = false;
    }
    return setting;
}

} // namespace App
