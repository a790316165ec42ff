#pragma once
#include "engine/draw/Pictures.hpp"
#include "engine/ui/Graphic.hpp"

namespace Engine
{

// A picture in the object's rectangle. One with margins keeps its corners; without a picture the rectangle is filled.
class Image : public Graphic
{
public:
    enum class FillWay
    {
        Whole,
        Left, // grows from there
        Right,
        Bottom,
        Top,
        Radial // from the top, clockwise
    };

    std::string Picture; // by name, "ui/button"; a control shows "ui/button_pressed" and the like, if there are any
    FillWay Fill = FillWay::Whole;
    float FillAmount = 1;
    bool KeepsAspect = false;
    bool Covers = false; // keeps its aspect, too, and grows until it fills the rectangle: what lies behind a screen

    void SetPicture(std::shared_ptr<const Engine::Picture> picture); // one that has no name
    std::shared_ptr<const Engine::Picture> GetPicture() const;
    void SetNativeSize();

    bool ShowState(std::string_view state) override;
    void Paint(Painter& painter, const CanvasState& state) override;
    Vector2 PreferredSize() const override;

protected:
    void Bind(SceneFields& fields) override;

private:
    std::string NameIn(std::string_view state) const;
    void PaintSlices(Painter& painter, const CanvasState& state, const Engine::Picture& picture, Colour tint) const;
    void PaintRadial(
        Painter& painter, const CanvasState& state, const Spot& pixels, const Rect& area, Colour tint) const;

    std::shared_ptr<const Engine::Picture> _given;
    mutable std::shared_ptr<const Engine::Picture> _named;
    mutable std::string _namedAs;
    std::string_view _state; // that has a picture of its own
};

} // namespace Engine

ENUM_MEMBERS(Engine::Image::FillWay, {"Whole", 0}, {"Left", 1}, {"Right", 2}, {"Bottom", 3}, {"Top", 4}, {"Radial", 5});
