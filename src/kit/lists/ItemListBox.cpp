/*
 * Shows what the player owns as a scrolling list that can be sorted, filtered and marked.
 * Initialize() keeps the request in _it, and Build() gathers the entries for it in OriginalList.
 * Filter() copies them to _currentList, Sort() orders that copy, and ShowItems() gives its length
 * to the grid, which asks OnUpdateItem() to fill each cell by index. Cells are reused, so lasting
 * marks are kept by id in CheckIds, _dispTexts and _selectNums and drawn again from there.
 * Initialize() has to come first: until then ReCreateList() and UpdateDispSort() do nothing.
 */
#include "kit/lists/ItemListBox.hpp"

#include "core/Message.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/player/StockDef.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/item/Belongings.hpp"
#include "kit/cells/CommonIconParam.hpp"
#include "kit/lists/ItemListKind.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/weapon.hpp"
#include "records/user/profile.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

HOVRA_COMPONENT(ItemListBox)

namespace
{

int64_t Find(const std::map<int64_t, int64_t>& nums, int64_t id) // 0 for none
{
    const auto num = nums.find(id);
    return num == nums.end() ? 0 : num->second;
}

// Weapons, spirits and accessories go by the id of the single piece, stones by the id of their
// kind, since a stone's record carries a Count. The result is 0 for a cell that shows none of
// these four, such as a monolith.
int64_t GetShownId(const ItemListItem& cell)
{
    if (const auto weapon = cell.GetWeaponItem())
        return FieldOf(weapon->GetWeaponData(), &WeaponData::UniqueIdx);
    if (const auto spirit = cell.GetSpiritItem())
        return FieldOf(spirit->GetSpiritData(), &SpiritData::UniqueIdx);
    if (const auto accessory = cell.GetAccessoryItem())
        return FieldOf(accessory->GetAccessoryData(), &AccessoryData::UniqueIdx);
    const auto stone = cell.GetMagicStoneItem();
    return stone ? FieldOf(stone->GetMagicStoneData(), &MagicStoneData::MagicStoneId) : 0;
}

// The member pointer picks the kind of record. Entries without one are skipped, so the "take off"
// entry doesn't end up as a null in the result.
template <class T>
List<Ref<T>> GetRecords(const List<ItemListEntry>& entries, Ref<T> ItemListEntry::* record)
{
    List<Ref<T>> records;
    for (const ItemListEntry& entry : entries)
        if (entry.*record)
            records.push_back(entry.*record);
    return records;
}

// What lies over something that can't be chosen now. A lock says more than a bell.
template <class T>
void ShowCover(ItemListItem& cell, const Ref<T>& gear)
{
    // A locked piece that is also in a rescue party shows the lock alone. For an unlocked one
    // outside such a party SetCover() gets false, so the cover is off.
    if (gear->IsLock)
        cell.SetLockCover(true);
    else
        cell.SetCover(IsEquipRescueParty(gear), Message::Get(MstMessageTypeEnum::InRescueParty));
}

// What is listed there is used up, any number at once: nobody looks for the one that is marked.
bool IsSpending(ItemListBox::Type type)
{
    using enum ItemListBox::Type;
    // A new type whose entries are used up belongs here too. Otherwise Sort() won't put its locked
    // pieces behind the others, and GetFocusId() will scroll to a single marked one.
    constexpr ItemListBox::Type types[] = {DismantleWeapon, DismantleSpirit, DismantleAccessory,
        LimitBreakMaterialWeapon, LimitBreakMaterialSpirit, MagicStoneRecycle};
    return std::ranges::find(types, type) != std::end(types);
}

// Keys that say nothing of gear leave it as it is.
bool IsSorting(SortParam::Type type)
{
    using enum SortParam::Type;
    // Sort() returns at once for a key that isn't listed, so a new key has no effect on the order
    // until it is added here.
    constexpr SortParam::Type keys[] = {Lv, Hp, Index, Rarity, Attack, Defense, LimitBreak, AddMaxLv, Agility, Strength,
        Vitality, Accuracy, Evasion, Grade, UpgradeCount, PossessionNum};
    return std::ranges::find(keys, type) != std::end(keys);
}

} // namespace

