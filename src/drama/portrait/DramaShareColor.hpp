#pragma once
#include "core/App.hpp"
#include "engine/ui/Graphic.hpp"

#include <array>
#include <map>
#include <memory>

namespace App
{

// The colour that the pictures of one portrait share. A node paints one graphic; those bound to it take over some of
// its channels and multiply their own in.
class DramaShareColor final : public std::enable_shared_from_this<DramaShareColor>
{
public:
    enum ColorMaskFlags : uint8_t
    {
        None = 0,
        R = 1,
        G = 2,
        B = 4,
        A = 8,
        RGB = R | G | B,
        RGBA = RGB | A
    };
    static constexpr std::array Masks = {R, G, B, A};

    explicit DramaShareColor(
        Handle<Graphic> target, ColorMaskFlags mask = RGBA, const std::shared_ptr<DramaShareColor>& parent = {});

    // One for each graphic. A child keeps nobody alive: without its parent it has its own colour.
    std::shared_ptr<DramaShareColor> Bind(Handle<Graphic> graphic, ColorMaskFlags mask);
    void Unbind(const Graphic* graphic); // which gets its first colour back
    void Release() { _children.clear(); } // the graphics stay as they are

    Colour Color() const { return _color; }
    void SetColor(Colour color);
    float ColorAlpha() const { return _color.A; }
    void SetColorAlpha(float alpha) { SetColor(_color.WithAlpha(alpha)); }
    ColorMaskFlags ColorMask() const { return _colorMaskFlags; }
    void SetColorMask(ColorMaskFlags mask);
    bool Enable() const { return _colorMaskFlags != None; }
    Colour ModifiedColor() const; // as it is painted
    void ResetColor(bool withResetAlpha);

private:
    void Repaint() const;

    std::map<const Graphic*, std::shared_ptr<DramaShareColor>> _children;
    Colour _color;
    ColorMaskFlags _colorMaskFlags;
    const Handle<Graphic> _targetGraphic;
    const Colour _originalColor;
    const std::weak_ptr<DramaShareColor> _parent;
};

} // namespace App
