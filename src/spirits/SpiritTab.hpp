#pragma once
#include "dialogs/TaskComponent.hpp"
#include "kit/lists/ItemListBox.hpp"
#include "kit/panels/SpiritCustomInfo.hpp"

namespace App
{

class SpiritCustomSequence;

// A tab of the workshop for spirits: a list of them, a panel about the chosen one, and what can be done to it. The
// workshop makes the tab when the player first goes there, opens it anew every time, and asks it to step back. Whatever
// takes a while is a routine of the tab, one at a time; in between the player has a choice.
class SpiritTab : public TaskComponent, public IEventSystemItemListBox
{
public:
    void SetParent(const Handle<SpiritCustomSequence>& parent) { _parent = parent; }
    virtual Routine Open(Ref<SpiritData> spirit); // with that one chosen, if there is one
    virtual Routine Close();
    virtual void Back(); // out of the tab, unless it has a step of its own to go back
    bool IsIdle() const override;
    bool IsExecute() const { return _isExecute; } // something that the opener of the workshop should know

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    // What is chosen. The panel knows it; a change of the player's data replaces the record.
    const Ref<SpiritData>& GetSpirit() const { return _spiritCustomInfo->GetSpiritData(); }
    void SetSpirit(const Ref<SpiritData>& spirit); // none: nothing
    void ShowInfo(const Ref<SpiritData>& spirit); // without a mark in the list; its panel comes with the first one
    void HideInfo();
    virtual void ShowChoice() {} // in whatever depends on it

    virtual void ShowList() = 0;
    // Sorted and filtered so until the player has chosen otherwise.
    void FillList(ItemListBox* list, ItemListBox::Setting setting, const SortParam& sort = {SortParam::Type::Rarity},
        const FilterParam& filter = {});
    virtual void OnTapItem(const Ref<SpiritData>& spirit) { SetSpirit(spirit); }
    void ShowListAgain(const Ref<SpiritData>& spirit); // built anew around the chosen one
    void ForgetHidden(); // once the player's filter hides what is chosen
    virtual void WhenChanged(); // a lock, here or in the window about a spirit

    bool OnTapSortFilter() override { return IsIdle(); }
    void ShowInformation(const Ref<SpiritData>& spirit, const List<Ref<SpiritData>>& others = {});
    void BindInfo(SpiritCustomInfo* info); // so that its buttons work
    Routine ChangeLock(Handle<SpiritCustomInfo> info);

    Handle<SpiritCustomSequence> _parent;
    Handle<ItemListBox> _itemListBox;
    Handle<SpiritCustomInfo> _spiritCustomInfo;
    Handle<ClipPlayer> _rootAnimation; // "Default" and "Out"; "LimitBreakOut" and "LimitBreakIn" round what comes of it
    SpiritCustomInfo::Mode _infoMode = SpiritCustomInfo::Mode::Normal;
    bool _isExecute = false;

private:
    Routine ShowInformationAndRefresh(Ref<SpiritData> spirit, List<Ref<SpiritData>> others);
};

} // namespace App
