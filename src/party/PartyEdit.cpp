/*
 * Runs the screen on which the player puts parties together: who stands where, with which gear,
 * main spirit and name. Edits go into working copies held in _partys, and Show paints the screen
 * anew from them. A tap that leads to an edit starts a routine through Do, which may ask the
 * player first, then closes the select list, changes the copies and calls Show. Copies that have
 * changed are saved before another party is turned to. During a run the same screen holds a single
 * party, laid over with the run's own members, and paging, automatic editing and the menu are put
 * away.
 */
#include "party/PartyEdit.hpp"

#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/user/PartyEquipExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/event/MstWalldefenseRecordExtensions.hpp"
#include "data/rules/party/MstPartyUnitPositionEnumExtensions.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/OpenWindow.hpp"
#include "dialogs/Question.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/event/SeasonChallenges.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/party/PartyStore.hpp"
#include "hub/session/TemporaryData.hpp"
#include "party/AutoEquip.hpp"
#include "party/EquipCheckDialogContent.hpp"
#include "party/PartyAutoEdit.hpp"
#include "party/PartyHooks.hpp"
#include "party/PartyQuestName.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/season_challenge.hpp"
#include "sns/SnsManager.hpp"
#include "ui/text/FontSetting.hpp"
#include "ui/text/InputFieldValidate.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(PartyEdit)

namespace
{

// What a run has made of the party, by its members as they are there.
void TakeOver(PartyData& party, const ClientPartyData& run)
{
    // Missing gear and negative indexes both become 0, the value for an empty slot: null gives 0,
    // -1 (the style's own weapon) gives 0, 57 stays 57.
    const auto indexOf = [](const auto& gear) { return gear ? std::max<int64_t>(gear->UniqueIdx, 0) : 0; };
    for (const auto& unit : party.Units)
    {
        // The unit is wiped down to its position before the member is checked, so a place that is
        // empty in the run doesn't keep whoever the stored party had there.
        const auto member = run.GetUnit(unit->PositionIdx);
        *unit = {.PositionIdx = unit->PositionIdx};
        if (!member)
            continue;
        unit->CharaId = member->Chara->CharaId;
        unit->StyleId = member->Style->StyleId;
        unit->WeaponUniqueIdx = indexOf(member->Weapon);
        unit->SpiritUniqueIdx = indexOf(member->BlessingSpirit);
        unit->AccessoryUniqueIdx = indexOf(member->Accessory);
        unit->DisableSpiritSkill = member->DisableSpiritSkill;
    }
    party.MainSpiritUniqueIdx = indexOf(run.MainSpirit);
}

} // namespace

