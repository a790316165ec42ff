/*
 * Shows the ground and runs its clips: coming in restarts "Default" and queues "Loop" behind it,
 * going out plays "Out".
 */
#pragma once
#include "core/QelComponent.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// The ground on which results are shown: rankings/RankingResultWindow.json
class RankingResultWindow final : public QelComponent
{
public:
    void PlayIn()
    {
        UIUtil::SetDisplay(GetSceneObject(), true);
        UIUtil::Restart(_animation, "Default");
        UIUtil::PlaySafeQueued(_animation, "Loop", ClipPlayer::QueueMode::CompleteOthers);
    }
    // For callers that must not go on before "Out" has ended; PlayOutNoWait is for those that need
    // not wait.
    Routine PlayOut() { return UIUtil::WaitForPlayAnimation(_animation, "Out"); }
    void PlayOutNoWait() { UIUtil::PlaySafe(_animation, "Out"); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_animation)); }

    Handle<ClipPlayer> _animation;
};

} // namespace App
