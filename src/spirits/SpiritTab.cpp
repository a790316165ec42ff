/*
 * Keeps one spirit chosen across a list and a panel, and turns taps into routines of the tab. Open
 * and, unless a derived tab overrides it, a tap on a cell lead to SetSpirit, which fills the panel
 * and then marks the cell; the panel itself holds the choice, and GetSpirit reads it back from
 * there. A derived tab describes its list in ShowList and passes it through FillList. A changed
 * lock, or a change made in the information window, ends in WhenChanged, which rebuilds the list
 * and refreshes the panel.
 */
#include "spirits/SpiritTab.hpp"

#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/gear/Equipment.hpp"
#include "hub/party/PartyStore.hpp"
#include "kit/lists/ItemListKind.hpp"
#include "spirits/SpiritCustomSequence.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

void SpiritTab::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_itemListBox, _spiritCustomInfo, _rootAnimation, _infoMode));
}

void SpiritTab::WhenCreated() { BindInfo(_spiritCustomInfo); }

void SpiritTab::BindInfo(SpiritCustomInfo* info)
{
    info->OnTapSpiritItem = {this, [this](SpiritListItem* item) { ShowInformation(item->GetSpiritData()); }};
    info->OnOpenSpiritBonus = {this, [this](const Ref<SpiritData>& spirit, SpiritInfoBonusDialogContent::Mode mode)
        {
            const auto bonus = SpiritInfoBonusDialogContent::MakeSetting(spirit, mode);
            Do({this, [bonus] { return DialogManager::OpenModal(bonus); }});
        }};
    info->OnTapAbility = {this, [this](const auto& ability, auto type)
        {
            if (IsIdle())
                _parent->Details()->ShowAbility(ability, type);
        }};
    info->OnTapSkill = {this, [this](const auto& skill, auto slot)
        {
            if (IsIdle())
                _parent->Details()->ShowSkill(skill, slot);
        }};
    // The handler keeps the panel it was bound to, so the lock changes on the spirit shown in that
    // panel, which need not be the chosen one.
    info->OnTapLock = {this, [this, shown = Handle<SpiritCustomInfo>(info)](int64_t)
        { Do({this, [this, shown] { return ChangeLock(shown); }}); }};
}

// ---- its way in and out

bool SpiritTab::IsIdle() const
{
    // _parent is tested before it is asked anything, because it stays empty until SetParent has
    // been called.
    return TaskComponent::IsIdle() && _itemListBox->IsReady() && _parent && _parent->IsTakingInput();
}

Routine SpiritTab::Open(Ref<SpiritData> spirit)
{
    // The choice comes before the list, because FillList reads the focus from GetSpirit and the
    // marks from the list box, and SetSpirit sets both.
    SetSpirit(spirit);
    // ShowInfo only ever turns the panel on, so an opening without a spirit has to hide it here.
    if (!spirit)
        HideInfo();
    ShowList();
    return UIUtil::WaitForPlayAnimation(_rootAnimation, "Default");
}

Routine SpiritTab::Close() { return UIUtil::WaitForPlayAnimation(_rootAnimation, "Out"); }

void SpiritTab::Back()
{
    if (IsIdle())
        _parent->LeaveTab();
}

// ---- the list

