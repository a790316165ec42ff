#pragma once
#include "core/App.hpp"
#include "engine/SceneFields.hpp"
#include "ui/layout/ChildAlignment.hpp"

namespace App
{

// Places the shown children in a grid, once when it starts and whenever a screen asks.
class QelUIGridLayout final : public Component
{
public:
    enum class Axis
    {
        Horizontal, // fills row after row
        Vertical // column after column
    };
    enum class Corner
    {
        UpperLeft,
        UpperRight,
        LowerLeft,
        LowerRight
    };

    void SetLayout();
    bool StartsRight() const { return _startCorner == Corner::UpperRight || _startCorner == Corner::LowerRight; }
    Vector2 CalcPos(int x, int y, Vector2 cellSize) const; // of a column and a row, from the first cell

private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override { SetLayout(); }
    Vector2 CalcOffset(Vector2 panel, int count) const; // of the block, from the panel's upper left corner

    Vector2 _cellSize{100, 100}, _spacing;
    Axis _startAxis = Axis::Vertical;
    Corner _startCorner = Corner::UpperLeft;
    ChildAlignment _childAlignment = ChildAlignment::UpperLeft;
};

} // namespace App

ENUM_MEMBERS(App::QelUIGridLayout::Axis, {"Horizontal", 0}, {"Vertical", 1});
ENUM_MEMBERS(App::QelUIGridLayout::Corner, {"UpperLeft", 0}, {"UpperRight", 1}, {"LowerLeft", 2}, {"LowerRight", 3});
