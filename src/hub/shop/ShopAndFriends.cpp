/*
 * Sends the requests about friends, the exchange shop and purchases, and hands their answers to
 * the caller. Where an answer changes what the client holds, a store callback given to Ask takes
 * it in: the friend list, the age, and the badge on the home's friend button. SendFriendReceive is
 * the exception, as it waits for the answer itself and then lowers the badge.
 */
#include "hub/shop/ShopAndFriends.hpp"

#include "data/user/UserDataExtensions.hpp"
#include "hub/home/HomeState.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/shop.hpp"

#include <algorithm>

namespace App
{

// ---- friends

int64_t ShopAndFriends::GetFriendNum() const
{
    // Entries without a positive FriendId are held in the list but don't count as friends.
    return std::ranges::count_if(User().Friends, [](const auto& held) { return held->FriendId > 0; });
}

Ref<FriendData> ShopAndFriends::GetFriendData(int64_t userId) const { return Shared::GetFriendData(&User(), userId); }

void ShopAndFriends::CheckUpdateUserDataFriend(const List<Ref<FriendData>>& friends, std::string_view apiPath)
{
    // An absent list means that the answer says nothing about friends, and the held ones stay. An
    // empty list that is present does replace them.
    if (!friends.IsAbsent())
        ReplaceRecords(&UserData::Friends, friends, apiPath);
}

AnswerTo<ProtocolGetFriendListRequest> ShopAndFriends::SendGetFriendList()
{
    const auto store = [this](const Ref<ProtocolGetFriendListResponse>& response)
    {
        if (IsSuccess(response))
            CheckUpdateUserDataFriend(response->Friends, "api/friend/GetFriendList");
    };
    return Ask(ProtocolGetFriendListRequest(), {.Store = {this, store}});
}

AnswerTo<ProtocolFriendSearchRequest> ShopAndFriends::SendFriendSearch(int32_t friendCode)
{
    return Ask(ProtocolFriendSearchRequest{.SearchCode = friendCode});
}

AnswerTo<ProtocolFriendOfferListRequest> ShopAndFriends::SendFriendOfferList(List<int64_t> userIds)
{
    // With nothing to offer no request goes out, and the caller gets a null answer in place of a
    // response; SendFriendFavorite does the same.
    if (userIds.empty())
        return nullptr;
    ProtocolFriendOfferListRequest request;
    request.OfferUserIdList = std::move(userIds);
    return Ask(std::move(request));
}

AnswerTo<ProtocolFriendFavoriteRequest> ShopAndFriends::SendFriendFavorite(List<Ref<FriendData>> changed)
{
    if (changed.empty())
        return nullptr;
    ProtocolFriendFavoriteRequest request;
    request.FavoriteDatas = std::move(changed);
    return Ask(std::move(request));
}

AnswerTo<ProtocolFriendOfferedListRequest> ShopAndFriends::SendFriendOfferedList()
{
    const auto store = [this](const Ref<ProtocolFriendOfferedListResponse>& response)
    {
        if (!IsSuccess(response))
            return;
        // Has to come before the count below, which asks IsFriend and should see the new list. Of
        // three offers, one from somebody who is a friend by now, the badge shows 2.
        CheckUpdateUserDataFriend(response->Friends, "api/friend/FriendOfferedList");
        Hub<HomeState>()->SetHomeButtonInfo(MstHomeButtonTypeEnum::Friend,
            std::ranges::count_if(response->OfferedProfileDisplayData,
                [this](const auto& profile) { return !IsFriend(profile->UserId); }));
    };
    return Ask(ProtocolFriendOfferedListRequest(), {.Store = {this, store}});
}

AnswerTo<ProtocolFriendReceiveRequest> ShopAndFriends::SendFriendReceive(int64_t offeredId, bool isApproved)
{
    using Operation = ProtocolFriendReceiveRequest::OperationTypeEnum;
    // What follows runs only when this routine is resumed with the answer, unlike a store
    // callback.
    const auto answer = co_await Ask(ProtocolFriendReceiveRequest{
        .OfferedId = offeredId, .Operation = isApproved ? Operation::Permit : Operation::Reject});
    constexpr auto Friend = MstHomeButtonTypeEnum::Friend;
    // An answered offer takes one off the badge, whether it was accepted or rejected: 3 becomes 2.
    // A badge at 0 stays there, and so does any badge after a failure.
    if (const auto home = Hub<HomeState>(); IsSuccess(answer) && home->GetHomeButtonInfo(Friend).BadgeNum > 0)
        home->SetHomeButtonInfo(Friend, home->GetHomeButtonInfo(Friend).BadgeNum - 1);
    // Lets one frame pass before the caller goes on, after a failure too.
    co_yield Frame();
    co_return answer;
}

AnswerTo<ProtocolFriendRemoveRequest> ShopAndFriends::SendFriendRemove(int64_t userId)
{
    return Ask(ProtocolFriendRemoveRequest{.RemoveId = userId});
}

AnswerTo<ProtocolGetFriendProfileDetailDataRequest> ShopAndFriends::GetFriendBookmarkResult(int64_t userId)
{
    return Ask(ProtocolGetFriendProfileDetailDataRequest{.TargetUserId = userId});
}

// ---- the shop

AnswerTo<ProtocolShopExchangeRequest> ShopAndFriends::SendShopExchange(ShopExchangeData data)
{
    // The exchange data must carry a record, and its Id must name a row of MstShopExchangeRecord,
    // since the event id is read from there.
    const MstShopExchangeItemRecord& row = *data.Record;
    const auto shop = Master().Get<MstShopExchangeRecord>().Get(row.Id);
    // Id and SubId together name the exchange. UseItem states the price for the whole RequestCount
    // as the client reckons it, with the shop's event id beside the item.
    return Ask(ProtocolShopExchangeRequest{.TargetExchangeId = row.Id,
        .TargetExchangeSubId = row.SubId,
        .TargetCount = data.RequestCount,
        .UseItem = MakeRef<ItemModel>(ItemModel{.ItemType = row.NeedItemType,
            .ItemId = row.NeedItemId,
            .ItemCount = data.NeedItemCount(),
            .EventId = shop->ShopEventId})});
}

AnswerTo<ProtocolShopGetGemHistoryRequest> ShopAndFriends::SendShopGemHistory()
{
    return Ask(ProtocolShopGetGemHistoryRequest());
}

// ---- purchases for money

Routine ShopAndFriends::SendRegisterBirthday(Time birthday)
{
    const auto store = [this](const Ref<ProtocolCmdRegisterBirthdayResponse>& response)
    {
        if (!IsSuccess(response))
            return;
        // Carries nothing but the age that the server worked out, so that it goes the same way as
        // other updates of the player's data.
        const auto update = MakeRef<UserData>();
        update->AgeData = MakeRef<AgeData>(AgeData{.Age = response->Age});
        CheckUpdateUserData(update, "Account/RegisterBirthday");
    };
    return Ask(ProtocolCmdRegisterBirthdayRequest{.Birthday = birthday}, {.Store = {this, store}});
}

AnswerTo<ProtocolPurchasePayAmountThisMonthRequest> ShopAndFriends::SendGetPurchasePayAmountThisMonth()
{
    return Ask(ProtocolPurchasePayAmountThisMonthRequest());
}

AnswerTo<ProtocolPurchaseAndroidRequest> ShopAndFriends::SendPurchase(Text, Text receipt, Text signature)
{
    // Receipt and signature go to the server as they came; nothing is checked or granted here, and
    // the caller has to look at the answer.
    return Ask(ProtocolPurchaseAndroidRequest{.Receipt = std::move(receipt), .Sig = std::move(signature)});
}

} // namespace App