// Handlers are hooked up once, and on every row, because SlideIn swaps the rows and either may be
// the one on screen. The lambdas read _partyNo and Party() when they are called, so they follow
// the party shown at that moment.
void PartyEdit::WhenCreated()
{
    OnTap(_okButton, {this, &PartyEdit::OnTapOk});
    UIUtil::AddListener(_autoEditButton, {this, &PartyEdit::OnTapAutoEdit});
    UIUtil::AddListener(_nextButton, {this, [this] { OnTapPage(1); }});
    UIUtil::AddListener(_lastButton, {this, [this] { OnTapPage(-1); }});
    UIUtil::AddListener(_dispChangeButton,
        {this, [this]
            {
                if (!IsIdle())
                    return;
                // Max serves as the count of display kinds, so the step after the last kind leads
                // back to the one with value 0.
                _dispStatusType = DispStatusType((int(_dispStatusType) + 1) % int(DispStatusType::Max));
                Row()->SetDispStatusType(_dispStatusType);
            }});
    OnTap(_whaleButton,
        {this, [this] { return PartyHooks::ShowWhale(GetQuestInfo(_partyNo)->SeasonChallengeBattleSetting); }});
    _swipe->OnSwipe.Add({this, &PartyEdit::OnSwipe});
    SnsManager::ShareFrom(_captureButton, this, {this, &PartyEdit::Tell}, {this, &PartyEdit::IsIdle});
    UIUtil::InitInputFieldValidate(_partyName, int(CalcPartyEdit::PartyNameMaxLength), true)->OnEndEdit = {
        this, &PartyEdit::OnEndPartyName};
    for (const auto& row : _rows)
    {
        row->OnSelectSpiritItem = {this, [this](SpiritMemberItem*) { OnTapMainSpirit(); }};
        row->OnPressSpiritItem = {this,
            [this](SpiritMemberItem*) { Do({this, [this] { return ShowSpirit(Party()->MainSpiritUniqueIdx, {}); }}); }};
        row->OnPressExtraItem = {this, [this](ExtraMemberListItem*)
            {
                Do({this, [this]
                    {
                        return ShowCharacter(_setting.ExtraUnit, CharacterInformation::Mode::ExtraUnit, GetMembers());
                    }});
            }};
    }
    // The style's id is copied out at the tap. Place takes the position by value, which matters
    // because it closes the list and thereby clears _selected before it uses the position.
    _selectList->OnTapStyle = {this, [this](const Ref<PlayerStyleData>& style)
        { Do({this, [this, id = style->StyleId] { return Place(*_selected, id); }}); }};
    _selectList->OnTapSpirit = {
        this, [this](const Ref<SpiritData>& spirit) { Do({this, [this, spirit] { return SetMainSpirit(spirit); }}); }};
    _selectList->OnPressStyle = {this, &PartyEdit::ShowPickedCharacter};
    _selectList->OnPressSpirit = {this, [this](const Ref<SpiritData>& spirit)
        { Do({this, [this, spirit] { return ShowSpirit(spirit->UniqueIdx, _selectList->GetSpiritIds(*spirit)); }}); }};
    _selectList->OnTapRemove = {this, &PartyEdit::OnTapRemove};
    _selectList->OnClose = {this, &PartyEdit::CloseSelectList};
    _selectList->Close();
}

// Opens the window and holds the calling routine until it closes. The flag is shared between the
// OnClose handler and the wait, and the handler is set before Initialize so that no close goes
// unnoticed. The scene below is hidden once the window is filled and comes back after the wait.
Routine PartyEdit::Show(Setting setting, Handle<SceneObject> below, std::string source)
{
    const Handle<PartyEdit> window = Instantiate<PartyEdit>(Template::Find(source));
    const Answer<bool> isClosed;
    window->OnClose = {Always, [isClosed](const Ref<PartyData>&, const Ref<ClientPartyData>&) { *isClosed = true; }};
    window->Initialize(std::move(setting));
    UIUtil::SetDisplay(below, false);
    co_yield WaitUntilClosed(window, isClosed);
    UIUtil::SetDisplay(below, true);
}

void PartyEdit::Initialize(Setting setting)
{
    _setting = std::move(setting);
    if (_setting.ClientParty)
        _setting.ClientParty = _setting.ClientParty->Clone(); // the cards change it
    // The order counts here: the party number is found from the setting stored above, and
    // TakePartys in turn needs the number to pick out the one party of a run.
    _partyNo = GetCurrentPartyNo();
    _partys = std::make_shared<EditedPartys>(TakePartys());
    // Place and SetMainSpirit set it again; it starts false since nothing has been moved yet.
    _isRunChanged = false;
    ClearWeaponMightDec();

    UIUtil::SetText(_title, Message::Get(MstMessageTypeEnum::Party) + Message::Get(MstMessageTypeEnum::PartyEdit));
    for (AppButton* button : std::initializer_list<AppButton*>{_okButton, _autoEditButton, _nextButton, _lastButton})
        UIUtil::SetDisplay(button, !IsRun());
    // Set before Show is called, because ShowNames reads Interactable to decide whether an empty
    // name field stays visible.
    _partyName->Interactable = _setting.Mode == Mode::Edit;
    UIUtil::SetDisplay(_nullPartyNameButton, _partyName->Interactable);
    _dispStatusType = IsRun() ? DispStatusType::Hp : DispStatusType::Level;
    // Ignores a tap on the party already shown, and any tap while the select list is open. The way
    // of 0 tells TurnTo to jump there without a slide.
    _partyNumberButtons->OnTapPartyButton = {this, [this](const Ref<PartyData>& party)
        {
            if (party->PartyNo != _partyNo && !_selectList->IsOpen())
                Do({this, [this, no = party->PartyNo] { return TurnTo(no, 0); }});
        }};
    // Choosing a destination in the menu merely keeps it in _chosenWay; the handler itself doesn't
    // leave the screen.
    _menu->Initialize({.OpenCommonMenu = {this, [this] { Do({this, &PartyEdit::ShowMenu}); }},
        .OnTranslation = {this, [this](Way way) { _chosenWay = std::move(way); }}});
    UIUtil::SetDisplay(_menu, !IsRun());
    // The other row stays hidden until SlideIn needs it for the next party.
    for (auto& row : _rows)
        UIUtil::SetDisplay(row, row == _rows[_row]);
    Show();
    Row()->PlayInAnimation();
    Do({this, &PartyEdit::ShowTutorial});
}

