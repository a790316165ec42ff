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

    AnswerTo<ProtocolGetFriendListRequest> SendGetFriendList();
    AnswerTo<ProtocolFriendSearchRequest> SendFriendSearch(int32_t friendCode);
    // An empty list sends nothing.
    AnswerTo<ProtocolFriendOfferListRequest> SendFriendOfferList(List<int64_t> userIds);
    AnswerTo<ProtocolFriendFavoriteRequest> SendFriendFavorite(List<Ref<FriendData>> changed);
    AnswerTo<ProtocolFriendOfferedListRequest> SendFriendOfferedList(); // who asks the player
    AnswerTo<ProtocolFriendReceiveRequest> SendFriendReceive(int64_t offeredId, bool isApproved);
    AnswerTo<ProtocolFriendRemoveRequest> SendFriendRemove(int64_t userId);
    AnswerTo<ProtocolGetFriendProfileDetailDataRequest> GetFriendBookmarkResult(int64_t userId);

    // ---- the shop

    AnswerTo<ProtocolShopExchangeRequest> SendShopExchange(ShopExchangeData data);
    AnswerTo<ProtocolShopGetGemHistoryRequest> SendShopGemHistory();

    // ---- purchases for money

    Routine SendRegisterBirthday(Time birthday); // the player's data then tell the age
    AnswerTo<ProtocolPurchasePayAmountThisMonthRequest> SendGetPurchasePayAmountThisMonth();
    // The server knows a purchase by its receipt, never by the store's own number.
    AnswerTo<ProtocolPurchaseAndroidRequest> SendPurchase(Text transactionId, Text receipt, Text signature);
};

} // namespace App
