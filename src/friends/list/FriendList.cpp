/*
 * Shows the player's friends, the offers of others and the search by code as tabs of one window. A
 * change of tab or sorting ends in UpdateFriendList, which rebuilds _items and makes the grid fill
 * its cells again through UpdateItem. Changed favorites are held in _favoriteList and laid over
 * the user's data at each rebuild, so they survive a change of tab.
 */
#include "friends/list/FriendList.hpp"

#include "base/Format.hpp"
#include "core/Message.hpp"
#include "dialogs/OpenWindow.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "engine/Platform.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "kit/players/SortPlayers.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "net/NetworkManager.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/tutorial.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/text/InputFieldValidate.hpp"

namespace App
{

HOVRA_COMPONENT(FriendList)

namespace
{

// Ten digits and three separators make 13 characters.
constexpr int LongestFriendCode = 13; // 2,147,483,647

} // namespace

Routine FriendList::Show(Handle<SceneObject> parent)
{
    const Handle<FriendList> window = Instantiate<FriendList>(Template::Find("friend/FriendList"), parent);
    co_yield WaitUntilClosed(window);
}

void FriendList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_listRoot, _searchRoot, _searchFriendRoot, _emptyRoot, _window, _infoButton, _backButton, _copyId,
        _searchButton, _sortButton, _sortOrderButton, _tabs, _friendNumText, _sortText, _sortOrderText, _friendCode,
        _searchFriend, _badge, _endlessGrid, _textInputField));
}

void FriendList::WhenCreated()
{
    // A tab's index is cast to DispMode, so the scene has to list the tabs in the order of that
    // enum.
    for (size_t i = 0; i < _tabs.size(); ++i)
        UIUtil::AddListener(_tabs[i]->GetButton(), {this, [this, i] { Select(DispMode(i)); }});
    // The remainder leads from the last type before Max back to the first.
    UIUtil::AddListener(
        _sortButton, {this, [this] { ChangeSort(SortType((int(_sortType) + 1) % int(SortType::Max)), _sortOrder); }});
    // Flipping by subtraction needs the two orders to be 0 and 1.
    UIUtil::AddListener(_sortOrderButton, {this, [this] { ChangeSort(_sortType, SortOrder(1 - int(_sortOrder))); }});
    UIUtil::AddListener(_backButton, {this, &FriendList::OnTapBack});
    UIUtil::AddListener(_copyId, {this, &FriendList::CopyId});
    OnTap(_searchButton, {this, &FriendList::Search});
    OnTap(_infoButton,
        {Always, [] { return TutorialManager::Instance()->ShowImage(MstTutorialTypeEnum::InfoDisplayFriendList); }});
    _endlessGrid->FitLine();
    // Has to be attached before UpdateFriendList below makes the grid ask for its cells.
    _endlessGrid->OnUpdateItem().AddListener({this, &FriendList::UpdateItem});
    UIUtil::InitInputFieldValidate(_textInputField, LongestFriendCode, false);
    _friendCode->SetCode(NetworkManager::FriendCode);

    const auto [type, order] = AppPrefs::GetSortType("FriendListSortType");
    // A stored type out of range leaves the default in place, because _sortType is used as an
    // index into SortNames.
    if (type >= 0 && type < int(SortType::Max))
        _sortType = SortType(type);
    if (order == int(SortOrder::Descending))
        _sortOrder = SortOrder::Descending;
    // Draws what is already held, before LoadLists runs. With no items this turns the empty notice
    // on, so the notice can only be hidden afterwards.
    UpdateFriendList();
    UIUtil::SetDisplay(_emptyRoot, false); // nothing is known yet
    Do({this, &FriendList::LoadLists});
}

// ---- what is shown

void FriendList::Select(DispMode mode)
{
    if (!IsIdle() || mode == _dispMode)
        return;
    _dispMode = mode;
    UpdateFriendList();
}

void FriendList::ChangeSort(SortType type, SortOrder order)
{
    if (!IsIdle())
        return;
    _sortType = type;
    _sortOrder = order;
    UpdateFriendList();
}

