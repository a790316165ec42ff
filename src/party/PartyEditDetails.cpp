// The windows about what members carry.
#include "gear/information/AccessoryInformation.hpp"
#include "gear/information/SpiritInformation.hpp"
#include "gear/information/WeaponInformation.hpp"
#include "party/PartyEdit.hpp"

namespace App
{

template <class Window>
Window* PartyEdit::OpenInfo(const Ref<const Template>& source)
{
    if (!IsIdle())
        return nullptr;
    constexpr int AboveScreen = 2;
    const Handle<Window> window = Instantiate<Window>(source, _setting.RootCanvas);
    window->SetSortOrder(AboveScreen);
    window->OnClose = {this, &PartyEdit::CloseInfo};
    _information = window->GetSceneObject();
    _stateMachine.Next(State::ShowInfo);
    return window;
}

void PartyEdit::CloseInfo(bool isChanged)
{
    if (_information)
        _information->Destroy();
    if (isChanged && IsPartyEditMode(GetMode()))
        UpdateAllPartyMemberList();
    _stateMachine.Next(State::Idle);
}

void PartyEdit::OnPressWeapon(CharacterListItem* card)
{
    const Ref<WeaponData> weapon = card->GetWeaponData();
    if (auto* window = weapon ? OpenInfo<WeaponInformation>(_weaponInformation) : nullptr)
        window->Initialize(
            {.Mode = IsPartyEditMode(GetMode()) ? WeaponInformation::Mode::Normal : WeaponInformation::Mode::Dungeon,
                .Weapon = weapon,
                .OnTransScene = {this, [this](SceneDefine::StaticScene scene) { AskToLeave(scene); }}});
}

void PartyEdit::OnPressSpirit(CharacterListItem* card) { OpenSpiritInfo(card->GetSpiritData()); }

void PartyEdit::OpenSpiritInfo(const Ref<SpiritData>& spirit)
{
    if (auto* window = spirit ? OpenInfo<SpiritInformation>(_spiritInformation) : nullptr)
        window->Initialize({.Spirit = spirit,
            .Mode = IsPartyEditMode(GetMode()) ? SpiritInformation::Mode::Normal : SpiritInformation::Mode::Dungeon});
}

void PartyEdit::OnPressAccessory(CharacterListItem* card)
{
    const Ref<AccessoryData> accessory = card->GetAccessoryData();
    if (auto* window = accessory ? OpenInfo<AccessoryInformation>(_accessoryInformation) : nullptr)
        window->Initialize({.Accessory = accessory,
            .Mode = IsPartyEditMode(GetMode()) ? AccessoryInformation::Mode::Normal
                                               : AccessoryInformation::Mode::Restrict});
}

} // namespace App
