#pragma once
#include "core/QelComponent.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// A row that tells of a value that rose: it comes in, shines and goes.
class CommonCustomParamUp final : public QelComponent
{
public:
    void In()
    {
        UIUtil::Restart(_animation, "Default");
        UIUtil::PlaySafeQueued(_animation, "Loop", ClipPlayer::QueueMode::CompleteOthers);
    }
    void Out() { UIUtil::PlaySafe(_animation, "Out"); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_animation)); }

    Handle<ClipPlayer> _animation;
};

} // namespace App
