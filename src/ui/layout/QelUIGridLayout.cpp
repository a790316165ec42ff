/*
 * Lays the children out in cells from a chosen corner. SetLayout asks CalcOffset where the whole
 * block starts, then walks the children, wrapping to a new row or column when the next cell would
 * leave the panel. Offsets count y upwards from the panel's upper left corner, so places inside it
 * are negative.
 */
#include "ui/layout/QelUIGridLayout.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(QelUIGridLayout)

namespace
{

int CountThatFit(float room, float cell, float spacing)
{
    // The last cell needs no spacing after it, so one is added to the room: 320 with cells of 100
    // and spacing 10 gives 330 / 110 = 3. At least 1 comes back, however small the room.
    return cell + spacing > 0 ? std::max(int(std::floor((room + spacing) / (cell + spacing))), 1) : 1;
}

} // namespace

void QelUIGridLayout::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(_cellSize, _spacing, _startAxis, _startCorner, _childAlignment));
}

Vector2 QelUIGridLayout::CalcPos(int x, int y, Vector2 cellSize) const
{
    return (cellSize + _spacing) * Vector2{float(x), float(y)};
}

Vector2 QelUIGridLayout::CalcOffset(Vector2 panel, int count) const
{
    int columns = std::min(count, CountThatFit(panel.X, _cellSize.X, _spacing.X));
    int rows = std::min(count, CountThatFit(panel.Y, _cellSize.Y, _spacing.Y));
    // Rounds up: seven children in three columns need (7 + 2) / 3 = 3 rows.
    if (_startAxis == Axis::Horizontal)
        rows = (count + columns - 1) / columns;
    else
        columns = (count + rows - 1) / rows;
    const Vector2 room = panel - (_cellSize + CalcPos(columns - 1, rows - 1, _cellSize));

    const bool isFromRight = _startCorner == Corner::UpperRight || _startCorner == Corner::LowerRight;
    const bool isFromBelow = _startCorner == Corner::LowerLeft || _startCorner == Corner::LowerRight;
    // The enum's order matters here: MiddleRight is 5, so right is 2 / 2 = 1 and down is 1 / 2 =
    // 0.5.
    const float right = float(int(_childAlignment) % 3) / 2, down = float(int(_childAlignment) / 3) / 2;
    return {(isFromRight ? panel.X - room.X : 0) + room.X * right,
        isFromBelow ? -panel.Y + room.Y * (1 - down) : -room.Y * down};
}

void QelUIGridLayout::SetLayout()
{
    const auto& children = GetSceneObject()->Children();
    // With no children CalcOffset would divide by zero columns or rows.
    if (children.empty() || !GetRect())
        return;
    const Vector2 panel = GetRect()->GetRect().Size();
    const Vector2 offset = CalcOffset(panel, int(children.size())); // hidden ones count there
    const Vector2 way{_startCorner == Corner::UpperLeft || _startCorner == Corner::LowerLeft ? 1.0f : -1.0f,
        _startCorner == Corner::UpperLeft || _startCorner == Corner::UpperRight ? -1.0f : 1.0f};

    int column = 0, row = 0;
    for (const SceneObject* child : children)
    {
        RectTransform* rect = child->GetRect();
        // A skipped child takes no cell, so the ones after it close the gap.
        if (!child->IsActiveInTree() || !rect)
            continue;
        Vector2 place = CalcPos(column, row, _cellSize);
        // The first cell of a line stays even when it is larger than the panel; otherwise each
        // child would leave an empty line behind.
        if (_startAxis == Axis::Horizontal ? _cellSize.X + place.X > panel.X && column > 0
                                           : _cellSize.Y + place.Y > panel.Y && row > 0)
        {
            (_startAxis == Axis::Horizontal ? row : column) += 1;
            (_startAxis == Axis::Horizontal ? column : row) = 0;
            place = CalcPos(column, row, _cellSize);
        }
        (_startAxis == Axis::Horizontal ? column : row) += 1;
        rect->SetAnchors({0, 1}, {0, 1});
        rect->AnchoredPosition = offset + (place + _cellSize * rect->Pivot) * way;
    }
}

} // namespace App
