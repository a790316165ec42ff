/*
 * Answers whose turn it is and tells others when that changes. The order itself lives in
 * BattleCore, and news goes out through BattleNews. SetActiveCharacter listens to the status of
 * whoever acts, so that a recalculation leads through WhenActiveChanged to a new move range and a
 * fresh announcement of the skill.
 */
#include "battle/flow/NormalBattleSystem.hpp"

namespace App
{

CharacterActor* NormalBattleSystem::ActiveCharacter()
{
    if (!Exists() || !BattleCore::Exists()) // its scene may just be going
        return nullptr;
    const TurnOrder& order = BattleCore::Instance()->Order;
    // With nobody active the first in the order stands in, so this can give a figure while
    // IsExistTurn is false.
    const EntityStatus* fighter = order.Active() ? order.Active() : order.First();
    return FigureOf(fighter);
}

std::vector<CharacterActor*> NormalBattleSystem::ActiveOrder() const
{
    std::vector<CharacterActor*> order;
    // Fighters without a figure are left out, so the list can be shorter than the order.
    for (const auto& fighter : BattleCore::Instance()->Order.ActiveOrder())
        if (CharacterActor* figure = FigureOf(fighter))
            order.push_back(figure);
    return order;
}

bool NormalBattleSystem::IsExistTurn() const { return BattleCore::Instance()->Order.Active() != nullptr; }
void NormalBattleSystem::SortOrder() { BattleCore::Instance()->Order.Sort(); }

void NormalBattleSystem::UpdateActiveOrder()
{
    BattleNews::OnOrder();
    SetActiveSkill();
}

void NormalBattleSystem::CreateActiveOrderList()
{
    if (!std::exchange(_isOrderShown, true))
        BattleNews::OnOrderShown();
}

void NormalBattleSystem::SetFollowCameraActive(const CharacterActor* character)
{
    for (CharacterActor* figure : BattleCore::Instance()->Characters())
        figure->SetFollowCameraActive(figure == character);
}

void NormalBattleSystem::SetActiveCharacter(CharacterActor* character)
{
    const Callback<void()> changed{this, &NormalBattleSystem::WhenActiveChanged};
    // This has to happen before _watched is overwritten, or the former fighter would go on
    // triggering updates.
    if (_watched)
        _watched->OnCalculated.Remove(changed);
    _watched = character ? character->Status.get() : nullptr;
    if (_watched)
        _watched->OnCalculated.Add(changed);
    BattleNews::OnActiveCharacter(character);
}

void NormalBattleSystem::WhenActiveChanged()
{
    UpdateMoveRange(false);
    SetActiveSkill();
}

void NormalBattleSystem::SetActiveSkill()
{
    if (CharacterActor* active = ActiveCharacter())
        BattleNews::OnActiveSkill(active, active->CurrentSkillRecord());
}

// How far the one who acts can go from where its turn began.
void NormalBattleSystem::UpdateMoveRange(bool forcibly)
{
    const CharacterActor* active = ActiveCharacter();
    if (!active)
        return;
    const float range = active->Status->GetMove();
    // Going from 5 to 5.00005 metres stops here and spares a rebuild of the mesh. The starting
    // position is not compared, so a new one with an equal range needs `forcibly`.
    if (!forcibly && std::abs(range - _moveRangeValue) < 1e-4f)
        return;
    _moveRangeValue = range;
    if (!_moveRange)
        return; // an empty round field, where distances do
    _moveRange->SetMoveRange(active->InitialPosition(), active->Status.get());
    _navMeshBuilder.Build();
}

} // namespace App
