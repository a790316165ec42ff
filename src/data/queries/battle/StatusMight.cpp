/*
 * Adds up weighted statuses into one might value; the critical term multiplies both critical
 * factors, so it vanishes as soon as either factor is zero.
 */
#include "data/queries/battle/StatusMight.hpp"

namespace App
{

FixedValueInt64 CalcStatusMight(const MightValues& values)
{
    const MightCoefficients& coef = MightCoef;
    FixedValueInt64 might = coef.A * float(values.MaxHp);
    might = might + coef.C * float(values.Agility + values.Accuracy + values.Evasion);
    might = might + coef.D * float(values.Move);
    might = might + coef.F * float(values.OverDrivePower);
    return might + coef.H * FactorOf(values.CriticalDamage) * FactorOf(values.Critical);
}

} // namespace App
