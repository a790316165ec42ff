#pragma once
#include "data/queries/style/ClientSkillData.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"
#include "records/user/party.hpp"

#include <map>

namespace App
{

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
};

// What helps a party on a run: at most one record a kind.
struct ClientPartySupportItem
{
    List<Ref<PartySupportItemData>> Items = List<Ref<PartySupportItemData>>::Empty();
};

// A party as it fights. A place without a member has no entry.
struct ClientPartyData
{
    std::map<MstPartyUnitPositionEnum, Ref<ClientPartyUnitData>> Units;
    Ref<SpiritData> MainSpirit;
    ClientPartySupportItem SupportItem;
};

} // namespace App
