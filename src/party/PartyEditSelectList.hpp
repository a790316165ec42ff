#pragma once
#include "hub/party/CharacterParameter.hpp"
#include "hub/party/PartyEditMode.hpp"
#include "kit/lists/SortFilter.hpp"
#include "party/PartyEditSelectItem.hpp"
#include "ui/BackKey.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

struct PartyCandidate // one of the two
{
    Ref<PlayerStyleData> Style;
    Ref<SpiritData> Spirit;
    std::shared_ptr<const CharacterParameter> Parameter; // when the list is sorted by what somebody is capable of
};

// Who could stand in a place of a party, or which spirit could protect it: party/PartyEditSelectList.json
class PartyEditSelectList final : public SortFilter<PartyCandidate>
{
public:
    enum class ItemType
    {
        Character,
        Spirit
    };
    struct Setting
    {
        PartyEditSelectList::ItemType ItemType = ItemType::Character;
        Ref<PartyData> Party; // that is edited, among
        Parties LocalPartys;
        int64_t SelectedId = 0; // what stands in the place: a style's id, a spirit's unique index; 0 for nothing
        int64_t GuestCharaId = 0; // of the player's own, who can't stand there twice
        PartyEditMode Mode = PartyEditMode::Edit;
        Ref<const PartyEditQuestInfo> QuestInfo;
    };

    Callback<void(Ref<PlayerStyleData>)> OnTapStyle, OnPressStyle;
    Callback<void(Ref<SpiritData>)> OnTapSpirit, OnPressSpirit;
    Callback<void()> OnTapRemove, OnClose; // the player leaves it

    void Open(Setting setting);
    void Close() { GetSceneObject()->SetActive(false); }
    bool IsOpen() const { return GetSceneObject()->IsActive(); }
    void ReCreate(); // after changes of what the player has

    bool IsReady() const { return IsOpen() && !_endlessGrid->GetItemList().empty(); }
    Handle<PartyEditSelectItem> GetStyleListItem(int64_t styleId) const; // none when it isn't in view

    List<Ref<PlayerStyleData>> GetStyleList() const; // in the order of the list
    // The unique indices of those that lead on to each other: the first of each kind. None when this isn't one of them.
    List<int64_t> GetSpiritIds(const SpiritData& spirit) const;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenEnabled() override
    {
        _backKey.Push(this, {this, [this] { OnClose(); }});
    }
    void WhenDisabled() override { _backKey.Pop(this); }
    void Filter(const FilterParam* filter) override;
    void Sort(const App::SortParam& sort) override;
    void Save() override;
    bool HasTapWhenLeft() const override { return false; }

    bool IsSpiritList() const { return _it.ItemType == ItemType::Spirit; }
    List<PartyCandidate> GetCandidates() const;
    bool CanStandThere(const Ref<PlayerStyleData>& style) const;
    void ShowItems();
    void OnUpdateItem(int index, SceneObject* cell);

    Handle<QelUIEndlessGrid> _endlessGrid;
    Handle<SceneObject> _emptyText;
    Handle<SceneObject> _awayNote; // why some of them can't join
    Handle<Label> _title;
    Handle<AppButton> _removeButton, _closeButton;

    Setting _it;
    int64_t _firstId = 0; // who stands there now comes first in a new list, until the player turns it round
    Ref<const EventTimeInfoList> _events;
    BackKeyUtil _backKey;
};

} // namespace App
