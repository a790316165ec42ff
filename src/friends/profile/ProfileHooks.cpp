/*
 * Fills two hooks so that callers can open a profile without knowing the window: that of another
 * player in Other mode, the player's own in Self mode.
 */
#include "friends/profile/ProfileHooks.hpp"

#include "friends/profile/PlayerProfileWindow.hpp"
#include "home/HomeHooks.hpp"
#include "hub/HubBase.hpp"
#include "kit/players/PlayerHooks.hpp"

void App::JoinProfiles()
{
    PlayerHooks::ShowPlayerProfile = {Always, [](SceneObject* parent, Ref<ProfileDisplayData> profile)
        { return PlayerProfileWindow::Show(parent, ProfileMode::Other, profile); }};
    // The profile is read at each call, so it is the current one.
    HomeHooks::ShowPlayerProfile = {Always, [](SceneObject* parent)
        { return PlayerProfileWindow::Show(parent, ProfileMode::Self, Hub()->User().Profile); }};
}
