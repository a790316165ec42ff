// What was changed, whether it is in order, and how it gets to the server.
#include "core/Message.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/party/PartyStore.hpp"
#include "net/api/ResCode.hpp"
#include "party/PartyEdit.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

// ---- what differs from the stored parties

void PartyEdit::AddSaveParty()
{
    // Builds a whole new party from what the row and the name field show now, so each change to
    // the cards must be made before this is called. Without a row, or a row without party data,
    // nothing is recorded.
    PartyMemberList* const row = GetCurrentMemberList();
    if (!row || !row->GetPartyData())
        return;
    const auto party = MakeRef<PartyData>();
    party->PartyNo = _currentPartyNo;
    party->PartyName = _partyNameField->Text();
    const auto& spirit = row->GetCurrentSpiritMemberItem()->GetSpiritData();
    // 0 stands for no spirit, as it does for the equipment in UpdateLocalParty().
    party->MainSpiritUniqueIdx = spirit ? spirit->UniqueIdx : 0;
    for (int i = 0; i < int(Position::Max); ++i)
    {
        // A unit is made for each place, even an empty one, which then carries nothing but its
        // position. That way the comparison in IsSameParty() meets emptied places too.
        const auto unit = MakeRef<PartyUnitData>();
        unit->PositionIdx = Position(i);
        const CharacterListItem* card = row->GetCharaItem(Position(i)); // none for a guest's place
        if (card && !card->IsEmpty())
        {
            unit->CharaId = card->GetCharaId();
            unit->StyleId = card->GetStyleId();
            unit->WeaponUniqueIdx = card->GetWeaponUniqueIdx();
            unit->SpiritUniqueIdx = card->GetSpiritUniqueIdx();
            unit->AccessoryUniqueIdx = card->GetAccessoryUniqueIdx();
            unit->DisableSpiritSkill = card->GetDisableSpiritSkill();
        }
        party->Units.push_back(unit);
    }
    // The player's own parties are compared with the stored ones and queued for saving; on a run
    // the party is just kept aside.
    if (IsPartyEditMode(GetMode()))
        AddSaveParty(party);
    else
        _saveCurrentParty = party;
}

void PartyEdit::AddSaveParty(const Ref<PartyData>& party)
{
    const auto isThis = [&party](const auto& other) { return other->PartyNo == party->PartyNo; };
    // The older entry for this party goes first, so there is at most one per number, and a change
    // that was undone leaves none. If party 2 swaps a weapon and then swaps it back, the first
    // call queues it and the second takes it out.
    std::erase_if(_saveParties, isThis);
    if (!IsSameParty(party, Hub<PartyStore>()->GetPartyData(party->PartyNo)))
        _saveParties.push_back(party);
    // The local copy is replaced even if nothing differs from the stored party, since CheckError()
    // works on the local ones.
    std::ranges::replace_if(_localParties, isThis, party);
    GetCurrentMemberList()->SetPartyData(party);
    UpdateDispData();
}

bool PartyEdit::IsSameParty(const PartyData* party, const PartyData* stored) const
{
    // A party with nothing stored under its number counts as different, and so gets queued.
    if (!party || !stored || party->PartyName != stored->PartyName
        || party->MainSpiritUniqueIdx != stored->MainSpiritUniqueIdx)
        return false;
    const auto all = [](const PartyUnitData& unit)
    {
        // These are the fields that make up a member; a new one that is to be saved has to be
        // added here, or a change to it alone goes unnoticed.
        return std::tie(unit.CharaId, unit.StyleId, unit.WeaponUniqueIdx, unit.SpiritUniqueIdx, unit.AccessoryUniqueIdx,
            unit.DisableSpiritSkill);
    };
    // Units are matched by place, so their order in the lists doesn't matter. At the same place,
    // weapon 5 against weapon 7 makes the parties differ; a difference at the extra place counts
    // only in EditFiveMain.
    for (const auto& unit : party->Units)
        for (const auto& other : stored->Units)
            if (unit && other && unit->PositionIdx == other->PositionIdx && all(*unit) != all(*other)
                && (unit->PositionIdx != Position::Extra || GetMode() == Mode::EditFiveMain))
                return false;
    return true;
}

