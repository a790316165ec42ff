/*
 * Plays a banner when the active character is a player's. SetCharacter picks the kind, takes the
 * news hold and starts InOut, which loads the rescue banner when it is first needed and lets go of
 * the hold at the end.
 */
#include "battle/productions/cutins/BattleCutInNextTurn.hpp"

#include "battle/figures/CharacterActor.hpp"
#include "battle/rules/BattleWorld.hpp"

namespace App
{

HOVRA_COMPONENT(BattleCutInNextTurn)

void BattleCutInNextTurn::WhenCreated()
{
    BattleNews::OnActiveCharacter.Add({this, &BattleCutInNextTurn::SetCharacter});
}

void BattleCutInNextTurn::WhenDestroyed()
{
    // A load that succeeded is kept until here, as the rescue banner was made from its template.
    if (_loadState)
        _loadState->Unload();
}

void BattleCutInNextTurn::SetCharacter(const CharacterActor* characterActor)
{
    _player = characterActor ? dynamic_cast<PlayerEntityStatus*>(characterActor->Status.get()) : nullptr;
    // A turn that begins while a banner still runs gets none of its own.
    if (!_player || _inOut.IsRunning() || !IsActiveAndEnabled())
        return;
    _type =
        _player->UnitPosition() == MstPartyUnitPositionEnum::Extra && BattleWorld::Current()->Setting->IsRescueBattle()
        ? Type::Rescue
        : Type::Normal;
    _hold.emplace(BattleNews::Show::NextTurn);
    _inOut.Start(InOut());
}

Routine BattleCutInNextTurn::InOut()
{
    if (_type == Type::Rescue && !_nextTurnCutInRescue)
        co_yield LoadRescue();
    // After a failed load there is no banner: nothing plays, and the hold is still released.
    if (const auto banner = _type == Type::Rescue ? _nextTurnCutInRescue : _nextTurnCutInNormal)
        co_yield banner->Play(_player, _type);
    _hold.reset();
}

Routine BattleCutInNextTurn::LoadRescue()
{
    _loadState = AssetManager::Instance()->Load<Template>(
        "Timeline/Battle/NextTurn/NextTurn_EventRescue01/NextTurn_EventRescue01");
    co_yield _loadState;
    // Exchanged for null so that WhenDestroyed does not unload it a second time.
    if (_loadState->IsError())
        std::exchange(_loadState, nullptr)->Unload(); // the next turn tries again
    else
        _nextTurnCutInRescue = Instantiate<NextTurnCutIn>(_loadState->Result(), _nullRoot);
}

} // namespace App
