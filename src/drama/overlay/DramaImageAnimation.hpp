#pragma once
#include "core/actor/Actor.hpp"
#include "drama/overlay/DramaImageAnimators.hpp"
#include "drama/overlay/DramaPictures.hpp"

namespace App
{

// Stands on each picture that covers the stage, and moves it.
class DramaImageAnimation final : public Actor, public IDramaPictureAnimation
{
public:
    DramaImageAnimation() : Actor(ActorGroup::Object) {}

    Routine Appear(float duration) override;
    Routine Vanish(float duration) override; // whatever moves it ends first

    // Each ends with its motion; a shake without an end is not waited for.
    Routine Scroll(Vector2 percent, float duration);
    Routine ShakeStart(DramaImageShake::Way way);
    Routine ShakeStop(float duration);
    Routine Impact(DramaImageShake::Way way);
    Routine Zoom(float scale, Vector2 position, float duration);

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_image)); }
    void OnAwake() override;
    void OnStart() override { OnUpdate.Add({this, &DramaImageAnimation::UpdateOwn}); }
    void UpdateOwn();

    Handle<Image> _image; // unless it is the object's own
    DramaImageFade _imageFade;
    DramaImageScroll _imageScroll;
    DramaImageShake _imageShake;
    DramaImageImpact _imageImpact;
    DramaImageZoom _imageZoom;
};

} // namespace App
