/*
 * Runs the screen on which one party member's weapon, spirit and accessory are changed. A tap in
 * the list becomes a pick, kept per tab in _picks, and the panels compare it with what is worn.
 * SetGear is where a change reaches the shared EditedPartys, whether it comes from OK, from taking
 * gear off or from the automatic choice; it also sets _isChange, which Leave reports on closing.
 * ShowList and ShowPanels draw from that state, so code that changes the type, a pick or the gear
 * has to refresh them afterwards.
 */
#include "party/CharacterEditSequence.hpp"

#include "core/Message.hpp"
#include "crew/MemberName.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/OpenWindow.hpp"
#include "dialogs/Question.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "engine/ComponentClass.hpp"
#include "gear/information/WeaponInfoAbilityListDialogContent.hpp"
#include "hub/party/ClientParties.hpp"
#include "kit/lists/ItemListKind.hpp"
#include "party/AutoEquip.hpp"
#include "party/EquipCheckDialogContent.hpp"
#include "party/SaveAndGoOn.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CharacterEditSequence)

namespace
{

// Ties a tab to its list, its kind of cell and the field of PartyUnitData that it edits, so that
// most methods need no switch over the type.
struct Kind
{
    ItemListBox::Type List;
    ItemListItem::ItemType Item;
    int64_t PartyUnitData::* Slot;
};
// KindOf uses InitType as an index, so the entries must stand in the order of that enum.
constexpr std::array Kinds{
    Kind{ItemListBox::Type::EquipWeapon, ItemListItem::ItemType::Weapon, &PartyUnitData::WeaponUniqueIdx},
    Kind{ItemListBox::Type::EquipSpirit, ItemListItem::ItemType::Spirit, &PartyUnitData::SpiritUniqueIdx},
    Kind{ItemListBox::Type::EquipAccessory, ItemListItem::ItemType::Accessory, &PartyUnitData::AccessoryUniqueIdx},
};
const Kind& KindOf(CharacterEditSequence::InitType type) { return Kinds[size_t(type)]; }

const UserData* Player() { return &Hub()->User(); }

template <class T>
List<int64_t> GetUniqueIds(const List<Ref<T>>& gear)
{
    List<int64_t> ids;
    for (const auto& item : gear)
        ids.push_back(item->UniqueIdx);
    return ids;
}

} // namespace

