/*
 * Sends the friend list's requests to the server and brings the screen up to date with what comes
 * back. Act turns a tapped button into the routine for it; an approval, rejection or removal ends
 * in LoadLists, which fetches who asks and redraws. Changed favourites wait in _favoriteList.
 * SendFavorites has to run before a profile opens or the screen closes, since its result decides
 * whether the player may go on.
 */
#include "core/Message.hpp"
#include "data/rules/common/ResCodes.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/Question.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "friends/list/FriendList.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "kit/players/PlayerHooks.hpp"
#include "net/api/ResCode.hpp"
#include "net/NetworkManager.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/profile.hpp"
#include "storage/AppPrefs.hpp"

#include <charconv>

namespace App
{

using Words = MstMessageTypeEnum;

Routine FriendList::LoadLists()
{
    const auto answer = co_await Hub<ShopAndFriends>()->SendFriendOfferedList();
    // On failure the earlier _offeredList stays, and the steps below run all the same.
    if (IsSuccess(answer))
        _offeredList = answer->OfferedProfileDisplayData;
    std::erase_if(_favoriteList,
        [](const auto& change) { return !Hub<ShopAndFriends>()->IsFriend(change->FriendId); }); // they have left
    UpdateFriendList();
    co_yield DialogManager::TellFailure(answer);
}

// ---- somebody by their number

std::optional<int32_t> FriendList::ParseFriendCode(std::string text)
{
    // "123, 456" becomes 123456. The whole text has to be a number that fits: "12a" stops before
    // the end, an empty text and 3000000000 give an error, and these yield nothing. "-5" does
    // pass, which is why Search checks the sign.
    std::erase_if(text, [](char letter) { return letter == ',' || letter == ' '; });
    int32_t code = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), code);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(code) : std::nullopt;
}

Routine FriendList::Search()
{
    const auto code = ParseFriendCode(_textInputField->Text());
    if (!code)
    {
        co_yield DialogManager::TellFailure(ResCodeNobody);
        co_return;
    }
    if (code == NetworkManager::FriendCode)
    {
        SimpleInformation::Tell(Words::NotSearchMine);
        co_return;
    }
    if (*code <= 0) // nobody has it
        co_return;
    const auto answer = co_await Hub<ShopAndFriends>()->SendFriendSearch(*code);
    if (!IsSuccess(answer))
        co_yield DialogManager::TellFailure(answer);
    else if (const auto profile = answer->ProfileDisplayData)
        co_yield ShowFound(profile);
}

// Until the player has decided what to do about them.
Routine FriendList::ShowFound(Ref<ProfileDisplayData> profile)
{
    const Answer<std::optional<ButtonType>> tapped;
    // The callback merely notes the tap; the loop below waits for the routine that belongs to it.
    // Act takes the id from the profile, so FriendId is left unset here.
    _searchFriend->Initialize(MakeRef<FriendData>(FriendData{.ProfileDisplayData = profile}),
        FriendListItem::DispMode::Search, {this, [tapped](ButtonType button, FriendListItem*) { *tapped = button; }});
    UIUtil::SetDisplay(_searchFriendRoot, true);
    while (_searchFriendRoot->IsActive())
    {
        co_yield Frame();
        // Taking the tap out leaves the holder empty, so one tap acts once.
        if (const auto button = std::exchange(*tapped, {}))
        {
            // After SNS the result stays up for a further choice; the other buttons hide it first,
            // which ends the loop once Act is done.
            UIUtil::SetDisplay(_searchFriendRoot, *button == ButtonType::SNS);
            co_yield Act(*button, profile);
        }
    }
}

// ---- what a row's button does

Routine FriendList::Act(ButtonType button, Ref<ProfileDisplayData> profile)
{
    switch (button)
    {
    case ButtonType::SNS: return PlayerHooks::ShowTwitter(profile);
    case ButtonType::Profile: return ShowProfile(profile);
    case ButtonType::Apply: return Apply(profile->UserId);
    case ButtonType::Release:
    case ButtonType::Approve:
    case ButtonType::Reject: return ChangeFriendship(button, profile->UserId);
    default: return {};
    }
}

Routine FriendList::Apply(int64_t userId)
{
    const auto answer = co_await Hub<ShopAndFriends>()->SendFriendOfferList({userId});
    if (!IsSuccess(answer))
    {
        co_yield DialogManager::TellFailure(answer);
        co_return;
    }
    SimpleInformation::Tell(Words::MsgFriendRequestResult);
    UpdateFriendList();
}

Routine FriendList::ChangeFriendship(ButtonType button, int64_t userId)
{
    const auto [title, question] = button == ButtonType::Release
        ? std::pair(Words::TitleFriendRelese, Words::MsgFriendRelese)
        : std::pair(Words::TitleFriendRegist,
              button == ButtonType::Approve ? Words::MsgFriendRegistApprove : Words::MsgFriendRegistReject);
    if (co_await DialogManager::Ask(MakeQuestion(title, Message::Get(question))) != Dialog::ButtonType::Yes)
        co_return;
    const auto hub = Hub<ShopAndFriends>();
    const int32_t code = button == ButtonType::Release
        ? CodeOf(co_await hub->SendFriendRemove(userId))
        : CodeOf(co_await hub->SendFriendReceive(userId, button == ButtonType::Approve));
    co_yield IsSuccess(code) ? LoadLists() : DialogManager::TellFailure(code);
}

Routine FriendList::ShowProfile(Ref<ProfileDisplayData> profile)
{
    if (!co_await SendFavorites())
        co_return;
    co_yield PlayerHooks::ShowPlayerProfile(_window, profile);
    co_yield LoadLists(); // they may have become a friend there
}

// ---- the way out

Reply<bool> FriendList::SendFavorites()
{
    if (_favoriteList.empty())
        co_return true;
    const auto answer = co_await Hub<ShopAndFriends>()->SendFriendFavorite(_favoriteList);
    // The flag is set by a refusal and reset by a success. At the first refusal it was false, so
    // the player is told and held back. At the next it was already true, so this returns true with
    // the marks still in _favoriteList.
    const bool wasRefusalTold = std::exchange(_isRefusalTold, !IsSuccess(answer));
    if (IsSuccess(answer))
        _favoriteList.clear();
    else if (!wasRefusalTold)
    {
        co_yield DialogManager::TellFailure(answer);
        if (answer)
            co_yield LoadLists(); // a friend may have left meanwhile
        co_return false;
    }
    co_return true;
}

Routine FriendList::TranslateBack()
{
    if (!co_await SendFavorites())
        co_return;
    // Stored on the way out alone: when the marks are refused and the screen stays open, the sort
    // order is not written yet.
    AppPrefs::SetSortType("FriendListSortType", int64_t(_sortType), int64_t(_sortOrder));
    GetSceneObject()->Destroy();
}

} // namespace App
