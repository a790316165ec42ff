/*
 * Keeps the buffs and debuffs of an entity, one entry for each that was brought, and merges them
 * only in the copies it gives out. Removals of every sort go through RemoveEffects, which differs
 * only in the test it is given, and changes are passed on by TellEffects. Where maximum hit points
 * are touched, the share of hit points is read before the change and restored after the
 * recalculation.
 */
#include "battle/rules/status/EntityStatus.hpp"
#include "data/queries/battle/MstBattleVfxRecordExtensions.hpp"

#include <algorithm>
#include <set>

namespace App
{

namespace
{

using Type = MstBattleCharaStatusTypeEnum;

// An effect whose rank is 0 is not up and so passes for a debuff.
bool IsOfType(const StatusEffectData& effect, Type type) { return type == (effect.IsUp() ? Type::Buff : Type::Debuff); }

bool IsOver(const StatusEffectData& effect)
{
    // A Turn below 0 is not over, but an effect with neither rate nor added value is, whatever its
    // turns.
    return effect.Turn == 0 || (effect.RateValue == FixedValueInt64() && effect.AddValue == FixedValueInt64());
}

} // namespace

// Whoever had half of their hit points still has half when the most has changed.
template <class F>
void EntityStatus::RemoveEffects(F&& isMeant)
{
    // Has to be read before the erasing, as TellEffects recalculates the maximum it relates to.
    const float rate = HpRate();
    bool isRemoved = false, isOfHitPoints = false;
    std::erase_if(_effects,
        [&](StatusEffectData& effect)
        {
            if (!isMeant(effect))
                return false;
            isRemoved = true;
            isOfHitPoints |= effect.StatusType == MstCharaStatusTypeEnum::MaxHitPoint;
            effect.DestroyVfx();
            return true;
        });
    if (isRemoved)
        TellEffects();
    // Only after TellEffects, when the new maximum is in place: 300 of 1000 then becomes 240 of
    // 800.
    if (isOfHitPoints)
        SetHpRate(rate);
}

void EntityStatus::TellEffects()
{
    Calculate();
    UpdateStatusEffectDataVfx();
    OnUpdateStatusEffect();
}

bool EntityStatus::AddStatusEffectData(const StatusEffectData& data)
{
    const float rate = HpRate();
    _effects.push_back(data);
    OnEffect(_effects.back());
    // Drops the new effect at once if it came with no turns or no values, together with what
    // OnEffect may have hung on it.
    RemoveEffects(IsOver);
    // The sweep above tells of changes only when it has removed something, so the addition needs
    // its own call.
    TellEffects();
    if (data.StatusType == MstCharaStatusTypeEnum::MaxHitPoint)
        SetHpRate(rate);
    return true;
}

void EntityStatus::RemoveStatusEffectData(const EntityStatus* sender)
{
    RemoveEffects([sender](const auto& effect) { return effect.Sender == sender; });
}

void EntityStatus::RemoveStatusEffectData(Type type, int64_t num)
{
    const auto count = std::ranges::count_if(_effects, [type](const auto& effect) { return IsOfType(effect, type); });
    // How many of the type to spare from the front of the list. With five buffs and a num of 2 the
    // first three stay and the last two go; a num below 0, or above the count, spares none.
    int64_t older = num < 0 ? 0 : std::max<int64_t>(count - num, 0);
    // The type is tested first, so effects of the other type don't use up the spared ones.
    RemoveEffects([&](const auto& effect) { return IsOfType(effect, type) && older-- <= 0; });
}

void EntityStatus::RemoveStatusEffectDataTargetParam(Type type, MstCharaStatusTypeEnum targetParam)
{
    // None would otherwise match every effect that isn't about a parameter, such as a resistance.
    if (targetParam != MstCharaStatusTypeEnum::None)
        RemoveEffects([&](const auto& effect) { return IsOfType(effect, type) && effect.StatusType == targetParam; });
}

void EntityStatus::RemoveAllStatusEffectData()
{
    RemoveEffects([](const auto&) { return true; });
}

void EntityStatus::UpdateStatusEffectData()
{
    // Takes one turn from those above 0 and leaves endless ones alone.
    for (StatusEffectData& effect : _effects)
        effect.Turn -= effect.Turn > 0;
    RemoveEffects(IsOver);
}

EntityStatus::Effects EntityStatus::Merged(bool isByDirection) const
{
    Effects merged;
    for (const StatusEffectData& effect : _effects)
    {
        // Without regard to direction, attack +20 and -5 become one entry of +15; by direction
        // they stay two, and only ups join ups. Merging works on copies, so the list itself is
        // untouched.
        const auto same = std::ranges::find_if(merged, [&](const StatusEffectData& other)
            { return other.IsSameType(effect) && (!isByDirection || other.IsUp() == effect.IsUp()); });
        if (same == merged.end())
        {
            merged.push_back(effect);
            continue;
        }
        same->RateValue = same->RateValue + effect.RateValue;
        same->AddValue = same->AddValue + effect.AddValue;
        if (isByDirection)
            same->Turn = std::max(same->Turn, effect.Turn);
    }
    return merged;
}

std::vector<StatusEffectData> EntityStatus::GetStatusEffectDatas() const { return Merged(false); }
std::vector<StatusEffectData> EntityStatus::GetDispStatusEffectDatas() const { return Merged(true); }

bool EntityStatus::IsStatusEffect(Type type, MstCharaStatusTypeEnum targetParam) const
{
    return std::ranges::any_of(
        _effects, [&](const auto& effect) { return effect.StatusType == targetParam && IsOfType(effect, type); });
}

int32_t EntityStatus::GetBuffNum() const
{
    // Counts single effects, not merged ones: two attack buffs make 2.
    return int32_t(std::ranges::count_if(_effects, [](const auto& effect) { return effect.IsUp(); }));
}

void EntityStatus::UpdateStatusEffectDataVfx()
{
    std::set<const MstBattleCharaStatusVfxRecord*> shown;
    for (const StatusEffectData& effect : _effects)
    {
        if (!effect.VfxObject)
            continue;
        const auto row = GetRecord(Master().Get<MstBattleCharaStatusVfxRecord>(),
            effect.IsUp() ? Type::Buff : Type::Debuff, effect.StatusAilmentEnum, GetVfxSizeEnum());
        // Effects that share a row show one picture between them, that of the first in the list;
        // an effect without a row stays hidden.
        effect.VfxObject->SetActive(row && shown.insert(row).second);
    }
}

} // namespace App
