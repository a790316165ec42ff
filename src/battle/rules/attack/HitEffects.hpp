#pragma once
#include "battle/rules/attack/HitPart.hpp"

namespace App
{

class HitStatistics;

// What each part of an attack does by itself, from damage to a change of the turns' order.
class HitEffects final : HitPart
{
public:
    using Attributions = List<MstAttributionEnum>;
    using Result = std::pair<Attributions, FixedValueInt64>; // hit points, below 0 for a heal

    HitEffects(EntityStatus& target, AttackData& attack, HitStatistics& statistics);

    int64_t IgnoreDefRate = 0; // share of the target's defence that doesn't count, per ten thousand
    Result AmountOf(DamageData& data); // all else is done at once
    FixedValueInt64 StopByBarrier(const Attributions& attributions, FixedValueInt64 result);
    bool HasFallen() const { return _hasFallen; } // by an effect of this attack that is one of its own

private:
    Result HurtBy(DamageData& data);
    void Guard(DamageData& data, const Attributions& attributions, FixedValueInt64& result);
    FixedValueInt64 Heal(DamageData& data);
    void ChangeStatus(const DamageData& data);
    void Push(MstSkillEffectEnum effect);
    void Show(std::string text, FlyTextData::TextType type = FlyTextData::TextType::Text) const;

    HitStatistics& _statistics;
    bool _hasFallen = false;
};

// ---- resistances, per ten thousand

bool IsResistDebuff(const EntityStatus& target, MstCharaStatusTypeEnum statusType); // a draw
int64_t GetDefenseByStatusAilment(const EntityStatus& target, MstStatusAilmentEnum ailment);
int64_t GetDefenseByProcType(const EntityStatus& target, MstProcTypeEnum procType);

} // namespace App
