#pragma once
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/ui/Image.hpp"
#include "ui/AppButton.hpp"
#include "ui/BackKey.hpp"

namespace App
{

// Dims the field behind the open menu. A tap on it, or the back key, closes that.
class DungeonTopMenuBack final : public QelComponent
{
public:
    Callback<void()> OnClick;

    void StartFadeIn();
    void StartFadeOut();
    void SetEnable(bool isEnabled) { GetSceneObject()->SetActive(isEnabled); }
    void ForceAlphaMin() { Force(AlphaMin); } // for a picture, until ForceAlphaMax
    void ForceAlphaMax() { Force(AlphaMax); }

private:
    static constexpr float AlphaMin = 0, AlphaMax = 0.5f;
    enum class State
    {
        Idle,
        FadeIn,
        FadeOut
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override { _backKeyUtil.Pop(this); }
    void EachFrame() override { _stateMachine.Update(); }
    Routine Fade(float to);
    Routine UpdateFadeIn();
    Routine UpdateFadeOut();
    void Force(float alpha);
    void Paint(float alpha) { _image->Tint = Colour{0, 0, 0, alpha}; }
    void PushBackKey();
    void OnTap() { OnClick(); }

    Handle<AppButton> _button;
    Handle<Image> _image;
    StateMachine<State> _stateMachine{State::Idle};
    float _alpha = AlphaMin;
    BackKeyUtil _backKeyUtil;
    bool _isOpen = false; // it takes the back key whenever it can be seen
};

} // namespace App
