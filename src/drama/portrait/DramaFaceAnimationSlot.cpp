/*
 * Keeps the faces of a portrait and shows the current one, at once or by a fade. Setup() must come
 * first, as AddFace() refuses before it. Colour, blur rate and visibility are remembered for faces
 * that come later. ChangeFaceFade() starts _fade and then only watches it: the slot's own update
 * moves it.
 */
#include "drama/portrait/DramaFaceAnimationSlot.hpp"

namespace App
{

HOVRA_COMPONENT(DramaFaceAnimationSlot)

void DramaFaceAnimationSlot::OnAwake()
{
    Actor::OnAwake();
    OnUpdate.Add({this, [this] { _fade.Update(); }});
}

void DramaFaceAnimationSlot::Setup(int64_t faceId, std::shared_ptr<DramaShareColor> shareColor)
{
    if (std::exchange(_initialized, true))
        return;
    // This face needn't be there yet: AddFace() shows it when it arrives, unless the slot has been
    // hidden meanwhile.
    _currentFaceId = faceId;
    _shareColor = std::move(shareColor);
    _isVisible = true;
}

const DramaFaceAnimationSlot::FaceItem* DramaFaceAnimationSlot::Find(int64_t faceId) const
{
    const auto found = _faceItems.find(faceId);
    return found != _faceItems.end() && found->second.FaceAnimation ? &found->second : nullptr;
}

bool DramaFaceAnimationSlot::IsValidFaceId(int64_t faceId) const { return Find(faceId) != nullptr; }

bool DramaFaceAnimationSlot::AddFace(
    int64_t faceId, const Ref<const Template>& face, const Ref<const Template>& effect, SceneObject* effectRoot)
{
    if (faceId == InvalidFaceId || !_initialized || !face || _faceItems.contains(faceId))
        return false;
    FaceItem item{.FaceAnimation = Instantiate<DramaFaceAnimation>(face, GetSceneObject())};
    if (!item.FaceAnimation)
        return false;
    item.FaceAnimation->Setup(_shareColor);
    item.FaceAnimation->SetBlurRate(_blurRate);
    item.FaceAnimation->SetEnableBlink(_eyeBlink);
    if (effect && effectRoot)
        item.FaceEffect = Instantiate<DramaCharaFaceEffect>(effect, effectRoot);
    if (item.FaceEffect)
    {
        item.FaceEffect->Stop();
        item.FaceEffect->GetSceneObject()->SetActive(_faceEffectFlag);
    }
    item.FaceAnimation->SetVisible(false);
    // Stored before ChangeFace(), which looks the face up here. In a slot set up with face 7,
    // adding 8 leaves it hidden and adding 7 shows it.
    _faceItems[faceId] = item;
    if (_isVisible && faceId == _currentFaceId)
        ChangeFace(faceId);
    return true;
}

// Hides all faces before the id changes, then shows the new one, which also makes a hidden slot
// visible again. An id that isn't there is remembered and appears once it is added.
void DramaFaceAnimationSlot::ChangeFace(int64_t faceId)
{
    SetVisible(false);
    _currentFaceId = faceId;
    SetVisible(true);
}

Routine DramaFaceAnimationSlot::ChangeFaceFade(int64_t faceId, float duration)
{
    const FaceItem* next = Find(faceId);
    if (!next || faceId == _currentFaceId)
        co_return;
    // The new id counts from the start of the fade, so a second call for the same face returns at
    // once.
    const FaceItem* last = Find(std::exchange(_currentFaceId, faceId));
    if (last)
    {
        SceneObject* front = next->FaceAnimation->GetSceneObject();
        // The new face must come after the old one among the siblings: from place 0, with the old
        // one at 2 of three children, it moves to 2.
        if (front->SiblingIndex() < last->FaceAnimation->GetSceneObject()->SiblingIndex())
            front->SetSiblingIndex(int(GetSceneObject()->Children().size()) - 1);
        _fade.Start(DramaFaceAnimation::CrossFade(next->FaceAnimation, last->FaceAnimation,
            _faceEffectFlag ? next->FaceEffect : nullptr, _faceEffectFlag ? last->FaceEffect : nullptr, duration));
    }
    else
    {
        ShowEffect(*next, _faceEffectFlag);
        _fade.Start(next->FaceAnimation->Fade(true, duration));
    }
    while (_fade.IsRunning() && !_fade.IsCompleted() && IsActiveAndEnabled())
        co_yield Frame{};
    // When the wait is cut short, the face is shown at once, unless another change has set a
    // different id by then.
    if (!IsActiveAndEnabled() && _currentFaceId == faceId) // nothing moves while the stage is covered
    {
        _fade.Stop();
        ChangeFace(faceId);
    }
}

void DramaFaceAnimationSlot::ShowEffect(const FaceItem& face, bool isOn) const
{
    if (!face.FaceEffect)
        return;
    face.FaceEffect->GetSceneObject()->SetActive(isOn);
    if (isOn)
        face.FaceEffect->Play();
}

void DramaFaceAnimationSlot::SetEnableBlink(bool isOn)
{
    _eyeBlink = isOn;
    for (const auto& [id, face] : _faceItems)
        if (face.FaceAnimation)
            face.FaceAnimation->SetEnableBlink(isOn);
}

void DramaFaceAnimationSlot::SetVisible(bool isVisible)
{
    _isVisible = isVisible;
    if (isVisible)
    {
        if (const FaceItem* face = Find(_currentFaceId))
        {
            face->FaceAnimation->SetVisible(true);
            ShowEffect(*face, _faceEffectFlag);
        }
        return;
    }
    // All faces are hidden, not just the current one, because during a fade two of them are
    // visible.
    for (const auto& [id, face] : _faceItems)
    {
        if (face.FaceAnimation)
            face.FaceAnimation->SetVisible(false);
        if (face.FaceEffect)
            face.FaceEffect->Stop();
        ShowEffect(face, false);
    }
}

void DramaFaceAnimationSlot::SetBlurRate(float rate)
{
    // Hidden faces get the rate, too, so a change of face needs no new one.
    _blurRate = rate;
    for (const auto& [id, face] : _faceItems)
        if (face.FaceAnimation)
            face.FaceAnimation->SetBlurRate(rate);
}

} // namespace App
