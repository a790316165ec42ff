#include "friends/FriendHooks.hpp"

#include "friends/portal/SnsPortalWindow.hpp"
#include "home/HomeHooks.hpp"
#include "kit/players/PlayerHooks.hpp"
#include "records/user/profile.hpp"
#include "sns/SnsManager.hpp"

void App::JoinFriends()
{
    HomeHooks::ShowSnsPortal = {Always, [](SceneObject* parent) { return SnsPortalWindow::Show(parent); }};
    PlayerHooks::ShowTwitter = {Always, [](Ref<ProfileDisplayData> profile)
        { return SnsManager::ShowTwitter(profile->UserId, profile->TwitterAccount); }};
}
