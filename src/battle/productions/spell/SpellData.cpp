/*
 * Checks a drawn line against the places that make up a shape. SpellData passes each position to
 * all of its points, and a point that was hit once stays done, so order and repeated passes don't
 * matter.
 */
#include "battle/productions/spell/SpellData.hpp"

#include "core/util/SceneObjectExtensions.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(SpellTargetPoint)
HOVRA_COMPONENT(SpellData)

// The left and the lower edge belong to it.
bool SpellTargetPoint::IsInArea(Vector2 position) const
{
    const RectTransform* place = GetRect();
    // Taken relative to the place's anchor, because its rectangle is too. With X -10 and Width 20,
    // -10 is inside and 10 is not.
    const Vector2 at = position - place->AnchoredPosition;
    const Rect area = place->GetRect();
    return at.X >= area.X && at.X < area.X + area.Width && at.Y >= area.Y && at.Y < area.Y + area.Height;
}

void SpellTargetPoint::Check(Vector2 position)
{
    if (_done || !IsInArea(position))
        return;
    _done = true;
    SetSceneObjectActive(_nullDone, true);
}

void SpellData::Check(Vector2 position)
{
    for (const auto& point : _spellTargetPoints)
        point->Check(position);
}

bool SpellData::IsComplete() const
{
    // A shape without points counts as complete.
    return std::ranges::all_of(_spellTargetPoints, [](const auto& point) { return point->IsDone(); });
}

} // namespace App
