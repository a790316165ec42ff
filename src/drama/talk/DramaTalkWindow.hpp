#pragma once
#include "core/QelComponent.hpp"
#include "drama/file/DramaCommands.hpp"
#include "drama/talk/IDramaUIWindow.hpp"
#include "engine/Tween.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "records/drama/scene.hpp"

namespace App
{

// Where a line is read: below everyone with a name over it, or in a small box beside whoever speaks.
class DramaTalkWindow final : public QelComponent, public IDramaUIWindow
{
public:
    using Layout = DramaCommandTalk::WindowLayoutType;

    DramaSceneSetting::SceneType SceneType() const { return _sceneType; }

    void SetMessage(const std::string& message);
    // Only its beginning is seen yet, and stands where it will stay.
    void WriteMessage(const std::string& message, const std::string& beginning);
    size_t GetMessageLength() const; // in characters that are seen
    void SetTalkName(const std::string& name); // without one there is no plate
    // Centres the text, or doesn't any more; returns it with what that takes.
    std::string SetAlignCenter(bool alignCenter, const std::string& message);

    bool ShowTapIcon(); // false when there is nothing to wait for
    void HideTapIcon();
    bool IsShowTapIcon() const { return _iconTween != nullptr; }
    void ShowAutoIcon();
    void HideAutoIcon();
    void SetVoiceIcon(bool on);

    void SetWindowLayout(Layout layout);
    Layout GetPreWindowLayout() const { return _preWindowLayout; } // of the line before
    void ApplyWindowLayoutPosition();

    Routine ScrollUpMessage(); // the same person goes on
    void ResetScrollMessage();

    void FadeSideMessage(bool fadeIn, float duration);
    bool IsFinishFadeSideMessage() const { return !_sideAnimTween; }
    void ResetFadeSideMessage();

    Routine Show(float duration) override;
    Routine Hide(float duration) override;
    void SetAutoHide(float duration, float delayTime); // by itself, while the story goes on
    void UnsetAutoHide(); // at once
    bool IsFinishAutoHide() const { return !_autoHideTween; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;
    Handle<Label> CurrentLabel() const { return IsSide(_curWindowLayout) ? _windowSideMessage : _message; }
    Handle<Tween> StartFade(float to, float duration, float delay, Callback<void()> onComplete);
    static std::string IndentLines(const Label& label, const std::string& message);
    void OnHidden() { GetSceneObject()->SetActive(false); }
    void SetOpacity(float opacity) { _canvasGroup->Opacity = opacity; }
    void SetSideOpacity(float opacity) { _windowSideCanvasGroup->Opacity = opacity; }
    void SetTapIconOpacity(float opacity) { _tapIcon->Tint.A = opacity; }
    void SetScroll(float share);

    DramaSceneSetting::SceneType _sceneType = DramaSceneSetting::SceneType::Adventure;
    Handle<Label> _message, _characterName, _windowSideMessage;
    Handle<SceneObject> _characterNameLine, _messageMask, _voiceIcon;
    Handle<Image> _tapIcon, _autoIcon;
    Handle<CanvasGroup> _canvasGroup, _windowSideCanvasGroup;
    Handle<SceneObject> _windowDefaultTop, _windowSideTop, _windowSidePos;
    Vector2 _windowSideLeftMiddlePos, _windowSideLeftBottomPos, _windowSideRightMiddlePos, _windowSideRightBottomPos;
    float _scrollUpDuration = 0.35f, _scrollUpDistanceY = 160;
    float _messageMaskPosAlignCenter = 0, _messageMaskPosDefault = 0; // sideways

    Handle<Tween> _iconTween, _autoHideTween, _sideAnimTween, _scrollTween;
    bool _isAuto = false;
    Vector2 _messagePosOrigin;
    float _messageOpacity = 1;
    Layout _preWindowLayout{}, _curWindowLayout{};
};

} // namespace App
