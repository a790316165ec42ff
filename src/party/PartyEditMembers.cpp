// Who stands where, and with what.
#include "core/Message.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/HubBase.hpp"
#include "party/PartyAutoEdit.hpp"
#include "party/PartyEdit.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

// The first tap selects somebody, the second says with whom they change places.
void PartyEdit::OnTapChara(CharacterListItem* card)
{
    // Taps are ignored while the screen is busy with something else; the other handlers here start
    // with the same check.
    if (!IsIdle())
        return;
    // Read before ClearSelectItem(), which would take the selection away.
    CharacterListItem* const selected = GetCurrentMemberList()->GetCurrentSelectedCharaListItem();
    GetCurrentMemberList()->GetCurrentSpiritMemberItem()->SetSelect(false);
    if (!selected)
    {
        // Remembered as the place to fill; SetEquip() falls back on it too.
        _selectListIndex = card->GetPosition();
        return card->SetSelect(true);
    }
    ClearSelectItem();
    // A second tap on the same card just takes the selection back.
    if (selected == card)
        return;
    // An empty place takes whoever is selected; somebody else comes to the selected place.
    const PartyMember mover = (card->IsEmpty() ? selected : card)->GetMember();
    // With place 0 selected and a tap on a filled place 2, the member from 2 is sent to place 0;
    // if place 2 is empty, the one from 0 is sent to 2. Two empty places have nobody to move, so
    // nothing happens.
    if (mover.Chara)
        SetCharacter(mover, (card->IsEmpty() ? card : selected)->GetPosition());
}

void PartyEdit::SetCharacter(const PartyMember& member, Position index, bool isDelete)
{
    // The extra place belongs to a guest except in EditFiveMain, where the player fills it too.
    if (index == Position::Extra && GetMode() != Mode::EditFiveMain)
        return;
    GetCurrentMemberList()->SetCharacter(member, index, isDelete);
    // Must come after the change to the row, because AddSaveParty() reads the party back from the
    // cards.
    AddSaveParty();
}

void PartyEdit::SetEquip(const Ref<WeaponData>& weapon, const Ref<SpiritData>& spirit,
    const Ref<AccessoryData>& accessory, const Ref<PlayerStyleData>& target)
{
    PartyMemberList* const row = GetCurrentMemberList();
    // A target that isn't in the row, or no target at all, means the equipment goes to the place
    // remembered in _selectListIndex.
    const CharacterListItem* card = target ? row->GetCharaItem(target->StyleId) : nullptr;
    const Position position = card ? card->GetPosition() : _selectListIndex;
    // All three pieces are handed on each time, even null ones, so a caller who changes one has to
    // pass the other two as well.
    row->SetWeapon(weapon, position);
    row->SetSpiritBless(spirit, position);
    row->SetAccessory(accessory, position);
    AddSaveParty();
}

void PartyEdit::OnTapSpiritSkill(CharacterListItem* card)
{
    // On a run the skill can't be switched.
    if (!IsIdle() || !IsPartyEditMode(GetMode()))
        return;
    const auto [used, spare] = card->GetSpiritSkillName();
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    dialog->Title = Message::Get(MstMessageTypeEnum::ConfirmWindow);
    dialog->Message = Message::Get(MstMessageTypeEnum::ChangeSpiritSkill, {used, spare});
    dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
    dialog->SetButtonText(Dialog::ButtonType::Yes, MstMessageTypeEnum::Ok);
    dialog->SetButtonText(Dialog::ButtonType::No, MstMessageTypeEnum::Cancel);
    // The place and the new flag are fixed when the dialog opens, and the card isn't kept. The
    // flag is the opposite of the present one: a skill that is enabled now gives true, which
    // disables it.
    dialog->OnClick = {this, [this, place = card->GetPosition(), flag = !card->GetDisableSpiritSkill()](auto type)
        {
            if (type == Dialog::ButtonType::Yes)
                SetDisableSpiritSkill(flag, place);
        }};
    _nextState = State::Idle;
    ShowDialog(dialog);
}

void PartyEdit::SetDisableSpiritSkill(bool flag, Position position)
{
    GetCurrentMemberList()->SetDisableSpiritSkill(flag, position);
    AddSaveParty();
}

// ---- the party's own spirit

void PartyEdit::OnSelectSpiritItem(SpiritMemberItem* slot)
{
    if (!IsIdle())
        return;
    // Read first, because ClearSelectItem() deselects the row's spirit slot as well; read
    // afterwards, a second tap would select the slot again instead of releasing it.
    const bool isSelected = slot->IsSelected();
    ClearSelectItem();
    slot->SetSelect(!isSelected);
    if (!isSelected)
        SetDispStatusType(DispStatusType::Spirit);
}

void PartyEdit::SetPartySpirit(const Ref<SpiritData>& spirit)
{
    // The row has to hold the new spirit before AddSaveParty() takes it from there.
    UpdatePartySpirit(spirit);
    AddSaveParty();
    SetDispStatusType(DispStatusType::Spirit);
}

