/*
 * Checks the list box for gear: which entries a type offers, how they are sorted and filtered,
 * which marks they keep and whom they are worn by. GetEntries gives the entries of a setting
 * before sorting, and Initialize takes the same setting, sorts and shows the result, so the tests
 * compare CurrentList as a string of ids. Cells exist only for entries near the visible part,
 * which is why looking one up may give null. The fixture begins with a known player, then makes
 * the list and fetches the style used for equipping.
 */
#include "core/util/SceneObjectExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "kit/lists/ItemListBox.hpp"
#include "kit/lists/ItemListKind.hpp"
#include "storage/AppPrefs.hpp"
#include "tests/hub/HubCanvasTest.hpp"

using namespace App;

namespace
{

using Type = ItemListBox::Type;
using By = SortParam::Type;

// Two cutlasses, one of them locked and at its best, an umbrella with a place for a stone, and a hatchet of three
// stars; three Glims, two trinkets, and glass of two kinds.
constexpr const char* Owner = R"({"Player": {
    "Weapons": [{"StockIdx": 101, "UniqueIdx": 101, "WeaponId": 1000, "Grade": 1, "UpgradeCnt": 3},
        {"StockIdx": 102, "UniqueIdx": 102, "WeaponId": 1000, "Grade": 1, "UpgradeCnt": 10, "IsLock": true},
        {"StockIdx": 103, "UniqueIdx": 103, "WeaponId": 3001, "Grade": 1},
        {"StockIdx": 104, "UniqueIdx": 104, "WeaponId": 6001, "Grade": 1}],
    "Spirits": [{"StockIdx": 201, "UniqueIdx": 201, "SpiritId": 40001, "Lv": 5, "NextExp": 50, "LimitBreakCnt": 5},
        {"StockIdx": 202, "UniqueIdx": 202, "SpiritId": 40002, "Lv": 9, "NextExp": 50, "EvolutionCnt": 2},
        {"StockIdx": 203, "UniqueIdx": 203, "SpiritId": 40003, "Lv": 7, "NextExp": 50, "IsLock": true}],
    "Accessorys": [{"StockIdx": 301, "UniqueIdx": 301, "AccessoryId": 70001}, {"StockIdx": 302, "UniqueIdx": 302, "AccessoryId": 70003}],
    "MagicStoneDatas": [{"MagicStoneId": 210001, "Count": 2}, {"MagicStoneId": 210003, "Count": 0}]}})";

class ItemListBoxTest : public HubCanvasTest
{
protected:
    void SetUp() override
    {
        HubCanvasTest::SetUp();
        Begin(Owner);
        _list = Make<ItemListBox>("crew/ItemListBox");
        _style = GetStyleData(&_hub->User(), 1101000);
    }
    // Each thing by its id, without those that were there before the test; "-" can't be chosen.
    static std::string Name(const List<ItemListEntry>& entries)
    {
        std::string all;
        // Ids of the added things start at 101, so smaller ones belong to the player's initial
        // stock and are left out. Id 0 is kept because the equip lists begin with an entry that
        // has no item.
        for (const ItemListEntry& entry : entries)
            if (const int64_t id = entry.GetId(); id == 0 || id > 100)
                all += (all.empty() ? "" : " ") + std::to_string(id) + (entry.IsSelectable ? "" : "-");
        return all;
    }
    // The setting is taken by value, since its sort order is overwritten here.
    std::string Show(ItemListBox::Setting setting, By type, bool ascending = false) const
    {
        setting.SortParam = MakeRef<SortParam>(type, ascending);
        _list->Initialize(nullptr, setting);
        return Name(_list->CurrentList());
    }
    Handle<ItemListItem> GetCell(int64_t id) const
    {
        // The list needs a frame to place its cells before they are searched.
        FrameLoop::RunFrame();
        // A cell knows only its index, and the id is found through the current list. Null means
        // that the entry has no cell at the moment.
        for (const auto& cell : _list->GetItemListItems())
            if (_list->CurrentList()[size_t(cell->GetIndex())].GetId() == id)
                return cell;
        return nullptr;
    }
    static bool IsShown(const Handle<ItemListItem>& cell, const std::string& mark)
    {
        return FindObjectInChildren(cell->GetSceneObject(), mark)->IsActiveInTree();
    }

    Handle<ItemListBox> _list;
    Ref<PlayerStyleData> _style;
};

} // namespace