void ItemListBox::Bind(SceneFields& fields)
{
    SortFilter::Bind(fields);
    fields.Bind(NAMED(_endlessGrid, _nullEmpty, _emptyText));
    fields.Bind(NAMED(_noSpirit, _noAccessory, _noMagicStone));
    // Optional because a layout may do without the counter: ShowCount() tests it for null before
    // filling it. The grid and the empty text are used without such a test.
    fields.BindOptional(NAMED(_commonCustomSelect));
}

void ItemListBox::WhenCreated()
{
    SortFilter::WhenCreated();
    OnOpenDialog = {this, &ItemListBox::AskParent};
    PostProcess = {this, &ItemListBox::ShowItems};
    _endlessGrid->OnUpdateItem().AddListener({this, &ItemListBox::OnUpdateItem});
    // A build before this point found neither PostProcess nor the grid's listener in place, so its
    // result is drawn now.
    if (_isInit) // while it was hidden
        ShowItems();
}

// ---- building

void ItemListBox::Initialize(const Handle<SceneObject>& parent, Setting setting)
{
    _parent = parent;
    const ItemListKind& kind = GetKind(setting.Type);
    const MstEventTypeEnum eventType = setting.QuestInfo ? setting.QuestInfo->EventType : MstEventTypeEnum::Normal;
    // The type alone isn't enough to compare. _it.Type starts as Weapon, so a first call for
    // Weapon would look like a repeat and the player's stored sorting and filter wouldn't be
    // loaded.
    const bool isOther = !std::exchange(_isInit, true) || setting.Type != _it.Type;
    // The screen's own sorting wins and is copied. Without one, another type loads what was stored
    // under its key, and the same type keeps what is set now.
    if (setting.SortParam)
        _setting->SortParam = MakeRef<App::SortParam>(*setting.SortParam);
    else if (isOther)
        _setting->SortParam = MakeRef<App::SortParam>(SortParam::Load(kind.SortKey, SortParam::Type::Attack));
    Ref<App::FilterParam> filter = setting.FilterParam;
    // Same order as for sorting: the screen's filter, then the stored one for another type, else
    // the current one.
    if (!filter)
        filter = isOther ? AppPrefs::GetFilterType(kind.FilterKey) : _setting->FilterParam;
    // A fresh copy, or an empty filter if there is none. UpdateIsEventBonus() below works on this
    // copy and not on the object the screen passed in.
    _setting->FilterParam = filter ? MakeRef<App::FilterParam>(*filter) : MakeRef<App::FilterParam>();
    UpdateIsEventBonus(_setting->FilterParam, kind.GetEventFilterType(), eventType, setting.QuestInfo);
    _setting->SortMode = kind.SortMode;
    _setting->FilterMode = kind.FilterMode;
    _setting->QuestInfo = setting.QuestInfo;
    // Moved last, because the lines above still read setting and compare it with the old _it.Type.
    _it = std::move(setting);

    // Monoliths can't be arranged by the player: the filter button is hidden, while the sort
    // button stays visible but can't be pressed.
    const bool isArranged = kind.ItemType != ItemType::Monolith;
    UIUtil::SetDisplay(_filterButton, isArranged);
    UIUtil::SetButtonInteractable(_sortButton, isArranged);
    Build();
}

// Takes the entries anew but keeps _it, so marks, ids to leave out and the chosen sorting stay as
// they are. Before Initialize() there is no request to build from.
void ItemListBox::ReCreateList()
{
    if (_isInit)
        Build();
}

void ItemListBox::RecreateEquipMagicStoneList(int32_t targetSlotIndex)
{
    // While the list isn't ready, for instance with the dialog open, the call is dropped and the
    // new slot isn't remembered. The screen has to call again.
    if (!IsReady() || _it.Type != Type::EquipMagicStone)
        return;
    _it.MagicStoneSlotIndex = targetSlotIndex;
    Build();
}

// Filter() starts from OriginalList and uses _events, and Sort() looks up _equipNums, so these
// three are filled before Execute(). _equipNums is emptied first, so that numbers from a list of
// stones don't stay behind when the type changes.
void ItemListBox::Build()
{
    _events = MakeRef<EventTimeInfoList>(EventWindows::GetEventTimeInfoList(true));
    _equipNums.clear();
    if (GetKind(_it.Type).ItemType == ItemType::MagicStone)
        _equipNums = Hub<Belongings>()->GetEquipMagicStoneDictionary();
    OriginalList = GetEntries(_it);
    Execute();
}

void ItemListBox::ClearFilterIds()
{
    _it.IgnoreIds.clear();
    _it.FilterIds.clear();
}

