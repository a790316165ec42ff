#pragma once
#include "core/QelComponent.hpp"
#include "engine/Tween.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// Lies over a result that was shown to its end, until the player taps anywhere.
//   _tapScreen->Show();
//   co_yield _tapScreen->WaitForTap();
//   _tapScreen->Dismiss(false);
class TapScreen final : public QelComponent
{
public:
    struct Setting
    {
        bool EnableCover = false; // darkens what lies below
        bool HideTapTop = false; // without the blinking prompt
        Callback<void()> OnTapScreen;
    };

    void Show(Setting setting); // nothing while it is shown
    void Show() { Show(Setting()); }
    Routine WaitForTap(); // or until it is dismissed
    void Dismiss(bool isDestroy);
    void Hide(bool isHidden); // for a moment

    int SortingOrder() const { return _canvas ? _canvas->Order : 0; }
    // Around a picture of the screen, which shows neither prompt nor cover.
    void PreCaptureExec();
    void PostCaptureExec();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTap();
    void SetPromptOpacity(float opacity);

    Handle<Canvas> _canvas;
    Handle<Image> _bgImage;
    Handle<SceneObject> _block, _tapTop;
    Handle<Label> _touchScreenText;

    Setting _setting;
    Handle<Tween> _tweener;
    bool _isShow = false, _isTap = false;
    bool _preActiveTapTop = false, _preActiveBlock = false;
};

} // namespace App