TEST_F(ItemListBoxTest, ListsWhatEachTypeIsFor)
{
    // An unsuitable item is either left out or kept and barred. EquipWeapon omits 103 and 104,
    // which the style can't use, while UpgradeWeapon keeps 102, already at 10 upgrades, but as
    // "102-". A stone with a count of 0 is left out.
    const struct
    {
        Type Kind;
        const char* Entries;
    } cases[] = {
        {Type::Item, ""},
        {Type::Weapon, "101 102 103 104"},
        {Type::EquipWeapon, "0 101 102"},
        {Type::UpgradeWeapon, "101 102- 103 104"},
        {Type::DismantleWeapon, "101 102 103 104"},
        {Type::LimitBreakWeapon, "101 102 103 104"},
        {Type::SetMagicStoneWeapon, "101- 102- 103 104"},
        {Type::Spirit, "201 202 203"},
        {Type::EquipSpirit, "0 201 202 203"},
        {Type::LimitBreakSpirit, "201- 202 203"},
        {Type::LimitBreakMaterialSpirit, "201 202- 203"},
        {Type::EvolutionSpirit, "201 202- 203"},
        {Type::EquipAccessory, "0 301 302"},
        {Type::DismantleAccessory, "301 302"},
        {Type::MagicStone, "210001"},
    };
    for (const auto& one : cases)
        EXPECT_EQ(Name(GetEntries({.Type = one.Kind, .Style = _style})), one.Entries) << int(one.Kind);

    EXPECT_EQ(Name(GetEntries({.Type = Type::EquipSpirit})), "") << "nobody is to be equipped";
    // The two lists match different ids: FilterIds keeps weapon 1000, which is 101 and 102, and
    // IgnoreIds then removes the piece 101.
    EXPECT_EQ(Name(GetEntries({.Type = Type::Weapon, .IgnoreIds = {101}, .FilterIds = {1000}})), "102");
    EXPECT_THROW(GetKind(Type(23)), std::out_of_range);
}

TEST_F(ItemListBoxTest, SortsWhatCanBeChosenToTheFront)
{
    EXPECT_EQ(Show({.Type = Type::Weapon}, By::Index), "104 103 102 101");
    // The counts are 3, 10, 0 and 0. Equal ones stay in the order of their ids.
    EXPECT_EQ(Show({.Type = Type::Weapon}, By::UpgradeCount), "102 101 103 104");
    // By count 102 would come first. The lock sends it to the end, although the entry itself stays
    // selectable.
    EXPECT_EQ(Show({.Type = Type::DismantleWeapon}, By::UpgradeCount), "101 103 104 102") << "it is locked";
    EXPECT_EQ(Show({.Type = Type::UpgradeWeapon}, By::UpgradeCount), "101 103 104 102-");
    // The entry without an item stays in front in both directions; only the trinkets behind it
    // change places.
    EXPECT_EQ(Show({.Type = Type::EquipAccessory, .Style = _style}, By::Attack), "0 302 301");
    EXPECT_EQ(Show({.Type = Type::EquipAccessory, .Style = _style}, By::Attack, true), "0 301 302");
}

TEST_F(ItemListBoxTest, RemembersMarksOfWhatItShows)
{
    using enum ItemListItem::ItemType;
    Show({.Type = Type::Weapon, .CheckIds = {101}}, By::Index);
    EXPECT_TRUE(IsShown(GetCell(101), "Selected"));
    // The last argument clears the other marks, so 101 loses its own.
    _list->SetSelectTarget(Weapon, 103, true, true);
    EXPECT_EQ(_list->GetCheckIds(), (std::vector<int64_t>{103}));
    EXPECT_TRUE(IsShown(GetCell(103), "Selected") && !IsShown(GetCell(101), "Selected"));
    // Neither call may add a mark: 999 is not in the list, and 104 is a weapon, not a spirit.
    _list->SetSelectTarget(Weapon, 999, true, false);
    _list->SetSelectTarget(Spirit, 104, true, false);
    EXPECT_EQ(_list->GetCheckCount(), 1) << "nothing like that is in sight";
    // The cells are made anew, so the mark has to come back from the stored ids.
    _list->ReCreateList();
    EXPECT_TRUE(IsShown(GetCell(103), "Selected"));

    _list->SetDispTextTarget(Weapon, 104, true, false, "two", false);
    _list->UpdateDispSort();
    EXPECT_TRUE(IsShown(GetCell(104), "Display"));
    Show({.Type = Type::DismantleWeapon}, By::Index);
    EXPECT_TRUE(IsShown(GetCell(102), "Cover")) << "a locked one can't be taken apart";
}