void ItemListBox::UpdatePartyData(const Ref<PartyData>& party)
{
    if (party)
        _it.Party = party;
}

// ---- what the player makes of it

bool ItemListBox::AskParent() const
{
    // Without a parent, or with one that lacks this interface, the answer is false, the same as
    // from a screen that doesn't ask for a wait.
    const Handle<IEventSystemItemListBox> screen = _parent ? _parent->Get<IEventSystemItemListBox>() : nullptr;
    return screen && screen->OnTapSortFilter();
}

// Stores sorting and filter under the keys of the current kind. _isArranged makes the next
// ShowItems() scroll to the focus even if the entries are the same and only their order changed.
void ItemListBox::Save()
{
    const ItemListKind& kind = GetKind(_it.Type);
    _setting->SortParam->Save(kind.SortKey);
    AppPrefs::SetFilterType(kind.FilterKey, _setting->FilterParam);
    _isArranged = true;
}

// Starts from the full OriginalList each time, so a looser filter brings back what a stricter one
// took out. The flag tells ShowItems() that the entries are new.
void ItemListBox::Filter(const App::FilterParam* filter)
{
    _isNewList = true;
    _currentList = OriginalList;
    ApplyFilter(_currentList, filter,
        {.FilterMode = _setting->FilterMode,
            .EventTypeEnum = _it.QuestInfo ? _it.QuestInfo->EventType : MstEventTypeEnum::Normal,
            .EventTimeInfoList = _events,
            .QuestInfo = _it.QuestInfo});
}

void ItemListBox::Sort(const App::SortParam& sort)
{
    if (!IsSorting(sort.SortType))
        return;
    const bool isSpent = IsSpending(_it.Type);
    // Front ranks above the sort key, and what GetSortValue() has set there stays. Otherwise the
    // weights 4, 2 and 1 are added up: when dismantling, a free weapon gets 0, one that can't be
    // chosen 1, a locked one 2, and one that is both 3. For EquipSpirit an unsuitable spirit gets
    // 4, or 5 if it can't be chosen either.
    SortBy(_currentList, sort.Ascending,
        [&](const ItemData& entry)
        {
            SortValue value = GetSortValue(entry, sort.SortType, Find(_equipNums, entry.GetId()));
            if (value.Front == 0) // what suits, then what isn't locked, then what can be chosen
                value.Front = int64_t(_it.Type == Type::EquipSpirit && !entry.CanEquip) * 4
                    + int64_t(isSpent && entry.IsLocked()) * 2 + int64_t(!entry.IsSelectable);
            return value;
        });
}

// Sorts what is already filtered and doesn't run Filter(). An entry whose values changed moves to
// its new place, but whether it passes the filter isn't checked again.
void ItemListBox::UpdateDispSort()
{
    if (!_isInit)
        return;
    Sort(*_setting->SortParam);
    ShowItems();
}

int64_t ItemListBox::GetFocusId() const
{
    // With CheckIds {15} in EquipWeapon the list goes to 15. With two marks, or in a type that
    // uses things up, GridFocusIdx decides, and 0 there means no scrolling.
    const bool isOneChosen = !IsSpending(_it.Type) && _it.CheckIds.size() == 1;
    return isOneChosen ? _it.CheckIds.front() : _it.GridFocusIdx;
}

void ItemListBox::ShowItems()
{
    // Both flags are taken and reset here, so they count for one drawing only.
    const bool isNew = std::exchange(_isNewList, false), isArranged = std::exchange(_isArranged, false);
    // The wish to hold the position is used up only by a new list. After a mere change of order &&
    // stops before the exchange, and the wish waits for the next list.
    const bool isHeld = isNew && std::exchange(_holdPosition, false);
    ShowCount();
    ShowEmpty();
    _endlessGrid->FitLine();
    _endlessGrid->SetMaxItemCount(int(_currentList.size()), isNew && !isHeld);
    const int64_t focusId = GetFocusId();
    // Scrolls only for a new list or after Save(), so UpdateDispSort() alone doesn't pull the
    // player away from where they are.
    if ((!isNew && !isArranged) || isHeld || focusId == 0)
        return;
    const auto focus = std::ranges::find(_currentList, focusId, &ItemData::GetId);
    // If the filter has taken the focused entry out, the list goes to its first entry.
    _endlessGrid->Focus(focus == _currentList.end() ? 0 : int(focus - _currentList.begin()));
}