// ---- which parties these are

EditedPartys PartyEdit::TakePartys() const
{
    // Wall defence keeps its parties elsewhere and brings its own set, so the store is not asked
    // at all.
    if (_wallDefense)
        return PartyEditWallDefense::TakePartys();
    // The parties are cloned so that edits stay in this screen and don't reach the store's objects
    // before a save.
    const auto& store = *Hub<PartyStore>();
    Parties partys;
    for (const auto& party : IsFiveMain() ? store.SeasonChallengePartys() : store.Partys())
        partys.push_back(Clone(party));
    // A run goes on with one party, so the others are dropped before its members, as they are now,
    // are written over the stored ones. If no party has the current number, the list stays empty
    // and there is nothing to write over.
    if (IsRun())
    {
        std::erase_if(partys, [this](const auto& party) { return party->PartyNo != _partyNo; });
        if (_setting.ClientParty && !partys.empty())
            TakeOver(*partys.front(), *_setting.ClientParty);
    }
    return EditedPartys(std::move(partys));
}

int32_t PartyEdit::GetCurrentPartyNo() const
{
    if (_wallDefense)
        return PartyStore::GetCurrentWdPartyNo();
    if (!IsFiveMain())
        return PartyStore::GetCurrentPartyNo();
    // The current party of a season challenge depends on the weekday of the battle. Without a
    // quest or a battle setting, Monday's is taken.
    const auto battle = _setting.QuestInfo ? _setting.QuestInfo->SeasonChallengeBattleSetting : nullptr;
    return SeasonChallenges::GetCurrentSeasonChallengePartyNo(
        battle ? battle->DayOfWeekTypeId : MstDayOfWeekTypeEnum::MONDAY);
}

// The counterpart of GetCurrentPartyNo, with the kinds checked in the same order. An ordinary run
// writes nothing, so the player's chosen party outside it remains as it was.
void PartyEdit::SetCurrentPartyNo(int32_t partyNo) const
{
    if (_wallDefense)
        PartyStore::SetCurrentWdPartyNo(partyNo);
    else if (IsFiveMain())
        Hub<TemporaryData>()->ClientTemporaryData.CurrentSeasonChallengePartyNo = partyNo;
    else if (!IsRun())
        PartyStore::SetCurrentPartyNo(partyNo);
}

AutoEditWindow::InitType PartyEdit::GetAutoEditInitType() const
{
    return _wallDefense ? AutoEditWindow::InitType::WallDefensePartyEdit : AutoEditWindow::InitType::PartyEdit;
}

// Each day of a season has its own foe and its own party.
Ref<const PartyEditQuestInfo> PartyEdit::GetQuestInfo(int32_t partyNo) const
{
    // Other quests are the same for each party and are handed out as they are, which may be null.
    // A caller has to check before it reads from the result.
    if (!IsFiveMain() || !_setting.QuestInfo || !_setting.QuestInfo->SeasonChallengeRecord)
        return _setting.QuestInfo;
    // A copy is made because the battle setting differs by party number: the shared quest in
    // _setting must not change when another day's party is looked at.
    const auto quest = MakeRef<PartyEditQuestInfo>(*_setting.QuestInfo);
    quest->SeasonChallengeBattleSetting = GetBattleSettingRecord(
        quest->SeasonChallengeRecord, Master(), SeasonChallenges::SeasonChallengePartyDayOfWeek(partyNo));
    return quest;
}

// ---- the party on screen

Ref<SpiritData> PartyEdit::GetMainSpirit() const { return GetSpiritData(&Hub()->User(), Party()->MainSpiritUniqueIdx); }

