#pragma once
#include "engine/ui/Graphic.hpp"

namespace Engine
{

// Tells a layout group how large an object wants to be; without one its graphic or its own size counts.
class LayoutElement : public Component
{
public:
    Vector2 Preferred{-1, -1}; // below 0: not said
    Vector2 Flexible{0, 0}; // shares of the room that is left
    bool IsIgnored = false;

protected:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(Preferred, Flexible, IsIgnored)); }
};

// Places the object's children, in each frame's layout phase; those that are hidden take no room.
class LayoutGroup : public Component
{
public:
    float PaddingLeft = 0, PaddingRight = 0, PaddingTop = 0, PaddingBottom = 0;
    Vector2 Spacing;
    Vector2 ChildAnchor{0, 1}; // where the children gather in the room that is left; 0, 1 is the upper left
    bool FitsWidth = false, FitsHeight = false; // the object takes the size that its children need

    virtual Vector2 PreferredSize() const = 0; // with padding
    static Vector2 PreferredSize(const SceneObject* object);

    static void Start(); // joins the frame loop
    static void ArrangeBelow(const SceneObject* root); // at once, for whoever needs the sizes before the frame ends

protected:
    void Bind(SceneFields& fields) override;
    void WhenEnabled() override { _all.push_back(this); }
    void WhenDisabled() override { std::erase(_all, this); }
    virtual void Arrange() = 0;

    std::vector<SceneObject*> Members() const;
    static void Place(SceneObject* child, Rect area); // from the parent's upper left corner, y downwards

private:
    static void ArrangeAll() { ArrangeBelow(nullptr); }
    static inline std::vector<LayoutGroup*> _all;
};

// One after the other, across or downwards.
class LineLayout : public LayoutGroup
{
public:
    bool IsVertical = false;
    bool ControlsWidth = false, ControlsHeight = false; // gives the children the size that they want
    bool ExpandsWidth = false, ExpandsHeight = false; // and the room that is left

    Vector2 PreferredSize() const override;

protected:
    void Bind(SceneFields& fields) override;
    void Arrange() override;

private:
    Vector2 SizeOf(const SceneObject* child) const;
};

// Equal cells in rows.
class GridLayout : public LayoutGroup
{
public:
    Vector2 CellSize{100, 100};
    int Columns = 0; // 0: as many as fit

    Vector2 PreferredSize() const override;

protected:
    void Bind(SceneFields& fields) override;
    void Arrange() override;

private:
    int ColumnCount() const;
};

} // namespace Engine