// Counts what the player owns, not what is listed: with 80 weapons of which the filter leaves 12,
// it shows 80. The capacity depends on the player's level. Other kinds have no counter, and it is
// hidden.
void ItemListBox::ShowCount()
{
    const UserData* user = QueryContext().User();
    const int32_t level = user ? FieldOf(user->Profile, &ProfileData::UserLv) : 0;
    const auto show = [&](size_t count, int32_t capacity)
    {
        UIUtil::SetDisplay(_commonCustomSelect, true);
        if (!_commonCustomSelect)
            return;
        _commonCustomSelect->Initialize(capacity);
        _commonCustomSelect->SetSelectNum(int(count));
    };
    const ItemType type = GetKind(_it.Type).ItemType;
    if (user && type == ItemType::Weapon)
        show(user->Weapons.size(), StockDef::GetWeaponMaxNum(Master(), level));
    else if (user && type == ItemType::Spirit)
        show(user->Spirits.size(), StockDef::GetSpiritMaxNum(Master(), level));
    else if (user && type == ItemType::Accessory)
        show(user->Accessorys.size(), StockDef::GetAccessoryMaxNum(Master(), level));
    else
        UIUtil::SetDisplay(_commonCustomSelect, false);
}

void ItemListBox::ShowEmpty()
{
    UIUtil::SetDisplay(_nullEmpty, IsEmpty());
    const UserData* user = QueryContext().User();
    const ItemType type = GetKind(_it.Type).ItemType;
    const auto isHeld = [](const auto& stone) { return stone->Count > 0; };
    // These notes ask whether the player owns none at all, so a filter that hides everything
    // doesn't bring them up. Stones are judged by Count, since a record with a count of 0 is no
    // stone in hand.
    const std::pair<SceneObject*, bool> missing[] = {
        {_noSpirit, user && type == ItemType::Spirit && user->Spirits.empty()},
        {_noAccessory, user && type == ItemType::Accessory && user->Accessorys.empty()},
        {_noMagicStone, user && type == ItemType::MagicStone && std::ranges::none_of(user->MagicStoneDatas, isHeld)}};
    for (const auto& [note, isMissing] : missing)
        UIUtil::SetDisplay(note, isMissing);
    // The special text for weapons is for a list without a filter. With one set, the general text
    // appears even in EquipWeapon.
    const bool isWeaponMissing = _it.Type == Type::EquipWeapon && !IsFiltering();
    _emptyText->Text = Message::Get(
        isWeaponMissing ? MstMessageTypeEnum::ItemListBoxWeaponEmpty : MstMessageTypeEnum::ItemListBoxEmpty);
}

// ---- what it holds

bool ItemListBox::IsEquipType(Type type)
{
    return type == Type::EquipWeapon || type == Type::EquipSpirit || type == Type::EquipAccessory;
}

// The types for equipping can list an entry with id 0, the one to take gear off. If that is all
// there is, the list counts as empty.
bool ItemListBox::IsEmpty() const
{
    return _currentList.empty()
        || (IsEquipType(_it.Type) && _currentList.size() == 1 && _currentList.front().GetId() == 0);
}

// A caller can change the copy without touching the list. It takes effect once it is passed back
// through Initialize().
Ref<SortParam> ItemListBox::GetSortParam() const
{
    return _setting->SortParam ? MakeRef<App::SortParam>(*_setting->SortParam) : nullptr;
}

Ref<FilterParam> ItemListBox::GetFilterParam() const
{
    return _setting->FilterParam ? MakeRef<App::FilterParam>(*_setting->FilterParam) : nullptr;
}

std::vector<Handle<ItemListItem>> ItemListBox::GetItemListItems() const
{
    std::vector<Handle<ItemListItem>> cells;
    // The grid also holds objects that are switched off at the moment. They are skipped, so that
    // marks don't go to cells nobody sees.
    for (const Handle<SceneObject>& object : _endlessGrid->GetItemList())
        if (const auto cell = object && object->IsActive() ? object->Get<ItemListItem>() : nullptr)
            cells.push_back(cell);
    return cells;
}

// Type and id must both match, because ids of different kinds may be equal. 0 is the id of an
// entry without a thing, so it finds nothing.
std::vector<Handle<ItemListItem>> ItemListBox::GetItems(ItemType type, int64_t id) const
{
    auto cells = GetItemListItems();
    std::erase_if(
        cells, [&](const auto& cell) { return id == 0 || cell->GetItemType() != type || GetShownId(*cell) != id; });
    return cells;
}

