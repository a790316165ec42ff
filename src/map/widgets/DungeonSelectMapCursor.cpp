/*
 * Places the walking figure on the map at once, or walks it there over a fixed time, and keeps its
 * clip and facing in step.
 */
#include "map/widgets/DungeonSelectMapCursor.hpp"

#include "engine/ComponentClass.hpp"
#include "engine/Tween.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonSelectMapCursor)

void DungeonSelectMapCursor::SetCursorPos(float x, float y)
{
    SetDirection(true);
    GetRect()->AnchoredPosition = {x, y};
    UIUtil::PlaySafe(_animation, "Idle");
}

// A scale of -1 mirrors the picture, so one set of clips serves both directions.
void DungeonSelectMapCursor::SetDirection(bool right) { GetTransform()->SetLocalScale({right ? 1.0f : -1.0f, 1, 1}); }

Routine DungeonSelectMapCursor::MoveCursor(float x, float y)
{
    // A target straight above or below counts as right.
    SetDirection(GetRect()->AnchoredPosition.X <= x);
    UIUtil::PlaySafe(_animation, "Walk");
    const auto walk = Tween::Move(GetSceneObject(), {x, y, 0}, Duration);
    while (walk)
        co_yield Frame{};
    UIUtil::PlaySafe(_animation, "Idle");
}

} // namespace App