void FriendList::UpdateFriendList()
{
    using enum MstMessageTypeEnum;
    // Indexed by SortType, so the order has to follow that enum.
    constexpr std::array SortNames = {LastLogin, TotalCharaLevel, Favorite, TwitterLinkage};
    const auto hub = Hub<ShopAndFriends>();
    // Whoever has become a friend meanwhile leaves the offers first, as both the rows and the
    // badge are made from this list.
    std::erase_if(_offeredList, [hub](const auto& profile) { return hub->IsFriend(profile->UserId); });
    CreateFriendList();

    for (size_t i = 0; i < _tabs.size(); ++i)
        _tabs[i]->Set(i == size_t(_dispMode));
    UIUtil::SetDisplay(_listRoot, _dispMode != DispMode::Search);
    UIUtil::SetDisplay(_searchRoot, _dispMode == DispMode::Search);
    UIUtil::SetDisplay(_emptyRoot, _items.empty());
    // Each refresh hides the player found by a search, even if only the sorting was changed.
    UIUtil::SetDisplay(_searchFriendRoot, false);
    UIUtil::SetText(_friendNumText, Format("{0}/{1}", {hub->GetFriendNum(), Hub<Belongings>()->GetFriendMaxNum()}));
    UIUtil::SetText(_sortText, Message::Get(SortNames[size_t(_sortType)]));
    UIUtil::SetText(
        _sortOrderText, Message::Get(_sortOrder == SortOrder::Descending ? DescendingOrder : AscendingOrder));
    _badge->SetNumBadge(int64_t(_offeredList.size()));
    _endlessGrid->SetMaxItemCount(int(_items.size()), false);
    // The number of rows may be the same as before while their content or order is not, so the
    // cells are filled again in any case.
    _endlessGrid->ForceUpdateItems();
}

// Friends are copied into new rows, so a favorite not yet passed on shows without touching the
// user's data. In the Search mode neither branch runs and the list stays empty.
void FriendList::CreateFriendList()
{
    _items.clear();
    if (_dispMode == DispMode::List)
        for (const auto& data : Hub()->User().Friends)
            if (data->FriendId > 0)
                _items.push_back(MakeRef<FriendData>(FriendData{.FriendId = data->FriendId,
                    .FriendIdx = data->FriendIdx,
                    .IsFavorite = IsFavorite(*data),
                    .ProfileDisplayData = data->ProfileDisplayData}));
    if (_dispMode == DispMode::Notification)
        for (const auto& profile : _offeredList)
            _items.push_back(MakeRef<FriendData>(FriendData{.ProfileDisplayData = profile}));
    Sort(_items, _sortType, _sortOrder);
}

bool FriendList::IsFavorite(const FriendData& data) const
{
    // A held change wins over the user's data; without one the stored value counts.
    const auto change =
        std::ranges::find(_favoriteList, data.FriendId, [](const auto& held) { return held->FriendId; });
    return change == _favoriteList.end() ? data.IsFavorite : (*change)->IsFavorite;
}

void FriendList::Sort(List<Ref<FriendData>>& friends, SortType type, SortOrder order)
{
    // Negated so that ascending order puts the latest login first: ticks 200 and 100 become -200
    // and -100.
    const auto lastLogin = [](const FriendData& data) { return -data.ProfileDisplayData->LastLoginTime.UtcTicks(); };
    const auto key = [type, lastLogin](const FriendData& data) -> int64_t
    {
        const ProfileDisplayData& profile = *data.ProfileDisplayData;
        switch (type)
        {
        case SortType::TotalLevel: return profile.CharaLvSum;
        case SortType::Favorite: return data.IsFavorite;
        case SortType::Twitter: return profile.TwitterIsPublic && !profile.TwitterAccount.empty();
        default: return lastLogin(data);
        }
    };
    // The pass by login comes first to settle ties: two favorites stay in the order of their last
    // login. This relies on SortPlayers keeping the order of equal keys.
    SortPlayers(friends, true, lastLogin);
    SortPlayers(friends, order == SortOrder::Ascending, key);
}

void FriendList::UpdateItem(int index, SceneObject* cell)
{
    const auto row = cell->Get<FriendListItem>();
    // A negative index turns into a huge size_t, so the one comparison refuses it too.
    if (!row || size_t(index) >= _items.size())
        return;
    row->Initialize(_items[size_t(index)],
        _dispMode == DispMode::List ? FriendListItem::DispMode::List : FriendListItem::DispMode::Notification,
        {this, &FriendList::OnTapItem});
}

void FriendList::OnTapItem(ButtonType button, const FriendListItem* row)
{
    const auto& data = row->GetFriendData();
    if (!IsIdle() || !data->ProfileDisplayData)
        return;
    // A favorite changes at once and only locally. The other buttons start a routine, which keeps
    // its own reference to the profile, as _items may be rebuilt before it ends.
    if (button == ButtonType::Favorite)
        ChangeFavorite(*data);
    else
        Do({this, [this, button, profile = data->ProfileDisplayData] { return Act(button, profile); }});
}

// A second change takes back the first.
void FriendList::ChangeFavorite(FriendData& data)
{
    // Flipped before the copy is made, so the held entry carries the new value. Turning a favorite
    // on adds an entry with true; turning it off again removes that entry, and no change is left
    // over.
    data.IsFavorite = !data.IsFavorite;
    if (!std::erase_if(_favoriteList, [&data](const auto& change) { return change->FriendId == data.FriendId; }))
        _favoriteList.push_back(MakeRef<FriendData>(data));
}

void FriendList::CopyId()
{
    if (!IsIdle())
        return;
    SetClipboardText(_friendCode->GetCode());
    SimpleInformation::Tell(MstMessageTypeEnum::MsgCopyClipboard);
}

} // namespace App
