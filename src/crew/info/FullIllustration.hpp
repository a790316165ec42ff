#pragma once
#include "art/living/CharaInfoSpine.hpp"
#include "dialogs/Screen.hpp"
#include "engine/ui/Gestures.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/ScrollRect.hpp"

namespace App
{

// Somebody as large as the screen: two fingers make them larger, one moves them, a tap makes them talk, two taps put
// them back. Another of their illustrations can be chosen, and stays; on the Quiet Shore only until the player leaves.
class FullIllustration final : public Screen, public IPointerClick
{
public:
    void Select(const PlayerStyleData* style); // their own illustration
    // Until the player leaves and the choice is kept. One that couldn't be saved stays, for the next time.
    Routine Show(Ref<PlayerStyleData> style);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void OnTapBack() override { _isLeaving = true; }
    void OnPointerClick(PointerEvent& event) override;

    void OnPinch(float growth);
    void SetScale(float scale);
    void ShowArt(const Ref<PlayerStyleData>& style);
    void ChangeForm();
    void ShowForm();
    void ChangeIllustration();
    void UpdateIllustrationButton();
    Routine SaveIllustration();

    Handle<Label> _title;
    Handle<CharaInfoSpine> _art;
    Handle<ScrollRect> _scrollRect;
    Handle<AppButton> _backButton, _voiceButton, _formButton, _illustrationButton;
    Handle<SceneObject> _stillCheck, _illustrationCheck; // the second: it isn't the first one
    Handle<Gestures> _gestures;
    Vector2 _pinchScaleRange{0.5f, 2};
    bool _isRecollection = false;

    Ref<PlayerStyleData> _style;
    int64_t _selectStyleImageId = 0;
    float _pinchScale = 1;
    bool _isDispSpine = true, _isPinching = false, _isLeaving = false;
};

} // namespace App