List<Ref<WeaponData>> ItemListBox::GetCurrentWeaponList() const { return GetRecords(_currentList, &ItemData::Weapon); }
List<Ref<SpiritData>> ItemListBox::GetCurrentSpiritList() const { return GetRecords(_currentList, &ItemData::Spirit); }
List<Ref<AccessoryData>> ItemListBox::GetCurrentAccessoryList() const
{
    return GetRecords(_currentList, &ItemData::Accessory);
}

Parties ItemListBox::GetEditedPartys() const
{
    const bool isWallDefense = _it.QuestInfo && _it.QuestInfo->EventType == MstEventTypeEnum::WallDefense;
    // The edited party comes first and is taken from _it.Party. Its counterpart in LocalPartys is
    // left out by number: with party 2 edited and 1, 2 and 3 on the screen, the result is 2, 1, 3.
    // Without an edited party no others are added.
    Parties partys{_it.Party};
    if (isWallDefense)
        std::ranges::copy_if(_it.LocalPartys, std::back_inserter(partys),
            [this](const auto& party) { return party && _it.Party && party->PartyNo != _it.Party->PartyNo; });
    return partys;
}

Ref<PlayerStyleData> ItemListBox::GetWearer(const GearPiece& piece) const
{
    return GetStyleData(QueryContext().User(), GetEquipStyleId(piece, GetEditedPartys()));
}

Ref<PlayerStyleData> ItemListBox::GetEquipStyleData(const WeaponData* weapon) const { return GetWearer(weapon); }
Ref<PlayerStyleData> ItemListBox::GetEquipStyleData(const SpiritData* spirit) const { return GetWearer(spirit); }
Ref<PlayerStyleData> ItemListBox::GetEquipStyleData(const AccessoryData* accessory) const
{
    return GetWearer(accessory);
}

bool ItemListBox::IsEquipProtection(const SpiritData* spirit) const
{
    return std::ranges::any_of(
        GetEditedPartys(), [spirit](const auto& party) { return IsEquipProtectionParty(spirit, party); });
}

// ---- marks

void ItemListBox::AddCheckIds(int64_t id)
{
    if (id > 0 && !IsListed(_it.CheckIds, id))
        _it.CheckIds.push_back(id);
}

void ItemListBox::SetSelectTarget(ItemType type, int64_t id, bool enable, bool only)
{
    // Clearing comes first, since it empties CheckIds too and would otherwise remove the new mark.
    // From {5, 9}, selecting 12 with only set leaves {12} if 12 is in sight, and nothing if it
    // isn't.
    if (only)
        SetSelectedAll(false);
    // Done outside the loop over the cells, so a mark can be removed even when its entry is
    // scrolled out of sight.
    if (!enable)
        RemoveCheckIds(id);
    for (const auto& cell : GetItems(type, id))
    {
        cell->SetSelected(enable);
        if (enable)
            AddCheckIds(id);
    }
}

void ItemListBox::SetSelectedAll(bool enable)
{
    if (_currentList.empty())
        return;
    if (!enable)
    {
        _it.CheckIds.clear();
        _it.GridFocusIdx = 0; // it isn't chosen any more
    }
    for (const auto& cell : GetItemListItems())
        cell->SetSelected(enable);
}

// A new check mark starts at the time of one that is already running, so that they pulse together.
// With none checked it starts at 0.
float ItemListBox::GetCheckTime() const
{
    const auto cells = GetItemListItems();
    const auto checked = std::ranges::find_if(cells, [](const auto& cell) { return cell->IsCheck(); });
    return checked == cells.end() ? 0 : (*checked)->GetCheckAnimationNormalizedTime();
}

// CheckIds stays unchanged, and OnUpdateItem() draws from CheckIds when a cell is filled again.
// For a mark that should survive scrolling, call AddCheckIds() or RemoveCheckIds() as well.
void ItemListBox::SetCheckTarget(ItemType type, int64_t id, bool enable, const Text& text)
{
    for (const auto& cell : GetItems(type, id))
        cell->SetCheckMarkForDismantle(enable, text, GetCheckTime());
}

// The chosen numbers of stones stay; ClearSelectNum() resets those.
void ItemListBox::ClearCheckMark()
{
    _it.CheckIds.clear();
    for (const auto& cell : GetItemListItems())
        cell->SetCheckMarkForDismantle(false);
}

