/*
 * Shows a window with two lists of players, one per tab, sorted by last login or by total level.
 * Show creates the window, hands it the history and the sorting, selects the first tab and waits
 * until the window is closed. A tap on a tab or a sort button leads to ShowList, which fills and
 * sorts _items and makes the grid ask UpdateItem for its rows. The sorting is shared with the
 * caller, so a change made here outlives the window.
 */
#include "rescue/top/RescueHistoryList.hpp"

#include "base/Format.hpp"
#include "core/Message.hpp"
#include "dialogs/OpenWindow.hpp"
#include "kit/players/PlayerHooks.hpp"
#include "kit/players/SortPlayers.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(RescueHistoryList)

Routine RescueHistoryList::Show(Handle<SceneObject> parent, HistoryData history, Answer<Sorting> sorting)
{
    const Handle<RescueHistoryList> window =
        Instantiate<RescueHistoryList>(Template::Find("rescue/HistoryList"), parent);
    window->_history = std::move(history);
    window->_sorting = std::move(sorting);
    // Has to follow the two lines above: Select draws at once from the history and the sorting.
    window->Select(DispMode::Rescuee);
    co_yield WaitUntilClosed(window);
}

void RescueHistoryList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_emptyRoot, _window, _historyText, _backButton, _sortButton, _sortOrderButton, _sortText,
        _sortOrderText, _tabs, _selectedTabs, _endlessGrid));
}

void RescueHistoryList::WhenCreated()
{
    UIUtil::AddListener(_backButton, {this, &RescueHistoryList::OnTapBack});
    for (const auto mode : {DispMode::Rescuee, DispMode::Rescuer})
        UIUtil::AddListener(_tabs[size_t(mode)], {this, [this, mode] { Select(mode); }});
    const auto change = [this](const Callback<void()>& step)
    {
        return Callback<void()>{this, [this, step]
            {
                step();
                ShowList();
            }};
    };
    // Flips between two values, 0 to 1 and 1 to 0; a third sort type would need another way.
    UIUtil::AddListener(_sortButton, change({this, [this] { _sorting->Type = SortType(1 - int(_sorting->Type)); }}));
    UIUtil::AddListener(
        _sortOrderButton, change({this, [this] { _sorting->Order = SortOrder(1 - int(_sorting->Order)); }}));
    _endlessGrid->OnUpdateItem().AddListener({this, &RescueHistoryList::UpdateItem});
}

void RescueHistoryList::OnTapBack()
{
    if (IsIdle())
        GetSceneObject()->Destroy();
}

// ---- what is listed

void RescueHistoryList::Select(DispMode mode)
{
    using enum MstMessageTypeEnum;
    _dispMode = mode;
    const bool isRescuee = mode == DispMode::Rescuee;
    for (size_t i = 0; i < _tabs.size(); ++i)
    {
        // Tabs are indexed by DispMode, so their order in the scene has to match; the chosen one
        // cannot be tapped again.
        UIUtil::SetButtonInteractable(_tabs[i], i != size_t(mode));
        UIUtil::SetDisplay(_selectedTabs[i], i == size_t(mode));
    }
    UIUtil::SetText(_historyText,
        Format("{0}:{1}",
            {Message::Get(isRescuee ? RescuedNum : SurvivedNum),
                isRescuee ? _history.RescueeNum : _history.RescuerNum}));
    ShowList();
}

void RescueHistoryList::ShowList()
{
    using enum MstMessageTypeEnum;
    UIUtil::SetText(_sortText, Message::Get(_sorting->Type == SortType::LoginTime ? LastLogin : TotalCharaLevel));
    UIUtil::SetText(
        _sortOrderText, Message::Get(_sorting->Order == SortOrder::Descending ? DescendingOrder : AscendingOrder));
    _items = _dispMode == DispMode::Rescuee ? _history.RescueeList : _history.RescuerList;
    Sort(_items, _sorting->Type, _sorting->Order);
    UIUtil::SetDisplay(_emptyRoot, _items.empty());
    _endlessGrid->SetMaxItemCount(int(_items.size()), false);
    _endlessGrid->ForceUpdateItems();
}

void RescueHistoryList::Sort(List<Ref<FriendData>>& players, SortType type, SortOrder order)
{
    const auto key = [type](const FriendData& player)
    {
        const ProfileDisplayData& profile = *player.ProfileDisplayData;
        // Both keys are numbers that grow with a later login or a higher level sum, so one sort
        // serves both.
        return type == SortType::LoginTime ? profile.LastLoginTime.UtcTicks() : profile.CharaLvSum;
    };
    SortPlayers(players, order == SortOrder::Ascending, key);
}

void RescueHistoryList::UpdateItem(int index, SceneObject* cell)
{
    const auto row = cell->Get<FriendListItem>();
    // The cast turns a negative index into a huge one, so this single test rejects both ends.
    if (!row || size_t(index) >= _items.size())
        return;
    row->Initialize(_items[size_t(index)],
        _dispMode == DispMode::Rescuee ? FriendListItem::DispMode::Rescuee : FriendListItem::DispMode::Rescuer,
        {this, &RescueHistoryList::OnTapItem});
}

void RescueHistoryList::OnTapItem(FriendListItem::ButtonType button, const FriendListItem* row)
{
    const auto profile = row->GetFriendData()->ProfileDisplayData;
    if (!profile)
        return;
    // An account that is not public or is empty makes the SNS button do nothing. The routines
    // capture the profile, not the row, which the grid may fill with another player meanwhile.
    if (button == FriendListItem::ButtonType::Profile)
        Do({this, [this, profile] { return PlayerHooks::ShowPlayerProfile(_window, profile); }});
    else if (button == FriendListItem::ButtonType::SNS && profile->TwitterIsPublic && !profile->TwitterAccount.empty())
        Do({this, [profile] { return PlayerHooks::ShowTwitter(profile); }});
}

} // namespace App
