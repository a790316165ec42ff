#pragma once
#include "data/queries/battle/StatusParam.hpp"
#include "records/user/party.hpp"

namespace App
{

struct ClientPartyUnitData;

// What somebody is capable of, with the records that it comes from: a member of a party, or a character with gear that
// the player thinks of giving it. The latter knows no panels and no spirit of a party.
class CharacterParameter
{
public:
    explicit CharacterParameter(
        const ClientPartyUnitData& unit, const MightSetting* mightSetting = nullptr, const StatusBonus& bonus = {});
    explicit CharacterParameter(Ref<PartyUnitData> unit, const MightSetting* mightSetting = nullptr);
    CharacterParameter(int64_t charaId, int64_t styleId, int64_t weaponUniqueIdx, int64_t spiritUniqueIdx,
        int64_t accessoryUniqueIdx, const MightSetting* mightSetting = nullptr);

    void UpdateCharacterParameter(const MightSetting* mightSetting = nullptr, const StatusBonus& bonus = {});

    const StatusParam& GetStatusParam() const { return _statusParam; }
    const Ref<PartyUnitData>& GetPartyUnitData() const { return _unitData; } // none for a member
    const Ref<CharaData>& GetCharaData() const { return _unit.Chara; }
    const Ref<CharaStatusData>& GetCharaStatusData() const { return _charaStatusData; }
    const Ref<PlayerStyleData>& GetPlayerStyleData() const { return _unit.Style; }
    const Ref<WeaponData>& GetWeaponData() const { return _unit.Weapon; }
    const Ref<AccessoryData>& GetAccessoryData() const { return _unit.Accessory; }
    const Ref<SpiritData>& GetSpiritData() const { return _unit.BlessingSpirit; }
    int64_t GetUserId() const { return _userId; }

    std::vector<AbilityWithOrigin> GetAllAbilityRecords() const { return App::GetAllAbilityRecords(_unit); }
    const List<AbilityElementData>& GetAbilityElementDatas() const { return _statusParam.AbilityElementData(); }
    void AddAbilityElementData(const AbilityElementData& element) { _statusParam.AddAbilityElementData(element); }

private:
    void GatherRecords();

    Ref<PartyUnitData> _unitData;
    Ref<CharaStatusData> _charaStatusData;
    StatusUnit _unit;
    int64_t _userId = 0;
    StatusParam _statusParam;
};

} // namespace App
