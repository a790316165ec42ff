#pragma once
#include "battle/BattleNews.hpp"
#include "battle/productions/cutins/BattleInfoRescueAbility.hpp"

namespace App
{

// What somebody is rescued with: first the proofs, then what was found on the way.
class BattleCutInRescue final : public QelComponent
{
public:
    void Initialize(const BattleRescueData& rescue) { Run(InOut(rescue)); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_proof, _treasure, _battleInfoRescueAbility)); }
    Routine InOut(BattleRescueData rescue);
    Routine Tell(BattleRescueData rescue, BattleRescueData::RescueEffectType type);

    Handle<ClipPlayer> _proof, _treasure; // hidden at first
    Handle<BattleInfoRescueAbility> _battleInfoRescueAbility;
    const BattleNews::Hold _hold{BattleNews::Show::CutIn};
};

} // namespace App