// Connects buttons, tabs, icons and panels once. The handlers read _setting when they run, which
// is why turning to another member doesn't need them to be connected again.
void CharacterEditSequence::WhenCreated()
{
    OnTap(_buttonOk, {this, &CharacterEditSequence::OnTapOk});
    UIUtil::AddListener(_buttonBack, {this, [this] { OnTapBack(); }});
    UIUtil::AddListener(_buttonAutoEquip, {this, &CharacterEditSequence::OnTapAutoEquip});
    UIUtil::AddListener(_buttonArrowR, {this, [this] { Step(1); }});
    UIUtil::AddListener(_buttonArrowL, {this, [this] { Step(-1); }});
    UIUtil::AddListener(_buttonOpenCharaList, {this, [this] { ShowCharaList(true); }});
    UIUtil::AddListener(_buttonCloseCharaList, {this, [this] { ShowCharaList(false); }});
    for (size_t i = 0; i < Tabs; ++i)
        UIUtil::AddListener(_tabs[i],
            {this, [this, i](bool isOn)
                {
                    // A tab that goes off is ignored, and so is one whose type is already current.
                    // Initialize sets the type before it switches the tab on, so that doesn't open
                    // the tab a second time.
                    if (isOn && InitType(i) != _setting.Type)
                        OpenTab(InitType(i));
                }});
    for (size_t i = 0; i < Members; ++i)
        if (_characterIcons[i])
            _characterIcons[i]->OnTapCallback = {this, [this, i](CharacterIcon*) { TurnTo(Position(i)); }};

    // Details opened from a panel pass false, so the window gets no list of other pieces to change
    // to; those opened from the item list pass true.
    const auto showWeapon = [this](const Ref<WeaponData>& weapon)
    { Do({this, [this, weapon] { return ShowWeaponInfo(weapon, false); }}); };
    const auto showAbilities = [this](const List<Ref<const MstAbilityElementRecord>>& elements)
    { Do({this, [this, elements] { return ShowAbilityList(elements); }}); };
    for (const auto& panel : {_currentWeaponInfo, _newWeaponInfo})
    {
        panel->OnTapOpen = {this, &CharacterEditSequence::ChangeFolding};
        panel->OnPressItem = {this, showWeapon};
        panel->OnTapAbility = {this, showAbilities};
    }
    for (const auto& panel : {_currentSpiritInfo, _newSpiritInfo})
    {
        panel->OnTapOpen = {this, &CharacterEditSequence::ChangeFolding};
        // The spirit is taken from the cell at the tap, so the routine doesn't depend on what the
        // cell shows later.
        panel->OnTapSpiritItem = {this, [this](SpiritListItem* item)
            { Do({this, [this, spirit = item->GetSpiritData()] { return ShowSpiritInfo(spirit, false); }}); }};
        panel->OnTapSkill = {this, [this](const Ref<const MstSkillRecord>& skill, MstPlayerSkillSlotEnum slot)
            { _details->ShowSkill(skill, slot); }};
        panel->OnTapAbility = {this,
            [this](const Ref<const MstAbilityRecord>& ability, CharaInfoAbilityWindow::AbilityType type)
            { _details->ShowAbility(ability, type); }};
    }
    for (const auto& panel : {_currentAccessoryInfo, _newAccessoryInfo})
    {
        panel->OnShowInfo = {this, [this](const Ref<AccessoryData>& accessory)
            { Do({this, [this, accessory] { return ShowAccessoryInfo(accessory, false); }}); }};
        panel->OnTapAbility = {this, showAbilities};
    }
}

// Also serves to turn to another member. Picks are dropped because they belonged to the member
// before, while _isChange is left alone, so that a change made to one member is still reported
// after turning to the next.
void CharacterEditSequence::Initialize(Setting setting)
{
    _setting = std::move(setting);
    _picks = {};
    _canvas->Order = _setting.CanvasOrder;
    _attributeCorrelationDiagram->Initialize(_setting.QuestInfo);
    // _setting has to be in place by now, since the tab's handler compares against its type.
    _tabs[size_t(_setting.Type)]->SetIsOn(true);
    ShowMember();
    ShowList();
    ShowPanels();
}

// ---- who

void CharacterEditSequence::ShowMember()
{
    const auto unit = Unit();
    const auto style = GetStyleData(Player(), unit->StyleId);
    UIUtil::SetText(_characterText,
        GetMemberName(unit->CharaId, Hub()->GetUserId()) + " (Lv." + std::to_string(GetCharaLevel(style)) + ")");
    SpriteManager::SetStyleKneeUp(_portrait, unit->StyleId, SpriteManager::CharaKneeUpPart::All, _portraitLoad);
    ShowMemberIcons();
}

void CharacterEditSequence::ShowMemberIcons()
{
    for (size_t i = 0; i < Members; ++i)
    {
        // An empty place hides its icon and level text. The mark for the current member is updated
        // for places that are filled.
        const auto unit = _setting.Partys->GetUnit(_setting.PartyNo, Position(i));
        const bool isShown = unit && unit->StyleId > 0;
        UIUtil::SetDisplay(_characterIcons[i], isShown);
        UIUtil::SetDisplay(_characterLevelText[i], isShown);
        if (!isShown || !_characterIcons[i])
            continue;
        _characterIcons[i]->InitializeByStyleId(GetSceneObject(), unit->StyleId);
        _characterIcons[i]->SetButton(true);
        UIUtil::SetDisplay(_characterMarks[i], Position(i) == _setting.Position);
        UIUtil::SetText(_characterLevelText[i], GetCharaLevelText(GetStyleData(Player(), unit->StyleId)));
    }
}