// Empty when there is no quest; GetMight and ShowMight then pass a null setting to the
// calculation.
std::optional<MightSetting> PartyEdit::GetMightSetting() const
{
    const auto quest = GetQuestInfo(_partyNo);
    return quest ? quest->CreateMightSetting() : std::nullopt;
}

int64_t PartyEdit::GetMight() const
{
    // Held in a local because the calculation gets a pointer into it, which has to stay valid
    // during the call.
    const auto setting = GetMightSetting();
    return Hub<ClientParties>()->GetPartyMight(Party(), setting ? &*setting : nullptr, IsFiveMain()).Might;
}

void PartyEdit::ShowParty(PartyMemberList* row, int32_t partyNo)
{
    // The parameter type is chosen with the run first: a party in a run is shown with dungeon
    // values even if the wall defence part is there, and Home is what remains.
    PartyMemberList::Setting setting{.Parent = GetSceneObject(),
        .PartyData = _partys->Get(partyNo),
        .ClientPartyData = _setting.ClientParty,
        .Mode = _setting.Mode,
        .ParamType = IsRun() ? PartyEditParamType::Dungeon
            : _wallDefense   ? PartyEditParamType::WallDefense
                             : PartyEditParamType::Home,
        .ExtraUnit = _setting.ExtraUnit,
        .DispStatusType = _dispStatusType};
    if (const auto quest = GetQuestInfo(partyNo))
        setting.QuestInfo = *quest;
    row->Initialize(setting);
}

// Paints everything anew instead of tracking what has changed, so an edit needs no more than this
// call. The row is filled first, since ShowSelection then marks the cards it holds.
void PartyEdit::Show()
{
    ShowParty(Row(), _partyNo);
    ShowSelection();
    ShowNames();
    _partyNumberButtons->Initialize(_partys->GetAll(), _partyNo);
    UIUtil::SetDisplay(_partyNumberButtons, !IsRun());
    ShowMight();
    ShowOk();
}

// Gives what is to be shared. Outside a run, or without a quest, that is the plain picture of the
// party by its number; in a run the quest goes with it, and a rescue uses the rescue party instead
// of the numbered one.
SnsContents::Data PartyEdit::Tell() const
{
    const auto quest = GetQuestInfo(_partyNo);
    if (!IsRun() || !quest)
        return SnsContents::GetPartyEditHomeImage(_partyNo);
    const auto party = quest->EventType == MstEventTypeEnum::Rescue ? Hub<PartyStore>()->RescueParty()
                                                                    : Hub<PartyStore>()->GetPartyData(_partyNo);
    return SnsContents::GetPartyEditDungeonImage(party, *SnsContents::CreateQuestData(*quest));
}

void PartyEdit::ShowNames()
{
    const auto quest = GetQuestInfo(_partyNo);
    UIUtil::SetText(_questTitle, GetQuestName(quest.get()));
    _attributeCorrelationDiagram->Initialize(quest);
    const auto rescue =
        quest && quest->EventType == MstEventTypeEnum::Rescue ? Hub<PartyStore>()->RescueParty() : nullptr;
    constexpr int32_t PartysOfAKind = 1000; // the numbers of other kinds begin above it
    // Leaves the number within its kind: 3 stays 3, and 2003 is shown as 3 too.
    _partyNoText->SetText(std::to_string((rescue ? rescue->PartyNo : _partyNo) % PartysOfAKind));
    // A rescue party's own name comes first; if it is empty, the name of the party on screen
    // stands in.
    const Text name = rescue && !rescue->PartyName.empty() ? rescue->PartyName : Party()->PartyName;
    UIUtil::SetText(_partyName, name);
    // An empty name is hidden where it can't be edited, but an editable field must stay visible or
    // there would be nothing to type into.
    UIUtil::SetDisplay(_partyName, _partyName->Interactable || !name.empty());
    _partyName->GetSceneObject()->Get<InputFieldValidate>()->SetDefaultText(name);
}

