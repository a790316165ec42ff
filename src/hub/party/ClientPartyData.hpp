#pragma once
#include "data/queries/style/ClientSkillData.hpp"
#include "records/master/dungeon_names.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"
#include "records/user/party.hpp"

#include <map>

namespace App
{

struct MightSetting;

// A member of a party with whatever a fight asks of it. All records are copies: changing them changes no player's data.
struct ClientPartyUnitData
{
    MstPartyUnitPositionEnum Position{};
    int64_t UserId = 0; // whose it is; another player's is on loan
    Ref<CharaData> Chara;
    Ref<CharaStatusData> Status; // hit points and the like, as they are now
    Ref<PlayerStyleData> Style;
    // Of a member that was put together these are records of zeros where nothing is carried, never none.
    Ref<WeaponData> Weapon;
    Ref<AccessoryData> Accessory;
    Ref<SpiritData> BlessingSpirit;
    Ref<SpiritData> ProtectionMainSpirit; // the party's own
    List<Ref<AbilityPanelData>> AbilityPanels; // and the common ones of the character's other styles
    App::ClientSkillData ClientSkillData;
    bool DisableSpiritSkill = false;

    bool IsValid() const; // complete; whoever isn't counts nowhere
    bool IsOwner() const; // the player's own
    bool IsRental() const { return !IsOwner(); }
    bool IsSame(const ClientPartyUnitData* other) const; // the same style of the same player

    void UpdateSkillData(); // after a change of panels or spirit
    // What the spirit would bring, also while that is switched off; None and an empty record without it.
    std::pair<MstPlayerSkillSlotEnum, ClientSkillRecord> GetSpiritSkill() const;
    std::optional<ClientSkillRecord> GetStyleSkill(MstPlayerSkillSlotEnum slot) const; // what stands there without it
    int64_t GetMight(const MightSetting* mightSetting = nullptr) const;

    Ref<ClientPartyUnitData> Clone() const;
    void ClearUniqueIdxStatus(); // marks it as another player's
    Ref<RentalPartyUnitData> CreateRentalPartyUnitData() const; // as it is lent to others
};

// What helps a party on a run: at most one record a kind.
struct ClientPartySupportItem
{
    List<Ref<PartySupportItemData>> Items = List<Ref<PartySupportItemData>>::Empty();

    Ref<PartySupportItemData> GetItem(int64_t id) const;
    void UpdateItem(const PartySupportItemData* item); // takes a copy in
    int32_t GetItemTotalNum() const;
    Ref<PartySupportItemData> GetFirstType(
        MstItemPartySupportTypeEnum type, const MasterdataAccessor& master = MasterdataAccessor::Instance()) const;
    ClientPartySupportItem Clone() const;
};

// A party as it fights. A place without a member has no entry.
struct ClientPartyData
{
    std::map<MstPartyUnitPositionEnum, Ref<ClientPartyUnitData>> Units;
    Ref<SpiritData> MainSpirit;
    ClientPartySupportItem SupportItem;

    Ref<ClientPartyUnitData> GetUnit(MstPartyUnitPositionEnum position) const; // none where nobody valid stands
    Ref<ClientPartyUnitData> GetFirstMainUnit() const; // the guest only when nobody else stands in front
    Ref<ClientPartyUnitData> GetExtraUnit() const { return GetUnit(MstPartyUnitPositionEnum::Extra); }
    MstPartyUnitPositionEnum GetUnitPos(int64_t userId, int64_t styleId) const; // Max for somebody else
    bool ExistOwnerChara(int64_t charaId) const;
    List<int64_t> GetCharaIds() const;
    int32_t GetPartyLv() const; // on average
    bool IsEmpty() const { return ValidUnits().empty(); }
    std::vector<Ref<ClientPartyUnitData>> ValidUnits() const;

    void TakeDefaultWeapons(); // whoever carries none
    void CorrectPosition(); // each member knows where it stands now
    Ref<ClientPartyData> Clone() const;
    // The party for the next battle of a run: those who stand behind take the places of the fallen, who stay away.
    Ref<ClientPartyData> CloneBattlePartyData() const;
};

} // namespace App
