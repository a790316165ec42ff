/*
 * Works out what one ailment does and how long it lasts. The sender's abilities raise its values,
 * IsValid says whether it still counts, and GetRecoveryRate feeds the draw in IsRecovery.
 */
#include "battle/rules/status/StatusAilmentData.hpp"

#include "battle/rules/status/AbilityElements.hpp"
#include "battle/rules/status/EntityStatus.hpp"
#include "data/queries/LotterySource.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "engine/SceneObject.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"

namespace App
{

void StatusAilmentData::SetAbilityElementData(
    const std::vector<Ref<AbilityElementData>>& abilities, const EntityStatus* other)
{
    for (const auto& element : abilities)
    {
        if (!App::IsValid(*element, Sender, other, true)
            || element->GetAbilityElementRecord()->StatusAilment != StatusAilment)
            continue;
        // Takes the larger value and doesn't add them up: with 500 held, elements of 300 and 800
        // leave 800.
        if (element->Effect() == MstAbilityEffectEnum::StatusAilmentDamage)
            AddValue = std::max(AddValue, element->AddValue());
        else if (element->Effect() == MstAbilityEffectEnum::StatusAilmentShieldDamage)
            BreakValue = std::max(BreakValue, element->AddValue());
    }
}

bool StatusAilmentData::IsValid() const
{
    // A Turn below 0 passes; Attention also needs its sender alive.
    return Turn != 0 && (StatusAilment != MstStatusAilmentEnum::Attention || !IsNullOrDead(Sender));
}

int64_t StatusAilmentData::GetRecoveryRate(int32_t additionalTurn) const
{
    const auto row = GetRecord(Master().Get<MstStatusAilmentParamRecord>(), StatusAilment);
    // The chance grows with each turn endured: a RecoveryRate of 2000 gives 6000 after three
    // turns.
    return FieldOf(row, &MstStatusAilmentParamRecord::RecoveryRate) * (additionalTurn + ContinuedTurn);
}

bool StatusAilmentData::IsRecovery(int32_t additionalTurn) const
{
    // From 10,000 on no draw is higher, so recovery is certain.
    return GetRecoveryRate(additionalTurn) >= LotteryUtil::NextInt(0, 10'000);
}

void StatusAilmentData::DestroyVfx()
{
    if (VfxObject)
        VfxObject->Destroy();
}

} // namespace App
