#pragma once
#include "base/Text.hpp"
#include "core/App.hpp"
#include "records/master/battle_names.hpp"

#include <algorithm>

namespace App
{

// What the player lets the game choose, and what it should prefer. An empty list of targets means all of them.
struct AutoEditParam
{
    enum class AutoEditImportant : int32_t
    {
        None, // the strongest
        KeyCharacter,
        EventBonus,
        EventAttribution
    };
    enum class AutoEditMode : int32_t // of a party
    {
        Character = 1,
        SpiritProtection,
        Weapon,
        SpiritBlessing,
        Accessory
    };
    enum class AutoEquipMode : int32_t // of one member
    {
        Weapon = 1,
        Spirit,
        Accessory
    };

    enum class AutoEditType : int32_t // all there is to say
    {
        Important,
        Attribution,
        WeaponCategory,
        EditTarget,
        EquipTarget,
        WorldLayer,
        TargetParty
    };

    AutoEditImportant Important{};
    List<MstAttributionEnum> Attributions;
    List<int64_t> WeaponCategories;
    List<AutoEditMode> EditModes;
    List<AutoEquipMode> EquipModes;
    List<int64_t> WorldLayers; // for key characters, and for weapons that are stronger there
    List<int64_t> TargetParties; // 1: only what no other party of the wall defence uses

    bool IsTarget(AutoEditMode mode) const { return IsNamed(EditModes, mode); }
    bool IsTarget(AutoEquipMode mode) const { return IsNamed(EquipModes, mode); }
    bool IsEventImportant() const { return Important >= AutoEditImportant::EventBonus; }
    bool IsTargetParty() const { return std::ranges::find(TargetParties, 1) != TargetParties.end(); }

private:
    template <class T>
    static bool IsNamed(const List<T>& modes, T mode)
    {
        return modes.empty() || std::ranges::find(modes, mode) != modes.end();
    }
};

} // namespace App
