#pragma once
#include "core/actor/Actor.hpp"
#include "drama/overlay/DramaPictures.hpp"
#include "engine/Tween.hpp"
#include "engine/ui/Image.hpp"

namespace App
{

// Stands on each thing that is held up, and lets it rise into its place and sink again.
class DramaPropsAnimation final : public Actor, public IDramaPictureAnimation
{
public:
    DramaPropsAnimation() : Actor(ActorGroup::Object) {}

    Routine Appear(float duration) override;
    Routine Vanish(float duration) override;

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_image, _startPos)); }
    void OnAwake() override;
    using ShareAt = float (*)(float time); // both from 0 to 1
    Routine Move(float duration, ShareAt shareAt);
    void SetShare(float share); // 0: gone, 1: in its place

    Handle<Image> _image; // unless it is the object's own
    float _startPos = -15; // how high it begins, seen from the parent's middle
    float _originalOpacity = 1;
    Vector3 _originalPos;
};

} // namespace App
