/*
 * Fills the list of teams: each item shows a party's first unit and its name, and below stand the
 * HP and attack bonuses of the parties together. A tap passes from the unit through its item to
 * OnTapItem, with the party's number.
 */
#include "wall/WallDefenseParty.hpp"

#include "core/util/StringExtensions.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/party/PartyStore.hpp"
#include "records/master/player.hpp"
#include "ui/UIUtil.hpp"
#include "wall/WallDefenseSystem.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefensePartyItem)
HOVRA_COMPONENT(WallDefenseParty)

void WallDefensePartyItem::Initialize(int32_t partyNo)
{
    const auto party = Hub<WallDefenses>()->GetWallDefenseClientPartyData(partyNo);
    // A party that isn't there gives a null unit, but the item still gets its tap and its name.
    _leader->Initialize({.UnitData = party ? party->GetUnit(MstPartyUnitPositionEnum::Main1) : nullptr,
        .OnTapItem = {this, [this, partyNo](int64_t) { OnTapPartyItem(partyNo); }}});
    UIUtil::SetText(_textPartyName, WallDefenseSystem::GetPartyName(partyNo));
}

void WallDefenseParty::Initialize()
{
    for (size_t i = 0; i < _items.size(); ++i)
    {
        // The teams' numbers must follow one another: the third item gets WdLeftteam + 2.
        _items[i]->Initialize(int32_t(MstPartyNoEnum::WdLeftteam) + int32_t(i));
        _items[i]->OnTapPartyItem = {this, [this](int32_t partyNo) { OnTapItem(partyNo); }};
    }
    const auto bonus = Hub<ClientParties>()->GetPartyBonusHpAtk(Hub<PartyStore>()->WallDefensePartys());
    UIUtil::SetText(_textBonusHp, "+" + StringExtensions::WithComma(bonus.Hp));
    UIUtil::SetText(_textBonusAttack, "+" + StringExtensions::WithComma(bonus.Atk));
}

} // namespace App
