#pragma once
#include "core/QelComponent.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// The word across the screen with which a result begins.
class QuestResultTitle final : public QelComponent
{
public:
    Routine StartIn()
    {
        co_yield UIUtil::WaitForPlayAnimation(_simpleAnim, "Default");
        co_yield UIUtil::WaitForPlayAnimation(_simpleAnim, "Move");
    }
    Routine StartOut() { return UIUtil::WaitForPlayAnimation(_simpleAnim, "Out"); }
    Routine StartQuestSkip() { return UIUtil::WaitForPlayAnimation(_simpleAnim, "Skip_InOut"); }

private:
    void Bind(SceneFields& fields) override;

    Handle<ClipPlayer> _simpleAnim;
};

} // namespace App
