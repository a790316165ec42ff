/*
 * Asks the player to confirm when a piece of gear would leave its present holder. Ask looks the
 * holder up in the edited parties, answers at once if there is none, and otherwise hands both
 * sides to the dialog as a Setting. Initialize turns that Setting into icons, names and one
 * message, chosen by the kind of gear and by whether each side is a member or a party. It writes
 * straight to the widgets, so Bind has to have run before. Nothing is moved here; only an answer
 * goes back.
 */
#include "party/EquipCheckDialogContent.hpp"

#include "core/Message.hpp"
#include "data/queries/user/UserAccessoryDataExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/party/PartyStore.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/chara.hpp"

namespace App
{

HOVRA_COMPONENT(EquipCheckDialogContent)

namespace
{

// Unlike EditedPartys::Holder, this one begins with the style, so the braces in Initialize must
// give StyleId before PartyNo. Both are int64_t, and the compiler wouldn't notice a swap.
struct Holder
{
    int64_t StyleId = 0, PartyNo = 0;

    bool IsParty() const { return StyleId < 1; }
    // Tries the party's name if asked to, then the character's, then the general word for a party,
    // so a party that the store can't find still gets some text.
    std::string GetName(bool isByParty) const
    {
        const auto party = isByParty ? Hub<PartyStore>()->GetPartyData(PartyNo) : nullptr;
        if (party)
            return party->PartyName;
        const auto chara = IsParty() ? nullptr : GetCharaDataByStyleId(StyleId);
        return chara ? Hub<Belongings>()->GetCharacterName(chara->CharaId, Hub()->GetUserId())
                     : Message::Get(MstMessageTypeEnum::Party);
    }
};

void ShowHolder(const Holder& holder, const Handle<CharacterIcon>& icon, SceneObject* partyIcon)
{
    UIUtil::SetDisplay(icon, !holder.IsParty());
    UIUtil::SetDisplay(partyIcon, holder.IsParty());
    // The party itself has style 0, which is nobody's, so the character icon is filled for a
    // member only.
    if (!holder.IsParty())
        icon->InitializeByStyleId(nullptr, holder.StyleId);
}

} // namespace

// The parameters are taken by value because the coroutine goes on after the call has returned: a
// reference could dangle while the dialog is open.
Reply<bool> EquipCheckDialogContent::Ask(
    std::shared_ptr<const EditedPartys> partys, GearPiece piece, EditedPartys::Holder next)
{
    const auto holder = partys->FindHolder(piece, next);
    if (!holder)
        co_return true;
    const auto dialog = MakeRef<Dialog::Setting>(
        Dialog::Setting(Message::Get(MstMessageTypeEnum::TitleCaution), "crew/EquipCheckDialogContent"));
    dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
    // Slot is a pointer to a member of PartyUnitData, so comparing it tells the kind; whatever is
    // neither weapon nor spirit goes in as an accessory.
    dialog->InitializeContent<EquipCheckDialogContent>(EquipCheckDialogContent::Setting{
        .TargetItemType = piece.Slot == &PartyUnitData::WeaponUniqueIdx ? TargetItemType::Weapon
            : piece.Slot == &PartyUnitData::SpiritUniqueIdx             ? TargetItemType::Spirit
                                                                        : TargetItemType::Accessory,
        .TargeItemtIdx = piece.UniqueIdx,
        .EquipStyleId = holder->StyleId,
        .NextStyleId = next.StyleId,
        .EquipPartyNo = holder->PartyNo,
        .NextPartyNo = next.PartyNo});
    co_return co_await DialogManager::Ask(dialog) == Dialog::ButtonType::Yes;
}

void EquipCheckDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_message, _weaponIcon, _spiritIcon, _accessoryIcon, _currentCharaIcon, _nextCharaIcon,
        _currentPartyIcon, _nextPartyIcon));
    fields.BindOptional(NAMED(_currentPartyName, _nextPartyName));
}

void EquipCheckDialogContent::Initialize(const Setting& setting)
{
    const auto& master = Master();
    const UserData* user = &Hub()->User();
    const Holder current{setting.EquipStyleId, setting.EquipPartyNo}, next{setting.NextStyleId, setting.NextPartyNo};
    ShowHolder(current, _currentCharaIcon, _currentPartyIcon);
    ShowHolder(next, _nextCharaIcon, _nextPartyIcon);
    const bool isWeapon = setting.TargetItemType == TargetItemType::Weapon,
               isSpirit = setting.TargetItemType == TargetItemType::Spirit;
    UIUtil::SetDisplay(_weaponIcon, isWeapon);
    UIUtil::SetDisplay(_spiritIcon, isSpirit);
    UIUtil::SetDisplay(_accessoryIcon, !isWeapon && !isSpirit);

    // The crews of a wall defence share nothing, so there it is a crew that loses something.
    const bool isOtherParty = current.PartyNo > 0 && next.PartyNo > 0 && current.PartyNo != next.PartyNo;
    // A weapon going from party 1 to party 2 counts while the event can be played; an accessory
    // doesn't, nor does anything with a party number of 0.
    const bool isWallDefense = isOtherParty && setting.TargetItemType != TargetItemType::Accessory
        && EventWindows::GetEventTimeInfoList(false).GetPlayable(MstEventTypeEnum::WallDefense);
    // A weapon is put down to the party even if a member holds it, a spirit only where that side
    // is the party itself.
    const std::string currentName = current.GetName(isWallDefense && (isWeapon || current.IsParty())),
                      nextName = next.GetName(isWallDefense && (isWeapon || next.IsParty()));
    UIUtil::SetText(_currentPartyName, Text(isWallDefense ? currentName : ""));
    UIUtil::SetText(_nextPartyName, Text(isWallDefense ? nextName : ""));

    std::string itemName;
    // Stays for weapons, accessories, and spirits that pass between two members of one party.
    auto message = MstMessageTypeEnum::MsgWeaponDuplicateCaution;
    if (isWeapon)
    {
        const auto weapon = GetWeaponData(user, setting.TargeItemtIdx);
        itemName = GetWeaponName(weapon, master, false, false);
        _weaponIcon->Initialize(FieldOf(weapon, &WeaponData::WeaponId));
    }
    else if (isSpirit)
    {
        const auto spirit = GetSpiritData(user, setting.TargeItemtIdx);
        itemName = GetSpiritName(spirit, master);
        _spiritIcon->Initialize(spirit);
        // With style 0 now and style 12 next, a spirit goes from party to member and takes the
        // first branch; two members of parties 1 and 2 reach the last.
        if (current.IsParty() && !next.IsParty())
            message = MstMessageTypeEnum::MsgSpiritPartyToCharaCaution;
        else if (!current.IsParty() && next.IsParty())
            message = MstMessageTypeEnum::MsgSpiritCharaToPartyCaution;
        else if (isOtherParty)
            message = MstMessageTypeEnum::MsgProtectionDuplicateCaution;
    }
    else
    {
        const auto accessory = GetAccessoryData(user, setting.TargeItemtIdx);
        itemName = GetAccessoryName(accessory);
        _accessoryIcon->Initialize(FieldOf(accessory, &AccessoryData::AccessoryId));
    }
    // The present holder's name goes in twice, which makes the next holder's the fourth argument.
    _message->Text = Message::Get(message, {itemName, currentName, currentName, nextName});
}

} // namespace App
