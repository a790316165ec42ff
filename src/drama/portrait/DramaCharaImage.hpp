#pragma once
#include "drama/portrait/DramaShareColor.hpp"
#include "engine/Coroutine.hpp"
#include "engine/Tween.hpp"
#include "engine/ui/Image.hpp"

namespace App
{

// Adds a picture to what is behind it.
class DramaCharaMaterial final : public CanvasElement
{
public:
    bool IsAdditive = false;

    void Decorate(PaintLook& look, const CanvasState&) const override
    {
        look.MeetBy(IsAdditive ? PaintLook::Blend::Add : PaintLook::Blend::Normal);
    }
};

// One picture of a portrait that fades: the body, a face, closed eyes. It starts hidden.
class DramaCharaImage final : public Tracked
{
public:
    // One that cross-fades takes over all of its parent's colour, any other only how much is seen of it.
    DramaCharaImage(Handle<Image> image, bool useCrossFade);
    ~DramaCharaImage() override { Dispose(); }
    void Dispose(); // from then on nothing does anything

    static bool IsUsable(const Image* image) { return image && !image->Picture.empty(); }

    void SetVisible(bool isVisible);
    bool IsEnabled() const { return _image && _image->IsEnabled(); }
    Colour Color() const;
    void SetColor(Colour color);
    void ResetColor(bool withResetAlpha);
    const std::shared_ptr<DramaShareColor>& ShareColor() const { return _color; }
    void SetParentColor(const std::shared_ptr<DramaShareColor>& parentColor);

    void SetBlurRate(float rate); // 0 is sharp, 2 the most that the stage asks for
    void EnableAdditiveRendering(bool isOn);
    void EnableSoftColorBlending(bool isOn) { _useSoftColorBlending = isOn; } // fades through black

    void Fade(bool fadeIn, float duration, float delayTime, Callback<void()> onCompleted = {});
    // One into the other, without what is behind them shining through; either may be none.
    static Routine CrossFade(
        Handle<DramaCharaImage> fadeIn, Handle<DramaCharaImage> fadeOut, float duration, float delayTime);
    Routine WaitForCompletion();
    bool IsOnAnimating() const { return _currentTween; }

    Engine::Rect Rect() const;
    Engine::Rect ScaledRect() const; // its size as it stands below the object around it

private:
    void CompleteFade();
    void SetFade(float share);
    void OnFadeCompleted(bool isShown, const Callback<void()>& onCompleted);
    void BindShareColor();
    void UnbindShareColor();

    Handle<Image> _image;
    const std::string _pictureName;
    size_t _softness = 0; // 0: the picture itself is shown
    std::map<size_t, std::shared_ptr<const Picture>> _softer; // by how soft they are
    Handle<DramaCharaMaterial> _material;
    std::shared_ptr<DramaShareColor> _parentColor; // of the body
    std::shared_ptr<DramaShareColor> _color; // none while it follows a parent and is hidden
    Handle<Tween> _currentTween;
    const bool _useCrossFade;
    bool _useSoftColorBlending = false;
};

} // namespace App
