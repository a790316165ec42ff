/*
 * Moves and fades one picture. Each public routine starts an animator and waits until it reports
 * that it is finished, while UpdateOwn steps them all every frame. The animators are independent
 * except that a blow holds back the shake, and that Vanish ends them before it fades the picture
 * out.
 */
#include "drama/overlay/DramaImageAnimation.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DramaImageAnimation)

constexpr float AnimMinDuration = 0.01f; // seconds

void DramaImageAnimation::OnAwake()
{
    Actor::OnAwake();
    if (!_image)
        _image = Get<Image>();
}

void DramaImageAnimation::UpdateOwn()
{
    const float seconds = Time->DeltaTime;
    _imageFade.Update(seconds);
    _imageScroll.Update(seconds);
    // Asked before the blow is stepped, so the shake is still held in the frame in which the blow
    // ends and goes on in the next. Both set the local position and would otherwise overwrite each
    // other.
    if (_imageImpact.IsFinished())
        _imageShake.Update(seconds);
    _imageImpact.Update(seconds);
    _imageZoom.Update(seconds);
}

Routine DramaImageAnimation::Appear(float duration)
{
    if (!_image)
        co_return;
    // An animator counts as finished while its picture is hidden, so without this the wait below
    // would end at once. The motions below activate the object for the same reason.
    GetSceneObject()->SetActive(true);
    // A duration of 0.5 gives a rate of 2, full opacity in half a second. The minimum keeps a
    // duration of 0 from dividing by zero.
    _imageFade.FadeRate = 1 / std::max(AnimMinDuration, duration);
    _imageFade.Start(
        duration > 0 ? DramaImageFade::ControlType::FadeIn : DramaImageFade::ControlType::DirectIn, _image);
    co_yield _imageFade.WaitForCompletion();
}

Routine DramaImageAnimation::Vanish(float duration)
{
    if (!_image)
        co_return;
    // Ended here so that no motion goes on under the fade.
    for (DramaImageAnimator* animator : std::initializer_list<DramaImageAnimator*>{
             &_imageScroll, &_imageShake, &_imageImpact, &_imageZoom, &_imageFade})
        if (!animator->IsFinished())
            animator->FinishForce();
    _imageFade.FadeRate = 1 / std::max(AnimMinDuration, duration);
    _imageFade.Start(
        duration > 0 ? DramaImageFade::ControlType::FadeOut : DramaImageFade::ControlType::DirectOut, _image);
    co_yield _imageFade.WaitForCompletion();
    if (!_image->IsEnabled()) // else it comes again already
        GetSceneObject()->SetActive(false);
}

Routine DramaImageAnimation::Scroll(Vector2 percent, float duration)
{
    GetSceneObject()->SetActive(true);
    _imageScroll.Start(_image, percent, duration);
    co_yield _imageScroll.WaitForCompletion();
}

Routine DramaImageAnimation::ShakeStart(DramaImageShake::Way way)
{
    GetSceneObject()->SetActive(true);
    _imageShake.Start(_image, way);
    if (!_imageShake.IsInfinite())
        co_yield _imageShake.WaitForCompletion();
}

Routine DramaImageAnimation::ShakeStop(float duration)
{
    GetSceneObject()->SetActive(true);
    _imageShake.Stop(_image, duration);
    // With a duration of 0 the shake has ended already and there is nothing to wait for.
    co_yield _imageShake.WaitForCompletion();
}

Routine DramaImageAnimation::Impact(DramaImageShake::Way way)
{
    GetSceneObject()->SetActive(true);
    _imageImpact.Start(_image, way);
    // A blow without a positive duration isn't started, so it adds no wait.
    co_yield _imageImpact.WaitForCompletion();
}

Routine DramaImageAnimation::Zoom(float scale, Vector2 position, float duration)
{
    GetSceneObject()->SetActive(true);
    _imageZoom.Start(_image, scale, position, duration);
    co_yield _imageZoom.WaitForCompletion();
}

} // namespace App
