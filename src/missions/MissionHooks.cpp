/*
 * Points the hooks of the home and of the ranking history at the contribution event's window,
 * result sequence and history dialog, replacing whatever those hooks held before.
 */
#include "missions/MissionHooks.hpp"

#include "home/HomeHooks.hpp"
#include "missions/ContributionDialogs.hpp"
#include "missions/ContributionEventInfoWindow.hpp"
#include "missions/ContributionResult.hpp"
#include "rankings/RankingHistoryList.hpp"

void App::JoinMissions()
{
    HomeHooks::ShowContributionEvent = {
        Always, [](SceneObject* parent) { return ContributionEventInfoWindow::Show(parent); }};
    RankingHistoryList::ShowContribution = &ContributionHistoryDialogContent::Show;
    HomeHooks::StartContributionResult = {Always, &ContributionResultSequence::StartContributionResult};
}
