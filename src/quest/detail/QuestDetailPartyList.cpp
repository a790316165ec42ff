/*
 * Fills the places of one party row and slides one row out while another comes in. SetParty hands
 * a copy of the shared setting to every item, with the unit of its place; PushOut works on two
 * rows that the caller has already filled.
 */
#include "quest/detail/QuestDetailPartyList.hpp"

#include "engine/ComponentClass.hpp"
#include "engine/Tween.hpp"
#include "hub/party/ClientPartyData.hpp"

namespace App
{

HOVRA_COMPONENT(QuestDetailPartyList)

void QuestDetailPartyList::SetParty(const Ref<ClientPartyData>& party, const QuestDetailPartyListItem::Setting& setting)
{
    const auto show = [&](const auto& items, MstPartyUnitPositionEnum first)
    {
        for (size_t i = 0; i < items.size(); ++i)
        {
            auto one = setting;
            // Positions are counted up from the first one, so the items must be bound in the order
            // of the enum. Without a party the unit is null and the item shows an empty place.
            one.UnitData = party ? party->GetUnit(MstPartyUnitPositionEnum(int(first) + int(i))) : nullptr;
            items[i]->Initialize(std::move(one));
        }
    };
    show(_mainItems, MstPartyUnitPositionEnum::Main1);
    show(_subItems, MstPartyUnitPositionEnum::Sub1);
}

void QuestDetailPartyList::SetAllButtonEnabled(bool isOn)
{
    for (const auto* items : {&_mainItems, &_subItems})
        for (const auto& item : *items)
            item->SetButtonEnable(isOn);
}

Routine QuestDetailPartyList::PushOut(Handle<QuestDetailPartyList> old, Handle<QuestDetailPartyList> next, int way)
{
    constexpr float Seconds = 0.5f;
    // The sign of way picks the side. With width 1000 and place 0, way 1 moves the next row from
    // 1000 to 0 and the old one from 0 to -1000.
    const float width = float(way) * next->GetRect()->GetRect().Width;
    const Vector2 place = old->GetRect()->AnchoredPosition;
    next->GetSceneObject()->SetActive(true);
    next->GetRect()->AnchoredPosition = {place.X + width, place.Y};
    Tween::Move(next->GetSceneObject(), {place.X, place.Y}, Seconds);
    const Handle<Tween> leaving = Tween::Move(old->GetSceneObject(), {place.X - width, place.Y}, Seconds);
    // The handle turns false once the tween is gone, which ends the wait.
    while (leaving)
        co_yield Frame();
    old->GetSceneObject()->SetActive(false);
    old->GetRect()->AnchoredPosition = place;
}

} // namespace App
