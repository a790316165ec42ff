#pragma once
#include "core/QelComponent.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// The banners with which an escape begins and ends.
class DungeonEscapeInfo final : public QelComponent
{
public:
    void SetUp(const DungeonMap* map); // shown for an escape alone
    Routine PlayEscapeStartAnimation();
    Routine PlayEscapeEndAnimation(); // it stays

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _startAnimationRoot, _endAnimationRoot;
    Handle<ClipPlayer> _startAnimation, _endAnimation;
};

} // namespace App
