/*
 * Fills a set of gear panels, mostly from the player's own data, and opens a detail window when an
 * item is chosen. WhenStarted ties the callbacks and fills each panel; OpenWeapon, OpenSpirit and
 * OpenAccessory then build a setting and pass it to Open. _open holds the window that stands, so
 * that there is one at a time. When it closes, OnClose destroys it and writes into _closed whether
 * something was changed.
 */
#include "art/living/CommonNavigateCharacter.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/TaskComponent.hpp"
#include "gear/information/AccessoryInformation.hpp"
#include "gear/information/SpiritInformation.hpp"
#include "gear/information/WeaponInformation.hpp"
#include "hub/HubBase.hpp"
#include "kit/panels/CharaEditAccessoryInfo.hpp"
#include "kit/panels/CharaEditSpiritInfo.hpp"
#include "kit/panels/SimpleWeaponInfo.hpp"
#include "kit/panels/SpiritCustomInfo.hpp"
#include "kit/panels/SpiritInfoBonusDialogContent.hpp"

#include <algorithm>

namespace App
{

// The panels about gear side by side, and the windows that they lead to: scenes/stage/Showcase.json
class Showcase final : public TaskComponent
{
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_weapon, _foundWeapon, _spirit, _shortSpirit, _accessory, _navigator, _details, _closed,
            _weaponInformation, _spiritInformation, _accessoryInformation));
    }
    void WhenStarted() override
    {
        const UserData& user = Hub()->User();
        // The code below takes front(), back() and the largest element, which need at least one
        // entry in each list. If one list is empty, no panel is filled and the navigator does not
        // greet.
        if (user.Weapons.empty() || user.Spirits.empty() || user.Accessorys.empty())
            return;
        _weapon->OnPressItem = {this, &Showcase::OpenWeapon};
        _weapon->Initialize({.Mode = SimpleWeaponInfo::Mode::WeaponCustom, .Weapon = GetFirstWith(user)});
        _spirit->OnTapSpiritItem = {this, &Showcase::OpenSpirit};
        _spirit->OnTapAbility = {
            this, [this](const auto& ability, auto type) { _details->ShowAbility(ability, type); }};
        _spirit->OnTapSkill = {this, [this](const auto& skill, auto slot) { _details->ShowSkill(skill, slot); }};
        _spirit->OnOpenSpiritBonus = {this, [this](const auto& spirit, auto)
            {
                // Built before the task is queued and captured by value, as the spirit is only a
                // reference that need not outlive this call.
                const auto bonus =
                    SpiritInfoBonusDialogContent::MakeSetting(spirit, SpiritInfoBonusDialogContent::Mode::Evolution);
                Do({this, [bonus] { return DialogManager::OpenModal(bonus); }});
            }};
        // Finds the spirit with the highest count, and the first of them on a tie: counts of 2, 5
        // and 5 give the second spirit. Both spirit panels show it.
        const auto grown = std::ranges::max_element(user.Spirits, {}, &SpiritData::EvolutionCnt);
        _spirit->Initialize(SpiritCustomInfo::CreateSetting(*grown, SpiritCustomInfo::Mode::Normal, true));
        // This panel gets a made-up weapon, so it does not depend on what the player owns.
        _foundWeapon->InitializeMapSelect(CreateDummyWeaponData(6001, true, 0, 0), 3);
        _shortSpirit->Initialize(*grown, CharaEditSpiritInfo::Mode::EquipNext);
        _accessory->OnShowInfo = {this, &Showcase::OpenAccessory};
        _accessory->Initialize(
            CharaEditAccessoryInfo::CreateSetting(user.Accessorys.back(), CharaEditAccessoryInfo::Mode::Dismantle));
        _navigator->Initialize(MstNavigatorTypeEnum::WeaponCustom, SpineManager::Type::Normal);
        Do({this, &Showcase::Greet});
    }
    // Falls back to the first weapon if none has an element id. front() needs a list that is not
    // empty, which WhenStarted has checked.
    static Ref<WeaponData> GetFirstWith(const UserData& user) // abilities
    {
        for (const auto& weapon : user.Weapons)
            if (!weapon->ElementIds.empty())
                return weapon;
        return user.Weapons.front();
    }
    Routine Greet()
    {
        // Looks once a frame, so the animation is not started before the navigator is ready.
        while (!_navigator->IsReady())
            co_yield Frame();
        co_yield _navigator->WaitForPlayAnimation(CommonNavigateCharacter::CharaAnimationState::Default);
    }

    // Works for each kind of window that has a sort order, an OnClose taking a bool and an
    // Initialize taking the given setting.
    template <class Window, class Setting>
    void Open(const Ref<const Template>& source, const Setting& setting)
    {
        // A press while a window stands is ignored. OnClose does not reset _open, so this relies
        // on the handle testing false once its object is destroyed.
        if (_open)
            return;
        const auto window = Instantiate<Window>(source);
        window->SetSortOrder(2);
        window->OnClose = {this, &Showcase::OnClose};
        window->Initialize(setting);
        _open = window->GetSceneObject();
    }
    void OnClose(bool isChanged)
    {
        _open->Destroy();
        _closed->Text = isChanged ? "changed" : "unchanged";
    }
    // Collects the ids in the order of the records, so records with 7, 3 and 9 give 7, 3, 9; an
    // empty list gives an empty one.
    template <class Record>
    static List<int64_t> IndexesOf(const List<Ref<Record>>& records)
    {
        auto indexes = List<int64_t>::Empty();
        for (const auto& record : records)
            indexes.push_back(record->UniqueIdx);
        return indexes;
    }
    void OpenWeapon(Ref<WeaponData> weapon)
    {
        // The list covers all of the player's weapons, not just the one displayed. Spirits and
        // accessories are handled the same way.
        Open<WeaponInformation>(_weaponInformation,
            WeaponInformation::Setting{.Weapon = weapon, .ChangeList = IndexesOf(Hub()->User().Weapons)});
    }
    // The panel passes its list cell rather than the record, so the spirit is taken from the cell.
    void OpenSpirit(SpiritListItem* cell)
    {
        Open<SpiritInformation>(_spiritInformation,
            SpiritInformation::Setting{
                .Spirit = cell->GetSpiritData(), .ChangeList = IndexesOf(Hub()->User().Spirits)});
    }
    void OpenAccessory(Ref<AccessoryData> accessory)
    {
        Open<AccessoryInformation>(_accessoryInformation,
            AccessoryInformation::Setting{
                .Accessory = accessory, .ChangeAccessoryIndexs = IndexesOf(Hub()->User().Accessorys)});
    }

    Handle<SimpleWeaponInfo> _weapon, _foundWeapon;
    Handle<SpiritCustomInfo> _spirit;
    Handle<CharaEditSpiritInfo> _shortSpirit;
    Handle<CharaEditAccessoryInfo> _accessory;
    Handle<CommonNavigateCharacter> _navigator;
    Handle<DetailWindows> _details;
    Handle<Label> _closed; // how the last window was left
    Ref<const Template> _weaponInformation, _spiritInformation, _accessoryInformation;
    Handle<SceneObject> _open;
};

HOVRA_COMPONENT(Showcase)

} // namespace App