void CharacterEditSequence::ShowCharaList(bool isShown)
{
    if (!IsIdle())
        return;
    UIUtil::SetDisplay(_nullCharaList, isShown);
    UIUtil::SetDisplay(_buttonOpenCharaList, !isShown);
}

void CharacterEditSequence::Step(int way)
{
    for (size_t i = 1; i <= Members; ++i)
    {
        // Goes around the party and skips empty places. Going left adds Members - i instead of
        // subtracting i, because the type is unsigned: in a party of 3, from place 0, the first
        // step gives (0 + 3 - 1) % 3 = 2. The last step is the current place again, where TurnTo
        // does nothing, so a member who is alone stays.
        const size_t place = (size_t(_setting.Position) + (way > 0 ? i : Members - i)) % Members;
        const auto unit = _setting.Partys->GetUnit(_setting.PartyNo, Position(place));
        if (unit && unit->StyleId > 0)
            return TurnTo(Position(place));
    }
}

void CharacterEditSequence::TurnTo(Position position)
{
    if (!IsIdle() || position == _setting.Position)
        return;
    // Works on a copy, as Initialize moves its argument into _setting. The copy still refers to
    // the same edited parties, so gear that was already put on is kept; a pick that wasn't
    // confirmed is lost.
    Setting setting = _setting;
    setting.Position = position;
    Initialize(std::move(setting));
}

// ---- what

int64_t CharacterEditSequence::GetEquipped() const { return Unit().get()->*KindOf(_setting.Type).Slot; }

void CharacterEditSequence::OpenTab(InitType type)
{
    // The picks of the other tabs are left as they are, so a pick is still there when the player
    // comes back to its tab.
    _setting.Type = type;
    ShowList();
    ShowPanels();
}

// Builds the list for the current tab anew from _setting, including the parties as edited so far.
void CharacterEditSequence::ShowList()
{
    const auto unit = Unit();
    ItemListBox::Setting list;
    list.Type = KindOf(_setting.Type).List;
    list.SortParam = MakeRef<SortParam>(SortParam::Load(GetKind(list.Type).SortKey,
        _setting.Type == InitType::Weapon ? SortParam::Type::UpgradeCount : SortParam::Type::Rarity));
    list.Style = GetStyleData(Player(), unit->StyleId);
    list.Party = _setting.Partys->Get(_setting.PartyNo);
    list.LocalPartys = _setting.Partys->GetAll();
    list.QuestInfo = _setting.QuestInfo;
    // A pick that is still open is checked again and brought into focus, so it survives a change
    // of tabs or a refresh.
    if (GetPick() != 0)
    {
        list.CheckIds = {GetPick()};
        list.GridFocusIdx = GetPick();
    }
    list.OnTapItem = {this, &CharacterEditSequence::OnTapItem};
    list.OnPressItem = {this, &CharacterEditSequence::OnPressItem};
    // Lets the list ask whether this screen is busy.
    list.OnParentIdle = {this, [this] { return IsIdle(); }};
    _itemListBox->Initialize(GetSceneObject(), std::move(list));
}

void CharacterEditSequence::OnTapItem(ItemListItem* cell)
{
    if (!IsIdle())
        return;
    // Weapons don't come this way; their cells report to OnTapWeaponItem. The cell for removing
    // has neither a spirit nor an accessory, so it is recognised by its item type.
    if (const auto spirit = cell->GetSpiritItem())
        OnPick(FieldOf(spirit->GetSpiritData(), &SpiritData::UniqueIdx));
    else if (const auto accessory = cell->GetAccessoryItem())
        OnPick(FieldOf(accessory->GetAccessoryData(), &AccessoryData::UniqueIdx));
    else if (cell->GetItemType() == ItemListItem::ItemType::Remove)
        TakeOff();
}

