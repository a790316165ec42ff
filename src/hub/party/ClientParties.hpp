#pragma once
#include "data/queries/battle/Might.hpp"
#include "hub/HubBase.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "records/master/quest_names.hpp"

namespace App
{

// Parties as they fight, put together from the stored ones. Whoever lacks a character, a style or a status has no place
// in them. Outside a dungeon everybody is well.
class ClientParties : public virtual HubBase
{
public:
    Ref<ClientPartyData> GetClientPartyData() const; // the current one
    Ref<ClientPartyData> GetClientPartyData(int32_t partyNo) const; // none for an unknown number
    // Of a rescue, whose party the server keeps; those who still stand have taken the places of the fallen.
    Ref<ClientPartyData> GetClientPartyData(const List<Ref<PartyCharaData>>& partyCharaDatas,
        const List<Ref<CharaStatusData>>& statusDatas, const PartyExtraData* partyExtraData) const;
    Ref<ClientPartyUnitData> GetClientPartyUnitData(
        const PartyUnitData* unit, const Ref<SpiritData>& protectionMainSpirit) const;
    Ref<ClientPartyUnitData> GetClientPartyUnitData(const PartyCharaData* partyCharaData,
        const CharaStatusData* charaStatusData, const Ref<SpiritData>& protectionMainSpirit) const;
    Ref<ClientPartyUnitData> GetClientPartyUnitData(
        const RentalPartyUnitData* rental, const Ref<SpiritData>& protectionMainSpirit) const;
    // Those who stand behind take the places of the fallen. Whether somebody in front had fallen.
    static bool SwapClientPartyData(ClientPartyData& party);

    Ref<WeaponData> GetWeaponData(int64_t uniqueIndex) const;

    // ---- who fights without belonging to the player's parties

    Ref<ClientPartyData> CreateFixedClientPartyData(int64_t fixedPartyId) const;
    Ref<ClientPartyUnitData> CreateDummyClientPartyUnitData(
        MstPartyUnitPositionEnum position, int64_t styleId, int64_t weaponId) const;
    struct NpcGuest
    {
        Ref<ClientPartyUnitData> Unit; // none when the design data lack it
        bool IsNewStatus = false; // the run through the dungeon doesn't know it yet
    };
    NpcGuest CreateNpcClientPartyUnitData(
        int64_t partyEditId, const MstQuestRecord* quest, const Ref<SpiritData>& protectionMainSpirit);
    void CreateStyle(int64_t styleId, PlayerStyleData::JoinStatus joinStatus); // so that it can be fought with
    Ref<ClientPartyData> CreateQuestClientPartyData(
        const MstQuestRecord* quest, const MstQuestElementRecord* questElement);

    // ---- how strong they are

    struct PartyMight
    {
        int64_t Might = 0, BaseMight = 0;
    };
    PartyMight GetPartyMight(int32_t partyNo, const MightSetting* mightSetting, bool isContainExtra) const;
    PartyMight GetPartyMight(
        const PartyData* party, const MightSetting* mightSetting, bool isContainExtra) const; // none: the current one
    static PartyMight GetClientPartyMight(
        const ClientPartyData* party, const MightSetting* mightSetting, bool isContainExtra);
    struct HpAtk
    {
        int64_t Hp = 0, Atk = 0;
    };
    HpAtk GetPartyTotalHpAtk(const List<Ref<PartyData>>& partys, bool isContainExtra) const;
    HpAtk GetPartyBonusHpAtk(const List<Ref<PartyData>>& partys) const; // of a wall defence; without guests

private:
    Ref<ClientPartyUnitData> MakeUnit(MstPartyUnitPositionEnum position, int64_t charaId, int64_t styleId) const;
    std::vector<Ref<ClientPartyUnitData>> UnitsOf(const PartyData* party, bool isContainExtra) const;
};

} // namespace App
