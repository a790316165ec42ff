/*
 * Adds up the status effects of a piece of gear and turns the sums into one might value. Add is
 * called for each ability element and Get afterwards, as Get reads the totals reached so far, on
 * top of the starting values set by the constructor.
 */
#include "data/queries/user/GearMight.hpp"

#include "data/queries/battle/StatusMight.hpp"
#include "records/master/ability.hpp"
#include "records/master/common.hpp"

namespace App
{

bool GearMight::IsStatusUp(const MstAbilityElementRecord& element)
{
    return element.Effect == MstAbilityEffectEnum::Buff || GetAccuracyDown(element.Effect) > 0;
}

void GearMight::Add(const MstAbilityElementRecord& element)
{
    if (!IsStatusUp(element))
        return;
    // The reduction is a positive amount, so it is subtracted; the element's AddValue still goes
    // to its target status below.
    Accuracy -= GetAccuracyDown(element.Effect);
    switch (element.TargetParam)
    {
    case MstCharaStatusTypeEnum::MaxHitPoint: MaxHp += element.AddValue; break;
    case MstCharaStatusTypeEnum::Defense: Defense += element.AddValue; break;
    case MstCharaStatusTypeEnum::Agility: Agility += element.AddValue; break;
    case MstCharaStatusTypeEnum::Critical: Critical += element.AddValue; break;
    case MstCharaStatusTypeEnum::CriticalDamage: CriticalDamage += element.AddValue; break;
    case MstCharaStatusTypeEnum::Move: Move += element.AddValue; break;
    case MstCharaStatusTypeEnum::MaxBattlePoint: BattlePoint += element.AddValue; break;
    case MstCharaStatusTypeEnum::Accuracy: Accuracy += element.AddValue; break;
    case MstCharaStatusTypeEnum::Evasion: Evasion += element.AddValue; break;
    case MstCharaStatusTypeEnum::OverDrivePower: OverDrivePower += element.AddValue; break;
    default: break;
    }
}

FixedValueInt64 GearMight::Get() const
{
    // Attack is scaled by battle points and both rates, then made whole before the status and
    // defense parts are added.
    const FixedValueInt64 skills =
        FixedValueInt64(BattlePoint * Attack) * FactorOf(AttributionRate) * FactorOf(LayerRate) * MightCoef.G;
    return int64_t(skills) + CalcStatusMight(*this) + MightCoef.B * float(Defense);
}

} // namespace App
