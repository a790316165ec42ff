// How a screen opens a place of growth over itself. It hides, and goes on once the player has left:
//   const auto request = MakeRef<WeaponCustomRequest::CustomOpenSetting>();
//   request->CustomOpenMode = CustomMode::DismantleWeapon;
//   co_yield ShowWorkshop<WeaponCustomRequest>({.Root = …, .CanvasRoot = …}, request);
#pragma once
#include "dialogs/Screen.hpp"
#include "engine/Coroutine.hpp"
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
struct WeaponCustomRequest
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
    static inline Ref<CustomOpenSetting> CustomSetting; // of the one that is open; none: it is a scene of its own
    static bool IsCustom() { return bool(CustomSetting); }
};

// Where spirits are fed.
struct SpiritCustomRequest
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

struct WorkshopRoots
{
    Handle<SceneObject> Root; // of the screen that opens it; hidden meanwhile
    Handle<SceneObject> CanvasRoot; // above the workshop
};

// Shows the canvas until it calls the request's OnTapBack.
Routine ShowWorkshop(
    WorkshopRoots roots, std::string canvas, Ref<WorkshopRequest> request, Callback<void(bool isChanged)> whenLeft);

// Without a place for it nothing happens, and nobody is called.
template <class Workshop, class Setting = Workshop::CustomOpenSetting>
Routine ShowWorkshop(WorkshopRoots roots, Ref<Setting> request, Callback<void(bool isChanged)> whenLeft = nullptr)
{
    if (!roots.CanvasRoot)
        co_return;
    Screen::TellNext(request);
    co_yield ShowWorkshop(roots, Workshop::Canvas, request, whenLeft);
}

} // namespace App