void ItemListBox::SetEquipTarget(ItemType type, int64_t id, bool enable, bool isOnly)
{
    if (isOnly)
        for (const auto& cell : GetItemListItems())
            cell->SetEquipEnable(false);
    for (const auto& cell : GetItems(type, id))
        cell->SetEquipEnable(enable);
}

void ItemListBox::SetCharaIconTarget(ItemType type, int64_t id, int64_t styleId, bool enable)
{
    for (const auto& cell : GetItems(type, id))
        cell->SetCharaIconEnable(enable, styleId);
}

void ItemListBox::SetDispTextTarget(ItemType type, int64_t id, bool enable, bool isBase, const Text& text, bool isOnly)
{
    if (id == 0)
        return;
    if (isOnly)
        ClearDispText();
    const auto cells = GetItems(type, id);
    for (const auto& cell : cells)
        cell->SetDisplayText(enable, isBase, text);
    // The text is kept by id so that OnUpdateItem() can restore it when the entry comes back into
    // sight. A first text needs a visible cell, a later one only replaces what is kept, and
    // removing works out of sight too.
    if (!enable)
        _dispTexts.erase(id);
    else if (!cells.empty() || _dispTexts.contains(id))
        _dispTexts[id] = text;
}

void ItemListBox::ClearDispText()
{
    _dispTexts.clear();
    for (const auto& cell : GetItemListItems())
        cell->SetDisplayText(false, false, "");
}

// ---- stones

void ItemListBox::SubSelectNum(int64_t stoneId, int64_t count)
{
    // A stone that was never added stays without an entry. Without this test the subtraction would
    // create one with a negative number.
    if (_selectNums.contains(stoneId))
        _selectNums[stoneId] -= count;
}

int64_t ItemListBox::GetSelectNum(int64_t stoneId) const { return Find(_selectNums, stoneId); }

void ItemListBox::UpdateMagicStoneDispNum()
{
    for (const auto& [stoneId, num] : _selectNums)
        if (num >= 1)
            for (const auto& cell : GetItems(ItemType::MagicStone, stoneId))
                ShowDispParam(*cell);
}

// ---- cells

void ItemListBox::OnUpdateItem(int index, SceneObject* object)
{
    const auto found = object->Get<ItemListItem>();
    // The index comes from the grid and is checked against the present list, which may have become
    // shorter.
    if (!found || index < 0 || size_t(index) >= _currentList.size())
        return;
    ItemListItem& cell = *found;
    const ItemData& entry = _currentList[size_t(index)];
    // Set for each entry, even to null, because the cell may have shown something else before.
    // Taps on weapons reach the screen through the parent passed in ShowWeapon().
    cell.OnTapItem = entry.Weapon ? nullptr : _it.OnTapItem;
    cell.OnPressItem = entry.Weapon || entry.Monolith ? nullptr : _it.OnPressItem;
    cell.SetIndex(index);
    // The cover of the previous entry has to go before the functions below put on a new one.
    cell.SetCover(false);
    if (entry.Weapon)
        ShowWeapon(cell, entry.Weapon);
    else if (entry.Spirit)
        ShowSpirit(cell, entry.Spirit);
    else if (entry.Accessory)
        ShowAccessory(cell, entry.Accessory);
    else if (entry.Monolith)
        cell.SetMonolith(entry.Monolith);
    else if (entry.MagicStone)
        ShowMagicStone(cell, entry);
    else
        cell.SetRemove();
    const auto text = _dispTexts.find(entry.GetId());
    if (text != _dispTexts.end())
        cell.SetDisplayText(true, true, text->second);
    // Comes last, because it looks at what the cell holds now.
    ShowDispParam(cell);
}

