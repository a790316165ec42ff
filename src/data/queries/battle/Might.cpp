/*
 * Adds up one number for a fighter: the might of its status, its defence, what its skills do in a
 * turn and the evolutions of its spirit, the last three weighted by MightCoef. CalcMight drives
 * it; given a setting, three helpers turn attributions, weapon place and event chains into rates
 * that multiply the skills' part. Rates stay per ten thousand until FactorOf makes them factors,
 * so a helper returns WholeRate when no bonus applies. MightCoef is shared and can be changed, so
 * the result depends on its values at the time of the call.
 */
#include "data/queries/battle/Might.hpp"

#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/battle/MstBattleDamageRecordExtensions.hpp"
#include "data/queries/battle/StatusMight.hpp"
#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/wall_defense.hpp"
#include "records/master/weapon.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"

#include <algorithm>

namespace App
{

namespace
{

constexpr int64_t RecommendedBlow = 1'000;

// The element that fares worst where this one is recommended.
MstAttributionEnum OppositeOf(MstAttributionEnum recommended)
{
    // Two steps along the ring of four: from Fire to Wind, then to Earth. None stays None.
    return GetResistAttribution(GetResistAttribution(recommended));
}

int64_t AttributionRate(const MightValues& values, const MightSetting& setting, const MasterdataAccessor& master)
{
    const MstAttributionEnum recommended = setting.RecommendedAttribution1;
    // Bonuses are summed here, not multiplied: a fitting kind of blow alone makes 10,000 + 1,000 =
    // 11,000, a factor of 1.10, and what the two elements bring goes into the same sum.
    int64_t rate = WholeRate;
    if (values.MagicAttribution == recommended)
        rate += GetSystemParam(master, MstBattleSystemTypeEnum::DamageToWeakAttribution);
    else if (values.MagicAttribution == OppositeOf(recommended))
        rate += GetSystemParam(master, MstBattleSystemTypeEnum::DamageToResistAttribution);

    const auto& blows = setting.RecommendedAttribution2;
    if (std::find(blows.begin(), blows.end(), values.WeaponAttribution) != blows.end())
        rate += RecommendedBlow;
    const auto ofWeapon = GetAttribution(GetWeaponRecord(values.Weapon, master), master);
    return rate + GetWeaponEffect(FieldOf(ofWeapon, &MstMagicAttributionRecord::Attribution), recommended, master);
}

int64_t PlaceRate(const MightValues& values, const MightSetting& setting, const MasterdataAccessor& master)
{
    const auto weapon = GetWeaponRecord(values.Weapon, master);
    const bool isStronger = weapon && setting.WeaponPlaceBonusSetId >= 1
        && IsExistPlaceBonusId(
            master.Get<MstWeaponPlaceBonusSetRecord>(), setting.WeaponPlaceBonusSetId, weapon->PlaceBonusId);
    return isStronger ? GetLayerBonusRate(values.Weapon, master) : WholeRate;
}

int64_t ChainRate(const MightValues& values, const MightSetting& setting, const QueryContext& context)
{
    // EventId only decides whether to look; the event itself is the one GetValidRecord finds for
    // the context. A chain rate of 500 would make 10,500, a factor of 1.05.
    const auto event =
        setting.EventId >= 1 && values.Style ? GetValidRecord(context.Master.Get<MstWdRecord>(), context) : nullptr;
    const int64_t chains = event ? GetChainNum(context, event->Id, values.Style->StyleId) : 0;
    return chains > 0 ? WholeRate + GetDamageRate(context.Master.Get<MstBattleChainDamageRecord>(), chains) : WholeRate;
}

} // namespace

FixedValueInt64 CalcMight(const MightValues& values, const QueryContext& context, const MightSetting* setting)
{
    const MightCoefficients& coef = MightCoef;
    const auto levels = context.Master.Get<MstBattleLvDamageRecord>();
    // Positive when the fighter is above the recommended level: 60 against 50 gives 10. Without a
    // recommended level it is 0, and the level table is still asked for the rates of that
    // difference.
    const int64_t levelDifference = setting && setting->Level >= 1 ? values.Level - setting->Level : 0;

    FixedValueInt64 might = CalcStatusMight(values);
    // Dividing makes defence count for more the less is suffered: 200 at a rate of 8,000 gives 200
    // / 0.8 = 250, then 375 with B at 1.5. The rate has to be at least 100, since FactorOf turns a
    // smaller one into 0.
    might = might + values.Defense / FactorOf(GetSufferRate(levels, levelDifference)) * coef.B;

    FixedValueInt64 skills = values.Attack * values.BattlePoint;
    if (setting)
        skills = skills * FactorOf(AttributionRate(values, *setting, context))
            * FactorOf(PlaceRate(values, *setting, context));
    skills = skills * FactorOf(GetGiveRate(levels, levelDifference));
    if (setting)
        skills = skills * FactorOf(ChainRate(values, *setting, context));
    might = might + skills * coef.G;
    return might + coef.I * float(FieldOf(values.Spirit, &SpiritData::EvolutionCnt));
}

int64_t GetWeaponEffect(MstAttributionEnum weapon, MstAttributionEnum recommended, const MasterdataAccessor& master)
{
    // This has to come first: with no element recommended, None would equal None and count as a
    // match.
    if (weapon == MstAttributionEnum::None)
        return 0;
    if (weapon == recommended)
        return GetSystemParam(master, MstBattleSystemTypeEnum::AttributionWeaponWeakEffect);
    return weapon == OppositeOf(recommended)
        ? GetSystemParam(master, MstBattleSystemTypeEnum::AttributionWeaponResistEffect)
        : 0;
}

int64_t GetAccuracyDown(MstAbilityEffectEnum effect)
{
    switch (effect)
    {
    case MstAbilityEffectEnum::BuffAndAccuracyDown01: return 10;
    case MstAbilityEffectEnum::BuffAndAccuracyDown02: return 20;
    case MstAbilityEffectEnum::BuffAndAccuracyDown03: return 30;
    default: return 0;
    }
}

} // namespace App