void CharacterEditSequence::OnTapWeaponItem(WeaponListItem* item)
{
    if (IsIdle())
        OnPick(FieldOf(item->GetWeaponData(), &WeaponData::UniqueIdx));
}

void CharacterEditSequence::OnPick(int64_t uniqueIdx)
{
    if (uniqueIdx == 0)
        return;
    // Tapping the worn piece means going back to it. With 7 worn and 9 picked, a tap on 7 drops
    // the pick and 7 stays on; a second tap on 7 finds no pick and changes nothing, so gear isn't
    // taken off by accident.
    if (uniqueIdx == GetEquipped())
    {
        if (GetPick() != 0)
            TakeOff();
        return;
    }
    // Replaces an earlier pick of this tab. Nothing is put on yet; that waits for OK. The list
    // gets a new selection instead of being rebuilt.
    Pick() = uniqueIdx;
    _itemListBox->SetSelectTarget(KindOf(_setting.Type).Item, uniqueIdx, true, true);
    ShowPanels();
}

// First what was only chosen, then what is worn.
void CharacterEditSequence::TakeOff()
{
    // The exchange clears the pick while testing it, so one tap undoes one step: the first drops
    // the pick, the next takes off the worn piece.
    if (std::exchange(Pick(), 0) != 0)
    {
        _itemListBox->SetSelectedAll(false);
        ShowPanels();
    }
    else if (GetEquipped() != 0)
        SetGear(_setting.Type, 0);
}

// Writes one slot of the current member; 0 empties it. The type is a parameter and needn't be the
// open tab, as SetAutoEdit fills several slots in a row.
void CharacterEditSequence::SetGear(InitType type, int64_t uniqueIdx)
{
    EditedPartys& partys = *_setting.Partys;
    switch (type)
    {
    case InitType::Weapon: partys.SetWeapon(_setting.PartyNo, _setting.Position, uniqueIdx); break;
    case InitType::Spirit: partys.SetSpirit(_setting.PartyNo, _setting.Position, uniqueIdx); break;
    case InitType::Accessory: partys.SetAccessory(_setting.PartyNo, _setting.Position, uniqueIdx); break;
    }
    // Just this slot's pick is settled; what is picked in other tabs remains open.
    _picks[size_t(type)] = 0;
    _isChange = true;
    // Has to come before ShowList, which rebuilds the list that should keep its position.
    _itemListBox->SetHoldPosition(true);
    ShowList();
    ShowPanels();
}

Routine CharacterEditSequence::OnTapOk()
{
    // Keeps the pick in a local, so that the piece asked about is the one put on after the wait.
    const int64_t pick = GetPick();
    if (pick == 0)
        co_return;
    // If the answer is no, neither the party nor the pick changes, and the player can go on
    // choosing.
    if (co_await EquipCheckDialogContent::Ask(_setting.Partys, {pick, KindOf(_setting.Type).Slot},
            {.PartyNo = _setting.PartyNo, .StyleId = Unit()->StyleId}))
        SetGear(_setting.Type, pick);
}

Routine CharacterEditSequence::Leave()
{
    // A pick that wasn't confirmed would be lost, so the player is asked first; any answer but Yes
    // keeps the screen open.
    if (GetPick() != 0)
    {
        if (co_await DialogManager::Ask(
                MakeQuestion(MstMessageTypeEnum::TitleCaution, Message::Get(MstMessageTypeEnum::MsgNoChangeCaution)))
            != Dialog::ButtonType::Yes)
            co_return;
    }
    OnClose(_isChange);
}

// ---- what they have, and what they would have

bool CharacterEditSequence::IsUnfolded() const
{
    // There is something to unfold for weapons even with an empty slot, because ShowWeapons then
    // falls back to the style's default weapon. Spirits need one that is worn or picked, and
    // accessories don't unfold at all.
    const bool isAnything = _setting.Type == InitType::Weapon || GetPick() != 0 || GetEquipped() != 0;
    return !_isDispSimple && isAnything && _setting.Type != InitType::Accessory;
}

