#include "art/battle/BattleFormation.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/weapon.hpp"

namespace App
{

HOVRA_COMPONENT(BattleFormation)
HOVRA_COMPONENT(BattleFormationSet)

Vector3 BattleFormation::GetPosition(MstPartyUnitPositionEnum position) const
{
    const auto index = size_t(position);
    if (index >= _positionMain.size() || !_positionMain[index])
        return {};
    return _positionMain[index]->GetTransform()->LocalPosition() * (1 / IntervalUnit);
}

SceneObject* BattleFormation::GetTransform(
    MstPartyUnitPositionEnum position, MstBattlePositionEnum battlePosition) const
{
    const auto index = size_t(position);
    SceneObject* place = index < _positionMain.size()      ? _positionMain[index]
        : position != MstPartyUnitPositionEnum::Extra      ? nullptr
        : battlePosition == MstBattlePositionEnum::Forward ? _positionForward
        : battlePosition == MstBattlePositionEnum::Middle  ? _positionMiddle
        : battlePosition == MstBattlePositionEnum::Rear    ? _positionRear
                                                           : nullptr;
    return place ? place : GetSceneObject();
}

Handle<BattleFormation> BattleFormationSet::GetBattleFormation(const MstBattleFormationRecord* formation) const
{
    for (const Handle<BattleFormation>& layout : _battleFormations)
        if (formation && layout && layout->GetSceneObject()->Name == formation->Path)
            return layout;
    return _battleFormations.empty() ? nullptr : _battleFormations.front();
}

Handle<BattleFormation> BattleFormationSet::GetBattleFormation(int64_t battleFormationId) const
{
    return GetBattleFormation(Master().Get<MstBattleFormationRecord>().Get(battleFormationId));
}

} // namespace App