void PartyEdit::ShowMight()
{
    const auto setting = GetMightSetting();
    const auto might = Hub<ClientParties>()->GetPartyMight(Party(), setting ? &*setting : nullptr, IsFiveMain());
    UIUtil::SetText(_mightText, StringExtensions::WithComma(might.Might));
    // The colour compares the might under the quest's setting with the base: 1200 against 1000
    // gets Status_Up, 900 gets Status_Down, and equal values get Status_UpMix.
    SetFontMaterial(_mightText,
        might.Might == might.BaseMight      ? "Status_UpMix"
            : might.Might > might.BaseMight ? "Status_Up"
                                            : "Status_Down");
    // It gets all the parties and not just this one, as an edit here may have taken someone from
    // another.
    if (_wallDefense)
        _wallDefense->Show(*_partys, _partyNo);
}

void PartyEdit::ShowOk() { UIUtil::SetButtonInteractable(_okButton, IsChanged()); }

void PartyEdit::OnTapPage(int way)
{
    const auto& partys = _partys->GetAll();
    const auto shown = std::ranges::find(partys, _partyNo, &PartyData::PartyNo);
    // Adding count before the remainder keeps the index from going negative. With five parties, a
    // step back from index 0 gives (0 - 1 + 5) % 5 = 4, and a step on from 4 gives 10 % 5 = 0. The
    // list must not be empty, or the remainder would divide by zero.
    const int count = int(partys.size()), next = (int(shown - partys.begin()) + way + count) % count;
    // The row must be ready, so that a second step can't begin while the last slide is still
    // moving.
    if (!IsRun() && Row()->IsReady())
        Do({this, [this, way, no = partys[size_t(next)]->PartyNo] { return TurnTo(no, way); }});
}

void PartyEdit::OnSwipe(const Swipe& swipe)
{
    const bool isHere = swipe.Over && !_details->IsOpen(); // none: on a card or a window that has gone in between
    if (!isHere || !IsIdle() || IsRun() || !Row()->IsReady())
        return;
    // With the list open, sideways swipes do nothing, so the party can't change under a selection.
    // A downward swipe closes the list unless it was made on the list itself, where it may be
    // scrolling.
    if (_selectList->IsOpen())
    {
        if (swipe.Direction == Swipe::Way::Down && !swipe.Over->IsBelow(_selectList->GetSceneObject()))
            CloseSelectList();
    }
    else if (swipe.Direction == Swipe::Way::Left)
        OnTapPage(1);
    else if (swipe.Direction == Swipe::Way::Right)
        OnTapPage(-1);
}

// A click beside the open select list closes it; clicks on the list are left to its own items.
void PartyEdit::OnPointerClick(PointerEvent& event)
{
    if (IsIdle() && !_details->IsOpen() && _selectList->IsOpen()
        && !event.Pressed->IsBelow(_selectList->GetSceneObject()))
        CloseSelectList();
}

// Leaves the current party for another. A way of 0 jumps there and plays the row's entrance, while
// 1 and -1 slide to the next or the previous one.
Routine PartyEdit::TurnTo(int32_t partyNo, int way)
{
    // The selection belongs to the party being left, so it is dropped first.
    CloseSelectList();
    if (!_partys->GetChanged().empty())
    {
        // If the save doesn't go through, the player stays with this party, and _partyNo is still
        // the old one when it is painted again.
        if (!co_await Save())
        {
            Show();
            co_return;
        }
        if (way == 0)
            SetCurrentPartyNo(partyNo);
    }
    _partyNo = partyNo;
    if (way == 0)
    {
        Show();
        Row()->PlayInAnimation();
        // Waits for the entrance to finish, so the routine doesn't end while the row is still
        // moving.
        while (!Row()->IsReady())
            co_yield Frame();
    }
    else
        co_yield SlideIn(way);
}

// Swaps the two rows: the hidden one is filled with the new party and moves in as the old one
// moves out. TurnTo must have set _partyNo already, because Show fills the row from it.
Routine PartyEdit::SlideIn(int way)
{
    AppButton::PlaySe(SeMap::SystemType::Slide);
    PartyMemberList* old = Row();
    // Flipped before Show, so that Row() means the incoming row from here on; the outgoing one was
    // kept in old for that reason.
    _row = 1 - _row;
    UIUtil::SetDisplay(Row(), true);
    // The sign gives the side. With a canvas 1000 wide and a way of 1, the new row starts at 1000
    // and the old one leaves to -1000; with -1 both are mirrored.
    const float width = float(way) * _canvas->GetRect()->GetRect().Width;
    Row()->SetPosition(width, false);
    Show();
    // The new row gets ready while still off screen, and both start to move only after that.
    while (!Row()->IsReady())
        co_yield Frame();
    Row()->SetPosition(0, true);
    old->SetPosition(-width, true);
    while (!Row()->IsReady())
        co_yield Frame();
    UIUtil::SetDisplay(_rows[1 - _row], false);
}

