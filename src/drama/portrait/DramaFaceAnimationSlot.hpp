#pragma once
#include "drama/portrait/DramaFaceAnimation.hpp"
#include "engine/Template.hpp"

#include <map>

namespace App
{

// Where a portrait wears its faces: all that it was given, one of them shown.
class DramaFaceAnimationSlot final : public Actor
{
public:
    static constexpr int64_t InvalidFaceId = 0;

    DramaFaceAnimationSlot() : Actor(ActorGroup::Object) {}

    void Setup(int64_t faceId, std::shared_ptr<DramaShareColor> shareColor); // once
    bool AddFace(int64_t faceId, const Ref<const Template>& face, const Ref<const Template>& effect,
        SceneObject* effectRoot); // false when it has it already
    bool IsValidFaceId(int64_t faceId) const;
    void ChangeFace(int64_t faceId); // at once; to one that it doesn't have: none
    Routine ChangeFaceFade(int64_t faceId, float duration);
    void StopFade() { _fade.Stop(); }

    void SetEnableBlink(bool isOn);
    void SetVisible(bool isVisible);
    void SetBlurRate(float rate);
    void SetFaceEffectFlag(bool isOn) { _faceEffectFlag = isOn; } // from the next face on

private:
    struct FaceItem
    {
        Handle<DramaFaceAnimation> FaceAnimation;
        Handle<DramaCharaFaceEffect> FaceEffect;
    };

    void OnAwake() override;
    const FaceItem* Find(int64_t faceId) const; // null unless it is there
    void ShowEffect(const FaceItem& face, bool isOn) const;

    std::map<int64_t, FaceItem> _faceItems;
    int64_t _currentFaceId = InvalidFaceId;
    std::shared_ptr<DramaShareColor> _shareColor;
    float _blurRate = 0;
    bool _initialized = false, _eyeBlink = false, _isVisible = false, _faceEffectFlag = false;
    Coroutine _fade;
};

} // namespace App
