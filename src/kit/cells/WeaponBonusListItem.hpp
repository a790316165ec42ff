#pragma once
#include "engine/ui/Label.hpp"
#include "kit/marks/LimitBreakIconList.hpp"

namespace App
{

// What a weapon gains when its limit is broken for the first, second … time.
class WeaponBonusListItem final : public QelComponent
{
public:
    void Initialize(const WeaponData* weapon, int step);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _lvBonus, _layerName, _layerBonus;
    Handle<LimitBreakIconList> _limitBreakIconList;
    Handle<SceneObject> _checkMark;
};

} // namespace App
