#pragma once
#include "data/queries/user/PartyEquipExtensions.hpp"
#include "hub/party/PartyEditQuestInfo.hpp"
#include "kit/cells/ItemListItem.hpp"
#include "kit/lists/ItemListEntry.hpp"
#include "kit/lists/SortFilter.hpp"
#include "kit/marks/CommonCustomSelect.hpp"
#include "records/user/party.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

#include <map>

namespace App
{

// What a screen with an ItemListBox is asked before the dialog for sorting opens. With true it waits until the list is
// ready again.
struct IEventSystemItemListBox
{
    virtual ~IEventSystemItemListBox() = default;
    virtual bool OnTapSortFilter() = 0;
};

// The player's gear, to be picked from: templates/crew/ItemListBox.json. The type says what is listed, what can't be
// chosen, and where the device keeps how the player sorts and filters it.
//   _list->Initialize(GetSceneObject(), {.Type = ItemListBox::Type::EquipWeapon, .Style = _style, .Party = _party});
// Taps on weapons come to that object as IEventSystemWeaponItem, all others through the callbacks. What is marked goes
// by ItemListEntry::GetId().
class ItemListBox final : public SortFilter<ItemListEntry>
{
public:
    enum class Type : int32_t
    {
        Item, // nothing
        Weapon,
        Style,
        Spirit,
        Monolith,
        MagicStone,
        EquipWeapon, // those of the style's category
        EquipSpirit,
        EquipAccessory,
        EquipMagicStone,
        UpgradeWeapon,
        UpgradeSpirit,
        DismantleWeapon,
        DismantleSpirit,
        DismantleAccessory,
        LimitBreakWeapon,
        LimitBreakMaterialWeapon,
        LimitBreakSpirit,
        LimitBreakMaterialSpirit,
        EvolutionSpirit,
        AddMaxLvSpirit,
        MagicStoneRecycle,
        SetMagicStoneWeapon
    };
    using ItemData = ItemListEntry;
    using ItemType = ItemListItem::ItemType;

    struct Setting
    {
        ItemListBox::Type Type = ItemListBox::Type::Weapon;
        Ref<CharaData> Chara; // whose styles are listed
        Ref<PlayerStyleData> Style; // who is to be equipped: without it nothing is listed
        Ref<WeaponData> Weapon; // for whose slots the stones are
        int32_t MagicStoneSlotIndex = -1; // below 0: for any of them
        Ref<PartyData> Party; // that is being edited
        Parties LocalPartys; // as they stand on the screen; absent for those that are saved
        Ref<const PartyEditQuestInfo> QuestInfo; // what for

        List<int64_t> IgnoreIds; // left out; accessories and stones go by their ids in the design data here
        List<int64_t> FilterIds; // unless empty, only these ids of the design data
        List<int64_t> CheckIds; // marked from the start
        int64_t GridFocusIdx = 0; // scrolled to

        Ref<App::SortParam> SortParam; // without one: as before, for another type what the player last chose there
        Ref<App::FilterParam> FilterParam;

        Callback<void(ItemListItem*)> OnTapItem, OnPressItem;
        Callback<bool()> OnParentIdle; // false: the buttons over the list do nothing now
    };

    // ---- building

    void Initialize(const Handle<SceneObject>& parent, Setting setting);
    void ReCreateList(); // from what the player has now
    void RecreateEquipMagicStoneList(int32_t targetSlotIndex); // of the type EquipMagicStone alone
    bool IsReady() const { return _isInit && IsIdle(); }
    bool IsShowDialog() const { return !IsIdle(); }

    // For the next ReCreateList().
    void SetListType(Type type) { _it.Type = type; }
    void SetParty(const Ref<PartyData>& party) { _it.Party = party; }
    void SetLocalPartys(const Parties& partys) { _it.LocalPartys = partys; }
    void SetIgnoreIds(const List<int64_t>& ids) { _it.IgnoreIds = ids; }
    void SetFilterIds(const List<int64_t>& ids) { _it.FilterIds = ids; }
    void ClearFilterIds(); // both
    void SetGridFocusIndex(int64_t id) { _it.GridFocusIdx = id; }
    void SetHoldPosition(bool isHeld) { _holdPosition = isHeld; } // the next time only

    void UpdatePartyData(const Ref<PartyData>& party); // for cells that come into sight; none changes nothing
    void SetScrollEnabled(bool isEnabled) { _endlessGrid->IsHeld = !isEnabled; }
    void ClearEndlessGrid() { _endlessGrid->SetMaxItemCount(0); }

    // ---- what it holds