void CharacterEditSequence::ShowPanels()
{
    for (size_t i = 0; i < Tabs; ++i)
        UIUtil::SetDisplay(_panels[i], i == size_t(_setting.Type));
    // For weapons and spirits there are four cases. Folded without a pick shows the portrait and
    // the worn piece; folded with a pick shows old and new with the arrow between them; unfolded
    // without a pick shows the worn piece in full; unfolded with a pick shows the new one by
    // itself.
    const bool isPicked = GetPick() != 0, isOpen = IsUnfolded();
    const bool isAlone = isPicked && isOpen; // it needs all the room
    UIUtil::SetDisplay(_portraitRoot, !isPicked && !isOpen);
    UIUtil::SetDisplay(_currentWeaponInfo, !isAlone);
    UIUtil::SetDisplay(_currentSpiritInfo, !isAlone);
    UIUtil::SetDisplay(_arrow, isPicked && !isAlone);
    switch (_setting.Type)
    {
    case InitType::Weapon: ShowWeapons(); break;
    case InitType::Spirit: ShowSpirits(); break;
    case InitType::Accessory: ShowAccessories(); break;
    }
    // Comes with every refresh of the panels, so that the button follows the pick without its
    // callers having to think of it.
    ShowOk();
}

void CharacterEditSequence::ShowWeapons()
{
    const auto style = GetStyleData(Player(), Unit()->StyleId);
    Ref<WeaponData> current = GetWeaponData(Player(), GetEquipped());
    if (!current) // then they fight with what their coat came with
        current = CreateDummyWeaponData(GetDefaultWeaponId(GetStyleRecord(style), Master()), false, 0, 0);
    SimpleWeaponInfo::Setting setting{.Mode = SimpleWeaponInfo::Mode::CharacterEdit,
        .Weapon = current,
        .StyleData = style,
        .IsFull = !_isDispSimple,
        .PartyData = _setting.Partys->Get(_setting.PartyNo),
        .LocalPartys = _setting.Partys->GetAll(),
        .QuestInfo = _setting.QuestInfo,
        .OnParentReady = {this, [this] { return IsIdle(); }}};
    _currentWeaponInfo->Initialize(setting);

    const auto pick = GetWeaponData(Player(), GetPick());
    UIUtil::SetDisplay(_newWeaponInfo, bool(pick));
    if (!pick)
        return;
    const int64_t before = GetAttack(current, Master()), after = GetAttack(pick, Master());
    using TextType = SimpleWeaponInfo::TextType;
    // The setting for the worn weapon is reused, and just what differs for the new one is
    // replaced.
    setting.SubMode = SimpleWeaponInfo::SubMode::EquipWeapon;
    setting.Weapon = pick;
    // Compares attack alone: from 120 to 150 is Up, from 120 to 90 is Down, and equal values are
    // Normal.
    setting.TextType = after > before ? TextType::Up : after < before ? TextType::Down : TextType::Normal;
    _newWeaponInfo->Initialize(setting);
}

void CharacterEditSequence::ShowSpirits()
{
    const auto show = [this](SpiritCustomInfo* panel, int64_t uniqueIdx)
    {
        // Unfolding is worked out by IsUnfolded and not by _isDispSimple alone, so an empty slot
        // stays folded here.
        panel->Initialize(
            SpiritCustomInfo::CreateSetting(GetSpiritData(Player(), uniqueIdx), SpiritCustomInfo::Mode::CharaEdit,
                IsUnfolded(), _setting.Partys->Get(_setting.PartyNo), _setting.Partys->GetAll(), _setting.QuestInfo));
    };
    show(_currentSpiritInfo, GetEquipped());
    UIUtil::SetDisplay(_newSpiritInfo, GetPick() != 0);
    if (GetPick() != 0)
        show(_newSpiritInfo, GetPick());
}

