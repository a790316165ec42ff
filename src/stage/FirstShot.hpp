#pragma once
#include "battle/productions/BattleInitialDamage.hpp"

namespace App
{

// The wall's gun, for any fight that begins with a shot: it hits everybody at once.
class FirstShot final : public BattleInitialDamage
{
public:
    Routine WaitForDamageEffect() override;

private:
    void Bind(SceneFields& fields) override;

    Ref<const Template> _effect;
};

} // namespace App
