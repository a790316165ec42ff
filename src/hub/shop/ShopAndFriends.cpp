#include "hub/shop/ShopAndFriends.hpp"

#include "data/user/UserDataExtensions.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/shop.hpp"

#include <algorithm>

namespace App
{

// ---- friends

int64_t ShopAndFriends::GetFriendNum() const
{
    return std::ranges::count_if(User().Friends, [](const auto& held) { return held->FriendId > 0; });
}

Ref<FriendData> ShopAndFriends::GetFriendData(int64_t userId) const { return Shared::GetFriendData(&User(), userId); }

void ShopAndFriends::CheckUpdateUserDataFriend(const List<Ref<FriendData>>& friends, std::string_view apiPath)
{
    if (!friends.IsAbsent())
        ReplaceRecords(&UserData::Friends, friends, apiPath);
}

Routine ShopAndFriends::SendGetFriendList(Answered<ProtocolGetFriendListResponse> callback)
{
    const auto store = [this](const Ref<ProtocolGetFriendListResponse>& response)
    {
        if (IsSuccess(response))
            CheckUpdateUserDataFriend(response->Friends, "api/friend/GetFriendList");
    };
    return Send(ProtocolGetFriendListRequest(), {.Store = {this, store}, .Told = std::move(callback)});
}

Routine ShopAndFriends::SendFriendSearch(int32_t friendCode, Answered<ProtocolFriendSearchResponse> callback)
{
    return Send(ProtocolFriendSearchRequest{.SearchCode = friendCode}, {.Told = std::move(callback)});
}

Routine ShopAndFriends::SendFriendOfferList(List<int64_t> userIds, Answered<ProtocolFriendOfferListResponse> callback)
{
    if (userIds.empty())
        co_return;
    ProtocolFriendOfferListRequest request;
    request.OfferUserIdList = std::move(userIds);
    co_yield Send(std::move(request), {.Told = callback});
}

Routine ShopAndFriends::SendFriendFavorite(
    List<Ref<FriendData>> changed, Answered<ProtocolFriendFavoriteResponse> callback)
{
    if (changed.empty())
        co_return;
    ProtocolFriendFavoriteRequest request;
    request.FavoriteDatas = std::move(changed);
    co_yield Send(std::move(request), {.Told = callback});
}

Routine ShopAndFriends::SendFriendOfferedList(Answered<ProtocolFriendOfferedListResponse> callback)
{
    const auto store = [this](const Ref<ProtocolFriendOfferedListResponse>& response)
    {
        if (IsSuccess(response))
            CheckUpdateUserDataFriend(response->Friends, "api/friend/FriendOfferedList");
    };
    return Send(ProtocolFriendOfferedListRequest(), {.Store = {this, store}, .Told = std::move(callback)});
}

Routine ShopAndFriends::SendFriendReceive(
    int64_t offeredId, bool isApproved, Answered<ProtocolFriendReceiveResponse> callback)
{
    using Operation = ProtocolFriendReceiveRequest::OperationTypeEnum;
    co_yield Send(ProtocolFriendReceiveRequest{.OfferedId = offeredId,
                      .Operation = isApproved ? Operation::Permit : Operation::Reject},
        {.Ended = callback});
    co_yield Frame();
}

Routine ShopAndFriends::SendFriendRemove(int64_t userId, Answered<ProtocolFriendRemoveResponse> callback)
{
    return Send(ProtocolFriendRemoveRequest{.RemoveId = userId}, {.Ended = std::move(callback)});
}

Routine ShopAndFriends::GetFriendBookmarkResult(
    int64_t userId, Answered<ProtocolGetFriendProfileDetailDataResponse> callback)
{
    return Send(ProtocolGetFriendProfileDetailDataRequest{.TargetUserId = userId}, {.Told = std::move(callback)});
}

// ---- the shop

Routine ShopAndFriends::SendShopExchange(ShopExchangeData data, Answered<ProtocolShopExchangeResponse> callback)
{
    const MstShopExchangeItemRecord& row = *data.Record.operator->();
    const auto shop = MasterdataAccessor::Instance().Get<MstShopExchangeRecord>().Get(row.Id);
    return Send(ProtocolShopExchangeRequest{.TargetExchangeId = row.Id,
                    .TargetExchangeSubId = row.SubId,
                    .TargetCount = data.RequestCount,
                    .UseItem = MakeRef<ItemModel>(ItemModel{.ItemType = row.NeedItemType,
                        .ItemId = row.NeedItemId,
                        .ItemCount = data.NeedItemCount(),
                        .EventId = shop->ShopEventId})},
        {.Ended = std::move(callback)});
}

Routine ShopAndFriends::SendShopGemHistory(Answered<ProtocolShopGetGemHistoryResponse> callback)
{
    return Send(ProtocolShopGetGemHistoryRequest(), {.Told = std::move(callback)});
}

// ---- purchases for money

Routine ShopAndFriends::SendRegisterBirthday(Time birthday)
{
    const auto store = [this](const Ref<ProtocolCmdRegisterBirthdayResponse>& response)
    {
        if (!IsSuccess(response))
            return;
        const auto update = MakeRef<UserData>();
        update->AgeData = MakeRef<AgeData>(AgeData{.Age = response->Age});
        CheckUpdateUserData(update, "Account/RegisterBirthday");
    };
    return Send(ProtocolCmdRegisterBirthdayRequest{.Birthday = birthday}, {.Store = {this, store}});
}

Routine ShopAndFriends::SendGetPurchasePayAmountThisMonth(Answered<ProtocolPurchasePayAmountThisMonthResponse> callback)
{
    return Send(ProtocolPurchasePayAmountThisMonthRequest(), {.Told = std::move(callback)});
}

Routine ShopAndFriends::SendPurchase(Text, Text receipt, Text signature, PurchaseCallback callback)
{
    const auto tell = [callback](const Ref<ProtocolPurchaseAndroidResponse>& response)
    { callback(response->ResCode, response->GetItemList, response->PurchaseId); };
    return Send(ProtocolPurchaseAndroidRequest{.Receipt = std::move(receipt), .Sig = std::move(signature)},
        {.Told = {Always, tell}});
}

} // namespace App
