/*
 * Shows, hides, tints, blurs and fades one picture of a portrait. Its colour goes through a
 * DramaShareColor: its own at first, and once it has a parent, one that is bound when the picture
 * is shown and given back when it is hidden. A fade is a single tween, and starting another first
 * completes the one before, with its callback. CrossFade runs two such fades together, one of them
 * through black and the other added on top.
 */
#include "drama/portrait/DramaCharaImage.hpp"

#include "engine/draw/DrawTarget.hpp"
#include "engine/draw/Painter.hpp"
#include "engine/draw/Window.hpp"

#include <algorithm>
#include <cmath>

namespace App
{

namespace
{

// Whether the first one is painted before the second.
bool LiesBelow(const SceneObject* one, const SceneObject* other)
{
    // The way is the list of sibling indices from the root down, compared from its beginning. {0,
    // 1, 5} comes before {0, 2}, and a parent {0, 2} before its child {0, 2, 1}.
    const auto wayTo = [](const SceneObject* object)
    {
        std::vector<int> way;
        for (; object->Parent(); object = object->Parent())
            way.push_back(object->SiblingIndex());
        std::ranges::reverse(way);
        return way;
    };
    return wayTo(one) < wayTo(other);
}

// The same picture with fewer pixels, each a mean of those around it. As large as before it is a blur that costs
// nothing.
std::shared_ptr<const Picture> Soften(const Picture& picture, size_t softness)
{
    // Softness 2 gives a step of 2.56, so 1000 pixels become 390. However small the picture is, at
    // least one pixel is left each way.
    const float step = std::pow(1.6f, float(softness));
    const Rect from = picture.Pixels.Pixels;
    DrawTarget target(std::max(1, int(from.Width / step)), std::max(1, int(from.Height / step)));
    target.Begin();
    Painter painter;
    painter.Begin(target.Size(), {0, 0, 0, 0});
    // Fire blurs what it is about to reach; this one never comes.
    painter.SetLook(
        {.Effect = PaintLook::Dissolve{.Tint = {0, 0, 0, 0}, .Blur = 1.5f * step, .BlurStrength = 1, .Rings = 2}});
    painter.Quad(picture.Pixels, from, {}, {0, 0, target.Size().X, target.Size().Y}, {});
    painter.End();
    target.End();
    auto softer = picture;
    softer.Pixels = target.Show()->Pixels;
    return std::make_shared<const Picture>(std::move(softer));
}

} // namespace

// The image must exist, as it is read right here. The picture's name is kept because blurring
// replaces the picture and the sharp one has to come back.
DramaCharaImage::DramaCharaImage(Handle<Image> image, bool useCrossFade)
    : _image(image),
      _pictureName(image->Picture),
      _material(image->GetSceneObject()->Add<DramaCharaMaterial>()),
      _color(std::make_shared<DramaShareColor>(image)),
      _useCrossFade(useCrossFade)
{
    _image->SetEnabled(false);
}

// The destructor calls this too, also after an explicit call, so the handles are checked one by
// one.
void DramaCharaImage::Dispose()
{
    if (_currentTween)
        _currentTween->Kill();
    if (_material)
        _material->Destroy();
    if (_color)
        _color->Release();
    _image = nullptr;
    _color = nullptr;
}

// ---- colour

Colour DramaCharaImage::Color() const { return _color ? _color->Color() : _image ? _image->Tint : Colour(); }

void DramaCharaImage::SetColor(Colour color)
{
    if (_color)
        _color->SetColor(color);
    else if (_image)
        _image->Tint = color;
}

void DramaCharaImage::ResetColor(bool withResetAlpha)
{
    if (_color)
        _color->ResetColor(withResetAlpha);
}

// A hidden picture just remembers the new parent; SetVisible binds it later.
void DramaCharaImage::SetParentColor(const std::shared_ptr<DramaShareColor>& parentColor)
{
    if (!_image || _parentColor == parentColor)
        return;
    UnbindShareColor();
    _parentColor = parentColor;
    if (_image->IsEnabled())
        BindShareColor();
}

void DramaCharaImage::BindShareColor()
{
    if (!_parentColor)
        return;
    if (_color)
        _color->Release();
    _color = _parentColor->Bind(_image, _useCrossFade ? DramaShareColor::RGBA : DramaShareColor::A);
}

void DramaCharaImage::UnbindShareColor()
{
    if (!_parentColor)
        return;
    _parentColor->Unbind(_image);
    if (_color)
        _color->Release();
    _color = nullptr;
}

// ---- material

void DramaCharaImage::SetBlurRate(float rate)
{
    // Rates up to 0.05 count as sharp; 0.5 gives softness 2, 1 gives 3 and 2 gives 5. The exchange
    // stands last in the condition, so without an image or an open window the old softness stays
    // noted and a later call tries again.
    const auto softness = rate > 0.05f ? size_t(std::lround(1 + 2 * rate)) : 0;
    if (!_image || !Window::IsOpen() || std::exchange(_softness, softness) == softness)
        return;
    // The sharp picture is put back first, since GetPicture below has to read that one and not an
    // earlier softened one.
    _image->Picture = _pictureName;
    if (softness == 0)
        return;
    auto& softer = _softer[softness];
    if (const auto sharp = softer ? nullptr : _image->GetPicture())
        softer = Soften(*sharp, softness);
    if (softer)
        _image->SetPicture(softer);
}

void DramaCharaImage::EnableAdditiveRendering(bool isOn)
{
    if (_material)
        _material->IsAdditive = isOn;
}

// ---- shown, hidden, in between

void DramaCharaImage::SetVisible(bool isVisible)
{
    if (!_image || _image->IsEnabled() == isVisible)
        return;
    if (isVisible)
        BindShareColor();
    else
    {
        // The fade is completed while the colour is still bound, because its last step writes to
        // it.
        CompleteFade();
        _useSoftColorBlending = false;
        EnableAdditiveRendering(false);
        UnbindShareColor();
    }
    _image->SetEnabled(isVisible);
}

// The handle is emptied before Complete: the end of a fade-out hides the picture, which leads back
// here and must find no tween.
void DramaCharaImage::CompleteFade()
{
    if (const Handle<Tween> tween = std::exchange(_currentTween, nullptr))
        tween->Complete();
}

void DramaCharaImage::Fade(bool fadeIn, float duration, float delayTime, Callback<void()> onCompleted)
{
    if (!_image)
        return;
    CompleteFade();
    // Showing binds the colour that the fade needs. A hidden picture with a parent has none, so
    // fading it out ends below without calling onCompleted.
    if (fadeIn)
        SetVisible(true);
    if (!_color)
        return;
    const float from = fadeIn ? 0.0f : 1.0f;
    // Set at once, so that the picture does not stand in its old colour during the delay.
    SetFade(from);
    _currentTween = Tween::Go(from, 1 - from, duration, {this, &DramaCharaImage::SetFade},
        {.Delay = delayTime,
            .OnComplete = {this, [this, fadeIn, onCompleted] { OnFadeCompleted(fadeIn, onCompleted); }}});
}

// At a share of 0.4 soft blending paints opaque at 0.4 of the brightness; otherwise the picture is
// 0.4 opaque.
void DramaCharaImage::SetFade(float share)
{
    if (_color && _useSoftColorBlending)
        _color->SetColor({share, share, share, 1});
    else if (_color)
        _color->SetColorAlpha(share);
}

void DramaCharaImage::OnFadeCompleted(bool isShown, const Callback<void()>& onCompleted)
{
    _currentTween = nullptr;
    if (!isShown)
    {
        SetVisible(false);
        // A picture with a parent has lost its colour by now; this is for one that has its own.
        if (_color)
            _color->SetColorAlpha(1); // it may come back without a fade
    }
    onCompleted();
}

Routine DramaCharaImage::CrossFade(
    Handle<DramaCharaImage> fadeIn, Handle<DramaCharaImage> fadeOut, float duration, float delayTime)
{
    if (!fadeIn || !fadeOut)
    {
        // With one picture missing, the other fades alone and without the delay; with both missing
        // nothing happens.
        if (const Handle<DramaCharaImage> one = fadeIn ? fadeIn : fadeOut)
        {
            one->SetVisible(true);
            one->Fade(one == fadeIn, duration, 0);
            co_yield one->WaitForCompletion();
        }
        co_return;
    }
    if (!fadeIn->_useCrossFade || !fadeOut->_useCrossFade)
        co_return;
    fadeIn->SetColor(fadeIn->Color().WithAlpha(0));
    co_yield Frame{};
    // Either picture may have been destroyed or disposed of during the frame.
    if (!fadeIn || !fadeOut || !fadeIn->_image || !fadeOut->_image)
        co_return;

    // The one behind goes through black while the one in front is added to it, so that together they stay as bright.
    Handle<DramaCharaImage> front = fadeIn, back = fadeOut;
    // Whichever is painted later has to be the one that is added, be it coming or going. At a
    // share of 0.3 one brings 0.3 of its colour and the other 0.7.
    if (LiesBelow(fadeIn->_image->GetSceneObject(), fadeOut->_image->GetSceneObject()))
        std::swap(front, back);
    front->SetVisible(true);
    back->SetVisible(true);
    // Has to be on before Fade, which sets the first colour right away.
    back->EnableSoftColorBlending(true);
    back->Fade(back == fadeIn, duration, delayTime, {back, [image = back] { image->EnableSoftColorBlending(false); }});
    front->EnableAdditiveRendering(true);
    front->Fade(
        front == fadeIn, duration, delayTime, {front, [image = front] { image->EnableAdditiveRendering(false); }});
    co_yield fadeOut->WaitForCompletion();
}

// Waits for the fade that runs at the call, not for one started later; without a fade it ends at
// once.
Routine DramaCharaImage::WaitForCompletion()
{
    const Handle<Tween> tween = _currentTween;
    while (tween)
        co_yield Frame{};
}

Engine::Rect DramaCharaImage::Rect() const { return _image ? _image->GetRect()->GetRect() : Engine::Rect(); }

Engine::Rect DramaCharaImage::ScaledRect() const
{
    Engine::Rect rect = Rect();
    const Vector3 scale = _image ? _image->GetTransform()->LocalScale() : Vector3();
    rect.Width *= scale.X;
    rect.Height *= scale.Y;
    return rect;
}

} // namespace App