// The name goes into the working copy alone. Nothing but the OK button depends on it here, so a
// full Show isn't needed.
void PartyEdit::OnEndPartyName(const std::string& name)
{
    _partys->SetName(_partyNo, name);
    ShowOk();
}

// ---- who and what

void PartyEdit::OnTapChara(CharacterListItem* card)
{
    const Position position = card->GetPosition();
    if (!IsIdle())
        return;
    // Applies to the places behind during a run. An empty one can still be tapped, so that someone
    // may be moved there.
    if (IsRun() && IsSub(position) && !card->IsEmpty() && !card->IsAlive())
        return; // the fallen stay behind
    // Tapping a character while a main spirit is being chosen ends that choice, and the tap then
    // counts as a first one.
    if (_isMainSpiritSelected)
        CloseSelectList();
    // A style id of 0 means that the place is free.
    const auto styleAt = [this](Position place) { return _partys->GetUnit(_partyNo, place)->StyleId; };
    // The first tap selects a place and opens the list. A second tap on the same place cancels; on
    // another place it makes an exchange or a move. If A with style 11 is selected and B with
    // style 22 is tapped, Place puts 22 at A.
    if (!_selected)
    {
        _selected = position;
        ShowSelection();
        OpenStyleList();
    }
    else if (*_selected == position)
        CloseSelectList();
    else if (const int64_t other = styleAt(position)) // the two change places
        Do({this, [this, place = *_selected, other] { return Place(place, other); }});
    else
    {
        _partys->SetDisableSpiritSkill(_partyNo, *_selected, false); // a move to a free place brings the skill back
        // The moved style is read before the routine starts, since Place clears _selected. If both
        // places are free it is 0, and a free place is set free again.
        Do({this, [this, position, moved = styleAt(*_selected)] { return Place(position, moved); }});
    }
}

void PartyEdit::ShowSelection()
{
    for (const auto& card : Row()->GetCurrentCharacterListItems())
        card->SetSelect(_selected == card->GetPosition());
    Row()->GetCurrentSpiritMemberItem()->SetSelect(_isMainSpiritSelected);
    Row()->SetDispExtraMember(!_selected && !_isMainSpiritSelected); // nobody can be chosen for it
}

void PartyEdit::Edit(const CharacterListItem* card, CharacterEditSequence::InitType type)
{
    // The routine is given the position and not the card, so it doesn't rely on the card still
    // showing the same member later.
    Do({this, [this, position = card->GetPosition(), type] { return EditEquipment(position, type); }});
}

void PartyEdit::OnTapSpiritSkill(CharacterListItem* card)
{
    Do({this, [this, position = card->GetPosition(), skills = card->GetSpiritSkillName()]
        { return SwitchSpiritSkill(position, skills); }});
}

void PartyEdit::OnTapProtectionAbility(Ref<const MstAbilityRecord> ability)
{
    _details->ShowAbility(ability, DetailWindows::AbilityType::Normal);
}

void PartyEdit::OpenStyleList()
{
    const auto guest = _setting.ExtraUnit;
    // A guest counts only if valid and owned; otherwise the id is 0, which tells the list that no
    // character is taken by a guest.
    const int64_t guestId = guest && guest->IsValid() && guest->IsOwner() ? guest->Chara->CharaId : 0;
    _selectList->Open({.Party = Party(),
        .LocalPartys = _partys->GetAll(),
        .SelectedId = _partys->GetUnit(_partyNo, *_selected)->StyleId,
        .GuestCharaId = _partys->FindChara(_partyNo, guestId) ? 0 : guestId, // who stands there is no guest
        .Mode = _setting.Mode,
        .QuestInfo = GetQuestInfo(_partyNo)});
}