// Changes the row only; without AddSaveParty() the change isn't noted for saving.
void PartyEdit::UpdatePartySpirit(const Ref<SpiritData>& spirit) { GetCurrentMemberList()->SetPartySpirit(spirit); }

// ---- by the game itself

void PartyEdit::OnAutoEdit()
{
    if (!IsIdle())
        return;
    _stateMachine.Next(State::AutoEdit);
    const bool isNew = !_autoEditWindow; // else it keeps what the player chose
    if (isNew)
        _autoEditWindow = Instantiate<AutoEditWindow>(_autoEditPrefab, _setting.RootCanvas);
    // An existing window is set up again only in EditFiveMain and only for another party: made for
    // party 1 and opened at party 2, it is initialized anew there, while in other modes it stays
    // as it was. The window gets its own copy of the quest info.
    if (isNew || (GetMode() == Mode::EditFiveMain && _autoEditWindow->PartyNo() != _currentPartyNo))
        _autoEditWindow->Initialize(GetSceneObject(), AutoEditWindow::InitType::PartyEdit,
            _setting.QuestInfo ? MakeRef<const PartyEditQuestInfo>(*_setting.QuestInfo) : nullptr, _currentPartyNo);
    _autoEditWindow->BringIn();
}

void PartyEdit::CloseAutoEditWindow()
{
    _autoEditWindow->Dismiss(false);
    _stateMachine.Next(State::Idle);
}

void PartyEdit::SetAutoEdit(const AutoEditParam& param)
{
    // Closed before anything is worked out, so the screen is idle again even if no party comes of
    // it.
    CloseAutoEditWindow();
    // Kept in a local because Run() gets a pointer into it, which is valid only until this method
    // returns.
    const auto might = _setting.QuestInfo ? _setting.QuestInfo->CreateMightSetting() : std::nullopt;
    const auto result = PartyAutoEdit::Run({.Param = param,
        .CurrentParty = GetCurrentLocalPartyData(),
        .LocalPartys = GetValidPartyDatas(),
        .MightSetting = might ? &*might : nullptr,
        .ExtraUnit = _setting.ExtraUnit,
        .QuestInfo = _setting.QuestInfo ? &*_setting.QuestInfo : nullptr,
        .IsFiveMain = GetMode() == Mode::EditFiveMain});
    // Without a result the present party stays untouched, as the cards are emptied only after
    // this.
    if (!result)
        return;
    const UserData* user = &Hub()->User();
    PartyMemberList* const row = GetCurrentMemberList();
    // The new party may have fewer members than the old one; emptying each card first keeps former
    // members from staying in places that aren't filled again.
    for (const auto& card : row->GetCurrentCharacterListItems())
        card->SetEmpty();
    // The members go straight to the row and not through SetCharacter() of this class, so the
    // party is recorded once at the end, not after each member. Units without a style leave their
    // place empty.
    for (const auto& unit : result->Units)
        if (unit && unit->StyleId > 0)
            row->SetCharacter({.Chara = GetCharaData(user, unit->CharaId),
                                  .Style = GetStyleData(user, unit->StyleId),
                                  .Weapon = GetWeaponData(user, unit->WeaponUniqueIdx),
                                  .Spirit = GetSpiritData(user, unit->SpiritUniqueIdx),
                                  .Accessory = GetAccessoryData(user, unit->AccessoryUniqueIdx)},
                unit->PositionIdx);
    row->SetPartySpirit(GetSpiritData(user, result->MainSpiritUniqueIdx));
    AddSaveParty();
}

// ---- who is who

void PartyEdit::ClearSelectItem()
{
    // Characters and the party's spirit are selected separately, so both have to be released.
    if (CharacterListItem* selected = GetCurrentMemberList()->GetCurrentSelectedCharaListItem())
        selected->SetSelect(false);
    GetCurrentMemberList()->GetCurrentSpiritMemberItem()->SetSelect(false);
}

CharacterListItem* PartyEdit::GetCharaListItem(const CharaData* chara) const
{
    return GetCurrentMemberList()->GetSameCharaItem(chara);
}

PartyMemberList* PartyEdit::GetMemberList(const CharacterListItem* card) const
{
    // Finds the row by the card's identity, not by who is on it; null if no row holds the card.
    for (const auto& row : _partyMemberList)
        if (row
            && std::ranges::find(row->GetCurrentCharacterListItems(), card)
                != row->GetCurrentCharacterListItems().end())
            return row;
    return nullptr;
}

CharacterListItem* PartyEdit::GetEquipCharaTargetSpirit(const SpiritData* spirit) const
{
    return GetCurrentMemberList()->GetSameSpiritChara(spirit);
}

SpiritMemberItem* PartyEdit::GetSameSpiritMemberItem(const SpiritData* spirit) const
{
    return GetCurrentMemberList()->GetSameSpiritProtection(spirit);
}

} // namespace App
