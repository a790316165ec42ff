/*
 * Builds one entry for each unit of a party result and a last one for the main spirit, then leads
 * them all through the same steps. Each step starts every entry at once and lasts as long as the
 * slowest. The entries are kept by their base type, so a step is simply a pointer to one of its
 * methods.
 */
#include "battle/productions/BattleResultCharacterList.hpp"

#include "battle/productions/BattleResultCharacterListItem.hpp"
#include "engine/ComponentClass.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(BattleResultCharacterList)

void BattleResultCharacterList::Initialize(const Ref<ClientPartyBattleResult>& clientPartyBattleResult)
{
    for (const auto& item : _items)
        item->GetSceneObject()->Destroy();
    _items.clear();
    if (!clientPartyBattleResult)
        return;
    // Keeps the concrete type until Initialize has taken its own arguments. The index is the count
    // so far: three units get 0, 1 and 2, and the spirit 3.
    const auto add = [this]<class Item>(const Handle<Item>& item, const auto&... values)
    {
        item->Initialize(int(_items.size()), values...);
        _items.push_back(item);
    };
    for (const auto& [position, unitResult] : clientPartyBattleResult->UnitResults)
        add(Instantiate<BattleResultCharacterListItemCharacter>(_prefabCharacter, _layoutGroup), unitResult);
    add(Instantiate<BattleResultCharacterListItemSpirit>(_prefabSpirit, _layoutGroup),
        clientPartyBattleResult->MainSpiritId, clientPartyBattleResult->IsMainSpiritLvUp());
}

Routine BattleResultCharacterList::AddExp() { return Play(&BattleResultCharacterListItem::AddExp); }
Routine BattleResultCharacterList::LevelUp() { return Play(&BattleResultCharacterListItem::LevelUp); }
Routine BattleResultCharacterList::SpiritLevelUp() { return Play(&BattleResultCharacterListItem::SpiritLevelUp); }

// An entry with nothing to show stays idle and delays nobody. An empty list ends at once, as
// all_of holds for no entries.
Routine BattleResultCharacterList::Play(void (BattleResultCharacterListItem::*step)())
{
    for (const auto& item : _items)
        (item.operator->()->*step)();
    while (!IsAllIdle())
        co_yield Frame{};
}

bool BattleResultCharacterList::IsAllIdle() const
{
    return std::ranges::all_of(_items, [](const auto& item) { return item->IsIdle(); });
}

void BattleResultCharacterList::SetLevelUpDisplay(bool isShown)
{
    // The spirit's entry has no such list, so the cast passes over it.
    for (const auto& item : _items)
        if (auto* member = dynamic_cast<BattleResultCharacterListItemCharacter*>(item.operator->()))
            member->SetLevelUpDisplay(isShown);
}

} // namespace App
