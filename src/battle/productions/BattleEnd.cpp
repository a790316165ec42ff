/*
 * Answers two pieces of battle news, the offer to continue and the result, by running a routine
 * for each. Each routine owns a Hold for as long as its dialog or page is open.
 */
#include "battle/productions/BattleEnd.hpp"

#include "battle/flow/BattleManager.hpp"
#include "battle/productions/BattleContinueDialogContent.hpp"
#include "battle/productions/BattleResult.hpp"
#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(BattleEnd)

void BattleEnd::WhenCreated()
{
    BattleNews::OnContinue.Add({this, &BattleEnd::OnContinue});
    BattleNews::OnResult.Add({this, &BattleEnd::OnResult});
}

void BattleEnd::OnContinue(const ContinueOffer& offer)
{
    Run(AskToContinue(offer, BattleNews::Hold(BattleNews::Show::Continue)));
}

// Takes the offer by value, since the routine goes on after the handler that got the reference has
// returned.
Routine BattleEnd::AskToContinue(ContinueOffer offer, BattleNews::Hold hold)
{
    const auto held = std::move(hold);
    co_yield BattleContinueDialogContent::Ask(offer);
}

void BattleEnd::OnResult()
{
    const auto& setting = BattleManager::Instance()->Setting();
    if (!setting->IsWallDefenseBattle() && !setting->IsSeasonChallengeBattle()) // they have pages of their own
        Run(ShowResult(BattleNews::Hold(BattleNews::Show::Result)));
}

Routine BattleEnd::ShowResult(BattleNews::Hold hold)
{
    const auto held = std::move(hold);
    const auto page = Instantiate<BattleResult>(_battleResult, GetSceneObject());
    // Also ends if the page is destroyed early; IsRetry then stays as it was.
    while (page && !page->IsFinish())
        co_yield Frame{};
    if (page)
        BattleManager::Instance()->Result()->IsRetry = page->IsRetry();
}

} // namespace App
