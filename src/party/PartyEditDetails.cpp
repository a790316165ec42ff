/*
 * Opens the detail windows for a member of the party on screen, for a style picked in the
 * selection list, or for a weapon, spirit or accessory. A press handler takes what it needs from
 * the card and hands Do() a routine, which makes the window, fills in its settings, waits for it
 * to close and then calls Show() again. On a run the windows get a more restricted mode. Where a
 * window or page can lead on to another screen, it is given CheckAndSave() or SaveAndGoTo(), so
 * that the edited parties are dealt with first.
 */
#include "party/PartyEdit.hpp"

#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/OpenWindow.hpp"
#include "hub/party/ClientParties.hpp"
#include "party/SaveAndGoOn.hpp"

namespace App
{

// All about one of the party, or about what they have on: windows over the screen.

void PartyEdit::OnPressWeapon(CharacterListItem* card)
{
    Do({this, [this, id = card->GetWeaponUniqueIdx()] { return ShowWeapon(id); }});
}
void PartyEdit::OnPressSpirit(CharacterListItem* card)
{
    // The index is copied out of the card now, so the routine doesn't depend on what the card
    // holds once it runs.
    Do({this, [this, id = card->GetSpiritUniqueIdx()] { return ShowSpirit(id, {}); }});
}
void PartyEdit::OnPressAccessory(CharacterListItem* card)
{
    Do({this, [this, id = card->GetAccessoryUniqueIdx()] { return ShowAccessory(id); }});
}

void PartyEdit::OnPressChara(CharacterListItem* card)
{
    // The unit comes from the edited parties, not the stored ones, so unsaved changes show up in
    // the window. A place that yields no member opens nothing.
    const auto member =
        Hub<ClientParties>()->GetClientPartyUnitData(_partys->GetUnit(_partyNo, card->GetPosition()), GetMainSpirit());
    if (member)
        Do({this, [this, member] { return ShowCharacter(member, CharacterInformation::Mode::List, GetMembers()); }});
}

std::vector<CharacterInformation::ChangeSetting> PartyEdit::GetMembers() const
{
    std::vector<CharacterInformation::ChangeSetting> members;
    // Places without a member are left out, so the list can be shorter than the party: three
    // members and a guest give four entries, with the guest last.
    for (const auto& unit : Party()->Units)
        if (const auto member = Hub<ClientParties>()->GetClientPartyUnitData(unit, GetMainSpirit()))
            members.push_back({.Unit = member});
    if (_setting.ExtraUnit)
        members.push_back({.Mode = CharacterInformation::Mode::ExtraUnit, .Unit = _setting.ExtraUnit});
    return members;
}

void PartyEdit::ShowPickedCharacter(const Ref<PlayerStyleData>& style)
{
    // A picked style need not stand in the party, so a unit is made up for it: no equipment, no
    // party spirit, and Position::Max, which lies past the real places. The temporary unit lives
    // until the call has returned.
    const auto asMember = [](const Ref<PlayerStyleData>& other)
    {
        return Hub<ClientParties>()->GetClientPartyUnitData(MakeRef<PartyUnitData>(PartyUnitData{
                                                                                       .CharaId = GetCharaID(other),
                                                                                       .StyleId = other->StyleId,
                                                                                       .PositionIdx = Position::Max,
                                                                                   })
                                                                .get(),
            {});
    };
    std::vector<CharacterInformation::ChangeSetting> others;
    // The filter applies to the neighbours only; the picked style itself is shown even if it isn't
    // editable.
    for (const auto& other : _selectList->GetStyleList())
        if (IsPartyEditable(other))
            others.push_back({.Mode = CharacterInformation::Mode::List, .Unit = asMember(other)});
    Do({this, [this, member = asMember(style), others]
        { return ShowCharacter(member, CharacterInformation::Mode::List, others); }});
}

Routine PartyEdit::ShowCharacter(Ref<ClientPartyUnitData> unit, CharacterInformation::Mode mode,
    std::vector<CharacterInformation::ChangeSetting> others)
{
    const auto page = Instantiate<CharacterInformation>(_characterInformation);
    CharacterInformation::Setting setting;
    // Only the character shown first has its mode replaced on a run; the entries in the list keep
    // the modes they came with.
    setting.Mode = IsRun() ? CharacterInformation::Mode::Other : mode; // nobody grows, or reads, on the way
    setting.Unit = std::move(unit);
    setting.QuestInfo = GetQuestInfo(_partyNo);
    // One above this screen, while the equipment windows below use two, so they lie over this
    // page.
    setting.SortOrder = _canvas->Order + 1;
    setting.ChangeSettingList = std::move(others);
    setting.PartyEditMode = _setting.Mode;
    page->PrepareSubScreen = {this, &PartyEdit::CheckAndSave};
    page->Initialize(std::move(setting));
    // When the wait yields false, the routine ends without touching the screen again.
    if (!co_await WaitForWindow(_canvas, page))
        co_return;
    Show();
    if (_selectList->IsOpen())
        _selectList->ReCreate();
}

Routine PartyEdit::ShowWeapon(int64_t uniqueIdx)
{
    // The index is looked up afresh in the user's data; if nothing is found there, no window
    // opens.
    const auto weapon = GetWeaponData(&Hub()->User(), uniqueIdx);
    if (!weapon)
        co_return;
    const auto window = Instantiate<WeaponInformation>(_weaponInformation);
    window->SetSortOrder(_canvas->Order + 2);
    window->Initialize({.Mode = IsRun() ? WeaponInformation::Mode::Dungeon : WeaponInformation::Mode::Normal,
        .Weapon = weapon,
        .OnTransScene = {this, [this](Way way) { Run(SaveAndGoTo(std::move(way))); }}});
    // The handler runs SaveAndGoOn() with CheckAndSave(), so the parties are checked and saved on
    // the way to the custom screen.
    window->OnShowWeaponCustom = {this, [this, window](const Ref<WeaponData>&, WeaponInformation::CustomMode)
        { Run(SaveAndGoOn(window, &WeaponInformation::ShowWeaponCustom, {this, &PartyEdit::CheckAndSave})); }};
    co_yield WaitForWindow(_canvas, window);
    // DropMissing() comes before Show(), so the screen is drawn from parties that have already
    // been put right.
    _partys->DropMissing();
    Show();
}

Routine PartyEdit::ShowSpirit(int64_t uniqueIdx, List<int64_t> others)
{
    const auto spirit = GetSpiritData(&Hub()->User(), uniqueIdx);
    if (!spirit)
        co_return;
    const auto window = Instantiate<SpiritInformation>(_spiritInformation);
    window->SetSortOrder(_canvas->Order + 2);
    window->Initialize({.Spirit = spirit,
        .Mode = IsRun() ? SpiritInformation::Mode::Dungeon : SpiritInformation::Mode::Normal,
        .ChangeList = std::move(others)});
    window->OnShowSpiritCustom = {this, [this, window](const Ref<SpiritData>&, SpiritInformation::CustomMode)
        { Run(SaveAndGoOn(window, &SpiritInformation::ShowSpiritCustom, {this, &PartyEdit::CheckAndSave})); }};
    co_yield WaitForWindow(_canvas, window);
    _partys->DropMissing();
    Show();
    // An open selection list has cards of its own, which Show() is not relied on to renew.
    if (_selectList->IsOpen())
        _selectList->ReCreate();
}

Routine PartyEdit::ShowAccessory(int64_t uniqueIdx)
{
    const auto accessory = GetAccessoryData(&Hub()->User(), uniqueIdx);
    if (!accessory)
        co_return;
    const auto window = Instantiate<AccessoryInformation>(_accessoryInformation);
    window->SetSortOrder(_canvas->Order + 2);
    window->Initialize({.Accessory = accessory,
        .Mode = IsRun() ? AccessoryInformation::Mode::Restrict : AccessoryInformation::Mode::Normal});
    co_yield WaitForWindow(_canvas, window);
    Show();
}

} // namespace App
