#include "dungeon/run/RunParty.hpp"

#include "data/user/Clone.hpp"
#include "hub/quest/PlayingQuest.hpp"

namespace App
{

const ClientPartySupportItem* RunParty::GetClientPartySupportItem() const
{
    return _dungeonInfo.PartyData ? &_dungeonInfo.PartyData->SupportItem : nullptr;
}

void RunParty::SetCharaStatus(ClientPartyData& partyData, bool recovery)
{
    List<Ref<CharaStatusData>> statuses = List<Ref<CharaStatusData>>::Empty();
    for (const auto& [position, unit] : partyData.Units)
        if (unit && unit->Status)
        {
            if (recovery)
                unit->Status->Hp = PlayingQuest::CalcMaxHp(*unit);
            statuses.push_back(Clone(unit->Status));
        }
    Hub<PlayingQuest>()->SetDungeonExploringCharaStatusDatas(std::move(statuses));
}

void RunParty::CreateClientPartyData(bool) {} // to come
void RunParty::SetBattlePower() {} // to come
void RunParty::SetEditedParty(Ref<PartyData>, Ref<ClientPartyData>) {} // to come
bool RunParty::SwapClientPartyData() { return {}; } // to come
void RunParty::UpdateClientPartyDataOrder(const PartyData*, ClientPartyData&) {} // to come
void RunParty::UpdateClientPartyDataHp(const ClientPartyData*, ClientPartyData&) {} // to come
Routine RunParty::UpdateActorModel() { return {}; } // to come
int64_t RunParty::GetGainBondNum() const { return {}; } // to come
int64_t RunParty::GetFindFoodNum() const { return {}; } // to come
Routine RunParty::FindFood() { return {}; } // to come

} // namespace App
