/*
 * Makes the texture of the base class at the size that RenderSize asks for and puts it on an
 * image. A size taken from the rectangle waits for the Layout phase, the others are made at the
 * start, and both ways end in Create, which does nothing while there is a texture.
 */
#include "ui/camera/RenderCanvas.hpp"

#include "core/define/ResolutionDefine.hpp"
#include "engine/draw/Window.hpp"
#include "engine/FrameLoop.hpp"

namespace App
{

HOVRA_COMPONENT(RenderCanvas)
HOVRA_COMPONENT(RenderImageSizeSetting)

void RenderCanvas::Bind(SceneFields& fields)
{
    RenderTarget::Bind(fields);
    fields.BindOptional(NAMED(RenderSize, PasteSize, _canvas, _stretchWRate, _stretchHRate, _createRowImage));
}

void RenderCanvas::WhenStarted()
{
    // The start of the base class is not called, since it would make a texture of _width by
    // _height whatever RenderSize says.
    if (_autoCreate && RenderSize != RenderType::RectangleBased)
        Create();
}

void RenderCanvas::WhenEnabled()
{
    FrameLoop::AddStep(FrameLoop::Phase::Layout, {this, &RenderCanvas::CreateWhenLaidOut});
}
void RenderCanvas::WhenDisabled()
{
    FrameLoop::RemoveStep(FrameLoop::Phase::Layout, {this, &RenderCanvas::CreateWhenLaidOut});
}

// A rectangle that still has no size yields no texture, so a later run of this step tries again;
// with a texture there, Create returns at once.
void RenderCanvas::CreateWhenLaidOut()
{
    if (_autoCreate && RenderSize == RenderType::RectangleBased)
        Create();
}

void RenderCanvas::Create()
{
    const RectTransform* rect = GetRect();
    if (RenderTexture || !rect)
        return;
    const auto create = [&](Vector2 size) { CreateImpl(*rect, int(size.X), int(size.Y)); };
    switch (RenderSize)
    {
    case RenderType::ScreenSize: return create(Window::Size());
    case RenderType::RectangleBased: return create(rect->GetRect().Size());
    case RenderType::Fixed: return CreateImpl(*rect, _width, _height);
    }
}

void RenderCanvas::CreateImpl(const RectTransform& rect, int width, int height)
{
    // The rates change the pixels and not the size of the image: a width of 400 at a rate of 1.5
    // gives 600. Fractions are cut off.
    CreateRenderTexture(int(_stretchWRate * float(width)), int(_stretchHRate * float(height)));
    if (!RenderTexture)
        return;
    // An image made earlier is used again, so a new texture after ForceCreate adds no second
    // child.
    if (!_createRowImage)
        _rowImage = GetSceneObject()->GetInChildren<Image>();
    else if (!_rowImage)
    {
        auto* child = new SceneObject("Picture", GetSceneObject());
        child->Layer = GetSceneObject()->Layer;
        RectTransform* place = child->MakeRect();
        place->Pivot = rect.Pivot;
        place->SetAnchors(rect.AnchorMin, rect.AnchorMax);
        _rowImage = child->Add<Image>();
        _rowImage->IsTouchable = false;
        // The size that the new rectangle came with is handed in as the one to keep when no other
        // applies.
        place->Size = GetPasteSize(rect, place->Size);
    }
    if (!_rowImage)
        return;
    _rowImage->SetPicture(RenderTexture->Show());
    _rowImage->Tint = {};
}

Vector2 RenderCanvas::GetPasteSize(const RectTransform& rect, Vector2 unchanged)
{
    switch (PasteSize)
    {
    case RenderType::ScreenSize:
        // Looked up only where none was bound, then kept. Without a canvas, or with one in space,
        // the size stays.
        if (!_canvas)
            _canvas = GetSceneObject()->GetInParents<Canvas>();
        return _canvas && !_canvas->IsInSpace ? _canvas->GetRect()->Size : unchanged;
    case RenderType::RectangleBased: return rect.Size;
    case RenderType::Fixed: return {float(_width), float(_height)};
    }
    return unchanged;
}

void RenderImageSizeSetting::ApplySize()
{
    if (RectTransform* rect = GetRect())
    {
        rect->SetWidth(float(ResolutionDefine::DefaultScreenWidth));
        rect->SetHeight(float(ResolutionDefine::DefaultScreenHeight));
    }
}

} // namespace App
