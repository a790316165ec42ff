/*
 * Works out a character's battle parameters from a chara, a style and gear. The records come
 * either ready in a ClientPartyUnitData or as ids in a PartyUnitData, which GatherRecords resolves
 * against the user's data. Both ways end in UpdateCharacterParameter, which fills _statusParam
 * from _unit, and the getters then hand out these two.
 */
#include "hub/party/CharacterParameter.hpp"

#include "data/user/UserDataExtensions.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "hub/quest/PlayingQuest.hpp"

namespace App
{

// Leaves _unitData null, so later updates recompute from these same records and look nothing up.
CharacterParameter::CharacterParameter(
    const ClientPartyUnitData& unit, const MightSetting* mightSetting, const StatusBonus& bonus)
    : _charaStatusData(unit.Status),
      _unit{.Chara = unit.Chara,
          .Style = unit.Style,
          .Weapon = unit.Weapon,
          .Accessory = unit.Accessory,
          .BlessingSpirit = unit.BlessingSpirit,
          .ProtectionSpirit = unit.ProtectionMainSpirit,
          .Position = unit.Position,
          .AbilityPanels = unit.AbilityPanels},
      _userId(unit.UserId)
{
    UpdateCharacterParameter(mightSetting, bonus);
}

CharacterParameter::CharacterParameter(Ref<PartyUnitData> unit, const MightSetting* mightSetting)
    : _unitData(std::move(unit))
{
    UpdateCharacterParameter(mightSetting);
}

// Wraps the ids in a PartyUnitData of its own, so that it is resolved like a stored one. Without a
// hub the user id is 0.
CharacterParameter::CharacterParameter(int64_t charaId, int64_t styleId, int64_t weaponUniqueIdx,
    int64_t spiritUniqueIdx, int64_t accessoryUniqueIdx, const MightSetting* mightSetting)
    : _unitData(MakeRef<PartyUnitData>(PartyUnitData{.WeaponUniqueIdx = weaponUniqueIdx,
          .SpiritUniqueIdx = spiritUniqueIdx,
          .AccessoryUniqueIdx = accessoryUniqueIdx,
          .CharaId = charaId,
          .StyleId = styleId})),
      _userId(Hub() ? Hub()->GetUserId() : 0)
{
    UpdateCharacterParameter(mightSetting);
}

void CharacterParameter::UpdateCharacterParameter(const MightSetting* mightSetting, const StatusBonus& bonus)
{
    // Looks the records up anew on each update, so a changed weapon or level is picked up. The
    // setting and the bonus aren't kept; pass them again each time.
    if (_unitData)
        GatherRecords();
    _statusParam.UpdateParameter(_unit, {}, mightSetting, bonus);
}

void CharacterParameter::GatherRecords()
{
    const auto hub = Hub<PlayingQuest>();
    if (!hub)
        return;
    const UserData* user = &hub->User();
    _unit.Chara = Shared::GetCharaData(user, _unitData->CharaId);
    _unit.Style = GetStyleData(user, _unitData->StyleId);
    _unit.Weapon = Shared::GetWeaponData(user, _unitData->WeaponUniqueIdx);
    _unit.BlessingSpirit = Shared::GetSpiritData(user, _unitData->SpiritUniqueIdx);
    _unit.Accessory = Shared::GetAccessoryData(user, _unitData->AccessoryUniqueIdx);
    _charaStatusData = hub->GetCharaStatusData(_userId, _unitData->CharaId, _unitData->StyleId);
    // A character or style that the user lacks is replaced by a record with just its id, so
    // neither is null after a lookup.
    if (!_unit.Chara)
        _unit.Chara = MakeRef<CharaData>(CharaData{.CharaId = _unitData->CharaId});
    if (!_unit.Style)
        _unit.Style = MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = _unitData->StyleId});
}

} // namespace App
