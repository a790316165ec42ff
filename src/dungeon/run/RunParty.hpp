#pragma once
#include "data/queries/battle/Might.hpp"
#include "dungeon/run/RunBase.hpp"
#include "hub/battle/BattleBasicData.hpp"
#include "hub/party/PartyEditQuestInfo.hpp"
#include "records/user/party.hpp"

namespace App
{

// The crew of a run: who belongs to it, and how everybody is.
class RunParty : public virtual RunBase
{
public:
    const Ref<ClientPartyData>& GetClientPartyData() const { return _dungeonInfo.PartyData; }
    const ClientPartySupportItem* GetClientPartySupportItem() const override;

    virtual void CreateClientPartyData(bool restart); // with the guest that the story says
    void UpdatePartyData() { CreateClientPartyData(false); }
    virtual void SetCharaStatus(ClientPartyData& partyData, bool recovery); // the run remembers how they are
    virtual void SetBattlePower();
    void SetBattlePower(const PartyEditQuestInfo& questInfo); // as it counts there
    const Ref<MightSetting>& GetMightSetting() const { return _mightSetting; }

    // ---- a party that was changed on the way

    void SetEditedParty(Ref<PartyData> partyData, Ref<ClientPartyData> clientPartyData); // what is none stays
    bool SwapClientPartyData(); // those who stand behind step in for the fallen; whether anybody did
    static void UpdateClientPartyDataOrder(const PartyData* edited, ClientPartyData& party);
    static void UpdateClientPartyDataHp(const ClientPartyData* edited, ClientPartyData& party);
    virtual Routine UpdateActorModel(); // the figures are those of the party again

    // ---- what it has found on the way

    int64_t GetGainBondNum() const override;
    int64_t GetFindFoodNum() const override;
    RetreatInfo GetHeldThings() const; // lost when the crew turns back
    void NoticeStoryGains(int64_t dramaSceneId, int64_t gainBondBefore); // shown when play goes on
    void ShowGainedBond(); // shown once, as is the next
    Routine FindFood();

private:
    void AddGuest(ClientPartyData& party) const;

protected:
    Ref<MightSetting> _mightSetting;
    Ref<PartyData> _editPartyData;
    Ref<ClientPartyData> _editClientPartyData;
    bool _findFood = false, _gainBond = false; // by a story, and not shown yet
    Handle<SceneObject> _foodFindCutin;
};

} // namespace App