void CharacterEditSequence::ShowAccessories()
{
    const auto show = [this](CharaEditAccessoryInfo* panel, int64_t uniqueIdx, CharaEditAccessoryInfo::Mode mode)
    {
        panel->Initialize(CharaEditAccessoryInfo::CreateSetting(GetAccessoryData(Player(), uniqueIdx), mode,
            _setting.Partys->Get(_setting.PartyNo), _setting.Partys->GetAll(), _setting.QuestInfo,
            {this, [this] { return IsIdle(); }}));
    };
    // The worn accessory is shown in any case, next to the new one if there is a pick, since
    // accessories don't unfold and need no room for it.
    show(_currentAccessoryInfo, GetEquipped(), CharaEditAccessoryInfo::Mode::EquipBase);
    UIUtil::SetDisplay(_newAccessoryInfo, GetPick() != 0);
    if (GetPick() != 0)
        show(_newAccessoryInfo, GetPick(), CharaEditAccessoryInfo::Mode::EquipNext);
}

void CharacterEditSequence::ShowOk()
{
    const int64_t pick = GetPick(), styleId = Unit()->StyleId;
    // Without a pick the button is off and the lookups below are skipped. A weapon must be one
    // that the style can equip and a spirit one that suits it; an accessory has no such condition.
    bool isFit = pick != 0;
    if (isFit && _setting.Type == InitType::Weapon)
        isFit = IsCanEquip(GetWeaponData(Player(), pick), styleId);
    else if (isFit && _setting.Type == InitType::Spirit)
        isFit = IsTarget(GetSpiritData(Player(), pick), GetStyleData(Player(), styleId), Master());
    UIUtil::SetButtonInteractable(_buttonOk, isFit);
}

void CharacterEditSequence::ChangeFolding()
{
    // A panel still playing its animation blocks another fold, so a fast second tap can't start
    // the opposite movement halfway. Panels that aren't active don't count.
    const auto isMoving = [](const auto&... panels)
    { return (... || (panels->IsActiveAndEnabled() && !panels->IsIdle())); };
    if (!IsIdle() || _setting.Type == InitType::Accessory
        || isMoving(_currentWeaponInfo, _newWeaponInfo, _currentSpiritInfo, _newSpiritInfo))
        return;
    // The flag changes first, because ShowPanels reads it through IsUnfolded. The list of members
    // opens when the panels unfold and closes when they fold.
    _isDispSimple = !_isDispSimple;
    ShowCharaList(!_isDispSimple);
    ShowPanels();
    // The animation starts after ShowPanels, once the panels have their new content and it is
    // settled which of them are displayed.
    const std::string way = _isDispSimple ? "OpenToClose" : "CloseToOpen";
    if (_setting.Type == InitType::Weapon)
        for (const auto& panel : {_currentWeaponInfo, _newWeaponInfo})
            panel->PlayAnimation(way);
    else
        for (const auto& panel : {_currentSpiritInfo, _newSpiritInfo})
            panel->PlayAnimation(way);
}

// ---- by itself

int64_t CharacterEditSequence::GetMight() const
{
    // The optional is kept in a local because GetMight takes a pointer into it; without a quest
    // that pointer is null.
    const auto might = _setting.QuestInfo ? _setting.QuestInfo->CreateMightSetting() : std::nullopt;
    // The party's main spirit is passed along with the member, so the result depends on more than
    // the member's own gear.
    const auto member = Hub<ClientParties>()->GetClientPartyUnitData(
        Unit(), GetSpiritData(Player(), _setting.Partys->Get(_setting.PartyNo)->MainSpiritUniqueIdx));
    return member ? member->GetMight(might ? &*might : nullptr) : 0;
}

