#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "engine/Template.hpp"
#include "hub/party/ClientPartyBattleResult.hpp"

namespace App
{

class BattleResultCharacterListItem;

// Everybody who fought, and at last the party's own spirit. Result screens lead all of them through the same steps:
//   _list->Initialize(result);
//   co_yield _list->AddExp();
//   co_yield _list->LevelUp();
//   co_yield _list->SpiritLevelUp();
class BattleResultCharacterList final : public QelComponent
{
public:
    void Initialize(const Ref<ClientPartyBattleResult>& clientPartyBattleResult); // without one it is empty
    Routine AddExp();
    Routine LevelUp();
    Routine SpiritLevelUp();
    void SetLevelUpDisplay(bool isShown); // what the members' new levels brought

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_layoutGroup, _prefabCharacter, _prefabSpirit)); }
    Routine Play(void (BattleResultCharacterListItem::*step)());
    bool IsAllIdle() const;

    Handle<SceneObject> _layoutGroup;
    Ref<const Template> _prefabCharacter, _prefabSpirit;
    std::vector<Handle<BattleResultCharacterListItem>> _items;
};

} // namespace App
