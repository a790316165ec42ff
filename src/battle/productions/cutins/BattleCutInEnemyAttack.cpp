/*
 * Shows a title and a message through three clips in turn, then destroys its own object.
 */
#include "battle/productions/cutins/BattleCutInEnemyAttack.hpp"

#include "audio/AudioManager.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BattleCutInEnemyAttack)

void BattleCutInEnemyAttack::Initialize(const std::string& title, const std::string& message)
{
    UIUtil::SetText(_textTitle, title);
    UIUtil::SetText(_textMessage, message);
    Run(InOut());
}

Routine BattleCutInEnemyAttack::InOut()
{
    constexpr float Shown = 1;
    AudioManager::PlaySe(SeMap::BundleCue::Se_EnemyAttack_CutIn);
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "In");
    // This clip is started but not awaited: Shown alone decides how long the texts stand before
    // they go out.
    UIUtil::Restart(_clipPlayer, "Default");
    co_yield Seconds(Shown);
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "Out");
    GetSceneObject()->Destroy();
}

} // namespace App
