#pragma once
#include "battle/BattleNews.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// The first blow has hit well, or better than that.
class BattleCutInCritical final : public QelComponent
{
public:
    void Initialize(bool isSuper) { Run(InOut(isSuper)); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_animCritical, _animSuperCritical)); }
    Routine InOut(bool isSuper);

    Handle<ClipPlayer> _animCritical, _animSuperCritical; // hidden at first
    const BattleNews::Hold _hold{BattleNews::Show::CutIn};
};

} // namespace App
