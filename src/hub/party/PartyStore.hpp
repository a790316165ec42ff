#pragma once
#include "hub/HubBase.hpp"
#include "records/master/player_names.hpp"
#include "records/protocol/home.hpp"
#include "records/user/party.hpp"

#include <utility>

namespace App
{

// The player's parties, put together anew after every change of the player's data: whoever keeps one keeps what it was.
// A party has seven units, and an empty place is a unit full of zeros. Where a party may be left out, the current one
// is meant.
class PartyStore : public virtual HubBase
{
public:
    using Parties = List<Ref<PartyData>>;

    const Parties& Partys() const { return _partys; }
    const Parties& WallDefensePartys() const { return _wallDefensePartys; }
    const Parties& SeasonChallengePartys() const { return _seasonChallengePartys; } // from Monday to Sunday
    const Ref<PartyData>& RescueParty() const { return _rescueParty; } // of a rescue under way; else none
    Ref<PartyData> GetPartyData(int64_t partyNo) const; // none for an unknown number; not the rescue's

    static int32_t GetPartyMaxNum();
    static int32_t GetCurrentPartyNo();
    static void SetCurrentPartyNo(int32_t partyNo); // another number changes nothing, here and below
    static int32_t GetCurrentWdPartyNo();
    static void SetCurrentWdPartyNo(int32_t partyNo);
    static void ClearCurrentPartyNo(); // both
    Ref<PartyData> GetCurrentPartyData() const { return GetPartyData(GetCurrentPartyNo()); }

    // ---- between the player's records and a party

    static Ref<PartyData> CreatePartyData(
        const List<Ref<PartyCharaData>>& charaDatas, const PartyExtraData* extraData, int32_t partyNo);
    static Ref<PartyExtraData> CreateDefaultPartyExtraData(int32_t partyNo);
    static List<Ref<PartyCharaData>> CreateDefaultPartyCharaDataList(int32_t partyNo);
    static std::pair<List<Ref<PartyCharaData>>, List<Ref<PartyExtraData>>> CreateDataFromPartyData(
        const Parties& partys);
    // None when there was nothing to send.
    AnswerTo<ProtocolSetPartyCharaRequest> SendPartyData(Parties partys);

    // ---- who is in a party, and what they carry

    int64_t GetStyleIdPartyEquipWeapon(int64_t weaponUniqueIdx, const PartyData* party = nullptr) const; // 0 for none
    int64_t GetStyleIdPartyEquipSpirit(int64_t spiritUniqueIdx, const PartyData* party = nullptr) const;
    int64_t GetStyleIdPartyEquipAccessory(int64_t accessoryUniqueIdx, const PartyData* party = nullptr) const;
    List<Ref<SpiritData>> GetPartySpirits(const PartyData* party, bool ignoreMain) const;
    // How often spirits of that kind were brought beyond their limits, and one more for each.
    int32_t GetPartySpiritLimitBreakCount(int64_t spiritId, const PartyData* party, bool ignoreMain) const;
    Ref<SpiritData> GetSpiritProtection(const PartyData* party = nullptr) const; // the party's own

    static bool IsPartyMemberByCharaId(const PartyData* party, int64_t charaId);
    static Parties GetPartyDatasByCharaId(const Parties& partys, int64_t charaId); // absent when there is none
    static Parties GetPartyDatasBySpiritIndex(const Parties& partys, int64_t spiritUniqueIdx); // once for each unit

protected:
    PartyStore();

private:
    void CreatePartyData();
    Ref<PartyData> CreatePartyData(MstPartyNoEnum partyNo) const;
    Ref<PartyData> CreateRescuePartyData() const;
    const PartyData* OrCurrent(const PartyData* party) const { return party ? party : GetCurrentPartyData().get(); }

    Parties _partys = Parties::Empty(), _wallDefensePartys = Parties::Empty(),
            _seasonChallengePartys = Parties::Empty();
    Ref<PartyData> _rescueParty;
};

} // namespace App
