// Whether edited parties may be saved.
#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/settings/WordCheckUtil.hpp"
#include "records/user/party_names.hpp"
#include "records/user/user_data_names.hpp"

namespace Shared::CalcPartyEdit
{

constexpr size_t PartyNameMaxLength = 8; // in UTF-16 units

enum class CheckPartyResultEnum : int32_t
{
    Ok,
    MasterError, // a design row is missing
    PartyCharaDataNotExist,
    PartyExtraDataNotExist,
    DuplicatePositionIdx,
    PositionIdxOutOfBounds,
    EquipmentError, // nobody there to wear it
    NotHaveStyle,
    NotHaveChara,
    NotHaveWeapon,
    NotHaveSpirit,
    NotHaveAccessory,
    DuplicateStyle,
    DuplicateChara,
    DuplicateWeapon,
    DuplicateSpirit,
    DuplicateAccessory,
    WeaponEquipmentCategoryError,
    WeaponEquipmentGradeError, // the character's level is too low for the weapon's grade
    SpiritEquipmentCategoryError,
    SpiritEquipmentMagicAttributionError,
    InvalidPartyName,
    SpiritProtectionLvError,
    WallDefenseDuplicateChara,
    WallDefenseDuplicateWeaponIdx,
    WallDefenseDuplicateSpiritIdx,
    WallDefenseDuplicateAccessoryIdx,
    SuspendStyle // for the party screen; no check here gives it
};

// The first thing that is wrong with the first faulty party. Each party is checked by itself.
CheckPartyResultEnum CheckParty(const MasterdataAccessor& master, const UserData& user,
    const List<Ref<PartyCharaData>>& members, const List<Ref<PartyExtraData>>& extras);

// The three parties on the wall share nothing. To be asked once CheckParty has found them in order.
CheckPartyResultEnum CheckPartyWallDefense(const MasterdataAccessor& master, const List<Ref<PartyCharaData>>& members,
    const List<Ref<PartyExtraData>>& extras);

bool IsValidPartyName(const WordCheckUtil& words, const PartyExtraData* extra);

} // namespace Shared::CalcPartyEdit