void CharacterEditSequence::OnTapAutoEquip()
{
    if (!IsIdle())
        return;
    // The window is created on first use and afterwards hidden instead of destroyed. What the
    // player marked is therefore still there the next time, even for another member.
    if (!_autoEditWindow)
    {
        // The wall defence has an InitType of its own, with a row that can leave out what its
        // other parties use.
        const bool isWall = _setting.QuestInfo && _setting.QuestInfo->WallDefenseRecord;
        _autoEditWindow = Instantiate<AutoEditWindow>(_autoEditWindowSource, GetSceneObject());
        _autoEditWindow->Initialize(GetSceneObject(),
            isWall ? AutoEditWindow::InitType::WallDefenseCharacterEdit : AutoEditWindow::InitType::CharacterEdit,
            _setting.QuestInfo, _setting.PartyNo);
    }
    _autoEditWindow->BringIn();
}

void CharacterEditSequence::SetAutoEdit(const AutoEditParam& param)
{
    // Hides the window and keeps it for the next time. This also makes it ignore further taps.
    _autoEditWindow->Dismiss(false);
    const auto might = _setting.QuestInfo ? _setting.QuestInfo->CreateMightSetting() : std::nullopt;
    // Has to be measured before the first SetGear, which changes the unit that GetMight looks at.
    const int64_t before = GetMight();
    const auto found = AutoEquip(GetStyleData(Player(), Unit()->StyleId), param, _setting.Partys->Get(_setting.PartyNo),
        _setting.Partys->GetAll(), might ? &*might : nullptr, _setting.QuestInfo);
    // Slots for which nothing was found keep what is worn; an empty result isn't a wish to take
    // gear off.
    if (found.Weapon)
        SetGear(InitType::Weapon, found.Weapon->UniqueIdx);
    if (found.Spirit)
        SetGear(InitType::Spirit, found.Spirit->UniqueIdx);
    if (found.Accessory)
        SetGear(InitType::Accessory, found.Accessory->UniqueIdx);
    const int64_t change = GetMight() - before;
    // A gain needs its plus sign added, while a loss brings its own minus: from 12000 to 12500
    // reads +500, from 12000 to 11800 reads -200. Without a change nothing is said.
    if (change != 0)
        SimpleInformation::Tell(
            Message::Get(MstMessageTypeEnum::Might) + " " + (change > 0 ? "+" : "") + std::to_string(change));
}

// ---- all about one piece

void CharacterEditSequence::OnPressItem(ItemListItem* cell)
{
    // Copies the data out of the cell before the routine starts. Weapon cells are handled by
    // OnPressWeaponItem.
    if (const auto spirit = cell->GetSpiritItem())
        Do({this, [this, data = spirit->GetSpiritData()] { return ShowSpiritInfo(data, true); }});
    else if (const auto accessory = cell->GetAccessoryItem())
        Do({this, [this, data = accessory->GetAccessoryData()] { return ShowAccessoryInfo(data, true); }});
}

void CharacterEditSequence::OnPressWeaponItem(WeaponListItem* item)
{
    Do({this, [this, weapon = item->GetWeaponData()] { return ShowWeaponInfo(weapon, true); }});
}

// Takes the weapon by value because the routine is suspended while the window is open, and a
// reference could be gone by then.
Routine CharacterEditSequence::ShowWeaponInfo(Ref<WeaponData> weapon, bool isInList)
{
    if (!weapon)
        co_return;
    const auto window = Instantiate<WeaponInformation>(_weaponInformation);
    // Puts the window above this screen: with a canvas order of 10 it gets 12.
    window->SetSortOrder(_canvas->Order + 2);
    window->Initialize({.Weapon = weapon,
        .ChangeList = isInList ? GetUniqueIds(_itemListBox->GetCurrentWeaponList()) : List<int64_t>(),
        .OnTransScene = _setting.OnTransScene});
    // Going on to the customisation is run through SaveAndGoOn, which is given _setting.Save along
    // with the step to take.
    window->OnShowWeaponCustom = {this, [this, window](const Ref<WeaponData>&, WeaponInformation::CustomMode)
        { Run(SaveAndGoOn(window, &WeaponInformation::ShowWeaponCustom, _setting.Save)); }};
    co_yield WaitForWindow(_canvas, window);
    // Runs after the window has closed, since the player's gear may have changed in the meantime.
    CatchUp();
}

