#pragma once
#include "drama/portrait/DramaFaceAnimationSlot.hpp"

namespace App
{

// A person as stories show them: one picture of the body, faces on it, and what is about them. Whoever shows one sets
// it up with a face, then makes it visible or fades it in.
class DramaCharaAnimation final : public Actor
{
public:
    static constexpr float BodyFadeDuration = 0.4f, FaceChangeDuration = 0.2f;

    DramaCharaAnimation() : Actor(ActorGroup::Object) {}

    void Setup(int64_t faceId); // once
    bool AddFace(int64_t faceId, const Ref<const Template>& face, const Ref<const Template>& effect);
    bool HasFace(int64_t faceId) const { return _faceAnime && _faceAnime->IsValidFaceId(faceId); }

    void SetVisible(bool isVisible);
    Routine StartFade(bool fadeIn, float duration, float delayTime); // 0 seconds: the usual time
    Routine ChangeFace(int64_t faceId, float duration); // 0: at once
    void ShowFace(int64_t faceId);
    void StartEyeBlink(); // until the face changes

    void OverrideColor(Colour color); // all but how much is seen of it
    void ResetColor(bool withResetAlpha);
    void SetBlurRate(float rate);

    void AddBodyEffect(const Ref<const Template>& effect);
    void SetBodyEffectFlag(bool isOn) { _bodyEffectFlag = isOn; }
    void SetFaceEffectFlag(bool isOn);

    std::shared_ptr<const Picture> BodyPicture() const { return _bodyImage ? _bodyImage->GetPicture() : nullptr; }
    Engine::Rect Rect() const { return _bodyCharaImage ? _bodyCharaImage->Rect() : Engine::Rect(); }
    Engine::Rect ScaledRect() const { return _bodyCharaImage ? _bodyCharaImage->ScaledRect() : Engine::Rect(); }
    Vector2 ScaledSize() const { return ScaledRect().Size(); }

private:
    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void WhenDestroyed() override;
    void WrapBody();

    Handle<Image> _bodyImage;
    Handle<DramaFaceAnimationSlot> _faceAnime;
    Handle<SceneObject> _effectRoot;
    bool _skipFaceAnimation = false; // faces change at once
    std::unique_ptr<DramaCharaImage> _bodyCharaImage;
    Handle<DramaCharaBodyEffect> _bodyEffect;
    bool _isInitialized = false, _bodyEffectFlag = false;
};

} // namespace App
