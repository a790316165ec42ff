#pragma once
#include "core/actor/Actor.hpp"
#include "drama/portrait/DramaCharaBodyEffect.hpp"
#include "drama/portrait/DramaCharaImage.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// One face of a portrait, with the pictures through which its eyes close. Objects without a picture of their own show
// the mood that they are called after, "smile".
class DramaFaceAnimation final : public Actor
{
public:
    DramaFaceAnimation() : Actor(ActorGroup::Object) {}

    void Setup(const std::shared_ptr<DramaShareColor>& shareColor);
    void SetEnableBlink(bool isOn);
    void SetVisible(bool isVisible); // it doesn't blink until it is told to
    void SetBlurRate(float rate);
    Routine Fade(bool fadeIn, float duration);
    // The change begins after another `duration`.
    static Routine CrossFade(Handle<DramaFaceAnimation> fadeIn, Handle<DramaFaceAnimation> fadeOut,
        Handle<DramaCharaFaceEffect> effectIn, Handle<DramaCharaFaceEffect> effectOut, float duration);

private:
    static constexpr float EyeBlinkDuration = 0.05f; // of each step

    // Which picture comes next: through the eyes' pictures and back again.
    struct BlinkData
    {
        static constexpr int Face = -1, Over = -2; // in place of the eyes' pictures

        bool Enable = false;
        float BlinkTimer = 0; // since the last step
        float Interval = 0; // until the next one
        int CurrentIndex = 0, Length = 0;
        bool IsBack = false;

        int PrevIndex() const { return IsBack ? CurrentIndex + 1 : CurrentIndex - 1; }
        bool Next(); // false once it is over
    };

    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void WhenDisabled() override { SetEnableBlink(false); }

    std::unique_ptr<DramaCharaImage> Wrap(const Handle<Image>& image) const; // null when it shows nothing
    DramaCharaImage* ImageAt(int index) const { return index >= 0 ? _eyes[size_t(index)].get() : _face.get(); }
    void StartBlink(float interval);
    void UpdateBlink();

    std::vector<Handle<Image>> _eyeImages; // from the first one of closing eyes to the last
    float _blinkIntervalMin = 2, _blinkIntervalMax = 5; // seconds between two times
    std::unique_ptr<DramaCharaImage> _face;
    std::vector<std::unique_ptr<DramaCharaImage>> _eyes;
    BlinkData _blinkData;
    Coroutine _blink;
};

} // namespace App
