#pragma once
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"
#include "ui/camera/RenderTarget.hpp"

namespace App
{

// Shows on a canvas what cameras see.
class RenderCanvas final : public RenderTarget
{
public:
    enum class RenderType
    {
        ScreenSize,
        RectangleBased, // as large as its object
        Fixed // as its width and height say
    };

    RenderType RenderSize = RenderType::RectangleBased; // of the picture, in pixels
    RenderType PasteSize = RenderType::RectangleBased; // of the image that shows it, in canvas units

    void Create(); // once, and not before there is a size
    void ForceCreate() override { Create(); }
    using RenderTarget::ForceCreate;
    Handle<Image> GetRowImage() const { return _rowImage; }

private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void CreateWhenLaidOut();
    void CreateImpl(const RectTransform& rect, int width, int height);
    Vector2 GetPasteSize(const RectTransform& rect, Vector2 unchanged);

    Handle<Canvas> _canvas; // of the image
    float _stretchWRate = 1, _stretchHRate = 1; // pixels for each one of the size
    bool _createRowImage = true; // else the first image on its object or below shows the picture
    Handle<Image> _rowImage;
};

// Gives its object the size of the layout.
class RenderImageSizeSetting final : public Component
{
public:
    void ApplySize();

private:
    void WhenStarted() override { ApplySize(); }
};

} // namespace App

ENUM_MEMBERS(App::RenderCanvas::RenderType, {"ScreenSize", 0}, {"RectangleBased", 1}, {"Fixed", 2});
