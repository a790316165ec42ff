#include "stage/FirstShot.hpp"

#include "battle/world/BattleCore.hpp"

namespace App
{

HOVRA_COMPONENT(FirstShot)

void FirstShot::Bind(SceneFields& fields)
{
    BattleInitialDamage::Bind(fields);
    fields.Bind(NAMED(_effect));
}

Routine FirstShot::WaitForDamageEffect()
{
    const auto effect = Instantiate<InitialDamageEffect>(_effect, BattleCore::Instance()->ObjectRoot());
    AddDamage();
    co_yield effect->WaitForAnimation();
    effect->GetSceneObject()->Destroy();
}

} // namespace App
