/*
 * Writes the attack and HP bonus of the wall defense parties, and the spirit bonus of the given
 * event, into their labels.
 */
#include "quest/detail/QuestDetailWallDefense.hpp"

#include "core/util/StringExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/event/WallDefenses.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/party/PartyStore.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(QuestDetailWallDefense)

void QuestDetailWallDefense::Initialize(int64_t eventId)
{
    const auto bonus = Hub<ClientParties>()->GetPartyBonusHpAtk(Hub<PartyStore>()->WallDefensePartys());
    const int64_t shells = WallDefenses::GetWallDefenseSpiritBonusNum(eventId);
    UIUtil::SetText(_bonusAttackText, "+" + StringExtensions::WithComma(bonus.Atk));
    UIUtil::SetText(_bonusHpText, "+" + StringExtensions::WithComma(bonus.Hp));
    // With no spirit bonus the whole block is hidden, so the "+0" written below isn't seen.
    UIUtil::SetDisplay(_spiritBonusRoot, shells > 0);
    UIUtil::SetText(_spiritBonusText, "+" + std::to_string(shells));
}

} // namespace App
