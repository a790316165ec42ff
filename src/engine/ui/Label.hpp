#pragma once
#include "engine/draw/TextLayout.hpp"
#include "engine/ui/Graphic.hpp"

namespace Engine
{

// Moves a label's characters, one by one, while they are painted.
struct ICharacterMover
{
    virtual ~ICharacterMover() = default;
    // `place` leads from where the character stands to where it shall be.
    virtual void Arrange(size_t index, const TextLayout::Character& character, Affine& place, Colour& tint) const = 0;
};

// A text in the object's rectangle, with tags (see TextLayout).
class Label : public Graphic
{
public:
    std::string Text;
    float Size = 26;
    float LeastSize = 0; // above 0: shrinks down to this until it fits
    float LineSpacing = 1.5f;
    TextAlign Align = TextAlign::Left;
    TextAnchor Anchor = TextAnchor::Middle;
    bool Wraps = true;
    bool IsRich = true;
    Colour RimTint = Colour::Of(0x0A1623);
    float Rim = 0; // its width

    const TextLayout& Layout() const; // as it stands now
    TextLayout LayoutOf(std::string_view text) const; // as another text would stand in its place
    Vector2 PreferredSize() const override;
    Vector2 Measure(std::string_view text) const; // in this label's size and width
    Vector2 SizeInOneLine() const;
    int VisibleCharacters = -1; // below 0: all
    Handle<ICharacterMover> Mover;

    void Paint(Painter& painter, const CanvasState& state) override;

protected:
    void Bind(SceneFields& fields) override;

private:
    TextStyle Style() const;
    const TextLayout& LayoutIn(Vector2 area) const;

    mutable TextLayout _layout;
    mutable std::string _laidText;
    mutable TextStyle _laidStyle;
    mutable Vector2 _laidArea{-1, -1};
};

} // namespace Engine

ENUM_MEMBERS(Engine::TextAlign, {"Left", 0}, {"Centre", 1}, {"Right", 2});
ENUM_MEMBERS(Engine::TextAnchor, {"Top", 0}, {"Middle", 1}, {"Bottom", 2});