Routine CharacterEditSequence::ShowSpiritInfo(Ref<SpiritData> spirit, bool isInList)
{
    if (!spirit)
        co_return;
    const auto window = Instantiate<SpiritInformation>(_spiritInformation);
    window->SetSortOrder(_canvas->Order + 2);
    // As with weapons, the ids come from the list as it currently stands, so the window can move
    // through the same pieces.
    window->Initialize({.Spirit = spirit,
        .ChangeList = isInList ? GetUniqueIds(_itemListBox->GetCurrentSpiritList()) : List<int64_t>()});
    window->OnShowSpiritCustom = {this, [this, window](const Ref<SpiritData>&, SpiritInformation::CustomMode)
        { Run(SaveAndGoOn(window, &SpiritInformation::ShowSpiritCustom, _setting.Save)); }};
    co_yield WaitForWindow(_canvas, window);
    CatchUp();
}

Routine CharacterEditSequence::ShowAccessoryInfo(Ref<AccessoryData> accessory, bool isInList)
{
    if (!accessory)
        co_return;
    const auto window = Instantiate<AccessoryInformation>(_accessoryInformation);
    window->SetSortOrder(_canvas->Order + 2);
    // Accessories have no step to a customisation here, so no saving is connected.
    window->Initialize({.Accessory = accessory,
        .ChangeAccessoryIndexs = isInList ? GetUniqueIds(_itemListBox->GetCurrentAccessoryList()) : List<int64_t>()});
    co_yield WaitForWindow(_canvas, window);
    CatchUp();
}

void CharacterEditSequence::CatchUp()
{
    // Goes first, so that what is drawn below doesn't start from slots whose piece no longer
    // exists.
    _setting.Partys->DropMissing();
    const auto isGone = [](InitType type, int64_t uniqueIdx)
    {
        return type == InitType::Weapon ? !GetWeaponData(Player(), uniqueIdx)
            : type == InitType::Spirit  ? !GetSpiritData(Player(), uniqueIdx)
                                        : !GetAccessoryData(Player(), uniqueIdx);
    };
    // Goes through the picks of every tab, not just the open one. If spirit 9 was picked and no
    // longer exists while the weapon tab is open, its pick would otherwise still count when that
    // tab is opened. A value of 0 means no pick and is skipped.
    for (size_t i = 0; i < Tabs; ++i)
        if (_picks[i] != 0 && isGone(InitType(i), _picks[i]))
            _picks[i] = 0;
    _itemListBox->SetHoldPosition(true);
    ShowList();
    ShowPanels();
}

Routine CharacterEditSequence::ShowAbilityList(List<Ref<const MstAbilityElementRecord>> elements)
{
    // Passes on the dialog's own routine instead of being a coroutine itself; the setting is made
    // from the elements right at the call.
    return DialogManager::OpenModal(WeaponInfoAbilityListDialogContent::MakeSetting(elements));
}

void CharacterEditSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_canvas, _characterText, _portraitRoot, _portrait, _characterIcons, _characterLevelText,
        _characterMarks, _nullCharaList, _buttonOpenCharaList, _buttonCloseCharaList, _itemListBox, _tabs, _panels,
        _currentWeaponInfo, _newWeaponInfo, _currentSpiritInfo, _newSpiritInfo));
    fields.Bind(NAMED(_currentAccessoryInfo, _newAccessoryInfo, _arrow, _attributeCorrelationDiagram, _details,
        _buttonOk, _buttonBack, _buttonAutoEquip, _buttonArrowR, _buttonArrowL));
    fields.Bind(NAMED(_weaponInformation, _spiritInformation, _accessoryInformation, _autoEditWindowSource));
}

} // namespace App
