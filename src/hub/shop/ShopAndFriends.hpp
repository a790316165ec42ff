#pragma once
#include "hub/HubBase.hpp"
#include "hub/shop/ShopExchangeData.hpp"
#include "records/protocol/account.hpp"
#include "records/protocol/friend.hpp"
#include "records/protocol/purchase.hpp"
#include "records/protocol/shop.hpp"

namespace App
{

// Exchanges, purchases and friends. Unless it says otherwise a command tells nobody when no answer came.
class ShopAndFriends : public virtual HubBase
{
public:
    // ---- friends

    int64_t GetFriendNum() const;
    Ref<FriendData> GetFriendData(int64_t userId) const; // none for whoever is no friend
    bool IsFriend(int64_t userId) const { return GetFriendData(userId); }
    void CheckUpdateUserDataFriend(const List<Ref<FriendData>>& friends, std::string_view apiPath); // these, no others

    Routine SendGetFriendList(Answered<ProtocolGetFriendListResponse> callback);
    Routine SendFriendSearch(int32_t friendCode, Answered<ProtocolFriendSearchResponse> callback);
    // An empty list sends nothing and calls nobody.
    Routine SendFriendOfferList(List<int64_t> userIds, Answered<ProtocolFriendOfferListResponse> callback);
    Routine SendFriendFavorite(List<Ref<FriendData>> changed, Answered<ProtocolFriendFavoriteResponse> callback);
    Routine SendFriendOfferedList(Answered<ProtocolFriendOfferedListResponse> callback); // who asks the player
    // These two hand on none without an answer.
    Routine SendFriendReceive(int64_t offeredId, bool isApproved, Answered<ProtocolFriendReceiveResponse> callback);
    Routine SendFriendRemove(int64_t userId, Answered<ProtocolFriendRemoveResponse> callback);
    Routine GetFriendBookmarkResult(int64_t userId, Answered<ProtocolGetFriendProfileDetailDataResponse> callback);

    // ---- the shop

    Routine SendShopExchange(ShopExchangeData data, Answered<ProtocolShopExchangeResponse> callback); // or none
    Routine SendShopGemHistory(Answered<ProtocolShopGetGemHistoryResponse> callback);

    // ---- purchases for money

    Routine SendRegisterBirthday(Time birthday); // the player's data then tell the age
    Routine SendGetPurchasePayAmountThisMonth(Answered<ProtocolPurchasePayAmountThisMonthResponse> callback);
    // The server knows a purchase by its receipt, never by the store's own number.
    using PurchaseCallback = Callback<void(int32_t resCode, List<Ref<ItemModel>> items, int64_t purchaseId)>;
    Routine SendPurchase(Text transactionId, Text receipt, Text signature, PurchaseCallback callback);
};

} // namespace App
