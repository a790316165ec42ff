// How a screen opens a workshop over itself: it stores a request, makes the workshop, and ends it when OnTapBack calls.
//   WeaponCustomSequence::CustomSetting = MakeRef<WeaponCustomSequence::CustomOpenSetting>();
#pragma once
#include "core/App.hpp"
#include "engine/ContentFiles.hpp"
#include "engine/Template.hpp"
#include "records/user/gear.hpp"

namespace App
{

struct WorkshopRequest
{
    Callback<void(bool isChanged)> OnTapBack;
    int SortOrder = 10;
};

// Where weapons are mended and stones are set.
struct WeaponCustomSequence
{
    static constexpr const char* Canvas = "gear/WeaponCustomCanvas";

    struct CustomOpenSetting : WorkshopRequest
    {
        enum class CustomMode
        {
            Upgrade,
            LimitBreak,
            DismantleWeapon,
            DismantleAccessory,
            EquipMagicStone
        };
        Ref<WeaponData> CustomWeaponData;
        CustomMode CustomOpenMode = CustomMode::Upgrade;
    };
    static inline Ref<CustomOpenSetting> CustomSetting; // none: the workshop is a scene of its own
    static bool IsCustom() { return bool(CustomSetting); }
};

// Where spirits are fed.
struct SpiritCustomSequence
{
    static constexpr const char* Canvas = "gear/SpiritCustomCanvas";

    struct CustomOpenSetting : WorkshopRequest
    {
        enum class CustomMode
        {
            Upgrade,
            LimitBreak,
            Evolution,
            Dismantle,
            AddMaxLv
        };
        Ref<SpiritData> CustomSpiritData;
        CustomMode CustomOpenMode = CustomMode::Upgrade;
    };
    static inline Ref<CustomOpenSetting> CustomSetting;
    static bool IsCustom() { return bool(CustomSetting); }
};

// Buttons that lead to a workshop that doesn't stand yet are switched off.
template <class Sequence>
bool HasWorkshop()
{
    return ContentFiles::Read(Template::PathOf(Sequence::Canvas)).has_value();
}

} // namespace App
