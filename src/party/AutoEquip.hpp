#pragma once
#include "party/AutoGear.hpp"

namespace App
{

// Gear that the game has chosen for one style; none where it found nothing.
struct AutoEquipData
{
    Ref<PlayerStyleData> Style;
    Ref<WeaponData> Weapon;
    Ref<SpiritData> Spirit;
    Ref<AccessoryData> Accessory;
};

// Tries the player's gear on, one piece after the other, and keeps what makes the style strongest: first a weapon, with
// it a spirit, with both an accessory. Nothing is taken from other members of the party.
AutoEquipData AutoEquip(const Ref<PlayerStyleData>& style, const AutoEditParam& param, const PartyData* party,
    const Parties& partys, const MightSetting* mightSetting, const PartyEditQuestInfo* quest);

} // namespace App