void PartyEdit::OnTapMainSpirit()
{
    if (!IsIdle())
        return;
    // Remembered before CloseSelectList clears it, so that a second tap on the main spirit closes
    // the list and doesn't open it again.
    const bool isSelected = _isMainSpiritSelected;
    CloseSelectList();
    if (isSelected)
        return;
    _isMainSpiritSelected = true;
    // The cards switch to their spirits, to be compared with the list while choosing. Closing the
    // list doesn't switch them back.
    _dispStatusType = DispStatusType::Spirit;
    ShowSelection();
    Row()->SetDispStatusType(_dispStatusType);
    _selectList->Open({.ItemType = PartyEditSelectList::ItemType::Spirit,
        .Party = Party(),
        .LocalPartys = _partys->GetAll(),
        .SelectedId = Party()->MainSpiritUniqueIdx,
        .Mode = _setting.Mode,
        .QuestInfo = GetQuestInfo(_partyNo)});
}

// Clears the list and both kinds of selection together. Because the tap handlers come through here
// before changing from one kind to the other, a place and the main spirit aren't selected at once.
void PartyEdit::CloseSelectList()
{
    _selectList->Close();
    _selected.reset();
    _isMainSpiritSelected = false;
    ShowSelection();
}

Routine PartyEdit::Place(Position position, int64_t styleId)
{
    const auto style = GetStyleData(&Hub()->User(), styleId);
    // The question comes up when the character already stands in another of the edited parties,
    // from which this would take them. Any answer but Yes leaves the party, the selection and the
    // open list untouched. Freeing a place passes 0 and has no style to ask about.
    if (style && _partys->FindElsewhere(_partyNo, GetCharaID(style)))
    {
        if (co_await DialogManager::Ask(MakeQuestion(
                MstMessageTypeEnum::TitleCaution, Message::Get(MstMessageTypeEnum::WallDefenseEditCharaCaution)))
            != Dialog::ButtonType::Yes)
            co_return;
    }
    CloseSelectList();
    _partys->SetStyle(_partyNo, position, styleId);
    _isRunChanged = true;
    Show();
}

void PartyEdit::OnTapRemove()
{
    // Removing uses the same routines as choosing, with null for no spirit and 0 for no style, so
    // the same checks and repainting apply.
    if (_isMainSpiritSelected)
        Do({this, [this] { return SetMainSpirit(nullptr); }});
    else if (_selected)
        Do({this, [this] { return Place(*_selected, 0); }});
}

Routine PartyEdit::SetMainSpirit(Ref<SpiritData> spirit)
{
    // Asked before anything changes; a refusal leaves the list open with its selection, so the
    // player can pick another spirit.
    if (!co_await EquipCheckDialogContent::Ask(_partys, spirit, {.PartyNo = _partyNo}))
        co_return;
    CloseSelectList();
    _partys->SetMainSpirit(_partyNo, FieldOf(spirit, &SpiritData::UniqueIdx));
    _isRunChanged = true;
    Show();
}

Routine PartyEdit::SwitchSpiritSkill(Position position, std::pair<std::string, std::string> skills)
{
    if (IsRun())
        co_return;
    const auto dialog = MakeQuestion(MstMessageTypeEnum::ConfirmWindow,
        Message::Get(MstMessageTypeEnum::ChangeSpiritSkill, {skills.first, skills.second}), MstMessageTypeEnum::Ok,
        MstMessageTypeEnum::Cancel);
    if (co_await DialogManager::Ask(dialog) != Dialog::ButtonType::Yes)
        co_return;
    // Flips the flag as it stands in the working copy after the answer. Confirming is needed
    // first, and a run doesn't get this far.
    _partys->SetDisableSpiritSkill(_partyNo, position, !_partys->GetUnit(_partyNo, position)->DisableSpiritSkill);
    Show();
}

Routine PartyEdit::EditEquipment(Position position, CharacterEditSequence::InitType type)
{
    // Gear is fixed during a run, and a free place has nobody to equip.
    if (IsRun() || _partys->GetUnit(_partyNo, position)->StyleId == 0)
        co_return;
    CloseSelectList();
    // The editing window works on the same _partys, so its changes are in the copies as soon as it
    // makes them, without a result to bring back. Its canvas is one above this one, to lie on top.
    const auto edit = Instantiate<CharacterEditSequence>(_characterEdit);
    edit->Initialize({.Partys = _partys,
        .PartyNo = _partyNo,
        .Position = position,
        .Type = type,
        .CanvasOrder = _canvas->Order + 1,
        .QuestInfo = GetQuestInfo(_partyNo),
        .OnTransScene = {this, [this](Way way) { Run(SaveAndGoTo(std::move(way))); }},
        .Save = {this, &PartyEdit::CheckAndSave}});
    co_yield WaitForWindow(_canvas, edit);
    // Painted before the save so the new gear is visible meanwhile, and once more at the end,
    // whether or not there was anything to save.
    Show();
    if (!_partys->GetChanged().empty())
        co_yield Save();
    Show();
}