void PartyEdit::UpdateLocalParty()
{
    const UserData* user = &Hub()->User();
    for (const auto& party : _localParties)
    {
        // Equipment the user no longer has is set to 0, while an index that is already 0 isn't
        // looked up.
        for (const auto& unit : party->Units)
        {
            if (unit->WeaponUniqueIdx > 0 && !GetWeaponData(user, unit->WeaponUniqueIdx))
                unit->WeaponUniqueIdx = 0;
            if (unit->AccessoryUniqueIdx > 0 && !GetAccessoryData(user, unit->AccessoryUniqueIdx))
                unit->AccessoryUniqueIdx = 0;
            if (unit->SpiritUniqueIdx > 0 && !GetSpiritData(user, unit->SpiritUniqueIdx))
            {
                unit->SpiritUniqueIdx = 0;
                // The flag belongs to the spirit that is gone and must not carry over to the next
                // one.
                unit->DisableSpiritSkill = false;
            }
        }
        if (party->MainSpiritUniqueIdx > 0 && !GetSpiritData(user, party->MainSpiritUniqueIdx))
            party->MainSpiritUniqueIdx = 0;
    }
}

void PartyEdit::OnEndPartyName(const std::string&)
{
    // The name passed in isn't used, as AddSaveParty() reads the name field itself.
    if (IsIdle())
        AddSaveParty();
}

// ---- whether it is in order

PartyEdit::CheckResult PartyEdit::CheckError() const
{
    // Takes in all local parties, changed or not, so an error in one that isn't on screen stops
    // the saving too.
    const auto [members, extras] = Hub<PartyStore>()->CreateDataFromPartyData(_localParties);
    return CalcPartyEdit::CheckParty(MasterdataAccessor::Instance(), Hub()->User(), members, extras);
}

std::string PartyEdit::GetPartyErrorMessage(CheckResult result)
{
    switch (result)
    {
    case CheckResult::Ok: return "";
    case CheckResult::InvalidPartyName: return Message::Get(MstMessageTypeEnum::PartyNameError);
    case CheckResult::SpiritProtectionLvError: return Message::Get(MstMessageTypeEnum::SpiritLProtectionLvError);
    case CheckResult::WallDefenseDuplicateChara: return Message::Get(MstMessageTypeEnum::DuplicateCharaError);
    case CheckResult::WallDefenseDuplicateWeaponIdx: return Message::Get(MstMessageTypeEnum::DuplicateWeaponError);
    case CheckResult::WallDefenseDuplicateSpiritIdx: return Message::Get(MstMessageTypeEnum::DuplicateSpiritError);
    case CheckResult::WallDefenseDuplicateAccessoryIdx:
        return Message::Get(MstMessageTypeEnum::DuplicateAccessoryError);
    case CheckResult::SuspendStyle: return Message::Get(MstMessageTypeEnum::SuspendStyleError);
    // Results without a text of their own show their number.
    default: return Message::Get(MstMessageTypeEnum::PartyDataError, {int32_t(result)});
    }
}

// ---- saving

void PartyEdit::OnTapPartyEditOK()
{
    if (!IsIdle())
        return;
    // Both ways out of saving lead back to Idle: _endState is used after success, _nextState after
    // a failure.
    _endState = _nextState = State::Idle;
    const CheckResult result = CheckError();
    if (result == CheckResult::Ok)
        return _stateMachine.Next(State::SaveParty);
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    dialog->Title = Message::Get(MstMessageTypeEnum::TitleError);
    dialog->Message = GetPartyErrorMessage(result);
    ShowDialog(dialog);
}

Routine PartyEdit::UpdateSaveParty()
{
    if (CheckSaveParty())
    {
        // The routine that sends the parties fills this in; it is read only after the wait.
        const Answer<int32_t> code;
        co_yield Hub<PartyStore>()->SendPartyData(code, GetSavePartys());
        if (!IsSuccess(*code)) // the changes wait for another try
        {
            co_yield DialogManager::TellFailure(*code);
            // Leaves before the list is cleared and before the current party number is set, so OK
            // can be tapped again with the same changes.
            _stateMachine.Next(_nextState);
            co_return;
        }
        _saveParties.clear();
    }
    // Also reached when there was nothing to send, so turning to another party is recorded by
    // itself.
    SetCurrentPartyNo(_currentPartyNo);
    _stateMachine.Next(_endState);
}

} // namespace App