void ItemListBox::ShowWeapon(ItemListItem& cell, const Ref<WeaponData>& weapon) const
{
    const bool isEdit = _it.Type == Type::EquipWeapon, isChecked = IsListed(_it.CheckIds, weapon->UniqueIdx);
    cell.SetWeapon(_parent,
        {.Weapon = weapon,
            .PartyData = _it.Party,
            .LocalPartys = _it.LocalPartys,
            .QuestInfo = _it.QuestInfo,
            .EventTimeInfoList = _events,
            .IsEdit = isEdit});
    const auto item = cell.GetWeaponItem();
    item->SetComBadge(_it.Type == Type::LimitBreakWeapon && IsLimitBreakable(weapon));
    // Dismantling uses the check mark further down instead of the selection.
    if (_it.Type != Type::DismantleWeapon)
        cell.SetSelected(isChecked);
    switch (_it.Type)
    {
    case Type::EquipWeapon:
        cell.SetDispCaution(
            !IsCanEquip(weapon, FieldOf(_it.Style, &PlayerStyleData::StyleId)), CautionType::LevelNotEnough);
        break;
    case Type::UpgradeWeapon: cell.SetDispCaution(IsMaxUpgradeCnt(weapon, Master())); break;
    case Type::LimitBreakMaterialWeapon: ShowCover(cell, weapon); break;
    case Type::SetMagicStoneWeapon:
        // The rescue party comes before the missing slots: a weapon with no slots that is in such
        // a party shows the message, one outside it a cover without text.
        if (IsEquipRescueParty(weapon))
            cell.SetCover(true, Message::Get(MstMessageTypeEnum::InRescueParty));
        else
            cell.SetCover(GetMagicStoneSlotNum(weapon, Master()) < 1, "");
        break;
    case Type::DismantleWeapon:
        cell.SetFrameColor(GetDismantleMaterial(weapon, Master()));
        cell.SetCheckColor(GetDismantleMaterial(weapon, Master()));
        cell.SetCheckMarkForDismantle(isChecked);
        // One reason is shown at a time: the lock first, then the rarity, then the rescue party. A
        // locked weapon therefore skips this branch, and ShowCover() gives it the lock.
        if (!weapon->IsLock && IsKeptFromDismantling(weapon))
            cell.SetCover(true, Message::Get(MstMessageTypeEnum::CantWeaponDismantleForRarity));
        else
            ShowCover(cell, weapon);
        break;
    default: break;
    }
}

void ItemListBox::ShowSpirit(ItemListItem& cell, const Ref<SpiritData>& spirit) const
{
    const auto cells = GetItemListItems();
    // A spirit that scrolls in takes over the alpha of one that is already animated, so they blend
    // in step. With none animated it starts at 1.
    const auto blinking = std::ranges::find_if(cells, [](const auto& other) { return other->IsAnimation(); });
    const bool isEdit = _it.Type == Type::EquipSpirit, isChecked = IsListed(_it.CheckIds, spirit->UniqueIdx);
    cell.SetSpirit({.Spirit = spirit,
        .PartyData = _it.Party,
        .LocalPartys = _it.LocalPartys,
        .QuestInfo = _it.QuestInfo,
        .EventTimeInfoList = _events,
        .IsEdit = isEdit,
        .CurrentAnimationAlpha = blinking == cells.end() ? 1 : (*blinking)->CurrentAnimationAlpha()});
    const auto item = cell.GetSpiritItem();
    if (_it.Type != Type::DismantleSpirit)
        cell.SetSelected(isChecked);
    switch (_it.Type)
    {
    case Type::EquipSpirit: cell.SetDispCaution(_it.Style && !IsTarget(spirit, _it.Style, Master())); break;
    case Type::UpgradeSpirit:
        item->SetDisableCover(IsMaxLevel(spirit, Master()));
        // Set after the cover, so the button ends up on even for a spirit at its highest level.
        item->SetButton(true);
        break;
    case Type::DismantleSpirit:
        cell.SetCheckMarkForDismantle(isChecked);
        // Locked spirits are handled here with a cover of their own, so the ShowCover() below is
        // left with the rescue party alone.
        if (spirit->IsLock || IsKeptFromDismantling(spirit))
            cell.SetSpiritCantDismantleCover(true, spirit->IsLock);
        else
            ShowCover(cell, spirit);
        break;
    case Type::LimitBreakSpirit:
        item->SetComBadge(IsLimitBreakable(spirit));
        item->SetDisableCover(IsMaxLimitBreakCount(spirit));
        break;
    case Type::LimitBreakMaterialSpirit:
        // A spirit that has evolved even once is covered as material, whether or not it is locked.
        item->SetDisableCover(spirit->EvolutionCnt > 0);
        ShowCover(cell, spirit);
        break;
    case Type::EvolutionSpirit:
        item->SetDisableCover(IsMaxEvolution(spirit));
        item->SetComBadge(IsEvolvable(spirit));
        break;
    case Type::AddMaxLvSpirit: item->SetDisableCover(IsMaxAddMaxLvCount(spirit, QueryContext().Now(), Master())); break;
    default: break;
    }
}