void PartyEdit::OnTapAutoEdit()
{
    if (!IsIdle())
        return;
    CloseSelectList();
    if (_autoEditWindow && IsFiveMain() && _autoEditWindow->PartyNo() != _partyNo) // another day, another foe
        _autoEditWindow->Dismiss(true);
    // The window is kept after the first use and brought in again on later taps. Dismissing it
    // above must therefore leave the handle empty, or no new one would be built for the other
    // day's quest.
    if (!_autoEditWindow)
    {
        _autoEditWindow = Instantiate<AutoEditWindow>(_autoEditWindowSource, GetSceneObject());
        _autoEditWindow->Initialize(GetSceneObject(), GetAutoEditInitType(), GetQuestInfo(_partyNo), _partyNo);
    }
    _autoEditWindow->BringIn();
}

void PartyEdit::SetAutoEdit(const AutoEditParam& param)
{
    Do({this, [this, param] { return BuildParty(param); }});
}

Routine PartyEdit::BuildParty(AutoEditParam param)
{
    const auto might = GetMightSetting();
    // Measured before Replace, as the old might can't be worked out once the members are
    // exchanged.
    const int64_t before = GetMight();
    const auto quest = GetQuestInfo(_partyNo);
    // This only proposes a party; the working copies stay as they are until Replace, so the player
    // can still refuse.
    const auto party = PartyAutoEdit::Run({.Param = param,
        .CurrentParty = Party(),
        .LocalPartys = _partys->GetAll(),
        .MightSetting = might ? &*might : nullptr,
        .ExtraUnit = _setting.ExtraUnit,
        .QuestInfo = quest,
        .IsFiveMain = IsFiveMain()});
    // The proposal may use characters or gear from the other edited parties. On a refusal the
    // automatic editing window stays open with its choices.
    if (party && _partys->WouldTakeFromOthers(_partyNo, party->Units, party->MainSpiritUniqueIdx))
    {
        if (co_await DialogManager::Ask(MakeQuestion(
                MstMessageTypeEnum::TitleCaution, Message::Get(MstMessageTypeEnum::WallDefenseEditAutoCaution)))
            != Dialog::ButtonType::Yes)
            co_return; // to choose anew
    }
    _autoEditWindow->Dismiss(false);
    // With no proposal the window still goes away, and the party remains as it was.
    if (!party)
        co_return;
    _partys->Replace(_partyNo, party->Units, party->MainSpiritUniqueIdx);
    Show();
    // From 12000 to 13500 shows a rise of 1500, from 12000 to 11000 a fall of -1000, and no change
    // shows nothing. The animation is started without waiting, so this routine ends at once.
    if (const int64_t change = GetMight() - before)
    {
        _mightUpDown->SetUp(change > 0, change);
        Run(_mightUpDown->PlayAnimation());
    }
}

void PartyEdit::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_canvas, _rows, _selectList, _partyNumberButtons, _attributeCorrelationDiagram, _details,
        _partyName, _partyNoText, _nullPartyNameButton, _mightText, _title, _questTitle, _mightUpDown));
    // These may be missing from a scene. Whether _wallDefense is bound decides which parties,
    // current number and automatic editing type the screen uses, so a scene becomes a wall defence
    // screen by having it.
    fields.BindOptional(NAMED(_wallDefense, _whaleButton));
    fields.Bind(
        NAMED(_menu, _captureButton, _okButton, _autoEditButton, _dispChangeButton, _nextButton, _lastButton, _swipe));
    fields.Bind(NAMED(_characterInformation, _weaponInformation, _spiritInformation, _accessoryInformation,
        _characterEdit, _autoEditWindowSource));
    fields.BindOperations(this, NAMED(&PartyEdit::OnTapBack));
}

} // namespace App
