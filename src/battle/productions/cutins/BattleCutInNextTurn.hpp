#pragma once
#include "assets/AssetManager.hpp"
#include "battle/BattleNews.hpp"
#include "battle/productions/cutins/NextTurnCutIn.hpp"

#include <map>

namespace App
{

// Announces each turn of the party. Whoever was picked up on a rescue has a banner of their own.
class BattleCutInNextTurn final : public QelComponent
{
public:
    using Type = NextTurnCutIn::Type;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_nullRoot, _nextTurnCutInNormal)); }
    void WhenCreated() override;
    void EachFrame() override { _inOut.Update(); }
    void WhenDisabled() override { _hold.reset(); }
    void WhenDestroyed() override;
    void SetCharacter(const CharacterActor* characterActor);
    Routine InOut();
    Routine LoadRescue();

    Handle<SceneObject> _nullRoot;
    Handle<NextTurnCutIn> _nextTurnCutInNormal, _nextTurnCutInRescue; // the latter from the first time on
    Ref<LoadState<Template>> _loadState;
    Type _type = Type::Normal;
    Handle<PlayerEntityStatus> _player; // whose turn it is
    std::optional<BattleNews::Hold> _hold;
    Coroutine _inOut;
};

} // namespace App