void ItemListBox::ShowAccessory(ItemListItem& cell, const Ref<AccessoryData>& accessory) const
{
    const bool isEdit = _it.Type == Type::EquipAccessory, isChecked = IsListed(_it.CheckIds, accessory->UniqueIdx);
    cell.SetAccessory({.Accessory = accessory,
        .PartyData = _it.Party,
        .LocalPartys = _it.LocalPartys,
        .QuestInfo = _it.QuestInfo,
        .EventTimeInfoList = _events,
        .IsEdit = isEdit});
    // Each type other than EquipAccessory goes on below and is drawn with check marks, not just
    // DismantleAccessory.
    if (isEdit)
    {
        cell.SetSelected(isChecked);
        return;
    }
    cell.SetFrameColor(MstWeaponMaterialEnum::Invalid);
    cell.SetCheckColor(MstWeaponMaterialEnum::Invalid);
    cell.SetCheckMarkForDismantle(isChecked);
    ShowCover(cell, accessory);
}

void ItemListBox::ShowMagicStone(ItemListItem& cell, const ItemData& entry) const
{
    using DispParam = MagicStoneListItem::DispParam;
    const bool isEquip = _it.Type == Type::EquipMagicStone, isChecked = IsListed(_it.CheckIds, entry.GetId());
    // Read before the cell is filled, since this cell may itself be among those in sight.
    const float checkTime = GetCheckTime();
    cell.SetMagicStone({.MagicStone = entry.MagicStone,
        .DispParam = isEquip ? DispParam::RemainNum : DispParam::SelectNum,
        .EquipNumDict = _equipNums});
    if (_it.Type == Type::MagicStoneRecycle)
    {
        const Text times = Message::Get(MstMessageTypeEnum::MultiplicationSign);
        // With 3 chosen the mark reads as the multiplication sign followed by 3. A stone without
        // an entry in _selectNums gets a mark without text.
        cell.SetCheckMarkForDismantle(isChecked,
            _selectNums.contains(entry.GetId()) ? Text(times + std::to_string(GetSelectNum(entry.GetId()))) : Text(),
            checkTime);
    }
    else
        cell.SetSelected(isChecked);
    if (isEquip)
        cell.GetMagicStoneItem()->SetDisableCover(!entry.CanEquip, entry.CanEquip);
}

// Without a weapon the id is 0, for which GetItems() finds no cell, so nothing happens.
void ItemListBox::SetWeaponDispParamTarget(const WeaponData* weapon)
{
    for (const auto& cell : GetItems(ItemType::Weapon, weapon ? weapon->UniqueIdx : 0))
        ShowDispParam(*cell, true);
}

// The corner of a cell shows the value the list is sorted by. Stones differ in two types: for
// equipping they show what remains, for recycling how many are chosen.
void ItemListBox::ShowDispParam(ItemListItem& cell, bool force) const
{
    using Corner = CommonIconParam::Setting;
    const App::SortParam* sort = _setting->SortParam;
    if (const auto weapon = cell.GetWeaponItem())
        weapon->SetDispParam(Corner::WeaponSetting::GetDispParam(sort), force);
    else if (const auto spirit = cell.GetSpiritItem())
        spirit->SetDispParam(Corner::SpiritSetting::GetDispParam(sort));
    else if (const auto accessory = cell.GetAccessoryItem())
        accessory->SetDispParam(Corner::AccessorySetting::GetDispParam(sort));
    else if (const auto stone = cell.GetMagicStoneItem())
    {
        using DispParam = MagicStoneListItem::DispParam;
        const int64_t id = GetShownId(cell), chosen = GetSelectNum(id), equipNum = Find(_equipNums, id);
        if (_it.Type == Type::EquipMagicStone)
            stone->SetDispParam(DispParam::RemainNum, 0, equipNum);
        else if (_it.Type == Type::MagicStoneRecycle)
        {
            stone->SetDispParam(DispParam::SelectNum, chosen, equipNum);
            // Covered once the whole stock is chosen: with a Count of 5, choosing 4 leaves the
            // stone open and choosing 5 covers it.
            stone->SetDisableCover(chosen >= stone->GetMagicStoneData()->Count, true);
        }
        else
            stone->SetDispParam(Corner::MagicStoneSetting::GetDispParam(sort));
    }
}

} // namespace App
