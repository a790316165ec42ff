/*
 * Lists the people the caller hands over, lets the player tick them and give hearts, and sends
 * both at the end. Show waits until the window is closed, which happens in Finish: Offer goes
 * through it after its request, while Cancel, OK and back go to it directly. Ticks and hearts are
 * kept in _items: OnTapItem copies them from a row, and UpdateItem puts them back into one.
 * UpdateList has to run again when somebody may have become a friend.
 */
#include "friends/offer/FriendRequestWindow.hpp"

#include "base/Format.hpp"
#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/OpenWindow.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/profile.hpp"
#include "sns/SnsManager.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(FriendRequestWindow)

using DispMode = FriendListItem::DispMode;

namespace
{

constexpr float NoticeTime = 2; // seconds

} // namespace

Routine FriendRequestWindow::Show(Handle<SceneObject> parent, Setting setting)
{
    const Handle<FriendRequestWindow> window =
        Instantiate<FriendRequestWindow>(Template::Find("friend/FriendRequestWindow"), parent);
    window->Setup(std::move(setting));
    co_yield WaitUntilClosed(window);
}

void FriendRequestWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullSubTitle, _window, _textTitle, _textFriendNum, _textSelectedNum, _endlessGrid, _btnOffer,
        _btnCancel, _btnOk));
}

void FriendRequestWindow::WhenCreated()
{
    OnTap(_btnOffer, {this, &FriendRequestWindow::Offer});
    // Both act like the back button, so hearts are sent even when the offers are cancelled.
    for (const auto& button : {_btnCancel, _btnOk})
        UIUtil::AddListener(button, {this, &FriendRequestWindow::OnTapBack});
    _endlessGrid->OnUpdateItem().AddListener({this, &FriendRequestWindow::UpdateItem});
}

// ---- who is listed

void FriendRequestWindow::Setup(Setting setting)
{
    _setting = std::move(setting);
    for (const auto& data : _setting.FriendDatas)
        _items.push_back({.FriendData = data});
    if (!_setting.Title.empty())
        UIUtil::SetText(_textTitle, _setting.Title);
    UpdateList();
}

// The mode also decides who can be asked: UpdateList takes Summarize alone. Ids in FriendIds count
// as friends besides those the hub knows. NPCs have no case of their own here, so they can be
// ticked too.
DispMode FriendRequestWindow::GetDispMode(int64_t userId) const
{
    if (userId == Hub()->GetUserId())
        return DispMode::SnsPortal;
    return Hub<ShopAndFriends>()->IsFriend(userId) || std::ranges::count(_setting.FriendIds, userId)
        ? DispMode::Friend
        : DispMode::Summarize;
}

bool FriendRequestWindow::IsNpc(int64_t userId) const { return std::ranges::count(_setting.NpcIds, userId); }

void FriendRequestWindow::UpdateList()
{
    bool canOfferAny = false;
    for (auto& item : _items)
    {
        const bool canOffer = GetDispMode(item.FriendData->FriendId) == DispMode::Summarize;
        // This can clear a tick but not set one: somebody who became a friend loses theirs, and
        // somebody the player has unticked stays so.
        item.Checked &= canOffer;
        canOfferAny |= canOffer;
    }
    // Offer and Cancel show as long as one person can still be asked; when nobody can, OK takes
    // their place.
    UIUtil::SetDisplay(_nullSubTitle, canOfferAny);
    UIUtil::SetDisplay(_btnOffer, canOfferAny);
    UIUtil::SetDisplay(_btnCancel, canOfferAny);
    UIUtil::SetDisplay(_btnOk, !canOfferAny);
    UIUtil::SetText(_textFriendNum,
        Format("{0}/{1}", {Hub<ShopAndFriends>()->GetFriendNum(), Hub<Belongings>()->GetFriendMaxNum()}));
    UpdateSelectedNum();
    _endlessGrid->SetMaxItemCount(int(_items.size()), false);
    _endlessGrid->ForceUpdateItems();
}