void SpiritTab::FillList(
    ItemListBox* list, ItemListBox::Setting setting, const SortParam& sort, const FilterParam& filter)
{
    const ItemListKind& kind = GetKind(setting.Type);
    setting.SortParam = MakeRef<SortParam>(SortParam::Load(kind.SortKey, sort));
    setting.FilterParam = AppPrefs::GetFilterType(kind.FilterKey);
    // Only a null filter from the preferences gives way to the one of the caller.
    if (!setting.FilterParam)
        setting.FilterParam = MakeRef<FilterParam>(filter);
    setting.Party = Hub<PartyStore>()->GetCurrentPartyData();
    // The marks go from the list box into the setting it is about to be initialized with, so the
    // mark made by SetSpirit is part of the new list.
    setting.CheckIds = list->GetCheckIds();
    setting.GridFocusIdx = FieldOf(GetSpirit(), &SpiritData::UniqueIdx);
    setting.QuestInfo = MakeRef<PartyEditQuestInfo>(EventWindows::GetPlayableSerialEventQuestInfo());
    setting.OnTapItem = {this, [this](ItemListItem* item)
        {
            if (const auto cell = item->GetSpiritItem(); cell && IsIdle())
                OnTapItem(cell->GetSpiritData());
        }};
    // The neighbours for the window are taken from the list at the moment of the press, not when
    // it was filled, so they follow a later sorting or filtering.
    setting.OnPressItem = {this, [this, shown = Handle<ItemListBox>(list)](ItemListItem* item)
        {
            if (const auto cell = item->GetSpiritItem())
                ShowInformation(cell->GetSpiritData(), shown->GetCurrentSpiritList());
        }};
    list->Initialize(GetSceneObject(), std::move(setting));
    list->SetGridFocusIndex(0); // from now on the player scrolls
}

void SpiritTab::ShowInfo(const Ref<SpiritData>& spirit)
{
    _spiritCustomInfo->Initialize(SpiritCustomInfo::CreateSetting(spirit, _infoMode, true));
    if (spirit)
        UIUtil::SetDisplay(_spiritCustomInfo, true);
}

void SpiritTab::HideInfo() { UIUtil::SetDisplay(_spiritCustomInfo, false); }

void SpiritTab::SetSpirit(const Ref<SpiritData>& spirit)
{
    // The panel goes first: from here on GetSpirit gives the new spirit, and ShowChoice in a
    // derived tab may rely on that.
    ShowInfo(spirit);
    const int64_t id = FieldOf(spirit, &SpiritData::UniqueIdx);
    _itemListBox->SetSelectTarget(ItemListItem::ItemType::Spirit, id, true, true);
    _itemListBox->SetCheckIds({}); // its cell may be out of sight
    _itemListBox->AddCheckIds(id);
    ShowChoice();
}

void SpiritTab::ShowListAgain(const Ref<SpiritData>& spirit)
{
    // The focus holds just for the rebuild, so that the list opens at this spirit, and is taken
    // away again afterwards.
    _itemListBox->SetGridFocusIndex(FieldOf(spirit, &SpiritData::UniqueIdx));
    _itemListBox->ReCreateList();
    _itemListBox->SetGridFocusIndex(0);
    SetSpirit(spirit);
}

void SpiritTab::ForgetHidden()
{
    const auto shown = _itemListBox->GetCurrentSpiritList();
    // Compared by UniqueIdx and not by record, since a change of the player's data puts a new
    // record in place of the old one.
    if (!GetSpirit() || std::ranges::count(shown, GetSpirit()->UniqueIdx, &SpiritData::UniqueIdx))
        return;
    SetSpirit(nullptr);
    HideInfo();
}

void SpiritTab::WhenChanged()
{
    // Has to be set before the rebuild it is meant for.
    _itemListBox->SetHoldPosition(true);
    _itemListBox->ReCreateList();
    _spiritCustomInfo->RefreshChangeLock();
}

// ---- what its panels open

void SpiritTab::ShowInformation(const Ref<SpiritData>& spirit, const List<Ref<SpiritData>>& others)
{
    // The routine holds copies of the spirit and its neighbours, as the caller's references may be
    // gone while the window is still open.
    if (spirit)
        Do({this, [this, spirit, others] { return ShowInformationAndRefresh(spirit, others); }});
}

Routine SpiritTab::ShowInformationAndRefresh(Ref<SpiritData> spirit, List<Ref<SpiritData>> others)
{
    if (co_await _parent->OpenSpiritInfo(spirit, others))
        WhenChanged();
}

Routine SpiritTab::ChangeLock(Handle<SpiritCustomInfo> info)
{
    const auto spirit = info->GetSpiritData();
    const auto answer = co_await Hub<Equipment>()->SendSpiritLock(spirit, !spirit->IsLock);
    co_yield DialogManager::TellFailure(answer);
    // Runs after a failure too, so list and panel are drawn anew whatever the answer was.
    WhenChanged();
}

} // namespace App
