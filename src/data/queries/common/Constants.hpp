// Small enumerations of the game that queries answer about.
#pragma once
#include <cstdint>

namespace App
{

enum class AbilityOrigin : int32_t
{
    Character,
    SpiritBlessing,
    SpiritProtection
};

enum class EnemySpriteType : int32_t
{
    Normal,
    Common01,
    Common02,
    Secret
};

// The kind of a list, by which the dialog for sorting offers its keys, and that for filtering its criteria.
enum class SortMode : int32_t
{
    None,
    Character,
    Weapon,
    Album,
    Spirit,
    ProtectionSpirit,
    AbilityPanel,
    RarityBreak,
    FavoriteStyle,
    Shop,
    Accessory,
    MagicStone,
    // Follows the last real mode, so it equals the number of modes before it, None included: 12
    // here. New modes belong above it.
    Max
};

// Several modes concern the same kind of item but differ in the task, so the functions below group
// them. Accessory and MagicStone fall into none of those groups.
enum class FilterMode : int32_t
{
    None,
    Character,
    Weapon,
    Spirit,
    ProtectionSpirit,
    Accessory,
    AbilityPanelCharacter,
    UpgradeWeapon,
    UpgradeSpirit,
    EvolutionSpirit,
    LimitBreakWeapon,
    LimitBreakSpirit,
    EditCharacter,
    EditWeapon,
    EditSpirit,
    MagicStone,
    Max
};

// The members are listed by hand: a new character mode gives false here until it is added.
constexpr bool IsFilterModeChara(FilterMode mode)
{
    return mode == FilterMode::Character || mode == FilterMode::AbilityPanelCharacter
        || mode == FilterMode::EditCharacter;
}
constexpr bool IsFilterModeWeapon(FilterMode mode)
{
    return mode == FilterMode::Weapon || mode == FilterMode::UpgradeWeapon || mode == FilterMode::LimitBreakWeapon
        || mode == FilterMode::EditWeapon;
}
constexpr bool IsFilterModeSpirit(FilterMode mode)
{
    return mode == FilterMode::Spirit || mode == FilterMode::UpgradeSpirit || mode == FilterMode::EvolutionSpirit
        || mode == FilterMode::LimitBreakSpirit || mode == FilterMode::EditSpirit;
}
// ProtectionSpirit is missing from IsFilterModeSpirit and joined only here, so the choice between
// the two functions decides whether it counts.
constexpr bool IsFilterModeAllSpirit(FilterMode mode)
{
    return IsFilterModeSpirit(mode) || mode == FilterMode::ProtectionSpirit;
}

} // namespace App