// Also where the wearer's cell is out of sight, or was never shown.
TEST_F(ItemListBoxTest, AsksTheEditedPartyWhoWearsSomething)
{
    // Both parties get spirit 201 as their main one and differ in number and weapon.
    const auto party = [](int32_t partyNo, int64_t weapon)
    {
        return MakeRef<PartyData>(PartyData{.PartyNo = partyNo,
            .Units = {MakeRef<PartyUnitData>(PartyUnitData{.WeaponUniqueIdx = weapon, .StyleId = 1101000})},
            .MainSpiritUniqueIdx = 201});
    };
    const auto weapon = [this](int64_t id) { return GetWeaponData(&_hub->User(), id); };
    ItemListBox::Setting setting{.Type = Type::EquipWeapon,
        .Style = _style,
        .Party = party(1, 104),
        .LocalPartys = {party(1, 104), party(2, 103)}};
    Show(setting, By::Index);
    // The list holds only 101 and 102 of the weapons here, so the wearer must be found through the
    // party and not through a cell.
    EXPECT_EQ(_list->GetEquipStyleData(weapon(104)), _style) << "an axe, which this style can't even use";
    EXPECT_FALSE(_list->GetEquipStyleData(weapon(103))) << "parties may share";
    EXPECT_TRUE(_list->IsEquipProtection(GetSpiritData(&_hub->User(), 201)));

    // In a wall defence the other local parties count as well, so 103, worn in party 2, now has a
    // wearer. The changed setting takes effect with the next Show.
    setting.QuestInfo = MakeRef<PartyEditQuestInfo>(PartyEditQuestInfo{.EventType = MstEventTypeEnum::WallDefense});
    Show(setting, By::Index);
    EXPECT_EQ(_list->GetEquipStyleData(weapon(103)), _style) << "those of a wall defence don't";
}

TEST_F(ItemListBoxTest, TheChosenOneStaysInSightWhenTheOrderTurns)
{
    const auto user = MakeRef<UserData>(_hub->User());
    // Adds 79 weapons, more than fit on the screen, so that the two ends of the list can't both
    // have cells.
    for (int64_t id = 501; id < 580; ++id)
        user->Weapons.push_back(MakeRef<WeaponData>(WeaponData{.StockIdx = id, .UniqueIdx = id, .WeaponId = 1000}));
    _hub->SetDirectUserData(user, {});
    const auto order = FindObjectInChildren(_list->GetSceneObject(), "OrderButton")->Get<AppButton>();
    for (const Type type : {Type::Weapon, Type::DismantleWeapon})
    {
        Show({.Type = type}, By::Index);
        // Index runs downwards at first, which puts 579 in front; turning the order sends it to
        // the far end.
        ASSERT_TRUE(GetCell(579));
        _list->SetSelectTarget(ItemListItem::ItemType::Weapon, 579, true, true);
        order->OnClick();
        // A list with a single choice scrolls along with it, while the one for dismantling stays
        // where it is.
        EXPECT_EQ(bool(GetCell(579)), type == Type::Weapon) << "what is taken apart is marked in any number";
    }
}

TEST_F(ItemListBoxTest, TheDeviceKeepsHowItWasSorted)
{
    // Saved before Initialize, whose setting names no order, so the stored one is used: ascending
    // by index, with the barred 102 last.
    SortParam(By::Index, true).Save("WeaponCustomUpgradeSortType");
    _list->Initialize(nullptr, {.Type = Type::UpgradeWeapon});
    EXPECT_EQ(Name(_list->CurrentList()), "101 103 104 102-");
    // The click turns the order and also stores it under the same key.
    FindObjectInChildren(_list->GetSceneObject(), "OrderButton")->Get<AppButton>()->OnClick();
    EXPECT_EQ(Name(_list->CurrentList()), "104 103 101 102-");
    EXPECT_EQ(AppPrefs::GetSortType("WeaponCustomUpgradeSortType"), std::pair(int32_t(By::Index), 1));

    const auto rare = MakeRef<FilterParam>();
    rare->RarityList = {3};
    _list->Initialize(nullptr, {.Type = Type::EquipWeapon, .Style = _style, .FilterParam = rare});
    // The hatchet has three stars, but the style can't use it, so only the entry without an item
    // remains. IsEmpty doesn't count that entry.
    EXPECT_EQ(Name(_list->CurrentList()), "0");
    EXPECT_TRUE(_list->IsEmpty() && _list->IsFiltering());
    // No filter is passed this time, and the one for weapons must not carry over to spirits.
    _list->Initialize(nullptr, {.Type = Type::EquipSpirit, .Style = _style});
    EXPECT_FALSE(_list->IsFiltering()) << "that was for weapons";
}
