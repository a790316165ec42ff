/*
 * Keeps the grid item nearest to the mark chosen and lets it come to rest in the middle of the
 * view. Each frame updates the choice first, then moves the grid: towards _target in Scroll,
 * towards the chosen item in Loop while nobody drags. Buttons and SetPosition only set a target
 * through ScrollTo. Positions are shares of the scrollable room, so lengths pass through ShareOf.
 * Initialize has to come first, since Idle neither moves the grid nor takes targets.
 */
#include "ui/lists/RollSelector.hpp"

#include "engine/Clock.hpp"
#include "engine/ui/Canvas.hpp"
#include "ui/lists/RollSelectorItem.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RollSelector)
HOVRA_COMPONENT(RollSelectorItem)

namespace
{

// Being squared, it stands for 0.01 of the room: at 0.5 a target of 0.509 counts as reached, and
// the last bit is left.
constexpr float Threshold = 0.0001f; // squared distance at which a position is reached
constexpr float AttenRate = 10; // of the way, per second

// Wherever its pivot is.
Vector2 MiddleOf(const SceneObject* object) { return Canvas::ToScreen(object, object->GetRect()->GetRect().Centre()); }

float SquaredLength(Vector2 way) { return way.X * way.X + way.Y * way.Y; }

void Tell(SceneObject* item, void (RollSelectorItem::*change)())
{
    // Covers the first selection, when there is no former item to tell, and items without the
    // component.
    if (const Handle<RollSelectorItem> face = item ? item->Get<RollSelectorItem>() : nullptr)
        (face->*change)();
}

} // namespace

void RollSelector::Initialize(int num, const Callback<void(int, SceneObject*)>& fill)
{
    _grid->SetMaxItemCount(num, false);
    // Without this, a second Initialize would leave the former fill registered beside the new one.
    _grid->OnUpdateItem().Clear();
    _grid->OnUpdateItem().AddListener(fill);
    UIUtil::AddListener(_buttonL, {this, &RollSelector::OnClickL});
    UIUtil::AddListener(_buttonR, {this, &RollSelector::OnClickR});
    // Forgetting the choice makes the next update tell the nearest item that it is selected, even
    // if it was the chosen one before.
    _selectObject = nullptr;
    _state = State::Loop;
}

void RollSelector::EachFrame()
{
    UpdateSelection();
    if (_state == State::Scroll && Approach(_target))
        _state = State::Loop;
    else if (_state == State::Loop && _selectObject && !_grid->IsDragging())
        Approach(PositionOf(_selectObject));
}

void RollSelector::UpdateSelection()
{
    SceneObject* nearest = GetSelectObject();
    // Without an active item the former choice stays and nobody is told.
    if (!nearest || nearest == _selectObject)
        return;
    Tell(_selectObject, &RollSelectorItem::OnDeselect);
    Tell(nearest, &RollSelectorItem::OnSelect);
    _selectObject = nearest;
}

SceneObject* RollSelector::GetSelectObject() const
{
    const Vector2 mark = MiddleOf(_rectTransformSelect);
    SceneObject* nearest = nullptr;
    float least = 0;
    for (const auto& item : _grid->GetItemList())
    {
        if (!item->IsActiveInTree())
            continue;
        const float distance = SquaredLength(MiddleOf(item) - mark);
        // Strictly less, so of two items equally far away the earlier one in the list wins.
        if (!nearest || distance < least)
        {
            nearest = item;
            least = distance;
        }
    }
    return nearest;
}

void RollSelector::Step(float direction)
{
    ScrollTo(_grid->NormalizedPosition() + ShareOf(_grid->ItemSizeWithSpace() * direction));
}

void RollSelector::SetPosition(SceneObject* item) { ScrollTo(PositionOf(item)); }

void RollSelector::ScrollTo(Vector2 position)
{
    // A scroll under way is finished first; requests that come meanwhile are dropped, not queued.
    if (_state != State::Loop)
        return;
    _target = {std::clamp(position.X, 0.0f, 1.0f), std::clamp(position.Y, 0.0f, 1.0f)};
    _state = State::Scroll;
}

bool RollSelector::Approach(Vector2 position) const
{
    const Vector2 now = _grid->NormalizedPosition();
    // An axis that can't scroll adds nothing to the way, so the other one alone decides about the
    // arrival.
    const Vector2 room = Room(), way{room.X > 0 ? position.X - now.X : 0, room.Y > 0 ? position.Y - now.Y : 0};
    if (SquaredLength(way) < Threshold)
        return true;
    // Takes a share of what is left, so the grid slows down near its target: a fifth in a frame of
    // 0.02 s. The cap keeps frames longer than 0.1 s from overshooting.
    _grid->SetNormalizedPosition(now + way * std::min(Clock::DeltaTime() * AttenRate, 1.0f));
    return false;
}

Vector2 RollSelector::PositionOf(const SceneObject* item) const
{
    const Rect content = _grid->Content->GetRect()->GetRect(), area = item->GetRect()->RectIn(content);
    const Vector2 middle = item->GetRect()->PivotIn(content) + area.Centre();
    // Half the view is taken off so that the two middles meet: an item's middle at 500, in content
    // of 1300 and a view of 300, gives (500 - 150) / 1000 = 0.35.
    return ShareOf(middle - Vector2{content.X, content.Y} - _grid->GetRect()->GetRect().Size() * 0.5f);
}

Vector2 RollSelector::ShareOf(Vector2 way) const
{
    const Vector2 room = Room();
    return {room.X > 0 ? way.X / room.X : 0, room.Y > 0 ? way.Y / room.Y : 0};
}

Vector2 RollSelector::Room() const
{
    // Negative where the content is smaller than the view, which is why callers test for more than
    // 0.
    const Vector2 hidden = _grid->Content->GetRect()->GetRect().Size() - _grid->GetRect()->GetRect().Size();
    return {_grid->Horizontal ? hidden.X : 0, _grid->Vertical ? hidden.Y : 0};
}

} // namespace App