void FriendRequestWindow::UpdateSelectedNum()
{
    const int64_t count = std::ranges::count(_items, true, &ItemData::Checked);
    UIUtil::SetText(_textSelectedNum, Message::Get(MstMessageTypeEnum::FriendOfferSelectedNum, {count}));
    UIUtil::SetButtonInteractable(_btnOffer, count > 0);
}

void FriendRequestWindow::UpdateItem(int index, SceneObject* cell)
{
    const auto row = cell->Get<FriendListItem>();
    // A negative index turns into a huge size_t, so the one comparison covers both ends.
    if (!row || size_t(index) >= _items.size())
        return;
    const ItemData& item = _items[size_t(index)];
    const int64_t userId = item.FriendData->FriendId;
    row->Initialize(item.FriendData, GetDispMode(userId), {this, &FriendRequestWindow::OnTapItem});
    row->SetChecked(item.Checked);
    row->SetCheckedGood(item.IsGood);
    row->SetTag(_setting.Tag);
    row->SetDispGoodButton(_setting.DispGoodButton);
    row->SetDispProfileButton(!IsNpc(userId));
}

void FriendRequestWindow::OnTapItem(FriendListItem::ButtonType button, const FriendListItem* row)
{
    using enum FriendListItem::ButtonType;
    const auto item = std::ranges::find(_items, row->GetFriendData(), &ItemData::FriendData);
    if (item == _items.end())
        return;
    // This is a reference into the item, but the lambdas below capture a copy of the Ref, as their
    // routines may go on after this method has returned. Without a profile those two buttons do
    // nothing.
    const auto& profile = item->FriendData->ProfileDisplayData;
    if (button == Check)
    {
        item->Checked = row->IsCheck();
        UpdateSelectedNum();
    }
    else if (button == Good)
        item->IsGood = row->IsCheckGood();
    else if (button == Profile && profile)
        Do({this, [this, profile] { return ShowProfile(profile); }});
    else if (button == SNS && profile)
        Do({this, [profile] { return PlayerHooks::ShowTwitter(profile); }});
}

Routine FriendRequestWindow::ShowProfile(Ref<ProfileDisplayData> profile)
{
    co_yield PlayerHooks::ShowPlayerProfile(_window, profile);
    UpdateList(); // they may have become a friend there
}

// ---- what comes of it

Routine FriendRequestWindow::Offer()
{
    List<int64_t> userIds;
    // NPCs are left out here although their ticks count in the number shown: with three ticked and
    // one of them an NPC, the label says 3 and two ids are sent.
    for (const auto& item : _items)
        if (item.Checked && !IsNpc(item.FriendData->FriendId))
            userIds.push_back(item.FriendData->FriendId);
    const auto answer = co_await Hub<ShopAndFriends>()->SendFriendOfferList(userIds);
    // With nothing but NPCs ticked the list is empty, and the notice is shown whatever the answer
    // was.
    if (userIds.empty() || IsSuccess(answer))
    {
        SimpleInformation::Tell(MstMessageTypeEnum::MsgFriendRequestResult);
        co_yield Seconds(NoticeTime);
    }
    else
        co_yield DialogManager::TellFailure(answer);
    co_yield Finish();
}

Routine FriendRequestWindow::Finish()
{
    List<int64_t> userIds;
    // Hearts go by IsGood and not by the tick, so somebody unticked can get one too. NPCs and ids
    // of zero or below are skipped.
    for (const auto& item : _items)
        if (const int64_t userId = item.FriendData->FriendId; item.IsGood && userId > 0 && !IsNpc(userId))
            userIds.push_back(userId);
    co_yield SnsManager::SendTrigger(MstSnsPointFromEnum::GoodDefense, MstSnsMessageEnum::Invalid, userIds);
    GetSceneObject()->Destroy();
}

} // namespace App
