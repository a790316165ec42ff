#include "missions/MissionHooks.hpp"

#include "home/HomeHooks.hpp"
#include "missions/ContributionEventInfoWindow.hpp"

void App::JoinMissions()
{
    HomeHooks::ShowContributionEvent = {
        Always, [](SceneObject* parent) { return ContributionEventInfoWindow::Show(parent); }};
}
