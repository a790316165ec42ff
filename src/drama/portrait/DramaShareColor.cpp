/*
 * Paints a tree of graphics. Each node keeps its own colour and works out the painted one from
 * that and its parent's, so a change only stores a value and repaints the node and all below it.
 * The tint of a graphic is read just once, when its node is made.
 */
#include "drama/portrait/DramaShareColor.hpp"

namespace App
{

namespace
{

constexpr std::array Channels = {&Colour::R, &Colour::G, &Colour::B, &Colour::A}; // in the order of the masks

} // namespace

DramaShareColor::DramaShareColor(
    Handle<Graphic> target, ColorMaskFlags mask, const std::shared_ptr<DramaShareColor>& parent)
    : _colorMaskFlags(mask),
      _targetGraphic(target),
      _originalColor(target ? target->Tint : Colour()),
      _parent(parent)
{
}

std::shared_ptr<DramaShareColor> DramaShareColor::Bind(Handle<Graphic> graphic, ColorMaskFlags mask)
{
    // shared_from_this() throws unless a shared_ptr already holds this node.
    const auto child = std::make_shared<DramaShareColor>(graphic, mask, shared_from_this());
    _children[graphic] = child;
    child->Repaint();
    return child;
}

void DramaShareColor::Unbind(const Graphic* graphic)
{
    const auto found = _children.find(graphic);
    if (found == _children.end())
        return;
    found->second->ResetColor(true);
    _children.erase(found);
}

void DramaShareColor::SetColor(Colour color)
{
    _color = color;
    Repaint();
}

void DramaShareColor::SetColorMask(ColorMaskFlags mask)
{
    _colorMaskFlags = mask;
    Repaint();
}

void DramaShareColor::ResetColor(bool withResetAlpha)
{
    // When the alpha is not reset, a fade keeps the value it has reached.
    SetColor(withResetAlpha ? _originalColor : _originalColor.WithAlpha(_color.A));
}

Colour DramaShareColor::ModifiedColor() const
{
    const auto parent = _parent.lock();
    if (!parent)
        return _color;
    const Colour inherited = parent->ModifiedColor();
    Colour color = _color;
    // Example for A, with 0.5 painted above and 0.8 here: 0.4 if both masks have it, 0.5 if only
    // the parent's has, 0.8 if the parent's lacks it.
    for (size_t i = 0; i < Masks.size(); ++i)
        if (parent->_colorMaskFlags & Masks[i])
            color.*Channels[i] = inherited.*Channels[i] * (_colorMaskFlags & Masks[i] ? _color.*Channels[i] : 1);
    return color;
}

void DramaShareColor::Repaint() const
{
    if (_targetGraphic)
        _targetGraphic->Tint = ModifiedColor();
    for (const auto& [graphic, child] : _children)
        child->Repaint();
}

} // namespace App
