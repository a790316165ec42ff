/*
 * Decides whether the edited parties differ from what is stored, sends them to the server and lets
 * the player leave. CheckAndSave() is the way to the server: it checks the parties first and calls
 * Save() only if they are in order, and its bool tells the caller whether to go on. SaveAndGoTo()
 * saves before it moves on, whereas Leave() and the side menu go through AskToLeave(), which only
 * asks. On a run IsChanged() is false, so no question comes up, and Leave() hands the party back
 * through OnClose.
 */
#include "party/PartyEdit.hpp"

#include "base/Log.hpp"
#include "core/Message.hpp"
#include "data/rules/party/MstPartyUnitPositionEnumExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/Question.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/party/PartyStore.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

// To the server, and away.

bool PartyEdit::IsChanged() const
{
    // Turning to another party counts as a change too: with party 1 current and party 3 on screen
    // this is true, even if no member was touched.
    return !IsRun() && (!_partys->GetChanged().empty() || _partyNo != GetCurrentPartyNo());
}

std::string PartyEdit::GetPartyErrorMessage(CalcPartyEdit::CheckPartyResultEnum result)
{
    using enum CalcPartyEdit::CheckPartyResultEnum;
    switch (result)
    {
    case Ok: return "";
    case InvalidPartyName: return Message::Get(MstMessageTypeEnum::PartyNameError);
    case SpiritProtectionLvError: return Message::Get(MstMessageTypeEnum::SpiritLProtectionLvError);
    case WallDefenseDuplicateChara: return Message::Get(MstMessageTypeEnum::DuplicateCharaError);
    case WallDefenseDuplicateWeaponIdx: return Message::Get(MstMessageTypeEnum::DuplicateWeaponError);
    case WallDefenseDuplicateSpiritIdx: return Message::Get(MstMessageTypeEnum::DuplicateSpiritError);
    case WallDefenseDuplicateAccessoryIdx: return Message::Get(MstMessageTypeEnum::DuplicateAccessoryError);
    case SuspendStyle: return Message::Get(MstMessageTypeEnum::SuspendStyleError);
    // A result without a text of its own is shown by its number.
    default: return Message::Get(MstMessageTypeEnum::PartyDataError, {int32_t(result)});
    }
}

Reply<bool> PartyEdit::CheckAndSave()
{
    // Nothing is sent unless the check passes; the notice gives the reason and the caller gets
    // false.
    const auto result = _partys->Check();
    if (result == CalcPartyEdit::CheckPartyResultEnum::Ok)
        co_return co_await Save();
    Log::Info("party", "can't be saved: ", NameOf(result));
    co_yield DialogManager::OpenNotice(Message::Get(MstMessageTypeEnum::TitleError), GetPartyErrorMessage(result));
    co_return false;
}

Reply<bool> PartyEdit::Save()
{
    bool isSaved = true;
    // With no changed party there is no request, and the result stays true.
    if (const auto changed = _partys->GetChanged(); !changed.empty())
    {
        const auto answer = co_await Hub<PartyStore>()->SendPartyData(changed);
        isSaved = IsSuccess(answer);
        co_yield DialogManager::TellFailure(answer);
        constexpr int32_t NameRefused = 1000;
        // A refused name would otherwise stay in the edited party, so the party on screen gets its
        // stored name back.
        if (CodeOf(answer) == NameRefused)
            if (const auto stored = Hub<PartyStore>()->GetPartyData(_partyNo))
                _partys->SetName(_partyNo, stored->PartyName);
    }
    // Outside the block above, because the choice of party can be the only thing that changed.
    SetCurrentPartyNo(_partyNo);
    co_return isSaved;
}

Routine PartyEdit::OnTapOk()
{
    CloseSelectList();
    // The result isn't needed here, since failures have been reported by then. Show() follows
    // either way, as Save() may have put the old name back.
    co_yield CheckAndSave();
    Show();
}

Routine PartyEdit::SaveAndGoTo(Way way)
{
    if (IsChanged())
    {
        // Any answer but Yes keeps the player here, and so does a save that fails.
        if (co_await DialogManager::Ask(MakeQuestion(
                MstMessageTypeEnum::TitlePartySaveCaution, Message::Get(MstMessageTypeEnum::MsgPartySaveCaution)))
            != Dialog::ButtonType::Yes)
            co_return;
        if (!co_await CheckAndSave())
            co_return;
    }
    GoTo(std::move(way));
}

void PartyEdit::OnTapBack()
{
    // With the list open, the first tap back only closes it; the next one leaves.
    if (_selectList->IsOpen())
        CloseSelectList();
    else
        Do({this, &PartyEdit::Leave});
}

Routine PartyEdit::ShowMenu()
{
    _menu->Show();
    // A choice left over from an earlier visit to the menu must not count.
    _chosenWay.reset();
    while (!_menu->IsClose())
    {
        co_yield Frame();
        // The choice is taken out as it is read, so a refused question isn't asked again in the
        // next frame and the menu waits for another tap.
        const auto scene = std::exchange(_chosenWay, {});
        if (scene && co_await AskToLeave())
            GoTo(*scene);
    }
}

Reply<bool> PartyEdit::AskToLeave()
{
    if (!IsChanged())
        co_return true;
    const auto caution =
        MakeQuestion(MstMessageTypeEnum::TitleCaution, Message::Get(MstMessageTypeEnum::MsgPartySaveCaution));
    caution->SetButtonText(Dialog::ButtonType::No, MstMessageTypeEnum::Cancel);
    // Yes only lets the player go; nothing is saved here.
    co_return co_await DialogManager::Ask(caution) == Dialog::ButtonType::Yes;
}

Routine PartyEdit::Leave()
{
    if (!co_await AskToLeave())
        co_return;
    // Two nulls tell whoever opened the screen that there is no new party to take over.
    if (!IsRun() || !_isRunChanged)
    {
        OnClose(nullptr, nullptr);
        co_return;
    }
    const auto party = Party();
    // The changes go into a clone, or into an empty party if the run gave none.
    auto members = _setting.ClientParty ? _setting.ClientParty->Clone() : MakeRef<ClientPartyData>();
    members->MainSpirit = GetMainSpirit();
    std::erase_if(members->Units, [](const auto& unit) { return !IsExtra(unit.first); }); // the guest stays
    // Members are entered by their place, so a unit that yields no member leaves its place without
    // an entry.
    for (const auto& unit : party->Units)
        if (const auto member = Hub<ClientParties>()->GetClientPartyUnitData(unit, members->MainSpirit))
            members->Units[unit->PositionIdx] = member;
    OnClose(party, members);
}

} // namespace App