    bool IsEmpty() const; // "take off" alone doesn't count
    bool IsFiltering() const { return IsChange(_setting->FilterParam, nullptr); }
    Type GetListType() const { return _it.Type; }
    static bool IsEquipType(Type type);
    Ref<App::SortParam> GetSortParam() const; // copies
    Ref<App::FilterParam> GetFilterParam() const;
    std::vector<Handle<ItemListItem>> GetItemListItems() const; // the cells in sight
    List<Ref<WeaponData>> GetCurrentWeaponList() const; // in the order shown
    List<Ref<SpiritData>> GetCurrentSpiritList() const;
    List<Ref<AccessoryData>> GetCurrentAccessoryList() const;

    // Who wears it in the party that is edited, in a wall defence in any of its parties. None for nobody.
    Ref<PlayerStyleData> GetEquipStyleData(const WeaponData* weapon) const;
    Ref<PlayerStyleData> GetEquipStyleData(const SpiritData* spirit) const;
    Ref<PlayerStyleData> GetEquipStyleData(const AccessoryData* accessory) const;
    bool IsEquipProtection(const SpiritData* spirit) const; // as a party's own

    // ---- what is selected, or checked among several

    // Only what is in sight can be selected. With `only` nothing else stays so.
    void SetSelectTarget(ItemType type, int64_t id, bool enable, bool only);
    void SetSelectedAll(bool enable);
    void SetCheckTarget(ItemType type, int64_t id, bool enable, const Text& text); // on its cell alone
    void ClearCheckMark();
    void SetCheckIds(const List<int64_t>& ids) { _it.CheckIds = ids; }
    void AddCheckIds(int64_t id); // 0 is none
    void RemoveCheckIds(int64_t id) { std::erase(_it.CheckIds, id); }
    const List<int64_t>& GetCheckIds() const { return _it.CheckIds; }
    int32_t GetCheckCount() const { return int32_t(_it.CheckIds.size()); }

    // ---- other marks; the first two last as long as the cell is in sight

    void SetEquipTarget(ItemType type, int64_t id, bool enable, bool isOnly);
    void SetCharaIconTarget(ItemType type, int64_t id, int64_t styleId, bool enable);
    void SetDispTextTarget(ItemType type, int64_t id, bool enable, bool isBase, const Text& text, bool isOnly);
    void ClearDispText();

    // ---- how many of a stone are chosen

    void AddSelectNum(int64_t stoneId, int64_t count) { _selectNums[stoneId] += count; }
    void SubSelectNum(int64_t stoneId, int64_t count);
    int64_t GetSelectNum(int64_t stoneId) const;
    void ClearSelectNum() { _selectNums.clear(); }
    void UpdateMagicStoneDispNum();

    // ---- what it is sorted by

    void UpdateDispSort(); // after a change of what that depends on
    void SetWeaponDispParamTarget(const WeaponData* weapon); // the same for one cell

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    void Filter(const FilterParam* filter) override;
    void Sort(const App::SortParam& sort) override;
    bool CanArrange() const override { return IsReady() && (!_it.OnParentIdle || _it.OnParentIdle()); }
    void Save() override;
    bool HasTapWhenLeft() const override { return false; }
    bool AskParent() const;

    void Build();
    int64_t GetFocusId() const; // the only one that is chosen, else what the screen names
    void ShowItems();
    void ShowCount();
    void ShowEmpty();

    Parties GetEditedPartys() const;
    Ref<PlayerStyleData> GetWearer(const GearPiece& piece) const;

    void OnUpdateItem(int index, SceneObject* object);
    void ShowWeapon(ItemListItem& cell, const Ref<WeaponData>& weapon) const;
    void ShowSpirit(ItemListItem& cell, const Ref<SpiritData>& spirit) const;
    void ShowAccessory(ItemListItem& cell, const Ref<AccessoryData>& accessory) const;
    void ShowMagicStone(ItemListItem& cell, const ItemData& entry) const;
    void ShowDispParam(ItemListItem& cell, bool force = false) const;
    std::vector<Handle<ItemListItem>> GetItems(ItemType type, int64_t id) const; // that show it; none for 0
    float GetCheckTime() const; // of a mark that pulses already

    Handle<SceneObject> _parent, _nullEmpty;
    Handle<SceneObject> _noSpirit, _noAccessory, _noMagicStone; // below the text, for whoever has none at all
    Handle<Label> _emptyText;
    Handle<CommonCustomSelect> _commonCustomSelect; // how many the player has, of how many that may be
    Handle<QelUIEndlessGrid> _endlessGrid;

    Setting _it;
    bool _isInit = false;
    Ref<const EventTimeInfoList> _events;
    std::map<int64_t, int64_t> _equipNums, _selectNums; // by the stone's id: how many are set on weapons, are chosen
    std::map<int64_t, Text> _dispTexts; // by the thing's id
    bool _isNewList = false, _isArranged = false, _holdPosition = false;
};

} // namespace App
