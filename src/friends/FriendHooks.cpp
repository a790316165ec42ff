/*
 * Puts the friend windows into the slots of HomeHooks and PlayerHooks, so that code there can open
 * them without including anything from this folder. JoinFriends has to run before a slot is first
 * used.
 */
#include "friends/FriendHooks.hpp"

#include "friends/list/FriendList.hpp"
#include "friends/offer/FriendRequestWindow.hpp"
#include "friends/portal/SnsPortalWindow.hpp"
#include "home/HomeHooks.hpp"
#include "kit/players/PlayerHooks.hpp"
#include "records/user/profile.hpp"
#include "sns/SnsManager.hpp"

void App::JoinFriends()
{
    HomeHooks::ShowSnsPortal = {Always, [](SceneObject* parent) { return SnsPortalWindow::Show(parent); }};
    HomeHooks::ShowFriendList = {Always, [](SceneObject* parent) { return FriendList::Show(parent); }};
    // The offer arrives by value and is moved on, sparing a second copy.
    PlayerHooks::OfferFriends = {Always, [](SceneObject* parent, PlayerHooks::FriendOffer offer)
        { return FriendRequestWindow::Show(parent, std::move(offer)); }};
    PlayerHooks::ShowTwitter = {Always, [](Ref<ProfileDisplayData> profile)
        { return SnsManager::ShowTwitter(profile->UserId, profile->TwitterAccount); }};
}
