#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// The banners with which an escape begins and ends, on the field or in a fight: events/EscapeInfo.json
class DungeonEscapeInfo final : public QelComponent
{
public:
    Routine PlayEscapeStartAnimation();
    Routine PlayEscapeEndAnimation(); // it stays

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _startAnimationRoot, _endAnimationRoot;
    Handle<ClipPlayer> _startAnimation, _endAnimation;
};

} // namespace App
