/*
 * Declares the part that owns the full-screen pictures and the templates they are made from.
 * Commands come in through SetOverlayImage, and the pictures themselves are kept by DramaPictures.
 */
#pragma once
#include "drama/overlay/DramaImageAnimation.hpp"

namespace App
{

// Pictures that fill the screen, one at a time: the old one goes before the new one comes.
class DramaOverlayImage final : public DramaPart
{
public:
    DramaPrefabResource Resource{DramaResourceType::OverlayImage};

    Routine SetOverlayImage(Ref<const DramaCommandOverlayImage> command, bool forceSkip);
    Routine ForceHide(bool immediately) override { return _pictures.HideAll(immediately ? 0 : _animDuration); }
    void Clean() override { _pictures.Clear(); }

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_rootTop));
        fields.BindOptional(NAMED(_animDuration));
    }
    // Checked on every update, since the size of the screen can change while a picture stands.
    void OnStart() override { OnUpdate.Add({this, &DramaOverlayImage::CoverScreen}); }
    Routine Show(Handle<DramaPicture> current, int64_t imageId, Vector2 percent, float duration);
    Routine Hide(Handle<DramaPicture> picture, float duration);
    Routine Move(Handle<DramaImageAnimation> animation, Ref<const DramaCommandOverlayImage> command, bool forceSkip);
    void CoverScreen();

    DramaPictures _pictures;
    // Seconds, for ForceHide alone; commands bring their own duration.
    float _animDuration = 1;
    Handle<SceneObject> _rootTop;
};

} // namespace App
