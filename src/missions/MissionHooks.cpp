#include "missions/MissionHooks.hpp"

#include "home/HomeHooks.hpp"
#include "missions/ContributionEventInfoWindow.hpp"
#include "missions/ContributionResult.hpp"

void App::JoinMissions()
{
    HomeHooks::ShowContributionEvent = {
        Always, [](SceneObject* parent) { return ContributionEventInfoWindow::Show(parent); }};
    HomeHooks::StartContributionResult = {Always, &ContributionResultSequence::StartContributionResult};
}
